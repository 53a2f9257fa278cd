/*
 * Checks which role a pool hands out and when it disposes of one, while two owners take and return
 * roles. The actors count their resets and disposals, so a test can tell a role that became idle
 * from one that ended. The fixture resets the singletons after each test, so that the next one
 * starts with a new pool.
 */
#include "base/log.h"
#include "base/reuse_proxy.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

struct Actor : Object {
    std::string key;
    bool shared = false;
    int resets = 0, disposals = 0;
    std::function<void()> atEnd;
    bool Ishared() const { return shared; }
    void Reset() { ++resets; }

    void Dispose() {
        ++disposals;
        if (atEnd) atEnd();
    }
};

// Roles whose keys start with "shared" are shared; for "none" it makes none.
struct ActorFactory : IReuseFactory<Actor, std::string> {
    Ref<Actor> Create(const std::string& key, std::span<const EventArg> expara) override {
        if (key == "none") return nullptr;
        const auto actor = make<Actor>();
        // An extra argument replaces the key, which shows that it reached the factory.
        actor->key = expara.empty() ? key : *expara[0].As<std::string>();
        actor->shared = key.starts_with("shared");
        return actor;
    }

    std::string IdentifyKey(const Actor& role) override { return role.key; }
};

class ReuseProxyTest : public testing::Test {
protected:
    // Runs before the owners are destroyed; their own references keep the pool alive until they
    // have released their roles.
    ~ReuseProxyTest() { ResetSingletons(); }
    using Owner = std::unique_ptr<IReuseProxy<Actor, std::string>>;
    Owner a = ReuseProxyCreator::Create<ActorFactory>(), b = ReuseProxyCreator::Create<ActorFactory>();
};

TEST_F(ReuseProxyTest, HandsOutTheOldestIdleRoleFirst) {
    const auto actors = a->Cache("x", 3);
    ASSERT_EQ(actors.size(), 3);
    EXPECT_EQ(actors[0]->resets, 1);
    EXPECT_EQ(b->Get("x"), actors[0]);
    EXPECT_EQ(a->Get("x"), actors[1]);
    // Goes behind actors[2], which has been idle longer.
    a->Recycle(actors[1]);
    EXPECT_EQ(a->Get("x"), actors[2]);
    EXPECT_EQ(a->Get("x"), actors[1]);
    EXPECT_NE(a->Get("y"), actors[0]);
    EXPECT_EQ(a->Cache("x", 0).size() + a->Cache("none", 2).size(), 0);
    EXPECT_FALSE(a->Get("none"));
    EXPECT_EQ(a->Get("x", {"other"})->key, "other");
}

TEST_F(ReuseProxyTest, ReleaseDisposesOnlyIdleRoles) {
    const auto returned = a->Get("x"), passedOn = a->Get("x"), kept = a->Get("x");
    a->Recycle(passedOn);
    EXPECT_EQ(b->Get("x"), passedOn);
    a->Recycle(returned);
    a->Release();
    // The first call emptied the list of returned roles, so this one must not take away b's use of
    // passedOn.
    a->Release();
    EXPECT_THAT((std::vector{returned->disposals, passedOn->disposals, kept->disposals}),
                ElementsAre(1, 0, 0));
    EXPECT_NE(b->Get("x"), returned);
    a->Dispose();
    EXPECT_EQ(kept->disposals, 1);
    EXPECT_EQ(passedOn->disposals, 0);
    b = nullptr;
    EXPECT_EQ(passedOn->disposals, 1);
}

TEST_F(ReuseProxyTest, SharedRolesLiveUntilTheLastOwnerEnds) {
    // One role serves everyone who requests a shared key, so the request for three stops after the
    // first.
    EXPECT_EQ(a->Cache("shared", 3).size(), 1);
    const auto role = a->Get("shared");
    EXPECT_EQ(b->Get("shared"), role);
    b->Recycle(role);
    EXPECT_EQ(a->Get("shared"), role);
    // Drops a's three uses, one from Cache() and two from Get(), which leaves b's single one.
    a->Dispose();
    EXPECT_EQ(role->disposals, 0);
    b->Dispose();
    EXPECT_EQ(role->disposals, 1);
    EXPECT_NE(a->Get("shared"), role);
}

TEST_F(ReuseProxyTest, DestroyDisposesOnlyOwnRoles) {
    const auto role = a->Get("x");
    const LogCapture log;
    b->Destroy(role);
    EXPECT_EQ(role->resets + role->disposals, 0);
    EXPECT_THAT(log.Lines(), ElementsAre("Can't destroy an object that belongs to another owner"));
    a->Destroy(role);
    EXPECT_EQ(role->disposals, 1);
    EXPECT_NE(a->Get("x"), role);
}

TEST_F(ReuseProxyTest, ARoleCanDestroyOthersWhenDisposed) {
    const auto parent = a->Get("x"), child = a->Get("x");
    // Whichever role goes first, each ends once: Dispose() takes a role off its list before
    // disposing of it, and then reads the list anew.
    parent->atEnd = [&] { a->Destroy(child); };
    a->Dispose();
    EXPECT_EQ(parent->disposals, 1);
    EXPECT_EQ(child->disposals, 1);
}

TEST_F(ReuseProxyTest, RolesWithoutAKeyAreNotRecycled) {
    const auto role = a->Get("x");
    role->key = "";
    const LogCapture log;
    a->Recycle(role);
    // The missing key is noticed before Reset() would be called.
    EXPECT_EQ(role->resets, 0);
    EXPECT_THAT(log.Lines(), ElementsAre(testing::HasSubstr("it has no key")));
}
}   // namespace
