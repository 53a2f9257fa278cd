#include "battle/minimap/minimap_helper.h"
#include "battle/actors/charactor_director.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/terrain.h"
#include "core/events/battle.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"

using Helper = MinimapHelper;

const MinimapSignal& GetSignal(MinimapMessageType type) {
    using enum TalkInfoArgs::IcoType;
    using namespace UIEffectDefine;
    static constexpr const char *attack = "Signal_Attack_Common", *defend = "Signal_Product_Common",
                                *warn = "Signal_Warn_Common";
    static constexpr MinimapSignal signals[] = {
        {EFFECT_MINIMAP_ATTENTION, warn, Warn, ""},
        {EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_attack"},
        {EFFECT_MINIMAP_DEFENCE, "Signal_Defence_Common", Defence, "talk_retreat"},
        {EFFECT_MINIMAP_ATTENTION, warn, Warn, "talk_attention"},
        {EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_assemble_Boss"},
        {EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_assemble_SmallBoss"},
        {EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_attackTower"},
        {EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_attackCamp"},
        {EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_assemble_AttackHome"},
        {EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_attackHero"},
        {EFFECT_MINIMAP_DEFENCE, defend, Defence, "talk_defenceTower"},
        {EFFECT_MINIMAP_DEFENCE, defend, Defence, "talk_defenceCamp"},
        {EFFECT_MINIMAP_DEFENCE, defend, Defence, "talk_assemble_defenceHome"},
        {EFFECT_MINIMAP_DEFENCE, defend, Defence, "talk_defenceHero"},
        {EFFECT_TOWER_ATTACK, warn, Warn, ""},
        {EFFECT_TOWER_DESTROY, warn, Warn, ""},
        {EFFECT_MINIMAP_BACKCITY, warn, Warn, ""},
        {EFFECT_MINIMAP_MASSTEAM, "Signal.MassTeam", MassTeam, "talk_MassTeam"}};
    return std::size_t(type) < std::size(signals) ? signals[std::size_t(type)] : signals[0];
}

// ---- Places

static Vector2 Middle() {
    const TerrainDataMgr& ground = TerrainDataMgr::Instance();
    return ground.GetWorldPos() + ground.GetWorldSize() / 2;
}
float Helper::Extent() {
    constexpr float edge = 2;   // on each side, which nobody sees
    const Vector2 size = TerrainDataMgr::Instance().GetWorldSize();
    return std::max(std::max(size.x, size.y) - 2 * edge, 1.f);
}
bool Helper::Turned() { return BattleDataManager::Instance().PlayerTeam.Value() == TeamA; }
float Helper::GetMapProportion() { return Area.w / Extent(); }
Vector2 Helper::WorldToScreen(const Vector3& place) {
    const Vector2 away = (Vector2{place.x, place.z} - Middle()) * (Turned() ? -GetMapProportion() : GetMapProportion());
    return Area.Center() + away;
}
Vector3 Helper::ScreenToWorld(const Vector2& point) {
    if (Area.w <= 0) return {};
    const Vector2 at = Middle() + (point - Area.Center()) / (Turned() ? -GetMapProportion() : GetMapProportion());
    return {at.x, TerrainDataMgr::Instance().GetHeight(at.x, at.y), at.y};
}

// ---- Signals

Ref<GameUI::UIFxImage> Helper::PlayMinimapEffect(int sender, int effect, const Vector3& place, float seconds) {
    MinimapPlayEffectArgs args{sender, effect, place, seconds, nullptr};
    Raise(BattleEvent::Battle_Minimap_PlayEffect, EventArg::Record(args));
    return args.image;
}
void Helper::AddBattleNotice(int sender, int target, MinimapMessageType type) {
    const MinimapSignal& signal = GetSignal(type);
    TalkInfoArgs args{.IdSpeaker = sender, .StrContent = LocalText(signal.notice), .strVoice = signal.voice,
                      .IdTarger = target, .icoType = signal.icon};
    Raise(BattleEvent::BATTLE_TALKTIP_SHOW);
    Raise(BattleEvent::BATTLE_TALK, EventArg::Record(args));
}
DynamicCharactor* Helper::GetNearstHero(const Vector3& place) {
    static constexpr int order[] = {EROLE_HEROS, EROLE_BOSS | EROLE_SMALL_BOSS, EROLE_TOWER | EROLE_CAMP | EROLE_HOME};
    constexpr float near = 10;
    DynamicCharactor* found = nullptr;
    for (const int roles : order)
        DynamicCharactorDirector::Current()->ForEach(roles, [&](DynamicCharactor& actor) {
            if (!found && actor.Alive.Value() && (!actor.Is(EROLE_HEROS) || actor.Visiable.Value()) &&
                Distance(actor.Position(), place) < near)
                found = &actor;
        });
    return found;
}
