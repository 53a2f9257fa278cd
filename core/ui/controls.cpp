/*
 * Makes the control classes known to layouts and tells the layout code how to find assets and the
 * default looks. RegisterControls runs the whole sequence: first the component classes, then the
 * further registrations, then the asset finder, and the style last. The finder is called later,
 * whenever a layout refers to an asset, and picks a loader by the type of the field.
 */
#include "core/ui/controls.h"
#include "base/files.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/ui_asset_set.h"
#include "core/ui/effects/rotate_selected.h"
#include "core/ui/effects/ui_clock_text.h"
#include "core/ui/effects/ui_dynamic_content.h"
#include "core/ui/effects/ui_exhibition_image.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/effects/ui_rect_stretch_scale.h"
#include "core/ui/effects/ui_roll_text.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/effects/ui_value_widgets.h"
#include "core/ui/effects/ui_vibrate.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_select.h"
#include "core/ui/forms/ui_slider.h"
#include "core/ui/forms/ui_switch.h"
#include "core/ui/forms/ui_toggle.h"
#include "core/ui/graphics/mesh_effects.h"
#include "core/ui/graphics/ui_fill_mesh.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/graphics/ui_mask.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/graphics/ui_rect_mask_2d.h"
#include "core/ui/graphics/ui_shape_meshes.h"
#include "core/ui/graphics/ui_slice_meshes.h"
#include "core/ui/lists/ui_3d_scroll_view.h"
#include "core/ui/lists/ui_attach_content.h"
#include "core/ui/lists/ui_circle_layout.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "core/ui/lists/ui_scroll_bar.h"
#include "core/ui/lists/ui_scroll_rect.h"
#include "core/ui/lists/ui_tab.h"
#include "core/ui/style.h"
#include "core/ui/text/ui_hyper_text.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/text/ui_text_shaded.h"
#include "core/ui/touch/joystick.h"
#include "core/ui/touch/ui_gesture.h"
#include "core/ui/touch/ui_long_press_button.h"
#include "core/ui/touch/ui_quick.h"
#include "core/ui/touch/ui_throughable_area.h"
#include "core/ui/ui_animator.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_int_set.h"
#include "core/ui/ui_list_item.h"
#include "core/ui/ui_panel.h"
#include "core/ui/ui_tools.h"
#include "core/unused/unused_module.h"
#include "engine/program_files.h"
#include "engine/template.h"
#include "engine/text/font.h"

namespace GameUI {
namespace {
// Gives back a plain Object reference, so that one finder function can serve every asset type. The
// result is never null, because a failed load ends in the exception below.
template <class T> Ref<Object> Find(std::string_view path) {
    if (Ref<T> asset = ResourcesMgr::Instance().Share<T>(path)) return asset;
    // The log already says why it can't be read.
    const bool isLogged = ResourcesMgr::Instance().Exist(std::string(path));
    // Throws in both cases. If the file exists, the message is empty, so that the failure isn't
    // reported twice; otherwise it names the kind of asset and the path.
    throw std::runtime_error(isLogged ? "" : Format("missing {0} {1}", assetClass<T>.name, path));
}

// Loads the pictures, fonts and materials that layouts refer to.
Ref<Object> FindLayoutAsset(std::string_view path, const Shape& shape) {
    // The address of a shape identifies the field's type, so these tests compare objects and not
    // their contents. Fonts have their own lookup and don't pass through Find, so its exception
    // for missing assets doesn't apply to them.
    if (&shape == &shapeOf<Ref<Font>>) return Font::Find(path);
    if (&shape == &shapeOf<Ref<Sprite>>) return Find<Sprite>(path);
    if (&shape == &shapeOf<Ref<Texture>>) return Find<Texture>(path);
    if (&shape == &shapeOf<Ref<Moves>>) return Find<Moves>(path);
    // The word "gray" is reserved for the shared material of UITools; any other text is taken as
    // the path of a material.
    if (&shape == &shapeOf<Ref<Material>>) return path == "gray" ? UITools::Gray() : Find<Material>(path);
    // Null means that the type isn't handled here, which differs from a picture or material that
    // can't be loaded: that throws.
    return nullptr;
}
}   // namespace

void RegisterControls() {
    // Layouts use the class names, so renaming a class in these lists also means changing the
    // layouts that mention it.
    RegisterComponents<UIPanel, UIContainer, UIComponent, UIText, UIImage, UIRawImage, UIButton,
                       UILongPressButton, UIGesture, Joystick, UIInputField, UICheckBox, UIRadio,
                       UIRadioGroup, UIList, UIListItem, UIScrollRect, UIScroll, UIScrollBar, UIPage,
                       UI3DScrollView, UI3DLoopScrollView, UI3DItem, UITab, UIAttachContent, UIContentItem,
                       UILayoutMonoHelper, UIToggle, UIToggleGroup, UISwitch, UISwitchBar, UISelect, UISlider,
                       UIThroughableArea, UIHyperText, UITextShaded, UISpriteText, UIFxImage,
                       MultipleUIFXImage, UIFxSheetViewer, UIExhibitionImage, UICustomSlider, DynamicSlider,
                       UIDynamicContent, UIRollText, RotateSelected, UIVibrate>();
    // Tools, which layouts list after a + below their control.
    RegisterComponents<UIHotkey, UITakesKeys, UIQuick, UIHotArea, UISpriteSet, UITextureSet, UIObjectSet,
                       UIGridLayout, UIHorizontalLayout, UIVerticalLayout, UICircleLayout, UICustomLayout,
                       UIMask, UIRectMask2D, UIFillMesh, UIPolygonMesh, UIRegularPolygonMesh,
                       UIRoundCornerMesh, UIOverturnMesh, UISlice9Mesh, UISlice49Mesh, Canvas, CanvasGroup,
                       UIAnimator, ContentSizeFitter, ContentSizeFitterEvent, Outline, Shadow, UIIntSet,
                       UIClockText, UIUnasked>();
    // Components for the templates of effects.
    RegisterComponents<UIFXModel, UIRectStretchScale>();
    RegisterVarieties();
    RegisterUnusedCore();
    RegisterAnimation();
    RegisterParticles();
    // Set before LoadStyle, so that the finder is already in place while the style is being read.
    SetAssetFinder(FindLayoutAsset);
    LoadStyle();
}

void LoadStyle() {
    const std::string style = ProgramFile("ui/style.layout");
    // If the file can't be read, the style becomes an empty text and the program goes on without
    // it. The path is passed along with the text.
    SetTemplateStyle(ReadFile(style).value_or(""), style);
}
}   // namespace GameUI
