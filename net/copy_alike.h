#pragma once
#include "base/fields.h"

// Takes over what two records have alike, by the names of their members: numbers, flags and texts. Large and
// small letters are the same, and so are names with the kind before them: what "KillNum" is here, "UsKillNum"
// is there. Everything else stays as it is.
void CopyAlike(const Record& to, void* target, const Record& from, const void* source);
template <class To, class From> void CopyAlike(To& to, const From& from) {
    CopyAlike(To::fields, &to, From::fields, &from);
}
