/*
 * Behavior tree tasks that change how the actors of a cast look. For the tasks based on
 * SkillActorAction, EachTarget handles one actor at a time: it either calls the actor or a helper
 * directly, or fills an args struct and raises an event on the actor for its listeners. The two
 * layer tasks find their actor themselves instead. Two names differ only in case: context is the
 * cast with its position and targets, while Context leads to the core and its resources.
 * RegisterActorTasks makes the tasks known to the trees.
 */
#include "battle/actors/character_helper.h"
#include "battle/actors/character_skin_helper.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/range_ring.h"
#include "battle/behavior/behavior_module.h"
#include "battle/behavior/events.h"
#include "battle/behavior/skill_node.h"
#include "battle/control/events.h"
#include "core/app/universe.h"
#include "core/behavior/tree_tasks.h"
#include "engine/layers.h"
#include "engine/particles/particle_system.h"

namespace Event = LevelEventDefine;

// Tasks that change how actors look and move. They only show what the server has decided.
namespace {
// Sends one animator parameter. The configured value comes first, then an attribute may replace
// it, then the distance, so the distance wins for paramFloat if both are set.
struct ActorAnimation : SkillActorAction {
    AnimatorStateAction action = AnimatorStateAction::SetBool;
    std::string paramName;
    bool paramBool = false, FromDistance = false;   // FromDistance: use the distance to the first target
    float paramFloat = 0;
    int paramInt = 0;
    EACTORDATA FromAtorData = EACTORDATA(-1);   // if set: attribute of the actor that replaces the value
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        ActorStateAnimatorArgs args{action, paramName, paramBool, paramInt, paramFloat};
        // -1 means no attribute. Otherwise the attribute plus 50 replaces the number that the
        // action uses: 120 is sent as 170. With an action other than SetInteger or SetFloat the
        // attribute changes nothing.
        if (FromAtorData != -1) {
            const int value = actor.Value(FromAtorData) + 50;
            if (action == AnimatorStateAction::SetInteger) args.paramInteger = value;
            if (action == AnimatorStateAction::SetFloat) args.paramFloat = float(value);
        }
        // The distance includes the difference in height. If the first target can't be found,
        // paramFloat keeps its value from above.
        if (const auto* const target = FromDistance ? Find(context->FirstTarget()) : nullptr)
            args.paramFloat = (target->Position() - actor.Position()).Length();
        actor.RaiseEvent(Event::ELE_ACTOR_SKILL_MOTION_INFO, args);
    }
};

struct ActorAnimationTrigger : SkillActorAction {
    SkillType skill = SK_SKILL_1;
    int section = 0, index = 0;
    SkillStage stage = SK_CP;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        actor.RaiseEvent(Event::ELE_ACTOR_SKILL_MOTION,
                         ActorSkillAnimationArgs{skill, section, index, stage, context->skill_0_random});
    }
};

struct CheckMoveDIR : SkillActorAction {   // where the cast comes from, relative to the model
    AnimatorStateAction action = AnimatorStateAction::SetInteger;
    std::string paramName;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        // The direction is sent in paramInteger whatever action is configured; the bool and float
        // parameters keep their defaults.
        actor.RaiseEvent(Event::ELE_ACTOR_SKILL_MOTION_INFO,
                         ActorStateAnimatorArgs{.action = action,
                                                .paramName = paramName,
                                                .paramInteger = int(DirectionTo(actor, context->pos))});
    }
};

// play is the pause flag here: true pauses the motion, false lets it go on.
struct PauseAnimation : SkillActorAction {
    bool play = true;
    HAS_FIELDS;
    void EachTarget(DynamicCharacter& actor) override { actor.IsMotionPause.SetValue(play); }
};

struct ActorChangeModelByID : SkillActorAction {   // transforms the actor, and back
    int id = 0;
    bool play = true;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        if (play)
            CharacterSkinHelper::ChangeModel(actor, id);
        else
            CharacterSkinHelper::ResetModel(actor);
    }
};

struct ActorShow : SkillActorAction {
    bool show = true;
    HAS_FIELDS;
    void EachTarget(DynamicCharacter& actor) override { OnActorModelVisible(actor, show); }
};

// Changes only the listed bits of the mask: with 5 in it, clearing 4 leaves 1. A bit is not a
// counter, so if two tasks have set the same flag, the first one to clear it clears it for both.
struct ActorDisappear : SkillActorAction {
    bool disappear = true;
    std::vector<std::uint32_t> type;   // EDISAPPEARTYPE flags
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        for (const std::uint32_t flag : type) {
            // Read again in each pass, because the previous pass has changed it; with a value read
            // before the loop, only the last flag would take effect.
            const std::uint32_t flags = actor.Disappear.Value();
            actor.Disappear.SetValue(disappear ? flags | flag : flags & ~flag);
        }
    }
};

