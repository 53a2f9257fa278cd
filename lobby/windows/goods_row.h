#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/lists/ui_list.h"

// A reward in the windows that show some: its picture, its name, how many, and what it is while a finger
// rests on it.
class GoodsRow : public GameUI::UIListItemBusiness {
public:
    // A few rewards stand in the middle; more begin on the left, and the player moves them.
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

    void ShowIcon(const std::string& path, int sizeKey);   // as large as pictures of that kind are
    void ShowCount(int number) { TxtNum->SetText(number > 1 ? std::to_string(number) : ""); }
};
