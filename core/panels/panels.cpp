/*
 * Makes the singletons, components and panel classes of this folder known to the program, so that
 * they can be found by type or name once screens are opened. RegisterPanels only hands lists of
 * types to three registries and opens nothing itself.
 */
#include "core/panels/panels.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "core/panels/parts/ui_switch_image.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/panels/theme_manager.h"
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
// The pages of a battle and of its results are empty: their screens are opened on top of them.
struct BattleMainPanel : UIPanelBusinessBase {};
struct BattleResultMainPanel : UIPanelBusinessBase {};
}   // namespace GameUI

void RegisterPanels() {
    UniverseClasses::Add<UIUniverseInfoMgr, UIManifestMgr, ThemeManager, UIFxDataManager, UISkipDataManager,
                         UAManager>();

    RegisterComponents<UAComponent, UINormalTipContent, UISwitchImage, UITipItem, UITransformers,
                       UITransformersElement>();

    // A new panel class of this folder has to be added to this list. A screen whose class isn't
    // registered still opens and counts as shown, but it has no view, and the log says that it has
    // no logic class.
    PanelClasses::Add<WindowConfirmPanel, WindowSmallConfirmPanel, WindowHintPanel, WindowPromptPanel,
                      UITipPanel, WaterMarkPanel, GamePadPanel, LobbyGamepadPanel, QuickTouchPanel,
                      BattleMainPanel, BattleResultMainPanel>();
}
