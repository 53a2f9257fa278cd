#pragma once
#include "core/app/universe_parts.h"
#include "lobby/gameroom/room.h"

namespace GameRoom {
// The rooms of this set, and which of them is shown.
class RoomMgr : public TDataSingleton<RoomMgr>, public IClear {
public:
    const Ref<Room>& CurRoom() const { return curRoom_; }   // or none
    Ref<Room> GetRoom(std::int64_t roomId) const;           // or none
    bool ExistRoom(std::int64_t roomId) const { return bool(GetRoom(roomId)); }
    bool AddRoom(const Ref<Room>& room);   // false: it takes the place of another one with its id, or is none
    bool RemoveRoom(std::int64_t roomId);
    void RemoveRoom(RoomStates state);   // all that are in it
    bool SetCurRoom(std::int64_t roomId);
    bool BackLastRoom();   // to the one that came last; false: there is none
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::vector<Ref<Room>> rooms_;
    Ref<Room> curRoom_;
};

// ---- What connects the rooms with the lobby and the screens, once it is started

class EnterRoomBusiness final : public BaseAppBusiness {
    void OnStart() override;
    void OnReceiveEnterRoom(const EventArg& answer);
};
class RoomBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    // What the player wants
    void OnStartGame();
    void OnCancelMatch();
    void OnExit();
    void OnConfirmMatch();
    void OnInviteFriend(const std::string& uid);
    void OnSwitchPos(int pos);
    void OnSwapPos(int pos);
    void OnLockObserver(RoomLockSeatArgs& args);
    void OnInvitePermissions(RoomInvitePermissionsArgs& args);
    void OnKickOut(int pos);
    // What has happened to him
    void OnExitSelf(const RoomBeExitArgs& args);
    void OnKickOutSelf();
    void OnPermission();
};
class RoomMsgAdapterBusiness final : public BaseSceneBusiness {   // hears what the lobby tells of them
    void OnStart() override;
    void OnReceiveUpdatePosMsg(const EventArg& push);
};
}   // namespace GameRoom
