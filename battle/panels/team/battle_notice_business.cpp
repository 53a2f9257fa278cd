/*
 * Turns what happens in a battle into announcements that appear one after another. A kill first
 * goes through SceneKillEventBusiness, which updates the streaks and passes it on as a UI event;
 * BattleNoticeBusiness then picks text and sound and queues a notice. OnUpdate moves notices from
 * the queue to curNoticeInfo, which a surrender sets directly. BattleServerTimeBusiness publishes
 * the battle's time in seconds, and a change of it brings up the announcements planned for the
 * seconds that passed.
 */
#include "battle/panels/team/battle_notice_business.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/events.h"
#include "battle/events/actor_args.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/panels/events.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/battle_time_mgr.h"
#include "core/app/core_util.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/effects/ui_effect_define.h"
#include "lobby/chat/events.h"

namespace Event = UILogicEventDefine;
static BattleNoticeDataMgr& Notices() { return BattleNoticeDataMgr::Instance(); }

// ---- Kill streaks

void SceneKillEventBusiness::OnStart() {
    director_ = Context()->FindTool<DynamicCharacterDirector>();
    Listen<&SceneKillEventBusiness::OnKillEvent>(LevelEventDefine::ELE_ACTOR_KILLEVENT);
}

void SceneKillEventBusiness::OnKillEvent(const ActorKillInfoArgs& args) {
    ActorKillInfoArgs kill = args;
    if (const ActorRef killer = director_->GetDynamicCharacter(kill.killerId)) {
        // Counted before the events below go out, so their listeners find the new streak on the
        // killer.
        CountStreak(kill, *killer, director_->GetDynamicCharacter(kill.beKillerId));
        const ActorRef& player = BattleDataManager::Instance().ActivePlayer.Value();
        if (kill.killType == KT_ACE && !killer->IsAlly() && player)
            player->AmbientState.SetValue(Hero_AmbientState::BeAced);
        killer->RaiseEvent(LevelEventDefine::ELE_ACTOR_HAS_KILLED, kill);
    } else {
        GameLogging::Error("Killer {0} not found", kill.killerId);
    }
    // Sent even if the killer is unknown, so receivers have to check the ids themselves, as
    // BattleNoticeBusiness does.
    Raise(Event::UILogicEvent_KillEvent, kill);
    Raise(BattleEvent::BATTLE_CHAT_LOG, EventArg::Record(kill));
}

// Resets the victim's streak whoever killed it, then sets the killer's. The reset comes before the
// check of the killer's role, so a hero who falls to something other than a hero loses the streak
// too.
void SceneKillEventBusiness::CountStreak(const ActorKillInfoArgs& kill, DynamicCharacter& killer,
                                         DynamicCharacter* victim) const {
    if (!victim)
        GameLogging::Error("Killed actor {0} not found", kill.beKillerId);
    else if (victim->Is(EROLE_HEROS))
        victim->DynamicData.ModifyCurrentValue(HERO_STATICS_CUR_KILL_SERIAL_NUM, 0);
    if (!killer.Is(EROLE_HEROS)) return;
    const int previousStreak = killer.Value(HERO_STATICS_CUR_KILL_SERIAL_NUM);
    // Three kinds of kill stand for a fixed streak: KT_God_Like gives 6 whatever came before. The
    // default relies on the order of the enum: kinds up to KT_Dominating add one, so 2 becomes 3,
    // and later ones leave the streak alone. A new kind must be placed with this in mind.
    const auto now = [&] {
        switch (kill.killType) {
        case KT_ShutDown:
        case KT_ACE: return previousStreak;
        case KT_Unstoppable: return 5;
        case KT_God_Like: return 6;
        case KT_Holy_Shit: return 7;
        default: return kill.killType <= KT_Dominating ? previousStreak + 1 : previousStreak;
        }
    };
    killer.DynamicData.ModifyCurrentValue(HERO_STATICS_CUR_KILL_SERIAL_NUM, now());
}

// ---- Texts

