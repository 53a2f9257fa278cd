/*
 * Runs the effect, sound and shot tasks of battle trees. A task reads the cast or state that its
 * tree is played for and acts on the targets, at the aimed position, on the camera or on a button.
 * An effect that lasts as long as a state is noted on the blackboard under the state's instance id
 * and the effect's id. The task that later stops, hides or changes it looks for the same pair, so
 * both tasks have to name the same effect id. Shots go to AIActorDirector and aren't noted.
 */
#include "battle/actors/models/role_model.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/behavior/ai_actor.h"
#include "battle/behavior/behavior_module.h"
#include "battle/behavior/skill_node.h"
#include "battle/buttons/skill_button_manager.h"
#include "battle/effects/events.h"
#include "battle/effects/fx_actor_director.h"
#include "battle/events/effect_args.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/fow_module.h"
#include "core/app/universe.h"
#include "core/behavior/tree_tasks.h"
#include "core/sound/wwise_controller.h"

namespace Event = LevelEventDefine;

// Tasks for the effects and sounds of casts and states.
namespace {
using Effect = Ref<FXActor>;

// The result is dereferenced at once, so these tasks need a scene that has an FXActorDirector.
FXActorDirector& Effects(const BaseNode& task) {
    return *task.Context->core->Context()->FindTool<FXActorDirector>();
}

// Stored on the state's blackboard, so that the tree at its end finds the effect.
struct BlackBoardInfoEffect : BlackBoardInfo {
    Effect FX;
    int SkillActionID = 0;
};

// Reads and writes the effects noted for one owner and effect id. A null board is allowed and
// stands for nothing to remember: Write does nothing, and Find and Take return null.
struct BlackBoardEffects {
    BlackBoard* board;
    // PlayActorEffect puts an actor's instance id here instead, as its effects belong to an actor
    // and not to a state.
    int owner;   // id of the state
    int effect;

    auto Mine() const {
        // Captures a copy of the key, so the predicate stays valid after a temporary
        // BlackBoardEffects is gone.
        return [*this](const BlackBoardInfoEffect& info) {
            return info.SkillActionID == owner && info.FX && info.FX->ID() == effect;
        };
    }

    void Write(const Effect& fx) const {
        // A null effect isn't noted, so callers can pass on the result of Play unchecked.
        if (!board || !fx) return;
        const auto info = make<BlackBoardInfoEffect>();
        info->FX = fx;
        info->SkillActionID = owner;
        board->Write(info);
    }

    Effect Find() const {
        const auto info = board ? board->Read<BlackBoardInfoEffect>(Mine()) : nullptr;
        return info ? info->FX : nullptr;
    }

    Effect Take() const {   // also removes all matching entries
        // Reading has to come before clearing, which removes the entry; the reference held here
        // keeps the effect alive for the caller to stop.
        const Effect found = Find();
        if (board) board->Clear<BlackBoardInfoEffect>(Mine());
        return found;
    }
};

// Plays an effect on each actor. For lasting states, the same task with play=false stops it.
struct EffectTask : SkillActorAction {
    bool play = true;
    int id = 0;
    HAS_FIELDS;

protected:
    void EachTarget(DynamicCharacter& actor) final {
        if (!id) return GameLogging::Error("{0} has no effect id", ClassName(typeid(*this)));
        // Without a state Notes() has no board, Take() returns null and Stop does nothing.
        if (!play) return Stop(Notes().Take());
        const Effect effect = Play(actor);
        // An effect that isn't persistent leaves no note, so a later play=false won't find it.
        // Subclasses decide in IsPersistent what counts; by default it is looping.
        if (effect && State() && IsPersistent(*effect)) Notes().Write(effect);
    }

    virtual Effect Play(DynamicCharacter& actor) = 0;

    virtual void Stop(const Effect& effect) {
        if (effect) Effects(*this).Stop(effect, true);
    }

    virtual bool IsPersistent(const FXActor& effect) const { return effect.IsLoop(); }

