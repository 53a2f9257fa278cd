/*
 * Keeps one battle per room id and applies the lobby's reports to the current one. A choice
 * overwrites the player's record and goes on to the screens; a ticket is stored in the battle,
 * then the current room gets a state event. Both handlers find the battle through the current room
 * id, not through an id in the event, so SetCurCompetition has to come before the reports.
 */
#include "lobby/unused/rooms/competition.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/unused/rooms/events.h"
#include "lobby/unused/rooms/room_mgr.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameRoom {
Competition::Competition(std::int64_t roomId, const std::vector<SeatInfo>& seatInfos) : RoomId(roomId) {
    // Records stay in seat order, with ids at 0 until a choice arrives. None is added or removed
    // later, so pointers from GetSelectInfo stay valid while the battle lives.
    for (const SeatInfo& seat : seatInfos) selectInfos_.push_back({.uid = seat.SummonerUid});
}

SelectInfo* Competition::GetSelectInfo(const std::string& uid) {
    // Without this, an empty uid could match the record of a seat that has no player.
    if (uid.empty()) {
        GameLogging::Error("A choice for a battle has no player id");
        return nullptr;
    }
    const auto info = std::ranges::find(selectInfos_, uid, &SelectInfo::uid);
    return info == selectInfos_.end() ? nullptr : &*info;
}

Ref<Competition> CompetitionMgr::GetCompetition(std::int64_t roomId) const {
    const auto found = competitions_.find(roomId);
    return found == competitions_.end() ? nullptr : found->second;
}

void CompetitionMgr::AddCompetition(const Ref<Competition>& competition) {
    if (!competition) return GameLogging::Error("Can't add a null battle");
    competitions_[competition->RoomId] = competition;
}

void CompetitionMgr::SetCurCompetition(const Ref<Competition>& competition) {
    if (!competition) return GameLogging::Error("Can't enter a null battle");
    // Compares ids, not objects: a new battle for the current room goes in through AddCompetition.
    if (competition->RoomId == curRoomId_)
        return GameLogging::Warn("The player is already in the battle of room {0}", curRoomId_);
    curRoomId_ = competition->RoomId;
    AddCompetition(competition);
}

void CompetitionBusiness::OnStart() {
    Listen<&CompetitionBusiness::OnMsgSelectInfo>(CompetitionEvent::COMPETITION_MSG_SELECTINFO);
    Listen<&CompetitionBusiness::OnMsgTickInfo>(CompetitionEvent::COMPETITION_MSG_TICKINFO);
}

void CompetitionBusiness::OnMsgSelectInfo(const CompetitionSelectInfoArgs& choice) {
    const Ref<Competition> competition = CompetitionMgr::Instance().CurCompetition();
    if (!competition) return;
    SelectInfo* const info = competition->GetSelectInfo(choice.uid);
    if (!info) return GameLogging::Error("Ignoring a choice of player {0}: not in the battle", choice.uid);
    *info = choice;
    // Raised after the record is written, so a screen that reads the battle finds the new choice.
    Raise(CompetitionEvent::COMPETITION_VIEW_SELECTINFO, choice);
}

void CompetitionBusiness::OnMsgTickInfo(const CompetitionTicketInfoArgs& ticket) {
    if (const Ref<Competition> competition = CompetitionMgr::Instance().CurCompetition())
        competition->TicketInfo = ticket;
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        room->RaiseEvent(GameRoomEventDefine::ROOM_FSM_STATE_ENTERBS);
}
}   // namespace GameRoom
