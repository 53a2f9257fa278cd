#pragma once
#include "lobby/heroes/hero_views.h"
#include "lobby/profile/player_tables.h"

// Something that a letter brings.
struct EmailAttachments {
    int type = 0, data = 0, num = 0;   // a ShopItemType, which one, and how many
};
// A letter can ask the player into a legion, or into a battle team.
struct LegionInviteData {
    std::string legionId, playerUid;   // of the member who asks
};
struct TeamInvitationData {
    std::string BattleTeamId, RecId, RecContent;   // who asks, and his words
};

enum class EmailCommand : int {
    NONE,
    Legion,
    credit_punish,
    credit_deduct,
    report_response,
    evil_report_warning,
    evil_report_punish,
    BattleTeam_invite = 100
};
enum class EmailDataType : int { None = -1, PushByAttachHeroInfo };   // the latter tells of a player

struct EmailData : Object {
    enum Tag { System, Legion, BattleTeam };
    std::string id, sendId, sendName, title, content;
    std::int64_t sendTime = 0;   // seconds since 1970
    int read = 0;                // 1: it is; in a change -1: as before
    // What is still to be taken; in a change none: as before.
    std::optional<std::vector<EmailAttachments>> attachments{std::in_place};
    int tag = System;   // in which box it lies

    EmailCommand emailCommand = EmailCommand::NONE;
    std::optional<LegionInviteData> legionInviteData;
    std::optional<TeamInvitationData> TeamInvitation;
    bool isPunishEmail = false, isAppeal = false;   // about a battle; the player may object
    std::string battleID;
    // Whom the letter tells of, and what was found out about him.
    EmailDataType emailDataType = EmailDataType::None;
    std::string roleID;
    bool isAI = false;
    std::optional<SimpleHeroData> heroData;
    std::optional<PunishData> punishData;

    bool HasAttachments() const { return attachments && !attachments->empty(); }
    // Only the system's own words may have colours, pictures and links.
    bool IsRich() const {
        return tag == System && emailCommand != EmailCommand::Legion &&
               emailCommand != EmailCommand::BattleTeam_invite;
    }
};

struct LobbyEmailHelper {
    // What the letter is for: a number and what belongs to it. False: it says nothing.
    static bool TryParseCommand(EmailData& mail, const std::vector<std::string>& command);
};
