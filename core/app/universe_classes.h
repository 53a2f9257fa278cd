#pragma once
#include "base/class_name.h"
#include "core/app/universe_parts.h"
#include <set>

// The data managers, tools and businesses of all features. Each feature adds its own, from app/:
//
//     UniverseClasses::Add<ChatBusiness, ChatManager>();
//
// A universe holds those that its lists name. The start tells of a name without a class; the universe does
// without it.
class UniverseClasses {
public:
    template <class... T> static void Add() { (Add<T>(ShortClassName(typeid(T))), ...); }
    template <class T> static void Add(std::string name) {   // which the lists call otherwise
        if constexpr (std::derived_from<T, BaseGameBusiness>)
            made<Ref<BaseGameBusiness>>[std::move(name)] = [] { return Ref<BaseGameBusiness>(make<T>()); };
        else if constexpr (std::derived_from<T, BaseGameTool>)
            made<Ref<BaseGameTool>>[std::move(name)] = [] { return Ref<BaseGameTool>(make<T>()); };
        else
            made<IGameData&>[std::move(name)] = []() -> IGameData& { return T::Instance(); };
    }

    // A list is a text of names, in their order. "LivePushManager?SupportLivePush" is there only when that
    // condition holds; several may follow one another, and ! denies one. A condition is a feature switch, or
    // one of the few that the source knows.
    using List = std::string_view;
    static void Fill(GameDataSet& set, List list);
    static void Fill(GameToolSet& set, List list);
    static void Fill(GameBusinessSet& set, List list);

    // Whoever logs in next begins anew: clears all data that some universe has held since the start, if they
    // are an IClear.
    static void ForgetAccount();

    static void FindMissing(List datas, List tools, List businesses, std::set<std::string>& missing);
    static std::set<std::string> Names();   // of all that were added
    static void ForgetBusinesses();         // for tests, like the next
    static void ForgetAll();

private:
    template <class Made> static inline std::map<std::string, Made (*)(), std::less<>> made;
    template <class Made, class Use> static void ForEach(List list, const Use& use);
};
