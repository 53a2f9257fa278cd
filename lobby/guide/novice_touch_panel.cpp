/*
 * Points the player to one control and reports touches back to the guide. An event replaces the
 * whole view, and Refresh() derives everything from it: first the target's area on the canvas,
 * then the finger and the bubble, which are placed relative to that area. OnUpdate() then watches
 * the finger and the target, hides the hints while the target is out of reach, and refreshes them
 * when it has moved. The area in box2DThrough is the shared state, so it has to be set before
 * AtRight(), AtBottom() or NoticePosition() is asked.
 */
#include "lobby/guide/novice_touch_panel.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/events.h"
#include "core/behavior/newbie_text.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/effects/ui_effect_define.h"
#include "core/ui/touch/ui_hot_area.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "lobby/guide/novice_bubble.h"
#include "lobby/guide/novice_panels.h"

namespace GameUI {

namespace {
RectObject& Canvas() { return UIRoot::Instance().Mount(); }

// A control's area, in units from the center of the canvas.
Rect OnCanvas(const RectObject& control) {
    const auto corners = control.WorldCorners();
    const Matrix4 toCanvas = Canvas().ToWorld().Inverse();
    // Two opposite corners are enough as long as the control isn't rotated against the canvas.
    // Corners at (-50, -20) and (50, 20) give x -50, y -20, width 100 and height 40.
    const Vector3 low = toCanvas.Point(corners[0]), high = toCanvas.Point(corners[2]);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vector2 Middle(const Rect& rect) { return {rect.x + rect.w / 2, rect.y + rect.h / 2}; }

// Whether no other screen covers its center.
bool IsWithinReach(const UIComponent& control) {
    const Camera* const camera = UIRoot::Instance().Camera();
    const auto corners = control.OwnerRect().WorldCorners();
    const Vector3 middle = camera->WorldToScreen((corners[0] + corners[2]) * 0.5f);
    std::array<Ref<UIHotArea>, 1> topmost;
    // No hit counts as within reach. A hit on something else in the same root panel does too,
    // since just a different panel on top would hide the control.
    return !UIHotAreaRaycaster::RaycastHotAreaNonAlloc(camera, {middle.x, middle.y}, topmost) ||
           UIHotAreaGroupHelper::FindRootPanel(topmost[0]->Owner()) ==
               UIHotAreaGroupHelper::FindRootPanel(control.Owner());
}

bool Contains(const Rect& rect, const Vector2& point) {
    // The left and lower edges belong to the area, the right and upper ones don't, so a rectangle
    // without width or height contains no point.
    return point.x >= rect.x && point.x < rect.Right() && point.y >= rect.y && point.y < rect.Top();
}
}   // namespace

void NoviceTouchPanel::OnInit(UIPanel&) {
    effect->SetActive(false);
    noticeView->SetActive(false);
}

void NoviceTouchPanel::OnStart() {
    ListenTo<&This::OnSetNoviceTouchUI>(whileStarted_, this, NormalEvent::SetNoviceTouchUI);
}

void NoviceTouchPanel::OnSetNoviceTouchUI(const SetNoviceTouchUIArgs& args) {
    constexpr int timeoutMs = 10'000;
    view_ = args;
    // Remembered apart from view_, so that OnUpdate() can tell a target that has disappeared,
    // whose hints must go, from a view that had none, whose hints stay as Refresh() set them.
    hadTarget_ = bool(args.bottomLayer);
    // Has to come before a new timer is stored, or the handle of the old one would be lost and it
    // could still fire for the previous view.
    StopWaiting();
    if (args.raycast && args.effect)
        waitTimer_ = Core()->Timer().AddTimer(timeoutMs, bind<&This::OnLongWait>(this), true);
    Refresh();
}

void NoviceTouchPanel::OnLongWait() {
    WwiseHelper::PostUISoundEvent("guide_wait_longtime");
    GameLogging::Warn("The player hasn't touched what the guide points to");
}

void NoviceTouchPanel::StopWaiting() {
    // The handle is cleared as it is taken, so calling this again, as OnHide() may, does nothing.
    if (waitTimer_) Core()->Timer().RemoveTimer(std::exchange(waitTimer_, nullptr));
}

void NoviceTouchPanel::Refresh() {
    // Comes first because the positions below are read from the area that it sets.
    SetRegionalTrough();
    effect->SetActive(view_.effect);
    effect->UiRect().SetPositionUi(Middle(box2DThrough->canvasArena));
    continueButton->SetActive(view_.continubtn);
    SetNoticeView();
}

void NoviceTouchPanel::SetRegionalTrough() {
    const RectObject* const target = view_.bottomLayer.get();
    // The reference for OnUpdate(), which refreshes once the target has left this position.
    lastBottomPos_ = target ? target->WorldPosition() : Vector3();
    box2DThrough->SetRaycast(view_.raycast);
    box2DThrough->SetCanvasArena(target ? OnCanvas(*target) : Rect());
    // Without a target the area is empty at the origin, so finger and bubble are placed from the
    // center of the canvas.
    if (!target) return;
    // The finger points from the side that has room for it.
    const int direction = AtBottom() ? (AtRight() ? 2 : 3) : AtRight();
    // The offset is 0 for neither edge, 1 for the right, 2 for the lower right and 3 for the
    // bottom. The four finger effects must therefore have consecutive numbers in this order.
    effect->Play(UIEffectDefine::EFFECT_NOVICE_FINGER1 + direction);
    effect->SetNativeSize();
}

bool NoviceTouchPanel::AtRight() const {
    // On a canvas 1280 wide, this starts where the target's middle is beyond 440.
    return Middle(box2DThrough->canvasArena).x > Canvas().Size().x / 2 - 200;
}

bool NoviceTouchPanel::AtBottom() const {
    return Middle(box2DThrough->canvasArena).y < 200 - Canvas().Size().y / 2;
}

void NoviceTouchPanel::SetNoticeView() {
    constexpr float minOffset = 0.1f;
    noticeView->SetActive(!view_.notice.empty());
    if (view_.notice.empty()) return;
    FillBubble(*noticeView, *noticeText, NewbieTextDataMgr::Instance().TextFor(view_.notice));
    Vector2 offset = view_.noticeOffset;
    // Offsets are given for targets with room on their right. Near the right edge (150, 40)
    // becomes (-150, 40). An offset no longer than minOffset means that the place is chosen
    // automatically.
    if (AtRight()) offset.x = -offset.x;
    noticeView->UiRect().SetPositionUi(
        offset.Length() > minOffset ? Middle(box2DThrough->canvasArena) + offset : NoticePosition());
}

// Above and to the right of the target; further left or below if there is no room. In a battle, the bubble
// covers neither the hero nor the opponents.
Vector2 NoviceTouchPanel::NoticePosition() const {
    const Rect& target = box2DThrough->canvasArena;
    const Vector2 bubble = noticeView->UiRect().Size(), half = Canvas().Size() / 2;
    // PositionBesideSkills() counts from the lower edge, as NoviceNoticePanel uses it, but this
    // bubble is placed from the center. Half the canvas height is subtracted: with a height of
    // 720, 200 becomes -160.
    if (UserInfoManager::Instance().IsInBattle() && !NoviceBattlePanel::IsCovering(Core()->UI()))
        return PositionBesideSkills(bubble.y) - Vector2(0, half.y);
    Vector2 place = Middle(target) + Vector2(bubble.x / 2 + 100, AtBottom() ? 180.f : 100.f);
    place.x = std::min(place.x, half.x - bubble.x / 2);
    // For a target at y 250 with height 40, the place would be 370, too high if half the canvas is
    // 360. It becomes 250 - 20 - 65 = 165, below the target.
    if (place.y + bubble.y > half.y) place.y = target.y - target.h / 2 - 65;
    return place;
}

void NoviceTouchPanel::OnUpdate() {
    constexpr float minMovement = 0.0001f;
    Vector2 position;
    const bool isDown = Engine::Get().Input().Screen().GetInputState(0, position);
    // Reports changes alone, so a resting finger sends nothing more. It stands before the check
    // for a target because guides also hear of touches when nothing is pointed at.
    if (std::exchange(isFingerDown_, isDown) != isDown) ReportFinger(position, isDown ? "Down" : "Up");
    if (!hadTarget_) return;
    const RectObject* const target = view_.bottomLayer.get();
    const UIComponent* const control = target ? target->Get<UIComponent>() : nullptr;
    const bool isVisible = control && control->Visiable() && IsWithinReach(*control) &&
                           !NoviceBattlePanel::IsDeathPanelShown(Core()->UI());
    effect->SetActive(view_.effect && isVisible);
    noticeView->SetActive(!view_.notice.empty() && isVisible && !Core()->UI().IsShow("NoviceNoticePanel"));
    // The threshold keeps tiny movements from restarting the finger's effect in every update.
    if (isVisible && view_.effect && (target->WorldPosition() - lastBottomPos_).Length() > minMovement)
        Refresh();
}

void NoviceTouchPanel::ReportFinger(const Vector2& position, const char* action) {
    NoviceBehaviorPlayer* const guide = NoviceBehaviorPlayer::Focused();
    if (!guide) return;
    guide->SetEvent(BehaviorEventDef::MouseEvent, action);
    // Sent in addition to MouseEvent, and judged anew for each action: a finger that goes down
    // inside and up outside yields "Down" here but no "Up".
    if (Contains(box2DThrough->screenArena, position))
        guide->SetEvent(BehaviorEventDef::TouchInArena, action);
}
}   // namespace GameUI
