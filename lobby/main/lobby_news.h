#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/chat/chat_data.h"
#include "lobby/main/lobby_main_part.h"

namespace GameUI {
// The lower edge of the main screen: the latest line of the chat, buttons for the chat and the tasks, and a
// bubble that announces waiting rewards now and then.
class LobbyNews final : public LobbyMainPart {
    Text chatContent{this, "ChatContent"};
    Ctl<UIComponent> taskBubbleTip{this, "TaskBubbleTip"};
    Ctl<UIFxImage> speakerEffect{this, "UIFxVariety"};   // the character who says it
    Button taskButton{this, "TaskButton", click<&LobbyNews::OnClickTasks>};
    Button chatButton{this, "ChatButton", click<&LobbyNews::OnClickChat>};
    Image taskRedImage{this, "TaskRedImg"};
    Text taskRedRewardNumberText{this, "TaskRedRewardNumberText"};

public:
    using LobbyMainPart::LobbyMainPart;
    void OnStart() override;
    void OnShow() override { ShowTaskRewardNumber(); }

    static std::string GetContent(const ChatData& message);   // as shown in the line

private:
    static int GetTaskRewardNumber();
    void ShowTaskRewardNumber();
    void ShowLatest();
    void OnChatRefresh(const ChatData& chat);
    void OnShowTaskBubbleTip();
    void OnHideTaskBubbleTip();
    void Speak(const char* variety);
    void OnClickTasks() { Open("LobbyTaskPanel"); }
    void OnClickChat();
};
}   // namespace GameUI
