/*
 * Keeps the latest messages of one chat and counts down the seconds until the player may write
 * again. A message that the kind's send function accepts starts the countdown; an interval of 2
 * raises the cooldown event with 2, 1 and 0. SendMessage() doesn't check the countdown itself.
 */
#include "lobby/chat/chat_channel.h"
#include "core/events/ui_event_manager.h"

bool ChatChannel::SendMessage(const std::string& content) {
    if (!kind_.send(content)) return false;
    StartChatCD();
    lastSelfContent_ = content;
    return true;
}

ChatData& ChatChannel::AddMessage(ChatData message) {
    // CheckChatString() shows the player a hint for an empty text, so an empty message must not
    // get there.
    if (!kind_.unfiltered && message.chatType != ChatType::SYSTEM && !message.content.empty())
        message.content = ChatTools::CheckChatString(message.content);
    messages_.push_back(std::move(message));
    if (messages_.size() > kind_.maxMessages) messages_.pop_front();
    return messages_.back();
}

ChatData* ChatChannel::GetMessageByIndex(int index) {
    return index >= 0 && index < GetMessageCount() ? &messages_[index] : nullptr;
}

int ChatChannel::UnreadNum() const {
    int unread = 0;
    for (const ChatData& message : messages_) unread += message.read;
    return unread;
}

void ChatChannel::SetRead() {
    for (ChatData& message : messages_) message.read = 0;
}

void ChatChannel::SetCD(int seconds) {
    cdTime_ = seconds;
    Raise(kind_.cooldownEvent, seconds);
}

void ChatChannel::StartChatCD() {
    // An old timer left running would tick along with the new one and shorten the wait.
    StopChatCD();
    if (kind_.interval < 1) return;
    cdTimer_ = TimerManager::Instance().AddTimer(1000, bind<&ChatChannel::OnSecond>(this), true);
    SetCD(kind_.interval);
}

void ChatChannel::OnSecond() {
    if (cdTime_ > 1)
        SetCD(cdTime_ - 1);
    else
        StopChatCD();
}

void ChatChannel::StopChatCD() {
    if (cdTimer_) TimerManager::Instance().RemoveTimer(std::exchange(cdTimer_, nullptr));
    if (cdTime_ > 0) SetCD(0);
}
