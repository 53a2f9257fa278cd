/*
 * Builds the controllers that connect a room's events to the screens. A table lists events with
 * their handlers, and OnEnable adds one listener per row. The feature tables raise a room's
 * ROOM_MSG event again as a ROOM_VM event for the screens, while the state tables open the panel
 * that belongs to a state. AddViewControllers chooses tables by feature and AddStateViewController
 * by room type, so the type must be set before the latter is called.
 */
#include "lobby/unused/rooms/room_controllers.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/rooms/events.h"
#include "lobby/unused/rooms/events.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameRoom {
void RoomBaseController::OnEnable() {
    const Ref<Room> room = Context();
    for (const RoomEventHandler& handler : handlers_) {
        // listeners_ owns the listeners, and OnDisable lets go of them by clearing it. Each keeps
        // a reference to its row, which stays valid because the tables are static.
        listeners_.push_back(make<Listener>(room.get(), handler));
        room->AddEventListener(handler.event, bind<&Listener::OnEvent>(listeners_.back().get()));
    }
}

void RoomBaseController::Listener::OnEvent(const EventArg& argument) {
    const Ref<Listener> self = this;   // the room may be disposed of meanwhile
    // A room that is already gone yields null here, and the event is dropped.
    const Ref<Room> heldRoom = room.get();
    if (heldRoom) handler.handle(*heldRoom, argument);
}

