#pragma once
#include "base/notifier.h"
#include "base/simple_timer.h"
#include "core/app/universe_parts.h"

// The day and the minute that the lobby's clock shows on this device's calendar. What begins anew each day
// listens here: lucky dials, rewards for advertisements.
class ClientDayMgr : public TDataSingleton<ClientDayMgr>, public IClear {
public:
    TSimpleNotifier<int> clientDay, clientMin;   // of the month, of the hour; 0 until the time is known
    void Clear() override {
        clientDay.SetValue(0);
        clientMin.SetValue(0);
    }

protected:
    void OnUnload() override { Clear(); }
};

// Sets them, once a second.
class ClientDayBusiness : public BaseSceneBusiness, public IUpdate {
protected:
    void OnStart() override { timer_.OnStart(1000, bind<&ClientDayBusiness::OnTime>(this), true); }
    void OnUpdate(float elapse) override { timer_.OnUpdate(elapse); }
    void OnEnd() override { timer_.Clear(); }

private:
    void OnTime();
    ClientSimpleTimer timer_;
};
