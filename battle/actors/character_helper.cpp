/*
 * Helper functions that answer questions about an actor or carry out small changes on it:
 * distances, target choice, item slots, layers, material values and sounds. They keep no state of
 * their own; what they read and change lies in the actor, its model and its director. Targeting
 * builds up in steps, from CanSelect through CanEnemySelect to AttackTarget, which also moves the
 * selection mark. Functions that need a model do nothing, or fall back to a simple value, while
 * the actor has none.
 */
#include "battle/actors/character_helper.h"
#include "base/numbers.h"
#include "battle/actors/character_director.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/global_define.h"
#include "core/app/scene_universe.h"
#include "core/app/scene_universe_mgr.h"
#include "core/events/game_event_manager.h"
#include "engine/layers.h"

// Returns the first match in the order of the hero's children. A child's id may no longer belong
// to an actor in the battle, so each one is looked up and checked for null.
DynamicCharacter* GetSkillActor(const DynamicCharacter& actor, int roles) {
    if (!actor.Is(EROLE_HEROS) || !actor.director()) return nullptr;
    for (const int id : actor.Children())
        if (DynamicCharacter* const child = actor.director()->GetDynamicCharacter(id);
            child && child->Is(roles))
            return child;
    return nullptr;
}

DynamicCharacter* GetPet(const DynamicCharacter& hero) { return GetSkillActor(hero, EROLE_PETS); }

// Measures on the ground and ignores height: an offset of (3, 10, 4) gives 9 + 16 = 25. Compare
// the result with squared distances.
float DistanceSquare(const DynamicCharacter& actor, const DynamicCharacter& target) {
    const Vector3 way = target.Position() - actor.Position();
    return way.x * way.x + way.z * way.z;
}

bool CompareDistanceEx(const DynamicCharacter& actor, const DynamicCharacter& target, float range) {
    return CompareSquare(DistanceSquare(actor, target), range);
}

// For a mount, this is a point of its rider. It uses the actor's rotation, as the model turns a bit later.
Vector3 GetDummyPosition(const DynamicCharacter& actor, DummyType dummy) {
    const RoleModelBase* const ownModel = actor.RoleModel();
    if (!ownModel) return actor.Position();
    // With a driver, the dummy is taken from the driver's model, while the height below still
    // comes from the actor's own model.
    const RoleModelBase& model = ownModel->Driver ? *ownModel->Driver : *ownModel;
    const Vector3 place = actor.Position();
    // The dummy's offset is in the model's own space, so it must be turned by the actor's rotation
    // before it is added.
    return Vector3{place.x, ownModel->Position().y, place.z} +
           actor.Rotation() * model.GetObjSpaceDummyPosition(dummy);
}

MotionDirection DirectionTo(const DynamicCharacter& actor, const Vector3& place) {
    constexpr float cos45 = 0.70710677f;
    const Vector3 face = (actor.Rotation() * Vector3{0, 0, 1}).Normalized(), way = place - actor.Position();
    // Height is dropped, so only the direction on the ground counts. Facing (0, 0, 1) with the
    // place at (1, 0, 2) from the actor gives about 0.89, which is more than cos45 and so Front.
    // Back begins at 135 degrees from the facing direction.
    const float cosine = Dot(face, Vector3{way.x, 0, way.z}.Normalized());
    if (cosine > cos45) return MotionDirection::Front;
    if (cosine <= -cos45) return MotionDirection::Back;
    return (way.x > 0) == (face.z > 0) ? MotionDirection::Right : MotionDirection::Left;
}

void RefreshTransform(DynamicCharacter& actor) {
    RoleModelBase* const model = actor.RoleModel();
    if (!model) return;
    model->SetPosition(actor.Position());
    model->SetRotation(actor.Rotation());
}

void OnActorModelVisible(DynamicCharacter& actor, bool visible) {
    if (RoleModelBase* const model = actor.RoleModel()) model->Show(visible);
    // Places the model where the actor is now, as it may have moved while the model was hidden.
    if (visible) RefreshTransform(actor);
}

// Bases and shops are ruled out whatever their state. Others must be on screen, not hidden and
// alive, and in none of the three states below.
bool CanSelect(const DynamicCharacter& actor) {
    if (actor.Is(EROLE_BASE | EROLE_SHOP)) return false;
    return actor.ScreenVisible.Value() && actor.Visiable.Value() && actor.Alive.Value() &&
           !actor.State.Is(STATE_GOLD) && !actor.State.Is(STATE_GOD) && !actor.State.Is(STATE_DYING);
}

