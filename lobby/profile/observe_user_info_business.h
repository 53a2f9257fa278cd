#pragma once
#include "base/timer.h"
#include "core/app/universe_parts.h"

struct BattleRecordBook;
struct UserBaseInfoData;

// Opens another player's profile when it arrives, and loads more battles when the last one in the list has
// been seen.
class ObserveUserInfoBusiness final : public BaseSceneBusiness {
public:
    static void ObserveBattleRecordBook(const std::string& uid, int pageId, int pageNum);

protected:
    void OnStart() override;

private:
    void OnProfile(const Ref<UserBaseInfoData>& profile);
    void OnObserveBattleStatisticsResponse(struct BattleStatisticsData& statistics);
    void OnObserveBattleRecordBookResponse(BattleRecordBook& book);
    void OnEndDragRefresh();
    void OnRefreshed();

    bool refreshing_ = false;   // a page is being loaded; after 10 seconds, it can be requested again
    Ref<ITimer> refreshTimer_;
};
