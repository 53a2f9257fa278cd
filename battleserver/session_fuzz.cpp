/*
 * Plays one client whose bytes are arbitrary: after a proper login to a battle against the
 * computer, the input reaches the session in pieces, with a step after each, so that whatever was
 * accepted also takes effect.
 */
#include "base/fuzz.h"
#include "base/log.h"
#include "battleserver/session.h"
#include "battleserver/test_battle.h"

// What players' clients send to a battle.
FUZZ(BattleClients) {
    using Combat::Session;
    const LogCapture log;
    static const WalkMap map(TestBattle::MapText("SingleWay1v1"));
    Session::Setup setup;
    setup.players = {{.uid = "7", .name = "Ann", .hero = 1007, .camp = 1},
                     {.uid = "8", .hero = 1002, .camp = 0, .isComputer = true}};
    setup.tokens = {"t"};
    Session session(TestBattle::Content(), map, setup);
    Session::Client client;
    session.Add(client);
    // Sends the token and that everything is loaded, then the input.
    using namespace std::literals;
    session.Receive(client, "\x0c\0\x24\x4e\x08\1\x12\1\x37\x1a\1t"sv);
    session.Receive(client, "\6\0\x2a\x4e\x10\6\6\0\x2a\x4e\x10\7"sv);
    session.Step();
    session.Step();
    while (!bytes.empty()) {
        // The first byte gives the piece's length and belongs to it: 9 takes 9 bytes. Small values
        // take 4, so the loop makes progress.
        const std::size_t length =
            std::min<std::size_t>(bytes.size(), std::max(std::uint8_t(bytes[0]), std::uint8_t(4)));
        session.Receive(client, bytes.substr(0, length));
        bytes.remove_prefix(length);
        session.Step();
    }
    session.Remove(client);
}
