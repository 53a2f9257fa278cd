/*
 * Raises events on both kinds of dispatcher and compares what the listeners recorded. Hero can
 * listen to either: OnDamage is bound as a callback, OnEvent is called through the interface, and
 * both append a line to calls by way of Log. The then hook runs after that line is added, so a
 * test can change the dispatcher in the middle of a raise. The last test covers the equality of
 * EventListener in a hash set.
 */
#include "base/event_dispatcher.h"
#include "base/unused/event_listener.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unordered_set>

using testing::ElementsAre;

namespace {
struct Damage {
    int power = 0;
};

struct Hero : Object, IEventHandler {
    std::vector<std::string> calls;
    std::function<void()> then;
    void OnDamage(const EventArg& sender, const EventArg& e) { Log("damage", sender, e); }

    void OnEvent(int EventID, const EventArg& sender, const EventArg& e) override {
        Log(std::to_string(EventID), sender, e);
    }

    // Sender and argument are added only if they have the expected type: sender 1001 and power 30
    // give "damage by 1001: 30", while a Hero as the sender adds nothing to "6".
    void Log(std::string what, const EventArg& sender, const EventArg& e) {
        if (const int* id = sender.As<int>()) what += " by " + std::to_string(*id);
        if (const auto* damage = e.As<Damage>()) what += ": " + std::to_string(damage->power);
        calls.push_back(what);
        if (then) then();
    }
};

TEST(EventDispatcher, HandlersReceiveTypedArguments) {
    struct Hearer : Object {
        std::string heard;
        Ref<Hero> kept;
        void OnText(const std::string& text) { heard += text; }
        void OnPower(const Damage& damage) { heard += std::to_string(damage.power); }
        void OnHero(Hero& hero) { heard += hero.calls.empty() ? "hero" : ""; }
        void OnKept(const Ref<Hero>& hero) { kept = hero; }
        void OnNumber(int number) { heard += std::to_string(number); }
    };
    const auto hearer = make<Hearer>();
    TEventDispatcher bus;
    bus.AddListener(1, bind<&Hearer::OnText>(hearer.get()));
    bus.AddListener(2, bind<&Hearer::OnPower>(hearer.get()));
    bus.AddListener(3, bind<&Hearer::OnHero>(hearer.get()));
    bus.AddListener(3, bind<&Hearer::OnKept>(hearer.get()));
    bus.AddListener(4, bind<&Hearer::OnNumber>(hearer.get()));
    Damage damage{30};
    const auto hero = make<Hero>();
    bus.RaiseEvent(1, {}, "uid ");
    bus.RaiseEvent(2, {}, EventArg::Record(damage));
    bus.RaiseEvent(3, {}, hero);
    bus.RaiseEvent(4, {}, 7);
    bus.RaiseEvent(4, {}, "seven");   // wrong type: logged, and the handler isn't called
    // An empty argument doesn't reach the handler either, but Unpack logs nothing for it.
    bus.RaiseEvent(4, {});
    EXPECT_EQ(hearer->heard, "uid 30hero7");
    EXPECT_EQ(hearer->kept, hero);
}

TEST(EventDispatcher, CallsOnlyListenersOfTheRaisedEvent) {
    TEventDispatcher bus;
    TEventDispatcherEx actor;
    auto hero = make<Hero>();
    Damage damage{30};
    const auto raiseAll = [&] {
        for (int id : {5, 6}) {
            bus.RaiseEvent(id, 1001, EventArg::Record(damage));
            actor.RaiseEvent(id, hero.get());
        }
        // Empties the list as well, so that each round is compared on its own.
        return std::exchange(hero->calls, {});
    };
    // Nothing is registered for event 5 yet, so this changes nothing, and PreCacheListener adds an
    // event without listeners.
    bus.RemoveListener(5, bind<&Hero::OnDamage>(hero.get()));
    actor.PreCacheListener(5);
    EXPECT_THAT(raiseAll(), ElementsAre());

    bus.AddListener(5, bind<&Hero::OnDamage>(hero.get()));
    actor.AddListener(6, hero.get());
    EXPECT_THAT(raiseAll(), ElementsAre("damage by 1001: 30", "6"));

    // This is a newly bound callback, so removal depends on the same method and object comparing
    // equal.
    bus.RemoveListener(5, bind<&Hero::OnDamage>(hero.get()));
    actor.Clear();
    EXPECT_THAT(raiseAll(), ElementsAre());
}

TEST(EventDispatcher, CanBeDisposedAndChangedByItsListeners) {
    TEventDispatcherEx actor;
    auto a = make<Hero>(), b = make<Hero>();
    // While event 5 is being raised, its first listener drops all events, including the entry in
    // use, and adds enough new ones to make the map grow. The running raise must get through this
    // without calling b, neither for its old registration nor for the new one.
    a->then = [&] {
        actor.Dispose();
        for (int id = 0; id < 100; ++id) actor.AddListener(id, b.get());
    };
    actor.AddListener(5, a.get());
    actor.AddListener(5, b.get());
    actor.RaiseEvent(5, {});
    EXPECT_EQ(b->calls.size(), 0u);
    actor.RaiseEvent(5, {});
    EXPECT_EQ(b->calls.size(), 1u);
}

TEST(EventListener, IsFoundByCallbackAndUserData) {
    auto hero = make<Hero>(), other = make<Hero>();
    using Listener = EventListener<EventHandler>;
    const Listener listener{bind<&Hero::OnDamage>(hero.get()), other};
    std::unordered_set<Listener> set{listener, listener, {listener.callback, hero}, {}};
    // The repeated listener counts once; the one with hero as its user data and the empty one make
    // 3.
    EXPECT_EQ(set.size(), 3u);
    EXPECT_TRUE(set.contains({bind<&Hero::OnDamage>(hero.get()), other}));
    EXPECT_EQ(Listener().HashCode(), 23u);
}
}   // namespace
