/*
 * Declares the legion's chat tab, which adds voice recording and the handling of a writing ban to
 * the shared voice chat panel.
 */
#pragma once
#include "lobby/chat/screens/chat_panel.h"

namespace GameUI {
// The chat's tab for the legion, with its members beside it.
class LobbyLegionChatPanel final : public VoiceChatPanel {
    using This = LobbyLegionChatPanel;
    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    int Count() const override;
    ChatData* MessageAt(int index) const override;
    Ref<UIListItemBusiness> NewRow() const override;
    void SetRead() override;
    void OnClickSendMessage() override;
    float RowHeight(const ChatData& message, float text) const override;
    // These three need recorder_, which OnInit creates.
    void OnTalkDown() override { recorder_->Press(); }
    void OnTalkDrag(const Gesture& gesture) override { recorder_->Drag(gesture); }
    void OnTalkUp() override { recorder_->Release(); }

    void OnMessage();
    void OnCoolDown(int seconds);
    void OnBanSecond();
    void StopBan();
    void Speak(const std::string& path, std::int64_t milliseconds);

    // Handed to the recorder and watched by ShowTalk from OnShow on; declared before recorder_, so
    // it is destroyed after it.
    TalkRecorder::State talk_;
    Ref<TalkRecorder> recorder_;
    Ref<ITimer> banTalkTimer_;   // runs while the player is banned from writing here

public:
    LobbyLegionChatPanel() : VoiceChatPanel({.send = "ButtonSendMessage"}) {}
};
}   // namespace GameUI
