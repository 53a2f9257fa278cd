#pragma once
#include "base/singleton.h"
#include "core/assets/asset_class.h"
#include "engine/text/font.h"

// The game's font. The most common characters are drawn at startup, so that they don't have to be during a
// battle.
class FontMgr : public TDataSingleton<FontMgr> {
public:
    void RebuildFontTexture();   // makes all texts with this font draw their characters again

protected:
    void OnLoad() override;   // loads the font for the whole run

private:
    Ref<Font> font_;
};
