#include "base/timer.h"
#include "core/events/game_event_manager.h"
#include "native/packages/file_manager.h"
#include "native/packages/test_folder.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"
#include "platform/sdk/standalone_voice.h"
#include <filesystem>
#include <gtest/gtest.h>
#include <thread>

namespace {
struct Player : Object {
    void OnRecorded(const RecordPathArgs& args) { recorded = args; }
    void OnPlays(MediaState now) { state = now; }
    RecordPathArgs recorded;
    MediaState state{};
};

// Uses a microphone that records silence.
TEST(StandaloneVoice, IsRecordedAndPlayedBack) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const Ref<Player> player = make<Player>();
    GameEventManager& game = GameEventManager::Instance();
    game.AddEventListener(SocialityEventDefine::MediaRecordResult, bind<&Player::OnRecorded>(player.get()));
    game.AddEventListener(SocialityEventDefine::MediaPlayState, bind<&Player::OnPlays>(player.get()));

    StandaloneMediaRecordSDK microphone;
    microphone.StartRecordAudio();
    std::this_thread::sleep_for(std::chrono::milliseconds(400));
    microphone.StopRecordAudio();
    EXPECT_EQ(player->recorded.code, 0);
    EXPECT_GT(player->recorded.length, 100);

    StandaloneMediaPlaySDK speaker;
    EXPECT_EQ(speaker.GetAudioLength(player->recorded.path), player->recorded.length);
    EXPECT_EQ(speaker.GetAudioLength("CMakeLists.txt"), 0);
    speaker.PlayAudio(player->recorded.path);
    EXPECT_EQ(player->state, MediaState::Running);
    for (int i = 0; i < 50 && player->state != MediaState::Finish; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        TimerManager::Instance().Update(0.1f);
    }
    EXPECT_EQ(player->state, MediaState::Finish);
    std::filesystem::remove(player->recorded.path);
}
}   // namespace
