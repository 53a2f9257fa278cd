/*
 * Declares the statistics page in its two forms, for the local player and for an observed one,
 * with the small panels that belong to it. StatisticsPage does the showing: it owns the selected
 * kind and season, and its nested rows hold a reference to it and call back for names, skins and
 * selection. Where the data comes from is left to five pure virtual methods. Each Ctl is tied to
 * an object of the layout by its name string, so the two have to match.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/forms/ui_select.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/records/battle_statistics.h"
#include "protocol/messages/map_types.h"

struct UserSundryData;   // include lobby/profile/observe_user_info.h to create these pages

namespace GameUI {
// A player's statistics for one kind of battles: the win rate, honors, and the heroes played most. For ranked
// matches, also by season.
class StatisticsPage : public UIPanelBusinessBase {
protected:
    using HeroInfo = BattleStatisticsData::HeroInfo;
    static constexpr int allSeasons = BattleStatistics::AllSeasons;

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;

private:
    // Data that is stored in different places for the local player and for others.
    virtual Ref<BattleStatisticsData> StoredStatistics(MapType mapType, int season) const = 0;
    // The season is the one selected now, which needn't be the one that was requested.
    virtual void StoreStatistics(const Ref<BattleStatisticsData>& data, int season) = 0;
    // Called when StoredStatistics gives null; the result comes later through
    // OnStatisticsDataUpdate.
    virtual void RequestStatistics(MapType mapType, int season) const = 0;
    virtual int SkinOf(const HeroInfo& hero) const = 0;
    virtual int MasteryOf(const HeroInfo& hero) const = 0;   // in points

    // A kind of battle. Its selection drives the page through OnType, and the ranked row also
    // carries the choice of seasons.
    class TypeToggleUIListItemBusiness final : public UIListItemBusiness {
    public:
        explicit TypeToggleUIListItemBusiness(StatisticsPage& page) : page_(page) {}

    private:
        // The selector itself, showing the chosen entry and passing a new choice on to OnSeason.
        struct SeasonBar final : UISelectBusiness {
            explicit SeasonBar(StatisticsPage& page) : page(page) {}
            void OnRefresh() override { nameText->SetText(page.NameOfSeason(IndexSelected())); }
            void OnSelected(int index) override { page.OnSeason(index); }
            Ctl<UIText> nameText{this, "NameText"};
            StatisticsPage& page;
        };

        // An entry in the list of seasons. It reaches the page through the row that owns the
        // selector.
        struct SeasonOption final : UISelectItemBusiness {
            explicit SeasonOption(TypeToggleUIListItemBusiness& row) : row(row) {}
            void OnRefresh() override { nameText->SetText(row.page_.NameOfSeason(Index())); }
            Ctl<UIText> nameText{this, "NameText"};
            TypeToggleUIListItemBusiness& row;
        };

        void OnInit() override;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        // Every row has one, but it is only active in the ranked row.
        Ctl<UISelect> seasonSelect{this, "SeasonSelect", rows<SeasonOption>};
        Ctl<UIText> label{this, "Label"};
        Ctl<UIImage> checkmark{this, "Checkmark"};
        Ref<UIButton> uiSelectBar_;   // opens the list of seasons, while ranked matches are selected
        StatisticsPage& page_;
    };

    class InfoUIListItemBusiness final : public UIListItemBusiness {   // a personal record
    public:
        explicit InfoUIListItemBusiness(StatisticsPage& page) : page_(page) {}

    private:
        void OnRefresh() override;
        Ctl<UIText> valueText{this, "Value"};
        // The one at the row's index is active; OnRefresh lists the values in the same order.
        Ctl<UIImage> images[5] = {{this, "ImageMaxAssists"},
                                  {this, "ImageMaxTower"},
                                  {this, "ImageMaxKiller"},
                                  {this, "ImageMaxRicher"},
                                  {this, "ImageMaxDef"}};
        StatisticsPage& page_;
    };

    // One of the heroes played most. Its skin and mastery come from the page, since they are found
    // differently for the local player and for others.
    class HeroUIListItemBusiness final : public UIListItemBusiness {
    public:
        explicit HeroUIListItemBusiness(StatisticsPage& page) : page_(page) {}

    private:
        void OnRefresh() override;
        void ShowSkin(int skinId);
        Ctl<UIRawImage> heroIcon{this, "heroIcon"};
        Ctl<UIImage> masteryIcon{this, "MasteryIcon"}, masteryBg{this, "MasteryBg"}, tagImage{this, "TagImg"};
        Ctl<UIText> heroNameText{this, "heroName"}, masteryText{this, "TextMastery"},
            timesText{this, "TimesText"}, rateText{this, "RateText"};
        Ctl<UIComponent> tagParent{this, "TagParent"};
        StatisticsPage& page_;
    };

    // A counter with two icons, one for a count above zero and one for zero. The controls share a
    // base name: Kill3 stands for Kill3Text, Kill3NormalIcon and Kill3GrayIcon.
    struct Honour {
        Honour(ControlOwner* owner, const std::string& name)
            : text(owner, name + "Text"), lit(owner, name + "NormalIcon"), gray(owner, name + "GrayIcon") {}

        void Show(int count, const char* key);
        Ctl<UIText> text;
        Ctl<UIImage> lit, gray;
    };

    using This = StatisticsPage;
    // typeList is filled by OnShow, the other two by SetStatisticsData, so their rows don't appear
    // before shown_ is set.
    Ctl<UIList> typeList{this, "TypeToggle", rows<TypeToggleUIListItemBusiness>},
        honorList{this, "HonorContent", rows<InfoUIListItemBusiness>},
        recordList{this, "RecordList", rows<HeroUIListItemBusiness>};
    Ctl<UIComponent> honourCount{this, "HonourCount"}, battleRecordsList{this, "BattleRecordsList"},
        leftDownLayer{this, "LeftDownLayer"}, leftCenterLayer{this, "LeftCenterLayer"};
    Ctl<UIText> totalTimesText{this, "Text_totalTimes"}, kdaText{this, "Text_KDA"},
        winRateText{this, "Text_winRate"};
    Ctl<UIButton> showRecordsButton{this, "BtnShowRecords", click<&This::OnBtnShowRecords>},
        hideRecordsButton{this, "BtnHideRecords", click<&This::OnBtnHideRecords>},
        honorClickButton{this, "BtnHonorClick", click<&This::OnClickHonor>},
        kdaStateButton{this, "KDAStateButton", click<&This::OnClickKDAStateButton>};
    Honour winMVP{this, "WinMVP"}, loseMVP{this, "LoseMVP"}, kill3{this, "Kill3"}, kill4{this, "Kill4"},
        kill5{this, "Kill5"}, legendary{this, "Legendary"};

    void OnType(int index);
    void OnSeason(int index);
    std::string NameOfSeason(int index) const;
    // Both selections, of a kind and of a season, end here.
    void StatisticsDataUpdate(MapType mapType, int season);
    void OnStatisticsDataUpdate(const Ref<BattleStatisticsData>& statistics);
    // shown_ keeps a counted reference to the object, so it mustn't be a local one.
    void SetStatisticsData(const BattleStatisticsData& data);
    void ShowHeroes(bool show);   // instead of the honors
    void OnBtnShowRecords() { ShowHeroes(true); }
    void OnBtnHideRecords() { ShowHeroes(false); }
    void OnClickHonor() { Core()->UI().Show("LobbyPersonalRecordHonorDesPanel"); }
    void OnClickKDAStateButton();

    MapType mapType_ = MapType::Dispute;   // the selected kind
    // Belongs to ranked matches, and is kept while another kind is selected.
    int seasonId_ = allSeasons;
    std::vector<int> seasons_;   // to choose from, oldest first
    // Null until the first statistics are shown; honor and hero rows use it without a check.
    Ref<BattleStatisticsData> shown_;
};

class LobbyPersonalInfoRecordPanel final : public StatisticsPage {   // the player's own
    Ref<BattleStatisticsData> StoredStatistics(MapType mapType, int season) const override;
    void StoreStatistics(const Ref<BattleStatisticsData>& data, int season) override;
    void RequestStatistics(MapType mapType, int season) const override;
    int SkinOf(const HeroInfo& hero) const override;
    int MasteryOf(const HeroInfo& hero) const override;
};

// The page of an observed player, whose statistics are stored with the rest of that player's data
// and not in BattleStatisticsManager.
class LobbyObserveUserInfoRecordPanel final : public StatisticsPage {
    void OnShow() override;
    Ref<BattleStatisticsData> StoredStatistics(MapType mapType, int season) const override;
    void StoreStatistics(const Ref<BattleStatisticsData>& data, int season) override;
    void RequestStatistics(MapType mapType, int season) const override;
    // Skin and mastery come with the statistics themselves, while the player's own page looks them
    // up elsewhere.
    int SkinOf(const HeroInfo& hero) const override { return hero.skinID; }
    int MasteryOf(const HeroInfo& hero) const override { return hero.mastery; }
    // Taken in OnShow and held, so the page stays with this player while it is open. If it is
    // null, nothing is stored or requested.
    Ref<UserSundryData> curData_;
};

// Explains the honors.
class LobbyPersonalRecordHonorDesPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> closeButton{this, "CloseBtn", click<&LobbyPersonalRecordHonorDesPanel::CloseUI>};
};

// The player's highest level in each season of the ladder.
class LobbyPersonalInfoHistoryRankPanel final : public UIPanelBusinessBase {
    // A season; either historyRank or noneRank is active, depending on whether a level was
    // reached.
    struct HistoryRankListBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        Ctl<UIComponent> historyRank{this, "HistoryRank"}, noneRank{this, "NoneRank"};
        Ctl<UIText> dateText{this, "HistoryRankDate"}, scoreText{this, "HistoryRankScore"};
        Ctl<UIImage> icon{this, "HistoryRankIcon"}, nameIcon{this, "HistoryRankNameIcon"};
    };

    Ctl<UIButton> closeButton{this, "CloseHistoryRank", click<&LobbyPersonalInfoHistoryRankPanel::CloseUI>};
    Ctl<UIList> connectList{this, "Connect", rows<HistoryRankListBusiness>};
    void OnShow() override;
};

// Lists what has changed the player's reputation.
class LobbyCreditRecordDetailPanel final : public UIPanelBusinessBase {
    // A change of reputation, with its time, signed score and reason.
    struct ContentListUIListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        Ctl<UIText> timeText{this, "TimeText"}, scoreText{this, "ScoreText"}, reasonText{this, "ResonText"};
        Ctl<UIImage> bg{this, "BG"};
    };

    Ctl<UIList> contentList{this, "ContentList", rows<ContentListUIListItemBusiness>};
    Ctl<UIButton> closeButton{this, "closeBtn", click<&LobbyCreditRecordDetailPanel::CloseUI>};
    void OnShow() override;
    // Called by OnShow for the emptied list, and by the event once the records have come.
    void OnRecords();
};
}   // namespace GameUI
