/*
 * Keeps a record of each player's hero for the panels that show them. BattleRecordBusiness reacts
 * to created actors: it stores the record, gives it a BattleRecordHeroInfoBusiness that copies the
 * hero's values into it, and sorts the records into allies and rivals. Such a copier listens to
 * life, visibility and the panel all the time, but to stats and bag only while a panel is open or
 * for a last copy. OnRefresh has to run before a copier does anything, because it finds the hero.
 */
#include "battle/world/battle_record.h"
#include "battle/actors/events.h"
#include "battle/control/events.h"
#include "battle/events/events.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/events.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/players/summoner_mgr.h"

Ref<BattleRecordData> BattleRecordDataMgr::Get(int instanceID) const {
    const auto found = records_.find(instanceID);
    return found == records_.end() ? nullptr : found->second;
}

std::vector<Ref<BattleRecordData>> BattleRecordDataMgr::GetAll() const {
    std::vector<Ref<BattleRecordData>> all;
    for (const auto& [id, record] : records_) all.push_back(record);
    return all;
}

void BattleRecordDataMgr::OnUnload() {
    records_.clear();
    allyHero.Clear();
    rivalHero.Clear();
    UIActive.SetValue(false);
}

// ---- One hero

static constexpr std::pair<EACTORDATA, TSimpleNotifier<int> BattleRecordData::*> numbers[] = {
    {HERO_STATICS_TOTAL_MONEY, &BattleRecordData::currentGold},
    {HERO_STATICS_KILL_SOLDIER_NUM, &BattleRecordData::currentCreeps},
    {HERO_CURR_MIN_ATTACK, &BattleRecordData::currentAtk},
    {HERO_CURR_MAGIC_ATTACK, &BattleRecordData::currentMagicAtk},
    {HERO_CURR_ARMOR, &BattleRecordData::currentArmor},
    {HERO_CURR_MAGIC_ARMOR, &BattleRecordData::currentMagicArmor},
    {HERO_BASE_ATK_SPEED, &BattleRecordData::baseAtkSpeed},
    {HERO_CURR_ATK_SPEED_IBS, &BattleRecordData::currentAtkSpeedIbs}};

// Adding a listener calls it at once, so hero_ has to be found first, and an already open panel
// makes OnUIActive start following here. Without a hero, the record keeps its last values.
void BattleRecordHeroInfoBusiness::OnRefresh() {
    listening_.Clear();
    heroListening_.Clear();
    hero_ = director_->GetDynamicCharacter(data_->DynamicCharacter_InstanceID);
    if (!hero_) return;
    hero_->Alive.AddListener(listening_.listener(this));
    hero_->Visiable.AddListener(listening_.listener(this));
    BattleRecordDataMgr::Instance().UIActive.AddListener(listening_.bind<&This::OnUIActive>(this));
}

// Clearing first keeps a repeated call from subscribing twice.
void BattleRecordHeroInfoBusiness::OnUIActive(bool active) {
    heroListening_.Clear();
    if (active) Follow();
}

void BattleRecordHeroInfoBusiness::Follow() {   // listeners are called immediately
    if (!hero_) return;
    for (const auto& [type, number] : numbers)
        hero_->DynamicData.AddDataChangeListener(type, heroListening_.listener(this));
    const Ref<BattleBag> bag = BattlePlayerBagManager::Instance().GetBattleBag(hero_->InstanceID());
    if (!bag) return;
    // A hidden enemy's copy of the bag isn't emptied, so it still shows what was last known.
    if (CanRefresh()) {
        data_->bag->ClearProp();
        for (const Ref<BattleItemSlot>& slot : bag->ListSlots()) OnAddItem(slot);
    }
    bag->onAdd.Add(heroListening_.bind<&This::OnAddItem>(this));
    bag->onUpdate.Add(heroListening_.bind<&This::OnUpdateItem>(this));
    bag->onDelete.Add(heroListening_.bind<&This::OnDeleteItem>(this));
}

void BattleRecordHeroInfoBusiness::OnAddItem(const Ref<BattleItemSlot>& slot) {
    if (CanRefresh()) data_->bag->AddProp(slot->Item, slot->PropItem, slot->ItemCount);
}

void BattleRecordHeroInfoBusiness::OnUpdateItem(const Ref<BattleItemSlot>& slot) {
    if (CanRefresh()) data_->bag->UpdateProp(slot->Item, slot->ItemCount);
}

void BattleRecordHeroInfoBusiness::OnDeleteItem(const Ref<BattleItemSlot>& slot) {
    if (CanRefresh()) data_->bag->DeleteProp(slot->Item);
}

