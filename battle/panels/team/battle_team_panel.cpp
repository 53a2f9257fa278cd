/*
 * Keeps the portraits of the other heroes in step with the battle. The panel turns the hero
 * records into two vectors of instance ids, and a portrait looks up its id by position, finds the
 * actor and subscribes to its life, level and ultimate. Control flows back through events: a
 * change in an enemy's life is raised by the portrait, and the panel reorders the enemies in its
 * next update. The camera's target travels the other way, as an event that the portraits compare
 * with their own hero.
 */
#include "battle/panels/team/battle_team_panel.h"
#include "battle/actors/character_director.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/control/events.h"
#include "battle/panels/events.h"
#include "battle/view/battle_camera_model.h"
#include "battle/world/battle_data_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/ui_tools.h"
#include "lobby/players/summoner_mgr.h"

using namespace GameUI;

// ---- A portrait

void BattleTeamPanel::BattleTeamHeroIndex::OnInit() {
    selectFrame->SetActive(false);
    // Kept apart from heroListening_, so it outlasts a change of hero and ends in OnDispose.
    ListenTo<&BattleTeamHeroIndex::OnWatched>(listening_, this,
                                              BattleEvent::Battle_BattleTeamPanel_RefreshFrame);
    area->onLongPress.Add(bind<&BattleTeamHeroIndex::OnLongPress>(this));
    area->onLongPressEnd.Add(bind<&BattleTeamHeroIndex::CancelFixedTarget>(this));
    // A plain tap gets here too, without a long press before it; CancelFixedTarget then just
    // points the view at the active player.
    area->onTouchUp.Add(bind<&BattleTeamHeroIndex::CancelFixedTarget>(this));
}

void BattleTeamPanel::BattleTeamHeroIndex::OnDispose() {
    listening_.Clear();
    heroListening_.Clear();
}

void BattleTeamPanel::BattleTeamHeroIndex::OnRefresh() {
    // The id is read afresh from the panel's vector, so after a reordering a refresh is enough to
    // give this row another hero.
    const auto id = Entry(heroes_);
    if (!id) return GameLogging::Error("The team has no hero at index {0}", Index());
    SetContext(DynamicCharacterDirector::Find(*id));
}

void BattleTeamPanel::BattleTeamHeroIndex::SetContext(const ActorRef& hero) {
    // A refresh with the same hero ends here, which keeps the present subscriptions and avoids
    // adding them twice.
    if (hero == hero_) return;
    // Must happen before hero_ changes, or the former hero's health and level would still be
    // written into this portrait.
    heroListening_.Clear();
    hero_ = hero;
    if (!hero_) return;
    // A viewer who sees all has both teams treated as allies: enemy portraits then show health and
    // stay visible while the hero lives.
    isAlly_ = BattleDataManager::Instance().SeesAll() || hero_->IsAlly();
    if (hero_->CurSkin) imgHead->SetSprite(hero_->CurSkin->SquareIconPath());
    // Comes before the Alive listener is added, because OnAliveChange is what hides the portrait
    // of a living enemy again.
    mainPanel->SetActive(true);
    hero_->Alive.AddListener(heroListening_.listener(this));
    for (const int type : {HERO_ALIVE_CD, HERO_CURR_LEVEL, HERO_CURR_HP_LIMIT, HERO_CURR_HP})
        hero_->DynamicData.AddDataChangeListener(type, heroListening_.listener(this));
    // Clears what the previous hero left behind. Enemies stop at the next line, so their ultimate
    // isn't revealed.
    skillReady->SetActive(false);
    if (!isAlly_) return;
    if (const auto skill = ActorSkillHelper::GetSkill(*hero_, SK_SKILL_4, false)) {
        skill->Active.AddListener(heroListening_.bind<&BattleTeamHeroIndex::UpdateActiveSkill>(this));
        skill->CD.AddListener(heroListening_.bind<&BattleTeamHeroIndex::UpdateCDChangeSkill>(this));
    }
}

void BattleTeamPanel::BattleTeamHeroIndex::OnWatched(int watched) {
    // The event reaches all portraits, so the one that was framed before removes its frame by the
    // same comparison.
    selectFrame->SetActive(hero_ && hero_->InstanceID() == watched);
}

void BattleTeamPanel::BattleTeamHeroIndex::OnDataChange(int type, int value, int) {
    constexpr int levelBeforeUltimate = 5;   // the ultimate becomes available at the next level
    switch (type) {
    case HERO_CURR_LEVEL:
        levelText->SetText(std::to_string(value));
        // Level 5 still hides the mark and level 6 shows it; for an enemy it stays hidden at any
        // level.
        return skillLearnt->SetActive(value > levelBeforeUltimate && isAlly_);
    case HERO_CURR_HP:
    case HERO_CURR_HP_LIMIT: return SetImgHP();
    case HERO_ALIVE_CD: return OnAliveTime(value);
    default: return;
    }
}

// With 12,400 of 20,000 ms left, the text is 12 and the dark overlay covers 0.62. During the last
// second, say at 900 ms, the text is hidden but the overlay still shows a remainder. A limit of 0
// gives an empty overlay instead of a division by zero.
void BattleTeamPanel::BattleTeamHeroIndex::OnAliveTime(int milliseconds) {
    const int seconds = milliseconds / 1000, totalMs = hero_->Value(HERO_ALIVE_CD_LIMIT);
    deadTimeText->SetText(std::to_string(seconds));
    deadTimeText->SetActive(seconds > 0);
    imgDark->SetFillAmount(totalMs > 0 ? float(milliseconds) / float(totalMs) : 0);
    imgHP->SetActive(isAlly_);
    imgHPBackground->SetActive(isAlly_);
}

