/*
 * Declares the panel and the object behind one of its cards. The panel decides how many cards
 * there are and when they appear, while a card finds its own content by its position in the view.
 */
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
    // Its param is set to the view itself while cards are shown, and has to be reset in OnHide to
    // break that circle.
    Ctl<UI3DLoopScrollView> honourView{this, "HonourView"};
    Ctl<UISwitchImage> topSwitchImage{this, "TopSwitchImage"};
    Ctl<UIButton> continueButton{this, "ContinueBtn", click<&BattleEndHonourPanel::OnContinue>};
    Ctl<UIButton> shareButton{this, "ShareBtn", click<&BattleEndHonourPanel::OnShare>};
    Ctl<UIComponent> mainPanel{this, "MainPanel"}, newRankTitle{this, "NewRankTitle"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnContinue();
    void OnShare();
    void OnReveal(BattleEndShowType type);
    void ShowAgain();
    void ShowTop();
    void ShowCards();
    // Used for continuing automatically. There is one at most: ShowCards removes the old one
    // before it adds another.
    Ref<ITimer> timer_;
};

// One card, able to show an honor or a rank. OnRefresh switches the two sets of controls according
// to curShowType; the item tells the card its index and whether it is in the center, which decides
// about text, color and effects.
class BattleEndHonourIndex final : public UI3DItemBusiness {
    Ctl<UISwitchImage> switchIcon{this, "SwitchIcon"};
    Ctl<UIHyperText> presentationText{this, "presentation"};
    Ctl<UIFxImage> effectIcon{this, "ImgFXIcon"}, effectBg{this, "ImgFXBg"}, effect{this, "ImgFXEffect"};
    Ctl<UIComponent> rankBg{this, "RankBg"};
    Ctl<UIImage> rankName{this, "RankName"};
    Ctl<UIComponent> mainPanel{this, "MainPanel"};

    void OnInit() override;
    void OnRefresh(Object* view) override;
    void ShowHonour(BaseUI3DView& view);
    void ShowRank();
    void PlayEntry();
    Subscriptions listening_;
};
}   // namespace GameUI