    BlackBoardEffects Notes() const {
        return {State() ? Context->blackBoard.get() : nullptr, State() ? State()->InstanceID : 0, id};
    }

    static Effect Limit(const Effect& effect, const FXActorLimitRangeArgs& limits) {
        const bool hasLimits =
            limits.maxRange != 0 || limits.changeModelKey || limits.minRange != 0 || limits.lifeTime != 0;
        FXActorLimitRangeArgs args = limits;
        // Raised when at least one limit is set. With limitRange and changeModelKey both 0, for
        // example, PlayEffect gets its effect back untouched.
        if (effect && hasLimits) effect->RaiseEvent(Event::ELE_FXACTOR_LIMIT_RANGE, args);
        return effect;
    }
};

struct PlayEffect : EffectTask {
    float limitRange = 0;
    int changeModelKey = 0;
    bool leaveActor = false;   // when stopped, the effect ends where it is, without following its actor
    HAS_FIELDS;

protected:
    virtual bool TargetsDriver() const { return false; }

    Effect Play(DynamicCharacter& actor) override {
        const Effect effect = Effects(*this).Play(id, &actor, context->actor, context->pos, TargetsDriver());
        // Looping effects keep the direction they were started with; one-shot effects of an aimed
        // skill are turned below.
        if (effect && !effect->IsLoop())
            if (const Ref<HeroSkillModel> skill = SkillAimedBy(actor)) {
                // The way runs from the actor to the aimed point: from (1, 0, 0) with an aim at
                // (4, 0, 0) it is (3, 0, 0).
                effect->Way = context->pos - actor.Position();
                effect->TurnTo(effect->Way);
                // A skill that shifts its hero keeps the effect attached, so that it moves along;
                // otherwise it is cut loose from the hero.
                if (!skill->Model().ShiftSkill) effect->Detach();
            }
        return Limit(effect, {.maxRange = limitRange, .changeModelKey = changeModelKey});
    }

    // Its shot flies where the hero aimed, also if they walk on in another direction. Null for other skills.
    Ref<HeroSkillModel> SkillAimedBy(const DynamicCharacter& actor) const {
        // The position belongs to the caster's aim, so other actors are left out, and a zero
        // position counts as no aim.
        if (context->stage != SK_CAST || actor.InstanceID() != context->actor || context->pos == Vector3())
            return nullptr;
        const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(actor, context->id);
        return skill && skill->Model().OperationType == ESOP_DIR ? skill : nullptr;
    }

    void Stop(const Effect& effect) override {
        // Detaching comes before the stop, so that the effect already ends free of its actor.
        if (effect && leaveActor) effect->Detach();
        EffectTask::Stop(effect);
    }
};

struct PlayEffectDriver : PlayEffect {   // on the mount, if the actor is riding
protected:
    bool TargetsDriver() const override { return true; }

    // Replaces the stop of PlayEffect altogether, so leaveActor makes no difference for this task.
    void Stop(const Effect& effect) override {
        if (effect) Effects(*this).Stop(effect);
    }
};

struct PlayEffectCamera : EffectTask {   // in front of the camera
protected:
    Effect Play(DynamicCharacter& actor) override {
        const Effect effect = Effects(*this).PlayCommonEffect(id, &actor);
        const BattleCamera* const camera = BattleCamera::Instance();
        SceneObject* const shown = effect ? effect->Model()->engineObject() : nullptr;
        // Without a camera or a model the effect stays where it was played, but it is still
        // returned so that the caller can note it and stop it later.
        if (!camera || !shown) return effect;
        shown->SetLayer(0);
        effect->SetParent(&camera->MainCamera()->Owner());
        shown->SetPosition({});
        return effect;
    }
};

struct PlayLinkEffect : EffectTask {   // from the caster to each target
    float maxRange = 0, minRange = 0;
    HAS_FIELDS;

protected:
    Effect Play(DynamicCharacter& actor) override {
        return Limit(Effects(*this).PlayLinkEffect(id, context->actor, actor.InstanceID()),
                     {.maxRange = maxRange, .minRange = minRange});
    }

