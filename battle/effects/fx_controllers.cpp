/*
 * Gives each kind of effect its behavior by combining small controllers. Visibility controllers
 * work out from team and fog of war whether the effect can be seen and write the result to its
 * Visible value; the renderer controller listens to that value and switches rendering. Other
 * controllers swap the model, turn the effect or stretch it between two ends. They don't know each
 * other and meet only in the FXActor, whose ids and parameters must be set before they are
 * enabled.
 */
#include "battle/actors/character_helper.h"
#include "battle/actors/models/role_skin.h"
#include "battle/effects/events.h"
#include "battle/effects/fx_actor_director.h"
#include "battle/events/effect_args.h"
#include "battle/view/fow_module.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"

namespace Event = LevelEventDefine;

// The behavior of effects. AddFXControllers lists the controllers for each kind.
namespace {
class FXActorController : public ActorController<FXActor> {
protected:
    FXActorController() { SetOptimize(OptimizeType::Screen); }
    // Listeners are bound to this controller, so they must go when it is disabled. A class that
    // overrides this has to call it, as FXActorVisibleController does.
    void OnDisable() override { listening_.Clear(); }

    FXActor& Effect() const { return *Context(); }
    static Ref<DynamicCharacter> Find(int id) { return DynamicCharacterDirector::Find(id); }
    // Counts as the release of one user: a shared effect with other users goes on.
    void StopEffect() const { Effect().Core->Context()->FindTool<FXActorDirector>()->Stop(&Effect()); }

    // Part is the class that declares Method. The cast from the base is valid only if this object
    // is of that class, so a controller should pass its own methods.
    template <auto Method, class T, class Bus> void Listen(EventWith<T, Bus> event) {
        using Part = typename MethodOf<Method>::Class;
        Effect().AddEventListener(event, listening_.bind<Method>(static_cast<Part*>(this)));
    }

    Subscriptions listening_;
};

// ---- Visibility

class FXActorRendererController final : public FXActorController {
    void OnEnable() override {
        Effect().Visible.AddListener(listening_.bind<&FXActorRendererController::OnVisibleChange>(this));
    }

    void OnVisibleChange(bool isVisible) { Effect().EnableRender(isVisible); }
};

// If the map has no such actor, checks the position `otherwise`.
bool IsSeen(int actorID, const Vector3& otherwise) {
    int cause = 0;
    const FOWModuleDataMgr& fog = FOWModuleDataMgr::Instance();
    if (fog.IsVisible(actorID, cause)) return true;
    // The position counts only when the map doesn't know the actor. An actor that is known but
    // hidden keeps its effect hidden, even if the spot itself can be seen.
    return cause == NO_OBJ && fog.IsVisible(otherwise.x, otherwise.z);
}

class FXActorVisibleController : public FXActorController, public IUpdate {
protected:
    void OnEnable() override { Effect().Visible.SetValue(IsVisible()); }

    void OnDisable() override {
        // Clears only this controller's own subscriptions; the renderer controller keeps its own
        // and can still react to the change below.
        FXActorController::OnDisable();
        Effect().Visible.SetValue(false);
    }

    void OnUpdate(float) override {
        // While the effect fades out or its trails remain, it keeps the visibility that it had
        // last.
        if (Effect().IsAlive()) Effect().Visible.SetValue(IsVisible());
    }

    bool IsVisible() {
        // Sees comes last, so the fog isn't consulted for effects of the watched team or those
        // that are always visible.
        return Effect().StaticData().IsAlwaysVisible || Effect().IsActivePlayerTeam() || Sees();
    }

    virtual bool Sees() = 0;
};

class FXActorCharacterVisibleController final : public FXActorVisibleController {   // visible with its actor
    void OnEnable() override {
        const auto target = Find(Effect().TargetID);
        if (!target) return Effect().Visible.SetValue(false);
        RefreshTransform(*target);
        FXActorVisibleController::OnEnable();
    }

    void OnUpdate(float elapse) override {
        const auto target = Find(Effect().TargetID);
        // A bit test, as & binds tighter than &&. The flag hides even effects that IsVisible would
        // show. If the target is gone, the normal check runs and IsSeen can fall back to the
        // effect's position.
        if (target && target->Disappear.Value() & DynamicCharacter::EDISAPPEARTYPE_FXACTOR)
            Effect().Visible.SetValue(false);
        else
            FXActorVisibleController::OnUpdate(elapse);
    }

    bool Sees() override { return IsSeen(Effect().TargetID, Effect().Position()); }
};

class FXActorMapVisibleController final : public FXActorVisibleController {
    void OnEnable() override {
        // Must be reset before the base computes the first visibility, or a result from an earlier
        // use would show the effect at once.
        wasSeen_ = false;
        FXActorVisibleController::OnEnable();
    }

