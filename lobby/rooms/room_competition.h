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

// The player only watches, and goes: back to the lobby, once it has let him out of the room.
void LeaveWatchedBattle();
void AskToLeaveWatchedBattle();   // does so if he agrees, also when the screen that asked has gone meanwhile

// Shows the last of these invitations, until he has come or says no. Who fights, or is about to, is asked as
// soon as he is back; not so who can go at any time: he practises, or only watches.
class RoomCompetitionBusiness final : public BaseAppBusiness, public IUpdate {
public:
    // Into its room. False: he has to go back to the lobby first, and enters it there.
    static bool Enter(const CpInvite& call);
    static void Refuse() { answer_ = Stays; }

private:
    static constexpr const char* panel = "WindowCpInvitePanel";
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnSystemInviteCpRoom(const EventArg& sender, const EventArg& argument);
    void OnLeaveTeam();
    void Ask();
    void Forget();

    static inline enum Answer { Open, Comes, Stays } answer_ = Open;
    std::optional<CpInvite> call_;   // that he hasn't followed yet
    float entering_ = 0;             // seconds in which the lobby may let him in
};
}   // namespace MobaRoom
