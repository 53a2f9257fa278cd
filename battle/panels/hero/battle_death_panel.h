#pragma once
#include "battle/actors/character.h"
#include "core/app/battle_scene_input.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"

// Shown while the player's hero is dead: the time until it revives, the hero being watched, and a button for
// the details of the death.
class BattleDeathPanel final : public GameUI::UIPanelBusinessBase,
                               public IDataEvent,
                               public IActivePlayerEvent {
    using This = BattleDeathPanel;
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UISpriteText> cd{this, "cd"};   // seconds
    Ctl<GameUI::UIComponent> cutTime{this, "CutTime"};
    Ctl<GameUI::UIButton> OpenPlayBackButton{this, "OpenPlayBackButton",
                                             GameUI::click<&BattleDeathPanel::OnOpenPlayBack>};
    Ctl<GameUI::UIText> ViewInfo{this, "ViewInfo"};

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    void OnDataChange(int, int milliseconds, int) override;
    void OnViewPlayer(const ActorRef& actor, const ActorRef&);
    void OnCameraMode(eCameraMode mode, eCameraMode);
    void OnBattleEnd() { CloseUI(); }
    void OnOpenPlayBack();
    void DefaultView();

    Vector2 defaultPos_;   // position of CutTime, which moves aside for the details
    // preDeathCount_: the death whose details were last requested.
    int curDeathCount_ = 0, preDeathCount_ = 0;
    Subscriptions running_, hearingHero_;
};
