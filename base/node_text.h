#pragma once
#include "base/fields.h"

// Nested objects as people write them: a name, settings, and braces around the parts. A blank ends a value,
// unless it is in quotes; # starts a comment until the end of the line.
//
//     # A window comes up.
//     UASpan { UAAlphaFrom duration=0.2  UAScaleFrom scale=0.9,0.9,1 easer=Back_EaseOut }
struct NodeText {
    std::string name;
    std::vector<std::pair<std::string, std::string>> settings;
    std::vector<NodeText> parts;
    int line = 0;

    static NodeText Parse(std::string_view text);   // reads one node; errors contain the line
    // Sets the object's fields from the settings; throws if one of the fields doesn't exist.
    void Fill(const FieldTable& fields, void* object) const;
};