void BattleTeamPanel::BattleTeamHeroIndex::OnAliveChange(bool isAlive, bool) {
    imgDark->SetActive(!isAlive);
    UITools::SetGray(*imgHead, !isAlive);
    if (!isAlly_) {
        mainPanel->SetActive(!isAlive);
        // Raised for a revival as well as for a death, since both change the order of the enemies.
        Raise(BattleEvent::Battle_BattleTeamPanel_OnRivalDead, hero_);
    }
    SetImgHP();
}

void BattleTeamPanel::BattleTeamHeroIndex::SetImgHP() {
    // At least 1, so that a limit not yet set doesn't divide by zero. 900 of 3000 gives a fill of
    // 0.3.
    const int maxLife = std::max(hero_->Value(HERO_CURR_HP_LIMIT), 1);
    imgHP->SetFillAmount(hero_->Alive.Value() ? float(hero_->Value(HERO_CURR_HP)) / float(maxLife) : 0);
}

// Uses hero_ unchecked: the calls come from subscriptions in heroListening_, which SetContext
// clears before it replaces the hero.
void BattleTeamPanel::BattleTeamHeroIndex::ShowSkill() {
    const auto skill = ActorSkillHelper::GetSkill(*hero_, SK_SKILL_4, false);
    skillReady->SetActive(skill && skill->Active.Value() && skill->CD.Value() <= 0);
}

// The camera shows a teammate as long as a finger rests on their portrait.
void BattleTeamPanel::BattleTeamHeroIndex::OnLongPress() {
    if (hero_ && isAlly_) BattleDataManager::Instance().ViewPlayer.SetValue(hero_);
}

void BattleTeamPanel::BattleTeamHeroIndex::CancelFixedTarget() {
    BattleDataManager& battle = BattleDataManager::Instance();
    if (hero_ && isAlly_) battle.ViewPlayer.SetValue(battle.ActivePlayer.Value());
}

// ---- The panel

void BattleTeamPanel::OnInit(UIPanel&) {
    // The portraits get a reference to the panel's vector, not a copy, and so see later changes of
    // its order.
    allyList->CreateBusinessHandler = [this] { return make<BattleTeamHeroIndex>(allyHero_); };
    rivalList->CreateBusinessHandler = [this] { return make<BattleTeamHeroIndex>(rivalHero_); };
}

void BattleTeamPanel::OnStart() {
    if (IsEnableQJVoip()) ShowSub("QJVoipPanel_Battle", "QJVoip");
}

void BattleTeamPanel::OnShow() {
    ArrangedPanel::OnShow();
    Listen<&This::OnRivalDead>(BattleEvent::Battle_BattleTeamPanel_OnRivalDead);
    Listen<&This::OnSwapTarget>(BattleEvent::BATTLE_RIDE_EVENT_SWAPINSTANCEID);
    const BattleRecordDataMgr& records = BattleRecordDataMgr::Instance();
    records.allyHero.UIData().AddListener(whileShown.bind<&This::OnAllyHero>(this));
    records.rivalHero.UIData().AddListener(whileShown.bind<&This::OnRivalHero>(this));
    // Without a camera model, no portrait gets a frame through this panel.
    if (const auto& camera = BattleCameraDataMgr::Instance().battleCameraModel)
        camera->TransTarget.AddListener(whileShown.bind<&This::OnChangeTransTarget>(this));
}

void BattleTeamPanel::OnHide() {
    allyList->SetCount(0);
    rivalList->SetCount(0);
}

void BattleTeamPanel::RefreshList(const Records& heroes, UIList& list, Ids& ids) {
    // Refilled in place, before the list is shown, because the portraits read their ids from this
    // very vector.
    ids.clear();
    for (const auto& hero : heroes) ids.push_back(hero->DynamicCharacter_InstanceID);
    list.Show(ids);
}

// A rider has changed its form.
void BattleTeamPanel::OnSwapTarget() {
    // The ids stay the same; the portraits look them up again and rebind if another actor is
    // found.
    allyList->RefreshAll();
    rivalList->RefreshAll();
}

void BattleTeamPanel::OnUpdate() {
    // Several deaths in a frame cause one reordering, and it runs outside the portraits' own
    // callbacks. Rebinding may set the flag again, but then the order is already right and
    // SetContext returns early.
    if (!std::exchange(hasRivalDied_, false)) return;
    // The dead move to the front and both groups keep their inner order: 11, 12 becomes 12, 11
    // when 12 dies. An id without an actor counts as living.
    std::ranges::stable_partition(rivalHero_, [](int id) {
        const DynamicCharacter* const hero = DynamicCharacterDirector::Find(id);
        return hero && !hero->Alive.Value();
    });
    rivalList->RefreshAll();
}

void BattleTeamPanel::OnChangeTransTarget(const ActorRef& target) {
    // Without a target the frame stays where it was.
    if (target) Raise(BattleEvent::Battle_BattleTeamPanel_RefreshFrame, target->InstanceID());
}

bool BattleTeamPanel::IsEnableQJVoip() const {
    return DefineConfigMgr::SupportVoip && !SummonerMgr::Instance().IsReferee() &&
           SceneHelper::IsMatch(Core()->SceneType());
}
