#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/activities/screens/activity_content.h"
#include "lobby/home/notices.h"

namespace GameUI {
// What runs now, and the lobby's notices: under each title a list, beside it what is chosen there.
// "SpecialId" is the activity to begin with.
class LobbyActivityPanel final : public UIPanelBusinessBase {
    using This = LobbyActivityPanel;
    enum class ETitleType { Daily, Novice, Notice };

    class TitleListItemBusiness final : public UIListItemBusiness {
    public:
        explicit TitleListItemBusiness(This& panel) : panel_(panel) {}

    private:
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIText> txtTitle{this, "txtTitle"};
        Ctl<UIImage> imgSelected{this, "imgSelected"}, imgRed{this, "imgRed"};
        This& panel_;
    };
    class ListTabItemBusiness final : public UIListItemBusiness {
    public:
        explicit ListTabItemBusiness(This& panel) : panel_(panel) {}

    private:
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void Show(const std::string& name, bool limited, bool red, const std::string& key);
        Ctl<UIComponent> fxSelected{this, "fxSelected"};
        Ctl<UIImage> imgLimited{this, "imgLimited"}, imgRed{this, "imgRed"};
        Ctl<UIText> txtNormalName{this, "txtNormalName"}, txtHightlightName{this, "txtHightlightName"};
        This& panel_;
    };

    Ctl<UIList> titles{this, "TitleList", rows<TitleListItemBusiness>},
        tabs{this, "TabList", rows<ListTabItemBusiness>};
    Ctl<UIScroll> tabViewScroll{this, "TabView"};
    Ctl<LobbyActivityContent> activityContent{this, "ActivityContent"};
    Ctl<UIComponent> noticePanel{this, "NoticePanel"};
    Ctl<UIHyperText> noticeTitle{this, "NoticeTitle"}, noticeContent{this, "NoticeDesText"};
    Ctl<UIImage> noticeImage{this, "NoticeImage"};
    Ctl<UIButton> noticeBtn{this, "NoticeBtn", click<&This::OnClickNoticeBtn>},
        closeBtn{this, "CloseBtn", click<&This::OnClose>};
    Ctl<UIText> noticeBtnName{this, "NoticeBtnName"};

    void OnStart() override { NoticeMgr::Instance().SetNoticeRedPoint(); }
    void OnShow() override;
    void OnHide() override;
    void OnClose();
    void RefreshTitles() { titles->RefreshAll(); }
    void RefreshTabs() { tabs->RefreshAll(); }
    void OnNoticeTabRedPointChanged();
    void OnMonthlyCardRewardUISkip() { skipped_ = EActivityType::MonthlyCardRewards; }
    void OnPayRewardUISkip() { skipped_ = EActivityType::PayReward; }

    void OnTitleSelected(ETitleType type);
    void ScrollToTab();
    void OnSwitchShowActivity(int id);
    void OnSwitchShowNotice(int index);
    void ShowNoticeContentText();
    void ShowNotice(const NoticeMgr::NoticeItemData& notice);
    void OnClickNoticeBtn();

    std::vector<ETitleType> lstTitleType_;
    std::map<ETitleType, std::vector<int>> activities_;   // that are open, in their order
    std::vector<int> lstTabId_;                           // activities, or numbers of notices
    ETitleType title_ = ETitleType::Notice;
    int specialId_ = 0, tab_ = 0;          // with which it begins; what is shown
    bool closes_ = false, left_ = false;   // left for another screen: he comes back to what he has left
    EActivityType skipped_{};              // the player has left from there, and comes back to it
    int notice_ = -1;
    float tabPlace_ = 0;   // to where the list of tabs scrolls
    Ref<ITimer> timer_;
    // The panel chooses a title and a tab by itself when it opens, and a tab with each title: these are
    // silent.
    bool titleSounds_ = false, tabSounds_ = false, titleSounded_ = false;
};
}   // namespace GameUI
