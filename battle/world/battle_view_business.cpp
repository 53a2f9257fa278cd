/*
 * Moves the camera to the next living ally each time a change of view is asked for, and to the
 * active player if there is none. The ids come from the ally list, which calls OnAllyHero when it
 * changes.
 */
#include "battle/world/battle_view_business.h"
#include "battle/view/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/universe.h"

void BattleViewBusiness::OnStart() {
    director_ = Context()->FindTool<DynamicCharacterDirector>();
    Listen<&BattleViewBusiness::OnChangeView>(BattleEvent::Battle_Change_View);
    BattleRecordDataMgr::Instance().allyHero.NotifierData().AddListener(
        whileRunning.bind<&BattleViewBusiness::OnAllyHero>(this));
}

void BattleViewBusiness::OnAllyHero(const std::vector<Ref<BattleRecordData>>& heroes) {
    allyHero_.clear();
    for (const Ref<BattleRecordData>& hero : heroes) allyHero_.push_back(hero->DynamicCharacter_InstanceID);
}

void BattleViewBusiness::OnChangeView() {
    BattleDataManager& battle = BattleDataManager::Instance();
    if (!ChangeViewFixedTarget()) battle.ViewPlayer.SetValue(battle.ActivePlayer.Value());
}

bool BattleViewBusiness::ChangeViewFixedTarget() {
    for (std::size_t tries = allyHero_.size(); tries > 0; --tries) {
        // The index outlasts the call, so the next one goes on from there, and the list may have
        // become shorter since. With three allies and index 2, the order is 2, 0, 1.
        if (curViewIndex_ >= allyHero_.size()) curViewIndex_ = 0;
        const ActorRef hero = director_->GetDynamicCharacter(allyHero_[curViewIndex_++]);
        if (!hero || !hero->IsAlly() || !hero->Alive.Value()) continue;
        TSimpleNotifier<ActorRef>& view = BattleDataManager::Instance().ViewPlayer;
        view.SetValue(nullptr);   // so that listeners are notified even if the hero is the same
        view.SetValue(hero);
        return true;
    }
    return false;
}
