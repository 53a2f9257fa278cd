#pragma once
#include "core/assets/table_mgr.h"
#include "lobby/profile/profile_records.h"

// A computer player who can be caught as a mate. Name and signature are keys of texts, or are shown as they
// are.
struct RefloatAIConfigData {
    int id = 0;
    std::string name;
    int lookFace = 0, headFrame = 0, npFrame = 0;
    SexType sex{};
    SocietyType auth{};
    int career = 0;
    std::string signature;
    std::vector<DecorateConfigData> decorates;
    std::vector<int> interests, lastUseHeros;
    int level = 0, vipLevel = 0;
    HAS_FIELDS;

    std::string Name() const;
    std::string Signature() const;
};

struct RefloatAIConfigDataObject {
    RefloatAIConfigData staticData;
    HAS_FIELDS;
};

struct RefloatAIDataMgr : RowFilesMgr<RefloatAIDataMgr, &RefloatAIConfigDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/NpAI/np_ai_base{0}";
    const RefloatAIConfigData* GetRefloatAIData(int npid) { return Need(npid); }
};

// A player shown on the ball that is thrown to catch mates.
struct RefloatNpCatchBallData {
    std::string name, path;   // a text's key; a picture
    HAS_FIELDS;
};

struct RefloatNpCatchBallObject {
    static constexpr const char* path = "Assets/EditorResources/configs/NpCatchBall/NpCatchBall.asset";
    std::vector<RefloatNpCatchBallData> staticData;
    HAS_FIELDS;
};
