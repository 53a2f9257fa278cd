#pragma once
#include "protocol/message.h"
#include <concepts>

namespace GameMsg {

template <class> constexpr int NoSingleId() {
    static_assert(false, "This message has no id, or several: pass the one you mean.");
    return 0;
}

// The id under which the client sends a class of messages, and the one under which it receives them. The
// schema files set them, for each class that has exactly one.
template <class M> constexpr int sentId = NoSingleId<M>();
template <class M> constexpr int receivedId = NoSingleId<M>();

// Classes that are derived from a message to fill in some of its fields are sent as that message.
template <class M> std::type_identity<M> OwnerOf(const FieldTable& (M::*)() const);
template <class M> using MessageClass = typename decltype(OwnerOf(&M::Fields))::type;
template <class M>
    requires(!std::same_as<M, MessageClass<M>>)
constexpr int sentId<M> = sentId<MessageClass<M>>;

// A message to the client, with its id. Functions that send take it, so that a call names only the message:
//
//     void Push(World& world, Role to, const LobbyPush& push);
//
//     Push(world, role, change);
//     Push(world, role, {ELobbyMsgProto::PushRoomJoinVoice, voice});   // has several ids
template <class Base> struct MessageToClient {
    MessageToClient(int id, const Base& message) : id(id), message(message) {}
    template <std::derived_from<Base> M>
    MessageToClient(const M& message) : MessageToClient(receivedId<M>, message) {}

    int id;
    const Base& message;
};

using LobbyPush = MessageToClient<JsonMessage>;
using BattlePush = MessageToClient<WireMessage>;
}   // namespace GameMsg
