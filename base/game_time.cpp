/*
 * Moves the game's clocks and fires their alarms. A tick adds the difference between two readings
 * of the clock's source to the time, passes it to the alarms and then drops those that are no
 * longer enabled. RealTime ticks in Update, VirtualTime in OnFrame.
 */
#include "base/game_time.h"
#include "base/system_time.h"

// left_ counts up from minus the delay: 100 ms with ticks of 50 go -100, -50, 0 and fire.
void Alarm::Update(int elapse) {
    if (!enable_) return;
    left_ += elapse;
    if (left_ < 0) return;
    expired_ = true;
    if (invoke_) invoke_(*this);
    enable_ = false;
}

void BaseTime::Init() {
    alarms_.clear();
    Calibration(0);
}

void BaseTime::Set(std::int64_t time, int frame) {
    elapse_ = 0;
    frame_ = frame;
    lastTick_ = GetMillionSeconds();
    now_ = time;
}

void BaseTime::Update() {
    ++frame_;
    Tick();
}

// Goes by index and holds a Ref to the current alarm, because a callback may add alarms or clear
// the list.
void BaseTime::Tick() {
    const std::uint32_t reading = GetMillionSeconds();
    // Unsigned subtraction survives a wrap: 5 after 4294967290 gives 11.
    elapse_ = int(reading - lastTick_);
    lastTick_ = reading;
    now_ += elapse_;
    // Alarms that are added meanwhile take part in this tick.
    for (std::size_t i = 0; i < alarms_.size(); ++i) Ref<Alarm>(alarms_[i])->Update(elapse_);
    std::erase_if(alarms_, [](const Ref<Alarm>& alarm) { return !alarm->Enable(); });
}

Ref<Alarm> BaseTime::AddAlarm(std::int64_t time, const Callback<void(Alarm&)>& func) {
    return alarms_.emplace_back(make<Alarm>(time, func));
}

std::uint32_t RealTime::GetMillionSeconds() const { return std::uint32_t(SystemTime::Steady()); }

void VirtualTime::OnFrame(std::uint32_t frameNum) {
    // Must precede Tick, which derives its reading from frame_.
    frame_ = int(frameNum);
    Tick();
}

RealTime& Clocks::Client() {
    static RealTime clock;
    return clock;
}

RealTime& Clocks::Lobby() {
    static RealTime clock;
    return clock;
}

VirtualTime& Clocks::Battle() {
    static VirtualTime clock;
    return clock;
}