namespace {
// Holds pointers, not copies, so the characters must outlive it. An empty text means that no words
// fit the case.
struct Words {
    const char *text, *sound;
};

constexpr Words youFell{"BattleNotice.YouAreKilled", "you_bekilled"},
    friendFell{"BattleNotice.AllyBeKilled", "ally_bekilled"},
    enemyFell{"BattleNotice.EnemyBeKilled", "enemy_bekilled"};

// Texts are either the same for everybody, or depend on the killer's team.
struct KillWords {
    KillType kill;
    int level;   // importance
    // ofEnemy takes its default from ofAlly and so must be declared after it. Rows with one pair
    // of words use it for both teams.
    Words ofAlly, ofEnemy = ofAlly;
};

// Normal kills and buildings are missing here, as NoticeOf handles them before it searches the
// table.
constexpr KillWords killWords[] = {{KT_First_Blood, 1, {"BattleNotice.FirstBlood", "first_blood"}},
                                   {KT_ShutDown, 2, {"BattleNotice.ShutDown", "shutdown"}},
                                   {KT_ACE, 2, {"BattleNotice.Ace", "ace"}},
                                   {KT_Double_Kill, 1, {"BattleNotice.DoubleKill", "double_kill"}},
                                   {KT_Triple_Kill, 1, {"BattleNotice.TripleKill", "triple_kill"}},
                                   {KT_Ultra_Kill, 1, {"BattleNotice.QuadraKill", "quater_kill"}},
                                   {KT_Rampage, 2, {"BattleNotice.PentaKill", "penta_kill"}},
                                   {KT_Killing_Spree, 1, {"BattleNotice.KillingSpre", "killingspree"}},
                                   {KT_Dominating, 1, {"BattleNotice.Dominating", "dominating"}},
                                   {KT_Unstoppable, 1, {"BattleNotice.Unstoppable", "unstoppable"}},
                                   {KT_God_Like, 2, {"BattleNotice.GodLike", "godlike"}},
                                   {KT_Holy_Shit, 2, {"BattleNotice.HolyShit", "legendary"}},
                                   {KT_Killing_SmallBoss,
                                    2,
                                    {"BattleNotice.AllyKillSmallBoss", "kill_smallboss"},
                                    {"BattleNotice.EnemyKillSmallBoss", "kill_smallboss"}},
                                   {KT_Killing_BigBoss,
                                    2,
                                    {"BattleNotice.AllyKillBigBoss", "kill_bigboss"},
                                    {"BattleNotice.EnemyKillBigBoss", "kill_bigboss"}}};

// Chooses by killer: the player's own hero gets the text for a kill, an ally the one for a fallen
// enemy, and otherwise it depends on who fell. For a killer of TeamC the victim alone decides: if
// neither the player nor an ally fell, the text in fell is empty and enemyFell is used.
Words DeathWords(const DynamicCharacter& killer, const DynamicCharacter& victim) {
    const Words fell = victim.IsPlayerHero() ? youFell : victim.IsAlly() ? friendFell : Words{"", ""};
    if (killer.Team == TeamC) return *fell.text ? fell : enemyFell;
    if (killer.IsPlayerHero()) return {"BattleNotice.Killed", "kill_enemy"};
    return killer.IsAlly() ? enemyFell : fell;
}

// isAlly tells the killer's side, so the building is taken to be the other side's: true gives the
// text for an enemy tower or barracks. Other buildings get empty words.
Words BuildingWords(bool isAlly, const DynamicCharacter& victim) {
    if (victim.Is(EROLE_TOWER))
        return isAlly ? Words{"BattleNotice.EnemyTowerDestroyed", "destroy_tower"}
                      : Words{"BattleNotice.OurTowerDestroyed", "enemy_destroy_tower"};
    if (victim.Is(EROLE_CAMP))
        return isAlly ? Words{"BattleNotice.EnemyBarrackDestroyed", "destroy_camp"}
                      : Words{"BattleNotice.OurBarrackDestroyed", "enemy_destroy_camp"};
    return {"", ""};
}

Ref<NoticeInfo> Notice(NoticeType type, const Words& words, int level = 0, bool isAlly = true) {
    const Ref<NoticeInfo> notice = make<NoticeInfo>();
    notice->type = type;
    notice->contentText = words.text;
    notice->SoundEvent = words.sound;
    // Backgrounds come in pairs, one pair per level, with the ally's first: level 2 gives 4 for an
    // ally and 5 for an enemy.
    notice->BKGIndex = level * 2 + !isAlly;
    return notice;
}

// Null for unknown kinds.
Ref<NoticeInfo> NoticeOf(KillType kill, const DynamicCharacter& killer, const DynamicCharacter& victim) {
    const bool isAlly = killer.IsAlly();
    constexpr NoticeType type = NoticeType::NOTICE_KILLEVENT;
    // These two kinds depend on the victim as well, so they can't be rows of the table.
    if (kill == KT_Normal_Kill) return Notice(type, DeathWords(killer, victim), 0, isAlly);
    if (kill == KT_Killing_Building) return Notice(type, BuildingWords(isAlly, victim), 0, isAlly);
    const auto row = std::ranges::find(killWords, kill, &KillWords::kill);
    if (row == std::end(killWords)) return nullptr;
    return Notice(type, isAlly ? row->ofAlly : row->ofEnemy, row->level, isAlly);
}
}   // namespace

