#pragma once
#include "core/app/universe_parts.h"
#include "lobby/unused/rooms/room.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameMsg {
struct EnterRoomResponse;
struct PushRoomPosInfoUpdate;
}   // namespace GameMsg

namespace GameRoom {
// The rooms of this set, and the current one.
class RoomMgr : public TDataSingleton<RoomMgr>, public IClear {
public:
    const Ref<Room>& CurRoom() const { return curRoom_; }   // null if there is none
    Ref<Room> GetRoom(std::int64_t roomId) const;           // null if there is none
    bool ExistRoom(std::int64_t roomId) const { return bool(GetRoom(roomId)); }
    bool AddRoom(const Ref<Room>& room);   // false if it replaces a room with the same id, or is null
    bool RemoveRoom(std::int64_t roomId);
    void RemoveRoom(RoomStates state);   // all rooms in that state
    bool SetCurRoom(std::int64_t roomId);
    bool BackLastRoom();   // to the newest room; false if there is none
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::vector<Ref<Room>> rooms_;
    Ref<Room> curRoom_;
};

// ---- Businesses that connect the rooms with the lobby and the screens, once started

class EnterRoomBusiness final : public BaseAppBusiness {
    void OnStart() override;
    void OnReceiveEnterRoom(const GameMsg::EnterRoomResponse& answer);
};

class RoomBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    // Requests from the player
    void OnStartGame();
    void OnCancelMatch();
    void OnExit();
    void OnConfirmMatch();
    void OnInviteFriend(const std::string& uid);
    void OnSwitchPos(int pos);
    void OnSwapPos(int pos);
    void OnLockObserver(const RoomLockSeatArgs& args);
    void OnInvitePermissions(const RoomInvitePermissionsArgs& args);
    void OnKickOut(int pos);
    // Reports about the player
    void OnExitSelf(const RoomBeExitArgs& args);
    void OnKickOutSelf();
    void OnPermission();
};

class RoomMsgAdapterBusiness final : public BaseSceneBusiness {   // listens to the lobby's messages
    void OnStart() override;
    void OnReceiveUpdatePosMsg(const GameMsg::PushRoomPosInfoUpdate& push);
};
}   // namespace GameRoom
