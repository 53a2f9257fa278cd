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
#include "net/receivers.h"

void RegisterChat() {
    GameMsg::Receivers::Add(ChatMessages());
    RegisterVoiceRooms();
    UniverseClasses::AddData<SensitiveWord>("SensitiveWord");
    UniverseClasses::AddData<ChatManager>("ChatManager");
    UniverseClasses::AddData<IntelligentGreetingsDataMgr>("IntelligentGreetingsDataMgr");
    UniverseClasses::AddData<SpeedyChatDataMgr>("SpeedyChatDataMgr");
    UniverseClasses::AddData<BattleTalkDataMgr>("BattleTalkDataMgr");
    UniverseClasses::AddBusiness<ChatBusiness>("ChatBusiness");
    Ports::SensitiveWord::IsContainsFilterChar = [](const std::string& text) {
        return SensitiveWord::Instance().IsContainsFilterChar(text);
    };
    RegisterComponent<GameUI::UIChatBar>("UIChatBar");
    RegisterComponent<GameUI::UISystemMessageBar>("UISystemMessageBar");
    UniverseClasses::AddData<HeroTalkDataMgr>("HeroTalkDataMgr");
    UniverseClasses::AddData<QuickChatDataMgr>("QuickChatDataMgr");
    UniverseClasses::AddData<PublicChatDataMgr>("PublicChatDataMgr");
    UniverseClasses::AddData<PrivateChatDataMgr>("PrivateChatDataMgr");
    UniverseClasses::AddData<ChannelNameMgr>("ChannelNameMgr");
    UniverseClasses::AddData<QJFriendTalkMgr>("QJFriendTalkMgr");
    UniverseClasses::AddBusiness<PublicChatBusiness>("PublicChatBusiness");
    UniverseClasses::AddBusiness<PrivateChatBusiness>("PrivateChatBusiness");
    UniverseClasses::AddBusiness<QJFriendTalkBusiness>("QJFriendTalkBusiness");
    UniverseClasses::AddBusiness<VoiceRecordBusiness>("VoiceRecordBusiness");
    using namespace GameUI;
    PanelClasses::Add<LobbyChatPanel, LobbyPublicChatPanel, LobbyMoreChannelPanel, LobbyWorldChannelPanel,
                      LobbyFriendPanel, LobbyLegionChatPanel>();
}
