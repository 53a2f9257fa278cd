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

// What the battle's parts ask of those after them; see core/app/port.h.
namespace Ports {
// Effects, for those who come before them.
// A common one on an actor, again and again until it ends: then what is in the air is still to be seen.
PORT(FXActorDirector, PlayCommonEffect, Ref<Object>(int effect, DynamicCharacter& actor));
PORT(FXActorDirector, PendingStop, void(const Ref<Object>& effect));
// Plays an effect below an object of the scene, at that place of it.
PORT(FXActorDirector, PlayUnder, Ref<Object>(int effect, SceneObject& parent, const Vector3& place));

// An effect of a screen on the button of that skill.
PORT(SkillButtonManager, PlayUIEffect, void(BaseUniverse& battle, SkillType type, int effect, bool play));

// The minimap's, for those before it.
namespace MinimapHelper {
enum MinimapMessageType { Message_Tower_Attack = 14, Message_Tower_Destroy = 15 };
}
PORT(MinimapHelper, AddSignal, void(int actorID, MinimapMessageType type, const Vector3& position, int time));
// An effect for whoever has that id; it goes after some seconds, or by itself. None: there is no minimap.
PORT(MinimapHelper, PlayMinimapEffect,
     Ref<GameUI::UIFxImage>(int sender, int effect, const Vector3& position, int delayRemove));
PORT(MinimapDrawer, OnPathDrawEnd, void());
PORT(MinimapDrawer, OpenAllVisible, void(bool));
PORT(MinimapDrawer, ShowCameraBox, void(bool));   // around what the camera sees
// The aim of a skill that reaches far, for this frame: in the world, its lengths in metres; red once it is
// about to be cancelled.
PORT(MinimapSkillIndicatorCircle, CalcRect,
     void(const Vector3& caster, float range, const Vector3& position, float radius, bool red));
PORT(MinimapSkillIndicatorRect, CalcRect,
     void(const Vector3& caster, const Vector3& direction, float range, float width, bool red));

PORT(Timeline, Time, std::int64_t());   // of a watched battle, in milliseconds
}   // namespace Ports
