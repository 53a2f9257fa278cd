#pragma once
#include "core/ui/actions/ua_nodes.h"

namespace GameUI {
// The kinds of nodes that actions can contain, by class name.
struct UAKind {
    std::string_view name;
    std::string_view menu;   // its place in the editor's menu
    const FieldTable* fields;
    Ref<UABase> (*create)();

    static std::span<const UAKind> All();
    static const UAKind& Find(std::string_view name);   // throws if there is none
    void AddPart(UABase& node, const Ref<UABase>& part) const;
};

enum class UA_DIRECTION : int { DIR_FROM, DIR_TO, DIR_FROMTO };   // for an editor; no node uses it

// Read and write actions in the editor's format. Both throw on errors.
Ref<UABase> ReadStoredAction(std::string_view base64);
std::string StoreAction(const UABase& node);
}   // namespace GameUI
