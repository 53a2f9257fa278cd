#include "base/files.h"
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "native/packages/test_folder.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"
#include "platform/sdk/standalone_files.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

struct StandaloneFiles : testing::Test {
    StandaloneFiles() {
        FileDialog::Open = [this](const std::string& mime, bool several, const FileDialog::Chosen& chosen) {
            asked = mime + (several ? " several" : "");
            chosen(files);
        };
        GameEventManager& game = GameEventManager::Instance();
        game.AddEventListener(SocialityEventDefine::OpenPhotoAlbum, bind<&Player::OnPhotos>(player.get()));
        game.AddEventListener(SocialityEventDefine::OpenFileExplore, bind<&Player::OnFile>(player.get()));
    }

    ~StandaloneFiles() override { FileDialog::Open = real; }

    struct Player : Object {
        void OnPhotos(const MultiPathArgs& chosen) { photos = chosen.paths; }
        void OnFile(const SinglePathArgs& chosen) { file = std::to_string(chosen.code) + chosen.path; }
        std::vector<std::string> photos;
        std::string file;
    };

    const Ref<Player> player = make<Player>();
    const decltype(FileDialog::Open) real = FileDialog::Open;
    std::vector<std::string> files;
    std::string asked;
    StandalonePhotographSDK sdk;
};

TEST_F(StandaloneFiles, NewPhotosAreAddedToTheSelection) {
    const TestFolder folder;
    const auto png = EncodePng({1, 1, {0, 0, 0, 0}});
    for (const char* name : {"b", "a \"2\"", "c"}) {
        folder.Write(name, {reinterpret_cast<const char*>(png.data()), png.size()});
        files.push_back(folder / name);
    }
    sdk.OpenPhotoAlbum(3, {"a", folder / "b"});
    EXPECT_EQ(asked, "image/* several");
    EXPECT_THAT(player->photos, ElementsAre("a", folder / "b", folder / "a \"2\""));
    files.clear();   // the player cancels
    sdk.OpenPhotoAlbum(3, {"a"});
    EXPECT_THAT(player->photos, ElementsAre("a"));

    StandaloneFileExploreSDK explorer;
    explorer.OpenFileExplore("", AnySDKDefine::FileType::Audio);
    EXPECT_EQ(asked + player->file, "audio/x-wav1");
    files = {"song.wav"};
    explorer.OpenFileExplore("", AnySDKDefine::FileType::Audio);
    EXPECT_EQ(player->file, "0song.wav");
}

// Screens say that no file was chosen. What players can do about it must be said last, as only that stays.
TEST_F(StandaloneFiles, PlayersHearWhyThereIsNoDialog) {
    std::string messages;
    GameUI::Window::reader = [&](const std::string& hint) { messages += hint; };
    setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere", 1);
    real("audio/x-wav", false,
         [&](const std::vector<std::string>& paths) { messages += paths.empty() ? "none, " : "one, "; });
    unsetenv("DBUS_SESSION_BUS_ADDRESS");
    GameUI::Window::reader = nullptr;
    EXPECT_EQ(messages, "none, File.NoDialog");
}

// A dark picture with a bright left edge and a bright top row.
TEST_F(StandaloneFiles, PhotosGetThumbnails) {
    Image image{8, 4, std::vector<std::uint8_t>(8 * 4 * 4)};
    for (int x = 0; x < 8; ++x)
        for (int y = 0; y < 4; ++y) image.rgba[(y * 8 + x) * 4] = x < 2 || y == 3 ? 200 : 0;
    const auto png = EncodePng(image);
    const TestFolder folder{"photos"};
    folder.Write("photo.png", std::string(png.begin(), png.end()));
    EXPECT_EQ(sdk.GetImageSize(folder / "photo.png"), R"({"width":8,"height":4})");
    const auto pixels = sdk.GetThumbImageDatas(folder / "photo.png", 2, 2);   // without the edge
    ASSERT_EQ(pixels.size(), 16u);
    EXPECT_THAT((std::vector<int>{pixels[0], pixels[4], pixels[8], pixels[12]}), ElementsAre(100, 100, 0, 0));
    EXPECT_TRUE(sdk.GetThumbImageDatas(folder / "none.png", 2, 2).empty());
    EXPECT_EQ(sdk.GetImageSize(folder / "none.png"), "");
}
}   // namespace
