/*
 * Turns what the client does and receives into inputs for RecordHelper::Record or RecordLater,
 * which drop them unless recording is on. Settings are stored as one line of comma-separated
 * numbers, written and read back through the same table, so a setting must keep its position.
 * Other code reaches the recorder through ports, which RegisterRecordHelper fills. A user-token
 * message loses its token before it is stored.
 */
#include "battle/records/record_helper.h"
#include "base/numbers.h"
#include "core/app/ports.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/setting_config.h"
#include "net/battle/framed_socket_event_handler.h"
#include "net/ping/ping_service.h"
#include "net/ports.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/battle_msg_proto.h"

// Stores the scene with the place of the next package, so that replay can jump there. With part 2
// and position 5000, the reader loads part 2 and skips 5000 bytes of its decompressed content.
void RecordHelper::RecRunScene(SceneType scene, const std::string& text) {
    const RecordInfoManager& info = RecordInfoManager::Instance();
    Record(RunSceneData{.sceneType = scene,
                        .filePosition = info.CurWriteFileStreamPosition,
                        .fileIndex = info.fileIndex,
                        .bjTime = int(LobbyTimerFormat::GetTimeStamp()),
                        .content = text});
}

// ---- Settings: comma-separated numbers with fixed positions

namespace {
struct RecordedSetting {
    std::size_t index;
    float (*get)(const SettingConfig&);
    void (*set)(SettingConfig&, float);
};

// Builds the row of a setting that has Value() and SetValue(). Member is a template argument, so
// the lambdas capture nothing and convert to the plain function pointers a constexpr row needs.
template <auto Member> constexpr RecordedSetting At(std::size_t index) {
    using Choice = std::remove_reference_t<decltype(std::declval<SettingConfig>().*Member)>;
    using T = std::remove_cvref_t<decltype(std::declval<const Choice&>().Value())>;
    return {index, [](const SettingConfig& settings) { return float((settings.*Member).Value()); },
            [](SettingConfig& settings, float number) {
                // A bool becomes true only for 1; 2 gives false. Types other than bool and float
                // go through int.
                if constexpr (std::is_same_v<T, bool>)
                    (settings.*Member).SetValue(Saturate<int>(number) == 1);
                else if constexpr (std::is_same_v<T, float>)
                    (settings.*Member).SetValue(number);
                else
                    (settings.*Member).SetValue(T(Saturate<int>(number)));
            }};
}

// The order of rows is free, as only the index decides the place in the line: Acceleration is
// first here but has position 10. FulHD is read and assigned directly, so it needs its own
// lambdas. JoystickSensitivity loses its fraction when recorded: 3.7 is stored as 3.
constexpr RecordedSetting settingRows[] = {
    At<&SettingConfig::Acceleration>(10),
    At<&SettingConfig::AliveVibrate>(22),
    At<&SettingConfig::AntiAliasing>(8),
    At<&SettingConfig::AuxiliaryMode>(28),
    At<&SettingConfig::BackgroundVolume>(18),
    At<&SettingConfig::BuildingName>(2),
    At<&SettingConfig::CameraDragMoveSpeed>(36),
    At<&SettingConfig::CameraJoystickMoveSpeed>(37),
    At<&SettingConfig::CameraMoveMode>(24),
    At<&SettingConfig::CancelKey>(40),
    At<&SettingConfig::ClientRecorded>(39),
    At<&SettingConfig::Debug>(6),
    At<&SettingConfig::DiySkillMode>(32),
    At<&SettingConfig::DynamicFoliage>(38),
    At<&SettingConfig::EffectQuality>(20),
    At<&SettingConfig::EffectVolume>(19),
    {9, [](const SettingConfig& settings) { return float(settings.FulHD); },
     [](SettingConfig& settings, float number) { settings.FulHD = Saturate<int>(number) == 1; }},
    At<&SettingConfig::HeroName>(3),
    At<&SettingConfig::HighCamera>(31),
    At<&SettingConfig::JoystickPositionCenter>(25),
    {34, [](const SettingConfig& settings) { return std::trunc(settings.JoystickSensitivity.Value()); },
     [](SettingConfig& settings, float number) { settings.JoystickSensitivity.SetValue(number); }},
    At<&SettingConfig::LastHit>(29),
    At<&SettingConfig::LivePushBall>(15),
    At<&SettingConfig::Mic>(14),
    At<&SettingConfig::MusicEnable>(16),
    At<&SettingConfig::OperatorMode>(4),
    At<&SettingConfig::Outline>(11),
    At<&SettingConfig::Platform>(0),
    At<&SettingConfig::RealShadow>(7),
    At<&SettingConfig::RecommendMode>(33),
    At<&SettingConfig::ReSearch>(30),
    At<&SettingConfig::RotateSpeed>(35),
    At<&SettingConfig::SettingVersion>(41),
    At<&SettingConfig::ShoppingOptions>(27),
    At<&SettingConfig::SkillCD>(12),
    At<&SettingConfig::SoliderName>(1),
    At<&SettingConfig::SoundEnable>(17),
    At<&SettingConfig::TargetLockMode>(5),
    At<&SettingConfig::TargetSearchType>(26),
    At<&SettingConfig::ViewQuality>(23),
    At<&SettingConfig::Vibrate>(21),
    At<&SettingConfig::Voip>(13),
};
static_assert(
    [] {
        // With 42 rows, each index from 0 to 41 must occur once. RecSettingConfig relies on it:
        // its list is as long as the table, so a gap would mean a position left at 0.
        for (std::size_t index = 0; index < std::size(settingRows); ++index)
            if (std::ranges::count(settingRows, index, &RecordedSetting::index) != 1) return false;
        return true;
    }(),
    "each number from 0 on is needed once: a new setting has the next one");
}   // namespace

