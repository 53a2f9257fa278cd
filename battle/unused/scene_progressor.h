#pragma once
#include "battle/scene/progressors.h"
#include "core/app/progress.h"
#include <vector>

// A progress bar with its own parts, which shows their current progress.
class StaticProgressorProgress : public ProgressPercent {
public:
    void SetProgressores(const std::vector<IProgressor*>& parts);
    void RemoveProgressor(IProgressor& part) { group_.RemoveProgressor(part); }
    void Tick() { ProgressPercent::Tick(group_.Percentage()); }

private:
    ProgressorGroup group_;
};

// Shows the progress of another bar, but is done only when `Done` is set.
class ManualDoneProgress {
public:
    bool Done = false;
    void SetProgress(const ProgressPercent& progress) { progress_ = &progress; }
    int Percentage() const { return progress_ ? progress_->Percentage() : 0; }

private:
    const ProgressPercent* progress_ = nullptr;
};

// Makes any progress a part of a progress bar.
class SceneProgressor final : public IProgressor {
public:
    SceneProgressor(const ProgressPercent& progress, int weight, ProgressorIdentify bar)
        : progress_(progress), weight_(weight), bar_(bar) {}

    int Weight() const override { return weight_; }
    void SetWeight(int weight) { weight_ = weight; }   // before it is added to a bar
    const ProgressPercent& Progress() const override { return progress_; }
    ProgressorIdentify Identify() const override { return bar_; }

private:
    const ProgressPercent& progress_;
    int weight_;
    const ProgressorIdentify bar_;
};
