#include "battle/minimap/battle_minimap_business.h"
#include "battle/minimap/map_marks.h"
#include "battle/minimap/minimap_control_panel.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/minimap/minimap_panel.h"
#include "battle/minimap/minimap_skill_group.h"
#include "battle/ports.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"

using namespace GameUI;

// Connects the minimap's ports. Calls do nothing while there is no minimap.
template <auto Method> static auto ForwardToDrawer() {
    return [](auto&&... values) {
        if (MinimapDrawer* const drawer = MinimapDrawer::Instance()) (drawer->*Method)(values...);
    };
}

void RegisterBattleMinimap() {
    RegisterComponents<MinimapDrawer, MinimapSkillGroup>();
    UniverseClasses::Add<BattleMinimapDataMgr, MapMarkDataMgr, BattleMinimapBusiness, MapMarkManager>();
    PanelClasses::Add<MinimapPanel, BattleMinimapControlPanel>();

    Ports::BattleMinimapDataMgr::IsEnlargeMinimap = [] {
        return ::BattleMinimapDataMgr::Instance().IsEnlargeMinimap();
    };
    Ports::MinimapHelper::AddSignal = [](int actor, auto type, const Vector3& place, int seconds) {
        ::MinimapHelper::AddSignal(actor, MinimapMessageType(type), place, float(seconds));
    };
    Ports::MinimapHelper::PlayMinimapEffect = [](int sender, int effect, const Vector3& place, int seconds) {
        return ::MinimapHelper::PlayMinimapEffect(sender, effect, place, float(seconds));
    };
    Ports::MinimapDrawer::OnPathDrawEnd = ForwardToDrawer<&MinimapDrawer::OnPathDrawEnd>();
    Ports::MinimapDrawer::OpenAllVisible = ForwardToDrawer<&MinimapDrawer::OpenAllVisible>();
    Ports::MinimapDrawer::ShowCameraBox = ForwardToDrawer<&MinimapDrawer::ShowCameraBox>();
    Ports::MinimapSkillIndicatorCircle::CalcRect = ForwardToDrawer<&MinimapDrawer::DrawSkillCircle>();
    Ports::MinimapSkillIndicatorRect::CalcRect = ForwardToDrawer<&MinimapDrawer::DrawSkillRect>();
}
