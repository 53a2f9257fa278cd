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
        Ctl<UIImage> image{this, "Img"};
        void OnRefresh() override;
        MessageImgPanel& messageImgPanel;
    };

    Ctl<UIPage> pageMask{this, "PageMask"};
    Ctl<UIList> list{this, "Content", rows<MessageImgIndex>};
    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIButton> leftButton{this, "BtnLeft", click<&MessageImgPanel::OnLeft>},
        rightButton{this, "BtnRight", click<&MessageImgPanel::OnRight>},
        okButton{this, "OKButton", click<&MessageImgPanel::CloseUI>};

    void OnShow() override;
    void OnHide() override;
    void OnPictures(const MessageImgArgs& args);
    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }
    void Turn(int step);
    void RefreshButtons();

    std::vector<Ref<Sprite>> images_;
    int curPage_ = 1;
};

struct MessageLookPlayerInfoCallBackParam {
    Ref<UserBaseInfoData> info;
    Ref<Sprite> rankSprite;   // icon of the player's rank; null: not shown
    Answer<int> lookCallBack;
};

inline constexpr PanelValue<MessageLookPlayerInfoCallBackParam> viewedPlayer{"Parameter"};

// Not used yet: the players' cards show this.
// A short profile of another player.
class MessageLookPlayerInfoPanel final : public UIPanelBusinessBase {
    using This = MessageLookPlayerInfoPanel;
    Ctl<UIHyperText> nameText{this, "Text_Name"};
    Ctl<UIText> levelText{this, "Text_Level"}, vipText{this, "Text_VIP"}, teamText{this, "Text_Team"},
        rankStateText{this, "RankStateText"};
    Ctl<UIImage> rankStateIcon{this, "RankStateIcon"};
    Ctl<UIButton> infoButton{this, "ButtonInfo", click<&This::OnInfo>},
        addFriendButton{this, "ButtonAddFriend", click<&This::OnAddFriend>},
        closeButton{this, "ButtonClose", click<&This::CloseUI>};

    void OnShow() override;
    void SetAddFriendButtonState();
    void OnRequestSent();
    void OnInfo();
    void OnAddFriend();
    Ref<UserBaseInfoData> friendInfo_;
};
}   // namespace GameUI
