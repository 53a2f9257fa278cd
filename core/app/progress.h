#pragma once
#include <algorithm>

// The progress of something that the player waits for.
class ProgressPercent {
public:
    int Percentage() const { return std::min(percent_, 100); }
    bool Done() const { return percent_ > 99; }
    void Tick(int percent) { percent_ = percent; }
    void Clear() { percent_ = 0; }

private:
    int percent_ = 0;
};

enum class ProgressorIdentify { None, BattleLoading };

// One part of what a loading bar waits for.
struct IProgressor {
    virtual int Weight() const = 0;
    virtual const ProgressPercent& Progress() const = 0;
    virtual ProgressorIdentify Identify() const = 0;   // the loading bar that it belongs to

protected:
    ~IProgressor() = default;
};
