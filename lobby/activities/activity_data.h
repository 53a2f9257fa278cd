#pragma once
#include "base/fields.h"
#include "core/panels/windows/window_structs.h"
#include "lobby/share/share_data.h"
#include "protocol/messages/activity_types.h"
#include "protocol/messages/goods.h"
#include <string>
#include <vector>

// Something that an activity grants or costs.
struct ActRewardItem {
    ShopItemType type{};
    int id = 0, count = 0;
    HAS_FIELDS;
};

// Rewards that are granted together.
struct ActRewardData {
    int key = 0;   // what they are for: a day, a level, or an index in the server's list
    std::string itemIconPath;
    std::vector<ActRewardItem> rewardItemList;
    HAS_FIELDS;
};

// Reads the rewards of a message's list.
template <class List> std::vector<ActRewardItem> RewardItems(const List& rewards) {
    std::vector<ActRewardItem> items;
    for (const auto& item : rewards) items.push_back({ShopItemType(item.Type), item.Data, item.Num});
    return items;
}

// Prepares items for the windows that show rewards. Items missing from the tables are left out.
std::vector<GameUI::GetItemData> ShownItems(const std::vector<ActRewardItem>& items);

// A period of each day, such as 183000 to 200000, both inclusive.
struct DayPartTime {
    int begin = 0, end = 0;
    int flag = 0;   // which reward it grants, if they differ
};

// What the client's tables say about an activity. Kinds with more data derive from it.
struct ActivityData {
    int id = 0;
    EActivityType type{};
    EActivityFamily family{};
    int sortOrder = 0;               // position in its list, lowest first
    std::string name, description;   // text keys
    bool isLoginPop = false;         // the panel opens with it after the login
    HAS_FIELDS;

    virtual ~ActivityData() = default;
    std::string Name() const;   // in the player's language
    std::string Description() const;
};

struct ActivityImageData : ActivityData {
    std::string imgPath;   // banner
    HAS_FIELDS;
};

struct LimitedIncomeData : ActivityData {
    std::string bgPath;
    int moneyProfit = 0, expProfit = 0;   // bonus in percent
    HAS_FIELDS;
};

struct LimitedLoginData : ActivityData {
    std::vector<ActRewardData> rewardDataList;   // one for each day
    HAS_FIELDS;
};

struct NewBirdSignInData : ActivityData {
    std::vector<std::string> bgImageList;
    std::vector<ActRewardData> rewardDataList;   // one for each day
    HAS_FIELDS;
};

struct NoviceGiftData : ActivityData {
    std::string bgPath;
    std::vector<ActRewardData> rewardDataList;   // their keys are levels
    HAS_FIELDS;
};

struct LimitedExchangeItemData {
    int index = 0;
    int itemId = 0;
    int reqType = 0, reqNum = 0;   // price of one
    LimitExchangeType limitType{};
    int maxNum = 0;
    std::string name, description;   // in the player's language
    HAS_FIELDS;
};

struct LimitedExchangeData : ActivityData {
    int reqType = 0;   // the item used as currency
    std::vector<LimitedExchangeItemData> itemDataList;
    HAS_FIELDS;
};

struct ShareExchangeData : ActivityData {
    struct ShareImage {
        std::string shareImagePath;
        EShareLogoPos shareLogoPos{};
        HAS_FIELDS;
    };

    std::vector<ShareImage> shareImgList;             // one for each day
    std::string shareRewardTip, collectExchangeTip;   // text keys
    HAS_FIELDS;
};
