#pragma once
#include "base/fields.h"

class BehaviorTreeRole;

enum class TaskStatus : int { Inactive, Failure, Success, Running };
inline TaskStatus StatusOf(bool succeeded) { return succeeded ? TaskStatus::Success : TaskStatus::Failure; }

// A task of a behavior tree. The tree's file sets its fields. Most tasks do one thing or check a condition. A
// task that takes several frames overrides Update(), which is called each frame as long as it returns
// Running.
//
//     struct SetVibrate : BaseNode {
//         int time = 0;
//         HAS_FIELDS;
//         void Do() override { Device::Vibrate(time); }
//     };
//     struct IsGuideStep : BaseNode {
//         int iValue = 0;
//         HAS_FIELDS;
//         bool Holds() override { return step == iValue; }
//     };
//     FIELDS(SetVibrate, FIELD(time))
//     FIELDS(IsGuideStep, FIELD(iValue))
//     ...
//     TreeTasks::Add<SetVibrate, IsGuideStep>();   // tree_tasks.h
class BaseNode : public Object {
public:
    TaskStatus Tick();
    void Stop();   // if it is running

    BehaviorTreeRole* Context = nullptr;   // the tree that it belongs to; never changes

protected:
    virtual void Start() {}
    virtual TaskStatus Update() { return StatusOf(Holds()); }

    virtual bool Holds() {
        Do();
        return true;
    }

    virtual void Do() {}
    virtual void End() {}   // also called when it is stopped

private:
    TaskStatus status_ = TaskStatus::Inactive;
};

// Contains other tasks, and controls when they run.
struct FlowNode : BaseNode {
    std::vector<Ref<BaseNode>> nodes;

protected:
    void End() override {
        for (const Ref<BaseNode>& node : nodes) node->Stop();
    }
};
