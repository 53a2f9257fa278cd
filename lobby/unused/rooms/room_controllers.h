#pragma once
#include "lobby/unused/rooms/room.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameRoom {
// What a controller does when an event of its room is raised: a function that receives the room and, if it
// needs them, the event's arguments.
//
//     void OnMaster(Room& room, const RoomMasterArgs& args);
//     constexpr RoomEventHandler master[] = {On<OnMaster>(ROOM_MSG_MASTER_SUBSTITUTION)};
struct RoomEventHandler {
    int event;
    void (*handle)(Room& room, const EventArg& argument);
};

template <class Args> Args RecordOf(void (*)(Room&, Args&));

template <auto Function, class T> constexpr RoomEventHandler On(EventWith<T, Room> event) {
    return {event, [](Room& room, const EventArg& argument) {
                if constexpr (std::is_invocable_v<decltype(Function), Room&>) {
                    Function(room);
                } else {
                    using Args = std::remove_const_t<decltype(RecordOf(Function))>;
                    auto* const args = argument.As<Args>();
                    if (args)
                        Function(room, *args);
                    else
                        LogWrongArgument(typeid(Args));
                }
            }};
}

// Listens to the events of a table while it is enabled.
class RoomBaseController : public ActorController<Room> {
protected:
    explicit RoomBaseController(std::span<const RoomEventHandler> handlers) : handlers_(handlers) {}
    void OnEnable() override;
    void OnDisable() override { listeners_.clear(); }

private:
    struct Listener : Object {
        Listener(Room* room, const RoomEventHandler& handler) : room(room), handler(handler) {}
        void OnEvent(const EventArg& argument);
        const Weak<Room> room;
        const RoomEventHandler& handler;
    };

    const std::span<const RoomEventHandler> handlers_;
    std::vector<Ref<Listener>> listeners_;
};

// One class per table, as a room has only one controller of each class.
template <const auto& handlers, OptimizeType optimize = OptimizeType::None>
struct TableController final : RoomBaseController {
    TableController() : RoomBaseController(handlers) { SetOptimize(optimize); }
};

// The features of rooms. Each has two controllers: one records what the lobby reports, the other passes it on
// to the screens, for most features only once the room has become the current one.
enum class Feature {
    Master,
    LifeTime,
    SumInOut,
    SumInfo,
    InvitePermi,
    Match,
    SelectHero,
    Swapseat,
    RollHero,
    Catch
};

void AddDataControllers(Room& room, std::span<const Feature> features);
void AddViewControllers(Room& room, std::span<const Feature> features);
void AddStateController(Room& room, std::span<const RoomStates> states);   // RoomFSMController
void AddStateViewController(Room& room);                                   // shows the state's screen
void AddRequestController(Room& room);                                     // sends requests to the lobby
}   // namespace GameRoom
