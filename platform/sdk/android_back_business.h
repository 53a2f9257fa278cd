#pragma once
#include "core/app/universe_parts.h"

// Handles a phone's back key: returns to the previous page, or leaves the game after a question.
class AndroidBackBusiness : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float) override;
    void OnBackEvent();
    void OnReqExitGameResult(const std::string& code);
    void OnExit(bool ok);
};
