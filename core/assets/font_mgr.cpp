/*
 * Loads one font and requests its digits in size 14 and the letters of a list in size 16 ahead of
 * their use.
 */
#include "core/assets/font_mgr.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "engine/text/font.h"

void FontMgr::OnLoad() {
    if (font_) return;
    font_ = ResourcesMgr::Instance().GetRes<Font>("Assets/EditorResources/Font/TTF/SIMLI.ttf");
    const auto letters =
        ResourcesMgr::Instance().GetRes<TextAsset>("Assets/EditorResources/Font/TTF/3500font.txt");
    // Without the list the font still stays in font_, so texts can use it.
    if (!font_ || !letters)
        return GameLogging::Error("Can't prerender letters: the common font or its letter list is missing");
    font_->Request("0123456789", 14);
    font_->Request(letters->text, 16);
    ResourcesMgr::Instance().RecycleRes(letters);
}

void FontMgr::RebuildFontTexture() {
    if (!font_) return;
    Font::TextureRebuilt()(*font_);
}
