/*
 * Declares the lobby's ranking screen, the rows of its lists and two tabs that are panels of their
 * own. Each of the three panels pairs a long list with a second list for the player's own entry,
 * and the row types of a pair share their controls and differ in where their data comes from. In
 * the two separate tabs the rows keep a reference to their panel and pass it the uid of the player
 * shown when they are clicked, so the panel has to outlive them.
 */
#pragma once
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_select.h"
#include "core/ui/forms/ui_switch.h"
#include "lobby/ranks/nameplate_ranks.h"
#include "lobby/ranks/screens/rank_rows.h"

namespace GameMsg {
// Forward declarations are enough here because the handlers below take these answers by reference;
// code that reads their fields needs the protocol header.
struct RankListGetFriendNpScoreRankTop100Response;
struct RankListGetWorldNpScoreRankTop100Response;
}   // namespace GameMsg

namespace GameUI {
// A player or a legion, with the value that the selected list ranks by.
class RankListUIListItemBusiness : public RankRow {
    using This = RankListUIListItemBusiness;
    void OnRefresh() override;
    // A click on the row is handled as one on the head.
    void OnClick() override { OnClickHead(); }
    void OnClickHead();
    // Virtual so that the player's own row can take its data from elsewhere and inherit the rest
    // of the row.
    virtual const RankListUIData* GetData();   // null if there is none, which is logged
    void ShowValues(const RankListUIData& data);
    void ShowLegion(const RankListUIData& data);

    // The values for each kind of list. Only those of the selected tab are visible.
    Ctl<UIComponent> groups[6] = {{this, "MainDonRank"},    {this, "MainAchievement"}, {this, "MainMastery"},
                                  {this, "MainUnlockHero"}, {this, "MainUnlockSkin"},  {this, "MainLegion"}};
    Ctl<UIComponent> mainName{this, "MainName"}, mainLevel{this, "MainLevel"};
    Ctl<UIImage> donRankIconImage{this, "ImgDonRankIcon"}, donRankNameImage{this, "ImgDonRankName"},
        masteryNameImage{this, "MasteryTitleImgMastery"}, regionIcon{this, "LegionNameImgRegionIcon"};
    Ctl<UIText> donRankPointText{this, "DonRankPointText"}, donRankOutsideText{this, "DonRankText"},
        achievementPointText{this, "AchievementPointText"}, masteryHeroText{this, "MasteryHeroText"},
        masteryNameText{this, "MasteryTitleText"}, masteryLevelText{this, "ImgMasteryTxtMasteryLv"},
        masteryPointText{this, "MasteryPointText"}, unlockHeroCountText{this, "UnlockHeroCountText"},
        unlockHeroWeekText{this, "UnlockHeroWeekUnlockText"},
        unlockSkinCountText{this, "UnlockSkinCountText"},
        unlockSkinWeekText{this, "UnlockSkinWeekUnlockText"}, legionNameText{this, "LegionNameText"},
        legionLevelText{this, "LegionLevelText"}, legionActiveText{this, "LegionActiveText"},
        legionCountText{this, "LegionCountText"};
    Ctl<UINameBar> legionLeaderText{this, "LegionLeaderText"};
    // Held by value, so it does not depend on the pointer from GetData staying valid. It starts
    // out empty.
    std::optional<RankListUIData> itemData_;   // the data shown
};

// Overrides nothing but GetData, so a change to the base row also reaches the player's own one.
class MySelfRankListUIListItemBusiness final : public RankListUIListItemBusiness {
    const RankListUIData* GetData() override;
};

// The rankings, opened from the lobby's main screen. Some of its tabs are screens of their own.
class LobbyRankListPanel final : public UIPanelBusinessBase {
public:
    static void SendQueryUserLegionInfo(std::function<void()> callback);

private:
    using This = LobbyRankListPanel;
    Ctl<UIScroll> listScrollView{this, "ListScrollView"};
    Ctl<UIList> listContent{this, "ListScrollViewContent", rows<RankListUIListItemBusiness>},
        playerRankInfoList{this, "PlayerRankInfoContent", rows<MySelfRankListUIListItemBusiness>};
    // Of the ten keys, the first six line up in order with titles below and with groups in the
    // row, so a new tab of that kind needs an entry in all three. The other four match the four
    // places of parts_ in number.
    Ctl<UIRadioGroup> toggleGroup{this, "ToggleGroup",
                                  keys("DonRank", "Achievement", "Mastery", "UnlockHero", "UnlockSkin",
                                       "Legion", "NameplateScore", "GreatPlayer", "VaFans", "BattleTeam"),
                                  click<&This::OnClickToggleItem>};
    Ctl<UIComponent> rankInfoPanel{this, "RankInfoPanel"}, titleName{this, "info_TitleName"},
        titleLevel{this, "info_TitleLevel"}, nobody{this, "Nobody"};
    Ctl<UIComponent> titles[6] = {{this, "TitlesDonRank"},    {this, "TitlesAchievement"},
                                  {this, "TitlesMastery"},    {this, "TitlesUnlockHero"},
                                  {this, "TitlesUnlockSkin"}, {this, "TitlesLegion"}};
    Ctl<UIText> titleActiveText{this, "TxtLegionTitleActive"};
    Ctl<UISwitch> switchButton{this, "SwitchButton"}, switchButtonLegion{this, "SwitchButton_Legion"};
    Ctl<UIButton> weekUnlockHeroButton{this, "WeekUnlockHero", click<&This::OnWeekHero>},
        countUnlockHeroButton{this, "CountUnlockHero", click<&This::OnCountHero>},
        weekUnlockSkinButton{this, "WeekUnlockSkin", click<&This::OnWeekSkin>},
        countUnlockSkinButton{this, "CountUnlockSkin", click<&This::OnCountSkin>};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnClickToggleItem(UIRadio& tab);
    void OnSwitchStateSelected(int position, bool isOn);
    void OnSwitchStateSelected_Legion(int position, bool isOn);
    // These four handlers differ only in the RankInfoType they pass on: for heroes and for skins,
    // one ranks by this week's unlocks and one by the full count.
    void OnWeekHero() { ChooseVariant(RankInfoType::UnlockHero); }
    void OnCountHero() { ChooseVariant(RankInfoType::unlockhero_Count); }
    void OnWeekSkin() { ChooseVariant(RankInfoType::UnlockSkin); }
    void OnCountSkin() { ChooseVariant(RankInfoType::unlockskin_Count); }
    void ChooseVariant(RankInfoType info);
    void ShowVariants();
    bool ShowPart(RankInfoType info);   // false: the tab has no screen of its own

