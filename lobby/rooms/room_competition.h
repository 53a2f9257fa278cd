#pragma once
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"
#include "lobby/rooms/room_args.h"

namespace MobaRoom {
// The server has opened the player's room in a tournament, and calls him there.
struct CpInvite {
    int Index = 0;   // 1 for the first since the lobby was entered
    std::int64_t RoomId = 0;
    std::string Roomsid, Password;
    MobaRoom::RoomType RoomType{};
    RunningTime CpRoomTime;   // until the battle starts by itself
};

class RoomCompetitionDataMgr : public TDataSingleton<RoomCompetitionDataMgr> {
public:
    int LastIndex() const { return lastIndex_; }   // 0: there is none
    void AddInvite(const CpInvite& invite);
    const CpInvite* GetInvite(int index) const;   // or none
    const CpInvite* GetLastInvite() const { return GetInvite(lastIndex_); }

protected:
    void OnUnload() override;

private:
    std::map<int, CpInvite> invites_;
    int lastIndex_ = 0;
};

// Shows these invitations. Who fights is asked as soon as he is back.
class RoomCompetitionBusiness final : public BaseAppBusiness {
public:
    static bool Enter(const CpInvite& call);   // false: the connection is busy
    static inline bool accepted = false;       // while he sees results: he goes there from the lobby

private:
    void OnStart() override;
    void OnSystemInviteCpRoom(const EventArg& sender, const EventArg& argument);
    void OnUserState(UIEnum::UserState state, UIEnum::UserState last);
    void Ask();

    std::optional<CpInvite> call_;   // that he has yet to hear, or to hear again
};
}   // namespace MobaRoom
