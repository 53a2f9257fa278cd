#pragma once
#include "base/fields.h"
#include "core/panels/windows/window_structs.h"
#include "net/messages/activity_types.h"
#include <string>
#include <vector>

// Something that an activity gives or takes.
struct ActRewardItem {
    int type = 0;   // a ShopItemType
    int id = 0, count = 0;
    HAS_FIELDS;
};
// What is given at once.
struct ActRewardData {
    int key = 0;   // for what: a day, a level, or its place in the server's list
    std::string itemIconPath;
    std::vector<ActRewardItem> rewardItemList;
    HAS_FIELDS;
};
// The rewards in a message's list.
template <class List> std::vector<ActRewardItem> RewardItems(const List& told) {
    std::vector<ActRewardItem> items;
    for (const auto& item : told) items.push_back({item.Type, item.Data, item.Num});
    return items;
}

// For the windows that show what the player gets; what the tables don't have is left out.
std::vector<GameUI::GetItemData> ShownItems(const std::vector<ActRewardItem>& items);

// A period of each day, from 183000 to 200000; both belong to it.
struct DayPartTime {
    int begin = 0, end = 0;
    int flag = 0;   // which reward it brings, where they differ
};

// What the client's tables say of an activity. Kinds that have more to say derive from it.
struct ActivityData {
    int id = 0;
    EActivityType type{};
    EActivityFamily family{};
    int sortOrder = 0;               // in its list, the lowest first
    std::string name, description;   // keys; see below
    bool isLoginPop = false;         // its screen opens by itself after the login
    HAS_FIELDS;

    virtual ~ActivityData() = default;
    std::string Name() const;   // in the player's language
    std::string Description() const;
};
struct ActivityImageData : ActivityData {
    std::string imgPath;   // its banner
    HAS_FIELDS;
};
struct LimitedIncomeData : ActivityData {
    std::string bgPath;
    int moneyProfit = 0, expProfit = 0;   // per cent more
    HAS_FIELDS;
};
struct LimitedLoginData : ActivityData {
    std::vector<ActRewardData> rewardDataList;   // for each day
    HAS_FIELDS;
};
struct NewBirdSignInData : ActivityData {
    std::vector<std::string> bgImageList;
    std::vector<ActRewardData> rewardDataList;   // for each day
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
    int reqType = 0, reqNum = 0;   // what one costs
    int limitType = 0;             // see LimitedExchangeActivity
    int maxNum = 0;
    std::string name, description;   // in the player's language
    HAS_FIELDS;
};
struct LimitedExchangeData : ActivityData {
    int reqType = 0;   // the item that is exchanged for others
    std::vector<LimitedExchangeItemData> itemDataList;
    HAS_FIELDS;
};
struct ShareExchangeData : ActivityData {
    struct ShareImage {
        std::string shareImagePath;
        int shareLogoPos = 0;   // an EShareLogoPos
        HAS_FIELDS;
    };
    std::vector<ShareImage> shareImgList;             // for each day
    std::string shareRewardTip, collectExchangeTip;   // keys
    HAS_FIELDS;
};
