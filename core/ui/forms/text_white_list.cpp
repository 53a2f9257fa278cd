#include "core/ui/forms/text_white_list.h"
#include "base/text.h"
#include "core/assets/resources_mgr.h"

// If the file is missing, no further characters are allowed.
void TextWhiteList::Init() {
    const MaybeText file = ResourcesMgr::Instance().GetStreamReaderFromExternal("XML/TextWhiteList.txt");
    for (std::string_view text = *file; !text.empty();) {
        const char32_t c = TakeCharacter(text);
        if (c != U'\n' && c != U'\r') whiteContent_ += c;
    }
}
