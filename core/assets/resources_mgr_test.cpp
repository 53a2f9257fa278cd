/*
 * Tests the life of assets from request to release: tables, copied and shared objects, async
 * loads, delayed closing of bundles, quality variants and memory cleanup. The fixture writes small
 * files, and the tests load them through ResourcesMgr and check which entities and bundles remain.
 * Async loads and delays only advance when frames run, so the tests run frames themselves. Where
 * log lines are compared as a list, an additional message fails the test as well.
 */
#include "base/log.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/assets/asset_loader_async.h"
#include "core/assets/asset_quality_mgr.h"
#include "core/assets/memory_mgr.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/test_assets.h"
#include "core/assets/unload_center.h"
#include "engine/render/material.h"
#include <gmock/gmock.h>
#include <unistd.h>

namespace {
using testing::ElementsAre;
using testing::HasSubstr;

struct HeroTable {
    struct Hero {
        int id = 0;
        // Stays as it is when the JSON has no name, as for hero 8 below.
        std::string name = "nobody";
        HAS_FIELDS;
    };

    std::vector<Hero> staticData;
    HAS_FIELDS;
};
FIELDS(HeroTable::Hero, FIELD(id), FIELD(name))
FIELDS(HeroTable, FIELD(staticData))

std::string Png(int width, int height, std::uint8_t red = 255) {
    // All bytes start at 255 and the loop sets only the first of each four, so the default picture
    // is opaque white.
    Image image{width, height, std::vector<std::uint8_t>(std::size_t(width) * height * 4, 255)};
    for (std::size_t i = 0; i < image.rgba.size(); i += 4) image.rgba[i] = red;
    const auto png = EncodePng(image);
    return {png.begin(), png.end()};
}

// Gives each test a picture, its sprite border and a template with a child node.
class Resources : public testing::Test {
protected:
    Resources() {
        assets.Write("ui/icon.png", Png(4, 2));
        // The four numbers are the border that a test below reads back as (1, 0, 1, 0).
        assets.Write("ui/sprites.txt", "ui/icon 1,0,1,0\n");
        assets.Write("Prefabs/Box.prefab", "Node Box\n  Node Lid\n");
    }

    ResourcesMgr& mgr() { return ResourcesMgr::Instance(); }

    // Runs frames until all loads have finished. On a busy machine, that may take seconds.
    void Frames(float seconds = 0.01f) {
        // Runs at least three frames, even if nothing is loading. The upper limit ends the loop if
        // a load never finishes: 10,000 frames with a pause of 1 ms each take at least ten
        // seconds.
        for (int i = 0; i < 10'000 && (i < 3 || !mgr().Assets().Loading().empty()); ++i) {
            usleep(1000);
            Engine::Get().Frame(seconds);
        }
    }

    // Shows whether files are freed along with the objects that came from them.
    std::size_t OpenBundles() { return AssetBundleManifest::Instance().Entities().size(); }

    TestAssets assets;
    const std::string icon = "Assets/EditorResources/ui/icon.png",
                      box = "Assets/EditorResources/Prefabs/Box.prefab";
};

using ResourceThreads = Resources;   // worker threads read files

// Collects what the callbacks deliver, including null. It is an Object so that a test can destroy
// it while a load is still running.
template <class T> struct Receiver : Object {
    std::vector<Ref<T>> got;
    void Take(Ref<T> asset) { got.push_back(asset); }
};

TEST_F(Resources, TablesAreLoadedFromJson) {
    assets.Write("configs/Heroes.json", R"({"staticData": [{"id": 7, "name": "Ayla"}, {"id": 8}]})");
    assets.Write("configs/Broken.json", "{\n\"staticData\": [{\"id\": \"x\"}]}");
    const std::string folder = "Assets/EditorResources/configs/";
    const auto table = mgr().GetRes<HeroTable>(folder + "Heroes.asset");
    ASSERT_TRUE(table);
    EXPECT_EQ(table->staticData[0].name + table->staticData[1].name, "Aylanobody");
    // Records aren't cached, and the text asset behind this one has already been given back.
    EXPECT_TRUE(mgr().Assets().Entities().empty());

    LogCapture log;
    EXPECT_FALSE(mgr().GetRes<HeroTable>(folder + "Broken"));
    EXPECT_THAT(log.Lines(), ElementsAre(HasSubstr("configs/Broken.json:2: staticData[0].id")));

    // A file with exactly the requested name takes precedence.
    assets.Write(folder + "Heroes.json", R"({"staticData": [{"id": 9}]})");
    EXPECT_EQ(mgr().GetRes<HeroTable>(folder + "Heroes.asset")->staticData[0].id, 9);
}

// Two requests for a template give two objects that share one bundle, which closes when the second
// is given back. Two requests for a picture give the same object, and only their number is
// counted.
TEST_F(Resources, TemplatesAreCopiedAndPicturesShared) {
    const auto a = mgr().GetRes<SceneObject>(box), b = mgr().GetRes<SceneObject>(box);
    ASSERT_TRUE(a && b);
    EXPECT_NE(a, b);
    EXPECT_TRUE(b->Find("Lid"));
    EXPECT_TRUE(mgr().RecycleRes(a));
    // Giving a copy back destroys it, and a reference to a destroyed object tests as false.
    EXPECT_FALSE(a);
    EXPECT_EQ(OpenBundles(), 1u);
    EXPECT_TRUE(mgr().RecycleRes(b));
    EXPECT_FALSE(mgr().RecycleRes(b));
    EXPECT_EQ(OpenBundles(), 0u);

    const auto picture = mgr().GetRes<Sprite>(icon);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->border, Vector4(1, 0, 1, 0));
    EXPECT_EQ(picture->texture->name, "icon");
    EXPECT_EQ(mgr().GetRes<Sprite>(icon), picture);
    EXPECT_EQ(mgr().GetRes<Texture>(icon), picture->texture);
    EXPECT_FALSE(mgr().Unload(picture));   // GetRes has done that already
    // The sprite was requested twice, so two returns succeed and a third fails. The request for
    // its texture is counted separately.
    EXPECT_TRUE(mgr().RecycleRes(picture) && mgr().RecycleRes(picture));
    EXPECT_FALSE(mgr().RecycleRes(picture));
}

