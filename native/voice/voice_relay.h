#pragma once
#include <memory>
#include <string>

// Forwards the voices in each room from one member to the others, without decoding them.
class VoiceRelay {
public:
    explicit VoiceRelay(const std::string& listenAt, int port = 0);   // throws if it can't listen there
    ~VoiceRelay();

    const std::string& Url() const { return url_; }   // for VoiceEngine::Init
    // Allows somebody to connect with this name and key. Only the latest key is valid.
    void Admit(const std::string& openId, const std::string& appKey);
    // Sets whether somebody belongs to a room. Nobody else may enter, and whoever no longer belongs there is
    // removed at once.
    void SetMember(const std::string& openId, const std::string& room, bool isMember);

private:
    struct Work;
    std::string url_;
    std::unique_ptr<Work> work_;
};
