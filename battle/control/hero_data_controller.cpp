/*
 * Applies the server's messages about a hero's skills, cooldowns and score to the actor's data,
 * and counts down the time until revival. OnEnable subscribes the handlers. They look a skill up
 * by its ID and set its values, and skip IDs that the hero doesn't have. OnUpdate then advances
 * the countdown and the skills each frame. For pets, one attribute is stored as their state, and
 * arriving makes them cast a skill.
 */
#include "battle/actors/character_helper.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/buttons/events.h"
#include "battle/control/character_data_controller.h"
#include "battle/control/events.h"
#include "core/settings/setting_mgr.h"

namespace Event = LevelEventDefine;
using GameMsg::MsgUserSkill;

void HeroDataController::OnEnable() {
    // This override replaces the base class's method, so the general setup has to be called
    // explicitly.
    CharacterDataController::OnEnable();
    Listen<&HeroDataController::OnHeroSkill>(Event::ELE_USER_SKILL);
    Listen<&HeroDataController::OnReconnectBaseInfo>(Event::ELE_ACTOR_RECONNECT_BASE_INFO);
    Listen<&HeroDataController::OnPvpBattleData>(Event::ELE_PVP_BATTLE_DATA);
    Listen<&HeroDataController::OnSkillCDChange>(Event::ELE_ACTOR_SKILL_CD);
    Listen<&HeroDataController::OnSkillTierLevel>(Event::ELE_ACTOR_SKILL_TIERLEVEL);
    Listen<&HeroDataController::OnS4andAttackCanUse>(Event::ELE_ACTOR_SKILL_CAN_USE);
    Listen<&HeroDataController::OnSkillAbsorbValue>(Event::ELE_ACTOR_SKILL_ABSORBVALUE);
    // The cooldown setting belongs to the player, so other heroes don't react to it.
    if (Actor().IsActivePlayerHero())
        SettingMgr::Instance().CurrentSetting().SkillCD.AddListener(
            listening_.bind<&HeroDataController::OnSettingCD>(this));
}

void HeroDataController::OnUpdate(float) {
    DynamicCharacter& actor = Actor();
    if (const int limit = actor.Value(HERO_ALIVE_CD_LIMIT); actor.Is(EROLE_HEROS) && limit > 0) {
        // Left() is negative once the moment has passed: with a limit of 3000, 500 ms after death,
        // 3000 - 500 = 2500 remain. The maximum keeps a late frame from going below zero.
        const int left = std::max(limit + Clocks::Battle().Left(actor.DeathMoment), 0);
        // Clearing the limit ends the countdown: the next frame skips this block. The line below
        // still writes the final 0.
        if (left == 0) actor.DynamicData.ModifyCurrentValue(HERO_ALIVE_CD_LIMIT, 0);
        actor.DynamicData.ModifyCurrentValue(HERO_ALIVE_CD, left);
    }
    // An index stays usable if an update changes the list, where iterators could become invalid.
    for (std::size_t i = 0; i < actor.LstSkill.size(); ++i) actor.LstSkill[i]->Update();
}

void HeroDataController::AddSkill(const MsgUserSkill::SkillInfo& info) {
    DynamicCharacter& actor = Actor();
    const auto skill = ActorSkillHelper::AddSkill(actor, int(info.IdSkill), false);
    // Nothing to set up if the skill couldn't be added.
    if (!skill) return;
    skill->SkillID.SetValue(int(info.IdSkill));
    skill->Level.SetValue(int(info.Skilllev));
    // SK_EYE keeps the activity it has after being added.
    if (skill->Type != SK_EYE) skill->Active.SetValue(true);
    // Some skills give the hero a state once learned; 0 means none. Its instance ID is derived
    // from the state and the hero.
    if (const int state = int(skill->Model().LearnedStateID))
        CreateSkillState(actor, state, BattleStateHelper::CreateStateInstanceId(state, actor.InstanceID()),
                         GameMsg::MsgState::acition_add, actor.InstanceID());
}

void HeroDataController::OnHeroSkill(const UserSkillArgs& args) {
    const Ref<DynamicCharacter> actor = Context();
    for (const MsgUserSkill::SkillInfo& info : args.skillInfo) {
        const int id = int(info.IdSkill), data = int(info.Data), level = int(info.Skilllev);
        switch (args.action) {
        case MsgUserSkill::Add_Skill: AddSkill(info); break;
        case MsgUserSkill::Delete_Skill: ActorSkillHelper::RemoveSkill(*actor, id); break;
        case MsgUserSkill::Upgrade_Skill:
            if (const auto skill = ActorSkillHelper::GetSkill(*actor, id)) {
                // The level comes first, so whatever reacts to the new SkillID already finds the
                // matching level. Here id finds the skill and data is its new ID.
                skill->Level.SetValue(level);
                skill->SkillID.SetValue(data);
            }
            break;
        case MsgUserSkill::Switch_Skill: {
            // Here id is the skill being replaced and data its enhanced form. If they are equal,
            // just this entry is skipped and the loop goes on.
            if (id == data) {
                GameLogging::Error("The server replaced skill {0} with itself; ignored", id);
                break;
            }
            const auto enhanced = ActorSkillHelper::GetSkill(*actor, data);
            // Ends the whole message, so later entries aren't applied either.
            if (!enhanced) return GameLogging::Error("The hero has no enhanced skill {0}", data);
            enhanced->Level.SetValue(level);
            enhanced->SkillID.SetValue(data);
            // Level 0 leaves the enhanced skill inactive.
            enhanced->Active.SetValue(level > 0);
            // Comes last, when level, ID and activity are already those of the enhanced skill. It
            // gets the ID of the replaced one.
            enhanced->OnSkillEnhanceSucceed(id);
            break;
        }
        case MsgUserSkill::Learn_Skill: break;
        }
    }
}

