#include "base/test_listener.h"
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
// Uses a microphone that records silence.
TEST(StandaloneVoice, IsRecordedAndPlayedBack) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    RecordPathArgs recorded;
    MediaState state{};
    const TestListener onRecorded = [&](const RecordPathArgs& args) { recorded = args; };
    const TestListener onState = [&](MediaState now) { state = now; };
    GameEventManager& game = GameEventManager::Instance();
    game.AddEventListener(SocialityEventDefine::MediaRecordResult, onRecorded);
    game.AddEventListener(SocialityEventDefine::MediaPlayState, onState);

    StandaloneMediaRecordSDK microphone;
    microphone.StartRecordAudio();
    std::this_thread::sleep_for(std::chrono::milliseconds(400));
    microphone.StopRecordAudio();
    EXPECT_EQ(recorded.code, 0);
    EXPECT_GT(recorded.length, 100);

    StandaloneMediaPlaySDK speaker;
    EXPECT_EQ(speaker.GetAudioLength(recorded.path), recorded.length);
    EXPECT_EQ(speaker.GetAudioLength("CMakeLists.txt"), 0);
    speaker.PlayAudio(recorded.path);
    EXPECT_EQ(state, MediaState::Running);
    for (int i = 0; i < 50 && state != MediaState::Finish; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        TimerManager::Instance().Update(0.1f);
    }
    EXPECT_EQ(state, MediaState::Finish);
    std::filesystem::remove(recorded.path);
}
}   // namespace
