#pragma once
#include "base/game_logging.h"
#include "base/object.h"
#include <map>
#include <string>

// Creates objects of one kind by the names of their classes. Each feature adds its own classes.
template <class Kind> class ClassFactory {
public:
    template <class T> void Add(std::string_view className) {
        makers_.insert_or_assign(std::string(className), [] { return Ref<Kind>(make<T>()); });
    }

    bool Has(std::string_view className) const { return makers_.find(className) != makers_.end(); }

    // Null if no such class has been added.
    Ref<Kind> Create(std::string_view className) const {
        if (const auto maker = makers_.find(className); maker != makers_.end()) return maker->second();
        GameLogging::Error("No class is registered as {0}", className);
        return nullptr;
    }

private:
    std::map<std::string, Ref<Kind> (*)(), std::less<>> makers_;
};
