/*
 * Tests when notifiers call their listeners, with which values, and what a listener may do to the
 * notifier during a call. The first tests write values and look at the recorded pairs. Later ones
 * use Table, whose listeners append their name and the value to one string, so that the string
 * shows the order of calls while A's first call removes, adds, destroys or writes. Listeners are
 * held by references in the tests, since a notifier doesn't keep them alive.
 */
#include "base/notifier.h"
#include "base/subscriptions.h"
#include "base/text.h"
#include <cmath>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;
using testing::Pair;

namespace {
template <class T> struct Log : Object {
    std::vector<std::pair<T, T>> calls;
    void On(T current, T last) { calls.emplace_back(current, last); }
};

template <class T> struct Write {
    const char* name;
    T start, next;
    bool notifies;
};

template <class T> void check(std::initializer_list<Write<T>> table) {
    for (const auto& row : table) {
        SCOPED_TRACE(row.name);
        TSimpleNotifier<T> n(row.start);
        auto log = make<Log<T>>();
        n.AddListener(bind<&Log<T>::On>(log.get()));
        n.SetValue(row.next);
        // Adding the listener makes one call already, so a write that notifies brings the count to
        // 2.
        EXPECT_EQ(log->calls.size(), row.notifies ? 2u : 1u);
    }
}

struct Rune : Object {
    int id;
    explicit Rune(int i) : id(i) {}
    bool Equals(const Ref<Rune>& o) const { return o && o->id == id; }
};

enum class State { Login = 0, Lobby = 3 };

TEST(Notifier, NotifiesOnlyWhenTheValueChanges) {
    const float nan = std::numeric_limits<float>::quiet_NaN();
    check<int>({{"same", 5, 5, false}, {"other", 5, 7, true}});
    check<State>({{"same", State::Lobby, State::Lobby, false}, {"other", State::Lobby, State::Login, true}});
    // NaN counts as equal to itself here, though == says otherwise; without that, each write of
    // NaN would notify. The smallest possible step is a change, so there is no tolerance.
    check<float>({{"nan", nan, nan, false},
                  {"zeros", 0.f, -0.f, false},
                  {"next", 0.1f, std::nextafter(0.1f, 1.f), true}});
    check<MaybeText>({{"equal", "ab", "ab", false},
                      {"case", "ab", "aB", true},
                      {"empty over none", MaybeText{}, "", true},
                      {"none", MaybeText{}, MaybeText{}, false}});
    auto a = make<Rune>(1);
    check<Ref<Rune>>({{"none", nullptr, nullptr, false},
                      {"first", nullptr, a, true},
                      {"gone", a, nullptr, true},
                      {"twin", a, make<Rune>(1), false},
                      {"other", a, make<Rune>(2), true}});
}

TEST(Notifier, CallsWithCurrentAndLast) {
    TSimpleNotifier<int> n(5);
    auto log = make<Log<int>>();
    n.AddListener(bind<&Log<int>::On>(log.get()));
    // The first pair comes from adding the listener. Writing the first 5 and the second 7 changes
    // nothing.
    for (int v : {5, 7, 7, 5}) n.SetValue(v);
    EXPECT_THAT(log->calls, ElementsAre(Pair(5, 0), Pair(7, 5), Pair(5, 7)));
    n.Clear();
    n.SetValue(0);
    EXPECT_EQ(log->calls.size(), 3u);
}

// Three listeners of one value. The first call of A also calls `first`.
struct Table {
    std::unique_ptr<TSimpleNotifier<int>> value = std::make_unique<TSimpleNotifier<int>>();
    std::string calls;
    std::function<void()> first;

    struct Listener : Object {
        Listener(Table& t, char n) : table(t), name(n) {}

        void On(int now, int) {
            table.calls += name;
            table.calls += std::to_string(now);
            table.calls += ' ';
            // The exchange empties `first` before the action runs, so a nested call of A doesn't
            // repeat it and the action may set a new one. It comes last because the action may
            // destroy this listener.
            if (name == 'A' && table.first) std::exchange(table.first, nullptr)();
        }

        Table& table;
        char name;
    };

    std::map<char, Ref<Listener>> listeners;
    // Binds anew on each call; the result equals the callback added before, so RemoveListener
    // finds it.
    Callback<void(int, int)> operator[](char name) { return bind<&Listener::On>(listeners.at(name).get()); }

