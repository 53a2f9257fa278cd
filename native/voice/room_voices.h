#pragma once
#include "native/voice/voice_engine.h"
#include <cstdint>
#include <span>

// Voice chat with this device's microphone and loudspeaker, through a VoiceRelay. One room at a time.
class RoomVoices : public VoiceEngine {
public:
    RoomVoices();
    ~RoomVoices() override;

    int Init(const std::string& appId, const std::string& appKey, const std::string& openId,
             const std::string& url) override;
    void Poll() override;
    void Pause() override;
    void Resume() override;
    int JoinTeamRoom(const std::string& room, int timeout) override;
    int QuitRoom(const std::string& room, int timeout) override;
    int SetSpeaker(bool open) override;
    int SetMic(bool open) override;
    int ForbidMemberVoice(int member, bool forbid, const std::string& room) override;
    std::vector<Member> Members(const std::string& room) override;

    // Called by the devices, each on its own thread: with what was recorded, and for what to play.
    void Record(std::span<const std::int16_t> samples);
    void Play(std::span<std::int16_t> samples);

private:
    struct Work;
    std::unique_ptr<Work> work_;
};
