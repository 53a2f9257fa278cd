#pragma once
#include <memory>
#include <string>

// Carries the voices of each room from one member to the others. It hears no sound itself.
class VoiceRelay {
public:
    explicit VoiceRelay(const std::string& listenAt, int port = 0);   // throws std::runtime_error
    ~VoiceRelay();

    const std::string& Url() const { return url_; }   // for VoiceEngine::Init
    // Who may come by this name, and the key that he brings. The latest one counts.
    void Admit(const std::string& openId, const std::string& appKey);
    // Whether he belongs to that room. Nobody else gets in, and who doesn't any more is out at once.
    void SetMember(const std::string& openId, const std::string& room, bool belongs);

private:
    struct Work;
    std::string url_;
    std::unique_ptr<Work> work_;
};
