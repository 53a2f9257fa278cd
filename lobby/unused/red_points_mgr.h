#pragma once
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "lobby/common/red_points.h"
#include <map>

namespace GameMsg {
struct QueryRedInfoResponse;
}   // namespace GameMsg

// How many new things are behind a button, as counted by the lobby server.
struct RedPointEntity {
    ERedPointClient Type = ERedPointClient::None;
    int Count = 0;
    bool IsShow() const { return Count > 0; }
};

// Not used yet: screens ask RedPointMgr (lobby/common/red_point_mgr.h).
// The counts of all red points. A point that combines several others has the sum of their counts. When a
// count changes, UIEventManager raises REDPOINT_REFRESH_VIEW for that point and for all that contain it.
class RedPointsMgr : public TDataSingleton<RedPointsMgr> {
public:
    RedPointEntity GetRed(ERedPointClient type) const;
    void RenewalRed(ERedPointClient type, int count);   // only for points that don't combine others

    static bool Is2Power(ERedPointClient type);   // whether it is a single point
    static bool ContainType(ERedPointClient part, ERedPointClient whole);
    static ERedPointClient GetType(int serverType);   // ERedPointServer

protected:
    void OnUnload() override { counts_.clear(); }

private:
    static void NotifyAllAbout(ERedPointClient changed);
    std::map<ERedPointClient, int> counts_;
};

// Passes the server's counts on to RedPointsMgr.
class RedPointBusiness : public BaseGameBusiness {
protected:
    void OnStart() override;
    void OnEnd() override;

private:
    void OnRedPointServerDataSet(const GameMsg::QueryRedInfoResponse& answer);
};
