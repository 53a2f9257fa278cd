/*
 * Holds a value within a range and shows it through the anchors of a fill and a handle, and by
 * activating one of several images. A touch becomes a position along the track, then a value,
 * which goes through Set: it clamps, stores, redraws and then tells the listeners. An animation
 * bypasses Set by writing to the fields, so WhenAnimated catches up on the same steps afterwards.
 * A change of image can play a sound, at once or after a pause, but only while the slider is
 * shown.
 */
#include "core/ui/forms/ui_slider.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_root.h"
#include "core/ui/ui_tools.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(UIDirection) {
    // The numbers have to match UIDirection, whose two vertical directions come last because
    // Vertical() compares with BottomToTop.
    static constexpr EnumText texts[] = {
        {"LeftToRight", 0}, {"RightToLeft", 1}, {"BottomToTop", 2}, {"TopToBottom", 3}};
    return texts;
}
FIELDS_ON(UISlider, UIInteractableComponent, FIELD_AS("fillRect", fillRect_),
          FIELD_AS("handleRect", handleRect_), FIELD_AS("direction", direction_),
          FIELD_AS("minValue", minValue_), FIELD_AS("maxValue", maxValue_),
          FIELD_AS("wholeNumbers", wholeNumbers_), FIELD_AS("value", value_), FIELD_AS("images", images_),
          FIELD_AS("title", title_), FIELD_AS("btnText", btnText_), FIELD_AS("soundEvent", soundEvent_),
          FIELD_AS("delaySoundEvent", delaySoundEvent_))

namespace {
// Returns a reference to the coordinate along the slider, so that the same code can read and write
// it for both orientations.
float& On(Vector2& v, bool vertical) { return vertical ? v.y : v.x; }

// Also null if the part is gone. Anchors are relative to the parent, so a part without such a
// parent can't follow the value and is skipped.
RectObject* ParentRect(const Weak<RectObject>& object) {
    return object ? dynamic_cast<RectObject*>(object->Parent()) : nullptr;
}

// Changes the layout of an object, and the layouts and positions of all objects below it.
template <class Change> void ChangeLayout(RectObject& rect, const Change& change, bool withPlace) {
    for (std::size_t i = 0; i < rect.ChildCount(); ++i)
        if (auto* const child = dynamic_cast<RectObject*>(&rect.Child(i))) ChangeLayout(*child, change, true);
    // The outermost call passes false, so the slider keeps its own anchors and position in its
    // parent while everything inside it moves.
    change(rect, withPlace);
}

void Turn(RectObject& rect, bool withPlace) {   // swaps width and height
    const auto turned = [](const Vector2& v) { return Vector2{v.y, v.x}; };
    // Both are read before the pivot and anchors change and written back after, so that those
    // changes can't affect the result. A child with a size delta of 200 by 20 at (50, 0) gets 20
    // by 200 at (0, 50).
    const Vector2 place = rect.AnchoredPosition(), size = rect.SizeDelta();
    rect.SetPivot(turned(rect.Pivot()));
    if (withPlace) rect.SetAnchors(turned(rect.AnchorMin()), turned(rect.AnchorMax()));
    rect.SetSizeDelta(turned(size));
    rect.SetAnchoredPosition(withPlace ? turned(place) : place);
}

void Mirror(RectObject& rect, bool withPlace, bool vertical) {
    Vector2 pivot = rect.Pivot(), place = rect.AnchoredPosition(), min = rect.AnchorMin(),
            max = rect.AnchorMax();
    On(pivot, vertical) = 1 - On(pivot, vertical);
    rect.SetPivot(pivot);
    if (withPlace) {
        On(place, vertical) = -On(place, vertical);
        // The old maximum is kept because the next line overwrites it: anchors from 0.1 to 0.4
        // become 0.6 to 0.9.
        const float end = On(max, vertical);
        On(max, vertical) = 1 - On(min, vertical);
        On(min, vertical) = 1 - end;
        rect.SetAnchors(min, max);
    }
    rect.SetAnchoredPosition(place);
}
}   // namespace

float UISlider::ClampValue(float value) const {
    // The minimum wins if it is above the maximum, which happens while a range is being changed.
    // Going from 0..1 to 5..10 by setting the minimum first gives 5 at once, and 5 still fits when
    // the maximum follows.
    const float clamped = std::max(minValue_, std::min(value, maxValue_));
    return wholeNumbers_ ? std::nearbyint(clamped) : clamped;
}

void UISlider::Set(float value, bool sendCallback) {
    const float to = ClampValue(value);
    if (to == value_) return;
    value_ = to;
    // The parts are moved before the listeners run, so they find the slider in its new state.
    UpdateVisuals();
    if (sendCallback) onValueChanged(*this, to);
}

