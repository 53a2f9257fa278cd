#pragma once
#include <string>
#include <string_view>

// Prepares a text that players have written for use within a text with marks: it is shown literally,
// including any marks.
std::string WithoutTextMarks(std::string_view text);
