#pragma once
#include "base/clear.h"
#include "base/vector.h"
#include "core/app/universe_parts.h"
#include "core/models/dummy_type.h"
#include "engine/render/camera.h"
#include <map>

// Heroes in 3D: which skins can be shown on a small stage, with which lights, and what they do there.
// Everything is defined in assets/configs/Exhibition/exhibitionconfig.json.

struct ExhibitionRenderQuality {   // bits, so that lights can name several
    enum : int { Rubbish = 1, Low = 2, Middle = 4, High = 8, Perfect = 16, Fantasy = 32, All = 63 };
};

struct ExhibitionShadowInfo {
    bool m_isEnabled = true;
    Vector3 m_Position, m_Rotation;   // relative to the center of the body; degrees
    Color m_Color;
    HAS_FIELDS;
};

struct ExhibitionLightInfo {
    Light::Kind m_lightType = Light::Kind::Directional;
    float m_Intensity = 1, m_Range = 10;
    Vector3 m_Position, m_Rotation;
    Color m_Color;
    int m_QualityMask = ExhibitionRenderQuality::All;
    HAS_FIELDS;
    bool HasQuality(int quality) const { return quality & m_QualityMask; }
};

struct ExhibitionFXData {
    DummyType m_dummy{};
    std::string m_fxPath;
    HAS_FIELDS;
};

struct ExhibitionFXGroupData {   // effects that animations start and stop together
    std::string key;
    bool alwaysExist = false;   // they continue after the skill that started them
    std::vector<ExhibitionFXData> fxDatas;
    HAS_FIELDS;
};

struct ExhibitionSkillData {
    std::string m_Key, m_animaTrigger, m_animaState;   // the animator's trigger and state
    float m_cdTime = 0;                                // seconds until it can be shown again
    bool m_interruptable = false;
    HAS_FIELDS;
};

struct ExhibitionSkillTriggerData {   // a touch on that part starts the skill
    DummyType m_dummy{};
    std::string m_skillKey, m_triggerPath;
    HAS_FIELDS;
};

struct ExhibitionActorData {
    int m_Id = 0;   // the skin's id
    bool m_Open = true;
    ExhibitionShadowInfo m_shadow;
    std::string m_ResourcePath;
    std::vector<ExhibitionLightInfo> m_lights;
    std::vector<ExhibitionFXGroupData> m_fxGroupSet;
    std::vector<ExhibitionSkillData> m_skills;
    std::vector<ExhibitionSkillTriggerData> m_skTriggers;
    HAS_FIELDS;
};

struct ExhibitionSceneData {
    int m_Id = 0;
    std::string m_ResourcePath;
    HAS_FIELDS;
};

struct ExhibitionActorDataSerial {
    std::vector<ExhibitionActorData> datas;
    std::vector<ExhibitionSceneData> scenes;
    HAS_FIELDS;
};

class ExhibitionDataManager final : public TDataSingleton<ExhibitionDataManager>, public IReLoad {
public:
    static constexpr const char* pathActor =
        "Assets/EditorResources/configs/Exhibition/exhibitionconfig.asset";
    // Null if there is none.
    const ExhibitionActorData* GetActorData(int id) const { return Find(actors_, id); }
    const ExhibitionSceneData* GetSceneData(int id) const { return Find(scenes_, id); }
    bool HasActor(int id) const { return GetActorData(id) && GetActorData(id)->m_Open; }   // may be shown
    bool HasScene(int id) const { return GetSceneData(id); }
    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    template <class Row> static const Row* Find(const std::map<int, Row>& rows, int id) {
        const auto found = rows.find(id);
        return found == rows.end() ? nullptr : &found->second;
    }

    std::map<int, ExhibitionActorData> actors_;
    std::map<int, ExhibitionSceneData> scenes_;
};