float UISlider::normalizedValue() const {
    const float range = maxValue_ - minValue_;
    // An empty range counts as 0 instead of dividing by zero.
    return std::abs(range) < 1e-6f ? 0 : std::clamp((value() - minValue_) / range, 0.f, 1.f);
}

void UISlider::SetDirection(UIDirection direction, bool includeRectLayouts) {
    const bool vertical = Vertical(), reverse = Reverse();
    if (std::exchange(direction_, direction) != direction) UpdateVisuals();
    if (!includeRectLayouts) return;
    if (vertical != Vertical()) ChangeLayout(rectTransform(), Turn, false);
    // Comes after the turn and so mirrors along the new orientation. From LeftToRight to
    // TopToBottom both steps run, to BottomToTop only the turn.
    if (reverse != Reverse())
        ChangeLayout(
            rectTransform(), [&](RectObject& rect, bool withPlace) { Mirror(rect, withPlace, Vertical()); },
            false);
}

void UISlider::UpdateVisuals() {
    UpdateImgVisuals();
    // With RightToLeft and a normalized value of 0.3 this is 0.7: the fill covers 0.7 to 1 and the
    // handle stands at 0.7.
    const float position = Reverse() ? 1 - normalizedValue() : normalizedValue();
    if (ParentRect(fillRect_)) {
        Vector2 min{0, 0}, max{1, 1};
        // A fill mesh spans the whole track and is cut by its amount, which isn't reversed, so the
        // mesh has to fill from the proper end itself.
        if (auto* const fill = fillRect_->Get<IUIFillMesh>())
            fill->SetFillAmount(normalizedValue());
        else
            On(Reverse() ? min : max, Vertical()) = position;
        fillRect_->SetAnchors(min, max);
    }
    if (ParentRect(handleRect_)) {
        Vector2 min{0, 0}, max{1, 1};
        On(min, Vertical()) = On(max, Vertical()) = position;
        handleRect_->SetAnchors(min, max);
    }
}

void UISlider::UpdateImgVisuals() {
    if (images_.empty()) return;
    const int count = int(images_.size());
    // Steps count from 0, not from the minimum. With a maximum of 10 and five images a step is 2:
    // a value of 3 lights image 1, and 10 would give 5, which is reduced to the last index, 4. A
    // negative value lights none.
    const float step = maxValue_ / float(count);
    const int litCount = step > 0 ? std::min(int(std::floor(value() / step)), count - 1) : 0;
    bool sounds = false;
    for (int i = 0; i < count; ++i) {
        UIImage* const image = images_[i].get();
        // Images already in the right state are skipped, so the sound follows a real change and
        // not every redraw.
        if (!image || image->Active() == (i == litCount)) continue;
        image->SetActive(i == litCount);
        sounds |= i == litCount && isShow_;
    }
    if (sounds) OnSoundEvent();
}

void UISlider::OnSoundEvent() {
    if (soundEvent_.empty()) soundEvent_ = "ui_common_tiny_btn";
    if (delaySoundEvent_ < 1) return PostSound();
    // A new change restarts the wait, so a quick drag across several images plays one sound. With
    // a delay of 200, changes at 0 and 150 give a sound at 350.
    if (timer_) Timer().RemoveTimer(timer_);
    timer_ = Timer().AddTimer(delaySoundEvent_, bind<&UISlider::PostSound>(this));
}

void UISlider::PostSound() {
    timer_ = nullptr;
    WwiseController::Instance().PostUIEvent(soundEvent_);
}

void UISlider::OnInteractable() {
    UIInteractableComponent::OnInteractable();
    SetGray();
}

void UISlider::SetGray() {
    for (const Weak<UIImage>& image : images_)
        if (image) UITools::SetGray(*image, !Interactable());
    for (const Weak<RectObject>& part : {fillRect_, handleRect_})
        if (auto* const image = part ? part->Get<UIImage>() : nullptr) {
            UITools::SetGray(*image, !Interactable());
            const float shade = Interactable() ? 1 : 0.55f;   // a white knob would look the same in gray
            image->CrossFadeColor({shade, shade, shade, 1}, 0, true, false);
        }
}

void UISlider::RefreshView() {
    UpdateVisuals();
    SetTitleAndBtnText();
}

