#pragma once
#include "base/singleton.h"
#include "core/app/progress.h"
#include <map>
#include <vector>

// The parts of a progress bar. Parts may be added and removed while it runs.
class ProgressorGroup {
public:
    void AddProgressor(IProgressor& part);
    void RemoveProgressor(IProgressor& part);
    void Clear();
    int Percentage() const;   // 100 if there are no parts
    bool Done() const;        // true if all parts are done
    bool Changed = false;     // since the progress bar last checked
    const std::vector<IProgressor*>& ListProgressor() const { return parts_; }

private:
    std::vector<IProgressor*> parts_;
    int weight_ = 0;
};

class ProgressorMgr : public TDataSingleton<ProgressorMgr> {
public:
    void AddProgressor(IProgressor& part);
    void RemoveProgressor(IProgressor& part);
    void RemoveProgressorGroup(ProgressorIdentify bar);            // afterwards it has no parts
    ProgressorGroup* GetProgressorGroup(ProgressorIdentify bar);   // null if there is none

protected:
    void OnLoad() override { groups_[ProgressorIdentify::BattleLoading]; }
    void OnUnload() override { groups_.clear(); }

private:
    std::map<ProgressorIdentify, ProgressorGroup> groups_;
};

// A progress bar that never moves backwards, even if a new part is added.
class ProgressorProgress {
public:
    explicit ProgressorProgress(ProgressorIdentify bar);
    void Tick();
    int Percentage() const { return std::min(percentage_, 100); }
    bool Done() const { return percentage_ > 99; }
    const ProgressorGroup* Group() const { return group_; }   // null: nothing to wait for

private:
    ProgressorGroup* const group_;
    int percentage_ = 0, shownStart_ = 0, actualStart_ = 0;
    float factor_ = 1;
    bool done_ = false;   // stays true once set
};

// Counts objects of the map that have arrived; a hundred of them are 100 percent.
class MapObjProgressor final : public IProgressor {
public:
    void Tick(int count) { progress_.Tick(complete_ += count); }
    int Weight() const override { return 100; }
    const ProgressPercent& Progress() const override { return progress_; }
    ProgressorIdentify Identify() const override { return ProgressorIdentify::BattleLoading; }

private:
    int complete_ = 0;
    ProgressPercent progress_;
};