bool CanEnemySelect(const DynamicCharacter& actor) { return !actor.IsAlly() && CanSelect(actor); }

// Estimates whether one hit with the attacker's minimum attack would kill, so it leans to the low
// side. Attributes that an actor lacks count as 0.
bool CanSeckill(const DynamicCharacter& attacker, const DynamicCharacter& target) {
    // A percentage taken off the armour: 150 armour with 20 penetration leaves 120. An attack of
    // 220 then does 220 * 100 / 220 = 100 damage, enough for a target with 100 health.
    const int penetrationPercent = attacker.Value(HERO_CURR_ARMOR_PENETRATION);
    const float armour = float(target.Value(HERO_CURR_ARMOR)) * float(100 - penetrationPercent) / 100,
                attack = float(attacker.Value(HERO_CURR_MIN_ATTACK));
    // Negative armour raises the damage, but to less than double: -10 gives about 1.1 times the
    // attack. Both formulas give exactly the attack at 0, so there is no jump between them.
    float damage = armour < 0 ? (2 - std::pow(0.99f, -armour)) * attack : attack * 100 / (armour + 100);
    if (target.StaticData().ArmorType == ARMOR_BUILDING) damage *= 0.5f;
    return damage >= float(target.Value(HERO_CURR_HP));
}

// Keeps the Selected marks in step with CurrentTarget, so change the target through this function.
// A null target just clears the selection.
void ChangeCurrentTarget(DynamicCharacter& actor, const ActorRef& target) {
    const ActorRef last = actor.CurrentTarget.Value();
    if (last == target) return;
    if (last) last->Selected.SetValue(false);
    if (target) target->Selected.SetValue(true);
    // Set last, so that listeners to CurrentTarget find both marks already updated.
    actor.CurrentTarget.SetValue(target);
}

int GetCurrentEnemyId(const DynamicCharacter& actor) {
    const ActorRef& target = actor.CurrentTarget.Value();
    return target ? target->InstanceID() : 0;
}

// Returns the skill's RootID, whereas AttackTarget sends the value of SkillID; don't mix the two.
int GetAttackID(const DynamicCharacter& actor) {
    const auto attack = ActorSkillHelper::GetSkill(actor, SK_ATTACK, false);
    return attack ? attack->RootID : 0;
}

// The target is changed before the skill and the player are checked, so it stays selected even
// when a missing one makes this return false.
bool AttackTarget(DynamicCharacter& actor, const ActorRef& target) {
    if (!target || !CanEnemySelect(*target)) return false;
    ChangeCurrentTarget(actor, target);
    const auto attack = ActorSkillHelper::GetSkill(actor, SK_ATTACK, false);
    const ActorRef player = BattleDataManager::Instance().ActivePlayer.Value();
    if (!attack || !player) return false;
    ActorSkillHelper::SendAttack(*player, target.get(), attack->SkillID.Value());
    return true;
}

// In this scene type the number already counts thousands, so it isn't divided: 12 becomes "12K".
std::string LifeText(int life) {
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    const bool inThousands = scene && scene->sceneType() == SceneType::FireMatch5V5;
    return std::to_string(life) + (inThousands ? "K" : "");
}

static int IndexOf(const std::vector<int>& slots, int skill) {
    const auto slot = std::find(slots.begin(), slots.end(), skill);
    return slot == slots.end() ? -1 : int(slot - slots.begin());
}

bool HasItemSkill(const DynamicCharacter& actor, int itemSkill) {
    return IndexOf(actor.ItemSkills, itemSkill) >= 0;
}

// Gives a skill one slot and returns its index. With slots {7, 0, 0}, skill 9 gets index 1 and the
// slots become {7, 9, 0}; a second call for 9 returns 1 again and changes nothing. If no slot is
// free, the result is -1, so check it before using it as an index.
int GetActorItemEmptyIndex(DynamicCharacter& actor, int skillID) {
    if (const int heldIndex = IndexOf(actor.ItemSkills, skillID); heldIndex >= 0) return heldIndex;
    const int freeIndex = IndexOf(actor.ItemSkills, 0);
    if (freeIndex >= 0)
        actor.ItemSkills[freeIndex] = skillID;
    else
        GameLogging::Error("Actor {0} has no free slot for item skill {1}", actor.InstanceID(), skillID);
    return freeIndex;
}

