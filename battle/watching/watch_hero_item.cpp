/*
 * Binds a hero's live values to the controls of a row or panel. SetContext picks the actor by id,
 * Follow replaces all subscriptions with ones to that actor and its SK_SKILL_4 skill, and from
 * then on the change handlers redraw what a value affects. The panel at the end feeds the same
 * kind of item from ActivePlayer, so it shows whichever hero is being followed.
 */
#include "battle/watching/watch_hero_item.h"
#include "battle/actors/character_director.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/control/events.h"
#include "battle/world/battle_data_manager.h"

using namespace GameUI;

DynamicCharacter* BattleWatchHelper::GetActor(int id) {
    DynamicCharacter* const actor = id ? DynamicCharacterDirector::Find(id) : nullptr;
    if (!actor && id) GameLogging::Error("Watched actor {0} not found", id);
    return actor;
}

void UIWatchPlayerParticularItem::SetContext(int actorID) {
    // An unchanged id does nothing, so rows can refresh freely. Id 0 also goes through Follow,
    // which drops the subscriptions and stops there, as it finds no actor.
    if (std::exchange(actorID_, actorID) != actorID) Follow();
}

void UIWatchPlayerParticularItem::Follow() {
    following_.Clear();
    skill4_ = nullptr;
    actor_ = BattleWatchHelper::GetActor(actorID_);
    if (!actor_) return;
    // The swap leaves actorID_ as it is, so SetContext would do nothing; Follow has to look the
    // actor up again.
    ListenTo<&This::Follow>(following_, this, BattleEvent::BATTLE_RIDE_EVENT_SWAPINSTANCEID);
    for (const EACTORDATA type :
         {HERO_CURR_LEVEL, HERO_STATICS_KILL_HERO_NUM, HERO_STATICS_DEAD_NUM, HERO_STATICS_ASSIST_NUM,
          HERO_STATICS_TOTAL_MONEY, HERO_STATICS_KILL_SOLDIER_NUM, HERO_ALIVE_CD, HERO_ALIVE_CD_LIMIT,
          HERO_CURR_HP_LIMIT, HERO_CURR_MP_LIMIT, HERO_CURR_HP, HERO_CURR_MP})
        actor_->DynamicData.AddDataChangeListener(type, following_.listener(this));
    actor_->Alive.AddListener(following_.listener(this));
    headFrameBlue->SetActive(actor_->Team == blueTeam);
    headFrameRed->SetActive(actor_->Team == redTeam);
    if (actor_->CurSkin) headIcon->SetSpriteAsync(actor_->CurSkin->SquareIconPath());
    skillIndicatorGreen->SetActive(false);
    skill4_ = ActorSkillHelper::GetSkill(*actor_, SK_SKILL_4, false);
    if (!skill4_) return;
    skill4_->Active.AddListener(following_.bind<&This::OnSkillActive>(this));
    skill4_->CD.AddListener(following_.bind<&This::OnSkillCD>(this));
}

void UIWatchPlayerParticularItem::OnDataChange(int type, int value, int) {
    // Filled part of a bar: 450 of 1800 gives 0.25. A limit of 0 gives an empty bar instead of a
    // division by zero.
    const auto share = [&](EACTORDATA now, EACTORDATA limit) {
        const int maxValue = actor_->Value(limit);
        return maxValue > 0 ? float(actor_->Value(now)) / float(maxValue) : 0;
    };
    switch (type) {
    case HERO_CURR_LEVEL:
        heroLevelText->SetText(std::to_string(value));
        // Shown from level 6 on.
        return skillIndicator->SetActive(value > 5);
    case HERO_CURR_HP:
    case HERO_CURR_HP_LIMIT:
        hp->SetFillAmount(share(HERO_CURR_HP, HERO_CURR_HP_LIMIT));
        return hpText->SetText(
            Format("{0}/{1}", actor_->Value(HERO_CURR_HP), actor_->Value(HERO_CURR_HP_LIMIT)));
    case HERO_CURR_MP:
    case HERO_CURR_MP_LIMIT: return mp->SetFillAmount(share(HERO_CURR_MP, HERO_CURR_MP_LIMIT));
    case HERO_ALIVE_CD:
        // Milliseconds to whole seconds, rounded down: 4700 shows 4, and 999 shows 0.
        aliveTimeText->SetText(std::to_string(value / 1000));
        return darkCd->SetFillAmount(share(HERO_ALIVE_CD, HERO_ALIVE_CD_LIMIT));
    case HERO_STATICS_KILL_HERO_NUM:
    case HERO_STATICS_DEAD_NUM:
    case HERO_STATICS_ASSIST_NUM:
        // The event carries just one of the three numbers, so all are read from the actor.
        return killText->SetText(Format("{0}/{1}/{2}", actor_->Value(HERO_STATICS_KILL_HERO_NUM),
                                        actor_->Value(HERO_STATICS_DEAD_NUM),
                                        actor_->Value(HERO_STATICS_ASSIST_NUM)));
    case HERO_STATICS_KILL_SOLDIER_NUM: return creepsText->SetText(std::to_string(value));
    case HERO_STATICS_TOTAL_MONEY:
        // 950 shows as 950, 12340 as 12.3K.
        return moneyText->SetText(value < 1000 ? std::to_string(value)
                                               : Format("{0:0.0}K", float(value) / 1000));
    default: return;
    }
}

void UIWatchPlayerParticularItem::OnAliveChange(bool isAlive, bool) {
    darkCd->SetActive(!isAlive);
    aliveTimeText->SetActive(!isAlive);
}

void UIWatchPlayerParticularItem::OnSkillActive(bool active) {
    if (active) skillIndicatorGreen->SetActive(true);
}

// Runs only while skill4_ is set: the subscription is made after the null check, and Follow clears
// it before resetting the pointer.
void UIWatchPlayerParticularItem::OnSkillCD(float seconds) {
    skillIndicatorGreen->SetActive(seconds <= 0 && skill4_->Active.Value());
}

void UIWatchPlayerParticularPanel::OnStart() {
    BattleDataManager::Instance().ActivePlayer.AddListener(whileStarted_.listener(this));
}

void UIWatchPlayerParticularPanel::OnEnd() {
    // Stops listening before detaching, or a change of ActivePlayer could bind the item again.
    whileStarted_.Clear();
    item_->SetContext(0);
}

void UIWatchPlayerParticularPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    item_->SetContext(hero ? hero->InstanceID() : 0);
}
