/*
 * Checks the state machine, its controller and a group of machines through a text log in the room.
 * States log their calls and the machine's listener logs the changes, so one string shows both
 * what happened and in which order. The flags of a state decide what it answers, which lets a test
 * refuse a change at a chosen step.
 */
#include "base/state_machine_controller.h"
#include "base/unused/state_machine_group.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {
struct Room : Object {
    std::string log;
};

enum { Idle, Matching, Battle, Unknown };

// Agrees to everything until a test turns a flag off.
struct RoomState : TState<Room> {
    bool interrupt = true, change = true, enter = true, exit = true;
    bool CanInterrupt(int) override { return interrupt; }
    bool TryChange() override { return change; }
    bool OnEnter() override { return Log("+", enter); }
    bool OnExit() override { return Log("-", exit); }
    void OnUpdate() override { Log("u", true); }
    void Dispose() override { Log("x", true); }

    // Entering Battle logs "+2". The room is reached through the context, so a state must have one
    // before it is entered, left, updated or disposed of.
    bool Log(const char* what, bool result) {
        Context()->log += what + std::to_string(Index());
        return result;
    }
};

struct Machine : TFStateMachine<Room> {
    // The machine's context is only a weak reference; this one keeps the room alive.
    Ref<Room> room = make<Room>();
    std::vector<Ref<RoomState>> states;

    Machine() {
        // Comes before AddState, which hands the context on to each state.
        SetContext(room.get());
        for (int index : {Idle, Matching, Battle}) {
            states.push_back(make<RoomState>());
            AddState(index, states.back());
        }
        AddStateChangeListener(bind<&Machine::OnChange>(this));
        room->log.clear();
    }

    void OnChange(int now, int last) { room->log += "(" + std::to_string(now) + std::to_string(last) + ")"; }
};

TEST(StateMachine, ForcedChangesSkipTheStatesChecks) {
    struct Row {
        const char* name;
        int from, to;
        bool RoomState::* refuses;   // in the state that is left or entered
        const char* unforced;
        const char* forced;
    };
    // "-1(21)+2" reads: state 1 left, change from 1 to 2 notified, state 2 entered. Force skips
    // CanInterrupt and TryChange, but a refused exit still stops the change.
    const Row rows[] = {
        {"free", Matching, Battle, nullptr, "-1(21)+2", "-1(21)+2"},
        {"same state", Matching, Matching, nullptr, "", ""},
        {"unknown state", Matching, Unknown, nullptr, "", ""},
        {"not to be interrupted", Matching, Battle, &RoomState::interrupt, "", "-1(21)+2"},
        {"not now", Matching, Battle, &RoomState::change, "", "-1(21)+2"},
        {"exit refused", Matching, Battle, &RoomState::exit, "-1", "-1"},
        {"enter fails, and yet it is the current one", Matching, Battle, &RoomState::enter, "-1(21)+2",
         "-1(21)+2"},
    };
    for (const Row& row : rows)
        for (const bool force : {false, true}) {
            SCOPED_TRACE(row.name);
            auto machine = make<Machine>();
            machine->ChangeState(row.from);
            machine->room->log.clear();
            // Both states get the flag turned off, as each question is put to just one of them.
            // This happens after the first change, which must succeed.
            if (row.refuses)
                for (int index : {row.from, row.to}) machine->states[index].get()->*row.refuses = false;
            const std::string expected = force ? row.forced : row.unforced;
            const bool entered = expected.ends_with("+2");
            // If only OnEnter fails, the call returns false although the new state is current.
            EXPECT_EQ(machine->ChangeState(row.to, force), entered && row.refuses != &RoomState::enter);
            EXPECT_EQ(machine->room->log, expected);
            EXPECT_EQ(machine->CurrentState()->Index(), entered ? row.to : row.from);
            // The first change had no state to leave, so the previous one stays null unless the
            // second change gets through.
            EXPECT_EQ(machine->PrevState(), entered ? machine->states[row.from] : nullptr);
        }
}

