#pragma once
#include "base/clear.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "engine/render/texture.h"
#include "lobby/friends/partners_mgr.h"
#include "lobby/items/reward_items.h"
#include "protocol/messages/task_states.h"

namespace GameMsg {
struct PushAddFriendInvite;
struct PushFriendUpdate;
struct PushInviteRewardTaskUpsert;
struct PushSetFriendInvite;
struct QueryAllInviteRewardTasksResponse;
struct UserGetInviteCodeResponse;
struct UserGetInviteInfoResponse;
struct UserGetUserSimpleInfobyCodeResponse;
}   // namespace GameMsg

// Players can invite others into the game: each has a code, which a new player types or scans.

// Whether this player invited the local one, or was invited.
enum class FriendInviteType : int { HasInviteFriend, ToInviteFriend };

struct FriendInviteData : PartnerData {
    FriendInviteType type{};
};

struct FriendInviteShareData {
    std::string inviteCode;
    Ref<Texture> inviteImgCode;   // the code for cameras, see FriendInviteHelp::Read
    int level = 0;                // the level at which the player can share it
};

// The owner of an entered code.
struct FriendInviteInfo {
    std::string uid, name, lookFace, headFrame;   // lookFace and headFrame are paths of pictures
    int level = 0;
};

// A reward for inviting a number of players.
struct FriendInviteTaskData {
    int id = 0;
    std::string iconPath, des;
    int progress = 0;   // number of players needed
    int rewardIcon = 0, rewardNum = 0;
    ShopItemType type{};   // the reward's
    HAS_FIELDS;
};

struct FriendInviteTaskDataObject {
    FriendInviteTaskData staticData;
    HAS_FIELDS;
};

struct FriendInviteTaskDataMgr
    : RowFilesMgr<FriendInviteTaskDataMgr, &FriendInviteTaskDataObject::staticData> {
    static constexpr const char* manifest =
        "Assets/EditorResources/configs/Item/FriendInviteTask/Manifest.asset";
    static constexpr const char* path = "Assets/EditorResources/configs/Item/FriendInviteTask/item_{0}.asset";
};

using FriendInviteTaskState = TaskState;

struct FriendInviteTaskItem : Object {
    FriendInviteTaskData data;
    FriendInviteTaskState state{};
    int completed = 0;
};

class FriendInviteMgr : public TDataSingleton<FriendInviteMgr>, public IClear {
public:
    std::vector<Ref<FriendInviteData>> invites;   // in order of arrival
    std::vector<Ref<FriendInviteTaskItem>> tasks;
    std::optional<FriendInviteShareData> share;   // none until the lobby has sent the player's code
    std::optional<FriendInviteInfo> found;
    std::string InviteCode;   // the last one the player entered

    // Two players may have invited each other.
    std::vector<Ref<FriendInviteData>> GetFriendInviteData(const std::string& uid) const;
    Ref<FriendInviteData> GetHasFriendInviteData() const;    // who invited the player
    std::vector<Ref<FriendInviteData>> GetInvited() const;   // whom the player invited
    void AddFriendInviteTaskItem();                          // adds all tasks, without any progress
    void Clear() override;

protected:
    void OnUnload() override;
};

struct FriendInviteHelp {
    static constexpr int level = 16;
    // The text of a QR code: writes the player's own, and reads another player's.
    static std::string Write(const std::string& uid, const std::string& code, const std::string& name);

    struct Invitation {
        std::string uid, code, name;
    };

    static std::optional<Invitation> Read(const std::string& text);   // none if it isn't an invitation
    static Ref<Texture> Picture();   // of the player's own code; null if there is none yet
};

// Keeps the invitations up to date, and opens the scanner for codes.
class FriendInviteBusiness final : public BaseSceneBusiness {
    using This = FriendInviteBusiness;
    void OnStart() override;
    void OnInviter(const GameMsg::UserGetInviteInfoResponse& answer);
    void OnInvited(const GameMsg::UserGetInviteInfoResponse& answer);
    void OnOwnCode(const GameMsg::UserGetInviteCodeResponse& answer);
    void OnNewInvited(const GameMsg::PushAddFriendInvite& push);
    void OnNewInviter(const GameMsg::PushSetFriendInvite& push);
    void OnFriendUpdate(const GameMsg::PushFriendUpdate& push);
    void OnFollowed(const std::string& uid) { SetFollow(uid, true); }
    void OnUnfollowed(const std::string& uid) { SetFollow(uid, false); }
    static void SetFollow(const std::string& uid, bool follow);
    void OnTaskUpdate(const GameMsg::PushInviteRewardTaskUpsert& push);
    void OnTasks(const GameMsg::QueryAllInviteRewardTasksResponse& answer);
    void OnTaskReward();
    void OnCodeOwner(const GameMsg::UserGetUserSimpleInfobyCodeResponse& answer);

    void OnShowQrScanner(bool isInviteFriend);
    void OnPermissionUpdate(int code);
    void OpenScanner();
    bool isInviteFriend_ = false;   // scanning for an invitation, not for a friend
    bool isRequestingCamera_ = false;
};
