#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/graphics/ui_raw_image.h"

// Presents new heroes and skins, one after the other: Window::GetHeroHint, Window::GetHeroSkinHint.
class WindowGetHeroPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIRawImage> heroPicture{this, "heroPicture"};
    GameUI::Ctl<GameUI::UIImage> ImgPosIcon{this, "ImgPosIcon"};
    GameUI::Ctl<GameUI::UIImage> tagImg{this, "TagImg"};
    GameUI::Ctl<GameUI::UIText> TxtHeroName{this, "TxtHeroName"};
    GameUI::Ctl<GameUI::UIText> TxtHeroPos{this, "TxtHeroPos"};
    GameUI::Ctl<GameUI::UIText> TxtSubNameSkin{this, "TxtSubNameSkin"};   // the skin's hero
    GameUI::Ctl<GameUI::UIText> TxtHeroCount{this, "TxtHeroCount"};
    // Visible for heroes, and for skins.
    GameUI::Ctl<GameUI::UIComponent> ImgTitleHero{this, "ImgTitleHero"}, SubNameLayer{this, "SubNameLayer"};
    GameUI::Ctl<GameUI::UIComponent> ImgTitleSkin{this, "ImgTitleSkin"},
        SubNameLayerSkin{this, "SubNameLayerSkin"};
    GameUI::Ctl<GameUI::UIFxImage> FxImgShow{this, "FxImgShow"};
    GameUI::Ctl<GameUI::UIComponent> bottomLayer{this, "BottomLayer"};
    GameUI::Ctl<GameUI::UIButton> ok{this, "OKButton", GameUI::click<&WindowGetHeroPanel::OnClickOK>};
    GameUI::Ctl<GameUI::UIButton> shareBtn{this, "ShareBtn",
                                           GameUI::click<&WindowGetHeroPanel::OnShareClick>};

    void OnInit(GameUI::UIPanel&) override;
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
    GameUI::HeroData heroData_;   // the latest; shown entries are removed from its list
    GameUI::GetHeroOrSkinWindow shown_;
    GameUI::Answer<> okAction_;
};
