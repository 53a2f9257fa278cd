#include "core/ui/controls.h"
#include "core/ui/mesh_effects.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_image.h"
#include "core/ui/ui_long_press_button.h"
#include "core/ui/ui_mask.h"
#include "core/ui/ui_panel.h"
#include "core/ui/ui_raw_image.h"
#include "core/ui/ui_rect_mask_2d.h"
#include "core/ui/ui_text.h"
#include "engine/files.h"
#include "engine/template.h"

namespace GameUI {
void RegisterControls() {
#define CONTROL(Class) RegisterComponent<Class>(#Class)
    CONTROL(UIPanel);
    CONTROL(UIContainer);
    CONTROL(UIComponent);
    CONTROL(UIText);
    CONTROL(UIImage);
    CONTROL(UIRawImage);
    CONTROL(UIButton);
    CONTROL(UILongPressButton);
    // Tools, after a + below their control.
    CONTROL(UIHotArea);
    CONTROL(UIMask);
    CONTROL(UIRectMask2D);
    CONTROL(Canvas);
    CONTROL(Outline);
    CONTROL(Shadow);
#undef CONTROL
    SetAssetFinder(FindLayoutAsset);
    const std::string style = AssetFolder() + "/ui/style.layout";
    SetTemplateStyle(ReadFile(style).value_or(""), style);
}
}   // namespace GameUI
