#pragma once
#include "battle/actors/character.h"
#include "core/app/battle_scene_input.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"

// While the player's hero is dead: how long that lasts, whom the player watches meanwhile, and the way to the
// details of his death.
class BattleDeathPanel final : public GameUI::UIPanelBusinessBase,
                               public IDataEvent,
                               public IActivePlayerEvent {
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

    Vector2 defaultPos_;                          // of CutTime, which makes room for the details
    int curDeathCount_ = 0, preDeathCount_ = 0;   // the last: for which the server was asked for the details
    Subscriptions running_, hearingHero_;
};
