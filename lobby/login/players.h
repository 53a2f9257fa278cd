#pragma once
#include <string>

// What becomes of a report, in USER_REPORT_ACTION.
struct UserReportArgs {
    enum ReportActionType { NONE, UI_INFO, MSG_RESPONSE };
    ReportActionType action = NONE;
    std::string uid;        // who was reported
    int type = 0;           // 1: a complaint, 2: an appeal
    int WarningTimes = 0;   // after so many the player is asked to confirm
};