TEST(StateMachine, EnteringStateZeroFirstIsNotReported) {
    auto machine = make<Machine>();
    // The notifier's value is 0 from the start, so entering Idle changes nothing: "+0" comes
    // without "(00)". The later return to Idle is reported as "(01)".
    for (int state : {Idle, Matching, Idle}) machine->ChangeState(state);
    EXPECT_EQ(machine->room->log, "+0-0(10)+1-1(01)+0");
}

TEST(StateMachine, ARemovedStateStaysCurrentUntilTheNextChange) {
    auto machine = make<Machine>();
    machine->ChangeState(Matching);
    // Drops the test's own references, so that after the removal the machine's current state is
    // what keeps it alive.
    machine->states.clear();
    machine->RemoveState(Matching);
    EXPECT_FALSE(machine->GetState(Matching));
    // Refused because the number is still taken by the first Battle state.
    EXPECT_FALSE(machine->AddState(Battle, make<RoomState>()));
    machine->OnUpdate();
    EXPECT_TRUE(machine->ChangeState(Battle));
    machine->Dispose();
    // The removed state logs x1 at once, yet is still updated and left. Dispose then reaches only
    // the states still listed, 0 and 2, so x1 isn't repeated.
    EXPECT_EQ(machine->room->log, "(10)+1x1u1-1(21)+2x0x2");
    EXPECT_FALSE(machine->CurrentState());
}

struct RoomController : TFSMController<Room> {
    std::vector<int> changes;
    using TFSMController::ChangeStateTo;
    void OnChange(int index) { changes.push_back(index); }
};

TEST(StateMachineController, WorksWhileEnabledAndReportsSuccess) {
    auto room = make<Room>();
    auto controller = make<RoomController>();
    auto battle = make<RoomState>();
    battle->enter = false;
    controller->Init(room.get());
    controller->AddState(Matching, make<RoomState>());
    controller->AddState(Battle, battle);
    controller->AddStateChangeListener(bind<&RoomController::OnChange>(controller.get()));

    // Init alone doesn't enable the controller, so the change is refused before the machine is
    // asked.
    EXPECT_FALSE(controller->ChangeStateTo(Matching));
    EXPECT_EQ(controller->CurrentState(), -1);
    controller->SetEnable(true);
    EXPECT_TRUE(controller->ChangeStateTo(Matching));
    // Battle's OnEnter returns false, so the call fails and `changes` lacks Battle, but it is the
    // current state.
    EXPECT_FALSE(controller->ChangeStateTo(Battle));
    EXPECT_EQ(controller->CurrentState(), Battle);
    EXPECT_EQ(controller->LastState(), Matching);
    controller->OnUpdate(0);
    controller->SetEnable(false);
    controller->OnUpdate(0);
    // Only one "u2": the second update came while the controller was disabled.
    EXPECT_EQ(room->log, "+1-1+2u2");
    EXPECT_THAT(controller->changes, testing::ElementsAre(Matching));
    controller->Dispose();
    EXPECT_EQ(controller->StateCount(), 0);
}

TEST(StateMachineGroup, HandsItsContextToItsMachines) {
    FSMGroup<Room> group;
    auto room = make<Room>();
    auto state = make<RoomState>();
    auto machine = make<TFStateMachine<Room>>();
    // The machine has no context yet; the state gets the room later, through the group's
    // SetContext, and couldn't log without it.
    machine->AddState(Matching, state);
    EXPECT_TRUE(group.AddFSM(7, machine));
    EXPECT_FALSE(group.AddFSM(7, make<TFStateMachine<Room>>()));
    group.SetContext(room.get());
    EXPECT_FALSE(group.ChangeState(8, Matching));
    EXPECT_TRUE(group.ChangeState(7, Matching));
    group.FixedUpdate();
    EXPECT_EQ(group.CurrentStateIndex(7), Matching);
    EXPECT_EQ(group.PrevStateIndex(7), -1);
    // An unknown machine gives -1, just like a machine without such a state.
    EXPECT_EQ(group.CurrentStateIndex(8), -1);
    group.Dispose();
    EXPECT_EQ(room->log, "+1u1x1");
}
}   // namespace
