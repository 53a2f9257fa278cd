#pragma once
#include "battle/hud/hud_mesh.h"
#include "core/mono_singleton.h"
#include "native/battle/battle_map.h"

class DynamicCharacter;
enum class SceneType : std::int32_t;

// Draws the minimap: a component of the battle's scene, before the HUD's camera. Everything on it is drawn
// anew in each frame, in the order of DrawMarks, within MinimapHelper::Area.
class MinimapDrawer : public Component {
public:
    HAS_FIELDS;
    // Null: no battle is there.
    static MinimapDrawer* Instance() { return instance_ ? instance_.get() : nullptr; }

    Ref<Font> font;
    void Start(SceneType scene);   // the battle has begun: everybody is there
    void Show(bool show) { Owner().SetActive(show); }
    void OpenAllVisible(bool open);   // without fog
    void ShowCameraBox(bool show) { showsView_ = show; }

    // The way to a place where the player has sent his hero.
    void OnPathDraw(const BattleMap::Where& place, BattleMap::Events::PathStep step);
    void OnPathDrawEnd();
    // What a skill that is being aimed will hit; between BeginDraw and EndDraw.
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
    void DrawTower(const DynamicCharacter& tower, HudMesh& on);
    void DrawHero(const DynamicCharacter& hero);
    void PackHeads();
    bool IsPacked(int role);   // false: before the next frame
    const Ref<Sprite>& Head(int role);

    static inline Weak<MinimapDrawer> instance_;
    Ref<HudMesh> ground_, marks_, skills_, heroes_, texts_;   // each covers those before it
    Ref<Sprite> picture_;
    std::vector<Vector3> path_;   // from where the hero is now
    float pathLeft_ = 0;          // to its next corner, squared
    std::set<int> roles_{0};      // whose heads are drawn; 0: of those who have none
    bool allPacked_ = true;
    std::unordered_map<int, Ref<Sprite>> heads_;   // by role
    std::set<int> travelTargets_;
    bool showsView_ = false;   // the player looks elsewhere than at his hero
};
