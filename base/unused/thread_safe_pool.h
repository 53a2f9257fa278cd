#pragma once
#include "base/object.h"
#include "base/pool_class_mgr.h"
#include <deque>
#include <memory>
#include <mutex>
#include <type_traits>

// Not used yet: threads pass on new objects with a ThreadSafeQueue_SPSC (spsc_queue.h).
// Objects that one thread fills and another one reads, reused instead of created anew: the carriers of
// received messages, the parts of a battle's record. Any thread may take and return them; first in, first
// out. T needs Clear(), which resets it to its initial state.
template <class T> class ThreadSafePoolClass {
    static_assert(!std::is_base_of_v<Object, T>, "an Object stays on its thread");

public:
    static std::unique_ptr<T> AutoCreate() {
        std::unique_ptr<T> object;
        {
            Idle& idle = IdlePool();
            const std::lock_guard lock(idle.mutex);
            if (!idle.objects.empty()) {
                object = std::move(idle.objects.front());
                idle.objects.pop_front();
            }
        }
        if (!object) object = std::make_unique<T>();
        return object;
    }

    static void Recycle(std::unique_ptr<T> object) {
        if (!object) return;
        object->Clear();
        Idle& idle = IdlePool();
        const std::lock_guard lock(idle.mutex);
        idle.objects.push_back(std::move(object));
    }

    static void ClearPool() {
        std::deque<std::unique_ptr<T>> dropped;
        Idle& idle = IdlePool();
        const std::lock_guard lock(idle.mutex);
        dropped.swap(idle.objects);
    }

private:
    struct Idle {
        Idle() { TPoolClassMgr::Instance().RegisterClearFunction(ClearPool); }
        std::mutex mutex;
        std::deque<std::unique_ptr<T>> objects;
    };

    static Idle& IdlePool() {
        static Idle& idle = *new Idle;   // never destroyed: a thread may outlive main()
        return idle;
    }
};

// Received messages, and arguments of events that other threads queue.
template <class T> using ThreadSafePoolMsgClass = ThreadSafePoolClass<T>;
template <class T> using ThreadSafeEventArgs = ThreadSafePoolClass<T>;
