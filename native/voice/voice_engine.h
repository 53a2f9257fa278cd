#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

// Transmits live voices between the members of a room, who all use the same name for it. Functions return 0
// on success. Later results are reported by the functions below, from within Poll().
class VoiceEngine {
public:
    // Creates a RoomVoices; if it isn't set, there is no voice chat.
    static inline std::function<std::unique_ptr<VoiceEngine>()> Create;

    struct Member {
        int id;
        std::string openId;
    };

    virtual ~VoiceEngine() = default;
    virtual int Init(const std::string& appId, const std::string& appKey, const std::string& openId,
                     const std::string& url) = 0;
    virtual void Poll() = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
    virtual int JoinTeamRoom(const std::string& room, int timeout) = 0;   // milliseconds
    virtual int QuitRoom(const std::string& room, int timeout) = 0;
    virtual int SetSpeaker(bool open) = 0;
    virtual int SetMic(bool open) = 0;
    virtual int ForbidMemberVoice(int member, bool forbid, const std::string& room) = 0;
    virtual std::vector<Member> Members(const std::string& room) = 0;

    std::function<void(int code, const std::string& room, int member)> OnJoined, OnQuit;
    std::function<void()> OnMembers = [] {};   // the members of the room have changed
};
