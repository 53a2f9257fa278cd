/*
 * Sets up a small battle in which bars, abnormal states and buffs can be tried out. The
 * constructor registers the types, adds the data managers before the businesses, and loads a scene
 * with one camera for the battle and one for the HUD. Draw then runs a single frame between the
 * drawer's begin and end, after which its meshes can be read.
 */
#pragma once
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/hud/battle_abnormal.h"
#include "battle/hud/character_ui_controller.h"
#include "battle/hud/hero_buff_data.h"
#include "battle/hud/hud_drawer.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_business.h"
#include "battle/view/cluster_render_manager.h"
#include "battle/world/battle_ground.h"
#include "engine/template.h"

// A BattleStage with a camera that sees the actors, and the UI above their heads.
struct HudStage : BattleStage {
    HudStage() {
        // Registration precedes the template, which refers to components such as HUDDrawer by
        // name.
        RegisterBattleWorld();
        RegisterBattleView();
        RegisterBattleHud();
        Data<BattleCameraDataMgr>().Data<CustomUIDataMgr>().Data<BattleAbnormalDataMgr>();
        Data<BuffDataMgr>()
            .Data<HeroBuffDataMgr>()
            .Business<BattleAbnormalBusiness>()
            .Business<HeroBuffBusiness>();
        // The HUD sits 2000 up, far beyond the battle camera's far plane of 80, so that camera
        // doesn't see it.
        LoadTemplate("Node Battle\n"
                     "    Node BattleCamera rotation=55,0,0 position=0,13,-9\n"
                     "        + Camera fieldOfView=46 nearPlane=1 farPlane=80\n"
                     "        + BattleCamera hudCamera=HUDCamera\n"
                     "        + ClusterRenderManager\n"
                     "    Node HUD position=0,2000,0\n"
                     "        + HUDDrawer\n"
                     "        Node HUDCamera\n"
                     "            + Camera orthographic\n",
                     "test", nullptr);
        Frames(2);
        BattleCamera::Instance()->SetEnable(true);
    }

    void Draw() {   // draws the UI above heads for one frame
        HUDDrawer::Instance()->BeginDraw();
        PanelStage::Frames(1);
        ClusterRenderManager::Instance()->OnRender();
        HUDDrawer::Instance()->EndDraw();
    }
};
