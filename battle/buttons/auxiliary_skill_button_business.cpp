/*
 * Decides when the last-hit and tower buttons appear. Handlers store what they learn about the
 * setting, the hero and nearby towers, and the Show methods combine these values. Both buttons
 * need the LastHit mode and no replacement; the tower button also needs a living hero and a tower
 * in range.
 */
#include "battle/buttons/auxiliary_skill_button_business.h"
#include "battle/buttons/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/targets/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/settings/setting_mgr.h"

static void Show(SkillType type, bool show) {
    const SkillInput* const input = SkillInputMgr::Instance().FindSkillType(type);
    // Buttons may not exist yet; OnCreateSkillFinish applies the stored values once they do.
    if (input && input->View) input->View->Show(show);
}

void AuxiliarySkillButtonBusiness::ShowLastHit() { Show(SK_LASTHIT, ShouldShow()); }

void AuxiliarySkillButtonBusiness::ShowHitTower() {
    Show(SK_HITTOWER, ShouldShow() && alive_ && isTowerInRange_);
}

void AuxiliarySkillButtonBusiness::OnStart() {
    BattleDataManager::Instance().ActivePlayer.AddListener(whileRunning.listener(this));
    Listen<&This::OnCloserTower>(UILogicEventDefine::UILogicEvent_Battle_CloserTower);
    SettingMgr::Instance().CurrentSetting().AuxiliaryMode.AddListener(
        whileRunning.bind<&This::OnAssist>(this));
    Listen<&This::OnCreateSkillFinish>(UILogicEventDefine::UILogicEvent_CreateSkillButtonFinish);
}

void AuxiliarySkillButtonBusiness::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // Drops the previous hero's listeners first, even if there is no new hero, so that only the
    // current one affects the buttons.
    heroListening_.Clear();
    hero_ = hero;
    if (!hero) return;
    hero->State.AddListener(STATE_OTHERHITBUTTON, heroListening_.listener(this));
    hero->Alive.AddListener(heroListening_.listener(this));
}

void AuxiliarySkillButtonBusiness::OnAliveChange(bool isAlive, bool) {
    alive_ = isAlive;
    if (!isAlive) ShowHitTower();   // shown again after the next search for targets
}

void AuxiliarySkillButtonBusiness::OnStateChange(int, bool isOn, bool) {
    isReplaced_ = isOn;
    OnCreateSkillFinish();
}

void AuxiliarySkillButtonBusiness::OnAssist(AuxiliaryMode mode) {
    auxiliaryMode_ = mode;
    ShowLastHit();
    // Leaving the mode hides the tower button at once. On entering it, the button waits for the
    // next OnCloserTower, as the stored result may be outdated.
    if (mode != AuxiliaryMode::LastHit) ShowHitTower();
}

void AuxiliarySkillButtonBusiness::OnCloserTower(bool found) {
    isTowerInRange_ = found;
    if (hero_) ShowHitTower();
}

void AuxiliarySkillButtonBusiness::OnCreateSkillFinish() {
    ShowLastHit();
    ShowHitTower();
}
