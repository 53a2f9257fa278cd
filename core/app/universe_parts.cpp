/*
 * Takes tools and businesses through their lives and keeps hold of shared data. A part is given
 * its universe, initialized, started and ended, perhaps repeatedly, and finally disposed. Steps
 * may change a set while it is being walked, so the loops go by index, read the size each time and
 * hold a reference to the current part.
 */
#include "core/app/universe_parts.h"
#include "core/app/universe.h"

BaseUniverse* UniversePart::Context() const { return context_.get(); }
CoreUtil& UniversePart::Core() const { return Ref(Context())->Core(); }

void UniversePart::Begin() {
    if (started_) return;   // added while its universe was starting
    OnStart();
    started_ = true;
}

void UniversePart::End() {
    if (!started_) return;
    OnEnd();
    // Comes after OnEnd, so the part can still hear events that its OnEnd raises.
    whileRunning.Clear();
    started_ = false;
}

// A part that isn't running gets only OnDispose, without OnEnd.
void UniversePart::Finish() {
    End();
    OnDispose();
    MarkDestroyed();   // prevents further calls to it
}

UniversePart* PartSet::Find(const std::type_info& type) const {
    for (const Ref<UniversePart>& part : parts_)
        if (typeid(*part) == type) return part.get();
    return nullptr;
}

void PartSet::Register(const Ref<UniversePart>& part) {
    // Comes first because OnInit may already use Core(), which needs the context.
    part->context_ = context_;
    part->OnInit();
    if (context_->Started()) part->Begin();
    parts_.push_back(part);
    // Casts once here rather than in each frame; the reference in the entry keeps `step` valid.
    if (auto* const step = dynamic_cast<IUpdate*>(part.get())) updating_.push_back({part, step});
    if (auto* const step = dynamic_cast<ILateUpdate*>(part.get())) lateUpdating_.push_back({part, step});
}

bool PartSet::Remove(const std::type_info& type) {
    const Ref<UniversePart> part = Find(type);
    if (!part) return false;
    part->Finish();
    const auto isIt = [&](const auto& stepping) { return stepping.part == part; };
    std::erase_if(updating_, isIt);
    std::erase_if(lateUpdating_, isIt);
    std::erase(parts_, part);
    return true;
}

void PartSet::Start() {
    for (std::size_t i = 0; i < parts_.size(); ++i) Ref(parts_[i])->Begin();
}

void PartSet::Stop() {
    for (std::size_t i = 0; i < parts_.size(); ++i) Ref(parts_[i])->End();
}

void PartSet::Update(float elapse) {
    for (std::size_t i = 0; i < updating_.size(); ++i) {
        // A copy, because the step may remove its own part or make the vector grow.
        const auto stepping = updating_[i];
        stepping.step->OnUpdate(elapse);
    }
}

void PartSet::LateUpdate() {
    for (std::size_t i = 0; i < lateUpdating_.size(); ++i) {
        const auto stepping = lateUpdating_[i];
        stepping.step->LateUpdate();
    }
}

void PartSet::Dispose() {
    for (std::size_t i = 0; i < parts_.size(); ++i) {
        const Ref<UniversePart> part = parts_[i];
        part->Finish();
        // A part may outlive the set if something else still refers to it; its Context() is then
        // null.
        part->context_ = {};
    }
    updating_.clear();
    lateUpdating_.clear();
    parts_.clear();
}

bool GameDataSet::Add(IGameData& data) {
    // If this throws, the data isn't held, and Dispose() won't unload it.
    data.Load();
    if (std::find(datas_.begin(), datas_.end(), &data) != datas_.end()) return false;
    datas_.push_back(&data);
    return true;
}

bool GameDataSet::Remove(IGameData& data) { return std::erase(datas_, &data) != 0 && data.Unload(); }

void GameDataSet::Reload() {
    for (std::size_t i = 0; i < datas_.size(); ++i) {
        IGameData& data = *datas_[i];
        const auto* const reload = dynamic_cast<IReLoad*>(&data);
        if (!reload || !reload->NeedLoad()) continue;
        // Load() doesn't run OnLoad for data that is already loaded, so the data is released
        // first.
        data.Unload();
        data.Load();
    }
}

void GameDataSet::Dispose() {
    for (std::size_t i = 0; i < datas_.size(); ++i) datas_[i]->Unload();
    datas_.clear();
}
