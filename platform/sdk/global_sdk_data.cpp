/*
 * Receives the community status from the platform as a number and publishes it through the
 * notifier in GlobalSDKDataMgr, where other code can observe it.
 */
#include "platform/sdk/global_sdk_data.h"
#include "platform/sdk/events.h"

void GlobalSDKDataBusiness::OnStart() {
    Listen<&GlobalSDKDataBusiness::OnSDK_Community_StatusEvent>(NormalEvent::SDK_COMMUNITY_STATUS_EVENT);
}

void GlobalSDKDataBusiness::OnSDK_Community_StatusEvent(int status) {
    // Close to Notice are 0 to 2. Another number, such as 3, becomes Undefined instead of an enum
    // value without a name.
    const bool isKnown = status >= int(SDK_GW_Status::Close) && status <= int(SDK_GW_Status::Notice);
    GlobalSDKDataMgr::Instance().GW_Status.SetValue(isKnown ? SDK_GW_Status(status)
                                                            : SDK_GW_Status::Undefined);
}
