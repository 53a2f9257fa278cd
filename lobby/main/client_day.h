#pragma once
#include "base/notifier.h"
#include "base/simple_timer.h"
#include "core/app/universe_parts.h"

// The day and minute of the lobby's clock, in the lobby's time zone. Features that reset each day listen
// here, such as lucky dials and rewards for advertisements.
class ClientDayMgr : public TDataSingleton<ClientDayMgr>, public IClear {
public:
    TSimpleNotifier<int> clientDay, clientMin;   // day of the month (0: unknown), minute of the hour

    void Clear() override {
        clientDay.SetValue(0);
        clientMin.SetValue(0);
    }

protected:
    void OnUnload() override { Clear(); }
};

// Updates ClientDayMgr once a second.
class ClientDayBusiness : public BaseSceneBusiness, public IUpdate {
protected:
    void OnStart() override { timer_.OnStart(1000, bind<&ClientDayBusiness::OnTime>(this), true); }
    void OnUpdate(float elapse) override { timer_.OnUpdate(elapse); }
    void OnEnd() override { timer_.Clear(); }

private:
    void OnTime();
    ClientSimpleTimer timer_;
};