    // Once seen, it stays visible.
    bool Sees() override { return wasSeen_ = wasSeen_ || Effect().Model()->Area.IsVisible(); }
    bool wasSeen_ = false;
};

// Visible if either end is.
class FXActorLinkEffectVisibleController final : public FXActorVisibleController {
public:
    // Runs after the base constructor and replaces its Screen setting. The position of a line is
    // only its beginning, while its other end may be far away.
    FXActorLinkEffectVisibleController() { SetOptimize(OptimizeType::None); }

private:
    void OnEnable() override {
        for (const int id : {Effect().StartID, Effect().TargetID})
            if (const auto end = Find(id)) RefreshTransform(*end);
        FXActorVisibleController::OnEnable();
    }

    bool Sees() override {
        for (const int id : {Effect().StartID, Effect().TargetID}) {
            int cause = 0;
            // Unlike IsSeen, this tries the position of an end whatever the cause, so a hidden
            // actor on a visible spot is enough to show the line.
            if (FOWModuleDataMgr::Instance().IsVisible(id, cause)) return true;
            const auto end = Find(id);
            if (end && FOWModuleDataMgr::Instance().IsVisible(end->Position().x, end->Position().z))
                return true;
        }
        return false;
    }
};

// ---- Look

class FXActorEnemyController final : public FXActorController {   // enemies' effects have their own models
    void OnEnable() override {
        ChangeModelForEnemy(Effect().CurFXSkin->staticData().DefaultModelKey);
        Listen<&FXActorEnemyController::OnChangeMode>(Event::ELE_FXACTOR_CHANGE_MODE);
    }

    void OnChangeMode(const FXActorChaneModeArgs& args) { ChangeModelForEnemy(args.changeModelKey); }

    void ChangeModelForEnemy(int key) {
        // The enemy variant of a model has the negated key: key 3 becomes -3. Effects of the local
        // player's team keep their model.
        if (!Effect().IsAlly()) Effect().ChangeFXModel(-key);
    }
};

// Uses another model far from its target.
class FXActorLimitRangeController final : public FXActorController, public IUpdate {
    void OnEnable() override {
        Listen<&FXActorLimitRangeController::OnRange>(Event::ELE_FXACTOR_LIMIT_RANGE);
    }
    void OnRange(const FXActorLimitRangeArgs& args) { range_ = args; }

    void OnUpdate(float) override {
        if (range_.maxRange <= 0 || !range_.changeModelKey) return;
        Effect().Model()->LookAtPos(Effect().MapPosition);
        // Chosen anew on each update, so the default model returns when the target is close again.
        // With a maxRange of 8, a distance of 9 selects the other model, while 8 still counts as
        // in range.
        const bool isOutOfRange =
            Distance(Effect().Model()->Position(), Effect().MapPosition) > range_.maxRange;
        Effect().ChangeFXModel(isOutOfRange ? range_.changeModelKey
                                            : Effect().CurFXSkin->staticData().DefaultModelKey);
    }

    FXActorLimitRangeArgs range_;
};

// ---- Position

// Follows its actor.
class FXActorCharacterTransformController final : public FXActorController, public IUpdate {
    void OnEnable() override {
        bindActor_ = Find(Effect().TargetID);
        fromActor_ = Find(Effect().StartID);
        // A bound effect can't exist without its actor and stops at once; an unbound one goes on
        // where it is.
        if (bindActor_)
            bindActor_->CurSkin->NotifierModel.AddListener(
                listening_.bind<&FXActorCharacterTransformController::OnChangeModel>(this));
        else if (Effect().StaticData().IsBind())
            StopEffect();
    }

    void OnChangeModel() {
        // A bound effect hangs on the actor's model, so it has to be attached again when that
        // changes.
        if (Effect().StaticData().IsBind()) Effect().SetBindTarget();
    }

    void OnUpdate(float) override {
        // The direction leads from the creator to the bearer, away from the creator: with these at
        // (0, 0, 0) and (3, 0, 4) it is (3, 0, 4). If either is missing, Way is used.
        const bool facesFrom = Effect().Model()->staticData().IsRotate == ERotateByType::AlwaysFaceFrom;
        Effect().TurnTo(facesFrom && fromActor_ && bindActor_
                            ? bindActor_->Position() - fromActor_->Position()
                            : Effect().Way);
    }

    Ref<DynamicCharacter> bindActor_, fromActor_;
};

// A line between two actors, or from an actor to a position. It ends with its actors.
class FXActorLinkLineController final : public FXActorController, public IUpdate {
    void OnEnable() override {
        // The zero vector means that no position was given, so the line needs a target actor.
        endsAtPosition_ = Effect().MapPosition != Vector3();
        FindEnds();
        Listen<&FXActorLinkLineController::OnRange>(Event::ELE_FXACTOR_LIMIT_RANGE);
        for (const int id : {Effect().StartID, Effect().TargetID})   // for riders changing forms
            FXBindTargetEventManager::Instance().AddEventListener(
                id, listening_.bind<&FXActorLinkLineController::FindEnds>(this));
    }

