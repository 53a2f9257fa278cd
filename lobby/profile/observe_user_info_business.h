#pragma once
#include "base/event_arg.h"
#include "base/subscriptions.h"
#include "base/timer.h"
#include "core/app/universe_parts.h"

struct BattleRecordBook;

// Opens the profile of another player when it has come, and fetches more of his battles when the player has
// seen the last one in the list.
class ObserveUserInfoBusiness final : public BaseSceneBusiness {
public:
    static void ObserveBattleRecordBook(const std::string& uid, int pageId, int pageNum);

protected:
    void OnStart() override;

private:
    void ShowUserInfoPanel(const EventArg& profile);
    void OnObserveBattleStatisticsResponse(const EventArg& statistics);
    void OnObserveBattleRecordBookResponse(BattleRecordBook& book);
    void OnEndDragRefresh();
    void OnRefreshed();

    bool refreshing_ = false;   // a page is under way; after 10 seconds it is asked for again
    Ref<ITimer> refreshTimer_;
};