void UISlider::SetTitleAndBtnText() {
    const auto write = [this](const std::string& name, const std::string& text) {
        if (auto* const control = UITools::FindChild<UIText>(name, *this)) control->SetText(text);
    };
    if (!title_.empty()) write("title", title_);
    // The names count from 1: the first text goes to "bgText1" and "Text1", whichever of them
    // exist.
    for (std::size_t i = 0; i < btnText_.size(); ++i)
        for (const char* name : {"bgText", "Text"}) write(name + std::to_string(i + 1), btnText_[i]);
}

bool UISlider::OnUITouchDown(const Gesture& gesture) {
    if (!Active() || !Interactable()) return false;
    const Camera* const camera = UIRoot::Instance().Camera();
    // Stays zero for a touch beside the handle, which brings the handle to the finger. A touch on
    // the handle stores where it was grabbed, so that it doesn't jump when the drag starts.
    offset_ = {};
    if (IsSwitch()) {   // a tap anywhere toggles it
        pressPosition_ = gesture.position;
        if (images_.empty()) OnSoundEvent();   // otherwise the sound is played with the change of the image
        Set(value() > minValue_ ? minValue_ : maxValue_, true);
    } else if (ParentRect(handleRect_) && ScreenPointInRect(*handleRect_, gesture.position, camera))
        offset_ = ScreenPointToLocal(*handleRect_, gesture.position, camera).value_or(Vector2());
    else
        UpdateDrag(gesture.position);
    return true;
}

bool UISlider::OnUITouchMotion(const Gesture& gesture) {
    if (!Active() || !Interactable()) return false;
    constexpr float toleranceUnits = 12;   // how far a resting finger may move
    // The touch has already toggled the switch, and following a slight tremble could set it back
    // at once. The tolerance is scaled to the screen: at a scale of 2 it is 24. Once the finger
    // has gone further, the switch follows it until the next touch, even back near the start.
    if (IsSwitch() && pressPosition_ &&
        Distance(*pressPosition_, gesture.position) < toleranceUnits * UIRoot::Instance().Scale())
        return true;
    pressPosition_.reset();
    UpdateDrag(gesture.position);
    return true;
}

void UISlider::UpdateDrag(const Vector2& screenPoint) {
    const RectObject* const track = ParentRect(handleRect_) ? ParentRect(handleRect_) : ParentRect(fillRect_);
    if (!track) return;
    const Rect area = track->Area();
    const float size = Vertical() ? area.h : area.w;
    const auto point = ScreenPointToLocal(*track, screenPoint, UIRoot::Instance().Camera());
    if (size <= 0 || !point) return;
    // Measured from the corner of the track where both coordinates are lowest. On a track from
    // -100 to 100, a finger at 20 gives 120 / 200 = 0.6, or 0.4 if reversed, which in a range of 0
    // to 10 sets 4.
    Vector2 offset = *point - Vector2{area.x, area.y} - offset_;
    const float position = std::clamp(On(offset, Vertical()) / size, 0.f, 1.f);
    SetNormalizedValue(Reverse() ? 1 - position : position);
}

void UISlider::OnShow() {
    UIInteractableComponent::OnShow();
    isShow_ = true;
    // Brings a value from the layout into range without telling listeners. Set does nothing if the
    // value already fits, so the parts are updated separately.
    Set(value_, false);
    UpdateVisuals();
    if (!Interactable()) SetGray();
}

void UISlider::OnInit() {
    UIInteractableComponent::OnInit();
    SetTitleAndBtnText();
}

void UISlider::OnHide() {
    UIInteractableComponent::OnHide();
    isShow_ = false;
}

void UISlider::WhenResized() {
    UIInteractableComponent::WhenResized();
    if (Visiable()) UpdateVisuals();
}

void UISlider::WhenAnimated() {   // the animation may have moved its parts, or changed the value
    value_ = ClampValue(value_);
    // Finds what the parts show now, from the fill or else from the handle. If the animation wrote
    // 0.7 while the fill still ends at 0.4, the difference is what tells the listeners below.
    // Without either part there is nothing to compare, and no call.
    float shown = normalizedValue();
    if (ParentRect(fillRect_)) {
        Vector2 end = Reverse() ? fillRect_->AnchorMin() : fillRect_->AnchorMax();
        const float position = On(end, Vertical());
        const auto* const fill = fillRect_->Get<IUIFillMesh>();
        shown = fill ? fill->FillAmount() : Reverse() ? 1 - position : position;
    } else if (ParentRect(handleRect_)) {
        Vector2 place = handleRect_->AnchorMin();
        shown = Reverse() ? 1 - On(place, Vertical()) : On(place, Vertical());
    }
    UpdateVisuals();
    if (normalizedValue() != shown) onValueChanged(*this, value());
}
}   // namespace GameUI