    void Stop(const Effect& effect) override {
        if (effect) Effects(*this).Stop(effect);
    }

    // Goes by the type of the effect and not by its loop flag: a link line is noted for the state
    // even if it doesn't loop.
    bool IsPersistent(const FXActor& effect) const override {
        return effect.StaticData().FXActorType == EFXACTORTYPE::FEX_LINKLINE;
    }
};

// Plays the line to a point of the target's model, or to the target position of the cast.
struct PlayLinkEffectMap : PlayLinkEffect {
    DummyType targetDummy = Dummy_root;
    float LifeTime = 0;
    HAS_FIELDS;

protected:
    Effect Play(DynamicCharacter& actor) override {
        const RoleModelBase* const model = actor.RoleModel();
        const bool onBody = targetDummy != Dummy_root && model && model->Dummys();
        // The end is a fixed point worked out once, unlike in PlayLinkEffect, which passes the ids
        // of both actors. Dummy_root, the default, selects the cast's position, and so does an
        // actor without a model or dummies.
        const Vector3 end = onBody ? model->Dummys()->GetDummyPosition(targetDummy) : context->pos;
        return Limit(Effects(*this).PlayLinkEffectMap(id, context->actor, end),
                     {.maxRange = maxRange, .minRange = minRange, .lifeTime = LifeTime});
    }
};

struct SetFxEffect : SkillActorAction {   // shows an effect while its actor is visible, or hides it
    bool on = true;
    int id = 0;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        if (!State()) return;
        // Looks the effect up with Find and not Take, because the note must remain for the task
        // that stops it.
        if (const Effect effect =
                BlackBoardEffects{Context->blackBoard.get(), State()->InstanceID, id}.Find())
            effect->EnableRender(on && (actor.Visiable.Value() || actor.IsActivePlayerHero()));
    }
};

struct ChangeEffectModel : SkillActorAction {   // selects the model by the state's value
    int id = 0;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter&) override {
        if (!State()) return;
        const Effect effect = BlackBoardEffects{Context->blackBoard.get(), State()->InstanceID, id}.Find();
        if (!effect) return;
        // The state's nParam is the model key: with an nParam of 2, both the direct call and the
        // event ask for model 2.
        const int key = State()->TargetInfo.nParam;
        effect->ChangeFXModel(key);
        FXActorChaneModeArgs args{key};   // the effects of enemies have their own models
        effect->RaiseEvent(Event::ELE_FXACTOR_CHANGE_MODE, args);
    }
};

struct PlayEffectMap : SkillNode {   // at the target position of the cast
    // Off by default, unlike in EffectTask, so a tree has to set play=true to start the effect.
    bool play = false;
    int id = 0;
    std::string EffectSoundEvent;
    HAS_FIELDS;

    bool Holds() override {
        if (!id) {
            GameLogging::Error("PlayEffectMap has no effect id");
            return false;
        }
        const BlackBoardEffects notes{State() ? Context->blackBoard.get() : nullptr,
                                      State() ? State()->InstanceID : 0, id};
        const Effect effect =
            play ? Effects(*this).Play(id, context->pos, context->rotation, context->actor) : notes.Take();
        // Having nothing to play or stop still counts as success, so the tree goes on; an effect
        // id of 0 is what makes this task fail.
        if (!effect) return true;
        // The sound is posted both when the effect starts and when it stops, and before the stop,
        // while the effect is still there.
        effect->Post3DSoundEvent(EffectSoundEvent);
        if (play)
            notes.Write(effect);
        else
            Effects(*this).Stop(effect);
        return true;
    }
};

struct PlayActorEffect : BaseNode {   // on the actor with that role
    int targetId = 0, effect = 0;
    bool play = true;
    HAS_FIELDS;

