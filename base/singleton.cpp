#include "base/singleton.h"

std::vector<void (*)()>& Singletons::forgets() {
    static std::vector<void (*)()> all;
    return all;
}
std::vector<Ref<Object>>& Singletons::retired() {
    static std::vector<Ref<Object>> all;
    return all;
}
void Singletons::Reset() {
    while (!forgets().empty()) {   // the end of one may make another
        const auto forget = forgets().back();
        forgets().pop_back();
        forget();
    }
    retired().clear();
}
