#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/graphics/ui_raw_image.h"

namespace GameUI {
// Presents new heroes and skins, one after the other: Window::GetHeroHint, Window::GetHeroSkinHint.
class WindowGetHeroPanel final : public UIPanelBusinessBase {
    Ctl<UIRawImage> heroPicture{this, "heroPicture"};
    Ctl<UIImage> ImgPosIcon{this, "ImgPosIcon"};
    Ctl<UIImage> tagImg{this, "TagImg"};
    Ctl<UIText> TxtHeroName{this, "TxtHeroName"};
    Ctl<UIText> TxtHeroPos{this, "TxtHeroPos"};
    Ctl<UIText> TxtSubNameSkin{this, "TxtSubNameSkin"};   // the skin's hero
    Ctl<UIText> TxtHeroCount{this, "TxtHeroCount"};
    // Visible for heroes, and for skins.
    Ctl<UIComponent> ImgTitleHero{this, "ImgTitleHero"}, SubNameLayer{this, "SubNameLayer"};
    Ctl<UIComponent> ImgTitleSkin{this, "ImgTitleSkin"}, SubNameLayerSkin{this, "SubNameLayerSkin"};
    Ctl<UIFxImage> FxImgShow{this, "FxImgShow"};
    Ctl<UIComponent> bottomLayer{this, "BottomLayer"};
    Ctl<UIButton> ok{this, "OKButton", click<&WindowGetHeroPanel::OnClickOK>};
    Ctl<UIButton> shareBtn{this, "ShareBtn", click<&WindowGetHeroPanel::OnShareClick>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override { heroPicture->RecycleTexture(); }   // pictures are large
    void OnDeinit() override { listening_.Clear(); }

    void ShowEntry();
    void ShowGetItemHeroPanel(int heroId);
    void ShowGetItemSkinPanel(int skinId);
    void ShowLayers(bool hero);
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
