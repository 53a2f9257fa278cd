/*
 * Rolls numbers in two independent ways. UIRollText swaps a number for the next: its setters end
 * in ResetRoll, which puts the texts at their start, and OnUpdate slides and fades them until
 * Finished is raised. RollText is a reel moved by fixed steps: SetNum and StartRoll arm it, Init
 * fills three rows, Roll moves them, and End stops it and calls back. Reels that share a
 * StopRollText have their starts and stops joined into one sequence of sounds.
 */
#include "core/ui/effects/roll_text.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "engine/scene_object.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(RollDirection) {
    static constexpr EnumText texts[] = {{"Horizontal", 0}, {"Vertical", 1}};
    return texts;
}
FIELDS_ON(UIRollText, UIComponent, FIELD_AS("lastText", lastText_), FIELD_AS("curText", curText_),
          FIELD_AS("staticText", staticText_), FIELD_AS("duration", duration_),
          FIELD_AS("delayTime", delayTime_), FIELD_AS("minPos", minPos_), FIELD_AS("maxPos", maxPos_),
          FIELD_AS("middlePos", middlePos_), FIELD_AS("color", color_), FIELD_AS("direction", direction_))
FIELDS(RollText, FIELD(FastCount), FIELD(SlowCount), FIELD(FastTime), FIELD(SlowTime))

constexpr float fixedStep = 0.02f;   // seconds per fixed step of the engine

static void SetAlpha(UIText& text, float alpha) {
    Color color = text.color();
    color.a = alpha;
    text.SetColor(color);
}

void UIRollText::SetColor(const ::Color& color) {
    for (const auto& text : {lastText_, curText_, staticText_})
        if (text) text->SetColor(color);
    // Comes last because it restarts the roll, which sets the alphas of the two moving texts again
    // after the new colour has replaced them.
    Set(color_, color);
}

std::string UIRollText::text() const { return staticText_ ? staticText_->text() : ""; }

void UIRollText::SetText(const std::string& text) {
    if (!staticText_) return;
    staticText_->SetText(text);
    ResetRoll(false);
}

// Either the two moving texts or the static one are shown. For the integer 8, a roll starts with 7
// in the middle and a transparent 8 at minPos. Starting also empties the static text, so text() is
// then empty.
void UIRollText::ResetRoll(bool roll) {
    isRolling_ = roll;
    if (staticText_) staticText_->SetActive(!roll);
    if (!lastText_ || !curText_) return;
    UIText &last = *lastText_, &now = *curText_;
    last.SetActive(roll);
    now.SetActive(roll);
    if (!roll) return;
    last.UiRect().SetPositionUi(middlePos_);
    last.SetText(std::to_string(integer_ - 1));
    SetAlpha(last, 1);
    now.UiRect().SetPositionUi(minPos_);
    now.SetText(std::to_string(integer_));
    SetAlpha(now, 0);
    times_ = 0;
    if (staticText_) staticText_->SetText("");
}

void UIRollText::OnUpdate(float elapse) {
    UIComponent::OnUpdate(elapse);
    if (!isRolling_ || !lastText_ || !curText_) return;
    times_ += elapse;
    if (times_ < delayTime_) return;
    // With a delay of 0.2 and a duration of 0.5, t is 0.5 after 0.45 seconds. A duration of 0
    // finishes at the first update after the delay.
    const float t = duration_ > 0 ? (times_ - delayTime_) / duration_ : 1;
    const auto slide = [&](UIText& text, const Vector2& from, const Vector2& to) {
        const Vector2 position = text.UiRect().PositionUi();
        const Vector2 next = from + (to - from) * std::clamp(t, 0.f, 1.f);
        if (direction_ == RollDirection::Horizontal && next.x >= position.x)
            text.UiRect().SetPositionUi({next.x, position.y});
        if (direction_ == RollDirection::Vertical && next.y > position.y)
            text.UiRect().SetPositionUi({position.x, next.y});
    };
    slide(*curText_, minPos_, middlePos_);
    slide(*lastText_, middlePos_, maxPos_);
    SetAlpha(*curText_, t);
    SetAlpha(*lastText_, 1 - t);
    if (t < 1) return;
    // Cleared before the listeners are called, so that one of them can start the next roll without
    // having it cancelled here.
    isRolling_ = false;
    Finished();
}

