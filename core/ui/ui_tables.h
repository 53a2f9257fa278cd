#pragma once
#include "base/vector.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// An effect shown by panels: a row of assets/configs/UIEffect/uieffects.json.
struct UIFXData {
    // Drawn into the picture of its image, or directly: above or below the image's whole screen.
    enum RenderMode : int { RM_RenderTarget, RM_Above, RM_Beneath };

    int Id = 0;
    std::string Path;
    Vector2 Size, Pivot;
    float Scale = 0;
    bool IsLoop = false;
    bool IsShare = false;   // several images can share one
    RenderMode renderMode = RM_RenderTarget;
    std::string PlaySoundEvent;
    HAS_FIELDS;
};

struct UIFXDataObject {
    std::vector<UIFXData> fxData;
    HAS_FIELDS;
};

struct UIFxDataManager : TableMgr<UIFxDataManager, &UIFXDataObject::fxData, &UIFXData::Id>, IReLoad {
    static constexpr const char* path = "Assets/EditorResources/configs/UIEffect/uieffects.asset";
    static constexpr bool lastRowWins = true;
    bool NeedLoad() const override { return true; }
};

// A jump to a screen, which a behavior tree performs step by step: assets/configs/UISkip/uiskip.json.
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
    static constexpr const char* path = "Assets/EditorResources/configs/UISkip/uiskip.asset";
    static constexpr std::string_view BehaviourBase = "Assets/EditorResources/configs/UISkip/SkipBehaviour/";
    bool NeedLoad() const override { return true; }
};
