#pragma once
#include "core/ui/lists/ui_list.h"
#include "lobby/chat/chat_bar.h"
#include "lobby/chat/chat_data.h"

namespace GameUI {
// A message in a chat's list: the player's own on one side, those of others on the other, or one from the
// system. A tap follows its link.
class LobbyPubChatIndex : public UIListItemBusiness {
public:
    LobbyPubChatIndex(ChannelType channel, float width, float freeWidth = 0)
        : channelType(channel), barW_(width), textMaxW_(freeWidth) {}

    // Fills a row and fits its bubble to the text. The time is placed `timeGap` beside the bubble, on the
    // left if negative.
    static void Fit(UIChatBar& view, const std::string& content, const std::string& time, float maxWidth,
                    float timeGap);

protected:
    void OnInit() override;
    void OnRefresh() override;
    void OnUpdate(float elapse) override;
    virtual ChatData* GetCurrentChatData() const;   // null if there is none
    virtual void SetRead(ChatData& message);
    Ctl<UIChatBar> chatSelfView{this, "ChatSelfView"}, chatOtherView{this, "ChatOhterView"};
    const ChannelType channelType;

private:
    void Show(UIChatBar& view, const ChatData& message, float timeGap);
    void OnHead();
    void OnClickText();
    void Follow(ChatData& message, const ChatClickData& link);

    Ctl<UIComponent> mainPanel{this, "MainPanel"};
    Ctl<UISystemMessageBar> chatSystemView{this, "ChatSystemView"};
    // Width of the list, and how much of it stays free beside a text; 0: as the row says.
    const float barW_, textMaxW_;
};
}   // namespace GameUI
