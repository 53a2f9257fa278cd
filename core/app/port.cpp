#include "core/app/port.h"
#include "base/singleton.h"

static const AtReset reset(AnyPort::CloseAll);

std::vector<std::string_view> AnyPort::Missing() {
    std::vector<std::string_view> names;
    for (const AnyPort* port = first; port; port = port->next_)
        if (!port->Open() && *port->name_) names.emplace_back(port->name_);
    return names;
}
int AnyPort::Count() {
    int count = 0;
    for (const AnyPort* port = first; port; port = port->next_) ++count;
    return count;
}
void AnyPort::CloseAll() {
    for (AnyPort* port = first; port; port = port->next_) port->Close();
}
