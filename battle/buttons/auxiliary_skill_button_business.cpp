#include "battle/buttons/auxiliary_skill_button_business.h"
#include "battle/buttons/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/targets/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/settings/setting_mgr.h"

using Business = AuxiliarySkillButtonBusiness;

static void Show(SkillType type, bool show) {
    const SkillInput* const input = SkillInputMgr::Instance().FindSkillType(type);
    if (input && input->View) input->View->Show(show);
}
void Business::ShowLastHit() { Show(SK_LASTHIT, Wanted()); }
void Business::ShowHitTower() { Show(SK_HITTOWER, Wanted() && alive_ && closeTowerBtn_); }

void Business::OnStart() {
    BattleDataManager::Instance().ActivePlayer.AddListener(whileRunning.listener(this));
    Listen<&Business::OnCloserTower>(UILogicEventDefine::UILogicEvent_Battle_CloserTower);
    SettingMgr::Instance().CurrentSetting().AuxiliaryMode.AddListener(
        whileRunning.bind<&Business::OnAssist>(this));
    Listen<&Business::OnCreateSkillFinish>(UILogicEventDefine::UILogicEvent_CreateSkillButtonFinish);
}
void Business::OnActivePlayerChange(ActorRef cur, ActorRef) {
    following_.Clear();
    Hero_ = cur;
    if (!cur) return;
    cur->State.AddListener(STATE_OTHERHITBUTTON, following_.listener(this));
    cur->Alive.AddListener(following_.listener(this));
}
void Business::OnAliveChange(bool alive, bool) {
    alive_ = alive;
    if (!alive) ShowHitTower();   // shown again after the next search for targets
}
void Business::OnStateChange(int, bool on, bool) {
    otherBtnState_ = on;
    OnCreateSkillFinish();
}
void Business::OnAssist(AuxiliaryMode mode, AuxiliaryMode) {
    mAuxiliaryMode_ = mode;
    ShowLastHit();
    if (mode != AuxiliaryMode::LastHit) ShowHitTower();
}
void Business::OnCloserTower(bool found) {
    closeTowerBtn_ = found;
    if (Hero_) ShowHitTower();
}
void Business::OnCreateSkillFinish() {
    ShowLastHit();
    ShowHitTower();
}
