#pragma once
#include "base/interface_notifier_kinds.h"
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/profile/name_bar.h"

class Summoner;

namespace GameUI {
// A list of all friends, beside the chat with one of them.
class LobbyFriendListPanel final : public UIPanelBusinessBase {
    Ctl<UIText> friendText{this, "FriendText"};   // number of friends, and of those online
    Ctl<UIButton> addButton{this, "FriendListAddBtn", click<&LobbyFriendListPanel::OnAdd>};
    Ctl<UIScroll> scroll{this, "Scroll"};
    Ctl<UIList> contentList{this, "Content", rows<class LobbyFriendUIListItemBusiness>};

    void OnShow() override;
    void OnRefresh();
    void OnSelected(const std::string& uid);
    void OnAdd();
};

// A friend's row, with name and state. A tap selects the friend for the chat.
class LobbyFriendUIListItemBusiness final : public UIListItemBusiness, public ISummonerViewHandler {
    using This = LobbyFriendUIListItemBusiness;
    Ctl<UINameBar> nameBar{this, "NameBar"};
    Ctl<UIText> stateText{this, "StateText"}, levelText{this, "Text_Lv"};
    Ctl<UIImage> userHeadImage{this, "ImageUserHead"}, headBoxImage{this, "HeadBoxImage"};
    Ctl<UIImage> onlineImage{this, "OnlineImage"};   // background of the selected friend
    Ctl<UIImage> newMessageSum{this, "NewMessageSum"};
    Ctl<UIText> messageSumText{this, "Text_MessageSum"};
    Ctl<UIImage> rankImage{this, "RankImage"};
    Ctl<UIText> haveHintText{this, "HaveHintText"};    // shown if there is no rank
    Ctl<UIButton> focusOnButton{this, "FocusOnBtn"};   // never shown
    Ctl<UIButton> deleteButton{this, "DelButton", click<&This::DeleteFriend>};
    Ctl<UIButton> headButton{this, "HeadButton", click<&This::OnHead>};

    void OnInit() override;
    void OnRefresh() override;
    void OnRefreshSummonerView(Summoner* player) override;
    void OnUpdate(float elapse) override;
    void OnClick() override;
    void OnClear() override;
    void OnDispose() override { OnClear(); }
    void DeleteFriend();
    void OnHead();
    void ShowState();
    void ShowMessages();

    Ref<Summoner> friend_;
    Subscriptions watching_;
    float second_ = 0;   // since the state was last updated
};
}   // namespace GameUI
