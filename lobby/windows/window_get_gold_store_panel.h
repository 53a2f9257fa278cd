/*
 * Declares the panel for a gold store draw and the value that carries the result to it. OnShow
 * sets heroData_ and alchemy_ together, and the share button reads them afterwards, so they must
 * always describe the same draw.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/graphics/ui_raw_image.h"

namespace GameUI {
inline constexpr PanelValue<HeroData> drawnHero{"data"};

// The result of a draw in the gold store: a hero, or alchemy if the player already had that hero.
class WindowGetGoldStorePanel final : public UIPanelBusinessBase {
    Ctl<UIRawImage> heroPicture{this, "HeroPicture"};
    Ctl<UIImage> heroImage{this, "HeroImage"};
    Ctl<UIText> heroNameText{this, "HeroNameText"};
    Ctl<UIText> descText{this, "DesText"};
    Ctl<UIText> alchemyText{this, "AlchemyTxt"};
    Ctl<UIText> getAlchemyNumberText{this, "GetAlchemyNumber"};
    Ctl<UIImage> getHeroImage{this, "GetHeroImg"}, getAlchemyImage{this, "GetAlchemyImg"};
    // Exactly one of these two is active after a valid draw: leftLayer for a hero, getAlchemyPanel
    // for alchemy.
    Ctl<UIComponent> leftLayer{this, "LeftLayer"}, getAlchemyPanel{this, "GetAlchemyPanel"};
    Ctl<UIButton> okButton{this, "OKButton", click<&WindowGetGoldStorePanel::OnClickOK>};
    Ctl<UIButton> shareButton{this, "ShareBtn", click<&WindowGetGoldStorePanel::OnShareClick>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void ShowHero(int heroId);
    void OnClickOK();
    void OnShareClick();

    HeroData heroData_;
    bool alchemy_ = false;
};
}   // namespace GameUI
