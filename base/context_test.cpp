/*
 * Records the calls of both steps as text, "+a" for set and "-a" for removed, with and without the
 * filter.
 */
#include "base/context.h"
#include "base/test_listener.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {
struct Player : Object {
    char name;
    explicit Player(char n) : name(n) {}
};

TEST(Context, IsRemovedBeforeTheNextOneIsSet) {
    for (const bool filter : {true, false}) {
        std::string calls;
        const TestListener onSet = [&](Player* player) { calls += {'+', player->name}; };
        const TestListener onRemove = [&](Player* player) { calls += {'-', player->name}; };
        auto a = make<Player>('a'), b = make<Player>('b');
        TContext<Player> player(onSet, onRemove, filter);
        // The second a does nothing with the filter and gives "-a+a" without it. The empty
        // reference at the end only removes b.
        for (const Ref<Player>& next : {a, a, b, Ref<Player>()}) player.SetContext(next);
        EXPECT_EQ(calls, filter ? "+a-a+b-b" : "+a-a+a-a+b-b");
    }
}
}   // namespace
