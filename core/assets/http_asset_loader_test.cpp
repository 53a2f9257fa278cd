/*
 * Runs whole downloads through ResourcesMgr, with file addresses in place of the network. Row
 * collects answers and progress, and Load steps the engine until an answer arrives. The tests
 * supply addresses either by answering RequestSign or by adding them to the manifest. They then
 * count requests to see whether the cache or a known address was used.
 */
#include "base/log.h"
#include "core/app/ports.h"
#include "core/assets/events.h"
#include "core/assets/http_asset_loader.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/storage_sign_args.h"
#include "core/assets/test_assets.h"
#include "core/assets/web_assets.h"
#include "core/events/game_event_manager.h"
#include <gmock/gmock.h>
#include <unistd.h>

namespace {
using testing::ElementsAre;
using testing::HasSubstr;

// Null answers are recorded as well, so a growing `got` shows that a load has ended, even in
// failure.
struct Row : Object {
    std::vector<Ref<Object>> got;
    std::vector<float> progress;
    void Take(Ref<TextByteAsset> text) { got.push_back(text); }
    void TakeTemplate(Ref<SceneObject> object) { got.push_back(object); }
    void TakeSound(Ref<AudioAsset> sound) { got.push_back(sound); }
    void TakePicture(Ref<Texture> picture) { got.push_back(picture); }
    void Progress(const LoadProgressArgs& e) { progress.push_back(e.progress); }
};

// Here, addresses lead to local files instead of cloud storage.
class Downloads : public testing::Test {
protected:
    Downloads() {
        GameEventManager::Instance().AddEventListener(LevelEventDefine::ELE_IFS_LOAD_PROGRESS,
                                                      bind<&Row::Progress>(row.get()));
    }

    template <class T, auto Take> void Load(const std::string& key, float frame = 0.01f) {
        const std::size_t before = row->got.size();
        ResourcesMgr::Instance().GetResAsync<T>(key, bind<Take>(row.get()), LoadType::Http);
        // Each round leaves one real millisecond for background work and advances the engine by
        // `frame` seconds. After 1000 rounds it gives up, so a lost answer can't hang the test.
        for (int i = 0; i < 1000 && row->got.size() == before; ++i) {
            usleep(1000);
            Engine::Get().Frame(frame);
        }
    }

    std::string Text() const { return static_cast<TextByteAsset&>(*row->got.back()).bytes; }

    TestAssets assets;
    HttpURLManifest& manifest = HttpURLManifest::Instance();
    const Ref<Row> row = make<Row>();
};

TEST_F(Downloads, AreAskedForOnceAndThenKept) {
    assets.Write("cloud.txt", "hello");
    int requestCount = 0;
    Ports::StorageHelper::RequestSign = [&](const std::string& method, const std::string& key, const auto&) {
        ++requestCount;
        // The answer comes while TryGetURL is still running, so Download finds the address at its
        // first check.
        StorageSignArgs answer{method, {{key, "file:///" + assets / "app/cloud.txt"}}};
        Raise(SocialityEventDefine::StorageSignUrl, answer);
    };
    Load<TextByteAsset, &Row::Take>("Navite\\7\\..\\..\\words.txt");
    EXPECT_EQ(Text(), "hello");
    // Progress starts at 0 and ends at 1, so the two add up to 1.
    EXPECT_EQ(row->progress.front() + row->progress.back(), 1);
    ResourcesMgr::Instance().RecycleRes(row->got.back());
    // With the asset recycled and the address removed, only the cached file can supply the second
    // load. A download would raise the request count to 2.
    manifest.RemoveHttpURL("Navite/7/../../words.txt");
    Load<TextByteAsset, &Row::Take>("Navite/7/../../words.txt");
    EXPECT_EQ(Text(), "hello");
    EXPECT_EQ(requestCount, 1);
    // A sound keeps the path of its file, which reveals the cached name: the key's extension
    // remains, but none of its "..".
    Load<AudioAsset, &Row::TakeSound>("Navite/7/../../words.txt");
    EXPECT_THAT(static_cast<AudioAsset&>(*row->got.back()).path,
                AllOf(HasSubstr("/Http/"), testing::EndsWith(".txt"), Not(HasSubstr(".."))));
}

TEST_F(Downloads, RejectOversizedPictures) {
    // The second picture has far fewer pixels, 40,000 against 921,600, and is refused for its
    // width alone.
    for (const auto& [width, height, fits] : {std::tuple(1280, 720, true), {4000, 10, false}}) {
        const std::string key = std::to_string(width);
        const auto png =
            EncodePng({width, height, std::vector<std::uint8_t>(std::size_t(width) * height * 4)});
        assets.Write(key, {reinterpret_cast<const char*>(png.data()), png.size()});
        manifest.AddHttpURL(key, "file:///" + assets / "app/" + key);
        Load<Texture, &Row::TakePicture>(key);
        EXPECT_EQ(bool(row->got.back()), fits) << width;
    }
}

TEST_F(Downloads, FailWithoutAWorkingAddress) {
    // The query is there to check that the log omits it.
    manifest.AddHttpURL("gone", "file:///nowhere?signature=secret");
    int requestCount = 0;
    Ports::StorageHelper::RequestSign = [&](const auto&...) { ++requestCount; };
    LogCapture log;
    Load<TextByteAsset, &Row::Take>("gone");
    EXPECT_FALSE(row->got.back());
    // The known address was tried without a request. Its failure removed it, which is why the next
    // load has to ask.
    EXPECT_EQ(requestCount, 0);
    // Steps of a whole second let the wait of 6 seconds pass in a few frames.
    Load<TextByteAsset, &Row::Take>("gone", 1);   // requests an address, and gives up after a while
    EXPECT_EQ(requestCount, 1);
    // Templates could run code, so they are never downloaded.
    Load<SceneObject, &Row::TakeTemplate>("template");
    EXPECT_EQ(requestCount, 1);
    // The key looks like an address but is merely looked up and requested like any other, so the
    // count rises.
    EXPECT_EQ(manifest.TryGetURL("http://192.168.1.1/reboot?/7/"), "");   // as the key of a player's photo
    EXPECT_EQ(requestCount, 2);
    EXPECT_THAT(row->got, ElementsAre(nullptr, nullptr, nullptr));
    EXPECT_THAT(log.Lines()[0], AllOf(HasSubstr("gone from file:///nowhere: "), Not(HasSubstr("secret"))));
}
}   // namespace
