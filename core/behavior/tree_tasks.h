#pragma once
#include "base/node_text.h"
#include "core/behavior/base_node.h"

// The tasks that trees may hold, by the names of their classes. Each feature adds its own. The trees' files
// are written as base/node_text.h tells:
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
    // Makes a task for that tree, with all that it holds. Throws what is wrong with the text.
    static Ref<BaseNode> Create(const NodeText& text, BehaviorTreeRole& context);

private:
    using Make = Ref<BaseNode> (*)();
    static void Add(const std::type_info& type, const Record* fields, Make create);
    template <class Task> static const Record* FieldsOf() {
        if constexpr (HasFields<Task>)
            return &Task::fields;
        else
            return nullptr;
    }
};

// How tasks follow one another:
//     Sequence  one after another, as long as they succeed       Selector  until one succeeds
//     Parallel  all at once; the first that fails ends the others
//     Repeat    like a Sequence, `times` over, or for ever: whatever comes out, once a frame at most
//     Until     like a Sequence, once a frame until it succeeds
//     Not       like a Sequence, with the opposite result      Anyway    the same, and always succeeds
//     Wait      for some seconds
void RegisterFlowNodes();
