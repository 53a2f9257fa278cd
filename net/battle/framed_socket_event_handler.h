#pragma once
#include "net/transport/socket_event_handler.h"

// Reads packages of 4 bytes of length and id and a body (CombatPackage), which the battle server speaks, and
// the lobby on this device.
class FramedSocketEventHandler : public SocketEventHandler {
public:
    using SocketEventHandler::SocketEventHandler;
    void OnRead(std::string_view bytes) final;
    void OnDatagram(std::string_view bytes) final;

protected:
    // A package. In a stream one without a body says nothing, and is passed over; by itself it may be a
    // message of which all is as usual. What this throws is logged, and the next one follows.
    virtual void OnPackage(int id, std::string_view package) = 0;
    void Receive(int id, const GameMsg::Receiver& receiver, std::string_view body);

private:
    void Split(std::string_view bytes, std::size_t shortest);
    std::string left_;   // the beginning of a package
};

// Battle messages. Those for the battle map go there as they are.
class CombatSocketEventHandler : public FramedSocketEventHandler {
public:
    using FramedSocketEventHandler::FramedSocketEventHandler;
    static bool IsRtsMsg(int id);
    std::optional<std::string> Pack(const Outgoing& message) override;

protected:
    void OnPackage(int id, std::string_view package) override;
};

// The player's own battle, which may be recorded.
class RecordedSocketEventHandler final : public CombatSocketEventHandler {
public:
    using CombatSocketEventHandler::CombatSocketEventHandler;

private:
    void OnPackage(int id, std::string_view package) override;
};

// Battles that are watched: the main thread itself brings the bytes.
class WatchSocketEventHandler final : public CombatSocketEventHandler {
public:
    using CombatSocketEventHandler::CombatSocketEventHandler;

private:
    bool CanWait() const override { return false; }
};

// The lobby's messages, from the lobby on this device.
class SimulateLobbySocketEventHandler final : public FramedSocketEventHandler {
public:
    using FramedSocketEventHandler::FramedSocketEventHandler;
    std::optional<std::string> Pack(const Outgoing& message) override;

private:
    void OnPackage(int id, std::string_view package) override;
    bool CanWait() const override { return false; }
};
