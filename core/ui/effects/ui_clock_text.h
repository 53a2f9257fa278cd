#pragma once
#include "core/ui/text/ui_text.h"

namespace GameUI {
enum class ClockType : int { Seconds, HourMinSec, MinSec, Custom };

// Turns the text on its object into a clock that counts seconds: down from a number, or up since a point in
// time.
//
//     UIText TimeText
//         + UIClockText clockDir=Down
//
//     clock->SetClock(30, ClockType::MinSec, bind<&RoomPanel::OnOver>(this), "{0}");
//     clock->StartClock();
class UIClockText : public Component {
public:
    HAS_FIELDS;
    enum class ClockDir : int { Down, Up };

    // `times`: seconds to count down from, or the client's time at which counting up began. The callback is
    // called once, a second after the clock has shown 0.
    void SetClock(std::int64_t times, ClockType cType, const Callback<void()>& callback = {},
                  std::string customStr = "{0}");
    void StartClock() { isClockDo_ = true; }
    void PauseClock() { isClockDo_ = false; }   // keeps the text
    void StopClock();                           // clears the text
    std::string text() const;
    void SetText(const std::string& text);

    void EveryFrame() override;

private:
    UIText* Clock() const { return Owner().Get<UIText>(); }

    ClockDir clockDir_ = ClockDir::Down;
    ClockType type_ = ClockType::HourMinSec;
    bool isClockDo_ = false, isCallBack_ = false;
    std::int64_t yieldTimes_ = 0, startTimes_ = 0;
    int curTimes_ = -1;   // the seconds shown
    Callback<void()> action_;
    std::string customStr_;
};

std::span<const EnumText> EnumTexts(UIClockText::ClockDir);
}   // namespace GameUI
