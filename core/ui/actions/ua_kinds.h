#pragma once
#include "core/ui/actions/ua_nodes.h"

namespace GameUI {
// The nodes that actions may hold, by the names of their classes.
struct UAKind {
    std::string_view name;
    std::string_view menu;   // where the editor offers it
    const Record* fields;
    Ref<UABase> (*create)();

    static std::span<const UAKind> All();
    static const UAKind& Find(std::string_view name);   // throws when there is none
    void AddPart(UABase& node, const Ref<UABase>& part) const;
};

enum class UA_DIRECTION : int { DIR_FROM, DIR_TO, DIR_FROMTO };   // for an editor; no node has one

// As the editor stores them; both throw what is wrong.
Ref<UABase> ReadStoredAction(std::string_view base64);
std::string StoreAction(const UABase& node);
}   // namespace GameUI
