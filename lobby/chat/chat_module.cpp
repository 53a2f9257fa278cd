#include "lobby/chat/chat_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "engine/template.h"
#include "lobby/chat/chat_bar.h"
#include "lobby/chat/chat_business.h"
#include "lobby/chat/phrases.h"
#include "lobby/chat/sensitive_word.h"

void RegisterChat() {
    UniverseClasses::AddData<SensitiveWord>("SensitiveWord");
    UniverseClasses::AddData<ChatManager>("ChatManager");
    UniverseClasses::AddData<BattleTalkDataMgr>("BattleTalkDataMgr");
    UniverseClasses::AddBusiness<ChatBusiness>("ChatBusiness");
    Ports::SensitiveWord::IsContainsFilterChar = [](const std::string& text) {
        return SensitiveWord::Instance().IsContainsFilterChar(text);
    };
    RegisterComponent<GameUI::UIChatBar>("UIChatBar");
    RegisterComponent<GameUI::UISystemMessageBar>("UISystemMessageBar");
    UniverseClasses::AddData<HeroTalkDataMgr>("HeroTalkDataMgr");
    UniverseClasses::AddData<QuickChatDataMgr>("QuickChatDataMgr");
    UniverseClasses::AddData<SpeedyChatDataMgr>("SpeedyChatDataMgr");
}
