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
    static void Arrange(UIList& list, int count, int maxCentered = 4);

protected:
    Ctl<UIText> nameText{this, "TxtName"};
    Ctl<UIText> numText{this, "TxtNum"};
    Ctl<UIText> levelText{this, "TxtLv"};
    Ctl<UIHyperText> attrText{this, "TxtAttr"};
    Ctl<UIImage> iconImage{this, "ImgIcon"};
    Ctl<UIImage> iconBgImage{this, "ImgIconBg"};
    Ctl<UIImage> specialShowImage{this, "ImgSpecialShow"};
    Ctl<UITipItem> tip{this, "TipsComponet"};

    void ShowIcon(const std::string& path, int sizeKey);   // in the size for pictures of that kind
    void ShowCount(int number) { numText->SetText(number > 1 ? std::to_string(number) : ""); }
};
}   // namespace GameUI
