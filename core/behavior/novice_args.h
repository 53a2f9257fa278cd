#pragma once
#include "core/events/behavior.h"
#include "engine/rect_object.h"

// What guides tell the panels with which they speak to a beginner. Their texts are keys of NewbieTextDataMgr,
// or texts as they stand.
struct SetNoviceTouchUIArgs {       // SetNoviceTouchUI
    bool raycast = false;           // only the target takes fingers
    Weak<RectObject> bottomLayer;   // the target; may be none
    bool effect = false;            // a finger points to it
    bool continubtn = false;
    std::string notice;
    Vector2 noticeOffset;   // from the target's middle; (0, 0): where there is room
};
struct NoviceTalkArgs {   // SetNoviceTalkUI
    bool nextTips = false, mask = false, clickable = false;
    std::string talkData;
};
struct NoviceNoticeInfoArges {   // NOVICE_NOTICE_INFO
    std::string text;
    ENoticePosition pos = ENoticePosition::Top;
    bool show = false;   // with a mask
};
struct NoviceProgressInfoArges {    // Novice_Progress_Info
    int curStep = 0, maxStep = 0;   // 0: as before
    std::string subject;
};
