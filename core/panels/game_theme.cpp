/*
 * Defines the fields of IcedBoneScale: the bone's name and scale.
 */
#include "core/panels/game_theme.h"

FIELDS(IcedBoneScale, FIELD(boneName), FIELD(boneScale))
