#pragma once
#include "core/app/universe_parts.h"
#include "lobby/gameroom/room_args.h"

namespace GameRoom {
struct CompetitionSelectInfoArgs {   // COMPETITION_MSG_SELECTINFO, COMPETITION_VIEW_SELECTINFO
    std::string uid;
    int heroId = 0, skinId = 0, runePageId = 0;
    std::string runePageName;
    int geniusSkillId = 0, petId = 0;
};
using SelectInfo = CompetitionSelectInfoArgs;   // what a player takes into the battle
using TicketInfo = CompetitionTicketInfoArgs;   // its server, and the token for it

// The battle of a room: what its players have chosen, and the way there.
class Competition : public Object {
public:
    Competition(std::int64_t roomId, const std::vector<SeatInfo>& seatInfos);
    const std::int64_t RoomId;
    GameRoom::TicketInfo TicketInfo;
    SelectInfo* GetSelectInfo(const std::string& uid);   // null: he has no seat

private:
    std::vector<SelectInfo> selectInfos_;   // by seats
};

class CompetitionMgr : public TDataSingleton<CompetitionMgr>, public IClear {
public:
    Ref<Competition> GetCompetition(std::int64_t roomId) const;   // or none
    Ref<Competition> CurCompetition() const { return GetCompetition(curRoomId_); }
    void AddCompetition(const Ref<Competition>& competition);   // in place of that room's last one
    bool RemoveCompetition(std::int64_t roomId) { return competitions_.erase(roomId) > 0; }
    void SetCurCompetition(const Ref<Competition>& competition);
    void Clear() override { competitions_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<std::int64_t, Ref<Competition>> competitions_;
    std::int64_t curRoomId_ = 0;
};

// Writes down what the lobby says of the current one, and sends the room there.
class CompetitionBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnMsgSelectInfo(CompetitionSelectInfoArgs& chosen);
    void OnMsgTickInfo(const CompetitionTicketInfoArgs& ticket);
};
}   // namespace GameRoom
