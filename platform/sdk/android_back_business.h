#pragma once
#include "base/event_arg.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"

// A phone's back key: to the page before, or out of the game after a question.
class AndroidBackBusiness : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float) override;
    void OnBackEvent(const EventArg&);
    void OnReqExitGameResult(const EventArg& code);
    void OnExit(bool ok);
};