    void Do() override {
        DynamicCharacter* const actor =
            Context->core->Context()->FindTool<DynamicCharacterDirector>()->FindRole(targetId);
        if (!actor) return GameLogging::Error("Can't show an effect on role {0}: actor not found", targetId);
        // Works without a state, since the actor's instance id is the key. The task with
        // play=false has to name the same role and effect.
        const BlackBoardEffects notes{Context->blackBoard.get(), actor->InstanceID(), effect};
        if (play)
            notes.Write(Effects(*this).Play(effect, actor));
        else if (const Effect last = notes.Take())
            Effects(*this).RemoveActor(*last);
    }
};

struct PlayEffectButton : SkillActorAction {   // on a skill's button
    bool play = true;
    SkillType type = SK_SKILL_1;
    int id = 0;
    HAS_FIELDS;

    // Replaces the loop over targets: the effect is shown once on the button of this skill type,
    // and nothing happens in a scene without buttons.
    void Do() override {
        if (!id) return GameLogging::Error("PlayEffectButton has no effect id");
        const auto* const buttons = Context->core->Context()->ToolSet().Find<SkillButtonManager>();
        if (SkillButtonActor* const button = buttons ? buttons->FindActor(type) : nullptr)
            button->ButtonModel().View().PlayUIEffectForBehaviourNode(id, play);
    }
};

// ---- Sounds

struct PlayAudio : SkillActorAction {
    std::string eventName;
    bool must = false;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        // The caster raises the event once for each target. An eventName of "hit" is sent along
        // with a second name, "others_hit".
        if (DynamicCharacter* const caster = Actor())
            caster->RaiseEvent(Event::ELE_ACTOR_AUDIO_EVENT, PlayAudioArgs{eventName, "others_" + eventName,
                                                                           &actor, actor.graphic(), must});
    }
};

struct PlayAudioSystem : BaseNode {
    std::string sound;
    HAS_FIELDS;
    void Do() override { WwiseHelper::PostSystemSoundEvent(sound); }
};

struct PlayAudioUI : BaseNode {
    std::string sound;
    HAS_FIELDS;
    void Do() override { WwiseHelper::PostUISoundEvent(sound); }
};

namespace Tasks {   // avoids a conflict with a function of the same name
struct PlayCameraShake : BaseNode {
    // Trees set its parts by dotted names: "RotOscillation.Pitch.Amplitude", built by the
    // OSCILLATOR macro, fills shake.RotOscillation.Pitch.Amplitude.
    CameraShake shake;
    HAS_FIELDS;

    void Do() override {
        if (BattleCamera::Instance())
            BattleCameraDataMgr::Instance().AddCameraModifier(make<CameraModifier_CameraShake>(shake));
    }
};
}   // namespace Tasks

// ---- Shots

struct AIObjectTask : SkillActorAction {
    int id = 0;   // row in the AI actor table
    HAS_FIELDS;

protected:
    // With self set, the shot starts from fromActor, which needn't be the actor of the context.
    // Ids that Find can't resolve are dropped, so the list may be empty and then nothing is shot.
    std::vector<Ref<DynamicCharacter>> TargetList() const override {
        std::vector<Ref<DynamicCharacter>> found;
        if (self) {
            if (DynamicCharacter* const from = Find(context->fromActor)) found.push_back(from);
            return found;
        }
        for (const auto& target : context->targetList)
            if (DynamicCharacter* const actor = Find(target.id)) found.push_back(actor);
        return found;
    }

    void Fly(const DynamicCharacter& actor, int groups, int mapEffectID, bool isTargetVisible) const {
        if (!id) GameLogging::Error("A projectile of role {0} has no id", actor.StaticData().RoleID);
        // Spares shots that can't be seen: the launcher or the target position has to be visible.
        // Camps, bases and homes shoot in any case.
        if (!isTargetVisible && !actor.Visiable.Value() && !actor.Is(EROLE_CAMP | EROLE_BASE | EROLE_HOME))
            return;
        CharacterCreateInfo info;
        info.mRoleId = id;
        info.mTeamId = actor.Team;
        info.position = actor.Position();
        info.fRotate = actor.Rotation().EulerAngles().y;
        info.mParentActorID = actor.InstanceID();
        info.mGroups = groups;
        Context->core->Context()->FindTool<AIActorDirector>()->PlayAI(info, *context, mapEffectID);
    }
};

