#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
// A reward in the windows that show rewards: its picture, name and number, and a description while it is
// pressed.
class GoodsRow : public UIListItemBusiness {
public:
    // A few rewards are centered; more start on the left, and can be scrolled.
    static void Arrange(UIList& list, int count, int few = 4);

protected:
    Ctl<UIText> TxtName{this, "TxtName"};
    Ctl<UIText> TxtNum{this, "TxtNum"};
    Ctl<UIText> TxtLv{this, "TxtLv"};
    Ctl<UIHyperText> TxtAttr{this, "TxtAttr"};
    Ctl<UIImage> ImgIcon{this, "ImgIcon"};
    Ctl<UIImage> ImgIconBg{this, "ImgIconBg"};
    Ctl<UIImage> ImgSpecialShow{this, "ImgSpecialShow"};
    Ctl<UITipItem> TipsComponet{this, "TipsComponet"};

    void ShowIcon(const std::string& path, int sizeKey);   // in the size for pictures of that kind
    void ShowCount(int number) { TxtNum->SetText(number > 1 ? std::to_string(number) : ""); }
};
}   // namespace GameUI
