#include "base/singleton.h"
#include "base/game_logging.h"
#include <vector>

namespace {
struct Kept {
    void* instance;
    void (*destroy)(void* instance);
};

// Never destroyed, as threads may still use it at the very end.
std::vector<Kept>& kept = *new std::vector<Kept>;
}   // namespace

void KeepSingleton(void* instance, void (*destroy)(void* instance)) { kept.push_back({instance, destroy}); }

void ResetSingletons() {
    while (!kept.empty()) {   // a destructor may create a new singleton
        const Kept last = kept.back();
        kept.pop_back();
        last.destroy(last.instance);
    }
    for (const AtReset* each = AtReset::first; each; each = each->next_) each->forget_();
}

void CountedData::Load() {
    if (!Loaded()) OnLoad();
    ++reference_;
}

bool CountedData::Unload() {
    if (!Loaded()) {
        GameLogging::Error("Data was released more often than it was loaded");
        return false;
    }
    if (--reference_ == 0) OnUnload();
    return true;
}
