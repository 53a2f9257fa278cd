#include "base/log.h"
#include "core/assets/asset_loader_async.h"
#include "core/assets/core_res.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/share_resources_mgr.h"
#include "core/assets/test_assets.h"
#include <gmock/gmock.h>
#include <unistd.h>

namespace {
using testing::ElementsAre;

struct Panel : Object {
    std::vector<std::pair<Ref<Object>, int>> got;
    std::vector<std::string> calls;
    void Take(Ref<SceneObject> object, int id) { got.emplace_back(object, id); }
    void TakeText(Ref<TextAsset> text, int id) { got.emplace_back(text, id); }
    void First() { calls.push_back("first"); }
    void Share(Ref<SceneObject> object) { calls.push_back(object->Name()); }
};

class SceneResources : public testing::Test {
protected:
    SceneResources() {
        assets.Write("Box.prefab", "Node Box\n");
        assets.Write("words.txt", "hello");
    }

    static void Frames() {
        const auto& assets = ResourcesMgr::Instance().Assets();
        for (int i = 0; i < 20 || (i < 2000 && !assets.Loading().empty()); ++i) {
            usleep(5000);
            Engine::Get().Frame(0.01f);
        }
    }

    std::size_t Loaded() { return ResourcesMgr::Instance().Assets().Entities().size(); }

    TestAssets assets;
    CoreRes lobby, battle;
    const Ref<Panel> panel = make<Panel>();
};

TEST_F(SceneResources, AreSharedBetweenScenes) {
    const auto text = lobby.GetRes<TextAsset>("words.txt");
    ASSERT_TRUE(text);
    EXPECT_EQ(battle.GetRes<TextAsset>("words.txt"), text);
    lobby.DisposeRes(text);
    EXPECT_EQ(Loaded(), 1u);
    battle.Dispose();
    EXPECT_EQ(Loaded(), 0u);
    LogCapture log;
    battle.DisposeRes(text);
    EXPECT_THAT(log.Lines(), ElementsAre(testing::HasSubstr("Released a TextAsset that was never loaded")));
}

TEST_F(SceneResources, RecycledObjectsAreReused) {
    const auto box = lobby.GetRes<SceneObject>("Box.prefab");
    EXPECT_NE(lobby.GetRes<SceneObject>("Box.prefab"), box);
    lobby.RecycleRes(box);
    EXPECT_EQ(battle.GetRes<SceneObject>("Box.prefab"), box);
    battle.RecycleRes(box);
    box->Destroy();   // as when its scene is unloaded
    battle.Release();
    const auto another = lobby.GetRes<SceneObject>("Box.prefab");
    EXPECT_TRUE(another);
    lobby.DisposeRes(another);
    EXPECT_FALSE(another);
}

TEST_F(SceneResources, SeveralRequestsShareOneLoad) {
    const auto callback = bind<&Panel::TakeText>(panel.get());
    const int a = lobby.GetResAsync<TextAsset>("words.txt", callback),
              b = battle.GetResAsync<TextAsset>("words.txt", callback),
              c = battle.GetResAsync<TextAsset>("words.txt", callback);
    battle.StopAsync(b);
    Frames();
    ASSERT_EQ(panel->got.size(), 2u);
    EXPECT_EQ(panel->got[0].second, a);
    EXPECT_EQ(panel->got[1].second, c);
    EXPECT_EQ(lobby.GetResAsync<TextAsset>("words.txt", callback), 0);
    EXPECT_EQ(panel->got[2], std::pair(panel->got[0].first, 0));

    LogCapture log;
    battle.StopAsync(b);
    EXPECT_THAT(log.Lines(), ElementsAre(testing::HasSubstr(Format("Can't stop loading {0}", b))));
}

TEST_F(SceneResources, ACallbackCanCancelTheNextRequest) {
    struct Impatient : Object {
        CoreRes& resources;
        int next = 0, got = 0;
        explicit Impatient(CoreRes& resources) : resources(resources) {}

        void Take() {
            ++got;
            resources.StopAsync(next);
        }
    };
    const auto first = make<Impatient>(battle), second = make<Impatient>(battle);
    battle.GetResAsync<TextAsset>("words.txt", bind<&Impatient::Take>(first.get()));
    first->next = battle.GetResAsync<TextAsset>("words.txt", bind<&Impatient::Take>(second.get()));
    Frames();
    EXPECT_EQ(first->got, 1);
    EXPECT_EQ(second->got, 0);
}

TEST_F(SceneResources, ASynchronousLoadCompletesPendingOnes) {
    const int id = lobby.GetResAsync<TextAsset>("words.txt", bind<&Panel::TakeText>(panel.get()));
    const auto text = battle.GetRes<TextAsset>("words.txt");
    EXPECT_TRUE(text);
    EXPECT_THAT(panel->got, ElementsAre(std::pair<Ref<Object>, int>(text, id)));
    Frames();
    EXPECT_EQ(panel->got.size(), 1u);
    lobby.Dispose();
    battle.Dispose();
    EXPECT_EQ(Loaded(), 0u);

    const int stopped = lobby.GetResAsync<SceneObject>("Box.prefab", bind<&Panel::Take>(panel.get()));
    lobby.StopAsync(stopped);
    Frames();
    EXPECT_EQ(panel->got.size(), 1u);
    EXPECT_EQ(Engine::Get().Root().Find("Box"), nullptr);
}

TEST_F(SceneResources, SoldiersShareOneModel) {
    auto& models = ShareResourcesMgr::Instance();
    models.Load();
    const auto first = bind<&Panel::First>(panel.get());
    const auto share = bind<&Panel::Share>(panel.get());
    const int a = models.LoadRes("Box.prefab", first, share, true, LoadType::Normal),
              b = models.LoadRes("Box.prefab", first, share, true, LoadType::Normal);
    models.LoadRes("Box.prefab", first, share, true, LoadType::Normal);
    models.StopRes(a);   // the others still need it
    EXPECT_TRUE(a && b);
    Frames();
    EXPECT_THAT(panel->calls, ElementsAre("first", "Box", "Box"));
    EXPECT_EQ(models.LoadRes("Box.prefab", first, share, true, LoadType::Normal), 0);
    EXPECT_EQ(panel->calls.size(), 4u);
    const LogCapture quiet;
    models.LoadRes("none.prefab", first, share, true, LoadType::Normal);
    EXPECT_TRUE(Engine::Get().Root().Find("Box"));
    models.Unload();
    EXPECT_FALSE(Engine::Get().Root().Find("Box"));
}
}   // namespace
