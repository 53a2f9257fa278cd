#pragma once
#include "core/events/behavior.h"
#include "engine/rect_object.h"

// Arguments for the panels through which guides speak to new players. Texts are keys of NewbieTextDataMgr, or
// plain text.
struct SetNoviceTouchUIArgs {       // SetNoviceTouchUI
    bool raycast = false;           // only the target can be touched
    Weak<RectObject> bottomLayer;   // the target; may be null
    bool effect = false;            // shows a finger that points to the target
    bool continubtn = false;
    std::string notice;
    Vector2 noticeOffset;   // from the target's center; (0, 0): placed where there is room
};

struct NoviceTalkArgs {   // SetNoviceTalkUI
    bool nextTips = false, mask = false, clickable = false;
    std::string talkData;
};

struct NoviceNoticeInfoArges {   // NOVICE_NOTICE_INFO
    std::string text;
    ENoticePosition pos = ENoticePosition::Top;
    bool show = false;   // shows a mask behind it
};

struct NoviceProgressInfoArges {    // Novice_Progress_Info
    int curStep = 0, maxStep = 0;   // 0: unchanged
    std::string subject;
};
