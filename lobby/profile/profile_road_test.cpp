/*
 * Plays through the profile screens as a player does, with a development server behind them:
 * buttons are pressed, panels awaited and pictures taken. Ann is the player at the screen, while
 * Bob is a second player who speaks to the server directly. Answers arrive later than the presses
 * that cause them, so most results are polled with Until before the next step relies on them. The
 * steps of a test build on each other and can't be reordered freely.
 */
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "engine/web/test_server.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/profile/events.h"
#include "lobby/profile/info/credit.h"
#include "lobby/profile/society.h"
#include "lobby/records/personal_records.h"
#include "lobby/road_test.h"
#include "net/ask_lobby.h"
#include "net/recovery/events.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"
#include "platform/uploads/upload_mgr.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/role.h"
#include <filesystem>

namespace {
namespace Id = GameMsg::ELobbyMsgProto;
const std::string home = "LobbyMainNewPanel", profile = "LobbyPersonalInfoPanel",
                  plate = "LobbyNamePlatePanel", custom = "LobbyCustomPanel";

struct ProfileThreadsTest : RoadTest {
    // Presses the button again on each poll until the profile panel is shown, then waits for a
    // text of its inner panel, so callers can press things in the profile at once.
    void OpenProfile() {
        ASSERT_TRUE(Until([&] {
            if (!Shown(profile.c_str())) Press(home, "HeadButton");   // the lobby may still be opening
            return Visible("LobbyPersonalInfoAttributePanel", "HeroSumText");
        }));
    }

    // Returns the sprite's address merely as an identity: a different address means that another
    // picture is shown. It isn't meant to be dereferenced.
    const void* Shows(const std::string& panel, const char* image) {
        return In(panel, image)->Get<GameUI::UIImage>()->sprite().get();
    }

    // Looked up at each call, so it follows a change of account. It dereferences the player's
    // record, so the record must exist already.
    static SocietyInfo& Ann() { return *SocietyMgr::Instance().Player(); }
};

// A storage for photos.
constexpr char storage[] = R"(
    def answer(self, body):
        self.send_response(200)
        self.send_header('Content-Length', str(len(body)))
        self.end_headers()
        self.wfile.write(body)
    def place(self): return folder + '/' + self.path.replace('/', '_')
    def do_PUT(self):
        open(self.place(), 'wb').write(self.rfile.read(int(self.headers['Content-Length'])))
        self.answer(b'')
    def do_GET(self): self.answer(open(self.place(), 'rb').read())
)";

