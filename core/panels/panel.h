#pragma once
// What the class of nearly every screen needs.
#include "core/app/core_util.h"
#include "core/app/ui_event_manager.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_image.h"
#include "core/ui/ui_panel.h"
#include "core/ui/ui_text.h"
#include "engine/text/localization.h"
