#pragma once
#include "engine/render/renderer.h"

class DynamicFoliage;
class HeroRTSMoveController;

// Moves the plants of a battle's map in the wind, and when heroes walk through them. A component of the map's
// scene.
class FoliageManager : public Component {
public:
    HAS_FIELDS;
    static FoliageManager* Instance();   // null if the map has no plants
    float TouchRange = 1;                // reach of a hero
    float WindStrength = 1, WindFrequency = 0.25f, WaveSize = 10, LeafTurbulenceFoliageShader = 4;

    void AddPlayer(HeroRTSMoveController& player);
    void RemovePlayer(HeroRTSMoveController& player);
    void RegisterFoliage(DynamicFoliage& grass);

    void WhenCreated() override { instance_ = this; }
    void WhenStarted() override;
    void EveryFrameLate() override;

private:
    // A square of the ground. When it is full, its plants move to its four quarters.
    struct QuadTreeNode {
        static constexpr std::size_t MaxLeafObj = 12;
        Vector2 Min, Max;
        std::vector<Weak<DynamicFoliage>> lstNode;
        int childNodes = -1;   // index of the first of four; -1: none
    };

    bool AddObject(std::size_t node, DynamicFoliage& plant);
    void DetectTouch(std::size_t node, HeroRTSMoveController& player, const Vector2& at);
    void OnSetDynamicFoliage(bool isOn);
    void UpdateWind();

    static inline Weak<FoliageManager> instance_;
    std::vector<QuadTreeNode> nodes_{{{-50, -50}, {250, 250}, {}, -1}};
    std::vector<Weak<HeroRTSMoveController>> players_;
    Vector4 wind_;
    float windFrequency_ = 0.25f, windTime_ = 0;
};

// A clump of weeds. It bends away from heroes who walk through it, and swings back.
class DynamicFoliage : public Component {
public:
    float Radius = 1.8f;
    Ref<Material> movingMat, stillMat;   // shared by all plants
    Vector3 Position;
    bool touched() const { return touched_; }

    void Touched(HeroRTSMoveController& player);
    void EnableMaterial(bool moves);
    void WhenStarted() override;
    void EveryFrame() override;

private:
    struct TouchInfo {
        Weak<HeroRTSMoveController> touchPlayer;   // null if the hero has left
        Vector3 axis, PlayerDir;
        float touchBending = 0, targetTouchBending = 0, touchTimer = 0, easingControl = 0, initTouchForce = 0,
              PlayerSpeed = 0;
        void Init(HeroRTSMoveController& player, const Vector3& position);
        bool Update(const DynamicFoliage& plant);   // returns false once the plant is at rest
        Vector3 Angles() const;

        void Reset() {
            touchPlayer = {};
            targetTouchBending = 0;
        }
    };

    static constexpr float stiffness = 10, disturbance = 0.3f, duration = 5;
    Material& OwnMaterial();
    void SetSeeThrough(bool see);   // makes it transparent, so that heroes inside stay visible
    void ResetTouchbending();

    Weak<MeshRenderer> renderComp_;
    TouchInfo player0_, player1_;
    float touchRangeSqr_ = 9, lerpTime_ = 0;
    bool touched_ = false, doubletouched_ = false, isSeeThrough_ = false;
};
