#pragma once
#include "base/notifier_list.h"
#include "battle/actors/character_director.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/events/actor_args.h"
#include "battle/events/reconnect_args.h"

// Stats of one player's hero, as far as the player may know them: enemy heroes are updated only while they
// are visible, and one last time when they die or disappear.
struct BattleRecordData : Object {
    int DynamicCharacter_InstanceID = 0;
    ActorCreateArgs::ActorType type{};   // Hero: the local player's own hero; Player: any other
    int Camp = 0;
    TSimpleNotifier<int> currentAtk, currentMagicAtk, currentArmor, currentMagicArmor, baseAtkSpeed,
        currentAtkSpeedIbs, currentGold, currentCreeps;   // currentCreeps: soldiers killed
    const Ref<BattleBag> bag = make<BattleBag>();         // a copy of the hero's bag
};

class BattleRecordDataMgr : public TDataSingleton<BattleRecordDataMgr> {
public:
    TSNList<BattleRecordData> allyHero, rivalHero;   // without the player's own hero
    // True while a panel shows the records; they are only kept up to date then.
    TSimpleNotifier<bool> UIActive;

    void Add(const Ref<BattleRecordData>& record) { records_[record->DynamicCharacter_InstanceID] = record; }
    Ref<BattleRecordData> Get(int instanceID) const;     // null if there is none
    std::vector<Ref<BattleRecordData>> GetAll() const;   // sorted by hero id

protected:
    void OnUnload() override;

private:
    std::map<int, Ref<BattleRecordData>> records_;
};

// Copies a hero's values into its record.
class BattleRecordHeroInfoBusiness final : public Object,
                                           public IAliveEvent,
                                           public IVisibleEvent,
                                           public IDataEvent {
    using This = BattleRecordHeroInfoBusiness;

public:
    BattleRecordHeroInfoBusiness(const Ref<BattleRecordData>& data, DynamicCharacterDirector& director)
        : data_(data), director_(&director) {}

    void OnRefresh();   // called when another actor may have got the hero's id
    const Ref<BattleRecordData>& Data() const { return data_; }

private:
    void OnAliveChange(bool isAlive, bool) override {
        if (!isAlive) CopyFinalValues();
    }

    void OnVisibleChange(bool isVisible, bool) override {
        if (isVisible)   // an open panel shows what has changed in the meantime
            OnUIActive(BattleRecordDataMgr::Instance().UIActive.Value());
        else
            CopyFinalValues();
    }

    void OnDataChange(int type, int value, int) override;
    void OnUIActive(bool active);
    void Follow();
    void OnAddItem(const Ref<BattleItemSlot>& slot);
    void OnUpdateItem(const Ref<BattleItemSlot>& slot);
    void OnDeleteItem(const Ref<BattleItemSlot>& slot);
    void CopyFinalValues();
    bool CanRefresh() const;

    const Ref<BattleRecordData> data_;
    DynamicCharacterDirector* const director_;
    ActorRef hero_;
    bool isCopyingFinalValues_ = false;
    Subscriptions listening_, heroListening_;
};

class BattleRecordBusiness final : public BaseSceneBusiness {
    using This = BattleRecordBusiness;
    void OnStart() override;
    void OnDispose() override { heroes_.clear(); }
    void OnActorCreated(const ActorCreateArgs& args);
    void ListSides();
    void OnRefresh();
    void OnInsStart(bool started);
    void OnBattleReconnect(const ReConnectArgs& args);

    std::vector<Ref<BattleRecordHeroInfoBusiness>> heroes_;
    int playerTeam_ = 0;
};
