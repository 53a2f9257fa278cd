#pragma once
#include "core/ui/ui_component.h"
#include "engine/animation/animation.h"
#include "lobby/profile/name_bar.h"

// Attached to a camera that only sees distorting objects. Stores its picture for the shaders that bend what
// is behind them.
class DistortionCamera final : public Component {
public:
    void WhenStarted() override;
    void WhenDestroyed() override;

private:
    Ref<RenderTarget> target_;
};

// Switches the image beside it between two sprites, for layouts and animations.
class ImageSwitch final : public Component {
public:
    HAS_FIELDS;
    void Switch(bool switchOn);

private:
    Ref<Sprite> sprite_On, sprite_Off;
};

// Not used yet: layouts have HorseLamp.
// A strip of text that never stops. It doesn't need the logic of a screen.
class LobbyHorseLamp : public Component {
public:
    HAS_FIELDS;
    enum MoveDir { RightToLeft = -1, LeftToRight = 1 };
    void EveryFrameLate() override;

private:
    int moveDir_ = RightToLeft;
    float moveSpeed_ = 80;
    Vector3 limitPos_;
    bool isRefresh_ = true;
};

namespace GameUI {
// Reports the events in the clips of the dice board's dice: a die has stopped rotating, and which number it
// shows.
class UIAnimationEvent : public Component, public AnimationListener {
public:
    void OnAnimationEvent(const AnimationEvent& event) override;
    void OnRotationFinish(int roll);
    void OnPointFinish(int roll);
};

// Creates a name bar from its template, at this place in a layout and in this style.
class UINameBarElement : public UIComponent {
public:
    HAS_FIELDS;
    static constexpr const char* UIPath = "UINameBar";
    static Ref<UINameBar> Create();   // null if there is no template, which is logged
    UINameBar* Bar() const { return nameBar_.get(); }

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    float minWide_ = 0, maxWide_ = 0;
    NameBarMode mode_{};
    NameBarAnchor anchor_{};
    Vector4 backPadding_;
    int fontSize_ = 0;   // 0: the default
    Ref<UINameBar> nameBar_;
};
}   // namespace GameUI
