#pragma once
#include "base/callback.h"
#include "base/vector.h"
#include "core/app/ports.h"
#include "core/app/scene_type.h"
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/actors/character_define.h"
#include "lobby/actors/skill_define.h"
#include "native/battle/battle_map.h"
#include <map>
#include <optional>
#include <string>
#include <vector>

class BaseUniverse;
class DynamicCharacter;

// Calls from the battle's folders to later ones that they can't include; see core/app/port.h.
namespace Ports {
// Plays a common effect on an actor until PendingStop ends it; particles already in the air still fade out.
PORT(FXActorDirector, PlayCommonEffect, Ref<Object>(int effect, DynamicCharacter& actor));
PORT(FXActorDirector, PendingStop, void(const Ref<Object>& effect));
// Plays an effect as a child of a scene object, at a position relative to it.
PORT(FXActorDirector, PlayUnder, Ref<Object>(int effect, SceneObject& parent, const Vector3& place));

// Plays or stops a UI effect on that skill's button.
PORT(SkillButtonManager, PlayUIEffect, void(BaseUniverse& battle, SkillType type, int effect, bool play));

// Calls to the minimap.
namespace MinimapHelper {
enum MinimapMessageType { Message_Tower_Attack = 14, Message_Tower_Destroy = 15 };
}
PORT(MinimapHelper, AddSignal, void(int actorID, MinimapMessageType type, const Vector3& position, int time));
// Plays an effect on the minimap, for the actor `sender`. It is removed after some seconds, or when it ends.
// Null if there is no minimap.
PORT(MinimapHelper, PlayMinimapEffect,
     Ref<GameUI::UIFxImage>(int sender, int effect, const Vector3& position, int delayRemove));
PORT(BattleMinimapDataMgr, IsEnlargeMinimap, bool());
PORT(MinimapDrawer, OnPathDrawEnd, void());
PORT(MinimapDrawer, OpenAllVisible, void(bool));
PORT(MinimapDrawer, ShowCameraBox, void(bool));   // the frame around the camera's view
// Shows the aim of a long-range skill for this frame, in world space and meters; red if the skill is about to
// be canceled.
PORT(MinimapSkillIndicatorCircle, CalcRect,
     void(const Vector3& caster, float range, const Vector3& position, float radius, bool red));
PORT(MinimapSkillIndicatorRect, CalcRect,
     void(const Vector3& caster, const Vector3& direction, float range, float width, bool red));

PORT(Timeline, Time, std::int64_t());   // position in a watched battle, in milliseconds
}   // namespace Ports
