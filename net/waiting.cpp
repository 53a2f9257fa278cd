#include "net/waiting.h"
#include "net/ports.h"
#include <set>

static std::set<const Waiting*> all;

void Waiting::Begin() {
    all.insert(this);
    Ports::CommonWindows::ShowPanel("LoadingPanel");
}

void Waiting::End() {
    if (all.erase(this) && all.empty()) Ports::CommonWindows::HidePanel("LoadingPanel");
}

void Waiting::EndAll() {
    all.clear();
    Ports::CommonWindows::HidePanel("LoadingPanel");
}