struct AddAIObject : AIObjectTask {
    int effectGroups = 0;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        const Vector3& aim = context->pos;
        // A zero position means no aim and counts as not visible, so the launcher's own visibility
        // decides. The fog is asked about x and z, without the height.
        Fly(actor, effectGroups, 0, aim != Vector3() && FOWModuleDataMgr::Instance().IsVisible(aim.x, aim.z));
    }
};

struct AddAIObjectAndPlayMapEffect : AIObjectTask {   // plays the effect where the object ends
    int MapEffectID = 0;
    HAS_FIELDS;
    // Passes false for the target, so a hidden launcher shoots nothing here unless it is a camp,
    // base or home.
    void EachTarget(DynamicCharacter& actor) override { Fly(actor, 0, MapEffectID, false); }
};

FIELDS_ON(EffectTask, SkillActorAction, FIELD(play), FIELD(id))
FIELDS_ON(PlayEffect, EffectTask, FIELD(limitRange), FIELD(changeModelKey), FIELD(leaveActor))
FIELDS_ON(PlayLinkEffect, EffectTask, FIELD(maxRange), FIELD(minRange))
FIELDS_ON(PlayLinkEffectMap, PlayLinkEffect, FIELD(targetDummy), FIELD(LifeTime))
FIELDS_ON(SetFxEffect, SkillActorAction, FIELD(on), FIELD(id))
FIELDS_ON(ChangeEffectModel, SkillActorAction, FIELD(id))
FIELDS(PlayEffectMap, FIELD(play), FIELD(id), FIELD(EffectSoundEvent))
FIELDS(PlayActorEffect, FIELD(targetId), FIELD(play), FIELD(effect))
FIELDS_ON(PlayEffectButton, SkillActorAction, FIELD(play), FIELD(type), FIELD(id))
FIELDS_ON(PlayAudio, SkillActorAction, FIELD(eventName), FIELD(must))
FIELDS(PlayAudioSystem, FIELD(sound))
FIELDS(PlayAudioUI, FIELD(sound))
#define OSCILLATOR(name)                                                                                     \
    FIELD_AS(#name ".Amplitude", shake.name.Amplitude), FIELD_AS(#name ".Frequency", shake.name.Frequency),  \
        FIELD_AS(#name ".InitialOffset", shake.name.InitialOffset)
FIELDS(Tasks::PlayCameraShake, FIELD_AS("OscillationDuration", shake.OscillationDuration),
       FIELD_AS("OscillationBlendInTime", shake.OscillationBlendInTime),
       FIELD_AS("OscillationBlendOutTime", shake.OscillationBlendOutTime), OSCILLATOR(RotOscillation.Pitch),
       OSCILLATOR(RotOscillation.Yaw), OSCILLATOR(RotOscillation.Roll), OSCILLATOR(LocOscillation.X),
       OSCILLATOR(LocOscillation.Y), OSCILLATOR(LocOscillation.Z), OSCILLATOR(FOVOscillation))
FIELDS_ON(AIObjectTask, SkillActorAction, FIELD(id))
FIELDS_ON(AddAIObject, AIObjectTask, FIELD(effectGroups))
FIELDS_ON(AddAIObjectAndPlayMapEffect, AIObjectTask, FIELD(MapEffectID))
}   // namespace

// A new task has to be added here to be usable in trees. EffectTask and AIObjectTask are left out,
// as they serve only as bases for the others.
void RegisterEffectTasks() {
    TreeTasks::Add<PlayEffect, PlayEffectDriver, PlayEffectCamera, PlayLinkEffect, PlayLinkEffectMap,
                   PlayEffectMap, PlayActorEffect, PlayEffectButton, SetFxEffect, ChangeEffectModel>();
    TreeTasks::Add<PlayAudio, PlayAudioSystem, PlayAudioUI, Tasks::PlayCameraShake, AddAIObject,
                   AddAIObjectAndPlayMapEffect>();
}
