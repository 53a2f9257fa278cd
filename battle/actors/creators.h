#pragma once
#include "base/class_factory.h"
#include "base/class_name.h"
#include "battle/actors/character.h"
#include <set>

// What each kind of actor does: the names of its controllers. Those of modules that aren't registered, as in
// most tests, are left out.
struct ActorCreators {
    template <class... T> static void Add() { (Add<T>(ShortClassName(typeid(T))), ...); }
    template <class T> static void Add(std::string_view className) { Classes().Add<T>(className); }
    static std::vector<std::string> Controllers(const DynamicCharacter& actor);
    static bool AddControllers(DynamicCharacter& actor);   // false, with a line in the log: it is of no kind
    static std::set<std::string> Missing();                // the names without a class

private:
    static ClassFactory<ActorController<DynamicCharacter>>& Classes();
};
