#include "base/context.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {
struct Player : Object {
    char name;
    explicit Player(char n) : name(n) {}
};

struct Row : Object {
    std::string calls;
    void OnSet(Player* player) { calls += {'+', player->name}; }
    void OnRemove(Player* player) { calls += {'-', player->name}; }
};

TEST(Context, IsRemovedBeforeTheNextOneIsSet) {
    for (const bool filter : {true, false}) {
        auto row = make<Row>();
        auto a = make<Player>('a'), b = make<Player>('b');
        TContext<Player> player(bind<&Row::OnSet>(row.get()), bind<&Row::OnRemove>(row.get()), filter);
        for (const Ref<Player>& next : {a, a, b, Ref<Player>()}) player.SetContext(next);
        EXPECT_EQ(row->calls, filter ? "+a-a+b-b" : "+a-a+a-a+b-b");
    }
}
}   // namespace