// Empties the slot that belongs to an item button. This relies on the item buttons having
// consecutive values from SK_ITEM_1 on; other buttons are ignored.
void SetActorItemIndex(DynamicCharacter& actor, SkillType button) {
    const int index = button - SK_ITEM_1;
    if (index >= 0 && index < int(actor.ItemSkills.size())) actor.ItemSkills[index] = 0;
}

// Changes nothing on the actor directly: it raises a state event on the client, marked as
// simulated, and leaves the effect to the listeners.
void CreateSkillState(DynamicCharacter& actor, int stateID, int instanceID,
                      GameMsg::MsgState::Actiontype action, int creatorID) {
    ActorStateArgs args{.InstanceID = instanceID,
                        .action = action,
                        .actorID = creatorID,
                        .targetID = actor.InstanceID(),
                        .stateID = stateID,
                        .simulate = true};
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::ELE_ACTOR_STATE, &actor, args);
}

std::string GetLayerName(const DynamicCharacter& actor) {
    static constexpr int heroes = EROLE_HEROS | EROLE_PETS | EROLE_SKILL | EROLE_FRUIT | EROLE_VEHICLE,
                         soldiers =
                             EROLE_SOLIDERS | EROLE_BEAST | EROLE_EYE | EROLE_EYE_TRUE | EROLE_SUMMON_BOOM;
    // These texts are looked up as layer names, with the team's number in place of {0}, so a
    // change here needs the same change in the engine's layers. Buildings are tested first and win
    // if an actor has several role bits.
    const char* const family = actor.Is(EROLE_BUILDING) ? "Building_{0}"
                               : actor.Is(heroes)       ? "Hero_{0}"
                               : actor.Is(soldiers)     ? "Solider_{0}"
                                                        : nullptr;
    if (!family || actor.Team < TeamA || actor.Team > TeamC) return "Default";
    const std::string layer = Format(family, int(actor.Team));
    return LayerByName(layer) < 0 ? "Default" : layer;
}

// DefaultLayer must have been set before. Without a loaded engine object nothing happens, so the
// call has to come after loading.
void SetDefaultLayer(DynamicCharacter& actor) {
    const RoleModelBase* const model = actor.RoleModel();
    if (!model || !model->engineObject()) return;
    model->engineObject()->SetLayer(actor.DefaultLayer);
    RoleModelHelper::ChangeDummyRenderLayer(*model, true);
}

// Moves just the object that owns the mesh renderer it finds.
void SetLayerForName(DynamicCharacter& actor, std::string_view layerName) {
    SceneObject* const body = actor.graphic();
    MeshRenderer* const part = body ? body->GetBelow<MeshRenderer>() : nullptr;
    if (part) part->Owner().SetLayer(LayerByName(layerName));
}

// Writes values only for the flags passed in shaderFlag, which needn't be the actor's own flags.
void UpdateModelShader(const DynamicCharacter& actor, unsigned shaderFlag, MaterialValues& material,
                       const FlowLightInfo& flowLight) {
    static constexpr Color ally{0, 1, 0.8f, 1}, enemy{1, 0, 0, 1};   // outline colors
    const CharacterModelData* const model = actor.ModelData();
    if (!model) return;
    // Grass overrides the actor's alpha, even one below 0.5.
    if (shaderFlag & ShaderFlag_Alpha) material.Set("_Alpha", actor.Grass.Value() ? 0.5f : actor.Alpha());
    if (shaderFlag & ShaderFlag_OutterOutline) {
        // In grass or when selected, the outline gets a fixed width and shows the side; otherwise
        // the model's own settings apply.
        const bool marked = actor.Grass.Value() || actor.Selected.Value();
        material.Set("_OutlineOutter", marked ? 0.04f : model->OuterOutlineWidth);
        material.Set("_OutlineColorOutter", !marked          ? model->OuterOutlineColor
                                            : actor.IsAlly() ? ally
                                                             : enemy);
    }
    if (shaderFlag & ShaderFlag_Shadow) {
        // Lies slightly below the foot.
        const Vector3 foot = GetDummyPosition(actor, Dummy_foot_0) + Vector3{0, -0.02f, 0};
        const Vector3 light = BattleCamera::Instance() ? BattleCamera::Instance()->GetLightDir() : Vector3();
        material.Set("_RolePos", Vector4{foot.x, foot.y, foot.z, 0});
        material.Set("_InvPlanarShadowRange", model->ShadowRange);
        material.Set("_LightDir", Vector4{light.x, light.y, light.z, 0});
    }
    if (shaderFlag & ShaderFlag_FlowLight) {
        material.Set("_FlowAlpha", flowLight.flowAlpha);
        material.Set("_FlowSpeed", flowLight.flowSpeed);
        material.Set("_FlowTex", flowLight.flowTex);
    }
}

