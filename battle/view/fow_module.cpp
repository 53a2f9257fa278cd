/*
 * Answers what the player's team can see, and keeps the fog picture in step with the battle's map.
 * FOWModule prepares the texture, the fog color and the haze once the users have loaded; after
 * that, Update redraws the pixels when the map's visibility version changes. The queries don't use
 * the texture: they ask the map directly. Without a map, or before it is ready, they report
 * everything as visible.
 */
#include "battle/view/fow_module.h"
#include "battle/effects/events.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/scene/rts_module.h"
#include "battle/view/events.h"
#include "battle/view/fow_drawer.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/scene_universe.h"
#include "core/app/user_info_manager.h"
#include "core/settings/setting_mgr.h"
#include "engine/render/camera.h"

static BattleMap* Map() { return RTSModule::Current(); }

// ---- Visibility

void FOWModuleDataMgr::InitTexture() {
    texture0 = make<Texture>(size, size, Texture::Format::Alpha);
    // Everything counts as visible until the first Update.
    std::ranges::fill(texture0->Pixels(), 255);
    // Update stores the map's version plus one, so 0 means not drawn yet: even a map at version 0
    // gives 1 and is drawn.
    drawnVersion_ = 0;
}

void FOWModuleDataMgr::InitBound() {
    const Vector2 from = TerrainDataMgr::Instance().GetWorldPos(),
                  all = TerrainDataMgr::Instance().GetWorldSize();
    // The lengths are swapped: an area of 200 along x and 100 along z ends in 0.01, 0.005. An
    // unknown size gives 0 instead of a division by zero.
    param = {from.x, from.y, all.y > 0 ? 1 / all.y : 0, all.x > 0 ? 1 / all.x : 0};
}

void FOWModuleDataMgr::InitCamp(int camp, bool isSpectator) {
    if (BattleMap* const map = Map()) map->SetCamp(isSpectator ? -1 : camp);
    InitBound();
}

void FOWModuleDataMgr::SetActiveCamp(int camp) {
    if (BattleMap* const map = Map()) map->SetCamp(camp);
}

void FOWModuleDataMgr::OpenAllVisible(bool open) {
    // A refused request isn't ignored: it becomes false, and the calls below then close the fog.
    open &= BattleDataManager::Instance().MayLiftFog();
    if (FOWDrawer* const drawer = FOWDrawer::Instance()) drawer->OpenAllVisible(open);
    if (MinimapDrawer* const minimap = MinimapDrawer::Instance()) minimap->OpenAllVisible(open);
    if (BattleMap* const map = Map()) map->OpenAllVisible(open);
}

void FOWModuleDataMgr::Update() {
    const BattleMap* const map = Map();
    if (!map || !texture0) return;
    const auto now = map->VisibilityVersion() + 1;
    if (std::exchange(drawnVersion_, now) == now) return;
    map->DrawVisibility(texture0->Pixels(), size);
    texture0->Changed();
}

static int CauseOf(int reason) {
    switch (reason) {
    case BattleMap::TooFar: return IN_FOG;
    case BattleMap::InWeeds: return IN_GRASS;
    case BattleMap::IsHidden: return HERMIT;
    case BattleMap::Unknown: return NO_OBJ;
    default: return 0;
    }
}

static int GroundAt(const BattleMap& map, float x, float z) {
    const char ground = map.Ground(x, z);
    return ground == '"' ? IN_GRASS : ground == '~' ? IN_WATER : 0;
}

bool FOWModuleDataMgr::IsVisible(int target, int& cause) const {
    if (VisibilityOverride) return VisibilityOverride(target, cause);
    cause = 0;
    const BattleMap* const map = Map();
    // Keeps actors from being hidden while the map is still loading.
    if (!map || !map->IsReady()) return true;
    int reason = 0;
    const bool isVisible =
        map->IsVisible(BattleDataManager::Instance().ActivePlayerTrueViewID(), target, reason);
    cause = CauseOf(reason);
    // The ground is added even for a visible actor, so a cause other than 0 doesn't mean hidden.
    // An actor out of sight in water gets 1 | 64 = 65.
    if (const MoverPlace* const mover = map->Find(std::uint32_t(target)))
        cause |= GroundAt(*map, Metres(mover->at.x), Metres(mover->at.y));
    return isVisible;
}

bool FOWModuleDataMgr::IsVisible(float x, float z, int& cause) const {
    cause = 0;
    const BattleMap* const map = Map();
    if (!map || !map->IsReady()) return true;
    int reason = 0;
    const bool isVisible =
        map->IsVisible(BattleDataManager::Instance().ActivePlayerTrueViewID(), x, z, reason);
    cause = CauseOf(reason) | GroundAt(*map, x, z);
    return isVisible;
}

// ---- Fog and haze

void FOWModule::OnStart() {
    Listen<&FOWModule::OnEvent_AllUser>(UILogicEventDefine::UILogicEvent_LoadingAllUser);
    Listen<&FOWModule::OnBattleStart>(UILogicEventDefine::UILogicEvent_BattleStart);
    // The users may have loaded before this module began to listen.
    if (UserInfoManager::Instance().IsAllUser) OnEvent_AllUser();
}

// The haze is shared by all scenes and would otherwise stay on after the battle.
void FOWModule::OnEnd() { DistanceFog::Present().on = false; }

void FOWModule::OnEvent_AllUser() {
    const SceneType scene = Core().SceneType();
    const MapData* const terrain = MapDataMgr::Instance().GetTerrainData(scene);
    // Leaves before InitTexture; while texture0 is null, both Update and the drawer skip the fog.
    if (!terrain)
        return GameLogging::Error("Scene {0} is missing from the map table; showing the whole map",
                                  int(scene));
    if (FOWDrawer* const drawer = FOWDrawer::Instance()) drawer->InitTerrainInfo(*terrain);
    SetEnvFog(*terrain);
    FOWModuleDataMgr::Instance().InitTexture();
}

void FOWModule::SetEnvFog(const MapData& terrain) {
    // A zero range means that the map defines no haze, so the present state is kept.
    if (terrain.EnvFogBound == Vector2()) return;
    DistanceFog::Present() = {true, terrain.EnvFogColor, terrain.EnvFogBound.x, terrain.EnvFogBound.y};
}

void FOWModule::OnBattleStart() {
    if (!BattleDataManager::Instance().GrantsFavours) return;
    // Must be read before the listeners can change the same switch. It keeps OnRealFog from
    // turning on haze in a map that has none.
    hasHaze_ = DistanceFog::Present().on;
    SettingConfig& setting = SettingMgr::Instance().CurrentSetting();
    setting.Fog.AddListener(whileRunning.bind<&FOWModule::OnFog>(this));
    setting.RealFog.AddListener(whileRunning.bind<&FOWModule::OnRealFog>(this));
}

void FOWModule::OnFog(bool shown) { FOWModuleDataMgr::Instance().OpenAllVisible(!shown); }
void FOWModule::OnRealFog(bool shown) { DistanceFog::Present().on = hasHaze_ && shown; }