    void FindEnds() {
        from_ = Find(Effect().StartID);
        to_ = Find(Effect().TargetID);
    }

    void OnRange(const FXActorLimitRangeArgs& args) {
        minRange_ = args.minRange;
        // LifeTime counts from the start of the effect, so the time already played is added: 3
        // more seconds after 2 give 5. Without a positive lifeTime the old value stays.
        if (args.lifeTime > 0) Effect().LifeTime = Effect().Model()->LifeDeltaTime + args.lifeTime;
    }

    bool Holds() const {
        if (endsAtPosition_) return from_ && from_->Alive.Value();
        // With a minimum range the line outlasts the death of its actors, as long as both can
        // still be found.
        return from_ && to_ && (minRange_ != 0 || (from_->Alive.Value() && to_->Alive.Value()));
    }

    void OnUpdate(float) override {
        if (!Effect().IsAlive()) return;
        if (!Holds()) return StopEffect();
        const FXModelData& look = Effect().Model()->staticData();
        const Vector3 begin = GetDummyPosition(*from_, look.StartDummy),
                      end = endsAtPosition_ ? Effect().MapPosition : GetDummyPosition(*to_, look.EndDummy);
        // Nothing below depends on anything else that moves, so a line at rest costs no material
        // or scale changes.
        if (begin == begin_ && end == end_) return;
        begin_ = begin;
        end_ = end;
        Effect().SetPosition(begin);
        Effect().Model()->LookAtPos(end);
        // The model is stretched along z only and its texture repeated to match. A line of length
        // 6 and width 2 gets the scale (2, 2, 6) and 3 repeats, so one repeat is as long as the
        // line is wide.
        const float length = Distance(begin, end), width = look.Scale > 0 ? look.Scale : 1;
        if (length < minRange_) {
            // With 0 this branch can't be entered again. The rest of the update still runs, so the
            // ending line has its current length.
            minRange_ = 0;
            StopEffect();
        }
        SetMaterialTilingValue(length / width);
        if (SceneObject* const object = Effect().Model()->engineObject())
            object->SetScale({width, width, length});
    }

    void SetMaterialTilingValue(float times) const {
        using enum EFXTILINGTYPE;
        const EFXTILINGTYPE type = Effect().StaticData().FxTilingType;
        const ::Dummys* const dummys = Effect().Model()->dummy();
        if (type == EFX_NONE || !dummys) return;
        // The first two components are the repeats in x and y, the last two the offset. A type
        // other than X or Y repeats in both directions.
        const Vector4 tiling{type == EFX_TILING_Y ? 1 : times, type == EFX_TILING_X ? 1 : times, 0, 0};
        for (const Weak<MeshRenderer>& renderer : dummys->AllRenderers)
            if (Material* const material = renderer ? renderer->OwnMaterial() : nullptr)
                material->Set("_MainTex_ST", tiling);
    }

    Ref<DynamicCharacter> from_, to_;
    Vector3 begin_, end_;
    float minRange_ = 0;   // a shorter line ends
    bool endsAtPosition_ = false;
};

// The fold over the comma operator adds the controllers from left to right, in the order of the
// list.
template <class... Controllers> void Add(FXActor& effect) {
    (effect.AddController(make<Controllers>()), ...);
}
}   // namespace

void AddFXControllers(FXActor& effect) {
    using enum EFXACTORTYPE;
    switch (effect.StaticData().FXActorType) {
    case EFX_CHARACTOR:
        return Add<FXActorRendererController, FXActorCharacterVisibleController, FXActorEnemyController,
                   FXActorCharacterTransformController>(effect);
    case EFX_MAP:
        return Add<FXActorRendererController, FXActorMapVisibleController, FXActorEnemyController>(effect);
    case FEX_LINKLINE:
        return Add<FXActorRendererController, FXActorLinkEffectVisibleController, FXActorLinkLineController>(
            effect);
    case EFX_CHARACTER_LIMIT_RANGE:
        return Add<FXActorRendererController, FXActorCharacterVisibleController, FXActorLimitRangeController>(
            effect);
    // No controller decides about visibility here: Visible changes only from outside, such as by
    // SetFxActorVisible.
    case EFX_UI:
    case EFX_HUD: return Add<FXActorRendererController>(effect);
    // Without visibility and renderer controllers, neither the fog nor the state of the actor
    // hides these.
    case EFX_ALWAYSPLAY: return Add<FXActorEnemyController, FXActorCharacterTransformController>(effect);
    case EFX_NONE: return;
    }
}
