/*
 * Small components that act on the object they are attached to. One gives the owner's camera a
 * temporary render target and publishes it to all shaders, one swaps a sprite, one moves its owner
 * along x, and one turns clip events into lobby events. The last fills a place in a layout: it
 * creates a name bar when initialized, styles it from its own fields and recycles it when
 * disposed.
 */
#include "lobby/unused/components.h"
#include "core/events/ui_event_manager.h"
#include "engine/engine.h"
#include "lobby/games/events.h"

using namespace GameUI;

FIELDS(ImageSwitch, FIELD(sprite_On), FIELD(sprite_Off))
FIELDS(LobbyHorseLamp, FIELD_AS("moveDir", moveDir_), FIELD_AS("moveSpeed", moveSpeed_),
       FIELD_AS("limitPos", limitPos_))

void DistortionCamera::WhenStarted() {
    const Vector2 screen = Engine::Get().ScreenSize();
    // Half the screen in each direction, so a quarter of the pixels: 1920 x 1080 gives 960 x 540.
    // The target is temporary, so it is kept in target_ until WhenDestroyed releases it.
    target_ = RenderTarget::GetTemporary(int(screen.x / 2), int(screen.y / 2));
    if (Camera* const camera = Owner().Get<Camera>()) camera->target = target_;
    Material::Globals().Set("_RenderTexture", Ref<Texture>(target_));
    Material::Globals().Set("_RenderTexture_TexelSize", Vector4{1 / screen.x, 1 / screen.y, 0, 1});
}

void DistortionCamera::WhenDestroyed() {
    if (target_) RenderTarget::ReleaseTemporary(std::exchange(target_, nullptr));
}

void ImageSwitch::Switch(bool switchOn) {
    if (auto* const image = Owner().Get<UIImage>()) image->SetSprite(switchOn ? sprite_On : sprite_Off);
}

void LobbyHorseLamp::EveryFrameLate() {
    constexpr float tolerance = 2;
    Vector3 place = Owner().Position();
    place.x += moveSpeed_ * float(moveDir_) * Engine::Get().DeltaTime();
    Owner().SetPosition(place);
    isRefresh_ = std::abs(place.x - limitPos_.x) <= tolerance;
}

namespace GameUI {
FIELDS_ON(UINameBarElement, UIComponent, FIELD_AS("mode", mode_), FIELD_AS("barAnchor", anchor_),
          FIELD_AS("minWide", minWide_), FIELD_AS("maxWide", maxWide_), FIELD_AS("backPadding", backPadding_),
          FIELD_AS("fontSize", fontSize_))

void UIAnimationEvent::OnAnimationEvent(const AnimationEvent& event) {
    // The text "4" gives 4; text that doesn't start with a number gives 0. Only OnPointFinish
    // passes the number on.
    const int roll = std::atoi(event.with.c_str());
    if (event.call == "OnRotationFinish") OnRotationFinish(roll);
    if (event.call == "OnPointFinish") OnPointFinish(roll);
}

void UIAnimationEvent::OnRotationFinish(int) { Raise(LobbyEvent::LOBBY_RICHBOSS_ROTATIONOVER); }

void UIAnimationEvent::OnPointFinish(int roll) { Raise(LobbyEvent::LOBBY_RICHBOSS_ROLLOVER, roll); }

static Vector2 SizeOf(const RectObject& rect) { return {rect.Area().w, rect.Area().h}; }

Ref<UINameBar> UINameBarElement::Create() {
    const Ref<UIComponent> component = CreateUIComponent(UIPath);
    const Ref<UINameBar> bar = dynamic_cast<UINameBar*>(component.get());
    // The cast is also null when the template holds another kind of component. That component is
    // recycled here, because the caller gets only null and couldn't do it.
    if (!bar) RecycleUIComponent(component);
    return bar;
}

void UINameBarElement::OnInit() {
    UIComponent::OnInit();
    nameBar_ = Create();
    if (!nameBar_) return;
    AddChild(nameBar_.get(), "");
    constexpr int defaultFontSize = 20;
    nameBar_->SetStyle({.size = SizeOf(OwnerRect()),
                        .minWide = minWide_,
                        .maxWide = maxWide_,
                        .backPadding = backPadding_,
                        .mode = mode_,
                        .anchor = anchor_,
                        .fontSize = fontSize_ ? fontSize_ : defaultFontSize});
}

void UINameBarElement::OnDispose() {
    // Emptying nameBar_ in the same step makes Bar() return null from here on, not a recycled bar.
    RecycleUIComponent(std::exchange(nameBar_, {}));
    UIComponent::OnDispose();
}
}   // namespace GameUI
