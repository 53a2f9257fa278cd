#pragma once
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "lobby/chat/talk_recorder.h"
#include "platform/sdk/sdk_records.h"
#include <map>

// Voice messages: those being sent, and whether the device can send any.
class QJFriendTalkMgr : public TDataSingleton<QJFriendTalkMgr> {
public:
    bool BInit = false;
    TSimpleNotifier<bool> BroadActive;   // the chats show the button to speak instead of the input field

    // Sends a message, and keeps it until the service reports the result. Does nothing without a service.
    void Send(TalkContent message);
    std::optional<TalkContent> Take(const std::string& msgId);   // empty and logged if the message is unknown

protected:
    void OnUnload() override;

private:
    std::map<std::string, TalkContent> pendingMessages_;
};

// Starts the service for voice messages, records those to friends, and adds the messages of friends and the
// legion to their chats.
class QJFriendTalkBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnLogin(const EventArg& argument);
    void OnInitialised(const std::string& code);
    void OnSent(const std::string& msgId);
    void OnSendFailed(const std::string& msgId);
    void OnReceived(const TalkContent& message);
    void OnMusic(bool on);
    void OnBroadActive(bool active);
    void OnDown();
    void OnDrag(const Gesture& gesture);
    void OnUp();
    void OnSelected(const std::string& uid);
    void Send(const std::string& path, std::int64_t milliseconds);

    Ref<TalkRecorder> recorder_;
    std::string recipient_;   // selected when the button was pressed
};

// Reports to the lobby during a battle whether the player's microphone is open.
class VoiceRecordBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnMicrophone(bool open);
};
