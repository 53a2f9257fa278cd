#pragma once
#include "base/event_arg.h"
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "lobby/home/red_points.h"
#include <map>

// How much waits behind a button, as the lobby server counts it.
struct RedPointEntity {
    ERedPointClient Type = ERedPointClient::None;
    int Count = 0;
    bool IsShow() const { return Count > 0; }
};

// The counts of all buttons. A button that stands for several others has the sum of theirs. When one changes,
// UIEventManager tells REDPOINT_REFRESH_VIEW for it and for all that it is part of, with the point.
class RedPointsMgr : public TDataSingleton<RedPointsMgr> {
public:
    RedPointEntity GetRed(ERedPointClient type) const;
    void RenewalRed(ERedPointClient type, int count);   // of one that stands for itself

    static bool Is2Power(ERedPointClient type);   // it stands for itself
    static bool ContainType(ERedPointClient part, ERedPointClient whole);
    static ERedPointClient GetType(int serverType);   // ERedPointServer

protected:
    void OnUnload() override { counts_.clear(); }

private:
    static void NotifyAllAbout(ERedPointClient changed);
    std::map<ERedPointClient, int> counts_;
};

// Hands it what the server tells.
class RedPointBusiness : public BaseGameBusiness {
protected:
    void OnStart() override;
    void OnEnd() override;

private:
    void OnRedPointServerDataSet(const EventArg& param);
};
