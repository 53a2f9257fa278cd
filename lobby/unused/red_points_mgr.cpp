/*
 * Keeps a count for each single red point, as a bit, and adds them up for points that combine
 * several bits. RedPointBusiness receives the server's answer, translates each type with GetType
 * and stores the count with RenewalRed, which tells the listeners only if something changed. Sums
 * are not stored: GetRed works them out at each call.
 */
#include "lobby/unused/red_points_mgr.h"
#include "base/fields.h"
#include "base/game_logging.h"
#include "core/events/ui_event_manager.h"
#include "lobby/common/events.h"
#include "protocol/messages/role.h"
#include <bit>

namespace {
std::string Name(ERedPointClient type) { return PrintField(shapeOf<ERedPointClient>, &type); }
}   // namespace

bool RedPointsMgr::Is2Power(ERedPointClient type) { return std::has_single_bit(unsigned(type)); }

// Every bit of part must be in whole: 1 is contained in 3 (1 + 2), but 5 (1 + 4) is not.
bool RedPointsMgr::ContainType(ERedPointClient part, ERedPointClient whole) {
    return (int(part) & int(whole)) == int(part);
}

ERedPointClient RedPointsMgr::GetType(int serverType) {
    switch (ERedPointServer(serverType)) {
    case ERedPointServer::STaskDaily: return ERedPointClient::CTaskDaily;
    case ERedPointServer::STaskMainLine: return ERedPointClient::CTaskMainLine;
    case ERedPointServer::STaskAchievements: return ERedPointClient::CTaskAchievements;
    default: return ERedPointClient::None;
    }
}

// With counts of 2 for bit 1 and 3 for bit 4, asking for 7 gives a count of 5 and the type 5,
// since bit 2 has no count yet. If no part has one, the type asked for is returned with 0.
RedPointEntity RedPointsMgr::GetRed(ERedPointClient type) const {
    RedPointEntity sum;
    for (const auto& [point, count] : counts_)
        if (ContainType(point, type)) {
            sum.Type = ERedPointClient(int(sum.Type) | int(point));
            sum.Count += count;
        }
    if (sum.Type == ERedPointClient::None) sum.Type = type;
    return sum;
}

void RedPointsMgr::RenewalRed(ERedPointClient type, int count) {
    if (!Is2Power(type))
        return GameLogging::Error("Can't set the count of red point {0}: it is the sum of others",
                                  Name(type));
    const auto found = counts_.find(type);
    // The first count for a point is stored and announced even if it is 0.
    if (found != counts_.end() && found->second == count) return;
    // Stored before the event is raised, so that listeners who call GetRed get the new sum.
    counts_[type] = count;
    NotifyAllAbout(type);
}

void RedPointsMgr::NotifyAllAbout(ERedPointClient changed) {
    for (const EnumText& point : EnumTexts(ERedPointClient())) {   // in the order of their numbers
        const auto type = ERedPointClient(point.value);
        // A change of 2 is announced for 2 and for each listed combination with that bit, such as
        // 3 or 6, but not for 4.
        if (!ContainType(changed, type)) continue;
        Raise(RedPointEventDefine::REDPOINT_REFRESH_VIEW, type);
    }
}

void RedPointBusiness::OnStart() {
    UIEventManager::Instance().AddEventListener(RedPointEventDefine::REDPOINT_SERVER_DATA_SET,
                                                bind<&RedPointBusiness::OnRedPointServerDataSet>(this));
}

void RedPointBusiness::OnEnd() {
    UIEventManager::Instance().RemoveEventListener(RedPointEventDefine::REDPOINT_SERVER_DATA_SET,
                                                   bind<&RedPointBusiness::OnRedPointServerDataSet>(this));
}

void RedPointBusiness::OnRedPointServerDataSet(const GameMsg::QueryRedInfoResponse& answer) {
    for (const auto& info : answer.RedInfo)
        RedPointsMgr::Instance().RenewalRed(RedPointsMgr::GetType(info.Type), info.Num);
}
