/*
 * Declares the lobby's panels about ladder seasons: one for the current season, one that lists the
 * seasons, and a paged one for the change from one season to the next. A panel holds its controls
 * as members, tied to the layout by the quoted name and, for buttons, to a handler given to click.
 * Lists that are given rows<Row> build their lines from the Row class nested in the same panel.
 * The pages of the paged panel are panels themselves and share NewSeasonPage, which handles being
 * shown and leaves the filling of the controls to each page's Show.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "lobby/profile/name_bar.h"
#include "lobby/records/battle_records.h"
#include "lobby/seasons/screens/ladder_rows.h"

namespace GameUI {
// The current season, beside the way into ranked games: the player's results and latest battles.
class LobbySeasonsInfoPanel final : public UIPanelBusinessBase {
    using This = LobbySeasonsInfoPanel;
    Ctl<UIImage> bgImage{this, "Bg"}, redPoint{this, "RedPoint"};
    Ctl<UIText> winRateText{this, "WinRate"}, battleTimesText{this, "BattleTimes"},
        maxLadderLevelText{this, "MaxLadderLevel"}, maxLadderScoreText{this, "MaxLadderScore"},
        noRecordTipsText{this, "NoRecordTips"}, seasonsButtonText{this, "SeasonsBtnText"},
        recordText{this, "RecordText"}, historyText{this, "History"},
        nearestRecordText{this, "NearestRecordText"};
    Ctl<UIComponent> noBattleRecord{this, "NoBattleRecord"};
    Ctl<UIList> battleRecordList{this, "BattleRecordList"};
    // The quoted name finds the control, not the member's name, so the two needn't agree.
    // HideInfoBtn and SeasonsCloseBtn share one handler, so a change to OnClickHideInfoBtn affects
    // both.
    Ctl<UIButton> titleButton{this, "Title", click<&This::OnClickHistory>},
        hideInfoButton{this, "HideInfoBtn", click<&This::OnClickHideInfoBtn>},
        seasonsButton{this, "SeasonsBtn", click<&This::OnClickSeasonsInfoBtn>},
        moreBattleRecordsButton{this, "MoreBattleRecords", click<&This::OnMoreBattleRecords>},
        seasonsCloseButton{this, "SeasonsCloseBtn", click<&This::OnClickHideInfoBtn>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHistoryRankUpdate();
    // Refreshes the rows in place; the records kept in rankBattleRecords_ aren't touched.
    void OnRewardInfoUpdate() { battleRecordList->RefreshAll(); }
    void OnQueryRankRecord(BattleRecordBook& book);
    void OnClickHistory();
    void AskForSeasons();
    void OnClickSeasonsInfoBtn();
    void OnClickHideInfoBtn();
    void OnMoreBattleRecords();
    LobbyArenaRankBattleIndex::Records rankBattleRecords_;
};

// All of the player's seasons, latest first.
class LobbyLadderHistoryPanel final : public UIPanelBusinessBase {
    class Row final : public UIListItemBusiness {
        // Done once for each row and not in OnRefresh, as it doesn't depend on the season that the
        // row shows.
        void OnInit() override { timeText->SetActive(false); }
        void OnRefresh() override;
        void ShowHeroes();
        // The members with Caption in their names are the labels, the others the values. The
        // control names are easy to mix up: "CountText" is the label of the value "Count".
        Ctl<UIText> nameText{this, "NameText"}, timeText{this, "TimeText"},
            countCaptionText{this, "CountText"}, rateCaptionText{this, "RateText"},
            maxRankCaptionText{this, "MaxRankText"}, maxScoreCaptionText{this, "MaxScoreText"},
            countText{this, "Count"}, rateText{this, "Rate"}, maxRankText{this, "MaxRank"},
            maxScoreText{this, "MaxScore"};
        // A row has room for three heroes. Each of these members stands for three controls, whose
        // names differ only in the number put in place of {0}; the same index in all three belongs
        // to the same hero.
        CtlRow<UIImage> heroIcons{this, "Icon_{0}", 3, 1};
        CtlRow<UIText> battleCounts{this, "Count_{0}", 3, 1}, battleRates{this, "Rate_{0}", 3, 1};
    };

    Ctl<UIComponent> noBattleRecord{this, "NoBattleRecord"};
    Ctl<UIText> historyTitleText{this, "HistoryTitle"};
    Ctl<UIList> contentList{this, "Content", rows<Row>};
    Ctl<UIButton> backButton{this, "BtnBack", click<&LobbyLadderHistoryPanel::CloseUI>};
    void OnShow() override;
};

// Opens when a season begins: the results of the last one, and the player's starting point in the new one.
// Each page can be shared.
class LobbyNewSeasonPanel final : public UIPanelBusinessBase {
    using This = LobbyNewSeasonPanel;

    class Row final : public PanelRow<LobbyNewSeasonPanel> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnInit() override;
        void OnRefresh() override;
        void OnShareBtnClick();
        Ctl<UIComponent> panelRoot{this, "PanelRoot"};
        Ctl<UIButton> shareButton{this, "ShareBtn", click<&Row::OnShareBtnClick>};
        // A weak reference: the row doesn't keep the universe alive, so it has to check that it
        // still exists before each use.
        Weak<UIUniverse> shown_;
    };

    // Page numbers start at 0, so SetToPageNum(1) goes to the second page.
    Ctl<UIPage> page{this, "UIPage"};
    Ctl<UIButton> closeButton{this, "CloseBtn", click<&This::BackUI>};
    Ctl<UIList> newSeasonList{this, "NewSeasonList", rows<Row>};
    void OnShow() override;
    void OnHide() override;
    void OnCreatePageView();
};

// A page of LobbyNewSeasonPanel. Shows its record as soon as it arrives.
class NewSeasonPage : public UIPanelBusinessBase {
protected:
    void OnShow() override;
    // Fills in the page's controls. Pages override this and not OnShow, so that waiting for the
    // record stays in one place.
    virtual void Show() = 0;
    void ShowSkin(int skinId);   // as a large picture; nothing, with a line in the log, if there is none
    void ShowRewardOf(int seasonId);
    // Bound here for all pages, so the layout of each page needs a control with this name.
    Ctl<UIRawImage> posterImage{this, "PosterImg"};
};

// The page about the last season as a whole: rank, win rate, streak, partner, and the heroes used
// often, which are rows of a list.
class LobbyLastSeasonBaseInfoPanel final : public NewSeasonPage {
    class Row final : public UIListItemBusiness {
        void OnRefresh() override;
        Ctl<UIImage> heroIcon{this, "HeroIcon"};
        Ctl<UIText> heroNameText{this, "HeroName"}, useHeroTimesText{this, "UseHeroTimes"};
    };

    Ctl<UIText> serverRankText{this, "ServerRankText"}, danGradeText{this, "DanGradeText"},
        danGradeScoreText{this, "DanGradeScoreText"}, togetherNumText{this, "TogetherNumText"},
        seasonTimesText{this, "SeasonTimesText"}, seasonRateText{this, "SeasonRateText"},
        winningStreakText{this, "WinningStreakText"};
    Ctl<UINameBar> partnerBar{this, "PartnerNameText"};
    Ctl<UIList> oftenUseHeroList{this, "OfenUseHeroList", rows<Row>};
    Ctl<UIImage> circleFillAmount{this, "CircleFillAmount"};
    Ctl<UIComponent> serverRank{this, "ServerRank"};
    void Show() override;
};

class LobbyLastSeasonDetailInfoPanel final : public NewSeasonPage {
    // Used by index, so the order is part of the meaning: numbersText[4] is "KillBigDragonText". A
    // control added in the middle shifts those after it, and the code that fills them has to
    // follow.
    Ctl<UIText> numbersText[8] = {{this, "KillHeroText"},      {this, "KillArmsText"},
                                  {this, "KillMonsterText"},   {this, "KillSmallDragonText"},
                                  {this, "KillBigDragonText"}, {this, "DestroyTowerText"},
                                  {this, "DestroyCampText"},   {this, "AmountAssistText"}};
    // The order counts here too. Multiple kills run downwards from index 3, so timesText[3] is for
    // five kills and timesText[5] for three.
    Ctl<UIText> timesText[6] = {{this, "WinnerMVPTimes"},  {this, "LoserMVPTimes"},
                                {this, "LegendaryTimes"},  {this, "PentaKillTimes"},
                                {this, "QuadraKillTimes"}, {this, "TripleKillTimes"}};
    Ctl<UIText> amountDamagesText{this, "AmountDamagesText"},
        amountBearDamagesText{this, "AmountBearDamagesText"};
    void Show() override;
};

// The page about the new season: the rank and score the player starts with, and some lines of
// description.
class LobbyNewSeasonAdvertisePanel final : public NewSeasonPage {
    Ctl<UIText> levelDescText{this, "LevelDes"}, rankNoOpenText{this, "RankNoOpen"},
        rankScoreText{this, "RankScore"}, descOneText{this, "DesOne"}, descTwoText{this, "DesTwo"},
        descThreeText{this, "DesThree"};
    Ctl<UIImage> rankLevelImage{this, "RankLevelImg"}, rankImage{this, "RankImg"};
    void Show() override;
};
}   // namespace GameUI
