/*
 * Works on LstSkill, the list of skill models that an actor carries: it looks skills up, fills the
 * list, switches skills on and off, and empties it. Adding goes through AddSkill, which first asks
 * GetSkill, so a skill that is already listed is returned instead of being added twice.
 * InitActorSkill has to run before ActiveStartSkill, which switches on skills that the former has
 * put in. Removing a skill resets it but leaves it listed until DisposeActorSkill.
 */
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/events.h"
#include "battle/control/joystick_move_controller.h"
#include "lobby/players/summoner_mgr.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_commands.h"

using Skill = ActorSkillHelper::Skill;

template <class Test> static Skill FindSkill(const DynamicCharacter& actor, const Test& test) {
    for (const Skill& skill : actor.LstSkill)
        if (test(*skill)) return skill;
    return nullptr;
}

Skill ActorSkillHelper::GetSkill(const DynamicCharacter& actor, int id) {
    return FindSkill(actor, [=](const HeroSkillModel& skill) {
        return skill.RootID == id || skill.HasSkillID(id) || skill.HasReactableID(id);
    });
}

// With `active`, one pass does both: an active skill ends the search at once, and a skill of
// section 0 is remembered meanwhile as the fallback. If several have section 0, the last of them
// is the fallback, while the search without `active` returns the first.
Skill ActorSkillHelper::GetSkill(const DynamicCharacter& actor, SkillType type, bool active) {
    if (!active)
        return FindSkill(actor, [=](const HeroSkillModel& skill) {
            return skill.Type == type && skill.Model().Section == 0;
        });
    Skill first;
    for (const Skill& skill : actor.LstSkill) {
        if (skill->Type != type) continue;
        if (skill->Active.Value()) return skill;
        if (skill->Model().Section == 0) first = skill;
    }
    return first;
}

Skill ActorSkillHelper::GetSkillOfSection(const DynamicCharacter& actor, SkillType type, int section) {
    Skill found = FindSkill(actor, [=](const HeroSkillModel& skill) {
        return skill.Type == type && skill.Model().Section == section;
    });
    if (!found)
        GameLogging::Error("Role {0} has no {1} with section {2}", actor.StaticData().RoleID,
                           IdString(EnumTexts(type), type), section);
    return found;
}

std::vector<Skill> ActorSkillHelper::GetSkillList(const DynamicCharacter& actor, SkillType type) {
    std::vector<Skill> found;
    std::copy_if(actor.LstSkill.begin(), actor.LstSkill.end(), std::back_inserter(found),
                 [=](const Skill& skill) { return skill->Type == type; });
    return found;
}

int ActorSkillHelper::GetRootSkillID(const DynamicCharacter& actor, int id) {
    const Skill skill = GetSkill(actor, id);
    return skill ? skill->RootID : 0;
}

SkillType ActorSkillHelper::GetSkillTypeByID(const DynamicCharacter& actor, int id) {
    const Skill skill = GetSkill(actor, id);
    return skill ? skill->Type : SK_NONE;
}

// The new model keeps a reference to `data`, so the row must outlive the actor's skills.
Skill ActorSkillHelper::AddSkill(DynamicCharacter& actor, const SkillData* data, bool active,
                                 SkillType type) {
    if (!data) return nullptr;
    if (Skill skill = GetSkill(actor, data->SkillModel.ID)) return skill;
    const Skill skill = make<HeroSkillModel>(*data, actor, active);
    skill->SectionActive.SetValue(data->SkillModel.Section == 0);
    if (type != SK_NONE) skill->Type = type;
    // Other new skills stay at level 0, which means not learned; one of this type counts as
    // learned from the start.
    if (type == SK_SUMMOR_1) skill->Level.SetValue(1);
    actor.LstSkill.push_back(skill);
    return skill;
}

Skill ActorSkillHelper::AddSkill(DynamicCharacter& actor, int skillID, bool active, SkillType type) {
    return AddSkill(actor, SkillDataMgr::Instance().GetSkillData(skillID), active, type);
}