    void ShowOrRequestList();
    void OnNewSeason();
    void RefreshRankInfo();
    void ListUpdate();
    void ScrollToTop() { listScrollView->ScrollToTop(); }
    void PlayerInfoUpdate();
    void OnServerData();
    void ClearInfo();
    void OnClickItem(const std::string& uid);

    // Weak, so this panel does not keep the tabs' screens alive; check that a screen still exists
    // before using it.
    Weak<UIUniverse> parts_[4];
    std::string lastName_;                              // key of the selected tab
    // Heroes and skins keep separate choices, and both start with this week's ranking.
    bool countsHeroes_ = false, countsSkins_ = false;   // ranks by all of them, not only this week's
    Ref<ITimer> timerScrollTop_;
};

// The tab with the best players of a hero.
class LobbyRankListGreatPlayerPanel final : public UIPanelBusinessBase {
    using This = LobbyRankListGreatPlayerPanel;

    // Serves both lists of the panel; isMyself chooses which data OnRefresh reads.
    class Row : public RankRow {
    public:
        explicit Row(This& panel, bool isMyself = false) : panel_(panel), isMyself_(isMyself) {}

    private:
        void OnRefresh() override;
        void OnClick() override { panel_.OnClickItem(uid_); }
        Ctl<UIText> winRateText{this, "WinRateText"}, winCountText{this, "WinCountText"},
            greatPlayerPointText{this, "GreatPlayerPointText"};
        This& panel_;
        const bool isMyself_;
        // Set by the last refresh that found a player, so that OnClick need not look up the entry
        // again.
        std::string uid_;
    };

