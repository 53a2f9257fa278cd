#pragma once
#include "base/fields.h"

// Not used yet. Pairs in configuration assets, such as how many objects of a kind a map needs.
struct String_Int {
    std::string key;
    std::int32_t value = 0;
    HAS_FIELDS;
};

struct Long_Int {
    std::int64_t key = 0;
    std::int32_t value = 0;
    HAS_FIELDS;
};
