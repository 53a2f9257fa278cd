/*
 * Connects the chat to the rest of the program: its message receivers, its data and business
 * classes, its components and its panels. It also fills the port through which other code can look
 * for forbidden words without depending on the chat.
 */
#include "lobby/chat/chat_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/chat/chat_bar.h"
#include "lobby/chat/chat_business.h"
#include "lobby/chat/phrases.h"
#include "lobby/chat/private_chat.h"
#include "lobby/chat/public_chat.h"
#include "lobby/chat/screens/lobby_chat_panel.h"
#include "lobby/chat/screens/lobby_friend_panel.h"
#include "lobby/chat/screens/lobby_legion_chat_panel.h"
#include "lobby/chat/screens/lobby_public_chat_panel.h"
#include "lobby/chat/screens/lobby_world_channel_panel.h"
#include "lobby/chat/sensitive_word.h"
#include "lobby/chat/voice_messages.h"
#include "lobby/chat/voice_rooms.h"
#include "lobby/lobby_module.h"
#include "net/receivers.h"

void RegisterChat() {
    // Without this, the lobby's chat messages would not reach the handlers in the table.
    GameMsg::Receivers::Add(ChatMessages());
    RegisterVoiceRooms();
    UniverseClasses::Add<SensitiveWord, ChatManager, IntelligentGreetingsDataMgr, SpeedyChatDataMgr,
                         BattleTalkDataMgr, ChatBusiness>();
    // The instance is looked up at each call, so it needn't exist yet while the chat is being
    // registered.
    Ports::SensitiveWord::IsContainsFilterChar = [](const std::string& text) {
        return SensitiveWord::Instance().IsContainsFilterChar(text);
    };
    RegisterComponents<GameUI::UIChatBar, GameUI::UISystemMessageBar>();
    UniverseClasses::Add<HeroTalkDataMgr, QuickChatDataMgr, PublicChatDataMgr, PrivateChatDataMgr,
                         ChannelNameMgr, QJFriendTalkMgr, PublicChatBusiness, PrivateChatBusiness,
                         QJFriendTalkBusiness, VoiceRecordBusiness>();
    using namespace GameUI;
    // ChatTools::Open() refers to LobbyChatPanel only by a string; the class itself is made known
    // here.
    PanelClasses::Add<LobbyChatPanel, LobbyPublicChatPanel, LobbyMoreChannelPanel, LobbyWorldChannelPanel,
                      LobbyFriendPanel, LobbyLegionChatPanel>();
}
