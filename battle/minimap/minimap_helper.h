#pragma once
#include "base/notifier.h"
#include "battle/events/battle_args.h"
#include "core/app/universe_parts.h"
#include "core/ui/effects/ui_effect_define.h"
#include "core/ui/effects/ui_fx_image.h"

class DynamicCharacter;

enum class EMinimapStatus { Normal, Max };
enum class LargeMapOperation { OP_WARN, OP_PATHFIND };   // signals the place to the team, or walks there

// The size of the minimap, and what a tap on the large one does.
class BattleMinimapDataMgr : public TDataSingleton<BattleMinimapDataMgr> {
public:
    // `travelling`: while the player chooses where to travel.
    static constexpr float normal = 1, enlarged = 2, travelling = 3.3f;
    TSimpleNotifierEnum<LargeMapOperation> MapOp;
    TSimpleNotifier<float> TN_EnlargeScale{normal};
    bool QuickMove = false;   // the player may travel anywhere, not only to towers and wards

    float EnlargeScale() const { return TN_EnlargeScale.Value(); }
    void SetEnlargeScale(float scale) { TN_EnlargeScale.SetValue(scale); }
    bool IsEnlargeMinimap() const { return EnlargeScale() > normal; }

    EMinimapStatus MapStatus() const {
        return IsEnlargeMinimap() ? EMinimapStatus::Max : EMinimapStatus::Normal;
    }

    bool usingTalentDeliver() const { return EnlargeScale() == travelling; }

protected:
    void OnLoad() override { MapOp.SetValue(LargeMapOperation::OP_WARN); }
    void OnUnload() override;
};

// Signals about a place for the team; some report that a tower is attacked or destroyed.
enum class MinimapMessageType {
    Message_None,
    Message_Attack,
    Message_Defence,
    Message_Warn,
    Message_AttackBigBoss,
    Message_AttackSmallBoss,
    Message_AttackTower,
    Message_AttackTamp,
    Message_AttackBase,
    Message_AttackHero,
    Message_DefenceTower,
    Message_DefenceTamp,
    Message_DefenceBase,
    Message_DefenceHero,
    Message_Tower_Attack,
    Message_Tower_Destroy,
    Message_BackCity,
    Message_MassTeam
};

struct MinimapSignal {
    int effect;
    const char* notice;   // text key
    TalkInfoArgs::IcoType icon;
    const char* voice;
};

const MinimapSignal& GetSignal(MinimapMessageType type);

struct MinimapFingerArgs {   // BATTLE_MINIMAP_FINGERDOWN, _FINGERUP, _FINGERDRAG, _FINGERTAP
    Vector2 Position;        // pixels
    int Finger = 0;
};

struct MinimapPlayEffectArgs {   // Battle_Minimap_PlayEffect
    int senderID = 0, effectId = 0;
    Vector3 WorldPos;
    float delayRemove = -1;                 // seconds; negative: until the effect ends (rings never do)
    mutable Ref<GameUI::UIFxImage> image;   // the answer of the panel that shows it
};

// Converts between positions in the world and on the minimap. The minimap is turned like the camera: the
// player's own side is at the bottom.
struct MinimapHelper {
    static inline Rect Area;   // area of the minimap on the screen, in pixels
    static Vector2 WorldToScreen(const Vector3& place);
    static Vector3 ScreenToWorld(const Vector2& point);
    static bool InRect(const Vector2& point);   // true if inside the map
    static float GetMapProportion();            // pixels per meter
    static bool IsRotated();                    // by 180 degrees
    static float Extent();                      // visible length in meters, along both axes
    static Vector2 FilledPart();                // part of the area that the map fills, if it isn't square
    static Vector2 HiddenMargin();              // meters cut off at each edge of the map

    static Ref<GameUI::UIFxImage> PlayMinimapEffect(int sender, int effect, const Vector3& place,
                                                    float seconds);

    static void AddSignal(int sender, MinimapMessageType type, const Vector3& place, float seconds) {
        PlayMinimapEffect(sender, GetSignal(type).effect, place, seconds);
    }

    // Adds a signal to the battle's chat.
    static void AddBattleNotice(int sender, int target, MinimapMessageType type);
    // The actor that a signal near this place refers to: a visible hero, otherwise a boss, otherwise a
    // building; null if there is none.
    static DynamicCharacter* GetNearestHero(const Vector3& place);
};
