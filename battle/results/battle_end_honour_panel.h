#pragma once
#include "battle/results/blurred_back.h"
#include "core/panels/parts/ui_switch_image.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_3d_scroll_view.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/records/battle_end_data.h"

// Shows the player's special achievements in the battle, one card each; then the new rank, if it has risen.
// It opens behind the result panel, and becomes visible when that closes.
class BattleEndHonourPanel final : public BlurredBack {
    using This = BattleEndHonourPanel;
    GameUI::Ctl<GameUI::UI3DLoopScrollView> HonourView{this, "HonourView"};
    GameUI::Ctl<GameUI::UISwitchImage> TopSwitchImage{this, "TopSwitchImage"};
    GameUI::Ctl<GameUI::UIButton> ContinueBtn{this, "ContinueBtn",
                                              GameUI::click<&BattleEndHonourPanel::OnContinue>};
    GameUI::Ctl<GameUI::UIButton> ShareBtn{this, "ShareBtn", GameUI::click<&BattleEndHonourPanel::OnShare>};
    GameUI::Ctl<GameUI::UIComponent> MainPanel{this, "MainPanel"}, NewRankTitle{this, "NewRankTitle"};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnContinue();
    void OnShare();
    void OnReveal(BattleEndShowType what);
    void ShowAgain();
    void ShowTop();
    void ShowCards();
    Ref<ITimer> timer_;
};

class BattleEndHonourIndex final : public GameUI::UI3DItemBusiness {
    GameUI::Ctl<GameUI::UISwitchImage> SwitchIcon{this, "SwitchIcon"};
    GameUI::Ctl<GameUI::UIHyperText> presentation{this, "presentation"};
    GameUI::Ctl<GameUI::UIFxImage> ImgFXIcon{this, "ImgFXIcon"}, ImgFXBg{this, "ImgFXBg"},
        ImgFXEffect{this, "ImgFXEffect"};
    GameUI::Ctl<GameUI::UIComponent> RankBg{this, "RankBg"};
    GameUI::Ctl<GameUI::UIImage> RankName{this, "RankName"};
    GameUI::Ctl<GameUI::UIComponent> MainPanel{this, "MainPanel"};

    void OnInit() override;
    void OnRefresh(Object* view) override;
    void ShowHonour(GameUI::BaseUI3DView& view);
    void ShowRank();
    void PlayEntry();
    Subscriptions listening_;
};
