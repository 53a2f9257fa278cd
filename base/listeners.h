#pragma once
#include "base/pooled_list.h"
#include <type_traits>

// The listeners of one source, called in the order of their slots. While being called they may add, remove
// and destroy one another, start another round, and destroy the owner of this list, which ends the round.
template <class Listener> class Listeners {
public:
    Listeners() = default;
    Listeners(const Listeners&) = delete;
    Listeners& operator=(const Listeners&) = delete;

    ~Listeners() {
        if (round_) round_->Stop(true);
    }

    void Add(const Listener& listener) {
        list_.Add(listener);
        if (round_) round_->Stop();
    }

    void Remove(const Listener& listener) {
        list_.Remove(listener);
        if (round_) round_->Stop();
    }

    void Clear() {
        list_.Clear();
        if (round_) round_->Stop();
    }

    bool Any() const { return list_.size() > 0; }

    // Calls tell(listener, values...) for each listener. `values` refer to the owner's own variables:
    // changing them starts another round, and afterwards this one continues with the new values.
    template <class Tell, class... Values> void ForEach(Tell tell, const Values&... values) {
        if (list_.EndIndex() == 0) return;
        Round round(round_);
        std::size_t next = 0;
        do {
            const Listener* const first = &list_[0];
            round.end = first + list_.EndIndex();
            next = Run(first + next, round.end, tell, Kept<Values>(values)...) - first;
        } while (round.end == nullptr && !round.ownerGone && next < list_.EndIndex());
    }

private:
    // A round keeps in registers what it needs for the next call, except its end. Any change to the list sets
    // the end to null, so that the round stops and checks again. Checking before every call would make a
    // write a tenth slower.
    struct Round {
        explicit Round(Round*& current) : innermost(current), outer(current) { current = this; }

        ~Round() {
            if (!ownerGone) innermost = outer;
            if (outer) outer->Stop(ownerGone);
        }

        void Stop(bool forGood = false) {
            end = nullptr;
            ownerGone = forGood;
        }

        Round*& innermost;
        Round* const outer;
        const Listener* end = nullptr;
        bool ownerGone = false;
    };
    template <class Value>
    using Kept = std::conditional_t<std::is_trivially_copyable_v<Value>, const Value, const Value&>;

    template <class Tell, class... Values>
    static const Listener* Run(const Listener* slot, const Listener* const& end, Tell& tell,
                               Values... values) {
        for (; slot < end; ++slot)
            if (*slot) tell(*slot, values...);
        return slot;
    }

    TPooledList<Listener> list_;
    Round* round_ = nullptr;   // the innermost round in progress; null if none
};
