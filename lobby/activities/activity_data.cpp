/*
 * Lists the fields of the activity tables' structs and prepares their texts and rewards for
 * display.
 */
#include "lobby/activities/activity_data.h"
#include "engine/text/localization.h"
#include "lobby/items/reward_items.h"

// A struct's members are named here as well as in the header, so the two must be changed together.
// FIELDS_ON also names the base, ActivityData, whose own fields are listed just once.
FIELDS(ActRewardItem, FIELD(type), FIELD(id), FIELD(count))
FIELDS(ActRewardData, FIELD(key), FIELD(itemIconPath), FIELD(rewardItemList))
FIELDS(ActivityData, FIELD(id), FIELD(type), FIELD(family), FIELD(sortOrder), FIELD(name), FIELD(description),
       FIELD(isLoginPop))
FIELDS_ON(ActivityImageData, ActivityData, FIELD(imgPath))
FIELDS_ON(LimitedIncomeData, ActivityData, FIELD(bgPath), FIELD(moneyProfit), FIELD(expProfit))
FIELDS_ON(LimitedLoginData, ActivityData, FIELD(rewardDataList))
FIELDS_ON(NewBirdSignInData, ActivityData, FIELD(bgImageList), FIELD(rewardDataList))
FIELDS_ON(NoviceGiftData, ActivityData, FIELD(bgPath), FIELD(rewardDataList))
FIELDS(LimitedExchangeItemData, FIELD(index), FIELD(itemId), FIELD(reqType), FIELD(reqNum), FIELD(limitType),
       FIELD(maxNum), FIELD(name), FIELD(description))
FIELDS_ON(LimitedExchangeData, ActivityData, FIELD(reqType), FIELD(itemDataList))
FIELDS(ShareExchangeData::ShareImage, FIELD(shareImagePath), FIELD(shareLogoPos))
FIELDS_ON(ShareExchangeData, ActivityData, FIELD(shareImgList), FIELD(shareRewardTip),
          FIELD(collectExchangeTip))

std::string ActivityData::Name() const { return LocalTextOr(name); }
std::string ActivityData::Description() const { return LocalTextOr(description); }

// Keeps the order but not the positions: if the second of three items can't be created, the third
// moves to index 1. Don't match the result to the input by index.
std::vector<GameUI::GetItemData> ShownItems(const std::vector<ActRewardItem>& items) {
    std::vector<GameUI::GetItemData> shown;
    for (const ActRewardItem& item : items)
        if (auto one = ItemHelper::CreateItemData(item.type, item.id, item.count))
            shown.push_back(std::move(*one));
    return shown;
}
