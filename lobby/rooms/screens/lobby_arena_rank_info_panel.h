#pragma once
#include "core/app/module_open_data.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/seasons/screens/ladder_rows.h"

namespace GameUI {
// The way into ranked games: the player's rank, its rewards, and buttons to play alone, as two or as five. If
// a requirement isn't met or ranked games are closed, the reason is shown instead of the buttons.
class LobbyArenaRankInfoPanel final : public UIPanelBusinessBase {
    using This = LobbyArenaRankInfoPanel;
    enum MatchState { MATCH_ClOSE = 1, MATCH_LIMIT_OPEN, MATCH_LIMIT_CLOSE, MATCH_STATE_NORMAL };

    struct Mode {
        Ref<ModuleOpenData> open;
        MatchState state = MATCH_STATE_NORMAL;
        int limit = 0;   // the score from which the player is excluded, if there is a limitTip
        const char* limitTip = nullptr;
    };

    Ctl<UIComponent> rulePanel{this, "RulePanel"}, bgCondition{this, "BgCondition"},
        matchButtonList{this, "MatchBtnList"};
    Ctl<UIButton> ruleButton{this, "BtnRule", click<&This::OnClickRule>},
        backButton{this, "BtnBack", click<&This::OnClickCloseRule>},
        singleMatchButton{this, "SingleMatchButton", click<&This::OnClickSingleMatchButton>},
        doubleMatchButton{this, "DoubleMatchButton", click<&This::OnClickDoubleMatchButton>},
        fiveMatchButton{this, "FiveMatchButton", click<&This::OnClickFiveMatchButton>},
        rewardListButton{this, "RewardListBtn", click<&This::OnShowRewardList>},
        newSeasonButton{this, "NewSeasonBtn", click<&This::OnNewSeasonBtnClick>};
    Ctl<UIText> ruleText{this, "ruleText"}, conditionTitleText{this, "conditionTitle"},
        conditionTopText{this, "conditionTopText"}, conditionMiddleText{this, "conditionMiddleText"},
        conditionBottomText{this, "conditionBottomText"}, conditionBpText{this, "conditionBP"},
        rankServerText{this, "rankServerText"}, rankScoreText{this, "rankScoreText"},
        rankNoOpenText{this, "rankNoOpenText"}, rankFreezeScoreText{this, "rankFreezeScoreText"};
    Ctl<UIHyperText> ruleContentText{this, "ruleContentText"};
    CtlRow<UIImage> bpLabels{this, "BPLabel{0}", 3, 1};
    Ctl<UIImage> rankIconImage{this, "rankIconImage"};
    Ctl<UIFxImage> rankIconEffect{this, "RankIconFxImage"};
    Ctl<UIListItem> currentArenaRankReward{this, "CurrArenaRankReward"},
        seasonArenaRankReward{this, "SeasionArenaRankReward"};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;

    void OnCheckTimer();
    void Refresh();
    void OpenRankConditionTips();
    std::string UnmetRequirement();   // shown instead of the buttons; empty if there is none
    static MatchState MatchStateOf(const ModuleOpenData& open);
    void RefreshRankInfo();
    void OnRefreshKingRank();
    void OnRankScore();
    void OnQueryRewardInfo();
    void OnRefreshShowNewseason();
    void AutoShowNewSeasonPanel();

    void OnClickSingleMatchButton();
    void OnClickDoubleMatchButton();
    void OnClickFiveMatchButton();
    bool MayPlay(const Mode& mode) const;   // if not, the player is told why
    void OnEnterRankRoom();
    void OnClickRule();
    void OnClickCloseRule() { rulePanel->SetActive(false); }
    void OnShowRewardList();
    void OnNewSeasonBtnClick();
    void OnClickExitRoom();

    Mode single_, double_, five_;
    Ref<LobbyArenaRankRewardIndex> rewards_[2];
};
}   // namespace GameUI
