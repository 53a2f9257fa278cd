#pragma once
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "engine/component.h"

namespace GameUI {
// Numbers that a layout gives to a control, for code that selects one by its index.
class UIIntSet : public Component {
public:
    HAS_FIELDS;
    int Count() const { return int(intsSet_.size()); }
    int operator[](int index) const { return Has(index) ? intsSet_[index] : 0; }

    void Set(int index, int value) {
        if (Has(index)) intsSet_[index] = value;
    }

private:
    bool Has(int index) const {
        if (index >= 0 && index < Count()) return true;
        GameLogging::Fatal(FatalDefine::UIIntSet_Array_Out_Of_Range, "A control requests number {0} of {1}",
                           index, Count());
        return false;
    }

    std::vector<int> intsSet_;
};
}   // namespace GameUI
