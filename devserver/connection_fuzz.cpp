/*
 * Feeds arbitrary bytes to a new connection on the login port and then to one on the lobby port,
 * which already has ann's role, and lets the shared world work off the consequences.
 */
#include "base/fuzz.h"
#include "base/log.h"
#include "devserver/connection.h"

// What a client sends to the lobby and the login server.
FUZZ(Clients) {
    using DevServer::Connection;
    const LogCapture log;
    static DevServer::World world({});
    static const DevServer::Role role = [] {
        world.accounts.Register("ann", "secret");
        return world.accounts.RoleOf("ann");
    }();
    for (const auto port : {Connection::Port::Login, Connection::Port::Lobby}) {
        Connection client(world, port);
        if (port == Connection::Port::Lobby) client.role = role;
        client.Receive(bytes);
        while (client.Next()) {
        }
        world.Update();
    }
}