// The hero is already dead or hidden when this runs, so the flag lets CanRefresh pass for a
// moment. Subscribing anew delivers the current values. Afterwards the subscriptions stay if a
// panel is open, but CanRefresh blocks an enemy's changes until it is alive and in view again.
void BattleRecordHeroInfoBusiness::CopyFinalValues() {
    isCopyingFinalValues_ = true;
    heroListening_.Clear();
    Follow();
    isCopyingFinalValues_ = false;
    if (!BattleRecordDataMgr::Instance().UIActive.Value()) heroListening_.Clear();
}

// A living enemy out of sight gives false, as does a dead one that is still visible; an ally
// passes in both cases.
bool BattleRecordHeroInfoBusiness::CanRefresh() const {
    return hero_ && (isCopyingFinalValues_ || SummonerMgr::Instance().IsReferee() || hero_->IsAlly() ||
                     (hero_->Alive.Value() && hero_->Visiable.Value()));
}

void BattleRecordHeroInfoBusiness::OnDataChange(int type, int value, int) {
    if (!CanRefresh()) return;
    for (const auto& [known, number] : numbers)
        if (known == type) (*data_.*number).SetValue(value);
}

// ---- All heroes

void BattleRecordBusiness::OnStart() {
    Listen<&This::OnActorCreated>(LevelEventDefine::ELE_ACTOR_CREATE);
    Listen<&This::OnBattleReconnect>(LevelEventDefine::ELE_RECONNECT);
    Listen<&This::OnRefresh>(BattleEvent::BATTLE_RIDE_EVENT_SWAPINSTANCEID);
    BattleDataManager::Instance().T_InsStart.AddListener(whileRunning.bind<&This::OnInsStart>(this));
}

void BattleRecordBusiness::OnActorCreated(const ActorCreateArgs& args) {
    const bool isHero = args.type == ActorCreateArgs::Hero;
    if (!isHero && args.type != ActorCreateArgs::Player) return;
    BattleRecordDataMgr& records = BattleRecordDataMgr::Instance();
    // After a reconnect, all heroes are created again. Open panels still listen to their records.
    const Ref<BattleRecordData> known = records.Get(args.info.mActorId),
                                record = known ? known : make<BattleRecordData>();
    record->type = args.type;
    record->DynamicCharacter_InstanceID = args.info.mActorId;
    record->Camp = args.info.mTeamId;
    records.Add(record);
    Raise(BattleEvent::BATTLE_ACTOR_CREATED);
    // The old copier for this id would otherwise go on writing to the same record.
    std::erase_if(heroes_, [&](const Ref<BattleRecordHeroInfoBusiness>& hero) {
        return hero->Data()->DynamicCharacter_InstanceID == record->DynamicCharacter_InstanceID;
    });
    // It copies nothing until OnRefresh, which follows with the start of the battle, the end of a
    // reconnect or a swap of ids.
    heroes_.push_back(
        make<BattleRecordHeroInfoBusiness>(record, *Context()->FindTool<DynamicCharacterDirector>()));
    // For a referee there is no own side to compare with, so neither list is filled.
    if (SummonerMgr::Instance().IsReferee()) return;
    if (isHero) playerTeam_ = record->Camp;
    ListSides();
}

// If a player of camp 1 and one of camp 2 come before the own hero of camp 1, playerTeam_ is still
// 0 and both are listed as rivals; the hero's creation then moves the first to the allies.
void BattleRecordBusiness::ListSides() {   // others may have been created before the player's own hero
    for (const bool allies : {true, false}) {
        std::vector<Ref<BattleRecordData>> side;
        for (const Ref<BattleRecordHeroInfoBusiness>& hero : heroes_)
            if (hero->Data()->type == ActorCreateArgs::Player &&
                (hero->Data()->Camp == playerTeam_) == allies)
                side.push_back(hero->Data());
        BattleRecordDataMgr& records = BattleRecordDataMgr::Instance();
        (allies ? records.allyHero : records.rivalHero).BusinessData().Set(std::move(side));
    }
}

void BattleRecordBusiness::OnRefresh() {
    for (const Ref<BattleRecordHeroInfoBusiness>& hero : heroes_) hero->OnRefresh();
}

void BattleRecordBusiness::OnInsStart(bool started) {
    if (started) OnRefresh();
}

// Heroes are created anew during a reconnect, so they are looked up once it has ended.
void BattleRecordBusiness::OnBattleReconnect(const ReConnectArgs& args) {
    const bool isBattle = args.remoteType == RemoteType::COMBAT || args.remoteType == RemoteType::PLAY_COMBAT;
    if (isBattle && args.type == ReConnectArgs::ReConnectEnd) OnRefresh();
}