TEST_F(Resources, APathMayBeWrittenInSeveralWays) {
    // The second path differs in upper and lower case and has no extension.
    const auto a = mgr().GetRes<Sprite>(icon), b = mgr().GetRes<Sprite>("Assets/editorresources/UI/ICON");
    EXPECT_EQ(a, b);
    // Both spellings count for the same entity, so it takes two returns to remove it.
    EXPECT_TRUE(mgr().RecycleRes(a) && mgr().RecycleRes(b));
    EXPECT_TRUE(mgr().Assets().Entities().empty());
    EXPECT_TRUE(mgr().GetRes<Sprite>("ui/icon"));   // layouts write the path like this
}

TEST_F(Resources, MissingAssetsAreLoggedOnce) {
    LogCapture log;
    EXPECT_FALSE(mgr().GetRes<Sprite>("Assets/EditorResources/ui/none.png"));
    EXPECT_FALSE(mgr().GetRes<Sprite>("Assets/EditorResources/ui/none.png"));
    // This file exists, so it isn't reported as missing; the message comes from the attempt to
    // read it as a picture.
    EXPECT_FALSE(mgr().GetRes<Sprite>(box));
    // Gives null without a message, as the file itself exists.
    EXPECT_FALSE(mgr().GetRes<Sprite>(icon, LoadType::Http));
    EXPECT_THAT(log.Lines(), ElementsAre("Missing sprite Assets/EditorResources/ui/none.png",
                                         HasSubstr("Box.prefab as a sprite: not a supported picture")));
    // Failed loads must not leave a bundle open.
    EXPECT_EQ(OpenBundles(), 0u);
}

TEST_F(ResourceThreads, AsyncLoadsOfOneAssetAreShared) {
    const auto first = make<Receiver<Sprite>>(), second = make<Receiver<Sprite>>(),
               gone = make<Receiver<Sprite>>();
    const int a = mgr().GetResAsync<Sprite>(icon, bind<&Receiver<Sprite>::Take>(first.get())),
              b = mgr().GetResAsync<Sprite>(icon, bind<&Receiver<Sprite>::Take>(second.get())),
              c = mgr().GetResAsync<Sprite>(icon, bind<&Receiver<Sprite>::Take>(gone.get()));
    // A number other than 0 means that the load is pending. Each request has its own, even for the
    // same asset, so that one can be stopped without the others.
    EXPECT_TRUE(a && b && c && a != b);
    EXPECT_TRUE(mgr().StopLoad(c));
    EXPECT_FALSE(mgr().StopLoad(c) || mgr().StopLoad(0));
    // Callbacks of pending loads wait for a frame.
    EXPECT_TRUE(first->got.empty());
    Frames();
    ASSERT_EQ(first->got.size(), 1u);
    EXPECT_TRUE(first->got[0]);
    EXPECT_EQ(first->got, second->got);
    EXPECT_TRUE(gone->got.empty());
    // The sprite is loaded by now, so the callback runs within the call and there is nothing left
    // to stop.
    EXPECT_EQ(mgr().GetResAsync<Sprite>(icon, bind<&Receiver<Sprite>::Take>(gone.get())), 0);
    EXPECT_EQ(gone->got, first->got);
    // Three returns are due: for the first receiver, the second, and the last request. The stopped
    // load holds nothing, so a fourth return fails.
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(mgr().RecycleRes(first->got[0]));
    EXPECT_FALSE(mgr().RecycleRes(first->got[0]));

    LogCapture log;
    // A missing asset also calls back at once, with null.
    EXPECT_EQ(mgr().GetResAsync<Sprite>("none", bind<&Receiver<Sprite>::Take>(first.get())), 0);
    EXPECT_FALSE(first->got.back());
    EXPECT_THAT(log.Lines(), ElementsAre("Can't load none (Normal)"));
}

