/*
 * Creates trees of tasks from parsed text and implements the tasks that control others. Classes
 * are registered by name in one map; Create looks up each name, fills the fields and recurses into
 * the parts. When a tree runs, parents tick their children, and BaseNode::Tick puts Start and Stop
 * around Update, so a task that has ended starts afresh at its next tick. Registration has to come
 * before Create, which throws for unknown names.
 */
#include "core/behavior/tree_tasks.h"
#include "base/class_name.h"
#include "base/format.h"
#include "base/game_time.h"
#include "base/singleton.h"
#include "core/behavior/behavior_player.h"

namespace {
struct Maker {
    const FieldTable* fields;
    Ref<BaseNode> (*create)();
};

std::map<std::string, Maker, std::less<>> makers;
const AtReset reset([] { makers.clear(); });
}   // namespace

namespace Flow {
struct Sequence : FlowNode {
    void Start() override { index_ = 0; }
    TaskStatus Update() override { return Go(TaskStatus::Success); }

protected:
    // Runs the next tasks as long as each returns the status `on`.
    TaskStatus Go(TaskStatus on) {
        // index_ survives between ticks: a running task is resumed at the next one, and those
        // before it aren't run again.
        for (; index_ < nodes.size(); ++index_)
            if (const TaskStatus status = nodes[index_]->Tick(); status != on) return status;
        return on;
    }

    std::size_t index_ = 0;
};

struct Selector : Sequence {
    TaskStatus Update() override { return Go(TaskStatus::Failure); }
};

struct Repeat : Sequence {
    int times = 0;
    HAS_FIELDS;

    void Start() override {
        Sequence::Start();
        done_ = 0;
    }

    TaskStatus Update() override {
        if (Sequence::Update() == TaskStatus::Running) return TaskStatus::Running;
        // The next round begins at the next tick, not in this one. With times = 3, the first two
        // rounds return Running and the third Success. With times = 0, done_ isn't even counted,
        // so it can't overflow.
        index_ = 0;
        return times > 0 && ++done_ >= times ? TaskStatus::Success : TaskStatus::Running;
    }

private:
    int done_ = 0;
};

struct Until : Sequence {
    TaskStatus Update() override {
        const TaskStatus status = Sequence::Update();
        if (status != TaskStatus::Failure) return status;
        // index_ still points to the task that failed; without this, the next try would skip the
        // tasks before it.
        index_ = 0;
        return TaskStatus::Running;
    }
};

struct Not : Sequence {
    TaskStatus Update() override {
        const TaskStatus status = Sequence::Update();
        return status == TaskStatus::Running ? status : StatusOf(status == TaskStatus::Failure);
    }
};

struct Anyway : Sequence {
    TaskStatus Update() override {
        return Sequence::Update() == TaskStatus::Running ? TaskStatus::Running : TaskStatus::Success;
    }
};

struct Parallel : FlowNode {
    void Start() override { ended_.assign(nodes.size(), false); }

    TaskStatus Update() override {
        TaskStatus all = TaskStatus::Success;
        for (std::size_t i = 0; i < nodes.size(); ++i) {
            // Ticking a task that has succeeded would start it again.
            if (ended_[i]) continue;
            const TaskStatus status = nodes[i]->Tick();
            if (status == TaskStatus::Failure) return status;
            ended_[i] = status == TaskStatus::Success;
            if (!ended_[i]) all = TaskStatus::Running;
        }
        return all;
    }

private:
    std::vector<bool> ended_;
};

struct Wait : BaseNode {
    float seconds = 1;
    HAS_FIELDS;
    void Start() override { start_ = Clocks::Client().Now(); }

    TaskStatus Update() override {
        // The clock counts milliseconds, so 1.5 seconds become 1500. With 0 seconds the task
        // succeeds at its first tick.
        const bool isOver = Clocks::Client().Now() - start_ >= std::int64_t(seconds * 1000);
        return isOver ? TaskStatus::Success : TaskStatus::Running;
    }

private:
    std::int64_t start_ = 0;
};
FIELDS(Repeat, FIELD(times))
FIELDS(Wait, FIELD(seconds))
}   // namespace Flow

TaskStatus BaseNode::Tick() {
    if (!Context->Player) return TaskStatus::Failure;   // stopped by an earlier task
    // Start runs only if the task wasn't running yet. The status is set before the call, so a Stop
    // during Start or Update finds a running task to end.
    if (std::exchange(status_, TaskStatus::Running) != TaskStatus::Running) Start();
    const TaskStatus status = Update();
    if (status != TaskStatus::Running) Stop();
    return status;
}

void BaseNode::Stop() {
    // The status changes before End is called, so End runs once per run, and stopping an inactive
    // task does nothing.
    if (std::exchange(status_, TaskStatus::Inactive) == TaskStatus::Running) End();
}

void TreeTasks::Add(const std::type_info& type, const FieldTable* fields, Make create) {
    const std::string name = ClassName(type);
    // Keeps what follows the last dot. Without a dot, rfind returns npos, and npos + 1 is 0, which
    // keeps the whole name. A later class with the same short name replaces the earlier one.
    makers[name.substr(name.rfind('.') + 1)] = {fields, create};
}

bool TreeTasks::Has(std::string_view name) { return makers.contains(name); }

Ref<BaseNode> TreeTasks::Create(const NodeText& text, BehaviorTreeRole& context) {
    const auto fail = [&](const char* what) {
        throw std::invalid_argument(Format("line {0}: ", text.line) + Format(what, text.name));
    };
    const auto maker = makers.find(text.name);
    if (maker == makers.end()) fail("unknown task '{0}'");
    const Ref<BaseNode> node = maker->second.create();
    node->Context = &context;
    static constexpr FieldTable none{"", nullptr, {}};
    // The cast to void* gives the start of the whole object, which can differ from the address of
    // its BaseNode part.
    text.Fill(maker->second.fields ? *maker->second.fields : none, dynamic_cast<void*>(node.get()));

    auto* const flow = dynamic_cast<FlowNode*>(node.get());
    // True in both wrong cases: a flow node without parts, or another task with parts. After this
    // check, flow can't be null where the loop below uses it.
    if (bool(flow) == text.parts.empty())
        fail(flow ? "{0} contains no task" : "{0} can't contain other tasks");
    for (const NodeText& part : text.parts) flow->nodes.push_back(Create(part, context));
    return node;
}

void RegisterFlowNodes() {
    using namespace Flow;
    TreeTasks::Add<Sequence, Selector, Parallel, Repeat, Flow::Until, Not, Anyway, Wait>();
}
