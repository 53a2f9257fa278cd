/*
 * Walks the list that each port joins when constructed, to name those without a function or to
 * drop all their functions.
 */
#include "core/app/port.h"
#include "base/singleton.h"

static const AtReset reset(AnyPort::CloseAll);

std::vector<std::string_view> AnyPort::Missing() {
    std::vector<std::string_view> names;
    for (const AnyPort* port = first; port; port = port->next_)
        if (!port->Open()) names.emplace_back(port->name_);
    return names;
}

void AnyPort::CloseAll() {
    for (AnyPort* port = first; port; port = port->next_) port->Close();
}