TEST_F(ProfileThreadsTest, ChangeWhatOthersSee) {
    AwaitLobby();
    // Remembered before the change; a new portrait has to show on the home screen too, not just in
    // the panel where it is chosen.
    const void* const head = Shows(home, "HeadImage");
    OpenProfile();
    Picture("profile");

    Press(plate, "CustomUIRadiol");
    Picture("profile_heads");
    PressRow("LobbyCustomHeadPanel", "WindowHeadList", 4);
    EXPECT_TRUE(Until([&] { return Shows(home, "HeadImage") != head; }));
    Press(plate, "ChangeNameBtn");
    Picture("profile_name");
    Type("WindowPromptPanel", "UIInputField", "Anna");
    Press("WindowPromptPanel", "OKButton");
    EXPECT_TRUE(Until([&] { return Text(plate, "NameText") == "Anna"; }));

    Press(plate, "ChangeSexBtn");
    // Comes between opening the panel and choosing, so a refresh of the nameplate must not disturb
    // a choice in progress.
    Raise(SocialityEventDefine::RefreshNameplate);   // for other news, such as points
    Press("LobbyChangeSexPanel", "Gril");
    Press("LobbyChangeSexPanel", "OkButton");
    EXPECT_TRUE(Until([] { return !Shown("LobbyChangeSexPanel"); }));
    // Compared without polling: once the panel has closed, the profile must already hold the new
    // value.
    EXPECT_EQ(Ann().Nameplate.Sex, SexType::Woman);

    Press(custom, "NameplateBox");
    Await("LobbyCustomNamePlateBoxPanel", "ListContent");
    Picture("profile_frames");
    // A decoration that comes with a frame stays on the next one, and can still be taken off.
    server.Do([](DevServer::World& world) {
        // Ann must own the frame before she asks to wear it further down.
        Give(world, world.accounts.RoleOf("ann"), {DevServer::GoodsKind::Nameplate, 181020});
    });
    const std::string decorations = "LobbyCustomDecorationBoxPanel";
    Press(custom, "DecorationBox");
    PressRow(decorations, "ListContent", 0);
    // The decoration has to be on before the frame changes, or its staying on would prove nothing.
    // Pressing the same row again later takes it off.
    ASSERT_TRUE(Until([] { return Ann().Nameplate.Decorate.size() == 1; }));
    // Sent as a message instead of by a press, so the panel of decorations stays open while the
    // frame changes under it.
    AskLobbyInTurn<&GameMsg::NameplateChangeNpFrameRequest::NpFrame>(181020);
    ASSERT_TRUE(Until([] { return Ann().Nameplate.FrameId == 181020; }));
    // Lets outstanding answers come in first, so that the next press meets the state after the
    // change of frame.
    AwaitAnswers();
    Picture("profile_decorations");
    PressRow(decorations, "ListContent", 0);
    EXPECT_TRUE(Until([] { return Ann().Nameplate.Decorate.empty(); }));
    Press(custom, "InterestLable");
    PressRow("LobbyCustomInterestLabelPanel", "ListContent", 2);
    EXPECT_TRUE(Until([&] { return Ann().Nameplate.Interests.size() == 1; }));
    Picture("profile_interests");
    Press(custom, "GeneralCamp");
    PressRow("LobbyCustomCampPanel", "ListContent", 1);
    EXPECT_TRUE(Until([&] { return Ann().Headgear() != 0; }));
    Picture("profile_emblems");
    Press(plate, "NameplatePoint");
    Await("LobbyNameplatePointRewardPanel", "PointList");
    Picture("profile_points");

    // The first entry spells out the tuple and so fixes the type of the list; the plain braces
    // after it are converted to that type.
    for (const auto& [tab, panel, control] :
         {std::tuple("Notes", "LobbyPersonalInfoNotesPanel", "TypeToggle"),
          {"Credit", "LobbyCreditPanel", "CreditNumText"}}) {
        Press(profile, tab);
        Await(panel, control);
        Picture(std::string("profile_") + tab);
    }
    // The list of battles still shows the same kind when she returns to it.
    const std::string notes = "LobbyPersonalInfoNotesPanel", bag = "LobbyBagPanel";
    // Only the first name is a reference: it follows the manager's value as buttons change it,
    // while the second is a plain constant to compare with.
    const int &kind = LobbyPersonalRecordsMgr::Instance().recordGameType, ranked = 900;
    Press(profile, "Notes");
    Await(notes, "TypeToggle");
    ASSERT_TRUE(Until([&] {
        PressRow(notes, "TypeToggle", 2);   // it may still be sliding in
        return kind == ranked;
    }));
    GameUI::UIHelper::ShowPanel(bag);
    // Waits for the list to be gone as well as for the bag to be shown. Otherwise the return below
    // might find the old list still open and test nothing.
    ASSERT_TRUE(Until([&] { return Shown(bag.c_str()) && !Shown(notes.c_str()); }));
    Press(bag, "BackButton");
    Await(notes, "TypeToggle");
    // Gives the reopened list time to reset the kind, which a check made at once could miss.
    Wait(10);
    EXPECT_EQ(kind, ranked);
    Press(profile, "BackButton");
    EXPECT_TRUE(Until([&] { return Text(home, "NameText") == "Anna"; })) << Text(home, "NameText");
    Picture("profile_home");

    // The skin for her reputation arrives while she is watching.
    server.Do([](DevServer::World& world) {
        // Three days are 259200 seconds, so createTime becomes the present minus 259196: the role
        // turns three days old four seconds from now. The statement has no condition and so
        // changes the roles of all players.
        constexpr int threeDays = 3 * 24 * 60 * 60;
        world.database.Do("UPDATE roles SET createTime = ?", SystemTime::UtcSeconds() - threeDays + 4);
    });
    TellLobby(GameMsg::GetReputationAwardInfoRequest());
    // A reference, so that each poll reads the manager's present value. The test asks the lobby
    // just once, above; the change must arrive without another request from here.
    const auto& skin = CreditStateDataMgr::Instance().creditStatus;
    EXPECT_TRUE(Until([&] { return skin.Value() == CreditStatus::EnoughAndGot; }));

    // The address for a photo is lost with the connection: she can press "OK" again.
    auto upload = CollectTaskState::Start;
    // The callback writes to a local variable, which therefore has to be declared outside the call
    // and live until the result is in.
    UploadMgr::Instance().UploadSound(std::filesystem::absolute("assets/ui/heads/3.png"), Ann().Uid,
                                      [&](const std::string&, CollectTaskState state) { upload = state; });
    // Failure must be reported while the event is being raised, as the next line doesn't poll.
    Raise(LobbyEvent::LOBBY_LOGIN_Reconnect);
    EXPECT_EQ(upload, CollectTaskState::Fail);
}