// ---- Notices

void BattleNoticeBusiness::OnStart() {
    using This = BattleNoticeBusiness;
    director_ = Context()->FindTool<DynamicCharacterDirector>();
    Listen<&This::OnKillEvent>(Event::UILogicEvent_KillEvent);
    Listen<&This::OnSoldierDispatch>(Event::UILogicEvent_SoldierDispatch);
    Listen<&This::OnFinish>(BattleEvent::BATTLE_NOTICE_FINISH);
    Listen<&This::OnSurrender>(LevelEventDefine::ELE_SURRENDER);
    UserInfoManager::Instance().UserState.AddListener(whileRunning.bind<&This::RemoveNoticeData>(this));
    Notices().ServerBusinessTime.AddListener(whileRunning.bind<&This::OnServerBusinessTime>(this));
}

void BattleNoticeBusiness::OnUpdate(float) {
    if (Notices().NextEvent()) Notices().curNoticeInfo.SetValue(Notices().Dequeue());
}

void BattleNoticeBusiness::RemoveNoticeData(UIEnum::UserState state) {
    // The queue belongs to a shared instance and not to this object, so what is left in it has to
    // be dropped explicitly.
    if (state == UIEnum::UserState::BattleEnd) Notices().Clear();
}

void BattleNoticeBusiness::OnKillEvent(const ActorKillInfoArgs& kill) {
    if (hasSurrendered_) return;
    const ActorRef killer = director_->GetDynamicCharacter(kill.killerId),
                   victim = director_->GetDynamicCharacter(kill.beKillerId);
    if (!killer || !victim)
        return GameLogging::Error("Killer {0} or victim {1} not found", kill.killerId, kill.beKillerId);
    const Ref<NoticeInfo> notice = NoticeOf(kill.killType, *killer, *victim);
    if (!notice) return GameLogging::Error("No notice for kill type {0}", int(kill.killType));
    notice->killType = kill.killType;
    notice->KillerID = kill.killerId;
    notice->VictimID = kill.beKillerId;
    notice->ListAssistUser = kill.ListAssistUser;
    if (victim->Is(EROLE_BOSS)) notice->UISoundEvent = "death_cp_bigboss";
    // If many towers fall at once, only two banners are shown, not one for each.
    const bool isBuilding = kill.killType == KT_Killing_Building;
    // The queue no longer holds the notice that was moved to curNoticeInfo. So while one tower's
    // banner is showing, a second one waits, and a third with the same text adds nothing. The
    // comparison is by text, so towers of the other team count separately.
    if (!isBuilding || !Notices().IsQueued(notice->contentText)) Notices().Enqueue(notice);
    if (!isBuilding) return;
    if (victim->Is(EROLE_CAMP | EROLE_TOWER_HEIGHT | EROLE_TOWER_HOME))   // the music announces the end
        WwiseController::Instance().SetState("Stage", "End");
    if (!victim->Is(EROLE_CAMP)) return;
    Notices().Enqueue(killer->IsAlly() ? Notice(NoticeType::NOTICE_SUPERSOLDIER,
                                                {"BattleNotice.OurSuperSoldierDispatch", ""})
                                       : Notice(NoticeType::NOTICE_SUPERSOLDIER_ENEMY,
                                                {"BattleNotice.EnemySuperSoldierDispatch", ""}, 0, false));
}

void BattleNoticeBusiness::OnSoldierDispatch() {
    if (Core().SceneType() != SceneType::NewPlayerMap1V1)
        Notices().Enqueue(
            Notice(NoticeType::NOTICE_ARMYCHARGE, {"BattleNotice.SoldierDispatch", "ui_army_charge"}));
}

