/*
 * Implements the lookups that lesson nodes share: the active hero, actors by role, and the hero's
 * skills with their buttons. Missing things come back as null or an empty list, mostly with a
 * logged error, so callers must check the result. SendAction builds the message with which tasks
 * reach the battle server.
 */
#include "battle/lessons/lesson_node.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/world/battle_data_manager.h"
#include "net/tell_battle.h"

FIELDS(ComparingNode, FIELD(compare))
FIELDS(PlayerSkillNode, FIELD(skillID), FIELD(skillType))

ActorRef LessonNode::Player() { return BattleDataManager::Instance().ActivePlayer.Value(); }

ActorRef LessonNode::RequirePlayer() {
    const ActorRef player = Player();
    if (!player) GameLogging::Error("The player's hero doesn't exist; continuing the lesson without it");
    return player;
}

DynamicCharacter* LessonNode::RequireRole(int roleID) const {
    DynamicCharacter* const actor = Actors().FindRole(roleID);
    if (!actor) GameLogging::Error("Role {0} not found; continuing the lesson without it", roleID);
    return actor;
}

std::vector<Ref<HeroSkillModel>> LessonNode::RequireSkills(SkillType type) {
    const ActorRef player = Player();
    auto skills = player ? ActorSkillHelper::GetSkillList(*player, type) : std::vector<Ref<HeroSkillModel>>();
    if (skills.empty()) GameLogging::Error("The player's hero has no skill of type {0}", int(type));
    return skills;
}

// Clears old results first, because the node may run again with another hero. An id of 1 or more
// takes precedence over the type.
void PlayerSkillNode::Start() {
    playerSkill = nullptr;
    skillButton = nullptr;
    const ActorRef player = Player();
    if (!player) return;
    if (skillID >= 1)
        playerSkill = ActorSkillHelper::GetSkill(*player, skillID);
    else if (skillType != SK_NONE)
        playerSkill = ActorSkillHelper::GetSkill(*player, skillType, false);
    else
        return GameLogging::Error("A lesson refers to a skill without an id or type");
    // Uses the type of the skill found, so a skill chosen by id gets its button too.
    if (playerSkill) skillButton = Tool<SkillButtonManager>().FindActor(playerSkill->Type);
}

void Lessons::SendAction(GameMsg::MsgAction::ActionType action, int data, int data2) {
    GameMsg::MsgAction message;
    // Read when sending, so the message names the hero that is active at that moment.
    message.IdUser = std::uint32_t(BattleDataManager::Instance().ActivePlayerID());
    message.Action = action;
    message.DwData = std::uint32_t(data);
    message.DwData2 = std::uint32_t(data2);
    TellBattle(message);
}