// She applies to become a voice actor, and then adds photos. What she has typed isn't kept anywhere.
TEST_F(ProfileThreadsTest, BecomeAVoiceActor) {
    const std::string form = "LobbyVaApprovePanel", attribute = "LobbyPersonalInfoAttributePanel";
    // Keeps what is uploaded in files and hands it out again. Slashes in the path become
    // underscores, so "/a/b.png" is stored as "_a_b.png" in one folder without subfolders.
    const TestServer cloud(storage);
    // The client has to accept the storage's authority, and the server has to know its address,
    // before the first upload is asked for.
    engine.Web().TrustAuthority(cloud.Authority());
    server.Do([&](DevServer::World& world) { world.storage = cloud.Url(); });
    BobComes();
    AwaitLobby();
    // The raw strings join around the uid: for the uid 7 the request is {"targetId":"7"}.
    const std::string request = R"({"targetId":")" + Ann().Uid + R"("})";
    // Asked before there are photos, as a baseline: the same request at the wall of photos below
    // must then differ because of the upload.
    EXPECT_EQ(BobSays(Id::ObserverUserSimpleNpInfo, request).find(".png"), std::string::npos);
    OpenProfile();
    Press(attribute, "ApproveBtn");
    Type(form, "NameInputField", "Ann Smith");
    Type(form, "IdentityInputField", "987654321");
    Type(form, "CellPhoneInputField", "555666777");
    const Vector2 record = MiddleOf(*In(form, "RecordGesture")->Get<GameUI::UIComponent>());
    finger.Press(record);
    // A small move of the finger keeps the hint for recording, a long one switches to the hint for
    // cancelling. The finger returns to the button before it is lifted, so the gesture doesn't end
    // as a cancelled one.
    finger.Move(record + Vector2(30, 8), 5);
    EXPECT_TRUE(Visible(form, "TipRecordImg"));
    finger.Move(record + Vector2(30, 150), 5);
    EXPECT_TRUE(Visible(form, "TipCancelImg"));
    finger.Move(record, 5);
    finger.Lift();
    Wait(5);
    // A small file and a raised event take the place of the device's recorder, whose result the
    // form waits for.
    folder.Write("data/voice.amr", "voice");
    GameEventManager& game = GameEventManager::Instance();
    RecordPathArgs recorded{0, folder / "data/voice.amr", 5000};
    game.RaiseEvent(SocialityEventDefine::MediaRecordResult, {}, recorded);
    std::string hint;
    // The reader is static and refers to a local string, so it has to be reset before that string
    // goes. Only EXPECT is used until then, since a failed ASSERT would leave the test early.
    GameUI::Window::reader = [&](const std::string& text) { hint = text; };
    SinglePathArgs song{0, recorded.path};   // not a WAV file
    game.RaiseEvent(SocialityEventDefine::OpenFileExplore, {}, song);
    EXPECT_EQ(hint, "File.NoSound");
    GameUI::Window::reader = nullptr;
    Picture("profile_apply");
    Press(form, "SubmitBtn");
    // Both are needed: the lobby has accepted her, and the form has closed by itself.
    ASSERT_TRUE(Until([&] { return Ann().Type == SocietyType::VoiceActor && !Shown(form.c_str()); }));
    EXPECT_TRUE(Ann().VaApprove.IdentityStr.empty() && Ann().VaApprove.CellPhoneStr.empty());
    // The hidden form still exists, so its field is checked as well as the data behind it.
    EXPECT_EQ(In(form, "IdentityInputField")->Get<GameUI::UIInputField>()->Text(), "");
    // The log is another place where the typed values could remain.
    for (const char* const secret : {"987654321", "555666777", "Ann Smith"})
        EXPECT_FALSE(Logged(secret)) << secret;

    SinglePathArgs photo{0, std::filesystem::absolute("assets/ui/heads/5.png").string()};
    game.RaiseEvent(SocialityEventDefine::OpenTakePhoto, {}, photo);
    Picture("profile_photos");
    ASSERT_TRUE(Until([&] { return Ann().VoiceActor.Photos.size() == 1; }));
    // The photo is in the data by now, but the list on the screen may need a little longer to show
    // it.
    Wait(10);
    auto* const wall = In(attribute, "PhotoList")->Get<GameUI::UIList>();
    // Item 0 holds the one photo and can be enlarged. Item 1 is a place without a photo and must
    // not offer that.
    EXPECT_TRUE(wall->GetListItemAtIndex(0)->Owner().Find("ShowBigBtn")->Get<GameUI::UIButton>()->Visiable());
    EXPECT_FALSE(
        wall->GetListItemAtIndex(1)->Owner().Find("ShowBigBtn")->Get<GameUI::UIButton>()->Visiable());
    // The photo has to reach other players too, under the same name that Ann's own profile holds.
    EXPECT_NE(BobSays(Id::ObserverUserSimpleNpInfo, request).find(Ann().VoiceActor.Photos[0]),
              std::string::npos);

    // She chooses a photo as her portrait, and changes her mind while it is uploaded.
    const std::string crop = "LobbyCustomHeadClipPanel";
    // Kept to show at the end that the cancelled portrait was never put on.
    const int head = UserInfoManager::Instance().LookFace.Value();
    GameUI::UIHelper::ShowPanel(crop);
    Await(crop, "BtnOk");
    game.RaiseEvent(SocialityEventDefine::OpenTakePhoto, {}, photo);
    // Slows the server's answers, so that the cancel reliably comes while the upload is still
    // under way. The default settings are restored right after the two presses.
    server.Set({.delayMs = 2000});
    Press(crop, "BtnOk");
    Press(crop, "BtnCanCel");
    server.Set({});
    // Waits in three steps: for the delayed answers, for the upload itself, and for the answer to
    // any request the finished upload may have caused. Checking sooner could pass simply because
    // the portrait had not been changed yet.
    AwaitAnswers();
    Wait(40);   // until it has arrived
    AwaitAnswers();
    EXPECT_EQ(UserInfoManager::Instance().LookFace.Value(), head);
}

