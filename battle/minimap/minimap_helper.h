#pragma once
#include "battle/events/battle_args.h"
#include "core/app/universe_parts.h"
#include "core/ui/effects/ui_effect_define.h"
#include "core/ui/effects/ui_fx_image.h"

class DynamicCharacter;

enum class EMinimapStatus { Normal, Max };
enum class LargeMapOperation { OP_WARN, OP_PATHFIND };   // points there for the others, or walks there

// How large the minimap is, and what a tap on the large one does.
class BattleMinimapDataMgr : public TDataSingleton<BattleMinimapDataMgr> {
public:
    static constexpr float normal = 1, enlarged = 2,
                           travelling = 3.3f;   // the last while he chooses where to travel
    TSimpleNotifierEnum<LargeMapOperation> MapOp;
    TSimpleNotifier<float> TN_EnlargeScale{normal};
    bool QuickMove = false;   // he may travel anywhere, not only to towers and wards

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

// What the others are told of a place; also of a tower that is hit or falls.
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
    const char* notice;   // a text's key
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
    float delayRemove = -1;         // seconds; else as long as the effect is: rings never end
    Ref<GameUI::UIFxImage> image;   // who shows it puts it here
};

// Where the world's places are on the minimap, which is turned like the camera: the player's own side is
// below.
struct MinimapHelper {
    static inline Rect Area;   // of the minimap on the screen, in pixels
    static Vector2 WorldToScreen(const Vector3& place);
    static Vector3 ScreenToWorld(const Vector2& point);
    static bool InRect(const Vector2& point);   // on the map
    static float GetMapProportion();            // pixels to a metre
    static bool Turned();                       // half round
    static float Extent();                      // metres that are seen, along both axes
    static Vector2 Part();     // of it that the map fills: one that is longer than wide leaves some free
    static Vector2 Hidden();   // metres at each edge of the map that aren't

    static Ref<GameUI::UIFxImage> PlayMinimapEffect(int sender, int effect, const Vector3& place,
                                                    float seconds);
    static void AddSignal(int sender, MinimapMessageType type, const Vector3& place, float seconds) {
        PlayMinimapEffect(sender, GetSignal(type).effect, place, seconds);
    }
    // Writes a signal into the battle's chat.
    static void AddBattleNotice(int sender, int target, MinimapMessageType type);
    // Whom a signal near that place means: a hero who is seen, else a boss, else a post; null: nobody.
    static DynamicCharacter* GetNearestHero(const Vector3& place);
};

void RegisterBattleMinimap();
