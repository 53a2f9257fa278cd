/*
 * Rolls three rows of text upward until the target number is reached, with one sound shared by
 * several reels. SetNum and StartRoll only store what is wanted; once both were called, the next
 * fixed step runs Init, and Roll then moves the rows through the Fast and Slow states until End
 * reports to sound_ and finished_.
 */
#include "core/unused/roll_text.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"

namespace GameUI {
FIELDS(RollText, FIELD(FastCount), FIELD(SlowCount), FIELD(FastTime), FIELD(SlowTime))

constexpr float fixedStep = 0.02f;   // seconds per fixed step of the engine

void StopRollText::OnStartRollText() {
    if (!std::exchange(rolling_, true)) WwiseHelper::PostUISoundEvent("ui_rollText_start");
}

void StopRollText::OnStopRollText() {
    ++ended_;
    if (!rolling_) return;
    // With three reels, the first two stops play the middle sound and the third the final one.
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
    // For 100 with the default counts this is 100 - 76 = 24: the rows show 24, 25 and 26, and the
    // middle one is 75 rows short of the end.
    count_ = std::max(0, endNum_ - (FastCount + SlowCount + 1));
    for (const Row& row : rows_) {
        row.text->SetText(std::to_string(count_));
        if (count_ < endNum_) ++count_;
    }
    timer_ = 0;
    state_ = Fast;
}

void RollText::EveryFixedStep() {
    if (!isInit_ && startRoll_) {
        isInit_ = true;
        startRoll_ = false;
        Init();
        if (sound_) sound_->OnStartRollText();
    }
    if (state_ == Stopped) return;
    const float time = state_ == Fast ? FastTime : SlowTime;
    const int rows = state_ == Fast ? FastCount : SlowCount;
    // The last step is cut to the time that is left, so that no extra rows pass. A time of 0 skips
    // the movement and with it the division by time.
    if (timer_ < time) {
        const float step = std::min(fixedStep, time - timer_);
        timer_ += step;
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
            row.object->SetPosition({down.x, down.y + (y - up.y) - (up.y - rows_[1].start.y), 0});
            row.text->SetText(std::to_string(std::min(endNum_, count_)));
            // count_ goes one past endNum_ once the last number is shown, and the next row to
            // reappear then ends the roll. Small numbers therefore finish before the time is up.
            if (count_ <= endNum_ && endNum_ != 0)
                ++count_;
            else
                End();
        }
        row.object->SetPosition(row.object->Position() + step);
    }
}

void RollText::End() {
    // Roll can get here for several rows in one step, but only the first call may report.
    if (state_ == Stopped) return;
    state_ = Stopped;
    timer_ = 0;
    if (sound_) sound_->OnStopRollText();
    if (finished_) finished_();
}
}   // namespace GameUI
