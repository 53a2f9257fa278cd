/*
 * Transfers the state of one form of a rider to another, so that the player notices no break when
 * the actors take turns. Position, states, targets, looks, item skills, owner and children are
 * copied here; ordinary skills and the exchange of ids are left to the ride controller.
 */
#include "battle/control/rider_helper.h"
#include "lobby/players/summoner.h"

// Copies from the first actor to the second. Values such as Visiable and Alive are taken as they
// are now, so the source must not be hidden or changed for its retirement before this call.
void DynamicCharacterRiderExtension::CopyValueTo(DynamicCharacter& actor, DynamicCharacter& other) {
    other.SetFRotation(actor.FRotation());
    other.SetPosition(actor.Position());
    other.SetRotation(actor.Rotation());
    other.GestureType.SetValue(actor.GestureType.Value());
    other.IsGestureGreyed = actor.IsGestureGreyed;
    other.FOWVisibleCause = actor.FOWVisibleCause;
    other.ActorName.SetValue(actor.ActorName.Value());
    other.AutoRun = actor.AutoRun;
    actor.DynamicData.CopyValueTo(other.DynamicData);
    actor.State.CopyValueTo(other.State);
    other.AmbientState.SetValue(actor.AmbientState.Value());
    other.CurrentTarget.SetValue(actor.CurrentTarget.Value());
    other.LastHitTarget.SetValue(actor.LastHitTarget.Value());
    other.PreSelectTarget = actor.PreSelectTarget;
    other.Alive.SetValue(actor.Alive.Value());
    other.Visiable.SetValue(actor.Visiable.Value());
    other.Team = actor.Team;
    other.SetShaderFlags(actor.ShaderFlags());
    other.BackLight.SetValue(actor.BackLight.Value());
    other.SetAlpha(actor.Alpha());
    other.FlowLightInfo = actor.FlowLightInfo;
    other.SetFlowLight(actor.FlowLight());
    other.bHaste = actor.bHaste;
    other.HasteInfo = actor.HasteInfo;
    other.Moving.SetValue(actor.Moving.Value());
    other.IsMotionPause.SetValue(actor.IsMotionPause.Value());
    other.DeathMoment = actor.DeathMoment;
    other.AttackID = actor.AttackID;
    other.LastAttackTime = actor.LastAttackTime;
    // The arguments are the other way round here, because this helper writes to its first one.
    CopyItemSkillTypeValue(other, actor);
    other.Owner = actor.Owner;
    // Children are added to those that the other actor already has; its list isn't emptied first.
    for (const int child : actor.Children()) other.AddChild(child);
    other.CopyID(actor);
}

void DynamicCharacterRiderExtension::CopyItemSkillTypeValue(DynamicCharacter& actor,
                                                            const DynamicCharacter& other) {
    // Stops at the shorter list. With three slots here and two there, the third keeps its own
    // skill.
    for (std::size_t i = 0; i < std::min(actor.ItemSkills.size(), other.ItemSkills.size()); ++i)
        actor.ItemSkills[i] = other.ItemSkills[i];
}

// A related id of 0 means that there is none, and the actor's own role id is used.
int DynamicCharacterRiderExtension::GetHeroRelateID(const DynamicCharacter& actor) {
    const int rider = actor.StaticData().RiderRelateRiderID;
    return rider ? rider : actor.StaticData().RoleID;
}
