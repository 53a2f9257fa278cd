#pragma once
#include "base/class_name.h"
#include "core/app/universe_parts.h"
#include <map>
#include <set>

// A registry of the data managers, tools and businesses of all features. Each feature adds its own, from
// app/:
//
//     UniverseClasses::Add<ChatBusiness, ChatManager>();
//
// A universe holds those that its lists name. Names without a class are logged at startup, and the universe
// runs without them.
class UniverseClasses {
public:
    template <class... T> static void Add() { (Add<T>(ShortClassName(typeid(T))), ...); }

    // For a class that the lists know by another name.
    template <class T> static void Add(std::string name) {
        if constexpr (std::derived_from<T, BaseGameBusiness>)
            makers<Ref<BaseGameBusiness>>[std::move(name)] = [] { return Ref<BaseGameBusiness>(make<T>()); };
        else if constexpr (std::derived_from<T, BaseGameTool>)
            makers<Ref<BaseGameTool>>[std::move(name)] = [] { return Ref<BaseGameTool>(make<T>()); };
        else
            makers<IGameData&>[std::move(name)] = []() -> IGameData& { return T::Instance(); };
    }

    // A list is a text of names, in their order. "LivePushManager?SupportLivePush" is included only if that
    // condition holds; there may be several, and ! negates one. A condition is a feature switch, or one of
    // the few defined in the source.
    using List = std::string_view;
    static void Fill(GameDataSet& set, List list);
    static void Fill(GameToolSet& set, List list);
    static void Fill(GameBusinessSet& set, List list);

    // Clears all data that any universe has held since startup, if it implements IClear, so that nothing is
    // left for the next account that logs in.
    static void ForgetAccount();

    static void FindMissing(List datas, List tools, List businesses, std::set<std::string>& missing);
    static std::set<std::string> Names();   // names of all registered classes
    static void ForgetBusinesses();         // for tests, like ForgetAll()
    static void ForgetAll();

private:
    template <class Made> static inline std::map<std::string, Made (*)(), std::less<>> makers;
    template <class Made, class Use> static void ForEach(List list, const Use& use);
};
