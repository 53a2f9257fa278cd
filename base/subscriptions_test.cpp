/*
 * Checks that listeners added through a Subscriptions member end with its Clear or with the object
 * that holds it, and that weak references to a dying object end up empty. The tests change level
 * or a local pause notifier and compare a panel's call count with what they expect. The level is
 * shared and keeps its value between tests, so they raise it from its current value.
 */
#include "base/interface_notifier_kinds.h"
#include "base/subscriptions.h"
#include <gtest/gtest.h>

namespace {
TSimpleNotifier<int> level;

struct Panel : Object, IPauseEvent {
    Subscriptions listening;
    int calls = 0;
    void OnLevel() { ++calls; }
    void OnLevelToo() { ++calls; }   // the same code, but a different method
    void OnPauseChange(bool, bool) override { ++calls; }
};

struct RoomPanel : Panel {
    // This body runs before Panel's members are destroyed, so listening still exists when the
    // level changes here.
    ~RoomPanel() override {
        const int before = calls;
        level.SetValue(level.Value() + 1);
        EXPECT_EQ(calls, before) << "called in its own destructor";
    }
};

TEST(Subscriptions, CanBeClearedAndReused) {
    PauseNotifier pause;
    auto panel = make<Panel>(), other = make<Panel>();
    // Bound without listening, so clearing the panel's subscriptions must leave this listener in
    // place.
    level.AddListener(bind<&Panel::OnLevel>(other.get()));
    for (int shown = 0; shown < 2; ++shown) {
        level.AddListener(panel->listening.bind<&Panel::OnLevel>(panel.get()));
        pause.AddListener(panel->listening.listener(panel.get()));
        panel->calls = other->calls = 0;
        level.SetValue(level.Value() + 1);
        pause.SetValue(!pause.Value());
        // One call comes from level and one from pause.
        EXPECT_EQ(panel->calls, 2);

        panel->listening.Clear();
        level.SetValue(level.Value() + 1);
        pause.SetValue(!pause.Value());
        EXPECT_EQ(panel->calls, 2);
        EXPECT_EQ(other->calls, 2);
    }
}

TEST(Subscriptions, AnEqualCallbackRemovesASingleListener) {
    PauseNotifier pause;
    auto panel = make<Panel>();
    level.AddListener(panel->listening.bind<&Panel::OnLevel>(panel.get()));
    pause.AddListener(panel->listening.listener(panel.get()));
    level.RemoveListener(bind<&Panel::OnLevelToo>(panel.get()));
    panel->calls = 0;
    level.SetValue(level.Value() + 1);
    EXPECT_EQ(panel->calls, 1);
    // An equal callback is enough to remove the listener, though the original was made through
    // listening.
    level.RemoveListener(bind<&Panel::OnLevel>(panel.get()));
    pause.RemoveListener(panel.get());
    level.SetValue(level.Value() + 1);
    pause.SetValue(true);
    EXPECT_EQ(panel->calls, 1);
}

TEST(Subscriptions, ListenersArentCalledDuringDestruction) {
    auto panel = make<RoomPanel>();
    level.AddListener(panel->listening.bind<&Panel::OnLevel>(panel.get()));
    level.AddListener(bind<&Panel::OnLevel>(panel.get()));
    // Drops the test's only reference, so the check in ~RoomPanel runs here, before the level
    // changes again.
    panel = nullptr;
    level.SetValue(level.Value() + 1);
}

// Weak references taken in the object's own destructor, or by a constructor that throws, are empty
// afterwards.
TEST(WeakReferences, TakenDuringDestructionAreNull) {
    struct Brief : Object {
        Weak<Brief>& known;

        Brief(Weak<Brief>& known, bool fails) : known(known) {
            if (!fails) return;
            known = this;
            throw std::runtime_error("no");
        }

        ~Brief() override { known = this; }
    };
    Weak<Brief> known;
    // The temporary dies at the end of this statement, so its destructor has stored the weak
    // reference before known is read.
    make<Brief>(known, false);
    EXPECT_EQ(known.get(), nullptr);
    EXPECT_THROW(make<Brief>(known, true), std::runtime_error);
    EXPECT_EQ(known.get(), nullptr);
}
}   // namespace
