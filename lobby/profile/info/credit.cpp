/*
 * Turns a reputation score into a gold bonus and follows the progress towards the reputation skin.
 * Award data enters through SetData or UpdateData, which derive a status, adjust the stored seen
 * flags and raise LOBBY_CREDIT_REDPOINTCTR. CreditStateBuness answers that event by refreshing the
 * red points and arming a timer, which asks the lobby for the award again once the time should be
 * up.
 */
#include "lobby/profile/info/credit.h"
#include "base/game_time.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/table_mgr.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/profile/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/role.h"

// One band of scores: min and max are both inside it, and per is the bonus it gives.
struct CreditProfitData {
    int num = 0, max = 0, min = 0, per = 0;
    HAS_FIELDS;
};

struct CreditProfitDataObj {
    CreditProfitData staticData;
    HAS_FIELDS;
};

// des is a text key, not the text itself; GetStrReason translates it.
struct CreditReasonData {
    int id = 0;
    std::string des;
    int score = 0;
    HAS_FIELDS;
};

struct CreditReasonDataObj {
    CreditReasonData staticData;
    HAS_FIELDS;
};
FIELDS(CreditProfitData, FIELD(num), FIELD(max), FIELD(min), FIELD(per))
FIELDS(CreditProfitDataObj, FIELD(staticData))
FIELDS(CreditReasonData, FIELD(id), FIELD(des), FIELD(score))
FIELDS(CreditReasonDataObj, FIELD(staticData))

namespace {
// The id replaces {0} in the path, so bands 1 to 3 come from three separate files.
struct CreditProfitMgr : RowFilesMgr<CreditProfitMgr, &CreditProfitDataObj::staticData> {
    static constexpr const char* path =
        "Assets/EditorResources/configs/Item/Credit/Profit/CreditProfit_{0}.asset";
};

struct CreditReasonMgr : RowFilesMgr<CreditReasonMgr, &CreditReasonDataObj::staticData> {
    static constexpr const char* path =
        "Assets/EditorResources/configs/Item/Credit/Reason/CreditReason_{0}.asset";
};
}   // namespace

// Tries the bands in order, and the first that contains the score wins. With a band from 80 to 100
// and per 10, a score of 100 gives 10. A band without a row is skipped, and a score outside them
// gives 0.
int CreditDataManager::GetCreditProfit(int creditValue) {
    for (const int band : {1, 2, 3})
        if (const auto* const row = CreditProfitMgr::Instance().Get(band))
            if (row->min <= creditValue && creditValue <= row->max) return row->per;
    return 0;
}

std::string CreditDataManager::GetStrReason(int id) {
    const auto* const row = CreditReasonMgr::Instance().Get(id);
    return row ? LocalTextOr(row->des) : "";
}

// ---- The skin

using enum CreditStatus;

// Rounds down to whole days: 604800 seconds gives 7, and 100000 gives 1.
int CreditStateDataMgr::DayLimit() const { return int(award_.timeLimit / (24 * 60 * 60)); }

// Counts on locally from the last award received. With timeLimit 1000, currTime 300 and 100
// seconds since arrival, 600 remain. Under NotEnough the countdown stands still, and the result
// never falls below 0.
std::int64_t CreditStateDataMgr::LeftTime() const {
    const auto passed = creditStatus.Value() == NotEnough ? 0 : Clocks::Lobby().NowSeconds() - receivedAt_;
    return std::max<std::int64_t>(0, award_.timeLimit - award_.currTime - passed);
}

void CreditStateDataMgr::SetAward(const Award& award) {
    award_ = award;
    // currTime is true for the moment of arrival, so this stamp has to be renewed together with
    // award_.
    receivedAt_ = Clocks::Lobby().NowSeconds();
}

// Uses the award as received, not LeftTime, so a status changes through new data and not by
// waiting. With timeLimit 1000 and closeTime 100, currTime 400 leaves 600 and gives
// EnoughAndTimer, while 950 leaves 50 and gives EnoughAndTimerVeryClose. More time left than the
// limit gives no status.
std::optional<CreditStatus> CreditStateDataMgr::StatusOf(int reputation) const {
    const std::int64_t left = award_.timeLimit - award_.currTime;
    if (reputation < award_.maxReputation) return NotEnough;
    if (left <= 0) return EnoughAndGot;
    if (left <= award_.closeTime) return EnoughAndTimerVeryClose;
    return left <= award_.timeLimit ? std::optional(EnoughAndTimer) : std::nullopt;
}

