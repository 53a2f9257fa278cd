/*
 * Registers the panel classes players see while waiting, so that features can open them by name.
 */
#include "core/panels/panel_classes.h"
#include "lobby/loading/loading_panels.h"
#include "lobby/lobby_module.h"

using namespace GameUI;

void RegisterLoading() {
    PanelClasses::Add<LoadingPanel, LoadingTipsPanel, UnLoadingTipPanel, StartingBackgroundPanel,
                      AutoHideableRaycastPanel>();
}
