#pragma once
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "lobby/chat/talk_recorder.h"
#include "platform/sdk/sdk_records.h"
#include <map>

struct SDKResultArgs;

// Spoken messages: those on their way, and whether the device can send any.
class QJFriendTalkMgr : public TDataSingleton<QJFriendTalkMgr> {
public:
    bool BInit = false;
    TSimpleNotifier<bool> BroadActive;   // the chats show the button to speak in place of the keyboard

    // Sends it, and knows it until the service tells how that went. Nothing without a service.
    void Send(TalkContent message);
    std::optional<TalkContent>
    Take(const std::string& msgId);   // none, with a line in the log: it isn't known

protected:
    void OnUnload() override;

private:
    std::map<std::string, TalkContent> sending_;
};

// Starts the service for spoken messages, lets the player speak to his friends, and puts what was said there
// and in the legion into the chats.
class QJFriendTalkBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnLogin(const EventArg& account);
    void OnInitialised(const std::string& code);
    void OnSent(const std::string& msgId);
    void OnSendFailed(const std::string& msgId);
    void OnReceived(const TalkContent& message);
    void OnMusic(bool on);
    void OnBroadActive(bool active);
    void OnDown();
    void OnDrag(const Gesture& gesture);
    void OnUp();
    void Send(const std::string& path, std::int64_t milliseconds);

    Ref<TalkRecorder> recorder_;
};

// Tells the lobby during a battle whether the player's microphone is open.
class VoiceRecordBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnMicrophone(bool open);
};
