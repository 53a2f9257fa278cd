/*
 * Keeps the target display in step with a chain of sources: the active player gives the hero, the
 * hero gives the current target, and the target gives the numbers. A change at one level clears
 * the subscriptions below it and binds them again to the new actor. Distance is polled in OnUpdate
 * instead, and crossing the limit refreshes both the panel's visibility and the buff event.
 */
#include "battle/targets/battle_head_panel.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/models/role_skin.h"
#include "battle/targets/events.h"
#include "battle/world/battle_data_manager.h"

using namespace GameUI;

void BattleHeadPanel::OnEnable() {
    BattleDataManager::Instance().ActivePlayer.AddListener(listening_.listener(this));
}

void BattleHeadPanel::OnDisable() {
    listening_.Clear();
    // An empty hero runs through the same path as a change of hero: it drops both actors and their
    // subscriptions, hides the panel and announces an empty target.
    OnActivePlayerChange(nullptr, nullptr);
}

void BattleHeadPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    heroListening_.Clear();
    hero_ = hero;
    if (!hero_) return UpdateCurrentEnemy(nullptr);
    hero_->Alive.AddListener(heroListening_.listener(this));
    hero_->CurrentTarget.AddListener(heroListening_.bind<&BattleHeadPanel::UpdateCurrentEnemy>(this));
}

void BattleHeadPanel::UpdateCurrentEnemy(const ActorRef& target) {
    // Must come before target_ changes: OnDataChange reads life and mana from target_, so an event
    // from the old actor would otherwise be drawn with the new one's values.
    targetListening_.Clear();
    target_ = target;
    // SetDisplayPanel and RaiseTargetBuffs below read this value, and OnUpdate reacts only to
    // later differences from it.
    isNear_ = IsNear();
    if (target_) {
        for (const int type :
             {HERO_CURR_HP, HERO_CURR_HP_LIMIT, HERO_CURR_MP, HERO_CURR_MP_LIMIT, HERO_CURR_MIN_ATTACK,
              HERO_CURR_MAGIC_ATTACK, HERO_CURR_ARMOR, HERO_CURR_MAGIC_ARMOR})
            target_->DynamicData.AddDataChangeListener(type, targetListening_.listener(this));
        if (target_->CurSkin)
            headImage->SetSprite(target_->Is(EROLE_HEROS) ? target_->CurSkin->SquareIconPath()
                                                          : target_->CurSkin->IconPath());
        target_->Alive.AddListener(targetListening_.listener(this));
        target_->Disappear.AddListener(targetListening_.bind<&BattleHeadPanel::OnDisappear>(this));
    }
    SetDisplayPanel();
    RaiseTargetBuffs();
}

// The hero may keep a target that is already far away.
bool BattleHeadPanel::IsNear() const {
    constexpr float maxDistance = 22;   // meters
    return hero_ && target_ && Distance(hero_->Position(), target_->Position()) < maxDistance;
}

void BattleHeadPanel::RaiseTargetBuffs() {
    // A target that is too far away is announced as an empty one, so listeners see the same state
    // as the hidden panel.
    Raise(BattleEvent::Battle_RefreshBuff_CurrentEnemy, isNear_ ? target_ : ActorRef());
}

void BattleHeadPanel::OnUpdate() {
    const bool isNear = IsNear();
    // The exchange stores the new state and returns the old one, so the rest runs only on crossing
    // the limit: moving from 21 to 23 meters hides the panel once. Exactly 22 counts as far.
    if (isNear == std::exchange(isNear_, isNear)) return;
    SetDisplayPanel();
    RaiseTargetBuffs();
}

void BattleHeadPanel::SetDisplayPanel() {
    mainPanel->SetActive(hero_ && hero_->Alive.Value() && target_ && isNear_ &&
                         !(target_->Disappear.Value() & DynamicCharacter::EDISAPPEARTYPE_BATTLEHEAD));
}

static float Share(const DynamicCharacter& actor, EACTORDATA now, EACTORDATA limit) {
    // The lower bound of 1 prevents a division by zero, and the casts prevent an integer division:
    // 300 of 1200 gives 0.25.
    return float(actor.Value(now)) / float(std::max(1, actor.Value(limit)));
}

void BattleHeadPanel::ShowLife() {
    const int life = target_->Value(HERO_CURR_HP);
    if (life < 0) {   // it can't be targeted anymore
        hpText->SetText("");
        // This may come back through UpdateCurrentEnemy and replace target_, so nothing after it
        // may use the old target.
        if (hero_) ChangeCurrentTarget(*hero_, nullptr);
        return;
    }
    const int limit = std::max(1, target_->Value(HERO_CURR_HP_LIMIT));
    hpText->SetText(Format("{0}/{1}", LifeText(life), LifeText(limit)));
    bloodRedImage->SetFillAmount(Share(*target_, HERO_CURR_HP, HERO_CURR_HP_LIMIT));
}

// Life and mana bars need both the current value and the limit, so they are read again from the
// target; the other fields print the value passed in.
void BattleHeadPanel::OnDataChange(int type, int value, int) {
    const auto show = [&](UISpriteText& text) { text.SetText(std::to_string(value)); };
    switch (type) {
    case HERO_CURR_HP:
    case HERO_CURR_HP_LIMIT: return ShowLife();
    case HERO_CURR_MP:
    case HERO_CURR_MP_LIMIT: return mpImage->SetFillAmount(Share(*target_, HERO_CURR_MP, HERO_CURR_MP_LIMIT));
    case HERO_CURR_MIN_ATTACK: return show(*attackText);
    case HERO_CURR_MAGIC_ATTACK: return show(*magicAttackText);
    case HERO_CURR_ARMOR: return show(*defenseText);
    case HERO_CURR_MAGIC_ARMOR: return show(*magicDefenseText);
    default: return;
    }
}
