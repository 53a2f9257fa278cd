/*
 * Tests the photo area of a profile on a stage of panels, with no lobby to answer. The fixture
 * creates two societies, "7" for the player and "8" for somebody else, and puts one photo area
 * into a panel. Each test changes a SocietyInfo, has ShowWall rebuild the area from it, and checks
 * controls that it finds by name. Raised events stand in for the photo album and the camera.
 */
#include "core/events/game_event_manager.h"
#include "core/panels/panel_stage.h"
#include "lobby/lobby_module.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/photos/photo_area.h"
#include "platform/sdk/events.h"
#include <filesystem>
#include <gmock/gmock.h>

namespace {
using namespace GameUI;
using testing::ElementsAre;

// SHOW=pictures ./test lobby PhotoWall draws it.
struct PhotoWall : testing::Test, PanelStage {
    PhotoWall()
        : PanelStage({1280, 720}, "en", [] {
              RegisterPanels();
              RegisterProfile();
          }) {
        // Both managers get the same ID, which makes "7" the player's own wall and leaves "8" as
        // another's.
        SocietyMgr::Instance().PlayerId = SummonerMgr::Instance().PlayerUid = "7";
        for (const char* const uid : {"7", "8"}) SocietyHelp::CreateSociety(uid);
        Show("UIPanel Profile\n UIComponent Place");
        area = UIPhotoArea_1x3::Create();
        Find<UIPanel>("Profile").AddChild(area.get(), "Place");
    }

    // The path of a UI picture, used in place of a photo on the device.
    static std::string File(const std::string& name) {
        return std::filesystem::absolute("assets/ui/" + name + ".png").string();
    }

    SocietyInfo& Known(const char* uid) { return *SocietyMgr::Instance().GetSociety(uid); }

    void ShowWall(const char* uid, const char* picture) {
        area->GeneratePhotos(uid);
        Frames(10);
        if (const char* const folder = std::getenv("SHOW"))
            Draw(std::string(folder) + '/' + picture + ".png");
    }

    bool Active(const char* name) { return Find<UIComponent>(name).Visiable(); }

    Ref<UIPhotoArea_1x3> area;
};

TEST_F(PhotoWall, ThePlayerAddsAndRemovesPhotos) {
    SocietyInfo& player = Known("7");
    player.Type = SocietyType::VoiceActor;
    player.VoiceActor.Photos = {File("heads/1"), File("heads/2")};
    player.VoiceActor.Voice = {12, "v"};
    player.VoiceActor.FocusCount = 31;
    ShowWall("7", "photos_own");
    auto& list = Find<UIList>("PhotoList");
    // The list has six entries although the player has only two photos.
    EXPECT_EQ(list.Count(), 6);
    // Nobody can follow themselves: the button is disabled here, while the next test finds it
    // enabled on the wall of "8".
    EXPECT_FALSE(Find<UIButton>("FocusBtn").Interactable());

    GameEventManager& game = GameEventManager::Instance();
    MultiPathArgs selection{0, {File("heads/3"), File("heads/4")}};
    game.RaiseEvent(SocialityEventDefine::OpenPhotoAlbum, {}, selection);
    // The exchange also empties UploadPath, so that the check at the end sees only what is added
    // after this.
    EXPECT_THAT(std::exchange(player.VoiceActor.UploadPath, {}),
                ElementsAre(File("heads/3"), File("heads/4")));
    SinglePathArgs photo{0, File("heads/5")};
    game.RaiseEvent(SocialityEventDefine::OpenTakePhoto, {}, photo);
    Frames(10);
    player.VoiceActor.UploadPath.clear();   // none could be uploaded
    // This photo was only just added, so it goes at once, unlike the next one, which the player's
    // data already held.
    Raise(SocialityEventDefine::DeleteSelectedPhoto, File("heads/3"));
    Raise(SocialityEventDefine::DeleteSelectedPhoto, File("heads/2"));   // stays, as there is no lobby
    EXPECT_THAT(SocietyMgr::Instance().PhotoWallDic, testing::IsEmpty());
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/photos_more.png");
    player.VoiceActor.DeletePhoto(File("heads/2"));   // as after the lobby's response
    Raise(SocialityEventDefine::RefreshPhotoWallView);
    area->SetActive(false);
    // Of the added photos 3, 4 and 5, the third was deleted. The other two are queued for upload
    // again, although the list was cleared above.
    EXPECT_THAT(player.VoiceActor.UploadPath, ElementsAre(File("heads/4"), File("heads/5")));
}

TEST_F(PhotoWall, ShowsOnlyTheAvailableActions) {
    SocietyInfo &player = Known("7"), &other = Known("8");
    player.Level() = 19;
    ShowWall("7", "photos_low");
    // At level 19 the limit is shown together with the button, which isn't hidden.
    EXPECT_TRUE(Active("LevelLimitText") && Active("ApproveBtn"));
    player.Level() = 20;
    player.Type = SocietyType::Verifying;
    player.AuthTime = 1'700'000'000;
    ShowWall("7", "photos_asked");
    EXPECT_TRUE(Active("DateTimeText"));
    // While the application is being verified, its date is shown and the button is gone.
    EXPECT_FALSE(Active("ApproveBtn"));

    ShowWall("8", "photos_none");
    EXPECT_TRUE(Active("NormalOther"));
    // The same wall changes with the type alone: a voice actor without photos gets the empty
    // picture.
    other.Type = SocietyType::VoiceActor;
    ShowWall("8", "photos_other");
    EXPECT_TRUE(Active("AllEmptyImg"));
    EXPECT_TRUE(Find<UIButton>("FocusBtn").Interactable());
}
}   // namespace
