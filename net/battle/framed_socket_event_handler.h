#pragma once
#include "net/transport/socket_event_handler.h"

// Reads packages (CombatPackage): 4 bytes with length and id, then a body. The battle server speaks this
// format, and so does the lobby on this device.
class FramedSocketEventHandler : public SocketEventHandler {
public:
    using SocketEventHandler::SocketEventHandler;
    void OnRead(std::string_view bytes) final;
    void OnDatagram(std::string_view bytes) final;

protected:
    // Called for each package. In a stream, packages without a body mean nothing and are skipped; in a
    // datagram, one may be a message with only default values. Exceptions are logged, and reading goes on
    // with the next package.
    virtual void OnPackage(const CombatPackage& package) = 0;
    void Receive(const CombatPackage& package);   // drops it if its message has no receiver

private:
    void Split(std::string_view bytes, std::size_t shortestBody);
    std::string left_;   // the beginning of an incomplete package
};

// Battle messages. Those for the battle map are passed on to it unread.
class CombatSocketEventHandler : public FramedSocketEventHandler {
public:
    using FramedSocketEventHandler::FramedSocketEventHandler;
    static bool IsRtsMsg(int id);
    std::optional<std::string> Pack(const Outgoing& message) override;

protected:
    void OnPackage(const CombatPackage& package) override;
};

// The player's own battle, which can be recorded.
class RecordedSocketEventHandler final : public CombatSocketEventHandler {
public:
    using CombatSocketEventHandler::CombatSocketEventHandler;

private:
    void OnPackage(const CombatPackage& package) override;
};

// For watched battles, whose bytes are delivered on the main thread.
class WatchSocketEventHandler final : public CombatSocketEventHandler {
public:
    using CombatSocketEventHandler::CombatSocketEventHandler;

private:
    bool CanWait() const override { return false; }
};

// Messages from the lobby on this device.
class SimulateLobbySocketEventHandler final : public FramedSocketEventHandler {
public:
    using FramedSocketEventHandler::FramedSocketEventHandler;
    std::optional<std::string> Pack(const Outgoing& message) override;

private:
    void OnPackage(const CombatPackage& package) override { Receive(package); }
    bool CanWait() const override { return false; }
};
