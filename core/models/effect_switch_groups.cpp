/*
 * Lists effectGroups as the one field that the component declares.
 */
#include "core/models/effect_switch_groups.h"

FIELDS(EffectSwitchGroups, FIELD(effectGroups))
