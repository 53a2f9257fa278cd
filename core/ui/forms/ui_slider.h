#pragma once
#include "base/timer.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
enum class UIDirection : int { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
std::span<const EnumText> EnumTexts(UIDirection);

// A value between a minimum and a maximum, set by dragging a handle along a track. It can also light up one
// of several images, depending on the value, and play a sound when that changes.
//
//     Ctl<UISlider> volumeSlider{this, "VolumeSlider", click<&SettingsPanel::OnVolume>};   // void OnVolume()
class UISlider : public UIInteractableComponent,
                 public IUITouchMotionEvent,
                 public IUITouchDownEvent,
                 public IUIDisallowTransmitParentEvent {
public:
    HAS_FIELDS;
    Multicast<UISlider&, float> onValueChanged;

    float value() const { return wholeNumbers_ ? std::nearbyint(value_) : value_; }
    void SetValue(float value) { Set(value, true); }
    void Set(float value, bool sendCallback);
    float normalizedValue() const;   // 0 to 1
    void SetNormalizedValue(float value) { SetValue(Lerp(minValue_, maxValue_, value)); }
    float minValue() const { return minValue_; }
    void SetMinValue(float value) { ChangeRange(minValue_, value); }
    float maxValue() const { return maxValue_; }
    void SetMaxValue(float value) { ChangeRange(maxValue_, value); }
    bool wholeNumbers() const { return wholeNumbers_; }
    void SetWholeNumbers(bool isWhole) { ChangeRange(wholeNumbers_, isWhole); }
    bool IsSwitch() const { return wholeNumbers_ && maxValue_ - minValue_ == 1; }   // a tap toggles it
    float stepSize() const { return wholeNumbers_ ? 1 : (maxValue_ - minValue_) * 0.1f; }

    UIDirection direction() const { return direction_; }
    // With `includeRectLayouts`, also rotates or mirrors the slider and everything in it.
    void SetDirection(UIDirection direction, bool includeRectLayouts = false);
    RectObject* fillRect() const { return fillRect_.get(); }
    RectObject* handleRect() const { return handleRect_.get(); }

    void RefreshView();
    void SetTitleAndBtnText();
    void SetGray();   // grays it out if it isn't interactable
    void UpdateVisuals();

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchMotion(const Gesture& gesture) override;
    void WhenResized() override;
    void WhenAnimated() override;

protected:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;
    void OnInteractable() override;

private:
    bool Vertical() const { return direction_ >= UIDirection::BottomToTop; }

    bool Reverse() const {
        return direction_ == UIDirection::RightToLeft || direction_ == UIDirection::TopToBottom;
    }

    float ClampValue(float value) const;

    template <class T> void ChangeRange(T& field, const T& value) {
        if (value == field) return;
        field = value;
        Set(value_, true);
        UpdateVisuals();
    }

    void UpdateDrag(const Vector2& screenPoint);
    void UpdateImgVisuals();
    void OnSoundEvent();
    void PostSound();

    // Both are within the track: their anchors follow the value.
    Weak<RectObject> fillRect_, handleRect_;
    UIDirection direction_ = UIDirection::LeftToRight;
    float minValue_ = 0, maxValue_ = 1, value_ = 0;
    bool wholeNumbers_ = false;
    std::vector<Weak<UIImage>> images_;
    std::string title_;
    std::vector<std::string> btnText_;
    std::string soundEvent_;
    int delaySoundEvent_ = 0;                // milliseconds without another change before the sound is played
    Vector2 offset_;                         // where the finger holds the handle
    std::optional<Vector2> pressPosition_;   // where a switch was pressed, until the finger moves
    bool isShow_ = false;
    Ref<ITimer> timer_;
};
}   // namespace GameUI