// ---- The reel

void StopRollText::OnStartRollText() {
    if (!std::exchange(rolling_, true)) WwiseHelper::PostUISoundEvent("ui_rollText_start");
}

void StopRollText::OnStopRollText() {
    // With 3 reels, the first two stops post the middle sound and the third posts the final one.
    // The count isn't reset, so each round needs a new object.
    ++ended_;
    if (!rolling_) return;
    rolling_ = ended_ < m_rollTextCount;
    WwiseHelper::PostUISoundEvent(rolling_ ? "ui_rollText_end_mid" : "ui_rollText_end");
}

void RollText::SetNum(int num, const Ref<StopRollText>& sound, std::function<void()> finished) {
    endNum_ = num;
    sound_ = sound;
    finished_ = std::move(finished);
    isInit_ = false;
    state_ = Stopped;
}

void RollText::Init() {
    for (int i = 0; i < 3; ++i) {
        const std::string name = Format("Number{0}", i);
        rows_[i].object = UIToolsOld::FindTransform(name, Owner());
        rows_[i].text = UIToolsOld::FindComponent<UIText>(name, Owner());
        if (!rows_[i].object || !rows_[i].text) return;
        rows_[i].start = rows_[i].object->Position();
    }
    // Starts far enough below the target for the rows that will pass. For 100 with the default
    // counts that is 100 - 76 = 24: the rows show 24, 25 and 26, and 27 comes next. Small targets
    // start at 0.
    count_ = std::max(0, endNum_ - (FastCount + SlowCount + 1));
    for (const Row& row : rows_) {
        row.text->SetText(std::to_string(count_));
        if (count_ < endNum_) ++count_;
    }
    timer_ = 0;
    state_ = Fast;
}

void RollText::EveryFixedStep() {
    // StartRoll and SetNum may come in either order: the request waits until a number is set, and
    // a number waits for the request.
    if (!isInit_ && startRoll_) {
        isInit_ = true;
        startRoll_ = false;
        Init();
        if (sound_) sound_->OnStartRollText();
    }
    if (state_ == Stopped) return;
    const float time = state_ == Fast ? FastTime : SlowTime;
    const int rows = state_ == Fast ? FastCount : SlowCount;
    if (timer_ < time) {
        const float step = std::min(fixedStep, time - timer_);
        timer_ += step;
        // By default, a fast step covers 50 / 1 * 0.02 = 1 row. The last step of a phase is
        // shortened to fit its time, and a phase with a time of 0 is skipped before this division.
        return Roll((rows_[2].start - rows_[1].start) * (float(rows) / time * step));
    }
    if (state_ == Slow) return End();
    timer_ = 0;
    state_ = Slow;
}

void RollText::Roll(const Vector3& step) {
    const Vector3 &up = rows_[2].start, &down = rows_[0].start;
    for (const Row& row : rows_) {
        if (const float y = row.object->Position().y; y >= up.y) {   // it reappears at the bottom
            // Keeps the overshoot, so the spacing stays even. With starts at 0, 30 and 60, a row
            // at 65 goes to 0 + 5 - 30 = -25, and the step below is then added.
            row.object->SetPosition({down.x, down.y + (y - up.y) - (up.y - rows_[1].start.y), 0});
            row.text->SetText(std::to_string(std::min(endNum_, count_)));
            if (count_ <= endNum_ && endNum_ != 0)
                ++count_;
            else
                End();
        }
        row.object->SetPosition(row.object->Position() + step);
    }
}

void RollText::End() {
    // Both Roll, when the numbers run out, and the end of the slow phase can call this. The check
    // makes sure that the sound and the callback follow just once per roll.
    if (state_ == Stopped) return;
    state_ = Stopped;
    timer_ = 0;
    if (sound_) sound_->OnStopRollText();
    if (finished_) finished_();
}
}   // namespace GameUI
