/*
 * Works out the state of the training battles from two numbers of the user: the last completed
 * step and a set of bits. Nothing is cached here, so an answer follows the user's values at once.
 * The guide searches go through the table in its order and return an id, or -1 if nothing fits.
 */
#include "lobby/training/training_item_data.h"
#include "base/fields.h"
#include "core/app/user_info_manager.h"
#include "engine/text/localization.h"

FIELDS(TrainingItemData, FIELD(ID), FIELD(name), FIELD(OpenFlag), FIELD(RewardFlag), FIELD(DoneFlag),
       FIELD(Scene), FIELD(rewardText), FIELD(RewardNotice), FIELD(UiTransform), FIELD(Opend))
FIELDS(TrainingItemDataObj, FIELD(m_datas))

static std::string TextOr(const std::string& key) {
    // A key without a text is shown itself, so a label isn't left blank.
    const std::string text = LocalText(key);
    return text.empty() ? key : text;
}

std::string TrainingItemData::Name() const { return TextOr(name); }
std::string TrainingItemData::RewardText() const { return TextOr(rewardText); }

static int Step() { return UserInfoManager::Instance().TrainingId.Value(); }

static bool Has(int flag) {
    // A TrainingFlag of 5 is binary 101, so flags 0 and 2 are set and flag 1 isn't. Negative flags
    // mean none and must be ruled out before the shift.
    return flag >= 0 && std::uint32_t(UserInfoManager::Instance().TrainingFlag.Value()) >> (flag % 32) & 1;
}

// After step 3, battles with an OpenFlag up to 3 are passed; a later one is passed if its DoneFlag
// bit is set.
bool TrainingItemData::Passed() const { return Step() >= OpenFlag || Has(DoneFlag); }
bool TrainingItemData::IsCurrent() const { return Opend && Step() + 1 == OpenFlag; }
bool TrainingItemData::HasReward() const { return RewardFlag >= 0 && Passed() && !Has(RewardFlag); }

template <class Is> static int First(Is is) {
    for (const TrainingItemData& item : TrainingItemDataMgr::Instance().All())
        if (is(item)) return item.ID;
    return -1;
}

int TrainingItemDataMgr::FindRewardGuide() { return First(std::mem_fn(&TrainingItemData::HasReward)); }

int TrainingItemDataMgr::FindBattleGuide() {
    return First([](const TrainingItemData& item) { return !item.Passed(); });
}

int TrainingItemDataMgr::FindBattleAndHaveRewardGuide() {
    constexpr int guidedItemId = 5;
    const TrainingItemData* const item = Instance().Get(guidedItemId);
    // Goes by the step alone, so a DoneFlag bit doesn't end the notice.
    return item && Step() < item->OpenFlag && !item->RewardNotice.empty() ? guidedItemId : -1;
}
