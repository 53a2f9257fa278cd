#include "base/string_helper.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/mail/events.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/room_helper.h"

using MobaRoom::RoomType;

std::string InviteGameData::GetMessageTitle() const { return LocalText("Lobby.Message.InviteGame"); }
std::string InviteGameData::GetMessageContext() const {
    static constexpr std::pair<RoomType, const char*> keys[] = {
        {RoomType::Match5V5, "Lobby.Message.InviteGameContent"},
        {RoomType::MatchAI5V5, "Lobby.Message.InviteGame.ManMachine"},
        {RoomType::CustomSingle, "Lobby.Message.InviteGame.CustomSingle"},
        {RoomType::MatchSingle, "Lobby.Message.InviteGame.MatchSingle"},
        {RoomType::MatchRank, "Lobby.Message.InviteGame.Rank"},
        {RoomType::T5V5_RANK_BP, "Lobby.Message.InviteGame.Rank"},
        {RoomType::Custom1V1, "LobbyMessageInviteGameCustom1V1"},
        {RoomType::FireMatch5V5, "LobbyMessageInviteGameFireMatch5V5"},
        {RoomType::Competition, "LobbyMessageInviteGameCompetition"},
        {RoomType::CompetitionBp, "LobbyMessageInviteGameCompetitionBp"},
        {RoomType::CpCustom, "LobbyMessageInviteGameCpCustom"},
        {RoomType::CpCustomBp, "LobbyMessageInviteGameCpCustomBp"},
    };
    const auto found = std::ranges::find(keys, RoomType(type), &std::pair<RoomType, const char*>::first);
    return StringHelper::Format(
        LocalText(found == std::end(keys) ? "Lobby.Message.InviteGame.Custom" : found->second), name);
}
void InviteGameData::ConfirmMessage() const {
    MobaRoom::RoomHelper::EnterRoom(roomId, password, roomsid, RoomType(type), 0, MaxPlayerNum, 0, false);
    Raise(LobbyEvent::LOBBY_USER_MESSAGE_CLEAR_BYTYPE, InviteGame);
}
