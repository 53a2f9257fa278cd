/*
 * Turns world positions into minimap pixels and back, and announces signals about a place as
 * battle events. The conversions combine the terrain's size with the static Area, which
 * MinimapPanel rewrites on its updates, so they need a shown panel or an Area set by hand. World x
 * and z become screen x and y, measured from the middle of the map. PlayMinimapEffect hands back
 * the image that a listener puts into its event, while AddBattleNotice only sends text, voice and
 * icon to the chat.
 */
#include "battle/minimap/minimap_helper.h"
#include "battle/actors/character_director.h"
#include "battle/minimap/events.h"
#include "battle/panels/events.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/terrain.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"

// The number of the type is the index of the row, so the rows must stay in the order of
// MinimapMessageType, one for each value: Message_Attack is 1 and gets the second row. A number
// outside the table gets the row of Message_None; a negative one does too, as it becomes huge in
// std::size_t.
const MinimapSignal& GetSignal(MinimapMessageType type) {
    using enum TalkInfoArgs::IcoType;
    using Fx = UIEffectDefine;
    static constexpr const char* attack = "Signal_Attack_Common";
    static constexpr const char* defend = "Signal_Product_Common";
    static constexpr const char* warn = "Signal_Warn_Common";
    static constexpr MinimapSignal signals[] = {
        {Fx::EFFECT_MINIMAP_ATTENTION, warn, Warn, ""},
        {Fx::EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_attack"},
        {Fx::EFFECT_MINIMAP_DEFENCE, "Signal_Defence_Common", Defence, "talk_retreat"},
        {Fx::EFFECT_MINIMAP_ATTENTION, warn, Warn, "talk_attention"},
        {Fx::EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_assemble_Boss"},
        {Fx::EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_assemble_SmallBoss"},
        {Fx::EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_attackTower"},
        {Fx::EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_attackCamp"},
        {Fx::EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_assemble_AttackHome"},
        {Fx::EFFECT_MINIMAP_ATTACK, attack, Attack, "talk_attackHero"},
        {Fx::EFFECT_MINIMAP_DEFENCE, defend, Defence, "talk_defenceTower"},
        {Fx::EFFECT_MINIMAP_DEFENCE, defend, Defence, "talk_defenceCamp"},
        {Fx::EFFECT_MINIMAP_DEFENCE, defend, Defence, "talk_assemble_defenceHome"},
        {Fx::EFFECT_MINIMAP_DEFENCE, defend, Defence, "talk_defenceHero"},
        {Fx::EFFECT_TOWER_ATTACK, warn, Warn, ""},
        {Fx::EFFECT_TOWER_DESTROY, warn, Warn, ""},
        {Fx::EFFECT_MINIMAP_BACKCITY, warn, Warn, ""},
        {Fx::EFFECT_MINIMAP_MASSTEAM, "Signal.MassTeam", MassTeam, "talk_MassTeam"}};
    return std::size_t(type) < std::size(signals) ? signals[std::size_t(type)] : signals[0];
}

void BattleMinimapDataMgr::OnUnload() {
    SetEnlargeScale(normal);
    // Area is static and would otherwise keep the rectangle of the finished battle.
    MinimapHelper::Area = {};   // undefined until the next battle's panel is shown
}

// ---- Positions

static Vector2 Middle() {
    const TerrainDataMgr& ground = TerrainDataMgr::Instance();
    return ground.GetWorldPos() + ground.GetWorldSize() / 2;
}

Vector2 MinimapHelper::HiddenMargin() { return {2, 2}; }

static Vector2 VisibleSize() {
    return TerrainDataMgr::Instance().GetWorldSize() - MinimapHelper::HiddenMargin() * 2;
}

// At least 1, because FilledPart and GetMapProportion divide by it. A terrain of 104 by 54 m shows
// 100 by 50 m, so the extent is 100 and FilledPart is {1, 0.5}.
float MinimapHelper::Extent() { return std::max({VisibleSize().x, VisibleSize().y, 1.f}); }

Vector2 MinimapHelper::FilledPart() {
    return VisibleSize().x > 0 && VisibleSize().y > 0 ? VisibleSize() / Extent() : Vector2{1, 1};
}

// Points on the edge count as inside. With an Area 200 pixels wide and a filled part of {1, 0.5},
// a point may be 100 pixels from the center sideways, but only 50 vertically.
bool MinimapHelper::InRect(const Vector2& point) {
    const Vector2 away = point - Area.Center(), half = FilledPart() * Area.w / 2;
    return std::abs(away.x) <= half.x && std::abs(away.y) <= half.y;
}

bool MinimapHelper::IsRotated() { return BattleDataManager::Instance().IsMapTurned(); }
float MinimapHelper::GetMapProportion() { return Area.w / Extent(); }

// A negative factor flips both axes, which is the turn by 180 degrees. At 2 pixels per meter, a
// place 10 m to the right of the middle is drawn 20 pixels right of the center, or 20 pixels left
// of it if rotated.
Vector2 MinimapHelper::WorldToScreen(const Vector3& place) {
    const Vector2 away =
        (Vector2{place.x, place.z} - Middle()) * (IsRotated() ? -GetMapProportion() : GetMapProportion());
    return Area.Center() + away;
}

Vector3 MinimapHelper::ScreenToWorld(const Vector2& point) {
    // Without a width the proportion is 0, and the division below would have no usable result.
    if (Area.w <= 0) return {};
    const Vector2 at =
        Middle() + (point - Area.Center()) / (IsRotated() ? -GetMapProportion() : GetMapProportion());
    return {at.x, TerrainDataMgr::Instance().GetHeight(at.x, at.y), at.y};
}

// ---- Signals

Ref<GameUI::UIFxImage> MinimapHelper::PlayMinimapEffect(int sender, int effect, const Vector3& place,
                                                        float seconds) {
    MinimapPlayEffectArgs args{sender, effect, place, seconds, nullptr};
    // The image must be filled in while Raise runs, since it is returned right after; it stays
    // null if no listener answers.
    Raise(BattleEvent::Battle_Minimap_PlayEffect, args);
    return args.image;
}

void MinimapHelper::AddBattleNotice(int sender, int target, MinimapMessageType type) {
    const MinimapSignal& signal = GetSignal(type);
    TalkInfoArgs args{.IdSpeaker = sender,
                      .StrContent = LocalText(signal.notice),
                      .strVoice = signal.voice,
                      .IdTarget = target,
                      .icoType = signal.icon};
    Raise(BattleEvent::BATTLE_TALKTIP_SHOW);
    Raise(BattleEvent::BATTLE_TALK, args);
}

// Within a kind, the first match that ForEach meets wins; distances are compared only with the
// limit, not with each other. A visible hero 9 m away is chosen before a boss 1 m away.
DynamicCharacter* MinimapHelper::GetNearestHero(const Vector3& place) {
    static constexpr int order[] = {EROLE_HEROS, EROLE_BOSS | EROLE_SMALL_BOSS,
                                    EROLE_TOWER | EROLE_CAMP | EROLE_HOME};
    constexpr float maxDistance = 10;
    DynamicCharacter* found = nullptr;
    for (const int roles : order)
        DynamicCharacterDirector::Current()->ForEach(roles, [&](DynamicCharacter& actor) {
            if (!found && actor.Alive.Value() && (!actor.Is(EROLE_HEROS) || actor.Visiable.Value()) &&
                Distance(actor.Position(), place) < maxDistance)
                found = &actor;
        });
    return found;
}