// Kills after a surrender are no longer announced.
void BattleNoticeBusiness::OnSurrender(const SurrenderArgs& args) {
    SurrenderArgs copy = args;
    Raise(BattleEvent::BATTLE_CHAT_LOG, EventArg::Record(copy));
    // The order of the tests matters: exchange runs only for a passed vote, so other messages
    // don't set the flag, and a repeated one finds it set and returns.
    if (args.Action != SurrenderArgs::ACTION_BROADCAST_PASS || std::exchange(hasSurrendered_, true)) return;
    isOwnTeam_ = args.capitulate_camp == BattleDataManager::Instance().PlayerTeam.Value();
    // Goes past the queue, so notices that are waiting don't delay it.
    Notices().curNoticeInfo.SetValue(
        isOwnTeam_ ? Notice(NoticeType::NOTICE_SURRENDER, {"BattleNotice.AllySurrender", ""})
                   : Notice(NoticeType::NOTICE_SURRENDER_ENEMY, {"BattleNotice.EnemySurrender", ""}));
    constexpr int readingTimeMs = 3500;
    Core().Timer().AddTimer(readingTimeMs, whileRunning.bind<&BattleNoticeBusiness::OnTime>(this));
}

// Brings down the home of the team that gave up, by raising the event that adds the death state to
// it. The home is actor and target at once, and without a home nothing happens.
void BattleNoticeBusiness::OnTime() {
    const BattleDataManager& battle = BattleDataManager::Instance();
    const ActorRef home = isOwnTeam_ ? battle.AllyHome : battle.EnemyHome;
    if (!home) return;
    const int id = home->InstanceID(), death = 1;
    ActorStateArgs args{.InstanceID = id,
                        .action = GameMsg::MsgState::acition_add,
                        .actorID = id,
                        .targetID = id,
                        .stateID = death,
                        .interval = 100,
                        .timeleft = 100,
                        .duration = 100,
                        .rotation = home->Rotation().EulerAngles().y};
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::ELE_ACTOR_STATE, home.get(), args);
}

// ---- Timed announcements

void BattleNoticeBusiness::OnServerBusinessTime(int now, int old) {
    constexpr int maxMissedSeconds = 3;   // after a longer gap, older announcements are skipped
    // Covers old up to but not including now, so successive calls join without gaps or repeats.
    // From 10 to 11 it handles second 10; from 10 to 20 the gap of 10 exceeds 3, and it handles
    // just 17, 18 and 19. If the time goes back, the loop does nothing.
    for (int second = now - old > maxMissedSeconds ? now - maxMissedSeconds : old; second < now; ++second)
        if (const auto* const row = BattleNoticeByTimeDataMgr::Instance().Get(second)) AddNotice(*row);
    // One flash per call for each entry. With a playNum of 2 it flashes in two calls; the third
    // lowers the count to -1 and the entry is erased.
    for (MinimapEffectData& flash : flashes_)
        if (flash.playNum-- > 0)
            MinimapHelper::PlayMinimapEffect(flash.playID, UIEffectDefine::EFFECT_MINIMAP_EYEFADE,
                                             flash.position, 1);
    std::erase_if(flashes_, [](const MinimapEffectData& flash) { return flash.playNum < 0; });
}

void BattleNoticeBusiness::AddNotice(const BattleNoticeByTimeData& row) {
    std::vector<DynamicCharacter*> actors;
    // A row without a role is announced regardless of actors. With one, living actors of exactly
    // that role are collected, and if there are none, the text and the flashes are skipped too.
    if (row.m_iconGlintType)
        director_->ForEach(row.m_iconGlintType, [&](DynamicCharacter& actor) {
            if (actor.Alive.Value() && actor.StaticData().RoleType == row.m_iconGlintType)
                actors.push_back(&actor);
        });
    if (row.m_iconGlintType && actors.empty()) return;   // the map has no such actors
    const Ref<NoticeInfo> notice =
        Notice(NoticeType::NOTICE_AUTO, {row.m_text.c_str(), row.m_SoundEvent_3d.c_str()});
    notice->UISoundEvent = row.m_SoundEvent_2d;
    Notices().Enqueue(notice);
    for (const DynamicCharacter* const actor : actors) AddFlash(actor->InstanceID(), actor->Position());
    // A zero position stands for none. There is no actor here to lend its id, so the row's time
    // serves as one.
    if (row.m_Position != Vector3()) AddFlash(row.m_time, row.m_Position);
}

void BattleServerTimeBusiness::OnStart() {
    constexpr int second = 1000;
    Core().Timer().AddTimer(second, whileRunning.bind<&BattleServerTimeBusiness::UpdateBattleTime>(this),
                            true);
}

void BattleServerTimeBusiness::UpdateBattleTime() {
    // Drops the fraction: 12999 ms is second 12. A late tick can jump, say from 10 to 12, and
    // OnServerBusinessTime then handles both 10 and 11.
    Notices().ServerBusinessTime.SetValue(int(BattleTimeMgr::Instance().BusinessNow() / 1000));
}