    // The list is given only a row type, so this one fixes isMyself to true behind a constructor
    // that takes just the panel.
    struct MyRow final : Row {
        explicit MyRow(This& panel) : Row(panel, true) {}
    };

    // Shows the name of the chosen season and reports a new choice to the panel. Both use a
    // position in seasons_, not a season type.
    struct SeasonBar final : UISelectBusiness {
        explicit SeasonBar(This& panel) : panel(panel) {}
        void OnRefresh() override { text->SetText(panel.NameOfSeason(IndexSelected())); }
        void OnSelected(int index) override { panel.OnSeason(index); }
        Ctl<UIText> text{this, "SelectedText"};
        This& panel;
    };

    struct SeasonOption final : PanelRow<This> {
        using PanelRow::PanelRow;
        // An option's index is its position in seasons_, so option 0 is the current season.
        void OnRefresh() override { text->SetText(panel.NameOfSeason(Index())); }
        Ctl<UIText> text{this, "OptionText"};
    };

    Ctl<UIScroll> listScrollView{this, "ListScrollView"};
    Ctl<UIList> listContent{this, "ListScrollViewContent", rows<Row>},
        playerRankInfoList{this, "PlayerRankInfoContent", rows<MyRow>};
    Ctl<UISelect> seasonSelect{this, "SeasonSelect", rows<SeasonOption>};
    Ctl<UIComponent> noMore{this, "NoMore"};
    Ctl<UIText> titleHeroText{this, "TxtTitleHero"};
    Ctl<UIImage> titleHeroImage{this, "ImgTitleHero"};
    Ctl<UIButton> showHeroButton{this, "BtnShowHero", click<&This::OnShowHero>},
        ruleButton{this, "BtnRule", click<&This::OnRule>};

    void OnInit(UIPanel&) override { seasonSelect->SetUiSelectBusiness(make<SeasonBar>(*this)); }
    void OnShow() override;
    void OnShowHero();
    // Gives an empty string for an index outside seasons_ or a season without data, so callers can
    // show the result unchecked.
    std::string NameOfSeason(int index) const;
    void OnSeason(int index);
    void OnRule();
    void RefreshRankList();
    void RefreshRankListSelf();
    void OnClickItem(const std::string& uid);
    std::vector<int> seasons_;   // the current one first
};

// The tab with the best nameplates.
class LobbyRankListNameplatePanel final : public UIPanelBusinessBase {
    using This = LobbyRankListNameplatePanel;

    class Row : public RankRow {
    public:
        explicit Row(This& panel, bool isMyself = false) : panel_(panel), isMyself_(isMyself) {}

    private:
        void OnRefresh() override;
        void OnClick() override { panel_.OnClickItem(uid_); }
        Ctl<UIText> masteryPointText{this, "MasteryPointText"};
        This& panel_;
        const bool isMyself_;
        std::string uid_;
    };

    struct MyRow final : Row {
        explicit MyRow(This& panel) : Row(panel, true) {}
    };

    Ctl<UIScroll> listScrollView{this, "ListScrollView"};
    Ctl<UIList> listContent{this, "ListScrollViewContent", rows<Row>},
        playerRankInfoList{this, "PlayerRankInfoContent", rows<MyRow>};

    void OnShow() override;
    // Position 0 selects the area of all players and 1 the friends; other positions are ignored.
    void OnSwitch(int position);
    void SelectArea(RankAreaType area);
    // True asks for the player's own entry alone, false for the whole list. The area comes from
    // the shared selection, so set that first.
    void RequestRanking(bool isMyself);
    void RefreshRankList();
    void RefreshRankListSelf();
    // A template because the world and friend answers are separate types that share the flags
    // HasRes and HasSelfRes. Its body is in a source file, which works as long as its callers are
    // there too.
    template <class M> void OnAnswer(const M& answer, RankAreaType area);
    void OnWorldRanks(const GameMsg::RankListGetWorldNpScoreRankTop100Response& answer);
    void OnFriendRanks(const GameMsg::RankListGetFriendNpScoreRankTop100Response& answer);
    void OnClickItem(const std::string& uid);
};
}   // namespace GameUI
