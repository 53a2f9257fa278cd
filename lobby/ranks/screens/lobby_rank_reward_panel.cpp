/*
 * Fills the season reward screen from LadderDataManager, which supplies both the rewards and
 * whether they were received. OnShow hands the rewards to the list and opens the first page; each
 * row then looks up its own reward by index. Changes of page go through ShowPage, which also
 * decides which arrows are visible.
 */
#include "lobby/ranks/screens/lobby_rank_reward_panel.h"
#include "base/fatal_define.h"
#include "lobby/items/goods_look.h"
#include "lobby/profile/rank_names.h"
#include "lobby/seasons/screens/ladder_rows.h"

namespace GameUI {
static LadderDataManager& Ladder() { return LadderDataManager::Instance(); }

void LobbyRankRewardPanel::OnInit(UIPanel&) {
    rewardTitleText->SetText(LocalText("RankRoom.RankRewardTitle"));
    rewardPage->SetInteractable(false);   // only the arrows turn the pages
}

void LobbyRankRewardPanel::OnShow() {
    contentList->Show(Ladder().rewardItems);
    rewardPage->SetToPageNum(0);
    ShowPage(0);
}

void LobbyRankRewardPanel::ShowPage(int page) {
    constexpr int rewardsPerPage = 4;
    pageIndex_ = page;
    rewardPage->SetCurrentPage(page);
    leftArrowButton->SetActive(page > 0);
    // There is a next page if rewards remain after this one. With 9 rewards, page 1 gives 8 < 9
    // and keeps the arrow, while page 2 gives 12 < 9, which is false and hides it.
    rightArrowButton->SetActive((page + 1) * rewardsPerPage < int(Ladder().rewardItems.size()));
}

void LobbyRankRewardPanel::LobbyRankRewardIndex::OnRefresh() {
    constexpr int faultCode = FatalDefine::LobbyRankRewardIndexNullException;
    const LadderRewardInfo* const reward = Ladder().GetRewardInfo(Index());
    if (!reward) return GameLogging::Fatal(faultCode, "There is no season reward at index {0}", Index());
    UserRankNameIconDataMgr& names = UserRankNameIconDataMgr::Instance();
    const RankNameIconData* const level = names.GetData(reward->ladderLevel);
    if (level) {
        rankIcon->SetSpriteAsync(level->smallSignPath);
        rankName->SetSpriteAsync(names.GetRankIconPathForDesc(reward->ladderLevel), true, {});
    }
    const bool isReceived = Ladder().IsReceived(Index()), isImportant = reward->tips == 1;
    received->SetActive(isReceived);
    receivedText->SetText(LocalText("RankRoom.IsRecevied"));
    descText->SetActive(!isReceived);
    descText->SetText(LocalText("RankRoom.RewardCondition", level ? level->minScore : 0));
    rankBgImportant->SetActive(isImportant);
    importantFrameImage->SetActive(isImportant);
    rankBgNormal->SetActive(!isImportant);
    normalFrameImage->SetActive(!isImportant);

    // Checked before front(), which must not be called on an empty container. Only the first item
    // of a reward is shown.
    if (reward->rewardItems.empty())
        return GameLogging::Fatal(faultCode, "The season reward at index {0} is empty", Index());
    const LadderRewardItem& item = reward->rewardItems.front();
    const auto look = LookOf(item.type, item.data);
    rewardIcon->SetActive(look.has_value());
    // Cleared before the check below, so that a row with an unknown reward shows no text or tip
    // from an earlier refresh.
    rewardContentText->SetText("");
    tip->SetText("", "");
    if (!look) return GameLogging::Fatal(faultCode, "Unknown reward {1} of type {0}", item.type, item.data);
    rewardIcon->SetSpriteAsync(look->icon, true, {});
    const float scale = IconScale(*look, 0.55f);
    rewardIcon->UiRect().SetScale({scale, scale, scale});
    // A single item shows just its name; for other counts the text is built from the name and the
    // number.
    rewardContentText->SetText(item.num == 1 ? look->name
                                             : LocalText("RankRoom.RewardItemInfo", look->name, item.num));
    tip->SetText(look->name, look->description);
}
}   // namespace GameUI
