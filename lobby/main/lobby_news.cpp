/*
 * Feeds a one-line chat display, a reward counter and a blinking task bubble. Chat events go
 * straight to OnChatRefresh, while ShowLatest fills the line once at the start from what the
 * channels already hold. The bubble runs on two timer handlers that start each other, so OnStart
 * has to set off just the first one.
 */
#include "lobby/main/lobby_news.h"
#include "core/panels/windows/window.h"
#include "core/ui/effects/ui_fx_sprite.h"
#include "lobby/achievements/achievements.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/private_chat.h"
#include "lobby/chat/public_chat.h"
#include "lobby/common/events.h"
#include "lobby/tasks/daily_tasks.h"
#include "lobby/tasks/main_tasks.h"

using namespace GameUI;

namespace {
constexpr int bubbleHiddenMs = 8000, bubbleShownMs = 4000;
}

void LobbyNews::OnStart() {
    taskBubbleTip->SetActive(false);
    Listen<&LobbyNews::OnChatRefresh>(whileStarted, LobbyEvent::LOBBY_CHAT_REFRESH);
    Listen<&LobbyNews::OnChatRefresh>(whileStarted, LobbyEvent::LOBBY_LEGIONCHAT_REFRESH);
    Listen<&LobbyNews::ShowTaskRewardNumber>(whileStarted, LobbyEvent::LOBBY_RED_STATE);
    // The first bubble waits a full hidden phase. From then on a cycle lasts 8000 + 4000 ms, or 12
    // seconds.
    Core().Timer().AddTimer(bubbleHiddenMs, bind<&LobbyNews::OnShowTaskBubbleTip>(this));
    ShowLatest();
}

// Shows the latest message from before this screen opened, such as from during a battle.
void LobbyNews::ShowLatest() {
    PublicChatDataMgr& channel = PublicChatDataMgr::Instance();
    const Ref<ChatChannel>& legion = ChatManager::Instance().LegionChannel();
    const ChatData* const lastPublic = channel.GetPubChatDataByIndex(channel.GetCurPubChatCount() - 1);
    // An empty channel gives the index 0 - 1 = -1, so this relies on the lookup answering null for
    // it. A player without a legion has no legion channel at all.
    const ChatData* const lastLegion =
        legion ? legion->GetMessageByIndex(legion->GetMessageCount() - 1) : nullptr;
    // The legion's message must be strictly newer to win: with equal times the public one is
    // shown. If neither exists, the line keeps its text.
    if (const ChatData* const latest =
            !lastPublic || (lastLegion && lastLegion->time > lastPublic->time) ? lastLegion : lastPublic)
        OnChatRefresh(*latest);
}

void LobbyNews::OnChatRefresh(const ChatData& chat) { chatContent->SetText(GetContent(chat)); }

// Tabs other than legion and public get no channel prefix.
std::string LobbyNews::GetContent(const ChatData& message) {
    const bool isLegion = message.tabType == EChatTabType::Legion;
    const std::string channel = isLegion                                  ? LocalText("Chat.Legion")
                                : message.tabType == EChatTabType::Public ? LocalText("Chat.Public")
                                                                          : "";
    const std::string text = !message.qjTalk ? message.ShowText()   // without a room's address
                             : isLegion      ? LocalText("QJTalk_LegionNewMainTip")
                                             : "";
    return channel + LocalText("Chat.Line", message.name, text);
}

// The sum decides about the bubble, but the red image depends on IsLit(TaskRed), so the two can
// disagree for a while.
int LobbyNews::GetTaskRewardNumber() {
    return AchievementMgr::Instance().ListAchievementNumbersCount() +
           TaskDataMgr::Instance().WaitingRewardCount() +
           MainTaskItemDataMgr::Instance().GetCompleteNotGetCount();
}

void LobbyNews::ShowTaskRewardNumber() {
    const bool lit = IsLit(RedPointType::TaskRed);
    taskRedImage->SetActive(lit);
    taskRedRewardNumberText->SetText(lit ? std::to_string(GetTaskRewardNumber()) : "");
}

void LobbyNews::OnShowTaskBubbleTip() {
    taskBubbleTip->SetActive(GetTaskRewardNumber() > 0);
    // Started even when no reward waits and the bubble stays hidden; otherwise the cycle would end
    // here for good.
    Core().Timer().AddTimer(bubbleShownMs, bind<&LobbyNews::OnHideTaskBubbleTip>(this));
    Speak("idle");
}

void LobbyNews::OnHideTaskBubbleTip() {
    Core().Timer().AddTimer(bubbleHiddenMs, bind<&LobbyNews::OnShowTaskBubbleTip>(this));
    Speak("stand");
    taskBubbleTip->SetActive(false);
}

void LobbyNews::Speak(const char* variety) {
    // A hidden or unloaded effect skips this change of pose and gets the next one from the timers.
    if (speakerEffect->Visiable() && speakerEffect->fxSprite())
        speakerEffect->fxSprite()->SetVariety("UI_xiaoqiao", std::string(variety));
}

void LobbyNews::OnClickChat() {
    if (PublicChatDataMgr::Instance().CurChannelId() < 1) return Window::Hint("Chat.NotChannel");
    ChatTools::Open(Core(), EChatTabType::Public, eChatOpenFromType::Public);
}
