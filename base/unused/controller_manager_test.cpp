/*
 * Tests two templates with tiny classes of its own. The controllers write words to the log of the
 * Ship they share, so the log shows which of them ran and in what order. The actor test adds,
 * filters, removes and finds actors between Load and Unload of one Actors instance.
 */
#include "base/log.h"
#include "base/unused/controller_manager.h"
#include "base/unused/singleton_actor_data_mgr.h"
#include <gtest/gtest.h>

namespace {
struct Ship {
    std::string log;
};

struct Sail : IController<Ship> {
    void Update() override { Context->log += "sail "; }
    void Dispose() override { disposed = true; }
    bool disposed = false;
};

struct Bell : IController<Ship> {
    void Update() override { Context->log += "bell "; }
    bool StaysEnabled() const override { return true; }
};

TEST(ControllerManager, UpdatesOneControllerOfEachClass) {
    Ship ship;
    TControllerManager<Ship> manager;
    manager.SetContext(&ship);
    const Ref<Sail> sail = make<Sail>();
    EXPECT_TRUE(manager.AddController(sail) && manager.AddController(make<Bell>()));
    // The manager compares dynamic types, so another Sail is refused even though it is a different
    // object.
    EXPECT_FALSE(manager.AddController(make<Sail>()));
    manager.Update();
    EXPECT_EQ(ship.log, "");
    manager.SetEnable(true);
    // The logic flag starts as false and a call that doesn't change it returns early, so without
    // this line SetLogicEnable(false) below would leave the sail enabled.
    manager.SetLogicEnable(true);
    manager.Update();
    EXPECT_EQ(ship.log, "sail bell ");
    manager.SetLogicEnable(false);
    manager.Update();
    EXPECT_EQ(ship.log, "sail bell bell ");
    manager.Dispose();
    EXPECT_TRUE(sail->disposed);
}

struct Actor : Object {
    explicit Actor(int id) : id(id) {}
    int InstanceID() const { return id; }
    void Dispose() { id = 0; }
    int id;
};

struct Actors : TSingletonActorDataMgr<Actor, Actors> {};

TEST(SingletonActorDataMgr, KeepsActorsWhileItIsLoaded) {
    Actors& actors = Actors::Instance();
    actors.Load();
    const Ref<Actor> first = make<Actor>(3), second = make<Actor>(4);
    EXPECT_TRUE(actors.AddCharacter(first) && actors.AddCharacter(second));
    EXPECT_FALSE(actors.AddCharacter(make<Actor>(3)));
    std::vector<Ref<Actor>> found;
    actors.GetActorByFilterFun([](const Actor& actor) { return actor.id > 3; }, found);
    EXPECT_EQ(found, std::vector{second});
    EXPECT_TRUE(actors.RemoveCharacter(second));
    EXPECT_FALSE(actors.RemoveCharacter(second));
    EXPECT_EQ(actors.FindCharacter(3), first.get());
    actors.Unload();
    // Dispose sets the id from 3 to 0, so the sum also shows that Unload disposed of the actor.
    EXPECT_EQ(first->id + actors.ActorCount(), 0);
}
}   // namespace
