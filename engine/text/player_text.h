#pragma once
#include <string>
#include <string_view>

// What players have written, for use within a text with marks: it shows as it stands, whatever marks it has.
std::string WithoutTextMarks(std::string_view text);
