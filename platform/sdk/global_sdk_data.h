#pragma once
#include "base/notifier.h"
#include "core/app/universe_parts.h"

// Whether the platform's community pages are open, as last reported.
enum class SDK_GW_Status : int { Undefined = -1, Close, Open, Notice };

struct GlobalSDKDataMgr : TDataSingleton<GlobalSDKDataMgr> {
    TSimpleNotifierEnum<SDK_GW_Status> GW_Status{SDK_GW_Status::Undefined};
};

class GlobalSDKDataBusiness : public BaseAppBusiness {
    void OnStart() override;
    void OnSDK_Community_StatusEvent(int status);
};
