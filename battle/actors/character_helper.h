#pragma once
#include "battle/actors/character.h"

// Queries and actions for actors.

// ---- Related actors

// Returns the first child with one of these roles; null if none.
DynamicCharacter* GetSkillActor(const DynamicCharacter& actor, int roles);
DynamicCharacter* GetPet(const DynamicCharacter& hero);   // null if it has none, or isn't a hero

// ---- Positions; distances ignore the height

float DistanceSquare(const DynamicCharacter& actor, const DynamicCharacter& target);
bool CompareDistanceEx(const DynamicCharacter& actor, const DynamicCharacter& target, float range);
Vector3 GetDummyPosition(const DynamicCharacter& actor, DummyType dummy);
enum class MotionDirection { Back, Front, Left, Right };   // animators know the numbers
MotionDirection DirectionTo(const DynamicCharacter& actor, const Vector3& place);   // as the actor sees it
void RefreshTransform(DynamicCharacter& actor);   // moves its model to the actor's position
void OnActorModelVisible(DynamicCharacter& actor, bool visible);

// ---- Targets

bool CanSelect(const DynamicCharacter& actor);
bool CanEnemySelect(const DynamicCharacter& actor);   // selectable, and not an ally
// True if one attack would kill the target.
bool CanSeckill(const DynamicCharacter& attacker, const DynamicCharacter& target);
void ChangeCurrentTarget(DynamicCharacter& actor, const ActorRef& target);   // null: no target
int GetCurrentEnemyId(const DynamicCharacter& actor);                        // 0 if none
int GetAttackID(const DynamicCharacter& actor);                              // 0 if none
// Makes `target` the actor's target, and lets the player's hero attack it; false if that isn't possible.
bool AttackTarget(DynamicCharacter& actor, const ActorRef& target);

// Life, or damage, as players read it: fire matches count it in thousands, "12K".
std::string LifeText(int life);

// ---- Slots for the skills of a hero's items

bool HasItemSkill(const DynamicCharacter& actor, int itemSkill);
// Returns the slot that holds the skill, or assigns it a free one; -1 if none is left.
int GetActorItemEmptyIndex(DynamicCharacter& actor, int skillID);
void SetActorItemIndex(DynamicCharacter& actor, SkillType button);   // frees the slot

// Starts or ends a state as if the server had sent it.
void CreateSkillState(DynamicCharacter& actor, int stateID, int instanceID,
                      GameMsg::MsgState::Actiontype action, int creatorID);

// ---- Model

std::string GetLayerName(const DynamicCharacter& actor);
void SetDefaultLayer(DynamicCharacter& actor);
// Changes only the first part of the actor's model.
void SetLayerForName(DynamicCharacter& actor, std::string_view layerName);
// Sets the material values that the shader needs for these flags.
void UpdateModelShader(const DynamicCharacter& actor, unsigned shaderFlag, MaterialValues& material,
                       const FlowLightInfo& flowLight);
Color GetHitColor(float hitFrame);   // the color of the flash, by frames since the hit
// Plays a sound at the actor's position, if the actor is visible or a base, or if `isAlwaysHeard` is set.
void Post3DSoundEvent(const DynamicCharacter& actor, const std::string& event, bool isAlwaysHeard = false,
                      bool isOverViewPort = false, float viewportFactor = 1);
void SwitchBankGroup(const DynamicCharacter& actor, const SceneObject* soundSource);   // its skin's sounds

// Not used yet.
struct CharacterHelper {                                              // names of actors' scene objects
    static int GetInstanceIDFromActorName(const std::string& name);   // 0 if the name isn't an actor's
    static std::string AssemblyActorName(int instance, int team, int reuse, int skin);
};
