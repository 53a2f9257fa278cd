/*
 * Keeps the minimap's screen area up to date, and passes signals and touches between the UI and
 * the rest of the battle. OnUpdate measures the control and publishes MinimapHelper::Area, on
 * which the placing of signals depends. A change of the enlarge scale resizes the control and
 * switches the gesture areas. Signal images come from a pool that grows when all its images are
 * playing.
 */
#include "battle/minimap/minimap_panel.h"
#include "battle/hud/custom_ui_data.h"
#include "battle/minimap/events.h"
#include "battle/minimap/minimap_drawer.h"
#include "core/ui/ui_control.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"

using namespace GameUI;

void MinimapPanel::OnInit(UIPanel& panel) {
    UIRect place = panel.UiRect();   // avoids the covered area at the left edge of the screen
    place.SetPositionUi(place.PositionUi() + Vector2(UIControl::Instance().SafeArea.x, 0));
    // The width from the layout is the base for all scales, so it must be read before
    // OnEnlargeScale changes it.
    size_ = minimap->UiRect().Size().x;
    for (UIGesture* const area : {smallGesture.get(), largeGesture.get(), travelGesture.get()}) {
        area->onTouchDown.Add(bind<&This::OnDown>(this));
        area->onTouchUp.Add(bind<&This::OnUp>(this));
        area->onTouchDrag.Add(bind<&This::OnDrag>(this));
        area->onTouchTap.Add(bind<&This::OnTap>(this));
    }
}

static void ShowMap(bool show) {
    if (MinimapDrawer* const drawer = MinimapDrawer::Instance()) drawer->Show(show);
}

void MinimapPanel::OnShow() {
    BattleMinimapDataMgr::Instance().TN_EnlargeScale.AddListener(
        listening_.bind<&This::OnEnlargeScale>(this));
    Listen<&This::OnPlayEffect>(BattleEvent::Battle_Minimap_PlayEffect);
    ShowMap(true);
    // Sets Area at once, so that positions can be converted before the next regular update.
    OnUpdate();
}

void MinimapPanel::OnHide() {
    listening_.Clear();
    ShowMap(false);
}

void MinimapPanel::OnEnlargeScale(float scale) {
    const BattleMinimapDataMgr& map = BattleMinimapDataMgr::Instance();
    // A layout width of 200 gives 400 when enlarged and 660 while travelling.
    const float size = size_ * scale;
    // While the player chooses where to travel, the minimap is centered and everything else is hidden.
    const float room = Engine::Get().ScreenSize().x / UIRoot::Instance().Scale();
    // The control stays square while the frame shrinks to the map. At size 400 and a part of {1,
    // 0.5}, the frame is 400 by 200, which leaves 100 free above and below; the position makes up
    // for these 100.
    const Vector2 part = MinimapHelper::FilledPart();
    minimap->UiRect().SetSize({size, size});
    frame->UiRect().SetSize({size * part.x, size * part.y});
    // The map with one lane is also aligned to the corner.
    minimap->UiRect().SetPositionUi(map.usingTalentDeliver() ? Vector2{(room - size) / 2, 0}
                                                             : Vector2{0, size * (1 - part.y) / 2});
    // Exactly one of the three areas is active at any scale, so a touch isn't reported twice.
    smallGesture->SetActive(!map.IsEnlargeMinimap());
    largeGesture->SetActive(map.IsEnlargeMinimap() && !map.usingTalentDeliver());
    travelGesture->SetActive(map.usingTalentDeliver());
    CustomUIDataMgr::Instance().OnMinimap(map.IsEnlargeMinimap() ? 2 : 1);
    // Each enlarging starts with signalling, whatever the player had selected before.
    if (map.IsEnlargeMinimap()) BattleMinimapDataMgr::Instance().MapOp.SetValue(LargeMapOperation::OP_WARN);
}

void MinimapPanel::OnUpdate() {
    const auto corners = minimap->rectTransform().WorldCorners();
    const ::Camera& camera = *UIRoot::Instance().Camera();
    const Vector2 from = camera.WorldToScreen(corners[0]).XY(), to = camera.WorldToScreen(corners[2]).XY();
    // This comes before the loop because Place converts with Area; signals so follow a resized map
    // in the same frame.
    MinimapHelper::Area = {from.x, from.y, to.x - from.x, to.y - from.y};
    for (Effect& effect : effects_) {
        if (!effect.image->IsPlaying()) continue;
        // A time of 0 skips the countdown, and the effect runs until it ends by itself. With 0.03
        // s left and a frame of 0.05 s, the effect stops now; its entry stays for reuse.
        if (effect.left > 0 && (effect.left -= Engine::Get().DeltaTime()) <= 0)
            effect.image->Stop();
        else
            Place(effect);
    }
}

// ---- Signals

void MinimapPanel::Place(const Effect& effect) const {
    const RectObject& field = signals->rectTransform();
    const Vector2 onScreen = MinimapHelper::WorldToScreen(effect.place);
    if (const auto at = ScreenPointToLocal(field, onScreen, UIRoot::Instance().Camera()))
        effect.image->Owner().SetPosition({at->x, at->y, 0});
    const float scale = BattleMinimapDataMgr::Instance().IsEnlargeMinimap() ? 1 : 0.5f;
    effect.image->Owner().SetScale({scale, scale, scale});
}

// Takes the first image that isn't playing, so the pool holds as many as ever played at once. A
// negative delay becomes 0, which means no time limit. The caller gets the pooled image itself:
// once it has stopped, it may show another signal.
void MinimapPanel::OnPlayEffect(const MinimapPlayEffectArgs& args) {
    auto free =
        std::ranges::find_if(effects_, [](const Effect& effect) { return !effect.image->IsPlaying(); });
    if (free == effects_.end()) {
        free = effects_.insert(free, Effect{UIFxImage::Create()});
        signals->AddChild(free->image.get(), "");
    }
    free->place = args.WorldPos;
    free->left = std::max(args.delayRemove, 0.f);
    free->image->SetActive(true);
    free->image->Play(args.effectId);
    free->image->SetNativeSize();
    Place(*free);
    args.image = free->image;
}

// ---- Touches

static void RaiseFingerEvent(EventWith<MinimapFingerArgs> event, const Gesture& gesture) {
    Raise(event, MinimapFingerArgs{gesture.position, gesture.finger});
}

// The latest finger takes over. If finger 1 goes down while finger 0 is held, drags and the
// release of finger 0 are dropped, and those of finger 1 are reported.
void MinimapPanel::OnDown(const Gesture& gesture) {
    finger_ = gesture.finger;
    RaiseFingerEvent(BattleEvent::BATTLE_MINIMAP_FINGERDOWN, gesture);
}

void MinimapPanel::OnUp(const Gesture& gesture) {
    if (gesture.finger != finger_) return;
    finger_ = -1;
    RaiseFingerEvent(BattleEvent::BATTLE_MINIMAP_FINGERUP, gesture);
}

void MinimapPanel::OnDrag(const Gesture& gesture) {
    if (gesture.finger == finger_) RaiseFingerEvent(BattleEvent::BATTLE_MINIMAP_FINGERDRAG, gesture);
}

// Not compared with finger_, so a tap is reported even if OnUp has already reset it.
void MinimapPanel::OnTap(const Gesture& gesture) {
    RaiseFingerEvent(BattleEvent::BATTLE_MINIMAP_FINGERTAP, gesture);
}
