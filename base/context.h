#pragma once
#include "base/callback.h"

// The object that a view shows. Setting another lets go of the one before and then takes up the new one.
//
//     TContext<Summoner> friend_{bind<&Row::OnSetFriend>(this), bind<&Row::OnRemoveFriend>(this)};
template <class T> class TContext {
public:
    using Step = Callback<void(T*)>;

    // Without the filter, setting the object that it already holds lets go of it and takes it up again.
    TContext(Step onSet, Step onRemove, bool filterSameValue = true)
        : onSet_(std::move(onSet)), onRemove_(std::move(onRemove)), filterSameValue_(filterSameValue) {}

    const Ref<T>& Context() const noexcept { return context_; }
    void SetContext(const Ref<T> context) {
        if (filterSameValue_ && context == context_) return;
        if (const Ref<T> old = context_; old != nullptr && onRemove_) onRemove_(old.get());
        context_ = context;
        if (context != nullptr && onSet_) onSet_(context.get());
    }

private:
    Ref<T> context_;
    Step onSet_, onRemove_;
    bool filterSameValue_;
};
