#include "lobby/chat/chat_module.h"
#include "core/app/universe_classes.h"
#include "engine/template.h"
#include "lobby/chat/chat_bar.h"
#include "lobby/chat/phrases.h"

void RegisterChat() {
    RegisterComponent<GameUI::UIChatBar>("UIChatBar");
    RegisterComponent<GameUI::UISystemMessageBar>("UISystemMessageBar");
    UniverseClasses::AddData<HeroTalkDataMgr>("HeroTalkDataMgr");
    UniverseClasses::AddData<QuickChatDataMgr>("QuickChatDataMgr");
    UniverseClasses::AddData<SpeedyChatDataMgr>("SpeedyChatDataMgr");
}