struct ActorDelete : SkillActorAction {
    void EachTarget(DynamicCharacter& actor) override { director->RemoveDynamicCharacter(actor); }
};

struct SetActorScale : SkillActorAction {
    Vector3 scale{1, 1, 1};   // x is used for all axes
    HAS_FIELDS;
    void EachTarget(DynamicCharacter& actor) override { actor.SetScale(scale.x); }
};

// Turns the actor to the rotation stored with the cast's skill action. Without a skill action the
// facing stays as it is.
struct SetActorRotation : SkillActorAction {
    void EachTarget(DynamicCharacter& actor) override {
        if (context->skillAction)
            actor.RaiseEvent(Event::ELE_ACTOR_SET_FACE,
                             RTSMoveArgs{.face = context->skillAction->TargetInfo.rotation});
    }
};

// Used by both layer tasks. A negative result of the name lookup becomes layer 0, and an actor
// without a body is skipped.
void SetLayer(const DynamicCharacter& actor, const std::string& layerName) {
    if (SceneObject* const body = actor.graphic()) body->SetLayer(std::max(LayerByName(layerName), 0));
}

// Works as a condition that fails only if layerName is empty. A missing actor still counts as
// success.
struct SetActorLayer : SkillNode {
    std::string layerName;
    HAS_FIELDS;

    bool Holds() override {
        if (layerName.empty()) return false;
        if (const DynamicCharacter* const actor = Actor()) SetLayer(*actor, layerName);
        return true;
    }
};

struct SetActorLayerCommon : BaseNode {   // for the actor with that role
    int roleId = 0;
    std::string layerName;
    bool disableAcotr = false;
    HAS_FIELDS;

    // Finds the actor by its role, so it needs no cast, and does nothing if there is no such
    // actor. disableAcotr can only switch the actor off; false doesn't enable it again.
    void Do() override {
        DynamicCharacter* const actor =
            Context->core->Context()->FindTool<DynamicCharacterDirector>()->FindRole(roleId);
        if (!actor) return;
        SetLayer(*actor, layerName);
        if (disableAcotr) actor->SetEnable(false);
    }
};

// Shows a range as a ring on the ground.
struct ActorShowRange : SkillActorAction {
    bool isShowRange = false;
    float fRange = 0;
    Color color;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        // Closing needs neither range nor color, so a task that ends the display can leave both
        // unset.
        if (!isShowRange) return RangeRing::Close(actor);
        SceneObject* const ring = RangeRing::Show(actor, fRange, *Context->core);
        if (!ring) return;
        if (SpriteRenderer* const shown = ring->GetBelow<SpriteRenderer>()) {
            shown->color = color;
            shown->WhenAnimated();
        }
    }
};

struct SetActorRimLight : SkillActorAction {
    bool play = true;
    Color RimColor;
    float RimWidth = 0, RimIntensity = 0;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        actor.SetRimLight(play, RimColor, RimWidth, RimIntensity);
    }
};

struct SetActorFlowLight : SkillActorAction {
    bool play = true, complex = false;
    float flowAlpha = 0, flowSpeed = 0;
    std::string flowTex;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        ActorFlowLightArgs args;
        args.flowLight = play;
        args.flowAlpha = flowAlpha;
        args.flowSpeed = flowSpeed;
        // Without a name nothing is loaded and args.flowTex keeps its default. The load doesn't
        // depend on play.
        if (!flowTex.empty()) args.flowTex = Context->core->Resource().GetRes<Texture>(flowTex);
        args.complex = complex;
        actor.RaiseEvent(Event::ELE_ACTOR_FLOWLIGHT, args);
    }
};

struct SetActorHaste : SkillActorAction {   // leaves afterimages
    bool play = true;
    float illuInterval = 0, illuLife = 0, illuAlpha = 0, illuAlphaRatio = 0, illuSpeed = 0, illuOffset = 0;
    Color illuColor{0, 0, 0, 0};
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        // The inner braces fill the first part of ActorHasteArgs by position. The six floats must
        // keep this order, as swapped ones would still compile.
        actor.RaiseEvent(
            Event::ELE_ACTOR_HASTE,
            ActorHasteArgs{
                {illuInterval, illuLife, illuAlpha, illuAlphaRatio, illuSpeed, illuOffset, illuColor}, play});
    }
};

struct SetActorIce : SkillActorAction {
    bool play = true;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        ActorIceArgs args{play};
        args.frozenMaterial =
            Context->core->Resource().GetRes<Material>("Assets/RawResources/3DModel/Material/IcedMat.mat");
        actor.RaiseEvent(Event::ELE_ACTOR_ICE, args);
    }
};

