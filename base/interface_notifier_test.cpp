/*
 * Checks that notifiers which call an interface method reach the right method of their listener
 * with the arguments in the right order. A single Listener implements all the interfaces used here
 * and turns each call into a line of text, so that a test compares the whole sequence at once.
 * Listeners are called during the write itself, so the lines are complete when it returns.
 */
#include "base/interface_notifier_kinds.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

class BattleEquip : public Object {
public:
    explicit BattleEquip(int table) : table_(table) {}
    bool Equals(const Ref<BattleEquip>& other) const { return other && other->table_ == table_; }

private:
    int table_;
};

class Summoner : public Object {
public:
    SummonerViewNotifier View{this};
};

enum class Hero_AmbientState : int { Usual, Ambush };

namespace {
struct Listener : Object,
                  IOutlineEvent,
                  IStateEvent,
                  IDataEvent,
                  IActiveEquipEvent,
                  IAmbientStateEvent,
                  ISummonerViewHandler {
    std::vector<std::string> calls;

    // Puts a space before each value. Bools come out as 0 or 1, so Log("state", 3, true, false)
    // gives "state 3 1 0".
    template <class... Values> void Log(const char* what, Values... values) {
        calls.push_back(what);
        ((calls.back() += ' ' + std::to_string(values)), ...);
    }

    void OnOutlineChange(bool hasOutline, bool hadOutline) override {
        Log("outline", hasOutline, hadOutline);
    }

    void OnStateChange(int index, bool isOn, bool wasOn) override { Log("state", index, isOn, wasOn); }
    void OnDataChange(int index, int value, int lastValue) override { Log("data", index, value, lastValue); }

    void OnActiveEquipChange(EquipRef equip, EquipRef lastEquip) override {
        Log("equip", bool(equip), bool(lastEquip));
    }

    void OnAmbientStateChange(Hero_AmbientState state, Hero_AmbientState lastState) override {
        Log("ambient", int(state), int(lastState));
    }

    void OnRefreshSummonerView(Summoner* summoner) override { Log("view", summoner != nullptr); }
};

TEST(InterfaceNotifier, CallsTheMatchingListenerMethod) {
    auto l = make<Listener>();
    const auto take = [&] { return std::exchange(l->calls, {}); };

    StateNotifier state(false, 3);
    state.AddListener(l.get());
    // Writing false changes nothing, so the first line comes from AddListener.
    for (bool on : {false, true}) state.SetValue(on);
    EXPECT_THAT(take(), ElementsAre("state 3 0 0", "state 3 1 0"));

    DataNotifier data(0, 7);
    data.AddListener(l.get());
    for (int value : {0, 5, 5, 6}) data.SetValue(value);
    EXPECT_THAT(take(), ElementsAre("data 7 0 0", "data 7 5 0", "data 7 6 5"));

    ActiveEquipNotifier equip;   // compares by Equals
    equip.AddListener(l.get());
    // The first null and the second equipment equal the current value and make no call.
    for (const EquipRef& value : {EquipRef(), make<BattleEquip>(1), make<BattleEquip>(1), EquipRef()})
        equip.SetValue(value);
    EXPECT_THAT(take(), ElementsAre("equip 0 0", "equip 1 0", "equip 0 1"));

    AmbientStateNotifier ambient;   // the only one that doesn't call a new listener at once
    ambient.AddListener(l.get());
    ambient.SetValue(Hero_AmbientState::Ambush);
    EXPECT_THAT(take(), ElementsAre("ambient 1 0"));

    OutLineNotifier outline(true);
    outline.AddListener(l.get());
    // Removes the listener too, so the next write is a change that nobody hears.
    outline.Clear();
    EXPECT_FALSE(outline.Value());
    outline.SetValue(true);
    EXPECT_THAT(take(), ElementsAre("outline 1 1"));
    EXPECT_THROW(outline.AddListener({}), NullReference);
}

TEST(InterfaceNotifier, SkipsDestroyedListeners) {
    StateNotifier state;
    auto last = make<Listener>();
    // The temporary reference is the only one, so this listener is gone before the next statement.
    state.AddListener(make<Listener>().get());
    state.AddListener(last.get());
    state.SetValue(true);
    EXPECT_EQ(last->calls.size(), 2u);
}

TEST(SummonerViewNotifier, NotifiesUntilDisposed) {
    auto l = make<Listener>();
    auto summoner = make<Summoner>();
    summoner->View.AddListener(l.get());
    summoner->View.Notify();
    summoner->View.Dispose();
    // Adds no line: the two are from adding the listener and from the first Notify.
    summoner->View.Notify();
    EXPECT_THAT(l->calls, ElementsAre("view 1", "view 1"));
}
}   // namespace
