#pragma once
#include "base/singleton.h"
#include "lobby/home/red_points.h"
#include <map>

// Whether a red point is lit. Each screen asks when it is refreshed; the answer is worked out then, from what
// the features know. A feature whose data have come tells so once for each of its points:
//
//     RedPointMgr::Instance().SetInitSourceRedData(RedPointType::EmailRed,
//     RedPointInitStateSource::BusinessServer);
class RedPointMgr : public TSingleton<RedPointMgr> {
public:
    bool GetRedTypeState(RedPointType type);
    void SetInitSourceRedData(RedPointType type, RedPointInitStateSource source) { sources_[type] = source; }

    // Lights the point of a row: a friend's by his id, a mail's or an activity's by its number. Ask for it
    // right after.
    void SetListItemRedPoint(RedPointType type, const std::string& uid);
    void SetListItemRedPoint(RedPointType type, int index);

    void Dispose() override;

private:
    void Compute(RedPointType type);
    std::map<RedPointType, bool> lit_;   // as it was when it was last worked out
    std::map<RedPointType, RedPointInitStateSource> sources_;
};
