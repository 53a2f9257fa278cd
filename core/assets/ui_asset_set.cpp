#include "core/assets/ui_asset_set.h"
#include "engine/scene_object.h"

FIELDS(UISpriteSet, FIELD(assets))
FIELDS(UITextureSet, FIELD(assets))
FIELDS(UIObjectSet, FIELD(assets))
FIELDS(UINumberEffectSet, FIELD(assets))
