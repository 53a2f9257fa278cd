/*
 * Tree tasks that select one activity's row in a list of open activities. Start sorts the family's
 * open activities, finds the row whose type matches the key and, if it lies beyond the first page,
 * begins to scroll there. Update goes on scrolling until the target is reached, then selects the
 * row in a later tick. The list and scroll found by Start are shared with Update, which fails if
 * either is gone.
 */
#include "core/behavior/control_node.h"
#include "core/behavior/tree_tasks.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/activities/activity.h"
#include "lobby/guide/guide_module.h"

using namespace GameUI;

// Tasks that open an activity in the list of its family, after scrolling to it.
namespace {
struct ActivityListNode : ControlNode {
    std::string key;       // the activity's type, which is also its row's key
    std::string scroll;    // the control around the list
    int onPageCount = 4;   // rows visible without scrolling
    HAS_FIELDS;

protected:
    virtual EActivityFamily Family() const = 0;
    virtual bool NeedsOpenActivity() const { return false; }

    void Start() override {
        list_ = nullptr;
        waiting_ = false;
        const ActivityManager& activities = ActivityManager::Instance();
        std::vector<int> open = activities.GetOpenActivities(Family());
        // Leaves list_ null, which makes Update report Failure.
        if (open.empty() && NeedsOpenActivity()) return;
        list_ = Find<UIList>();
        if (!list_) return;
        scrollCom_ = UIComponentHelper::FindUIComponent<UIScroll>(Panel(), {scroll});
        const auto data = [&](int id) -> const ActivityData& { return activities.GetActivity(id)->Data(); };
        // The index below is a position in this order, so it has to be the order in which the list
        // shows its rows.
        std::ranges::stable_sort(open, {}, [&](int id) { return data(id).sortOrder; });
        const auto found = std::ranges::find_if(
            open, [&](int id) { return PrintField(shapeOf<EActivityType>, &data(id).type) == key; });
        const auto index = found - open.begin();
        const bool all = scrollCom_ && scrollCom_->VCProportion().y >= 1;   // the whole list is visible
        // With onPageCount 4, the row at index 3 is selected at once, while index 4 has to be
        // scrolled to.
        waiting_ = found != open.end() && index >= onPageCount && !all;
        // The target is a fraction of the list: index 4 of 9 activities gives 4 / 8 = 0.5.
        if (waiting_) target_ = {0, float(index) / float(open.size() - 1)};
        if (waiting_ && scrollCom_) scrollCom_->ScrollToValue(target_);
    }

    TaskStatus Update() override {
        constexpr float tolerance = 0.1f;
        if (!list_ || !scrollCom_ || key.empty()) return TaskStatus::Failure;
        if (waiting_) {
            // Asks for the scroll again in each tick until the position is within the tolerance.
            waiting_ = (target_ - scrollCom_->ScrollValue()).Length() > tolerance;
            if (waiting_) scrollCom_->ScrollToValue(target_);
            return TaskStatus::Running;   // the rows there appear in the next frame
        }
        list_->SelectByKey(key);
        return TaskStatus::Success;
    }

private:
    Weak<UIList> list_;
    Weak<UIScroll> scrollCom_;
    Vector2 target_;
    bool waiting_ = false;
};

struct NoviceActiveListSelect final : ActivityListNode {
    EActivityFamily Family() const override { return EActivityFamily::Novice; }
};

struct DailyActiveListSelect final : ActivityListNode {
    EActivityFamily Family() const override { return EActivityFamily::Daily; }
    bool NeedsOpenActivity() const override { return true; }
};
FIELDS_ON(ActivityListNode, ControlNode, FIELD(key), FIELD(scroll), FIELD(onPageCount))
}   // namespace

void RegisterActivityListTasks() { TreeTasks::Add<NoviceActiveListSelect, DailyActiveListSelect>(); }
