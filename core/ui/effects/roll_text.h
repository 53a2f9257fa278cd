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

// The sound of several reels rolling together.
class StopRollText : public Object {
public:
    int m_rollTextCount = 0;   // number of reels
    void OnStartRollText();
    void OnStopRollText();

private:
    int ended_ = 0;
    bool rolling_ = false;
};

// Not used yet: UIRollText rolls numbers.
// Rolls up to a number like a reel: three numbers, its child objects Number0 to Number2, move past a window.
class RollText : public Component {
public:
    HAS_FIELDS;
    int FastCount = 50, SlowCount = 25;   // rows that pass during FastTime, and then during SlowTime
    float FastTime = 1, SlowTime = 0.5f;

    void SetNum(int num, const Ref<StopRollText>& sound = {}, std::function<void()> finished = {});
    void StartRoll() { startRoll_ = true; }   // once it is visible
    void EveryFixedStep() override;

private:
    void Init();
    void Roll(const Vector3& step);
    void End();

    struct Row {
        SceneObject* object = nullptr;
        UIText* text = nullptr;
        Vector3 start;
    } rows_[3];                    // from the bottom up
    int endNum_ = 0, count_ = 0;   // count_: the next number
    bool startRoll_ = false, isInit_ = true;
    enum { Stopped, Fast, Slow } state_ = Stopped;
    float timer_ = 0;   // seconds in this state
    Ref<StopRollText> sound_;
    std::function<void()> finished_;
};
}   // namespace GameUI
