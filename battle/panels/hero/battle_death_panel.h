#pragma once
#include "battle/actors/character.h"
#include "battle/view/battle_camera_model.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"

namespace GameUI {
// Shown while the player's hero is dead: the time until it revives, the hero being watched, and a button for
// the details of the death.
class BattleDeathPanel final : public UIPanelBusinessBase, public IDataEvent, public IActivePlayerEvent {
    using This = BattleDeathPanel;
    Ctl<UISpriteText> cdText{this, "cd"};   // seconds
    Ctl<UIComponent> cutTime{this, "CutTime"};
    Ctl<UIButton> openPlayBackButton{this, "OpenPlayBackButton", click<&BattleDeathPanel::OnOpenPlayBack>};
    Ctl<UIText> viewInfoText{this, "ViewInfo"};

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    void OnDataChange(int, int milliseconds, int) override;
    void OnViewPlayer(const ActorRef& actor);
    void OnCameraMode(eCameraMode mode);
    void OnBattleEnd() { CloseUI(); }
    void OnOpenPlayBack();
    void ShowDefaultView();

    Vector2 defaultPos_;   // position of CutTime, which moves aside for the details
    // preDeathCount_: the death whose details were last requested.
    int curDeathCount_ = 0, preDeathCount_ = 0;
    Subscriptions running_, heroListening_;
};
}   // namespace GameUI
