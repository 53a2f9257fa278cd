#pragma once
#include "base/callback.h"

// The object that a view shows. Setting another one calls onRemove for the old object, then onSet for the new
// one.
//
//     TContext<Summoner> friend_{bind<&Row::OnSetFriend>(this), bind<&Row::OnRemoveFriend>(this)};
template <class T> class TContext {
public:
    using Step = Callback<void(T*)>;

    // Without the filter, setting the same object again calls both steps, too.
    TContext(Step onSet, Step onRemove, bool filterSameValue = true)
        : onSet_(std::move(onSet)), onRemove_(std::move(onRemove)), filterSameValue_(filterSameValue) {}

    const Ref<T>& Context() const noexcept { return context_; }

    void SetContext(const Ref<T> context) {
        if (filterSameValue_ && context == context_) return;
        if (const Ref<T> old = context_; !old.Empty() && onRemove_) onRemove_(old.get());
        context_ = context;
        if (!context.Empty() && onSet_) onSet_(context.get());
    }

private:
    Ref<T> context_;
    Step onSet_, onRemove_;
    bool filterSameValue_;
};
