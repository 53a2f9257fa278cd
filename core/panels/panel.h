#pragma once
// Headers that the class of nearly every screen needs.
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_panel.h"
#include "engine/text/localization.h"
