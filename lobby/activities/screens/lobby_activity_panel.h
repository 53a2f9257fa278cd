#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/activities/screens/activity_content.h"
#include "lobby/common/notices.h"

inline constexpr PanelValue<int> shownActivityId{"SpecialId"};

namespace GameUI {
// Shows current activities and the lobby's notices: a list under each title, and the selected entry beside
// it.
class LobbyActivityPanel final : public UIPanelBusinessBase {
    using This = LobbyActivityPanel;
    enum class ETitleType { Daily, Novice, Notice };

    class TitleListItemBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIText> titleText{this, "txtTitle"};
        Ctl<UIImage> selectedImage{this, "imgSelected"}, redImage{this, "imgRed"};
    };

    class ListTabItemBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void Show(const std::string& name, bool isLimited, bool hasRedPoint, const std::string& key);
        Ctl<UIComponent> selectedEffect{this, "fxSelected"};
        Ctl<UIImage> limitedImage{this, "imgLimited"}, redImage{this, "imgRed"};
        Ctl<UIText> normalNameText{this, "txtNormalName"}, highlightNameText{this, "txtHightlightName"};
    };

    Ctl<UIList> titleList{this, "TitleList", rows<TitleListItemBusiness>},
        tabList{this, "TabList", rows<ListTabItemBusiness>};
    Ctl<UIScroll> tabViewScroll{this, "TabView"};
    Ctl<LobbyActivityContent> activityContent{this, "ActivityContent"};
    Ctl<UIComponent> noticePanel{this, "NoticePanel"};
    Ctl<UIHyperText> noticeTitleText{this, "NoticeTitle"}, noticeContentText{this, "NoticeDesText"};
    Ctl<UIImage> noticeImage{this, "NoticeImage"};
    Ctl<UIButton> noticeButton{this, "NoticeBtn", click<&This::OnClickNoticeBtn>},
        closeButton{this, "CloseBtn", click<&This::OnClose>};
    Ctl<UIText> noticeButtonNameText{this, "NoticeBtnName"};

    void OnStart() override { NoticeMgr::Instance().SetNoticeRedPoint(); }
    void OnShow() override;
    void OnHide() override;
    void OnClose();
    void RefreshTitles() { titleList->RefreshAll(); }
    void RefreshTabs() { tabList->RefreshAll(); }
    void OnNoticeTabRedPointChanged();
    void OnMonthlyCardRewardUISkip() { activityToReopen_ = EActivityType::MonthlyCardRewards; }
    void OnPayRewardUISkip() { activityToReopen_ = EActivityType::PayReward; }

    void OnTitleSelected(ETitleType type);
    void ScrollToTab();
    void OnSwitchShowActivity(int id);
    void OnSwitchShowNotice(int index);
    void ShowNoticeContentText();
    void ShowNotice(const NoticeMgr::NoticeItemData& notice);
    void OnClickNoticeBtn();

    std::vector<ETitleType> titleTypes_;
    std::map<ETitleType, std::vector<int>> activities_;   // open activities, in display order
    std::vector<int> tabIds_;                             // ids of activities, or indexes of notices
    ETitleType title_ = ETitleType::Notice;
    int specialId_ = 0, tab_ = 0;   // the activity to open with; the selected one
    bool isClosing_ = false;
    bool hiddenByScreen_ = false;        // reopens as it was
    EActivityType activityToReopen_{};   // which the player left for another screen
    int notice_ = -1;
    float tabScrollPosition_ = 0;   // from 0 to 1
    Ref<ITimer> timer_;
    // Selections that the panel makes by itself are silent: a title and a tab when it opens, and a tab with
    // each title.
    bool playsTitleSounds_ = false, playsTabSounds_ = false, playedTitleSound_ = false;
};
}   // namespace GameUI
