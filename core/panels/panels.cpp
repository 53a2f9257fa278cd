#include "core/panels/panels.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "core/panels/parts/mul_select_group.h"
#include "core/panels/parts/ui_3d_circle_view.h"
#include "core/panels/parts/ui_character_content.h"
#include "core/panels/parts/ui_switch_image.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/panels/theme_manager.h"
#include "core/panels/ui_dialog.h"
#include "core/panels/ui_info.h"
#include "core/panels/windows/game_pad_panel.h"
#include "core/panels/windows/quick_touch_panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/panels/windows/water_mark_panel.h"
#include "core/panels/windows/window_confirm_panel.h"
#include "core/panels/windows/window_hint_panel.h"
#include "core/panels/windows/window_prompt_panel.h"
#include "core/panels/windows/window_small_confirm_panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/actions/ua_script.h"
#include "core/ui/ui_tables.h"
#include "engine/template.h"

using namespace GameUI;

namespace GameUI {
// The pages of a battle and of its result are empty: their screens lie above them.
struct BattleMainPanel : UIPanelBusinessBase {};
struct BattleResultMainPanel : UIPanelBusinessBase {};
}   // namespace GameUI

void RegisterPanels() {
    UniverseClasses::AddData<UIUniverseInfoMgr>("UIUniverseInfoMgr");
    UniverseClasses::AddData<UIManifestMgr>("UIManifestMgr");
    UniverseClasses::AddData<ThemeManager>("ThemeManager");
    UniverseClasses::AddData<UIFxDataManager>("UIFxDataManager");
    UniverseClasses::AddData<UISkipDataManager>("UISkipDataManager");
    UniverseClasses::AddData<UAManager>("UAManager");

#define COMPONENT(Class) RegisterComponent<Class>(#Class)
    COMPONENT(UAComponent);
    COMPONENT(UAGroupController);
    COMPONENT(MulSelectGroup);
    COMPONENT(MulSelectItem);
    COMPONENT(UI3DCircleView);
    COMPONENT(UI3DCircleViewItem);
    COMPONENT(UICharacterContent);
    COMPONENT(UIDialog);
    COMPONENT(UINormalTipContent);
    COMPONENT(UISwitchImage);
    COMPONENT(UITipItem);
    COMPONENT(UITransformers);
    COMPONENT(UITransformersElement);
#undef COMPONENT

    PanelClasses::Add<WindowConfirmPanel, WindowSmallConfirmPanel, WindowHintPanel, WindowPromptPanel,
                      UITipPanel, WaterMarkPanel, GamePadPanel, LobbyGamepadPanel, QuickTouchPanel,
                      BattleMainPanel, BattleResultMainPanel>();
}