// The device remembers what the player has seen, for each account.
static std::string KeyOf(CreditStatus status) {
    // Indexed by the enum's value, so the order must match CreditStatus. The names are part of the
    // stored keys; changing one loses what was remembered under it.
    static constexpr const char* names[] = {"EnoughAndGot", "EnoughAndTimer", "NotEnough",
                                            "EnoughAndTimerVeryClose"};
    return Format("{0}_{1}", UserInfoManager::Instance().UID.Value(), names[int(status)]);
}

void CreditStateDataMgr::Mark(CreditStatus status, bool seen) {
    PrefsDataManager::WriteData(KeyOf(status), seen);
}

bool CreditStateDataMgr::IsHaveShowRedPoint() const {
    const CreditStatus status = creditStatus.Value();
    // A key that was never written reads as 0, so a new state counts as unseen.
    return status != NotEnough && PrefsDataManager::ReadInt(KeyOf(status), 0) == 0;
}

void CreditStateDataMgr::SawRed() {
    if (creditStatus.Value() != NotEnough) Mark(creditStatus.Value(), true);
}

void CreditStateDataMgr::SetData(const Award& award) {
    SetAward(award);
    const auto status = StatusOf(UserInfoManager::Instance().Reputation.Value());
    // Falling below the required reputation starts the cycle again, so the later states must count
    // as unseen. Otherwise SetData leaves the flags alone, and what was seen in an earlier session
    // stays seen.
    if (status == NotEnough)
        for (const CreditStatus each : {EnoughAndGot, EnoughAndTimer, EnoughAndTimerVeryClose})
            Mark(each, false);
    if (status) creditStatus.SetValue(*status);
    Raise(LobbyEvent::LOBBY_CREDIT_REDPOINTCTR);
}

void CreditStateDataMgr::UpdateData(const Award& award, int reputation) {
    SetAward(award);
    const auto status = StatusOf(reputation);
    if (!status) return;
    // Compared before SetValue below, which would make both sides equal.
    const bool hasChanged = *status != creditStatus.Value();
    // Writes just on a change of status, so a repeated update doesn't bring back a red point the
    // player has seen.
    const auto mark = [&](CreditStatus each, bool seen) {
        if (hasChanged) Mark(each, seen);
    };
    switch (*status) {
    case NotEnough:
        for (const CreditStatus each : {EnoughAndGot, EnoughAndTimer, EnoughAndTimerVeryClose})
            Mark(each, false);
        break;
    // Reaching a state makes the earlier ones obsolete. EnoughAndGot marks the very close state as
    // seen, then falls through to mark EnoughAndTimer as seen and itself as unseen.
    case EnoughAndGot: mark(EnoughAndTimerVeryClose, true); [[fallthrough]];
    case EnoughAndTimerVeryClose:
        mark(EnoughAndTimer, true);
        mark(*status, false);
        break;
    case EnoughAndTimer: break;
    }
    // Set before the event, because OnChanged reads the status from here.
    creditStatus.SetValue(*status);
    Raise(LobbyEvent::LOBBY_CREDIT_REDPOINTCTR);
}

// receivedAt_ can keep its old value, since LeftTime ignores it under NotEnough.
void CreditStateDataMgr::Clear() {
    award_ = {};
    creditStatus.SetValue(NotEnough);
}

void CreditStateBuness::OnStart() {
    RedPointMgr::Instance().SetInitSourceRedData(RedPointType::Credit,
                                                 RedPointInitStateSource::BusinessServer);
    Listen<&CreditStateBuness::OnChanged>(LobbyEvent::LOBBY_CREDIT_REDPOINTCTR);
}

void CreditStateBuness::OnChanged() {
    Raise(LobbyEvent::LOBBY_CREDIT_REDREFRESH);
    Raise(LobbyEvent::REFRESH_CUSTOM_REDPOS);
    // Removing the old timer first keeps a single one running however often the event comes.
    Core().Timer().RemoveTimer(std::exchange(awardTimer_, nullptr));
    const CreditStateDataMgr& state = CreditStateDataMgr::Instance();
    const CreditStatus status = state.creditStatus.Value();
    if (status == NotEnough || status == EnoughAndGot) return;
    constexpr std::int64_t maxSeconds = 24 * 60 * 60;
    // The extra second puts the request after the deadline: 59 seconds left gives a timer of 60000
    // ms. The cap of a day keeps the milliseconds at 86400000, within int, where 30 days would
    // overflow. A longer wait goes in stages, as new award data raises the event that arms the
    // timer again.
    const int seconds = int(std::min(state.LeftTime() + 1, maxSeconds));
    awardTimer_ = Core().Timer().AddTimer(seconds * 1000, bind<&CreditStateBuness::RequestAward>(this));
}

void CreditStateBuness::RequestAward() { TellLobby(GameMsg::GetReputationAwardInfoRequest()); }
