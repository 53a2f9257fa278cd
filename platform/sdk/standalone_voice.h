#pragma once
#include "base/timer.h"
#include "platform/sdk/sdk.h"

// Records the player's voice with a desktop's microphone, as a WAV file.
class StandaloneMediaRecordSDK : public IMediaRecordSDK {
public:
    ~StandaloneMediaRecordSDK() override;
    void StartRecordAudio() override;
    void StopRecordAudio() override;   // answers with the file, or that there is none
    void PauseRecordAudio() override { Pause(true); }
    void ResumeRecordAudio() override { Pause(false); }

private:
    void Pause(bool pause);
    std::uint32_t microphone_ = 0;
};

// Plays such files.
class StandaloneMediaPlaySDK : public IMediaPlaySDK {
public:
    ~StandaloneMediaPlaySDK() override;
    void PlayAudio(const Text& recordPath) override;
    void StopPlayAudio() override;
    void PausePlayAudio() override { Pause(true); }
    void ResumePlayAudio() override { Pause(false); }
    std::int64_t GetAudioLength(const Text& path) override;   // milliseconds; 0 if it can't be played

private:
    struct Watch;
    void Pause(bool pause);
    void Close();
    std::uint32_t speaker_ = 0;
    Ref<Object> watch_;   // checks whether it has finished
    Ref<ITimer> timer_;
};
