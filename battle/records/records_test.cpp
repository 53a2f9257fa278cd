/*
 * Checks the binary format of recorded inputs, the reading of damaged parts, the display of
 * replayed touches and the way settings survive a recording. Most inputs are built with EncodeData
 * and read back with DecodeData or TakePackage. The tests with files write a part, cut it at
 * chosen lengths and count the packages that can still be read.
 */
#include "base/test_listener.h"
#include "battle/records/bytes.h"
#include "battle/records/events.h"
#include "battle/records/record_helper.h"
#include "battle/records/replay.h"
#include "battle/records/replay_panels.h"
#include "core/panels/panel_stage.h"
#include "core/settings/setting_config.h"
#include "core/start/app_fixture.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"

using namespace GameUI;

namespace {
struct Recorded : App {};

// Wraps the texts as received lobby messages of one frame, numbered from 1 in the order given.
RecordFramePackageData Package(int frame, std::initializer_list<std::string> texts) {
    RecordFramePackageData package{.Frame = frame};
    for (const std::string& text : texts) {
        FrameData data = EncodeData(LobbyMsgData{
            .remoteType = RemoteType::LOBBY, .IMsgID = 506, .msgType = MsgType::Recv, .content = text});
        data.Frame = frame;
        data.Num = int(package.lstFrameData.size()) + 1;
        package.lstFrameData.push_back(std::move(data));
    }
    return package;
}

// The format that other clients write and read.
TEST_F(Recorded, InputsKeepTheirBinaryFormat) {
    // The expected bytes are put together field by field: the four numbers, then true and the
    // length 2 in front of the text "ab".
    std::string scene;
    Put(scene, 2);
    Put(scene, std::int64_t(70));
    Put(scene, 3);
    Put(scene, 1000);
    Put(scene, true);
    Put(scene, 2);
    EXPECT_EQ(EncodeData(RunSceneData{SceneType(2), 70, 3, 1000, "ab"}).Content, scene + "ab");
    EXPECT_EQ(EncodeData(CombatHeartData()).Content.size(), 28u);
    // 60 is 0x3C and its lowest byte comes first. The length 9 is given explicitly, because a
    // literal alone would end at its first zero.
    EXPECT_EQ(EncodeData(FPSData{60}).Content, std::string("\x3C\0\0\0\0\0\0\0\0", 9));
    const FrameData fingers = EncodeData(FingerDataList{{{103, true, 0.5f, 0.25f}, {104, false, 0, 1}}});
    // 4 bytes for the whole list and 13 for each finger: 4 for the index, 1 for down and 4 for
    // each coordinate, 30 in all.
    EXPECT_EQ(fingers.Content.size(), 4 + 2 * 13u);

    FingerDataList read;
    EXPECT_EQ(DecodeData(read, fingers), AnyInputError::Success);
    EXPECT_TRUE(read.list.at(0).down && read.list.at(1).y == 1);
    FPSData other;
    // Data of another type is refused by its type, before its length matters.
    EXPECT_EQ(DecodeData(other, fingers), AnyInputError::ArgsNull);
    // Tries the lengths 0 to 29: wherever the data is cut, decoding must report it and not return
    // a partial list as a success.
    for (std::size_t length = 0; length < fingers.Content.size(); ++length) {
        FrameData cut = fingers;
        cut.Content.resize(length);
        EXPECT_EQ(DecodeData(read, cut), AnyInputError::LengthError) << length;
    }
}

// Shown in front of the camera at their recorded positions. The pointer is there, too: otherwise recorded
// clicks would send the hero to the mouse of whoever watches.
TEST(RecordPanels, ShowRecordedTouches) {
    PanelStage stage({1280, 720}, "en", [] {
        RegisterPanels();
        PanelClasses::Add<SimulationPlayPanel>();
    });
    stage.Open("SimulationPlayPanel");
    // These indexes lack the RelativeIndexOffset that the recorder adds, and the positions are
    // pixels: 250, 240 is expected again on the screen below. The second finger is up, so its
    // point must stay hidden.
    PlayFrameData(EncodeData(FingerDataList{{{0, true, 250, 240}, {1, false, 9, 9}}}));
    // TouchesData is already empty when the frame runs, yet the pointer and the red point must
    // keep the played position.
    SimulationInput::Clear();
    stage.Frames(1);
    EXPECT_EQ(stage.engine.Input().PointerPosition(), Vector2(250, 240));
    EXPECT_FALSE(stage.Find<UIImage>("RedPoint1").Visiable());
    const UIImage& point = stage.Find<UIImage>("RedPoint0");
    const Camera& camera = *UIRoot::Instance().Camera();
    const Vector3 onScreen = camera.WorldToScreen(point.Owner().WorldPosition());
    EXPECT_TRUE(point.Visiable());
    EXPECT_NEAR(onScreen.x, 250, 1);
    EXPECT_NEAR(onScreen.y, 240, 1);
    // A point nearer than the near plane would be clipped, although its x and y are right.
    EXPECT_GT(onScreen.z, camera.nearPlane);
}

TEST_F(Recorded, DamagedPartsAreReadUpToTheDamage) {
    std::string part;
    std::vector<std::size_t> ends;
    for (int frame = 1; frame <= 2000; ++frame) {
        // Each frame has its own number as text, such as 7919 for frame 1 and 15838 for frame 2,
        // so a lost or swapped package shows up. ends[i] is where frame i + 1 ends.
        part += WritePackage(Package(frame, {std::to_string(frame * 7919), "some text"}));
        ends.push_back(part.size());
    }
    const std::string path = FileManager::Instance().GetCachePath("Rec/Part_0.rec");
    // Reads the part again and counts its packages. TakePackage shortens rest; if it throws, the
    // increment is skipped, so a cut package isn't counted, and whole becomes false.
    const auto packages = [&](bool& whole) {
        const std::string raw = RecordFileTools::ReadPart(path, whole);
        int count = 0;
        try {
            for (std::string_view rest = raw; !rest.empty(); ++count)
                EXPECT_EQ(TakePackage(rest).lstFrameData.at(0).Content,
                          Package(0, {std::to_string((count + 1) * 7919)}).lstFrameData[0].Content);
        } catch (const EndOfBytes&) {
            whole = false;
        }
        return count;
    };
    bool whole = false;
    FileManager::Instance().WriteFile(path, part);
    EXPECT_EQ(packages(whole), 2000);
    EXPECT_TRUE(whole);
    // ends[99] is the end of the 100th package; the 30 bytes after it are the start of the 101st,
    // which can't be completed.
    FileManager::Instance().WriteFile(path, part.substr(0, ends[99] + 30));
    EXPECT_EQ(packages(whole), 100);
    EXPECT_FALSE(whole);

    FileManager::Instance().WriteFile(path, part);
    EXPECT_TRUE(RecordFileTools::TryCompressFile(path));
    EXPECT_FALSE(RecordFileTools::TryCompressFile(path)) << "it is already";
    const std::string packed = FileManager::Instance().ReadFile(path);
    EXPECT_LT(packed.size(), part.size() / 2);
    EXPECT_EQ(packages(whole), 2000);
    EXPECT_TRUE(whole);
    // One missing byte at the end of the compressed part loses no package, but the part must no
    // longer count as whole.
    FileManager::Instance().WriteFile(path, packed.substr(0, packed.size() - 1));
    EXPECT_EQ(packages(whole), 2000);
    EXPECT_FALSE(whole);
    // So little of the compressed part yields no package, and reading it must end without an error
    // that escapes.
    for (const std::size_t length : {0u, 3u, 5u, 10u, 12u}) {
        FileManager::Instance().WriteFile(path, packed.substr(0, length));
        EXPECT_EQ(packages(whole), 0) << length;
    }
}

TEST_F(Recorded, SettingsComeBackAsTheyWere) {
    SettingConfig settings, others;
    settings.SkillCD.SetValue(false);
    settings.JoystickSensitivity.SetValue(6.6f);
    settings.RotateSpeed.SetValue(12.5f);
    settings.OperatorMode.SetValue(ESkillInputType::ESIT_Gamepad);
    FrameData recorded;
    // Stands in for the recorder and keeps a copy of the last data sent.
    const TestListener onFrame = [&](const EventArg& data) { recorded = *data.As<FrameData>(); };
    UIEventManager::Instance().AddEventListener(NormalEvent::RECORD_REC_FRAMEDATA, onFrame);
    RecordHelper::RecSettingConfig(settings);
    EXPECT_EQ(recorded.DataType, RecordDataType::NONE) << "nothing is recorded";
    RecordInfoManager::SetModel(SimulationPlayState::Rec);
    RecordHelper::RecSettingConfig(settings);
    // The model is shared state, so it is set back before the replaying half of the test.
    RecordInfoManager::SetModel(SimulationPlayState::NONE);
    SettingConfigRecord record;
    ASSERT_EQ(DecodeData(record, recorded), AnyInputError::Success);
    RecordHelper::OnSettingConfig(others, record.content);
    EXPECT_FALSE(others.SkillCD.Value());
    // The fraction of this setting is lost, 6.6 becomes 6, while RotateSpeed below keeps its 12.5.
    EXPECT_EQ(others.JoystickSensitivity.Value(), 6);
    EXPECT_EQ(others.RotateSpeed.Value(), 12.5f);
    EXPECT_EQ(others.OperatorMode.Value(), ESkillInputType::ESIT_Joystick) << "there is no gamepad";

    // An older recording lacks the newest setting.
    others.SkillCD.SetValue(true);
    others.SettingVersion.SetValue(7);
    // Cutting at the last comma removes the final value. The values before it must still be
    // applied, and the setting without a value keeps its 7.
    RecordHelper::OnSettingConfig(others, record.content.substr(0, record.content.rfind(',')));
    EXPECT_FALSE(others.SkillCD.Value());
    EXPECT_EQ(others.SettingVersion.Value(), 7);
}
}   // namespace