TEST_F(ResourceThreads, ACallbackCanCancelOtherLoads) {
    std::string got;
    // The first callback reads this by reference, as the number is only known after the second
    // load has been started.
    int second = 0;
    const auto load = [&](
                          const char* name, const std::function<void()>& then = [] {}) {
        return mgr().Assets().GetResAsync(icon, assetClass<Sprite>, LoadType::Normal,
                                          AssetCallback([&got, name, then](Object*) {
                                              got += name;
                                              then();
                                          }));
    };
    // All three wait for the same asset. The first callback stops the second load just before its
    // turn, and the third must still get its call.
    load("first ", [&] { EXPECT_TRUE(mgr().StopLoad(second)); });
    second = load("second ");
    load("third");
    Frames();
    EXPECT_EQ(got, "first third");
}

TEST_F(ResourceThreads, AssetsForDestroyedReceiversAreReleased) {
    auto receiver = make<Receiver<SceneObject>>();
    mgr().GetResAsync<SceneObject>(box, bind<&Receiver<SceneObject>::Take>(receiver.get()));
    // The receiver goes away while the load is pending, so nobody is left to give the object back.
    receiver = nullptr;
    Frames();
    // The copy made for the lost receiver must not stay in the scene.
    EXPECT_EQ(Engine::Get().Root().Find("Box"), nullptr);
    EXPECT_TRUE(mgr().Assets().Entities().empty());
    EXPECT_EQ(OpenBundles(), 0u);
}

TEST_F(ResourceThreads, AtOnceModeMakesLoadsSynchronous) {
    AssetLoaderAsync::Instance().SetAtOnce(true);
    const auto receiver = make<Receiver<Sprite>>();
    // The result 0 shows that the callback ran within the call, so no frames are needed.
    EXPECT_EQ(mgr().GetResAsync<Sprite>(icon, bind<&Receiver<Sprite>::Take>(receiver.get())), 0);
    EXPECT_TRUE(receiver->got.at(0));
    EXPECT_TRUE(mgr().Assets().Loading().empty());
}

TEST_F(Resources, BundlesCloseAfterADelay) {
    // A line names a file and, after a tab, what it depends on. The picture depends on the box
    // here, so loading it opens two bundles.
    assets.Write("Android/manifest.dat", "assets 1\nui/icon.png\tPrefabs/Box.prefab\nPrefabs/Box.prefab\n");
    mgr().GetRes<Texture>(icon);
    EXPECT_EQ(OpenBundles(), 2u);
    // Both bundles are already waiting to be closed, but remain open for now.
    EXPECT_EQ(UnloadCenter::Instance().Count(), 2);
    const auto object = mgr().GetRes<SceneObject>(box);
    // UnloadCenter gets its updates from MemoryMgr::Update, so a pass needs that call as well as
    // the frame.
    const auto pass = [](float seconds) {
        Engine::Get().Frame(seconds);
        MemoryMgr::Instance().Update();
    };
    pass(4);
    const auto again = mgr().GetRes<SceneObject>("Assets/RawResources/Prefabs/Box.prefab");
    // Brings the time since the picture was loaded to 4 + 2 = 6 seconds.
    pass(2);
    EXPECT_EQ(OpenBundles(), 2u);   // the picture's bundle is closed, and another path has opened one
    // The box's bundle can close only after this object is given back. The bundle of the other
    // path stays, since its object is still held, which leaves one.
    EXPECT_TRUE(mgr().RecycleRes(object));
    pass(6);
    EXPECT_EQ(OpenBundles(), 1u);
    EXPECT_EQ(UnloadCenter::Instance().Count(), 0);
}

