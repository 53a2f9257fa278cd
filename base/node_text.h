#pragma once
#include "base/fields.h"

// Objects that hold one another, as people write them: a name, settings, and braces around what it holds. A
// blank ends a value, unless quotes stand around it; # begins a remark, up to the end of its line.
//
//     # A window comes up.
//     UASpan { UAAlphaFrom duration=0.2  UAScaleFrom scale=0.9,0.9,1 easer=Back_EaseOut }
struct NodeText {
    std::string name;
    std::vector<std::pair<std::string, std::string>> settings;
    std::vector<NodeText> parts;
    int line = 0;

    static NodeText Parse(std::string_view text);   // one node; throws what is wrong, with its line
    // Sets the fields of what was made for it; throws when it has no such one.
    void Fill(const Record& fields, void* object) const;
};
