#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/graphics/ui_raw_image.h"

namespace GameUI {
// Presents new heroes and skins, one after the other: Window::GetHeroHint, Window::GetHeroSkinHint.
class WindowGetHeroPanel final : public UIPanelBusinessBase {
    Ctl<UIRawImage> heroPicture{this, "heroPicture"};
    Ctl<UIImage> posIconImage{this, "ImgPosIcon"};
    Ctl<UIImage> tagImage{this, "TagImg"};
    Ctl<UIText> heroNameText{this, "TxtHeroName"};
    Ctl<UIText> heroPosText{this, "TxtHeroPos"};
    Ctl<UIText> subNameSkinText{this, "TxtSubNameSkin"};   // the skin's hero
    Ctl<UIText> heroCountText{this, "TxtHeroCount"};
    // Visible for heroes, and for skins.
    Ctl<UIComponent> titleHeroImage{this, "ImgTitleHero"}, subNameLayer{this, "SubNameLayer"};
    Ctl<UIComponent> titleSkinImage{this, "ImgTitleSkin"}, subNameLayerSkin{this, "SubNameLayerSkin"};
    Ctl<UIFxImage> showEffect{this, "FxImgShow"};
    Ctl<UIComponent> bottomLayer{this, "BottomLayer"};
    Ctl<UIButton> okButton{this, "OKButton", click<&WindowGetHeroPanel::OnClickOK>};
    Ctl<UIButton> shareButton{this, "ShareBtn", click<&WindowGetHeroPanel::OnShareClick>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override { heroPicture->RecycleTexture(); }   // pictures are large
    void OnDeinit() override { listening_.Clear(); }

    void ShowEntry();
    void ShowGetItemHeroPanel(int heroId);
    void ShowGetItemSkinPanel(int skinId);
    void ShowLayers(bool isHero);
    void OnRefreshCount();
    void OnClickOK();
    void OnShareClick();
    void ClearOkCallBack() { okAction_ = {}; }

    Subscriptions listening_;
    HeroData heroData_;   // the latest; shown entries are removed from its list
    GetHeroOrSkinWindow shown_;
    Answer<> okAction_;
};
}   // namespace GameUI