Skill ActorSkillHelper::RemoveSkill(DynamicCharacter& actor, int id) {
    Skill skill = GetSkill(actor, id);
    if (skill) skill->Clear();
    return skill;
}

// Skills of the same type share a button. The others are hidden before this one is shown, so
// listeners don't find two shown at once. GetSkillList returns a new vector, which stays valid
// even if a listener changes LstSkill.
bool ActorSkillHelper::ChangeSkillActiveSection(DynamicCharacter& actor, HeroSkillModel* skill) {
    if (!skill) return false;
    for (const Skill& other : GetSkillList(actor, skill->Type))
        if (other->SkillID.Value() != skill->SkillID.Value()) other->SectionActive.SetValue(false);
    skill->SectionActive.SetValue(true);
    return true;
}

static void RaiseItemSkill(DynamicCharacter& actor, int skillID, ActorSkillArgs::SkillEventType type,
                           SkillType button, int usableTimes = 0) {
    ActorSkillArgs args{actor.InstanceID(), skillID, usableTimes, type, button};
    actor.RaiseEvent(LevelEventDefine::ELE_ACTOR_ITEMSKILL, args);
}

// A skill that already has a type just gets the new ItemID and is switched on, without an event.
// One that RemoveItemSkill left with SK_NONE is given a button again, and an unknown one is added
// first. Returns null if the tables have no such skill.
Skill ActorSkillHelper::AddItemSkill(DynamicCharacter& actor, int skillID, int itemID, int usableTimes) {
    Skill skill = GetSkill(actor, skillID);
    if (!skill || skill->Type == SK_NONE) {
        skill = AddSkill(actor, skillID, true, SK_ITEM);
        if (!skill) return nullptr;
        if (skill->IsVisibleItemSkill()) {
            const bool hadSkill = HasItemSkill(actor, skillID);
            // The index of the free slot selects the button: with slot 0 taken, index 1 gives the
            // type after SK_ITEM_1.
            skill->Type = SkillType(SK_ITEM_1 + GetActorItemEmptyIndex(actor, skillID));
            RaiseItemSkill(actor, skillID, hadSkill ? ActorSkillArgs::SET_Update : ActorSkillArgs::SET_Add,
                           skill->Type, usableTimes);
        }
    }
    skill->ItemID = itemID;
    skill->Active.SetValue(true);
    return skill;
}

// AddItemSkill raises no event for a skill that already has a button, so the new number of uses is
// announced here. For a newly added visible skill, this event follows the one from there.
void ActorSkillHelper::UpdateItemSkill(DynamicCharacter& actor, int skillID, int itemID, int usableTimes) {
    const Skill skill = AddItemSkill(actor, skillID, itemID, usableTimes);
    if (skill && skill->IsVisibleItemSkill())
        RaiseItemSkill(actor, skillID, ActorSkillArgs::SET_Update, skill->Type, usableTimes);
}

void ActorSkillHelper::RemoveItemSkill(DynamicCharacter& actor, int skillID) {
    const Skill skill = RemoveSkill(actor, skillID);
    if (!skill) return;
    skill->Active.SetValue(false);
    if (!skill->IsVisibleItemSkill()) return;
    // SK_NONE lets AddItemSkill assign a button again later. The old type is still needed, to free
    // the slot and to tell listeners which button is meant.
    const SkillType button = std::exchange(skill->Type, SK_NONE);
    SetActorItemIndex(actor, button);
    RaiseItemSkill(actor, skillID, ActorSkillArgs::SET_Delete, button);
}

// The role's own skills are added inactive. Heroes outside single-lane battles also get the town
// portal and SKILL_EYE, already active unless the role's table contains them. An actor without
// Core counts as outside a single-lane battle.
void ActorSkillHelper::InitActorSkill(DynamicCharacter& actor) {
    SkillDataMgr& tables = SkillDataMgr::Instance();
    if (const SkillDataSet* const set = tables.GetSkillDataSet(actor.StaticData().RoleID))
        for (const SkillData& data : set->ListSkillData) AddSkill(actor, &data, false);
    const bool isSingleLane = actor.Core && actor.Core->SceneType() == SceneType::SingleWayBattle;
    if (!actor.Is(EROLE_HEROS) || isSingleLane) return;
    for (const int id : {SkillDefine::SKILL_TOWN_PORTAL, SkillDefine::SKILL_EYE})
        if (!HasSkill(actor, id)) AddSkill(actor, id, true);
}

