/*
 * Lists the two fields of IcedBoneScale that its HAS_FIELDS declaration announces.
 */
#include "core/app/game_theme.h"

FIELDS(IcedBoneScale, FIELD(boneName), FIELD(boneScale))
