#pragma once
#include "base/singleton.h"
#include "lobby/common/red_points.h"
#include <map>

// Decides whether a red point is lit. Screens ask when they are refreshed, and the answer is calculated then
// from the data of the features. Once its data has arrived, a feature announces each of its points:
//
//     RedPointMgr::Instance().SetInitSourceRedData(RedPointType::EmailRed,
//     RedPointInitStateSource::BusinessServer);
class RedPointMgr : public TSingleton<RedPointMgr> {
public:
    bool GetRedTypeState(RedPointType type);
    void SetInitSourceRedData(RedPointType type, RedPointInitStateSource source) { sources_[type] = source; }

    // Calculates the point of a row: a friend's by uid, a letter's or an activity's by number. Read it
    // immediately afterwards.
    void SetListItemRedPoint(RedPointType type, const std::string& uid);
    void SetListItemRedPoint(RedPointType type, int index);

    void Dispose() override;

private:
    void Compute(RedPointType type);
    std::map<RedPointType, bool> lit_;   // as last calculated
    std::map<RedPointType, RedPointInitStateSource> sources_;
};
