/*
 * Adds Style to the fields that a dialog has from UIComponent.
 */
#include "core/panels/ui_dialog.h"

FIELDS_ON(GameUI::UIDialog, GameUI::UIComponent, FIELD(Style))