// Learns the talent chosen by the player, and the skills that it can turn into.
static void LearnTalentSkill(DynamicCharacter& actor) {
    // The actor's instance id serves as the player's id here. A player who isn't found has no
    // talent, like one whose TalentSkill is 0.
    const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(std::uint32_t(actor.InstanceID()));
    const int id = player ? player->UserInfo.TalentSkill : 0;
    const Skill talent = id ? ActorSkillHelper::AddSkill(actor, id, true, SK_SUMMOR_1) : nullptr;
    const SkillDataSet* const common = SkillDataMgr::Instance().CommonDataSet();
    if (!talent || !common) return;
    for (const SkillData& data : common->ListSkillData)
        if (data.SkillModel.ID != talent->RootID && data.SkillModel.Name() == talent->Model().Name())
            ActorSkillHelper::AddSkill(actor, data.SkillModel.ID, true, SK_SUMMOR_1);
}

void ActorSkillHelper::ActiveStartSkill(DynamicCharacter& actor) {
    if (!actor.Is(EROLE_HEROS)) return;
    // This loop must end before skills are added below, as push_back may invalidate its iterators.
    for (const Skill& skill : actor.LstSkill)
        if (skill->Type == SK_ATTACK || skill->Type == SK_TOWN_PORTAL) skill->Active.SetValue(true);
    if (const Skill ward = GetSkill(actor, SK_EYE, false)) ward->Active.SetValue(true);
    LearnTalentSkill(actor);
    AddSkill(actor, SkillDefine::SKILL_KillBoss, true, SK_KILLBOSS);
    AddSkill(actor, SkillDefine::SKILL_LastHit, true, SK_LASTHIT);
    AddSkill(actor, SkillDefine::SKILL_HitTower, true, SK_HITTOWER);
}

void ActorSkillHelper::ResetActorSkillState(DynamicCharacter& actor) {
    for (const Skill& skill : actor.LstSkill) skill->ResetSkillState();
}

// The actor's list is emptied before the first Dispose, so code that runs meanwhile finds no
// half-disposed skill in it.
void ActorSkillHelper::DisposeActorSkill(DynamicCharacter& actor) {
    for (const Skill& skill : std::exchange(actor.LstSkill, {})) skill->Dispose();
}

// STATE_SILENCE and STATE_IMPRISONMENT are not listed, as they block only some skills;
// HeroSkillModel checks them in IsSilence and IsImprisonment.
bool ActorSkillHelper::NotAttack(const DynamicCharacter& actor) {
    static constexpr EACTORSTATE states[] = {STATE_DEFORMATION, STATE_FROZEN, STATE_TERRIFIED, STATE_SLEEP,
                                             STATE_SUPPRESS,    STATE_STUN,   STATE_FLY,       STATE_HITBACK,
                                             STATE_CHARM,       STATE_HOOK};
    return std::any_of(std::begin(states), std::end(states),
                       [&](EACTORSTATE state) { return actor.State.Is(state); });
}

// The joystick controller is told whether the target is beyond the reach of the basic attack,
// whichever skill is sent. Without a basic attack, the target counts as out of reach.
void ActorSkillHelper::SendAttack(const DynamicCharacter& actor, const DynamicCharacter* target,
                                  int skillID) {
    if (!target) return;
    const Skill blow = GetSkill(actor, SK_ATTACK, false);
    MoveJoystick::Instance().OnAttack(!blow || !blow->Reaches(target));
    GameMsg::MsgPlayerAttackTarget attack;
    attack.IdUser = std::uint64_t(actor.InstanceID());
    attack.IdTarget = std::uint64_t(target->InstanceID());
    attack.Idskill = std::uint32_t(skillID);
    TellBattle(attack);
}
