/*
 * Adds the placement flags to the fields taken over from UIComponent.
 */
#include "core/unused/ui_dialog.h"

FIELDS_ON(GameUI::UIDialog, GameUI::UIComponent, FIELD(Style))
