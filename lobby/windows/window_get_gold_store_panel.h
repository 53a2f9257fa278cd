#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/graphics/ui_raw_image.h"

namespace GameUI {
// The result of a draw in the gold store: a hero, or alchemy if the player already had that hero.
class WindowGetGoldStorePanel final : public UIPanelBusinessBase {
    Ctl<UIRawImage> heroPicture{this, "HeroPicture"};
    Ctl<UIImage> HeroImage{this, "HeroImage"};
    Ctl<UIText> TxtHeroName{this, "HeroNameText"};
    Ctl<UIText> DesText{this, "DesText"};
    Ctl<UIText> AlchemyTxt{this, "AlchemyTxt"};
    Ctl<UIText> GetAlchemyNumberTxt{this, "GetAlchemyNumber"};
    Ctl<UIImage> GetHeroImg{this, "GetHeroImg"}, GetAlchemyImg{this, "GetAlchemyImg"};
    Ctl<UIComponent> LeftLayer{this, "LeftLayer"}, GetAlchemyPanel{this, "GetAlchemyPanel"};
    Ctl<UIButton> ok{this, "OKButton", click<&WindowGetGoldStorePanel::OnClickOK>};
    Ctl<UIButton> shareBtn{this, "ShareBtn", click<&WindowGetGoldStorePanel::OnShareClick>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void ShowHero(int heroId);
    void OnClickOK();
    void OnShareClick();

    HeroData heroData_;
    bool alchemy_ = false;
};
}   // namespace GameUI
