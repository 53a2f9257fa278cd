#pragma once
#include "core/app/universe_parts.h"
#include "lobby/unused/rooms/room_args.h"
#include <map>

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameRoom {
struct CompetitionSelectInfoArgs {   // COMPETITION_MSG_SELECTINFO, COMPETITION_VIEW_SELECTINFO
    std::string uid;
    int heroId = 0, skinId = 0, runePageId = 0;
    std::string runePageName;
    int geniusSkillId = 0, petId = 0;
};

using SelectInfo = CompetitionSelectInfoArgs;   // what a player takes into the battle
using TicketInfo = CompetitionTicketInfoArgs;   // the battle's server, and the token for it

// A room's battle: what its players have selected, and the server to connect to.
class Competition : public Object {
public:
    Competition(std::int64_t roomId, const std::vector<SeatInfo>& seatInfos);
    const std::int64_t RoomId;
    GameRoom::TicketInfo TicketInfo;
    SelectInfo* GetSelectInfo(const std::string& uid);   // null if the player has no seat

private:
    std::vector<SelectInfo> selectInfos_;   // by seat
};

class CompetitionMgr : public TDataSingleton<CompetitionMgr>, public IClear {
public:
    Ref<Competition> GetCompetition(std::int64_t roomId) const;   // null if there is none
    Ref<Competition> CurCompetition() const { return GetCompetition(curRoomId_); }
    void AddCompetition(const Ref<Competition>& competition);   // replaces the room's previous one
    bool RemoveCompetition(std::int64_t roomId) { return competitions_.erase(roomId) > 0; }
    void SetCurCompetition(const Ref<Competition>& competition);
    void Clear() override { competitions_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<std::int64_t, Ref<Competition>> competitions_;
    std::int64_t curRoomId_ = 0;
};

// Records what the lobby reports about the current battle, and sends the room there.
class CompetitionBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnMsgSelectInfo(const CompetitionSelectInfoArgs& choice);
    void OnMsgTickInfo(const CompetitionTicketInfoArgs& ticket);
};
}   // namespace GameRoom
