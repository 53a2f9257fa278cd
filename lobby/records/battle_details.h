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

// The battle on the scoreboard. The player whose record was opened is always on the ally side.
class DetailsModel final : public GameData::BaseModel {
public:
    std::string recordId;
    bool ResultWin = false;
    std::string btnDetermineText;    // text of the button; empty: unchanged
    int allyNum = 0, rivalNum = 0;   // kills
    std::int64_t expendTime = 0;     // seconds
    int rType = 0;
    bool isSocial = false;   // opened in the lobby, not after the battle
    BattleRows AllyRecordlst, RivalRecordlst;
    TSimpleNotifier<bool> Refresh;   // toggles whenever the data changes

    void OnRefresh() { Refresh.SetValue(!Refresh.Value()); }
    void Clear() override;
};

// The numbers of a battle, compared: for each side the best value and the total.
class AnalysesModel final : public GameData::BaseModel {
public:
    TSimpleNotifierEnum<AnalysesType> analysesType{AnalysesType::EVAL};   // the number that is compared
    TSimpleNotifier<bool> Refresh;                                        // toggles whenever the data changes
    BattleRows AllyRecordlst, RivalRecordlst;
    std::vector<AnalysesType> typesList;                              // the numbers to choose from
    SituationAnalyticalData moneyAnalyticalData, expAnalyticalData;   // for the battle that has just ended

    static float ValueOf(const BattleRecordsData::RecordData& row, AnalysesType type);
    // For the number that is compared: a side's best value, and its total (only for numbers shown as shares).
    float GetMaxBy(int camp) const { return Read(max_, camp); }
    float GetTotalBy(int camp) const { return Read(total_, camp); }
    const SituationAnalyticalData* GetSituationAnalyticalData() const;   // null if the number has no trend

    void OnRefresh();
    void Clear() override;   // keeps the trends and typesList

private:
    using Numbers = std::map<int, float>;   // by camp * CAMP + AnalysesType
    float Read(const Numbers& numbers, int camp) const;
    Numbers max_, total_;
};

class BaseDetailsDataMgr : public TDataSingleton<BaseDetailsDataMgr>, public IClear {
public:
    const Ref<DetailsModel> detailsModel = make<DetailsModel>();
    const Ref<AnalysesModel> analysesModel = make<AnalysesModel>();

    // The records requested since the last battle.
    void Add(const Ref<BattleRecordsData>& record);
    Ref<BattleRecordsData> Find(const std::string& recordId) const;   // null if there is none
    void ClearData() { records_.clear(); }
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<std::string, Ref<BattleRecordsData>> records_;
};

// Fills both models with the record to be shown.
class BaseDetailsBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnBattleEndRecord(const BattleRecordsData& record);
    void OnUserState(UIEnum::UserState current);
};