void RecordHelper::RecSettingConfig(const SettingConfig& settings) {
    std::vector<float> numbers(std::size(settingRows));
    for (const RecordedSetting& row : settingRows) numbers.at(row.index) = row.get(settings);
    SettingConfigRecord record;
    for (const float number : numbers)
        record.content += Format(record.content.empty() ? "{0}" : ",{0}", number);
    Record(record);
}

// Finds each number by its position. A line of 40 numbers ends at position 39, so CancelKey and
// SettingVersion keep their values. An entry that doesn't parse leaves its setting alone too.
void RecordHelper::OnSettingConfig(SettingConfig& settings, std::string_view record) {
    const std::vector<std::string> numbers = Split(record, ",");
    for (const RecordedSetting& row : settingRows)
        if (row.index < numbers.size())
            if (const auto number = ParseNumber<float>(numbers[row.index])) row.set(settings, *number);
    // Must follow the loop, which may just have set the gamepad mode from the recording.
    if (!DefineConfigMgr::SupportGamepad && settings.OperatorMode.Value() == ESkillInputType::ESIT_Gamepad)
        settings.OperatorMode.SetValue(ESkillInputType::ESIT_Joystick);
}

// ---- Ports

namespace {
using namespace GameMsg;

// The player's token for the battle isn't recorded.
std::string WithoutToken(std::string_view package) {
    // Parses only what follows the header. Encoding the message again builds a new package, whose
    // length can differ from that of the old one.
    MsgUserToken message;
    message.Deserialize(package.substr(CombatPackage::HeaderLength));
    message.Token = "";
    return CombatPackage::encode(EGameMsgProto::_MSG_USERTOKEN, message.SerializeToBytes());
}

// Expects a whole package with its header, as WithoutToken skips HeaderLength bytes. Other
// messages are copied unchanged.
std::string WithoutSecrets(int id, std::string_view package) {
    return id == EGameMsgProto::_MSG_USERTOKEN ? WithoutToken(package) : std::string(package);
}

// If Take finds no package, the event is still recorded, just without id and content.
void RecUDPEvent(SocketEventType event, std::string_view package) {
    UDPData data{.socketEventType = event, .remoteType = RemoteType::COMBAT};
    if (const auto received = CombatPackage::Take(package)) {
        data.IMsgID = received->id;
        data.content = WithoutSecrets(received->id, received->bytes);
        // The content is stored as a whole package; Offset is 0 for Rts messages and skips the
        // header for others. Length comes from the stored content, not the received bytes, because
        // removing a token can change the size.
        data.Offset = CombatSocketEventHandler::IsRtsMsg(data.IMsgID) ? 0 : int(CombatPackage::HeaderLength);
        data.Length = int(data.content.size()) - data.Offset;
    }
    RecordHelper::RecordLater(data);
}
}   // namespace

// Whether recording is on is tested at each call and not here, so the ports can be filled before
// recording starts.
void RegisterRecordHelper() {
    namespace Port = Ports::RecordHelper;
    Port::RecFPS = [](int rate) { RecordHelper::Record(FPSData{.FPS = rate}); };
    Port::RecRunScene = RecordHelper::RecRunScene;
    Port::RecUDPEvent = RecUDPEvent;
    Port::RecLobbyMsg = [](int id, const std::string& json, MsgType type, RemoteType from,
                           PackageType package) {
        RecordHelper::Record(LobbyMsgData{.remoteType = from,
                                          .IMsgID = id,
                                          .sendDatatype = int(package),
                                          .msgType = type,
                                          .content = json});
    };
    Port::RecCombatMsg = [](int id, std::string_view package, RemoteType to) {
        RecordHelper::Record(CombatMsgData{.remoteType = to,
                                           .IMsgID = id,
                                           .msgType = MsgType::Send,
                                           .content = WithoutSecrets(id, package)});
    };
    Port::RecCombatHeart = [](HeartBeatType type, const PingArgs& ping) {
        RecordHelper::Record(CombatHeartData{.heartBeatType = type,
                                             .index = ping.index,
                                             .deltaTime = ping.deltaTime,
                                             .recvTime = ping.recvTime,
                                             .sendTime = ping.sendTime});
    };
}
