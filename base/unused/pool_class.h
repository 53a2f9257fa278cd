#pragma once
#include "base/pool_class_mgr.h"
#include "base/unused/better_list.h"
#include <memory>
#include <type_traits>

// Not used yet: ReuseProxy keeps objects for reuse (reuse_proxy.h).
// Used records that are kept for reuse, for what is created and dropped many times a frame; last in, first
// out. T needs Clear(). A record that isn't returned is simply destroyed.
template <class T> class TPoolClass {
    static_assert(!std::is_base_of_v<Object, T>, "an Object may still be referenced after its return");

public:
    static std::unique_ptr<T> AutoCreate() {
        std::unique_ptr<T> object = FreeList().Pop();
        return object ? std::move(object) : std::make_unique<T>();
    }

    static void Recycle(std::unique_ptr<T> object) {
        if (!object) return;
        object->Clear();
        FreeList().Push(std::move(object));
    }

private:
    using List = TBetterList<std::unique_ptr<T>>;

    static List& FreeList() {
        static List idle = [] {
            TPoolClassMgr::Instance().RegisterClearFunction([] { FreeList().Clear(); });
            return List(TBetterDefine::Size8);
        }();
        return idle;
    }
};
