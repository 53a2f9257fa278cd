/*
 * Lists the inherited `assets`, so that layouts can set it by name.
 */
#include "core/assets/ui_asset_set.h"

FIELDS(UISpriteSet, FIELD(assets))
FIELDS(UITextureSet, FIELD(assets))
FIELDS(UIObjectSet, FIELD(assets))
