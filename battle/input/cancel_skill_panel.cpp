/*
 * Lets the player drop a skill while aiming it, by tapping or dragging onto one of two places.
 * Skill input events show the cancel area when an aim begins and hide it when the aim ends, while
 * a setting picks the active place. A tap raises a general cancel event, but a drag is reported
 * phase by phase for the skill that is being aimed at that moment.
 */
#include "battle/input/cancel_skill_panel.h"
#include "battle/buttons/events.h"
#include "battle/buttons/skill_button_effects.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/panels/ui_universe.h"
#include "core/settings/setting_mgr.h"

using namespace GameUI;

void BattleCancelSkillPanel::OnEnable() {
    // Both places get the same handlers, so switching between them needs no new subscriptions.
    for (UIGesture* const place : {nearGesture.get(), farGesture.get()}) {
        place->onTouchTap.Add(listening_.bind<&This::OnClick>(this));
        place->onTouchDragIn.Add(listening_.bind<&This::OnCancel>(this));
    }
    SettingMgr::Instance().CurrentSetting().CancelKey.AddListener(listening_.bind<&This::OnCancelKey>(this));
    ListenTo<&This::OnSkillInput>(listening_, this, BattleEvent::BATTLE_SKILL_INPUT_EVENT);
}

void BattleCancelSkillPanel::OnShow() {
    // Stays hidden until OnSkillInput reports an aim.
    cancel->SetActive(false);
    transformers->OnTransformation(layout_);
}

void BattleCancelSkillPanel::OnCancelKey(bool near) {
    // Exactly one of the two places is active at a time.
    nearGesture->SetActive(near);
    farGesture->SetActive(!near);
}

void BattleCancelSkillPanel::OnSkillInput(const ActorSkillInputArgs& args) {
    // Without this, the end of an attack during an aim would hide the cancel area.
    if (args.skillType == SK_ATTACK || SkillButtonHelper::IsAuxiliaryBtn(args.skillType)) return;
    const bool isAiming = args.type == ActorSkillInputArgs::SET_Input_Begin;
    // Meanwhile, another skill may be cast.
    if (isAiming || args.type == ActorSkillInputArgs::SET_Input_End) cancel->SetActive(isAiming);
    if (isAiming) Proxy()->Context()->Bring2Top();   // a menu may have opened above it
}

// While the skill is aimed with a key or a mouse, no finger drags it here.
void BattleCancelSkillPanel::OnClick() { Raise(BattleEvent::BATTLE_KEY_CANCEL_SKILL); }

// Tells the skill's button: the aim turns red while the finger is here, and releasing it here cancels.
void BattleCancelSkillPanel::OnCancel(GestureDragIn& drag) {
    using enum GestureDragInPhase;
    const SkillInput* const input = SkillInputMgr::Instance().CurrentSkillInput();
    const ActorRef& player = BattleDataManager::Instance().ActivePlayer.Value();
    // The input, its context and the player are dereferenced below, and each can be null, for
    // instance when no skill is being aimed.
    if (!drag.FirstHotArea || !drag.FirstHotArea->Visiable() || !input || !input->Context() || !player)
        return;
    ActorSkillButtonArgs args{.type = input->Context()->Type, .actorID = player->InstanceID()};
    // A finger that enters, leaves, returns and lifts here raises StartCancelSkill,
    // EndCancelSkill, StartCancelSkill and CancelSkill. Other phases raise nothing.
    switch (drag.Phase) {
    case DragIn: args.action = SkillButtonAction::StartCancelSkill; break;
    case DragOut: args.action = SkillButtonAction::EndCancelSkill; break;
    case DragEnd: args.action = SkillButtonAction::CancelSkill; break;
    default: return;
    }
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::ELE_ACTOR_SKILLBUTTON_EVENT, player, args);
}
