#pragma once
#include "base/singleton.h"
#include "core/assets/asset_class.h"
#include "engine/text/font.h"

// The font of the game. The letters that texts use most are drawn at start-up, so that none have to be while
// somebody plays.
class FontMgr : public TDataSingleton<FontMgr> {
public:
    void RebuildFontTexture();   // texts with this font get their letters anew

protected:
    void OnLoad() override;   // and keeps it for the whole run

private:
    Ref<Font> font_;
};
