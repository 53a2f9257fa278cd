#pragma once
#include "lobby/heroes/hero_views.h"
#include "lobby/profile/player_tables.h"
#include "protocol/messages/goods.h"
#include "protocol/messages/mail_types.h"

// An attachment of a letter.
struct EmailAttachments {
    ShopItemType type{};
    int data = 0, num = 0;   // the id, and how many
};

// A letter may invite the player into a legion, or into a battle team.
struct LegionInviteData {
    std::string legionId, playerUid;   // the member who invites
};

struct TeamInvitationData {
    std::string BattleTeamId, RecId, RecContent;   // the team, the member who invites, and their message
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

enum class EmailDataType : int { None = -1, PushByAttachHeroInfo };   // the second: about a player

struct EmailData : Object {
    using Tag = EmailTag;
    using enum EmailTag;
    std::string id, sendId, sendName, title, content;
    std::int64_t sendTime = 0;   // seconds since 1970
    int read = 0;                // 1: read; in an update, -1: unchanged
    // The attachments not taken yet; in an update, a missing list means unchanged.
    std::optional<std::vector<EmailAttachments>> attachments{std::in_place};
    Tag tag = System;   // the box it is in

    EmailCommand emailCommand = EmailCommand::NONE;
    std::optional<LegionInviteData> legionInviteData;
    std::optional<TeamInvitationData> TeamInvitation;
    bool isPunishEmail = false, isAppeal = false;   // about a battle; the player may appeal
    std::string battleID;
    // The player whom the letter is about, and what is known about them.
    EmailDataType emailDataType = EmailDataType::None;
    std::string roleID;
    bool isAI = false;
    std::optional<SimpleHeroData> heroData;
    std::optional<PunishData> punishData;

    bool HasAttachments() const { return attachments && !attachments->empty(); }

    // Only the system's own texts may have colors, pictures and links.
    bool SupportsRichText() const {
        return tag == System && emailCommand != EmailCommand::Legion &&
               emailCommand != EmailCommand::BattleTeam_invite;
    }
};

struct LobbyEmailHelper {
    // Reads the purpose of the letter: a number and its parameters. False if there is none.
    static bool TryParseCommand(EmailData& mail, const std::vector<std::string>& command);
};