    void Add(char name) {
        listeners[name] = make<Listener>(*this, name);
        value->AddListener((*this)[name]);
    }
};

TEST(Notifier, ToleratesChangesByItsListeners) {
    struct Row {
        const char* name;
        std::function<void(Table&)> first;
        const char* calls;   // expected for a write of 1, then a write of 9
        const char* after;
    };
    const Row rows[] = {
        {"nothing", [](Table&) {}, "A1 B1 C1 ", "A9 B9 C9 "},
        {"A removes itself", [](Table& t) { t.value->RemoveListener(t['A']); }, "A1 B1 C1 ", "B9 C9 "},
        {"A removes B", [](Table& t) { t.value->RemoveListener(t['B']); }, "A1 C1 ", "A9 C9 "},
        {"A dies", [](Table& t) { t.listeners.erase('A'); }, "A1 B1 C1 ", "B9 C9 "},
        {"B dies", [](Table& t) { t.listeners.erase('B'); }, "A1 C1 ", "A9 C9 "},
        {"a fourth joins at the end", [](Table& t) { t.Add('D'); }, "A1 D1 B1 C1 D1 ", "A9 B9 C9 D9 "},
        {"twenty join",
         [](Table& t) {
             // Adds D to W. Clearing drops A1 and the calls made on adding, so what remains is the
             // round going on from B into the new slots.
             for (char name = 'D'; name < 'X'; ++name) t.Add(name);
             t.calls.clear();
         },
         "B1 C1 D1 E1 F1 G1 H1 I1 J1 K1 L1 M1 N1 O1 P1 Q1 R1 S1 T1 U1 V1 W1 ",
         "A9 B9 C9 D9 E9 F9 G9 H9 I9 J9 K9 L9 M9 N9 O9 P9 Q9 R9 S9 T9 U9 V9 W9 "},
        {"a new one takes the slot of B, a dead one",
         [](Table& t) {
             // The first D1 comes from adding it, the second from the round reaching the old slot
             // of B.
             t.listeners.erase('B');
             t.Add('D');
         },
         "A1 D1 D1 C1 ", "A9 D9 C9 "},
        {"a new one takes the slot of A, which has passed",
         [](Table& t) {
             // The round is past this slot, so D gets only the call for being added; the next
             // write starts with it.
             t.value->RemoveListener(t['A']);
             t.Add('D');
         },
         "A1 D1 B1 C1 ", "D9 B9 C9 "},
        {"all are removed", [](Table& t) { t.value->RemoveAllListener(); }, "A1 ", ""},
        {"A writes again", [](Table& t) { t.value->SetValue(2); }, "A1 A2 B2 C2 B2 C2 ", "A9 B9 C9 "},
        {"A writes again and removes B",
         [](Table& t) {
             // The inner round finishes with A2 B2 C2 first. The outer one then goes on after A
             // with the new value 2, and without B.
             t.value->SetValue(2);
             t.value->RemoveListener(t['B']);
         },
         "A1 A2 B2 C2 C2 ", "A9 C9 "},
        {"B is there twice", [](Table& t) { t.value->AddListener(t['B']); }, "A1 B1 B1 C1 B1 ",
         "A9 B9 C9 B9 "},
        {"the notifier goes", [](Table& t) { t.value = nullptr; }, "A1 ", nullptr},
        {"the notifier goes in a write within the write",
         [](Table& t) {
             // Both rounds must end here, as the list they run over is gone.
             t.first = [&] { t.value = nullptr; };
             t.value->SetValue(2);
         },
         "A1 A2 ", nullptr},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        Table table;
        for (char name : {'A', 'B', 'C'}) table.Add(name);
        table.calls.clear();
        // Set only now, because the call made on adding A would have used it up.
        table.first = [&] { row.first(table); };
        table.value->SetValue(1);
        EXPECT_EQ(table.calls, row.calls);
        if (!row.after) continue;
        table.calls.clear();
        table.value->SetValue(9);
        EXPECT_EQ(table.calls, row.after);
    }
}

TEST(Notifier, AListenersExceptionReachesTheWriter) {
    Table table;
    for (char name : {'A', 'B'}) table.Add(name);
    table.calls.clear();
    table.first = [] { throw std::runtime_error("A"); };
    EXPECT_THROW(table.value->SetValue(1), std::runtime_error);
    // The throw kept B from being called with 1; this write must run a full round again.
    table.value->SetValue(2);
    EXPECT_EQ(table.calls, "A1 A2 B2 ");

    TSimpleNotifier<int> n(1);
    EXPECT_THROW(n.AddListener({}), NullReference);
}

TEST(StructValueNotifier, NotifiesAllOnEveryWriteAndNewListener) {
    struct Countdown {
        int time = 0;
    };
    struct View : Object {
        std::vector<int> times;
        void On(const Countdown& now) { times.push_back(now.time); }
    };
    StructValueNotifier<Countdown> n;
    auto a = make<View>(), b = make<View>();
    n.AddListener(bind<&View::On>(a.get()));
    n.SetValue({5});
    n.SetValue({5});
    n.AddListener(bind<&View::On>(b.get()));
    n.Clear();
    // For a: 0 on being added, one 5 for each of the two equal writes, and one when b joins. Clear
    // adds nothing.
    EXPECT_THAT(a->times, ElementsAre(0, 5, 5, 5));
    EXPECT_THAT(b->times, ElementsAre(5));
    n.SetValue({1});
    EXPECT_EQ(b->times.size(), 2u);
}
}   // namespace
