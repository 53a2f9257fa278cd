#include "core/behavior/control_node.h"
#include "core/behavior/tree_tasks.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/common/notices.h"

using namespace GameUI;

// Tasks with which guides lead to a part of the notice board.
namespace {
// Selects a part in the board's list, after scrolling to it.
struct NoticeActiveListSelect : ControlNode {
    int key = -1;
    std::string scroll;    // the scroll view around the list
    int onPageCount = 4;   // parts visible at once
    HAS_FIELDS;

    void Start() override {
        list_ = Find<UIList>();
        scroll_ = nullptr;
        if (list_) scroll_ = UIComponentHelper::FindUIComponent<UIScroll>(Panel(), {scroll});
        const int parts = NoticeMgr::Instance().NoticeCount();
        if (key >= parts) return;
        waiting_ = key >= onPageCount;
        if (!waiting_ || !scroll_) return;
        target_ = {0, float(key) / float(parts - 1)};
        scroll_->ScrollToValue(target_);
    }

    TaskStatus Update() override {
        if (!list_ || !scroll_ || key < 0) return TaskStatus::Failure;
        const Vector2 left = target_ - scroll_->ScrollValue();
        if (waiting_ && left.x * left.x + left.y * left.y > 0.01f) return TaskStatus::Running;
        list_->SelectByKey(std::to_string(key));
        return TaskStatus::Success;
    }

private:
    Weak<UIList> list_;
    Weak<UIScroll> scroll_;
    Vector2 target_;
    bool waiting_ = false;
};

// Whether a part exists.
struct NoticeLegalConditional : BaseNode {
    int NoticeIndex = -1;
    HAS_FIELDS;

    bool Holds() override {
        const int parts = NoticeMgr::Instance().NoticeCount();
        return parts > 0 && NoticeIndex < parts;
    }
};
FIELDS_ON(NoticeActiveListSelect, ControlNode, FIELD(key), FIELD(scroll), FIELD(onPageCount))
FIELDS(NoticeLegalConditional, FIELD(NoticeIndex))
}   // namespace

void RegisterNoticeTasks() { TreeTasks::Add<NoticeActiveListSelect, NoticeLegalConditional>(); }
