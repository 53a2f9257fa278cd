#include "platform/update/update_panel.h"
#include "core/app/scene_universe_mgr.h"

void UpdatePanel::RunWithScene(SceneType next) { SceneUniverseMgr::Instance().RunWithScene(next); }
