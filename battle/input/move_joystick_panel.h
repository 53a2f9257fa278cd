#pragma once
#include "battle/actors/character.h"
#include "core/panels/panel.h"
#include "core/settings/setting_types.h"
#include "core/ui/touch/joystick.h"
#include "core/ui/touch/ui_gesture.h"

// Where the player steers his hero. The stick waits in its corner, comes to where a finger goes down, and
// follows it; if that one is lifted, the next finger that is still there goes on with it.
class BattleMoveJoystickPanel final : public GameUI::UIPanelBusinessBase,
                                      public IAliveEvent,
                                      public IActivePlayerEvent {
    GameUI::Ctl<GameUI::UIGesture> area{this, "Area"};
    GameUI::Ctl<GameUI::Joystick> joystick{this, "Joystick"};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;

    void OnTouchDown(const Gesture& gesture);
    void OnTouchMotion(const Gesture& gesture);
    void OnTouchUp(const Gesture& gesture);
    void OnStickMove(Vector2 axis, float angle);
    void OnStickEnd();
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    void OnAliveChange(bool, bool) override { Refresh(); }
    void OnOperatorMode(ESkillInputType, ESkillInputType) { Refresh(); }
    void Refresh();
    void Drive(int finger);
    void Stop();
    void Rest();

    static constexpr Vector2 anchorPosition{185, 180};
    std::vector<int> fingers_;   // that are down, in their order; the first has the stick
    Vector2 touch_;              // of the latest
    bool steers_ = false;        // else they wait
    Subscriptions following_;    // the hero
};
