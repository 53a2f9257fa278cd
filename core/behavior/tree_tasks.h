#pragma once
#include "base/node_text.h"
#include "core/behavior/base_node.h"

// The tasks that trees can contain, by class name. Each feature adds its own. The files of trees have the
// format described in base/node_text.h:
//
//     Sequence {
//         SetPanel file=LobbyRankListPanel
//         Until { IsEvent type=ButtonEvent value=CloseButton }
//     }
class TreeTasks {
public:
    template <class... Tasks> static void Add() {
        (Add(typeid(Tasks), FieldsOf<Tasks>(), [] { return Ref<BaseNode>(make<Tasks>()); }), ...);
    }

    static bool Has(std::string_view name);
    // Creates a task for a tree, with everything it contains. Throws if the text is wrong.
    static Ref<BaseNode> Create(const NodeText& text, BehaviorTreeRole& context);

private:
    using Make = Ref<BaseNode> (*)();
    static void Add(const std::type_info& type, const FieldTable* fields, Make create);

    template <class Task> static const FieldTable* FieldsOf() {
        if constexpr (HasFields<Task>)
            return &Task::fields;
        else
            return nullptr;
    }
};

// Tasks that control how other tasks run:
//     Sequence  one after another, as long as they succeed       Selector  until one succeeds
//     Parallel  all at once; the first that fails ends the others
//     Repeat    like a Sequence, `times` times or forever, whatever the result; at most once a frame
//     Until     like a Sequence, once a frame until it succeeds
//     Not       like a Sequence, with the opposite result      Anyway    like a Sequence, but always succeeds
//     Wait      for some seconds
void RegisterFlowNodes();
