#include "platform/update/update_panel.h"
#include "core/app/game_app.h"
#include "core/app/scene_universe_mgr.h"
#include "core/sound/wwise_controller.h"

void UpdatePanel::RunWithScene(SceneType next) { SceneUniverseMgr::Instance().RunWithScene(next); }
void UpdatePanel::ReloadFiles() {
    GameApp::Instance().ReLoadGameData();
    WwiseController::Instance().Reload();
}
