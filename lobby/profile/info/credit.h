#pragma once
#include "base/clear.h"
#include "base/notifier.h"
#include "base/singleton.h"
#include "base/timer.h"
#include "core/app/universe_parts.h"
#include <optional>

// The player's reputation: its benefits, why it has changed, and the skin for keeping it high.
struct CreditRecord {
    int reason = 0, score = 0;   // id of a CreditReasonData, and the change
    std::int64_t date = 0;       // seconds since 1970
};

class CreditDataManager : public TDataSingleton<CreditDataManager>, public IClear {
public:
    std::vector<CreditRecord> Records;             // latest first
    static int GetCreditProfit(int creditValue);   // bonus on gold, in percent
    static std::string GetStrReason(int id);   // in the player's language; empty if there is no such reason
    void Clear() override { Records.clear(); }

protected:
    void OnUnload() override { Clear(); }
};

enum class CreditStatus : int { EnoughAndGot, EnoughAndTimer, NotEnough, EnoughAndTimerVeryClose };

// Players who keep a high reputation for some time get a skin.
class CreditStateDataMgr : public TDataSingleton<CreditStateDataMgr>, public IClear {
public:
    struct Award {
        int maxReputation = 0;
        std::int64_t timeLimit = 0, currTime = 0;   // seconds to keep it, and seconds passed
        int skinID = 0, closeTime = 0;              // closeTime: seconds left when it counts as close
    };

    TSimpleNotifierEnum<CreditStatus> creditStatus{CreditStatus::NotEnough};
    int MaxReputation() const { return award_.maxReputation; }
    int SkinID() const { return award_.skinID; }
    int DayLimit() const;
    std::int64_t LeftTime() const;   // seconds

    void SetData(const Award& award);                      // the initial state
    void UpdateData(const Award& award, int reputation);   // after a change
    bool IsHaveShowRedPoint() const;                       // the player hasn't seen the current state
    void SawRed();
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::optional<CreditStatus> StatusOf(int reputation) const;
    static void Mark(CreditStatus status, bool seen);
    void SetAward(const Award& award);
    Award award_;
    std::int64_t receivedAt_ = 0;   // in seconds of the lobby's clock
};

class CreditStateBuness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnChanged();
    void RequestAward();   // the lobby then grants the skin
    Ref<ITimer> awardTimer_;
};