TEST_F(ProfileThreadsTest, LookAtOthers) {
    BobComes();
    // Bob sets his signature before Ann looks, so she has a text to recognise him by.
    BobSays(Id::NameplateChangeSignature, R"({"signature":"I play support."})");
    AwaitLobby();
    const std::string bobUid = std::to_string(*bob->role);
    GameUI::PlayerRow::ShowNameplate(bobUid);
    Await("LobbyNpCheckPanel", "SignatureText");
    EXPECT_EQ(Text("LobbyNpCheckPanel", "SignatureText"), "I play support.");
    Picture("other");
    Press("LobbyNpCheckPanel", "CheckDetailBtn");
    const std::string other = "LobbyPersonalInfoPanel_OtherPlayer";
    Await("LobbyPersonalInfoAttributePanel_OtherPlayer", "HeroSumText");
    Picture("other_profile");
    // Other players' profiles use panels of their own, whose names don't share one suffix: one
    // ends in _OtherPlayer, the other in _Other.
    for (const auto& [tab, panel, control] :
         {std::tuple("Notes", "LobbyPersonalInfoNotesPanel_OtherPlayer", "TypeToggle"),
          {"Credit", "LobbyCreditPanel_Other", "CreditNumText"}}) {
        Press(other, tab);
        Await(panel, control);
        Picture(std::string("other_") + tab);
    }
}

