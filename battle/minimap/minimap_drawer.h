#pragma once
#include "battle/hud/hud_mesh.h"
#include "core/mono_singleton.h"
#include "native/battle/battle_map.h"

class DynamicCharacter;
enum class SceneType : std::int32_t;

// Draws the minimap. A component of the battle's scene, in front of the HUD camera. Everything is redrawn
// every frame, in the order of DrawMarks, within MinimapHelper::Area. The sizes and pictures of the marks are
// in assets/CustomUI/ui_3.json, in the order of MinimapHudElemType.
class MinimapDrawer : public Component {
public:
    HAS_FIELDS;
    // Null if there is no battle.
    static MinimapDrawer* Instance() { return instance_ ? instance_.get() : nullptr; }

    Ref<Font> font;
    void Start(SceneType scene);   // called when the battle has started and all actors exist
    void Show(bool show) { Owner().SetActive(show); }
    void OpenAllVisible(bool open);   // hides the fog
    void ShowCameraBox(bool show) { showsView_ = show; }

    // The hero's path to the position that the player has chosen.
    void OnPathDraw(const BattleMap::Position& place, BattleMap::Events::PathStep step);
    void OnPathDrawEnd();
    // The target area of a skill that is being aimed; call between BeginDraw and EndDraw.
    void DrawSkillCircle(const Vector3& caster, float range, const Vector3& place, float radius, bool red);
    void DrawSkillRect(const Vector3& caster, const Vector3& direction, float range, float width, bool red);

    void BeginDraw();
    void EndDraw();
    void WhenStarted() override;

private:
    void DrawGround();
    void DrawPath();
    void DrawView();
    void DrawMarks();
    void DrawSkillActor(const DynamicCharacter& actor);
    void DrawTravelTargets();
    void DrawTower(const DynamicCharacter& tower, HudMesh& mesh);
    void DrawHero(const DynamicCharacter& hero);
    void PackHeads();
    bool IsPacked(int role);   // false: will be packed before the next frame
    const Ref<Sprite>& Head(int role);

    static inline Weak<MinimapDrawer> instance_;
    Ref<HudMesh> ground_, marks_, skills_, heroes_, texts_;   // each covers those before it
    Ref<Sprite> picture_;
    std::vector<Vector3> path_;           // the corners that the hero hasn't passed yet
    float squaredDistanceToCorner_ = 0;   // to the next corner of path_
    std::set<int> portraitRoles_{0};      // 0: the default portrait
    bool allPacked_ = true;
    std::unordered_map<int, Ref<Sprite>> heads_;   // by role
    std::set<int> travelTargets_;
    bool showsView_ = false;   // draws the camera's view, while the player looks away from the hero
};
