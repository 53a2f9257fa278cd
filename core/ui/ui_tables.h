#pragma once
#include "base/vector.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// An effect that panels show: assets/configs/UIEffect/uieffects.json.
struct UIFXData {
    enum RenderMode : int { RM_RenderTarget, RM_Above, RM_Beneath };   // in its image's picture, or beside it

    int Id = 0;
    std::string Path;
    Vector2 Size, Pivot;
    float Scale = 0;
    bool IsLoop = false;
    bool IsShare = false;   // one may serve several images
    RenderMode renderMode = RM_RenderTarget;
    std::string PlaySoundEvent;
    HAS_FIELDS;
};
struct UIFXDataObject {
    std::vector<UIFXData> fxData;
    HAS_FIELDS;
};
struct UIFxDataManager : TableMgr<UIFxDataManager, &UIFXDataObject::fxData, &UIFXData::Id>, IReLoad {
    static constexpr const char *path = "Assets/EditorResources/configs/UIEffect/uieffects.asset",
                                *missing = "There is no table of effects on screens: {0}";
    static constexpr bool lastCounts = true;
    const UIFXData* Get(int id) const;   // null, with a line in the log: there is none
    bool NeedLoad() const override { return true; }
};

// A jump to a screen, which a behaviour tree does step by step: assets/configs/UISkip/uiskip.json.
struct UISkipData {
    int SkipId = 0;
    std::string Behavior;
    HAS_FIELDS;
};
struct UISkipDataObj {
    std::vector<UISkipData> datas;
    HAS_FIELDS;
};
struct UISkipDataManager : TableMgr<UISkipDataManager, &UISkipDataObj::datas, &UISkipData::SkipId>, IReLoad {
    static constexpr const char *path = "Assets/EditorResources/configs/UISkip/uiskip.asset",
                                *missing = "There is no table of jumps: {0}";
    static constexpr std::string_view BehaviourBase = "Assets/EditorResources/configs/UISkip/SkipBehaviour/";
    bool NeedLoad() const override { return true; }
};
