/*
 * Keeps a room's state and decides which state may follow which. Events named ROOM_FSM_STATE reach
 * RoomFSMController, which stamps the start time and requests the change. The states share one
 * class, RoomBaseState, and differ by their row in a table. Entering a state writes it to RoomInfo
 * and then raises the row's view event, which also marks leaving. Listening begins in OnEnable and
 * ends in OnDisable.
 */
#include "base/game_time.h"
#include "base/state_machine_controller.h"
#include "base/subscriptions.h"
#include "lobby/unused/rooms/events.h"
#include "lobby/unused/rooms/room_controllers.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameRoom {
namespace {
using enum RoomStates;
namespace Event = GameRoomEventDefine;

// By RoomStates.
constexpr struct {
    EventWith<RoomFSMArgs, Room> viewEvent;   // raised when the state is entered or left; 0: none
    // A state with a single follower names it twice, as SelectHeroReady does with EnterBS: a slot
    // left empty would be 0, which is Idle, and would allow that too.
    std::array<RoomStates, 2> next;           // the states that may follow, if `allowsAny` is false
    bool allowsAny;
    int faultCode;   // if another state is requested; 0: only logged
} rows[] = {
    {Event::ROOM_FSM_VIEW_STATE_IDLE, {}, true, 0},
    {Event::ROOM_FSM_VIEW_STATE_TEAMING, {Matching, SelectHeroSelect}, false, 5001},
    {Event::ROOM_FSM_VIEW_STATE_MATCHING, {Teaming, ConfirmMatch}, false, 5000},
    {Event::ROOM_FSM_VIEW_STATE_CONFIRM_MATCH, {Teaming, SelectHeroSelect}, false, 5002},
    {Event::ROOM_FSM_VIEW_STATE_SELECTHERO_SELECT, {Teaming, SelectHeroReady}, false, 0},
    {Event::ROOM_FSM_VIEW_STATE_SELECTHERO_READY, {EnterBS, EnterBS}, false, 0},
    {{}, {}, true, 0},
    {{}, {}, true, 0},
};

class RoomBaseState final : public TState<Room> {
    bool CanInterrupt(int target) override {
        const auto& row = rows[Index()];
        // From Teaming, Matching is in the row and passes. ConfirmMatch isn't, so it is refused
        // and reported with code 5001.
        if (row.allowsAny || std::ranges::count(row.next, RoomStates(target))) return true;
        const char* const current = NameOf(Context()->RoomInfo->State);
        // NameOf indexes an array, so target must be a value of RoomStates.
        const char* const next = NameOf(RoomStates(target));
        if (row.faultCode)
            GameLogging::Fatal(row.faultCode, "A room can't change from state {0} to {1}", current, next);
        else
            GameLogging::Error("A room can't change from state {0} to {1}", current, next);
        return false;
    }

    bool TryChange() override { return true; }

    bool OnEnter() override {
        // Written before the view event, so that its listeners already read the new state.
        Context()->RoomInfo->State = RoomStates(Index());
        Tell(FSMAction::Enter);
        return true;
    }

    bool OnExit() override {
        // Idle announces its entry but not its exit.
        if (Index() != int(Idle)) Tell(FSMAction::Exit);
        return true;
    }

    void Tell(FSMAction action) {
        // EnterBS and Invalid have no view event, so entering or leaving them changes the room
        // silently.
        if (const EventWith<RoomFSMArgs, Room> event = rows[Index()].viewEvent)
            Context()->RaiseEvent(event, RoomFSMArgs{action});
    }
};

class RoomFSMController final : public TFSMController<Room> {
    using This = RoomFSMController;

public:
    void OnEnable() override {
        // This event carries its state as an argument; those below stand for one fixed state each.
        Listen<&This::OnUpdateState>(Event::ROOM_FSM_STATE_UPDATE);
        Listen<&This::To<Idle>>(Event::ROOM_FSM_STATE_IDLE);
        Listen<&This::To<Teaming>>(Event::ROOM_FSM_STATE_TEAMING);
        Listen<&This::To<Matching>>(Event::ROOM_FSM_STATE_MATCHING);
        Listen<&This::To<ConfirmMatch>>(Event::ROOM_FSM_STATE_CONFIRM_MATCH);
        Listen<&This::To<SelectHeroSelect>>(Event::ROOM_FSM_STATE_SELECTHERO_SELECT);
        Listen<&This::To<SelectHeroReady>>(Event::ROOM_FSM_STATE_SELECTHERO_READY);
        Listen<&This::To<EnterBS>>(Event::ROOM_FSM_STATE_ENTERBS);
    }

    void OnDisable() override { listening_.Clear(); }

private:
    template <auto Method, class T, class Bus> void Listen(EventWith<T, Bus> event) {
        // The binding belongs to listening_, so clearing that in OnDisable ends the subscription.
        // Listening directly would leave calls to a disabled controller.
        Context()->AddEventListener(event, listening_.bind<Method>(this));
    }

    void ChangeState(RoomStates state, bool force) {
        // Stamped before the change, so that LeftTime starts from the full length when the view
        // event is raised.
        Context()->RoomInfo->StateStartTime = Clocks::Client().Now();
        ChangeStateTo(int(state), force);
    }

    // Of these requests, just Idle is forced, so that a room can be reset; the others leave force
    // off.
    template <RoomStates state> void To() { ChangeState(state, state == Idle); }
    void OnUpdateState(const RoomStatesArgs& args) { ChangeState(args.state, true); }
    Subscriptions listening_;
};
}   // namespace

void AddStateController(Room& room, std::span<const RoomStates> states) {
    const Ref<RoomFSMController> controller = make<RoomFSMController>();
    // If the room doesn't accept the controller, no states are made for it.
    if (!room.AddController(controller)) return;
    // The number given here must be the RoomStates value, because RoomBaseState finds its row by
    // Index().
    for (const RoomStates state : states) controller->AddState(int(state), make<RoomBaseState>());
}
}   // namespace GameRoom