namespace {
namespace Event = GameRoomEventDefine;

// ---- Passing events on to the screens

template <auto event, class Args> void PassOn(Room&, const Args& args) { Raise(event, args); }
template <auto event> void Tell(Room&) { Raise(event); }

// PASSES(ENTER, RoomEnterArgs) turns ROOM_MSG_ENTER into ROOM_VM_ENTER with the same arguments.
// Both names must end alike, which is why the life time row is written out in full.
#define PASSES(what, Args) On<PassOn<Event::ROOM_VM_##what, Args>>(Event::ROOM_MSG_##what)
#define TELLS(what) On<Tell<Event::ROOM_VM_##what>>(Event::ROOM_MSG_##what)
constexpr RoomEventHandler
    masterView[] = {PASSES(MASTER_SUBSTITUTION, RoomMasterArgs), PASSES(MASTER_ENTER, RoomMasterArgs)},
    lifeTimeView[] = {On<PassOn<Event::ROOM_VM_STATE_LIFE_TIME, RoomLifeTimeArgs>>(
        Event::ROOM_MSG_SET_STATE_LIFE_TIME)},
    sumInOutView[] = {PASSES(ENTER, RoomEnterArgs), PASSES(EXIT_OTHERS, RoomExitArgs),
                      PASSES(KICKOUT_OTHERS, RoomKickArgs)},
    sumInfoView[] = {PASSES(SUMMONERINFO_UPDATE, RoomSummonerInfoArgs)},
    invitePermiView[] = {PASSES(INVITE_PERMISSIONS_RESP, RoomInvitePermissionsArgs),
                         PASSES(INVITE_PERMISSIONS_PUSH, RoomInvitePermissionsArgs)},
    matchView[] = {TELLS(START_MATCH), TELLS(CANCEL_MATCH), PASSES(CONFIRM_MATCH, RoomConfirmMatchArgs)},
    selectHeroView[] = {TELLS(ENTER_SELECT_HERO), PASSES(CONFIRM_HERO, RoomConfirmHeroArgs)},
    swapseatView[] = {PASSES(LOCK_SEAT_RESP, RoomLockSeatArgs), PASSES(SWAP_POS_REQ, RoomSwapReqArgs),
                      PASSES(SWAP_POS_RESP, RoomSwapRespArgs), PASSES(SWAP_POS_FAIL, RoomSwapFailArgs),
                      PASSES(SWITCH_POS, RoomSwitchPosArgs)},
    rollHeroView[] = {PASSES(ROLL_HERO, RoomRollHeroArgs)},
    catchView[] = {PASSES(START_READY, RoomStartReadyArgs), TELLS(REMIND_READY)};
#undef PASSES
#undef TELLS

using Make = Ref<ActorController<Room>> (*)();

template <const auto& handlers, OptimizeType optimize> Ref<ActorController<Room>> New() {
    return make<TableController<handlers, optimize>>();
}

template <const auto& handlers> constexpr Make whileShown = New<handlers, OptimizeType::Visible>;
// The order must follow Feature, whose value is the index: Match is 5 and takes the sixth entry,
// matchView. Only the roll hero controller doesn't depend on the room being shown.
constexpr Make views[] = {
    whileShown<masterView>,     whileShown<lifeTimeView>,    whileShown<sumInOutView>,
    whileShown<sumInfoView>,    whileShown<invitePermiView>, whileShown<matchView>,
    whileShown<selectHeroView>, whileShown<swapseatView>,    New<rollHeroView, OptimizeType::None>,
    whileShown<catchView>};

// ---- The screen of each state

void ShowPanel(Room& room, const char* panel) {
    room.PanelList.insert(panel);
    GameUI::UIHelper::ShowPanel(panel);
    // The old panel is hidden once the new one is up, but showing the same panel again must not
    // hide it. Going from LobbyMatchRoomPanel to LobbyConfirmMatchPanel hides the former and
    // leaves the latter in mainPanel.
    const std::string last = std::exchange(room.mainPanel, panel);
    if (!last.empty() && last != panel) GameUI::UIHelper::HidePanel(last);
}

bool IsMatched(const Room& room) {
    const RoomType type = room.RoomInfo->Type;
    return type == RoomType::Match5V5 || type == RoomType::MatchAI5V5 || type == RoomType::MatchSingle;
}

void OnTeaming(Room& room, const RoomFSMArgs& args) {
    // Leaving a state hides nothing: its panel stays until another state opens one. The tables
    // have no row for Matching, so LobbyMatchRoomPanel remains up meanwhile.
    if (args.action != FSMAction::Enter) return;
    ShowPanel(room, IsMatched(room) ? "LobbyMatchRoomPanel" : "LobbyCustomRoomPanel");
}

void OnConfirmMatch(Room& room, const RoomFSMArgs& args) {
    if (args.action != FSMAction::Enter) return;
    ShowPanel(room, "LobbyConfirmMatchPanel");
}

void OnSelectHero(Room& room, const RoomFSMArgs& args) {
    if (args.action != FSMAction::Enter) return;
    ShowPanel(room, "LobbySelectHeroPanel");
}

// Custom rooms have no match to accept, so their table lacks the confirm row.
constexpr RoomEventHandler customStates[] = {On<OnTeaming>(Event::ROOM_FSM_VIEW_STATE_TEAMING),
                                             On<OnSelectHero>(Event::ROOM_FSM_VIEW_STATE_SELECTHERO_SELECT)},
                           matchStates[] = {On<OnTeaming>(Event::ROOM_FSM_VIEW_STATE_TEAMING),
                                            On<OnConfirmMatch>(Event::ROOM_FSM_VIEW_STATE_CONFIRM_MATCH),
                                            On<OnSelectHero>(Event::ROOM_FSM_VIEW_STATE_SELECTHERO_SELECT)};
}   // namespace

void AddViewControllers(Room& room, std::span<const Feature> features) {
    for (const Feature feature : features) room.AddController(views[int(feature)]());
}

// Ranked rooms, rooms with bans, and training have no screens here.
void AddStateViewController(Room& room) {
    const RoomType type = room.RoomInfo->Type;
    if (IsMatched(room)) room.AddController(whileShown<matchStates>());
    // With None, EnableView doesn't switch this controller: it follows the state even before the
    // room is current, unlike the one for matches.
    if (type == RoomType::Custom5V5 || type == RoomType::CustomSingle)
        room.AddController(New<customStates, OptimizeType::None>());
}
}   // namespace GameRoom
