/*
 * Declares a picture viewer and the record that fills it. The panel owns the sprites, while its
 * rows hold only a reference to the panel and look up their own entry there, so images_ must be
 * filled before the list refreshes the rows.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"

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
    // Counted from 1. Without pictures it stays 1, which hides both buttons, as neither 1 > 1 nor
    // 1 < 0 holds.
    int curPage_ = 1;
};
}   // namespace GameUI
