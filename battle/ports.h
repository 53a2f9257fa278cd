#pragma once
#include "base/callback.h"
#include "base/vector.h"
#include "core/app/port.h"
#include "core/app/scene_type.h"
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/actors/charactor_define.h"
#include "native/battle/battle_map.h"
#include <map>
#include <optional>
#include <string>
#include <vector>

class DynamicCharactor;

// What the battle's parts ask of those that aren't built yet; see core/app/port.h.
namespace Ports {
// TODO(view)
enum VisibleCause {   // bits
    NORMAL = 0,
    IN_FOG = 1,
    IN_GRASS = 2,
    HERMIT = 4,
    ANTI_HERMIT = 8,
    DISAPPEAR = 16,
    NO_OBJ = 32,
    IN_WARTER = 64
};
// Who is seen by the player's side; until it is there, everybody.
PORT(FOWData, IsVisible, bool(int actorID, int& cause));
PORT(FOWData, IsVisiblePoint, bool(float x, float z));
PORT(FOWData, SetCamp, void(int camp, bool referee));
PORT(FOWDrawer, SetGrey, void(bool));   // what isn't seen, while the player is dead
// Whether the camera sees that place; a factor above 1 looks further.
PORT(BattleCameraHelper, IsInViewport, bool(const Vector3& position, float factor));
PORT(BattleCameraHelper, LightDirection, Vector3());
PORT(BattleCameraHelper, TransTarget, int());   // the actor that it follows, by id; 0: none
// Ripples around those who stand in water.
PORT(WaterManager, SetRipples, void(DynamicCharactor& actor, bool on));
PORT(WaterManager, Reflects, bool());
// Grass bends under heroes.
PORT(FoliageManager, SetPlayer, void(DynamicCharactor& hero, bool on));

// TODO(keys)
PORT(GamePadMgr, IsGamePadMode, bool());   // a gamepad plays, and doesn't move a cursor
PORT(GamePadMgr, SetCursorMode, void(bool cursor));

// TODO(diagnostics)
PORT(GMCommands, Send, void(const std::string& command, const std::string& argument));   // to the battle server

// TODO(minimap)
namespace MinimapHelper {
enum MinimapMessageType { Message_Tower_Attack = 14, Message_Tower_Destroy = 15 };
}
PORT(MinimapHelper, AddSignal, void(int actorID, MinimapMessageType type, const Vector3& position, int time));
// An effect for whoever has that id; it goes after some seconds, or by itself. None: there is no minimap.
PORT(MinimapHelper, PlayMinimapEffect,
     Ref<GameUI::UIFxImage>(int sender, int effect, const Vector3& position, int delayRemove));
// What is said of such a signal, with which icon and which voice.
PORT(MinimapHelper, GetNoticeString, std::string(int kind, int target));
PORT(MinimapHelper, GetNoticeIcoType, int(int kind));
PORT(MinimapHelper, GetVoice, std::string(int kind));
PORT(MinimapHelper, AddBattleNotice,
     void(int sender, int target, const std::string& text, int icon, const std::string& voice));
PORT(MinimapHelper, ResetRotation, void());
// The aim of a skill that reaches far, for this frame: in the world, its lengths in metres; red once it is about
// to be cancelled.
PORT(MinimapSkillIndicatorCircle, CaculRect,
     void(const Vector3& caster, float range, const Vector3& position, float radius, bool red));
PORT(MinimapSkillIndicatorRect, CaculRect,
     void(const Vector3& caster, const Vector3& direction, float width, bool red));
PORT(MinimapDrawer, OnPathDrawEnd, void());
PORT(MinimapDrawer, Start, void(SceneType));
PORT(MinimapDrawer, PathDrawing, Callback<void(const BattleMap::Where&, BattleMap::Events::PathStep)>());
PORT(MapMarkDataMgr, IconType, std::optional<int>(int group));   // of the small map, for a group of creatures

// TODO(bars)
PORT(HUDDrawer, Start, void(SceneType));
PORT(HUDDrawer, SetVisible, void(bool));

// TODO(team)
struct BattleTalkItem {
    std::string ContentStr, Voice;
    int mType = 0;   // 0: of defence
};
PORT(BattleTalkDataMgr, getItemData, std::optional<BattleTalkItem>(int phrase));

// TODO(battleshop)
PORT(BattlePlayerBagManager, HasPropType, bool(int actorID, int itemType));
PORT(BattlePlayerBagManager, CountOf, std::optional<int>(int actorID, int itemType));   // none: he has none such

// TODO(watching)
PORT(Timeline, Time, std::int64_t());   // of the battle that is shown, in milliseconds
}   // namespace Ports