// Matches the actor's current invisibility: half transparent for allies, visible for enemies only if
// detected.
struct SetActorTransparent : SkillActorAction {
    void EachTarget(DynamicCharacter& actor) override {
        const bool hidden = actor.State.Is(STATE_INVISIBLE);
        // A hidden enemy that is probed is visible at alpha 0.5; one that isn't probed is not
        // visible at all. For allies Visiable isn't touched. As the result comes from the current
        // state, the same task serves the start and the end of invisibility, but it has to run
        // after the state has changed.
        if (!actor.IsAlly()) actor.Visiable.SetValue(!hidden || actor.State.Is(STATE_PROBED));
        actor.RaiseEvent(Event::ELE_ACTOR_ALPHA, ActorAlphaArgs{hidden ? 0.5f : 1});
    }
};

// ---- Riders and their mounts

struct ActorUnMount : SkillActorAction {
    bool RiderToVehicle = false;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        actor.RaiseEvent(Event::ELE_RIDE_SYSTEM_UNMOUNT, RiderArgs{RiderToVehicle});
    }
};

struct SpawnVehicleAndMount : SkillActorAction {
    void EachTarget(DynamicCharacter& actor) override { actor.RaiseEvent(Event::ELE_RIDE_SYSTEM_MOUNT); }
};

// With its default values this task breaks the link, as LinkActive starts as false.
struct RiderVehicleLink : SkillActorAction {
    bool LinkActive = false;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        actor.RaiseEvent(LinkActive ? Event::ELE_RIDE_SYSTEM_LINK : Event::ELE_RIDE_SYSTEM_DELINK);
    }
};

struct SetVehiclePostion : SkillActorAction {
    void EachTarget(DynamicCharacter& actor) override {
        // Both values belong to the cast and not to the actor, so several targets would get the
        // same place.
        actor.RaiseEvent(Event::ELE_RIDE_SYSTEM_VEHICLE_POS, VehiclePosArg{context->pos, context->rotation});
    }
};

// Each list belongs to the HAS_FIELDS in its struct, and a new member has to be added to both.
// FIELDS_ON also names the base, which the lists of the two layer tasks don't. Tasks without
// members of their own have no list.
FIELDS_ON(ActorAnimation, SkillActorAction, FIELD(action), FIELD(paramName), FIELD(paramBool),
          FIELD(paramFloat), FIELD(paramInt), FIELD(FromAtorData), FIELD(FromDistance))
FIELDS_ON(ActorAnimationTrigger, SkillActorAction, FIELD(skill), FIELD(section), FIELD(index), FIELD(stage))
FIELDS_ON(CheckMoveDIR, SkillActorAction, FIELD(action), FIELD(paramName))
FIELDS_ON(PauseAnimation, SkillActorAction, FIELD(play))
FIELDS_ON(ActorChangeModelByID, SkillActorAction, FIELD(id), FIELD(play))
FIELDS_ON(ActorShow, SkillActorAction, FIELD(show))
FIELDS_ON(ActorDisappear, SkillActorAction, FIELD(disappear), FIELD(type))
FIELDS_ON(SetActorScale, SkillActorAction, FIELD(scale))
FIELDS(SetActorLayer, FIELD(layerName))
FIELDS(SetActorLayerCommon, FIELD(roleId), FIELD(layerName), FIELD(disableAcotr))
FIELDS_ON(ActorShowRange, SkillActorAction, FIELD(isShowRange), FIELD(fRange), FIELD(color))
FIELDS_ON(SetActorRimLight, SkillActorAction, FIELD(RimColor), FIELD(RimWidth), FIELD(RimIntensity),
          FIELD(play))
FIELDS_ON(SetActorFlowLight, SkillActorAction, FIELD(flowAlpha), FIELD(flowSpeed), FIELD(flowTex),
          FIELD(play), FIELD(complex))
FIELDS_ON(SetActorHaste, SkillActorAction, FIELD(illuInterval), FIELD(illuLife), FIELD(illuAlpha),
          FIELD(illuAlphaRatio), FIELD(illuSpeed), FIELD(illuOffset), FIELD(illuColor), FIELD(play))
FIELDS_ON(SetActorIce, SkillActorAction, FIELD(play))
FIELDS_ON(ActorUnMount, SkillActorAction, FIELD(RiderToVehicle))
FIELDS_ON(RiderVehicleLink, SkillActorAction, FIELD(LinkActive))
}   // namespace

// A new task has to be added here, because the structs are local to this translation unit and
// can't be named anywhere else.
void RegisterActorTasks() {
    TreeTasks::Add<ActorAnimation, ActorAnimationTrigger, CheckMoveDIR, PauseAnimation, ActorChangeModelByID,
                   ActorShow, ActorDisappear, ActorDelete, ActorShowRange>();
    TreeTasks::Add<SetActorScale, SetActorRotation, SetActorLayer, SetActorLayerCommon, SetActorRimLight,
                   SetActorFlowLight, SetActorHaste, SetActorIce, SetActorTransparent>();
    TreeTasks::Add<ActorUnMount, SpawnVehicleAndMount, RiderVehicleLink, SetVehiclePostion>();
}