TEST_F(Resources, QualityFollowsTheSettings) {
    assets.Write("fx/fire.prefab", "Node High\n");
    assets.Write("fx/fire_Mid.prefab", "Node Middle\n");
    assets.Write("fx/fire_Low.prefab", "Node Low\n");
    assets.Write("fx/ice_Low.prefab", "Node OnlyLow\n");
    int setting = 1;
    auto& quality = AssetQualityMgr::Instance();
    // The variable is captured by reference, so the test can change the setting later.
    quality.FollowSetting(AssetStyle::Particle, [&] { return setting; });
    const auto name = [&](const std::string& file) {
        const auto object = mgr().GetRes<SceneObject>("Assets/EditorResources/fx/" + file, LoadType::LOD);
        // The name has to be read first, since giving the object back destroys it.
        const std::string found = object->Name();
        mgr().RecycleRes(object);
        return found;
    };
    EXPECT_EQ(name("fire.prefab"), "High");
    // Before this call the setting has no effect: the first load gave High although the setting is
    // already 1.
    quality.SetLODQuality(AssetStyle::Particle);
    EXPECT_EQ(name("fire.prefab"), "Middle");
    // The next load follows the change without another call to SetLODQuality.
    setting = 0;
    EXPECT_EQ(name("fire"), "Low");
    quality.SetTestLODQuality(QualityType::High);
    // Only the low variant of this file exists, so the search goes past the two better ones.
    EXPECT_EQ(name("ice.prefab"), "OnlyLow");
    EXPECT_THAT(LODAssetLoader::Variants("a.b"), ElementsAre("a.b", "a_Mid.b", "a_Low.b"));
    quality.SetTestLODQuality(QualityType::Middle);
    // Lower qualities are tried before higher ones: from Middle the search goes to Low, and only
    // then to the plain name, which is High. The suffix goes before the extension, if there is
    // one.
    EXPECT_THAT(LODAssetLoader::Variants("a.b"), ElementsAre("a_Mid.b", "a_Low.b", "a.b"));
    quality.SetTestLODQuality(QualityType::Low);
    EXPECT_THAT(LODAssetLoader::Variants("a"), ElementsAre("a_Low", "a_Mid", "a"));
}

TEST_F(Resources, MaterialsAndScenes) {
    // The shader's name comes first, then settings as name=value. The last one is invalid and must
    // be logged without spoiling the rest of the material.
    assets.Write("Materials/Fire.mat",
                 "UI/Fire blend=Add queue=2000 _Speed=2 _Tint=#ff0000 _Mask=ui/icon wrong=?\n");
    assets.Write("scenes/login.scene", "Node Ground\n");
    LogCapture log;
    const auto fire = mgr().GetRes<Material>("Assets/EditorResources/Materials/Fire.mat");
    ASSERT_TRUE(fire);
    EXPECT_EQ(fire->ShaderName(), "UI/Fire");
    EXPECT_EQ(fire->blend, Blend::Add);
    EXPECT_EQ(fire->Get<float>("_Speed"), 2);
    EXPECT_EQ(fire->Get<Color>("_Tint"), Color(1, 0, 0, 1));
    // A width of 4 shows that the path in the file was resolved to the fixture's 4x2 picture.
    EXPECT_EQ(fire->Get<Ref<Texture>>("_Mask")->Width(), 4);
    EXPECT_THAT(log.Lines(), ElementsAre(HasSubstr("Fire.mat: 'wrong=?' isn't a material setting")));

    const auto scene = mgr().GetRes<SceneAsset>("scenes/login", LoadType::LOD);
    ASSERT_TRUE(scene);
    EXPECT_EQ(scene->name, "login");
    EXPECT_EQ(scene->type, SceneAsset::SceneType::Resources);
    // A template requested as a scene gives null.
    EXPECT_FALSE(mgr().GetRes<SceneAsset>(box));
}

TEST_F(Resources, MemoryIsCleanedAtMostEvery30Frames) {
    const auto frames = [](int count) {
        for (int i = 0; i < count; ++i) {
            Engine::Get().Frame(0.01f);
            MemoryMgr::Instance().Update();
        }
    };
    LogCapture log;
    frames(10);
    MemoryMgr::Instance().ClearMemory();
    // The request at frame 10 comes less than 30 frames after the start, so it waits. At frame 30
    // the difference is exactly 30, which isn't yet more than minCleanFrame; frame 31 runs the
    // cleanup.
    frames(20);
    EXPECT_THAT(log.Lines(), ElementsAre());
    frames(1);
    EXPECT_THAT(log.Lines(), ElementsAre("Released unused memory"));
    // Without a new request, Update doesn't clean again. These frames also let the next
    // ClearMemory run at once instead of being deferred.
    frames(40);
    EXPECT_EQ(log.Lines().size(), 1u);

    // Objects that were destroyed with their scene instead of being given back.
    mgr().GetRes<SceneObject>(box)->Destroy();
    // Destroying the object doesn't give it back, so its bundle stays open until a cleanup finds
    // it unused.
    EXPECT_EQ(OpenBundles(), 1u);
    MemoryMgr::Instance().ClearMemory();
    EXPECT_EQ(OpenBundles(), 0u);
}
}   // namespace
