#pragma once
#include "base/clear.h"
#include "base/notifier.h"
#include "base/singleton.h"
#include "base/timer.h"
#include "core/app/universe_parts.h"
#include <optional>

// The player's reputation: what it brings, why it has changed, and the skin for who keeps it high.
struct CreditRecord {
    int reason = 0, score = 0;   // a CreditReasonData, and by how much
    std::int64_t date = 0;       // seconds since 1970
};
class CreditDataManager : public TDataSingleton<CreditDataManager>, public IClear {
public:
    std::vector<CreditRecord> Records;             // the latest first
    static int GetCreditProfit(int creditValue);   // percent more gold
    static std::string GetStrReason(int id);       // in the player's language; empty: there is no such one
    void Clear() override { Records.clear(); }

protected:
    void OnUnload() override { Clear(); }
};

// Who has so much reputation, and keeps it for so long, gets a skin.
enum class CreditStatus : int { EnoughAndGot, EnoughAndTimer, NotEnough, EnoughAndTimerVeryClose };
class CreditStateDataMgr : public TDataSingleton<CreditStateDataMgr>, public IClear {
public:
    struct Award {
        int maxReputation = 0;
        std::int64_t timeLimit = 0, currTime = 0;   // seconds that it takes, and that have passed
        int skinID = 0, closeTime = 0;              // it is close when only so many are left
    };
    TSimpleNotifierEnum<CreditStatus> creditStatus{CreditStatus::NotEnough};
    int MaxReputation() const { return award_.maxReputation; }
    int SkinID() const { return award_.skinID; }
    int DayLimit() const;
    std::int64_t LeftTime() const;   // seconds

    void SetData(const Award& award);                      // as it stands
    void UpdateData(const Award& award, int reputation);   // it has changed
    bool IsHaveShowRedPoint() const;                       // the player hasn't seen how it stands
    void SawRed();
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::optional<CreditStatus> StatusOf(int reputation) const;
    static void Mark(CreditStatus status, bool seen);
    void Take(const Award& award);
    Award award_;
    std::int64_t toldAt_ = 0;   // by the lobby's clock, in seconds
};
class CreditStateBuness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnChanged();
    void Ask();   // the lobby gives the skin then
    Ref<ITimer> untilAward_;
};
