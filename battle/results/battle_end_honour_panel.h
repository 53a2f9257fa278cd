#pragma once
#include "battle/results/blurred_back.h"
#include "core/panels/parts/ui_switch_image.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_3d_scroll_view.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/records/battle_end_data.h"

namespace GameUI {
// Shows the player's special achievements in the battle, one card each; then the new rank, if it has risen.
// It opens behind the result panel, and becomes visible when that closes.
class BattleEndHonourPanel final : public BlurredBack {
    using This = BattleEndHonourPanel;
    Ctl<UI3DLoopScrollView> HonourView{this, "HonourView"};
    Ctl<UISwitchImage> TopSwitchImage{this, "TopSwitchImage"};
    Ctl<UIButton> ContinueBtn{this, "ContinueBtn", click<&BattleEndHonourPanel::OnContinue>};
    Ctl<UIButton> ShareBtn{this, "ShareBtn", click<&BattleEndHonourPanel::OnShare>};
    Ctl<UIComponent> MainPanel{this, "MainPanel"}, NewRankTitle{this, "NewRankTitle"};

    void OnInit(UIPanel&) override;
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

class BattleEndHonourIndex final : public UI3DItemBusiness {
    Ctl<UISwitchImage> SwitchIcon{this, "SwitchIcon"};
    Ctl<UIHyperText> presentation{this, "presentation"};
    Ctl<UIFxImage> ImgFXIcon{this, "ImgFXIcon"}, ImgFXBg{this, "ImgFXBg"}, ImgFXEffect{this, "ImgFXEffect"};
    Ctl<UIComponent> RankBg{this, "RankBg"};
    Ctl<UIImage> RankName{this, "RankName"};
    Ctl<UIComponent> MainPanel{this, "MainPanel"};

    void OnInit() override;
    void OnRefresh(Object* view) override;
    void ShowHonour(BaseUI3DView& view);
    void ShowRank();
    void PlayEntry();
    Subscriptions listening_;
};
}   // namespace GameUI