void HeroDataController::OnReconnectBaseInfo(const UserReconnectBaseInfoArgs& args) {
    // These are totals that overwrite the local counts, so receiving them twice does no harm.
    // Killed monsters go into the same count as soldiers.
    DecorateDataGroup& data = Actor().DynamicData;
    data.ModifyCurrentValue(HERO_CURR_LEVEL, args.HeroLevel);
    data.ModifyCurrentValue(HERO_STATICS_KILL_HERO_NUM, args.KillNum);
    data.ModifyCurrentValue(HERO_STATICS_DEAD_NUM, args.DieNum);
    data.ModifyCurrentValue(HERO_STATICS_ASSIST_NUM, args.AssistNum);
    data.ModifyCurrentValue(HERO_STATICS_KILL_SOLDIER_NUM, args.KillMonsterNum);
    data.ModifyCurrentValue(HERO_STATICS_CUR_KILL_SERIAL_NUM, args.KillSerialNum);
}

void HeroDataController::OnPvpBattleData(const PvpBattleDataArgs& args) {
    if (args.DataType == PvpBattleDataArgs::PVP_DATA_TYPE_KILL_MONSTER_NUM)
        Actor().DynamicData.ModifyCurrentValue(HERO_STATICS_KILL_SOLDIER_NUM, args.Data);
}

void HeroDataController::OnSkillCDChange(const ActorSkillCDArgs& args) {
    for (const auto& [id, seconds] : args.SkillInfo)
        if (const auto skill = ActorSkillHelper::GetSkill(Actor(), id)) {
            // Runs for 0 seconds too, but only a positive time can also move the skill to FINISH
            // below.
            skill->StartCDTime(seconds);
            if (seconds > 0 && skill->Ready() && skill->CanShowCD) skill->State.SetValue(SkillState::FINISH);
        }
}

void HeroDataController::OnSkillTierLevel(const SkillTierArgs& args) {
    if (const auto skill = ActorSkillHelper::GetSkill(Actor(), args.SkillID))
        skill->skillTierStateHandler.Set(args);
}

// The lists contain exceptions. Without lists it applies to all skills, otherwise not to death and revival.
void HeroDataController::OnS4andAttackCanUse(const ActorSkillButtonArgs& args) {
    const auto has = [](const auto& list, int value) {
        // A missing list contains nothing.
        return list && std::find(list->begin(), list->end(), value) != list->end();
    };
    const bool all = !args.listUseableSkill && !args.listSkillByID;
    // Iterates over a copy, since reactions to Useable may change the hero's list.
    for (const auto& skill : std::vector(Actor().LstSkill)) {
        const bool isListed =
            has(args.listUseableSkill, skill->Type) || has(args.listSkillByID, skill->Model().ID);
        if (all || (skill->Type != SK_ALIVE && skill->Type != SK_DEATH))
            skill->Useable.SetValue(isListed != args.useAble);
    }
}

void HeroDataController::OnSkillAbsorbValue(const ActorSkillButtonArgs& args) {
    if (const auto skill = ActorSkillHelper::GetSkill(Actor(), args.oldSkillID))
        skill->AbsorbValue.SetValue(int(args.time));
}

void HeroDataController::OnSettingCD(bool isOn) {
    // Turning the setting on changes nothing here. Turning it off restarts the skills with a
    // cooldown of 0.
    if (isOn) return;
    for (const auto& skill : std::vector(Actor().LstSkill)) skill->StartCDTime(0);
}

void PetDataController::OnAttrib(UserAttribArgs::USERATTR attribType, int value) {
    if (attribType != GameMsg::MsgUserAttrib::_USERATTRIB_PET_ASSIST_STATE) return;
    // Stored for each status, although only an arrival triggers something below.
    Actor().DynamicData.ModifyCurrentValue(PET_CURR_STATE, value);
    ApplyPetStatus(PetStatus(value));
}

void PetDataController::ApplyPetStatus(PetStatus status) {
    if (status != PetStatus::Arrive) return;
    // The skill ID is made from the role: role 123 casts skill 1231. The cast is raised as an
    // ordinary skill event on the pet itself, at its current position.
    SkillMasterArgs args{.actor = Actor().InstanceID(),
                         .id = Actor().StaticData().RoleID * 10 + 1,
                         .type = SK_SKILL_1,
                         .stage = SK_CP,
                         .pos = Actor().Position()};
    Actor().RaiseEvent(Event::ELE_SKILL_MASTER, args);
}