// Leaves a chosen interest, a half-typed signature and an open window behind as Ann, then logs in
// as Bob in the same run of the program and checks that none of them is still there.
TEST_F(ProfileThreadsTest, SwitchingAccountsClearsThePreviousProfile) {
    const std::string account = "WinMoniSDKPanel", start = "LobbyHomePanel",
                      interests = "LobbyCustomInterestLabelPanel", signature = "WindowCustomSignaturePanel";
    // Used for both accounts. It ends with the list of interests open, where the counter can be
    // read.
    const auto open = [&] {
        OpenProfile();
        ASSERT_TRUE(Until([&] {
            // Tries both buttons on every pass, because the window about the score may or may not
            // cover the nameplate. TryPress is used as either button can be absent.
            for (const auto& [panel, button] :   // a thing may have raised the score
                 {std::pair("WindowGetNameplateUpgaredPanel", "OKButton"), {plate.c_str(), "CustomUIRadiol"}})
                TryPress(panel, button);
            return Visible(custom, "InterestLable");
        }));
        Press(custom, "InterestLable");
        Await(interests, "ListContent");
    };
    BobComes();
    // Drops the connection that BobComes made, since the program itself logs in as Bob further
    // down.
    server.Do([&](DevServer::World&) { bob = nullptr; });
    AwaitLobby();
    open();
    PressRow(interests, "ListContent", 2);
    // Ann's choice must have been counted first; otherwise Bob's 0/3 would say nothing about
    // clearing.
    ASSERT_TRUE(Until([&] { return Text(interests, "labelNum") == "1/3"; }));
    Press(plate, "PenButton");
    // Typed but not confirmed, so the text exists only in the input field of a window that is
    // still open.
    Type(signature, "UIInputField", "Ann was here");

    AnySDKMono::Instance().onOfficalLogout();
    UserEnterMgr::BackReLogin();
    LogIn("bob");
    // The name is part of the condition because the home screen could still show Ann's for a while
    // after the login.
    ASSERT_TRUE(
        Until([&] { return InLobby() && Text(home, "NameText") == "Bob" && !Shown("LoadingPanel"); }));
    // Nobody closed this window, so the change of account has to do it.
    EXPECT_FALSE(Shown(signature.c_str()));
    open();
    EXPECT_EQ(Text(interests, "labelNum"), "0/3");
    EXPECT_EQ(Text(plate, "NameText"), "Bob");
    Press(plate, "PenButton");
    Await(signature, "UIInputField");
    // The window is opened again to see that its field was emptied, not just hidden with it.
    EXPECT_EQ(In(signature, "UIInputField")->Get<GameUI::UIInputField>()->Text(), "");
}
}   // namespace
