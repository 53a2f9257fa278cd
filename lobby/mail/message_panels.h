#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/profile/observe_user_info.h"

// Carried by LOBBY_COMMON_WINDOW_IMG_LIST, for MessageImgPanel, which must be open.
struct MessageImgArgs {
    std::string str;   // its title
    std::vector<Ref<Sprite>> ImgList;
};

namespace GameUI {
// Shows pictures one after another.
class MessageImgPanel final : public UIPanelBusinessBase {
    struct MessageImgIndex final : UIListItemBusiness {
        explicit MessageImgIndex(MessageImgPanel& panel) : messageImgPanel(panel) {}
        Ctl<UIImage> Img{this, "Img"};
        void OnRefresh() override;
        MessageImgPanel& messageImgPanel;
    };
    Ctl<UIPage> PageMask{this, "PageMask"};
    Ctl<UIList> uiList{this, "Content", rows<MessageImgIndex>};
    Ctl<UIText> TitleText{this, "TitleText"};
    Ctl<UIButton> BtnLeft{this, "BtnLeft", click<&MessageImgPanel::OnLeft>},
        BtnRight{this, "BtnRight", click<&MessageImgPanel::OnRight>},
        OKButton{this, "OKButton", click<&MessageImgPanel::CloseUI>};

    void OnShow() override;
    void OnHide() override;
    void OnPictures(const MessageImgArgs& args);
    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }
    void Turn(int by);
    void RefreshButtons();

    std::vector<Ref<Sprite>> images_;
    int curPage_ = 1;
};

struct MessageLookPlayerInfoCallBackParam {
    Ref<UserBaseInfoData> info;
    Ref<Sprite> rankSprite;   // icon of the player's rank; null: not shown
    Answer<int> lookCallBack;
};
// Not used yet: the players' cards show this.
// A short profile of another player. "Parameter" is a MessageLookPlayerInfoCallBackParam.
class MessageLookPlayerInfoPanel final : public UIPanelBusinessBase {
    using This = MessageLookPlayerInfoPanel;
    Ctl<UIHyperText> Text_Name{this, "Text_Name"};
    Ctl<UIText> Text_Level{this, "Text_Level"}, Text_VIP{this, "Text_VIP"}, Text_Team{this, "Text_Team"},
        RankStateText{this, "RankStateText"};
    Ctl<UIImage> RankStateIcon{this, "RankStateIcon"};
    Ctl<UIButton> ButtonInfo{this, "ButtonInfo", click<&This::OnInfo>},
        ButtonAddFriend{this, "ButtonAddFriend", click<&This::OnAddFriend>},
        ButtonClose{this, "ButtonClose", click<&This::CloseUI>};

    void OnShow() override;
    void SetAddFriendButtonState();
    void OnRequestSent();
    void OnInfo();
    void OnAddFriend();
    Ref<UserBaseInfoData> friendInfo_;
};
}   // namespace GameUI
