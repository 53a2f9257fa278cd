#pragma once
#include "base/clear.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "engine/render/texture.h"
#include "lobby/friends/partners_mgr.h"
#include "lobby/items/reward_items.h"

// Players bring others into the game: each has a code, which a new player enters or reads from a picture.

// Whether he invited the player, or was invited by him.
enum class FriendInviteType : int { HasInviteFriend, ToInviteFriend };
struct FriendInviteData : PartnerData {
    FriendInviteType type{};
};
struct FriendInviteShareData {
    std::string inviteCode;
    Ref<Texture> inviteImgCode;   // the code for cameras, see FriendInviteHelp::Read
    int level = 0;                // of the player, from which on he can share it
};
// Whose code was entered.
struct FriendInviteInfo {
    std::string uid, name, lookFace, headFrame;   // the last two: paths of pictures
    int level = 0;
};

// What the lobby gives for so many invited players.
struct FriendInviteTaskData {
    int id = 0;
    std::string iconPath, des;
    int progress = 0;   // so many
    int rewardIcon = 0, rewardNum = 0;
    ShopItemType type{};   // of the reward
    HAS_FIELDS;
};
struct FriendInviteTaskDataObject {
    FriendInviteTaskData staticData;
    HAS_FIELDS;
};
struct FriendInviteTaskDataMgr
    : RowFilesMgr<FriendInviteTaskDataMgr, &FriendInviteTaskDataObject::staticData> {
    static constexpr const char *manifest =
                                    "Assets/EditorResources/configs/Item/FriendInviteTask/Manifest.asset",
                                *path = "Assets/EditorResources/configs/Item/FriendInviteTask/item_{0}.asset",
                                *missing = "";
};
enum class FriendInviteTaskState : int { NotComplete, CompleteNotGet, CompleteAndGet = 3 };
struct FriendInviteTaskItem : Object {
    FriendInviteTaskData data;
    FriendInviteTaskState state{};
    int completed = 0;
};

class FriendInviteMgr : public TDataSingleton<FriendInviteMgr>, public IClear {
public:
    std::vector<Ref<FriendInviteData>> invites;   // in the order in which they came
    std::vector<Ref<FriendInviteTaskItem>> tasks;
    std::optional<FriendInviteShareData> share;   // none until the lobby has told the player's code
    std::optional<FriendInviteInfo> found;
    std::string InviteCode;   // that the player has entered last

    // Two may have invited each other.
    std::vector<Ref<FriendInviteData>> GetFriendInviteData(const std::string& uid) const;
    Ref<FriendInviteData> GetHasFriendInviteData() const;      // who invited the player
    std::vector<Ref<FriendInviteData>> GetToInvites() const;   // whom the player invited
    void AddFriendInviteTaskItem();                            // all, as if nothing was done yet
    void Clear() override;

protected:
    void OnUnload() override;
};

struct FriendInviteHelp {
    static constexpr int level = 16;
    // What a picture with the player's code says, and what one of somebody else says.
    static std::string Write(const std::string& uid, const std::string& code, const std::string& name);
    struct Invitation {
        std::string uid, code, name;
    };
    static std::optional<Invitation> Read(const std::string& text);   // none: it is no invitation
    static Ref<Texture> Picture();   // of the player's own; none: he has no code yet

    struct Reward {
        std::string path, name, des;
        Vector3 scale{0.8f, 0.8f, 1};
    };
    static Reward RewardOf(const FriendInviteTaskData& task);
};

// Keeps all that up to date, and opens the scanner for such pictures.
class FriendInviteBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void SetFriendHasInviteData(const EventArg& answer);
    void SetFriendToInviteData(const EventArg& answer);
    void SetFriendInviteShareData(const EventArg& answer);
    void PushFriendAddInvite(const EventArg& push);
    void PushFriendSetInvite(const EventArg& push);
    void PushFriendInviteState(const EventArg& push);
    void PushFriendAddFollowState(const std::string& uid) { SetFollow(uid, true); }
    void PushFriendDelFollowState(const std::string& uid) { SetFollow(uid, false); }
    static void SetFollow(const std::string& uid, bool follow);
    void PushInviteRewardTaskUpsert(const EventArg& push);
    void QueryAllInviteRewardTasks(const EventArg& answer);
    void TaskRewardInviteRewardTask();
    void SetFriendInviteInfoData(const EventArg& answer);

    void OnShowQrScanner(bool isInviteFriend);
    void OnPermissionUpdate(int code);
    void OpenScanner();
    bool isInviteFriend_ = false;   // the scan is for an invitation, and not for a friend
    bool asks_ = false;             // whether it may use the camera
};
