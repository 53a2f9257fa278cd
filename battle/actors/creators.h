#pragma once
#include "base/class_factory.h"
#include "base/class_name.h"
#include "battle/actors/character.h"
#include <set>

// Maps each kind of actor to the names of its controllers. Controllers of unregistered modules are skipped,
// as in most tests.
struct ActorCreators {
    template <class... T> static void Add() { (Add<T>(ShortClassName(typeid(T))), ...); }
    template <class T> static void Add(std::string_view className) { Classes().Add<T>(className); }
    static std::vector<std::string> Controllers(const DynamicCharacter& actor);
    // Returns false and logs an error if the actor is of no known kind.
    static bool AddControllers(DynamicCharacter& actor);
    static std::set<std::string> MissingControllers();   // controller names without a class

private:
    static ClassFactory<ActorController<DynamicCharacter>>& Classes();
};
