/*
 * Leads businesses of different classes through their steps in the order they were added. Two
 * lists hold them: `businesses_` those that are started, updated and ended, and `all_` also those
 * already removed, which still have to be disposed of.
 */
#include "core/unused/business_collection.h"

// Compares the exact class, so a derived class counts as another one than its base.
std::vector<Ref<IBusiness>>::iterator BusinessCollection::Find(const std::type_info& type) {
    return std::find_if(businesses_.begin(), businesses_.end(),
                        [&](const auto& b) { return typeid(*b) == type; });
}

bool BusinessCollection::AddBusiness(const Ref<IBusiness>& business) {
    if (!business || Find(typeid(*business)) != businesses_.end()) return false;
    // It is listed before Initialize() runs, so an attempt to add its class again from there is
    // refused.
    businesses_.push_back(business);
    all_.push_back(business);
    business->Initialize();
    return true;
}

bool BusinessCollection::RemoveBusiness(const std::type_info& type) {
    const auto found = Find(type);
    if (found == businesses_.end()) return false;
    // OnEnd() may change the list and make `found` invalid. The own reference keeps the business
    // alive and lets it be erased by value.
    const Ref<IBusiness> business = *found;
    business->OnEnd();
    std::erase(businesses_, business);
    return true;
}

void BusinessCollection::OnStart() {
    // A step may add businesses, which can move the vector's contents. Hence the index and the
    // temporary reference; new ones are reached in the same pass.
    for (std::size_t i = 0; i < businesses_.size(); ++i) Ref(businesses_[i])->OnStart();
}

void BusinessCollection::OnEnd() {
    for (std::size_t i = 0; i < businesses_.size(); ++i) Ref(businesses_[i])->OnEnd();
}

void BusinessCollection::Update(float elapse) {
    for (std::size_t i = 0; i < businesses_.size(); ++i)
        if (const Ref<IBusiness> business = businesses_[i];
            auto* const step = dynamic_cast<IUpdate*>(business.get()))
            step->OnUpdate(elapse);
}

void BusinessCollection::Dispose() {
    businesses_.clear();
    // Both lists are emptied before the first Dispose() call, so a second call on the collection
    // finds nothing to do.
    for (const Ref<IBusiness>& business : std::exchange(all_, {})) business->Dispose();
}
