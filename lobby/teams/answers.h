/*
 * Finds the image paths of a player's head and head box by id; an id without data gives an empty
 * string.
 */
#pragma once
#include "core/panels/windows/window.h"
#include "lobby/profile/heads.h"

// Shared by all responses about battle teams.

inline std::string HeadOf(int lookFace, const MaybeText& photo, const MaybeText& signedUrl) {
    // Without a photo, lookFace itself is the id.
    const int id = photo ? HeadId(lookFace, photo, signedUrl) : lookFace;
    const UserHeadData* const head = UserHeadDataMgr::Instance().GetUserHeadData(id);
    return head ? head->headPath : "";
}

inline std::string BoxOf(int headFrame) {
    const UserHeadBoxData* const box = UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(headFrame);
    return box ? box->headBoxPath : "";
}
