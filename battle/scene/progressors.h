#pragma once
#include "base/singleton.h"
#include "core/app/progress.h"
#include <map>
#include <vector>

// What a loading bar is put together from. Its parts may come and go while it grows.
class ProgressorGroup {
public:
    void AddProgressor(IProgressor& part);
    void RemoveProgressor(IProgressor& part);
    void Clear();
    int Percentage() const;   // 100: there is nothing to wait for
    bool Done() const;        // all parts are
    bool Changed = false;     // since the bar has looked
    const std::vector<IProgressor*>& ListProgressor() const { return parts_; }

private:
    std::vector<IProgressor*> parts_;
    int weight_ = 0;
};

class ProgressorMgr : public TDataSingleton<ProgressorMgr> {
public:
    void AddProgressor(IProgressor& part);
    void RemoveProgressor(IProgressor& part);
    void RemoveProgressorGroup(ProgressorIdentify bar);            // it is empty then
    ProgressorGroup* GetProgressorGroup(ProgressorIdentify bar);   // null: there is none

protected:
    void OnLoad() override { groups_[ProgressorIdentify::BattleLoading]; }
    void OnUnload() override { groups_.clear(); }

private:
    std::map<ProgressorIdentify, ProgressorGroup> groups_;
};

// The bar itself: it never falls, also when a part joins that has only begun.
class ProgressorProgress {
public:
    explicit ProgressorProgress(ProgressorIdentify bar);
    void Tick();
    int Percentage() const { return std::min(percentage_, 100); }
    bool Done() const { return percentage_ > 99; }
    const ProgressorGroup* Group() const { return group_; }   // null: nothing is awaited

private:
    ProgressorGroup* const group_;
    int percentage_ = 0, before_ = 0, after_ = 0;
    float factor_ = 1;
    bool done_ = false;   // for good
};

// A bar of its own, which shows how far its parts are just now.
class StaticProgressorProgress : public ProgressPercent {
public:
    void SetProgressores(const std::vector<IProgressor*>& parts);
    void RemoveProgressor(IProgressor& part) { group_.RemoveProgressor(part); }
    void Tick() { ProgressPercent::Tick(group_.Percentage()); }

private:
    ProgressorGroup group_;
};
// As far as another one, but done only when somebody says so.
class ManualDoneProgress {
public:
    bool Done = false;
    void SetProgress(const ProgressPercent& progress) { progress_ = &progress; }
    int Percentage() const { return progress_ ? progress_->Percentage() : 0; }

private:
    const ProgressPercent* progress_ = nullptr;
};

// A part of any bar, for whatever has a progress.
class SceneProgressor final : public IProgressor {
public:
    SceneProgressor(const ProgressPercent& progress, int weight, ProgressorIdentify bar)
        : progress_(progress), weight_(weight), bar_(bar) {}
    int Weight() const override { return weight_; }
    void SetWeight(int weight) { weight_ = weight; }   // before a bar has it
    const ProgressPercent& Progress() const override { return progress_; }
    ProgressorIdentify Identify() const override { return bar_; }

private:
    const ProgressPercent& progress_;
    int weight_;
    const ProgressorIdentify bar_;
};

// Things of the map that have come; a hundred of them count as all.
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