// Rounds up, so 0.2 already shows the first grey and 5 the last red. Values of 0 or less,
// including -1 for no flash, and values above 5 give entry 0. At 30 frames per second the flash
// lasts a sixth of a second.
Color GetHitColor(float hitFrame) {
    static constexpr Color colors[] = {{0, 0, 0, 1},          {0.7f, 0.7f, 0.7f, 1}, {0.85f, 0.85f, 0.85f, 1},
                                       {0.8f, 0.4f, 0.4f, 1}, {0.8f, 0.4f, 0.4f, 1}, {0.8f, 0, 0, 1}};
    const int frame = int(std::ceil(hitFrame));
    return frame > 0 && frame < int(std::size(colors)) ? colors[frame] : colors[0];
}

// isOverViewPort skips only the viewport test, so a hidden actor stays silent. isAlwaysHeard skips
// the visibility test too, as does the role EROLE_HOME.
void Post3DSoundEvent(const DynamicCharacter& actor, const std::string& event, bool isAlwaysHeard,
                      bool isOverViewPort, float viewportFactor) {
    const RoleModelBase* const model = actor.RoleModel();
    if (event.empty() || !model) return;
    const bool isAudible =
        actor.Visiable.Value() &&
        (isOverViewPort || BattleCameraHelper::IsInViewport(actor.Position(), viewportFactor));
    if (isAudible || actor.StaticData().RoleType == EROLE_HOME || isAlwaysHeard)
        model->Post3DSoundEvent(event);
}

void SwitchBankGroup(const DynamicCharacter& actor, const SceneObject* soundSource) {
    if (!actor.director())
        return GameLogging::Error("Can't choose sounds for actor {0}: it isn't in a battle yet",
                                  actor.InstanceID());
    // What a hero creates sounds like the hero's skin, so the parent is used instead. If the
    // parent is gone or is no hero, the actor's own skin decides.
    if (actor.Is(EROLE_SKILL | EROLE_FRUIT | EROLE_SUMMON_MONSTER))
        if (const DynamicCharacter* const parent = actor.director()->GetDynamicCharacter(actor.ParentID);
            parent && parent->Is(EROLE_HEROS))
            return SwitchBankGroup(*parent, soundSource);
    if (!actor.Is(EROLE_HEROS | EROLE_SKILL | EROLE_FRUIT | EROLE_SUMMON_MONSTER) || !soundSource) return;
    const int skin = actor.CurSkin->RelativeSkinID();
    // Only skins 0 to 3 have a code; the bounds check keeps others away from the lookup.
    const std::string_view code = skin >= 0 && skin < 4 ? GlobalDefine::SoundBankSkinCode(skin) : "";
    const CharacterSkinData* const data = actor.CurSkin->staticData().skinData();
    if (data) WwiseController::Instance().SetSwitch(data->SoundKey, std::string(code), *soundSource);
}

// GetInstanceIDFromActorName reads this format back, so change both together.
std::string CharacterHelper::AssemblyActorName(int instance, int team, int reuse, int skin) {
    return Format("actor_{0}_{1}_{2}_{3}", instance, team, reuse, skin);
}

int CharacterHelper::GetInstanceIDFromActorName(const std::string& name) {
    const std::vector<std::string> parts = Split(name, "_");
    // "actor_5_1_0_2" splits into five parts and gives 5. Names with fewer parts, or without a
    // number in second place, give 0.
    return parts.size() > 4 ? ParseNumber<int>(parts[1]).value_or(0) : 0;
}
