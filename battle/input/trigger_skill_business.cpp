/*
 * Takes a skill from its start event, through a point picked by the player, to the cast. The start
 * event stores the skill and its caster, and an invoking trigger event supplies the point. The
 * transfer skill is sent straight to the server, while other skills look for a target near the
 * point and go through their skill input. A completed cast shrinks the minimap and forgets the
 * skill.
 */
#include "battle/input/trigger_skill_business.h"
#include "base/fatal_define.h"
#include "battle/actors/character_helper.h"
#include "battle/events/actor_args.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/minimap/events.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/world/world_place.h"
#include "core/events/ui_event_manager.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_commands.h"

void BattleTriggerSkillBusiness::OnStart() {
    Listen<&This::OnStartTalentDeliver>(BattleEvent::Battle_Start_TalentDeliver);
    Listen<&This::OnTriggerTalentDeliver>(BattleEvent::Battle_Trigger_TalentDeliver);
    Listen<&This::OnClear>(BattleEvent::Battle_Clear_TalentDeliver);
}

void BattleTriggerSkillBusiness::OnStartTalentDeliver(const TalentDeliverArgs& args) {
    skillID_ = args.SkillID;
    actor_ = args.Actor;
    Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::FixedMode);
}

void BattleTriggerSkillBusiness::OnTriggerTalentDeliver(const TalentDeliverArgs& args) {
    if (args.IsInvoke) OnInvoke(args.worldPos);
}

void BattleTriggerSkillBusiness::OnClear() {
    skillID_ = 0;
    actor_ = nullptr;
}

void BattleTriggerSkillBusiness::OnFinish() {
    Raise(BattleEvent::Minimap_ShrinkMinimap);
    Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::FixedMode);
    OnClear();
}

// In practice battles, the hero teleports to the selected position.
static void TriggerTransfer(const DynamicCharacter& actor, const Vector3& point) {
    GameMsg::MsgSkillActive message;
    // The caster is its own target, since the skill moves the hero itself.
    message.IdUser = message.IdTarget = std::uint64_t(actor.InstanceID());
    message.Idskill = SkillDefine::SKILL_Transfer;
    SetPlace(message.Dx, message.Dy, message.Dz, point);
    TellBattle(message);
}

void BattleTriggerSkillBusiness::OnInvoke(const Vector3& point) {
    // Handled first because a transfer needs neither a target nor a skill input. Without a caster
    // nothing is sent, but the selection still ends.
    if (skillID_ == SkillDefine::SKILL_Transfer) {
        if (actor_) TriggerTransfer(*actor_, point);
        return OnFinish();
    }
    // The id is 0 after OnClear, so a point that arrives with no skill waiting stops here.
    if (skillID_ < 1) return GameLogging::Error("Can't cast a skill: invalid id {0}", skillID_);
    const Ref<SkillInput> input = SkillInputMgr::Instance().FindSkillByID(skillID_);
    if (!input || !input->Caster())
        return GameLogging::Fatal(FatalDefine::TalentDeliverError,
                                  "Can't cast skill {0}: the hero has no button for it", skillID_);

    DynamicCharacter& owner = *input->Caster();
    TargetSearchArgs search{TargetSearchArgs::PreSelect, SearchType::PositionNearest,
                            input->Context()->SkillID.Value(), point};
    // The result is read from PreSelectTarget on the next line, so the search has to be complete
    // when RaiseEvent returns.
    owner.RaiseEvent(LevelEventDefine::ELE_ACTOR_ENEMY_SEARCH, search);
    // Returning without OnFinish keeps skillID_, so the next trigger event tries the same skill
    // again.
    if (!owner.PreSelectTarget) return;   // the player can select another position
    ChangeCurrentTarget(owner, owner.PreSelectTarget);
    input->TriggerSkill();
    OnFinish();
}
