#include "lobby/ranks/screens/lobby_rank_reward_panel.h"
#include "base/fatal_define.h"
#include "lobby/profile/rank_names.h"
#include "lobby/seasons/screens/ladder_rows.h"

namespace GameUI {
static LadderDataManager& Ladder() { return LadderDataManager::Instance(); }

void LobbyRankRewardPanel::OnInit(UIPanel&) {
    rewardTitle->SetText(LocalText("RankRoom.RankRewardTitle"));
    rewardPage->SetInteractable(false);   // only the arrows turn the pages
}
void LobbyRankRewardPanel::OnShow() {
    content->Show(Ladder().rewardItems);
    rewardPage->SetToPageNum(0);
    ShowPage(0);
}
void LobbyRankRewardPanel::ShowPage(int page) {
    constexpr int onPage = 4;
    pageIndex_ = page;
    rewardPage->SetCurrentPage(page);
    leftArrowBtn->SetActive(page > 0);
    rightArrowBtn->SetActive((page + 1) * onPage < int(Ladder().rewardItems.size()));
}

void LobbyRankRewardPanel::LobbyRankRewardIndex::OnRefresh() {
    constexpr int fault = FatalDefine::LobbyRankRewardIndexNullException;
    const LadderRewardInfo* const reward = Ladder().GetRewardInfo(Index());
    if (!reward) return GameLogging::Fatal(fault, "There is no season reward at index {0}", Index());
    UserRankNameIconDataMgr& names = UserRankNameIconDataMgr::Instance();
    const RankNameIconData* const level = names.GetData(reward->ladderLevel);
    if (level) {
        rankIcon->SetSpriteAsync(level->smallSignPath);
        rankName->SetSpriteAsync(names.GetRankIconPathForDesc(reward->ladderLevel), true, {});
    }
    const bool taken = Ladder().IsReceived(Index()), great = reward->tips == 1;
    received->SetActive(taken);
    receivedText->SetText(LocalText("RankRoom.IsRecevied"));
    descText->SetActive(!taken);
    descText->SetText(LocalText("RankRoom.RewardCondition", level ? level->minScore : 0));
    rankBgImportant->SetActive(great);
    kuangImportant->SetActive(great);
    rankBgNormal->SetActive(!great);
    kuangNormal->SetActive(!great);

    if (reward->rewardItems.empty())
        return GameLogging::Fatal(fault, "The season reward at index {0} is empty", Index());
    const LadderRewardItem& item = reward->rewardItems.front();
    const LadderRewardFace face = FaceOf(item, 0.55f);
    if (face.path.empty())
        GameLogging::Fatal(fault, "Unknown reward {1} of type {0}", item.type, item.data);
    else
        rewardIcon->SetSpriteAsync(face.path, true, {});
    rewardIcon->SetActive(!face.path.empty());
    rewardIcon->UiRect().SetScale({face.scale, face.scale, face.scale});
    rewardContentText->SetText(item.num == 1 ? face.name
                                             : LocalText("RankRoom.RewardItemInfo", face.name, item.num));
    tip->SetText(face.name, face.description);
}
}   // namespace GameUI
