#pragma once
#include "base/clear.h"
#include "base/notifier.h"
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "core/app/user_state.h"
#include "core/panels/base_model.h"
#include "lobby/records/battle_end.h"
#include "lobby/records/battle_records.h"
#include "lobby/records/trend.h"
#include <map>

using BattleRows = std::vector<BattleRecordsData::RecordData>;

// The battle that is shown, as its scoreboard has it: whose records are looked at stands on the ally's side.
class DetailsModel final : public GameData::BaseModel {
public:
    std::string recordId;
    bool ResultWin = false;
    std::string btnDetermineText;    // of the button; empty: as it is
    int allyNum = 0, rivalNum = 0;   // kills
    std::int64_t expendTime = 0;     // seconds
    int rType = 0;
    bool isSocial = false;   // it is looked at in the lobby, not after the battle
    BattleRows AllyRecordlst, RivalRecordlst;
    TSimpleNotifier<bool> Refresh;   // it changes whenever all of this does

    void OnRefresh() { Refresh.SetValue(!Refresh.Value()); }
    void Clear() override;
};

// The numbers of a battle, compared: the best and the sum of everything, for each side.
class AnalysesModel final : public GameData::BaseModel {
public:
    TSimpleNotifierEnum<AnalysesType> analysesType{AnalysesType::EVAL};   // what is compared
    TSimpleNotifier<bool> Refresh;                                        // as above
    BattleRows AllyRecordlst, RivalRecordlst;
    std::vector<AnalysesType> typesList;                              // what can be
    SituationAnalyticalData moneyAnalyticalData, expAnalyticalData;   // of the battle that has just ended

    static float ValueOf(const BattleRecordsData::RecordData& player, AnalysesType type);
    float GetMaxBy(int camp) const { return Read(max_, camp); }   // of what is compared, like the next
    float GetTotalBy(int camp) const { return Read(total_, camp); }
    const SituationAnalyticalData* GetSituationAnalyticalData() const;   // null: it has no trend

    void OnRefresh();
    void Clear() override;   // all but the trends and what can be compared

private:
    using Numbers = std::map<int, float>;   // by AnalysesType, and the camp times CAMP
    float Read(const Numbers& numbers, int camp) const;
    Numbers max_, total_;
};

class BaseDetailsDataMgr : public TDataSingleton<BaseDetailsDataMgr>, public IClear {
public:
    const Ref<DetailsModel> detailsModel = make<DetailsModel>();
    const Ref<AnalysesModel> analysesModel = make<AnalysesModel>();

    // The records that were asked for since the last battle.
    void Add(const Ref<BattleRecordsData>& record);
    Ref<BattleRecordsData> Find(const std::string& recordId) const;   // or none
    void ClearData() { dictRecordData_.clear(); }
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<std::string, Ref<BattleRecordsData>> dictRecordData_;
};

// Fills both models with the record that is to be shown.
class BaseDetailsBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnBattleEndRecord(const BattleRecordsData& record);
    void OnUserState(UIEnum::UserState current, UIEnum::UserState);
};
