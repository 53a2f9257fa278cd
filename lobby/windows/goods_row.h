#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/lists/ui_list.h"

// A reward in the windows that show rewards: its picture, name and number, and a description while it is
// pressed.
class GoodsRow : public GameUI::UIListItemBusiness {
public:
    // A few rewards are centered; more start on the left, and can be scrolled.
    static void Arrange(GameUI::UIList& list, int count, int few = 4);

protected:
    GameUI::Ctl<GameUI::UIText> TxtName{this, "TxtName"};
    GameUI::Ctl<GameUI::UIText> TxtNum{this, "TxtNum"};
    GameUI::Ctl<GameUI::UIText> TxtLv{this, "TxtLv"};
    GameUI::Ctl<GameUI::UIHyperText> TxtAttr{this, "TxtAttr"};
    GameUI::Ctl<GameUI::UIImage> ImgIcon{this, "ImgIcon"};
    GameUI::Ctl<GameUI::UIImage> ImgIconBg{this, "ImgIconBg"};
    GameUI::Ctl<GameUI::UIImage> ImgSpecialShow{this, "ImgSpecialShow"};
    GameUI::Ctl<GameUI::UITipItem> TipsComponet{this, "TipsComponet"};

    void ShowIcon(const std::string& path, int sizeKey);   // in the size for pictures of that kind
    void ShowCount(int number) { TxtNum->SetText(number > 1 ? std::to_string(number) : ""); }
};
