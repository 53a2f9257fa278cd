#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/graphics/ui_raw_image.h"

// The result of a draw in the gold store: a hero, or alchemy if the player already had that hero.
class WindowGetGoldStorePanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIRawImage> heroPicture{this, "HeroPicture"};
    GameUI::Ctl<GameUI::UIImage> HeroImage{this, "HeroImage"};
    GameUI::Ctl<GameUI::UIText> TxtHeroName{this, "HeroNameText"};
    GameUI::Ctl<GameUI::UIText> DesText{this, "DesText"};
    GameUI::Ctl<GameUI::UIText> AlchemyTxt{this, "AlchemyTxt"};
    GameUI::Ctl<GameUI::UIText> GetAlchemyNumberTxt{this, "GetAlchemyNumber"};
    GameUI::Ctl<GameUI::UIImage> GetHeroImg{this, "GetHeroImg"}, GetAlchemyImg{this, "GetAlchemyImg"};
    GameUI::Ctl<GameUI::UIComponent> LeftLayer{this, "LeftLayer"}, GetAlchemyPanel{this, "GetAlchemyPanel"};
    GameUI::Ctl<GameUI::UIButton> ok{this, "OKButton", GameUI::click<&WindowGetGoldStorePanel::OnClickOK>};
    GameUI::Ctl<GameUI::UIButton> shareBtn{this, "ShareBtn",
                                           GameUI::click<&WindowGetGoldStorePanel::OnShareClick>};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void ShowHero(int heroId);
    void OnClickOK();
    void OnShareClick();

    GameUI::HeroData heroData_;
    bool alchemy_ = false;
};
