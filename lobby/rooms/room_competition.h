#pragma once
#include "core/app/universe_parts.h"
#include "lobby/rooms/room_args.h"
#include <map>

namespace MobaRoom {
// The server has opened the player's room in a tournament, and invites them into it.
struct CpInvite {
    int Index = 0;   // 1 for the first since the lobby was entered
    std::int64_t RoomId = 0;
    std::string Roomsid, Password;
    MobaRoom::RoomType RoomType{};
    RunningTime CpRoomTime;   // time until the battle starts by itself
};

class RoomCompetitionDataMgr : public TDataSingleton<RoomCompetitionDataMgr> {
public:
    int LastIndex() const { return lastIndex_; }   // 0: no invitation
    void AddInvite(const CpInvite& invite);
    const CpInvite* GetInvite(int index) const;   // null if there is none
    const CpInvite* GetLastInvite() const { return GetInvite(lastIndex_); }

protected:
    void OnUnload() override;

private:
    std::map<int, CpInvite> invites_;
    int lastIndex_ = 0;
};

// Takes a player who only watches back to the lobby, once the lobby has let them out of the room.
void LeaveWatchedBattle();
void AskToLeaveWatchedBattle();   // asks the player first; works even if the screen that asked has closed

// Shows the latest invitation into a tournament's room, until the player has entered the room or refuses.
// During a battle, or shortly before one, it waits until the player is back; in training, or when only
// watching, the player can leave at any time and is asked at once.
class RoomCompetitionBusiness final : public BaseAppBusiness, public IUpdate {
public:
    // Enters the room. False if the player has to return to the lobby first, and enters the room from there.
    static bool Enter(const CpInvite& call);
    static void Refuse() { answer_ = Refused; }

private:
    static constexpr const char* panel = "WindowCpInvitePanel";
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnSystemInviteCpRoom(const RoomSystemInviteCpArgs& args);
    void OnLeaveTeam();
    void ShowInvite();
    void CloseInvite();

    static inline enum Answer { Open, Accepted, Refused } answer_ = Open;
    std::optional<CpInvite> call_;   // the invitation that is still open
    float secondsToEnter_ = 0;       // if the lobby takes longer, the player is asked again
};
}   // namespace MobaRoom
