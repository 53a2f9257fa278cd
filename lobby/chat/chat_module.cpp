#include "lobby/chat/chat_module.h"
#include "engine/template.h"
#include "lobby/chat/chat_bar.h"

void RegisterChat() {
    RegisterComponent<GameUI::UIChatBar>("UIChatBar");
    RegisterComponent<GameUI::UISystemMessageBar>("UISystemMessageBar");
}
