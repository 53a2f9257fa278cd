/*
 * Combines weighted loading steps into one percentage per loading bar and keeps the shown value
 * steady when steps come or go. Steps join the group of the bar they identify; ProgressorProgress
 * reads that group on each tick and rescales when its Changed flag is set.
 */
#include "battle/scene/progressors.h"
#include "base/game_logging.h"

void ProgressorGroup::AddProgressor(IProgressor& part) {
    if (std::ranges::find(parts_, &part) != parts_.end())
        return GameLogging::Error("A loading step was added twice (weight {0})", part.Weight());
    // Only the address is kept, so a step must be removed before it is destroyed, and its weight
    // must not change until then or the sum would drift.
    parts_.push_back(&part);
    weight_ += part.Weight();
    Changed = true;
}

void ProgressorGroup::RemoveProgressor(IProgressor& part) {
    if (std::erase(parts_, &part) == 0) return;
    weight_ -= part.Weight();
    Changed = true;
}

void ProgressorGroup::Clear() {
    parts_.clear();
    weight_ = 0;
    Changed = false;
}

int ProgressorGroup::Percentage() const {
    if (parts_.empty()) return 100;
    // A weight of 250 at 40% and one of 750 at 80% give 10 + 60 = 70.
    float sum = 0;
    for (const IProgressor* const part : parts_)
        sum += float(part->Progress().Percentage() * part->Weight()) / float(weight_);
    return std::min(int(sum), 100);
}

bool ProgressorGroup::Done() const {
    return std::ranges::all_of(parts_, [](const IProgressor* part) { return part->Progress().Done(); });
}

void ProgressorMgr::AddProgressor(IProgressor& part) {
    if (ProgressorGroup* const group = GetProgressorGroup(part.Identify())) group->AddProgressor(part);
}

void ProgressorMgr::RemoveProgressor(IProgressor& part) {
    if (ProgressorGroup* const group = GetProgressorGroup(part.Identify())) group->RemoveProgressor(part);
}

void ProgressorMgr::RemoveProgressorGroup(ProgressorIdentify bar) {
    if (ProgressorGroup* const group = GetProgressorGroup(bar)) group->Clear();
}

ProgressorGroup* ProgressorMgr::GetProgressorGroup(ProgressorIdentify bar) {
    const auto group = groups_.find(bar);
    return group == groups_.end() ? nullptr : &group->second;
}

ProgressorProgress::ProgressorProgress(ProgressorIdentify bar)
    : group_(ProgressorMgr::Instance().GetProgressorGroup(bar)) {
    if (group_) shownStart_ = actualStart_ = group_->Percentage();
}

void ProgressorProgress::Tick() {
    if (!group_) return;
    const int now = group_->Percentage();
    // If the bar shows 50 when new steps lower the actual value to 20, the factor is 50 / 80 =
    // 0.625: an actual 60 then shows as 75, and 100 as 100.
    if (std::exchange(group_->Changed, false)) {
        shownStart_ = Percentage();
        actualStart_ = now;
        factor_ = actualStart_ < 100 ? float(100 - shownStart_) / float(100 - actualStart_) : 1;
    }
    // Once done, the bar stays at 100 even if steps are added later.
    done_ = done_ || group_->Done();
    percentage_ = done_ ? 100 : int(factor_ * float(now - actualStart_) + float(shownStart_));
}
