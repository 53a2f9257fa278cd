#pragma once
#include "base/fields.h"

// Copies numbers, flags and texts between members of the same name. Upper and lower case don't matter, nor
// does a type prefix: "KillNum" in one record matches "UsKillNum" in the other. Everything else stays
// unchanged.
void CopyAlike(const FieldTable& to, void* target, const FieldTable& from, const void* source);

template <class To, class From> void CopyAlike(To& to, const From& from) {
    CopyAlike(To::fields, &to, From::fields, &from);
}
