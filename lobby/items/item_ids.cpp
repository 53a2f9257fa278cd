/*
 * Fills the id lists that ItemIDDataMgr hands out from asset files, and empties them again on
 * unload. Five lists come from manifests of one common form; the other four sit in three tables
 * with nestings of their own, which the structs here mirror field by field. The ids are moved out
 * of what was loaded into the manager's vectors, and a file that can't be loaded leaves its lists
 * as they were.
 */
#include "lobby/items/item_ids.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"

struct ItemIds {
    std::vector<int> itemsId;
    HAS_FIELDS;
};

struct LevelRewardIDItemData {
    std::vector<int> itemIds;
    HAS_FIELDS;
};

struct TaskRewardManifest {
    LevelRewardIDItemData taskRewardIDItemData;
    HAS_FIELDS;
};

struct UnLockManifest {
    LevelRewardIDItemData taskUnlockIDItemData;
    HAS_FIELDS;
};

struct ItemIDDataObject {
    ItemIds vipFreeIdData;
    LevelRewardIDItemData levelRewardIDItemData;
    HAS_FIELDS;
};
FIELDS(ItemIds, FIELD(itemsId))
FIELDS(LevelRewardIDItemData, FIELD(itemIds))
FIELDS(TaskRewardManifest, FIELD(taskRewardIDItemData))
FIELDS(UnLockManifest, FIELD(taskUnlockIDItemData))
FIELDS(ItemIDDataObject, FIELD(vipFreeIdData), FIELD(levelRewardIDItemData))

void ItemIDDataMgr::OnLoad() {
    // The pairs hold references to the members, so assigning to ids in the loop fills the
    // manager's own list, although the array and the loop variables are const.
    const std::pair<Ids&, const char*> manifests[] = {
        {userHeadItemData_, "Item/UserHead/Manifest"},
        {userHeadBoxItemData_, "Item/HeadBox/Manifest"},
        {summonUpgradeItemData_, "Item/SummonUpgrade/Manifest"},
        {taskItemData_, "Item/Task/Manifest"},
        {rollMoney_, "Common/ArenaRollMoney"},
    };
    ResourcesMgr& resources = ResourcesMgr::Instance();
    for (const auto& [ids, name] : manifests) {
        const std::string path = Format("Assets/EditorResources/configs/{0}.asset", name);
        if (auto manifest = resources.GetRes<IdManifestDataObj>(path))
            ids = std::move(manifest->staticData.ids);
        else
            GameLogging::Error("The id list is missing: {0}", path);
    }
    if (auto table = resources.GetRes<ItemIDDataObject>(
            "Assets/EditorResources/configs/Item/ItemId/ItemIDData.asset")) {
        levelRewardIDItemData_ = std::move(table->levelRewardIDItemData.itemIds);
        vipFreeIdData_ = std::move(table->vipFreeIdData.itemsId);
    }
    const std::string tasks = "Assets/EditorResources/configs/MainTask/";
    if (auto levels = resources.GetRes<TaskRewardManifest>(tasks + "TaskReward/TaskRewardManifest.asset"))
        taskRewardIDItemData_ = std::move(levels->taskRewardIDItemData.itemIds);
    if (auto levels = resources.GetRes<UnLockManifest>(tasks + "UnlockFunction/TaskUnlockManifest.asset"))
        taskUnlockIDItemData_ = std::move(levels->taskUnlockIDItemData.itemIds);
}

void ItemIDDataMgr::OnUnload() {
    // Has to name each list that OnLoad fills: one left out would keep its old ids if a later load
    // didn't find its file.
    for (Ids* const ids :
         {&userHeadItemData_, &userHeadBoxItemData_, &summonUpgradeItemData_, &taskItemData_, &rollMoney_,
          &levelRewardIDItemData_, &vipFreeIdData_, &taskRewardIDItemData_, &taskUnlockIDItemData_})
        ids->clear();
}
