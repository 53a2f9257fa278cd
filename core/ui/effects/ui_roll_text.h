#pragma once
#include "base/multicast.h"
#include "core/ui/text/ui_text.h"

namespace GameUI {
enum class RollDirection : int { Horizontal, Vertical };
std::span<const EnumText> EnumTexts(RollDirection);

// Replaces a number with the next one: the old one slides out to the right or upward and fades, while the new
// one slides in. Changing a setting restarts the roll. When it doesn't roll, it can show any text.
//
//     UIRollText Score lastText=Last curText=Now staticText=Plain duration=0.5 minPos=-40,0 maxPos=40,0
class UIRollText : public UIComponent {
public:
    HAS_FIELDS;
    int Integer() const { return integer_; }
    void SetInteger(int integer) { Set(integer_, integer); }
    float Duration() const { return duration_; }        // duration of the slide, in seconds
    float DelayTime() const { return delayTime_; }      // before the slide
    const Vector2& MinPos() const { return minPos_; }   // where the new number comes from
    const Vector2& MaxPos() const { return maxPos_; }   // where the old number goes
    RollDirection Direction() const { return direction_; }
    void SetDirection(RollDirection direction) { Set(direction_, direction); }
    const ::Color& Color() const { return color_; }
    void SetColor(const ::Color& color);

    std::string text() const;
    void SetText(const std::string& text);
    void ResetRoll(bool roll);
    Multicast<> Finished;   // a roll has ended

    void OnUpdate(float elapse) override;

private:
    template <class T> void Set(T& field, const T& value) {
        field = value;
        ResetRoll(true);
    }

    Weak<UIText> lastText_, curText_, staticText_;
    float duration_ = 0, delayTime_ = 0;
    int integer_ = 0;
    Vector2 minPos_, maxPos_, middlePos_;
    ::Color color_;
    RollDirection direction_{};
    bool isRolling_ = false;
    float times_ = 0;   // seconds since the roll began
};
}   // namespace GameUI
