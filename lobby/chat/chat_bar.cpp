/*
 * Registers a chat row's two layout values as fields, named without underscores.
 */
#include "lobby/chat/chat_bar.h"

namespace GameUI {
FIELDS_ON(UIChatBar, UIContainer, FIELD_AS("backOffset", backOffset_), FIELD_AS("textMaxW", textMaxW_))
}
