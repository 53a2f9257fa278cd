#pragma once
#include "battle/actors/charactor.h"

// What everybody asks of actors, or does to them.

// ---- Those that belong to it
DynamicCharactor* GetSkillActor(const DynamicCharactor& actor,
                                int roles);               // its first child of these; or null
DynamicCharactor* GetPet(const DynamicCharactor& hero);   // null: it has none, or is no hero

// ---- Places; distances are those on the ground
float DistanceSquare(const DynamicCharactor& actor, const DynamicCharactor& target);
bool CompareDistanceEx(const DynamicCharactor& actor, const DynamicCharactor& target, float range);
Vector3 GetDummyPosition(const DynamicCharactor& actor, DummyType dummy);
void RefreshTransform(DynamicCharactor& actor);   // puts its body where it is
void OnActorModelVisible(DynamicCharactor& actor, bool visible);

// ---- Targets
bool CanSelect(const DynamicCharactor& actor);
bool CanEnemySelect(const DynamicCharactor& actor);   // the same, and it is no ally
// Whether one blow of the attacker would be the end of the other.
bool CanSeckill(const DynamicCharactor& attacker, const DynamicCharactor& sufferer);
void ChangeCurrentTarget(DynamicCharactor& actor, const ActorRef& target);   // none: it has none any more
int GetCurrentEnemyId(const DynamicCharactor& actor);                        // or 0
int GetAttackID(const DynamicCharactor& actor);                              // or 0
// Makes it the target of the local player's hero, who then attacks it; false: he can't.
bool AttackTarget(DynamicCharactor& actor, const ActorRef& target);

// ---- The places of a hero's items' skills
bool HasItemSkill(const DynamicCharactor& actor, int itemSkill);
int GetActorItemEmptyIndex(DynamicCharactor& actor,
                           int skillID);   // the one it has, or takes; -1: all are taken
void SetActorItemIndex(DynamicCharactor& actor, SkillType button);   // is free again

// ---- States
// Begins or ends a state as if the server had said so.
void CreateSkillState(DynamicCharactor& actor, int stateID, int instanceID,
                      GameMsg::MsgState::Actiontype action, int creatorID);

// ---- Its body
std::string GetLayerName(const DynamicCharactor& actor);
void SetDefaultLayer(DynamicCharactor& actor);
void SetLayerForName(DynamicCharactor& actor,
                     std::string_view layerName);   // only the first part of its body
// What the shader for these flags has to know of the actor.
void UpdateModelShader(const DynamicCharactor& actor, unsigned shaderFlag, MaterialValues& material,
                       const FlowLightInfo& flowLight);
Color GetHitColor(float hitFrame);   // how it flashes, so many frames after it was hit
// A sound where it stands: of those who are seen, of the home, or if it must be.
void Post3DSoundEvent(const DynamicCharactor& actor, const std::string& event, bool must = false,
                      bool isOverViewPort = false, float viewportFactor = 1);
void SwitchBankGroup(const DynamicCharactor& actor, const SceneObject* soundSource);   // its skin's sounds

struct CharactorHelper {   // names of objects in the scene
    static std::string AssemblyActorName(int instance, int team, int reuse, int skin);
    static int GetInstanceIDFromActorName(const std::string& name);   // or 0
};
