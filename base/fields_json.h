#pragma once
#include "base/fields.h"
#include <stdexcept>

// Reads and writes records as plain JSON files that people edit: configuration tables, saved data.
//
//     {"id": 1003, "name": "Ward", "side": "Left", "position": "1,2,3", "skills": [7, 8]}
//
// Enumerations are written by name or number, small values as text or as {"x": 1, "y": 2, "z": 3}.

// what() is a single line that people and editors can read:
// "assets/configs/heroes.json:12: staticData[3].hp must be a number, not "abc""
struct JsonError : std::runtime_error {
    using runtime_error::runtime_error;
};

// A member that files must have: FIELDS(HeroRow, Required(FIELD(id)), FIELD(name))
constexpr Field Required(Field field) {
    field.required = true;
    return field;
}

// Sets the members that the text names and leaves the others as they are. Ignores null values and members
// that the record doesn't have. Throws JsonError, and leaves the record unchanged then.
void ReadJson(const FieldTable& fields, void* record, std::string_view text, std::string_view file);

template <HasFields T> void ReadJson(T& record, std::string_view text, std::string_view file) {
    ReadJson(T::fields, &record, text, file);
}

// Writes all members, on several lines. Links to other objects are left out.
std::string WriteJson(const FieldTable& fields, const void* record);
template <HasFields T> std::string WriteJson(const T& record) { return WriteJson(T::fields, &record); }
