#pragma once
#include "battle/actors/character.h"

// What everybody asks of actors, or does to them.

// ---- Those that belong to it
DynamicCharacter* GetSkillActor(const DynamicCharacter& actor,
                                int roles);               // its first child of these; or null
DynamicCharacter* GetPet(const DynamicCharacter& hero);   // null: it has none, or is no hero

// ---- Places; distances are those on the ground
float DistanceSquare(const DynamicCharacter& actor, const DynamicCharacter& target);
bool CompareDistanceEx(const DynamicCharacter& actor, const DynamicCharacter& target, float range);
Vector3 GetDummyPosition(const DynamicCharacter& actor, DummyType dummy);
void RefreshTransform(DynamicCharacter& actor);   // puts its body where it is
void OnActorModelVisible(DynamicCharacter& actor, bool visible);

// ---- Targets
bool CanSelect(const DynamicCharacter& actor);
bool CanEnemySelect(const DynamicCharacter& actor);   // and it is no ally
// Whether one blow of the attacker would be the end of the other.
bool CanSeckill(const DynamicCharacter& attacker, const DynamicCharacter& sufferer);
void ChangeCurrentTarget(DynamicCharacter& actor, const ActorRef& target);   // none: it has none any more
int GetCurrentEnemyId(const DynamicCharacter& actor);                        // or 0
int GetAttackID(const DynamicCharacter& actor);                              // or 0
// Makes it the target of the local player's hero, who then attacks it; false: he can't.
bool AttackTarget(DynamicCharacter& actor, const ActorRef& target);

// ---- The places of a hero's items' skills
bool HasItemSkill(const DynamicCharacter& actor, int itemSkill);
int GetActorItemEmptyIndex(DynamicCharacter& actor,
                           int skillID);   // the one it has, or takes; -1: all are taken
void SetActorItemIndex(DynamicCharacter& actor, SkillType button);   // is free again

// ---- States
// Begins or ends a state as if the server had said so.
void CreateSkillState(DynamicCharacter& actor, int stateID, int instanceID,
                      GameMsg::MsgState::Actiontype action, int creatorID);

// ---- Its body
std::string GetLayerName(const DynamicCharacter& actor);
void SetDefaultLayer(DynamicCharacter& actor);
void SetLayerForName(DynamicCharacter& actor,
                     std::string_view layerName);   // only the first part of its body
// What the shader for these flags has to know of the actor.
void UpdateModelShader(const DynamicCharacter& actor, unsigned shaderFlag, MaterialValues& material,
                       const FlowLightInfo& flowLight);
Color GetHitColor(float hitFrame);   // how it flashes, so many frames after it was hit
// A sound where it stands: of those who are seen, of the home, or if it must be.
void Post3DSoundEvent(const DynamicCharacter& actor, const std::string& event, bool must = false,
                      bool isOverViewPort = false, float viewportFactor = 1);
void SwitchBankGroup(const DynamicCharacter& actor, const SceneObject* soundSource);   // its skin's sounds

struct CharacterHelper {                                              // names of objects in the scene
    static int GetInstanceIDFromActorName(const std::string& name);   // or 0
    static std::string AssemblyActorName(int instance, int team, int reuse, int skin);
};
