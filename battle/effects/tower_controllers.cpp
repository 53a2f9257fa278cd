/*
 * Follows the target stored in a building's data and shows it: a ring around enemy towers, a line
 * to the target with a model that turns towards it, and a burning beam. AimingController listens
 * to that value and hands each change to OnTarget, with a null target when no character is found;
 * the subclasses act on it at once or keep it for OnUpdate. Running effects are held in references
 * that are emptied as the effects are ended, so ending them twice does no harm.
 */
#include "battle/actors/character_controller.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/creators.h"
#include "battle/actors/models/role_model.h"
#include "battle/control/events.h"
#include "battle/effects/effects_module.h"
#include "battle/effects/events.h"
#include "battle/effects/fx_actor_director.h"
#include "battle/events/skill_args.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/global_define.h"
#include "core/app/universe.h"
#include "core/assets/assets_define.h"
#include "core/assets/resources_mgr.h"
#include "core/events/ui_event_manager.h"
#include "core/models/animation_speed.h"
#include "engine/template.h"
#include "lobby/guide/events.h"

namespace Event = LevelEventDefine;

// Shows the range and the target of buildings that shoot.
namespace {
const ActorRef& PlayerHero() { return BattleDataManager::Instance().ActivePlayer.Value(); }

class AimingController : public DynamicCharacterController, public IDataEvent {
protected:
    void OnEnable() override {
        Actor().DynamicData.AddDataChangeListener(HERO_CURR_TARGET, listening_.listener(this));
        Listen<&AimingController::OnTowerDeath>(Event::ELE_ACTOR_DEATH);
    }

    void OnDataChange(int dataIndex, int value, int) override {
        if (dataIndex == HERO_CURR_TARGET) OnTarget(value, Director().GetDynamicCharacter(value));
    }

    virtual void OnTarget(int id, DynamicCharacter* target) = 0;   // null if there is none
    virtual void OnTowerDeath() {}

    FXActorDirector& Effects() const { return *Actor().Core->Context()->FindTool<FXActorDirector>(); }

    // The reference is emptied even if the effect has already ended by itself, in which case there
    // is nothing to stop.
    void Stop(Ref<FXActor>& effect) {
        if (const auto last = std::exchange(effect, nullptr); last && last->IsAlive()) Effects().Stop(last);
    }
};

// A ring on the ground that shows how dangerous an enemy tower is for the player: green, yellow, red.
class TowerEarlyWarningController final : public AimingController, public IUpdate {
    void OnTarget(int id, DynamicCharacter*) override { target_ = id; }
    void OnDisabled() override { CloseRenderer(); }

    void OnUpdate(float) override {
        const ActorRef& player = PlayerHero();
        const CharacterModelData* const body = Actor().ModelData();
        if (!body || !player || !player->Alive.Value() || !Actor().Alive.Value() ||
            Actor().IsActivePlayerAlly())
            return CloseRenderer();
        const float inner = body->InnerRange, outer = body->OuterRange,
                    distance = DistanceSquare(Actor(), *player);
        if (distance >= outer * outer) return CloseRenderer();
        const int target = Actor().Is(EROLE_BASE) ? 0 : target_;   // the kettle burns everybody at once
        // With an inner range of 8 and an outer one of 10, a player at 9 sees yellow if the tower
        // has no target, green if it aims at another and red if it aims at the player. At 7, no
        // target means red too. For a base the target counts as 0, so green never appears.
        if (distance >= inner * inner && !target) return Show(GlobalDefine::INDICATOR_YELLOW_COLOR, calm);
        if (target && target != player->InstanceID()) return Show(GlobalDefine::INDICATOR_GREEN_COLOR, calm);
        Raise(NormalEvent::Tower_Warning, std::string("Red"));
        Show(GlobalDefine::INDICATOR_RED_COLOR, danger);
    }

    static constexpr std::string_view calm = AssetsDefine::Image::SkillSketch003,
                                      danger = AssetsDefine::Image::SkillSketch006;

    void CloseRenderer() {
        if (ring_) ring_->SetActive(false);
    }

    void Show(const Color& color, std::string_view picture) {
        SceneObject* const ring = Ring();
        SpriteRenderer* const shown = ring ? ring->Get<SpriteRenderer>() : nullptr;
        if (!shown) return;
        // Activation comes before the early return, because a hidden ring may already have the
        // right color and picture.
        ring->SetActive(true);
        if (shown->color == color && picture_ == picture) return;
        picture_ = picture;
        shown->color = color;
        shown->texture = Actor().Core->Resource().GetRes<Texture>(std::string(picture));
        shown->WhenAnimated();
    }

    // Its width is twice the inner range.
    SceneObject* Ring() {
        // The ring is created when first shown; while the model or its dummies are missing, each
        // update that wants it tries again.
        if (ring_) return ring_.get();
        const RoleModelBase* const model = Actor().RoleModel();
        if (!model || !model->Dummys()) return nullptr;
        SceneObject& foot = model->Dummys()->GetDummyTransform(Dummy_foot_0);
        SceneObject& ring = SceneObject::Create("EarlyWarning", &foot);
        auto& renderer = ring.Add<SpriteRenderer>();
        renderer.covered = true;
        renderer.opacity = 1.5f;   // the colors are faint on sand
        ring.SetPosition({0, 0.06f, 0});
        ring.SetRotation(Quaternion::Euler({90, 0, 0}));
        const Vector3 scale = foot.ToWorld().Scale();
        const float diameter = 2 * Actor().ModelData()->InnerRange;
        // The sprite lies flat, so its height runs along the ground's z axis and is divided by
        // scale.z. The foot's scale is divided out because the child inherits it: for an inner
        // range of 8 and a foot scale of 2, 16 / 2 = 8, which the foot doubles to 16 again.
        ring.SetScale({diameter / scale.x, diameter / scale.z, 1});
        ring_ = &ring;
        return &ring;
    }

    void OnDeInit() override {
        if (ring_) ring_->Destroy();
    }

    Weak<SceneObject> ring_;
    std::string_view picture_;
    int target_ = 0;
};

void WarnPlayer(const DynamicCharacter& target) {
    Post3DSoundEvent(target, "Warning_TowerLine", false, false, 2);
}

class CharacterTowerController final : public AimingController, public IUpdate {
    void OnEnable() override {
        // The base registers for the target and the death; without this call neither OnTarget nor
        // OnTowerDeath would run.
        AimingController::OnEnable();
        for (const int type :
             {HERO_BASE_ATK_SPEED, HERO_CURR_ATK_SPEED_IBS, HERO_CURR_HP, HERO_CURR_HP_LIMIT})
            Actor().DynamicData.AddDataChangeListener(type, listening_.listener(this));
    }

    void OnDisabled() override {
        Stop(line_);
        if (RoleModelBase* const model = Actor().RoleModel()) model->SmoothReset();
    }

    void OnDataChange(int dataIndex, int value, int lastValue) override {
        AimingController::OnDataChange(dataIndex, value, lastValue);
        if (dataIndex == HERO_CURR_HP || dataIndex == HERO_CURR_HP_LIMIT)
            ShowDamageStage();
        else if (dataIndex != HERO_CURR_TARGET)
            SetSpeed();
    }

    void OnTarget(int, DynamicCharacter* target) override {
        // The old line goes first, so that at most one exists, also when the new target is null.
        Stop(line_);
        target_ = target;
        if (!target) return;
        if (target->IsActivePlayerHero()) WarnPlayer(*target);
        line_ = Effects().PlayLinkEffect(FXDataDefine::TowerLine, Actor().InstanceID(), target->InstanceID());
    }

    void OnTowerDeath() override {
        Stop(line_);
        Effects().Play(FXDataDefine::TowerFalls, &Actor());
        // Once Alive is false, life counts as 0, which fails the isDamaged test and removes both
        // damage objects.
        ShowDamageStage();
    }

    // Shows damage on a building that has lost one third or two thirds of its life, using separate templates.
    void ShowDamageStage() {
        const RoleModelBase* const model = Actor().RoleModel();
        SceneObject* const body = model ? model->engineObject() : nullptr;
        body_ = body;
        if (!body) return;
        const int life = Actor().Alive.Value() ? Actor().Value(HERO_CURR_HP) : 0,
                  maxLife = Actor().Value(HERO_CURR_HP_LIMIT);
        for (const auto& [name, file, thirds] :
             {std::tuple("Worn", "worn", 2), {"Breaking", "breaking", 1}}) {
            // The object's name is the only record that a stage is loaded: healing above the limit
            // destroys it, and a stage already there isn't loaded twice.
            SceneObject* const shown = body->Find(name);
            // Multiplying avoids the rounding of a division. With a limit of 3000, Worn shows
            // below 2000 and Breaking joins it below 1000.
            const bool isDamaged = life > 0 && life * 3 < maxLife * thirds;
            if (shown && !isDamaged) shown->Destroy();
            if (shown || !isDamaged) continue;
            const std::string path = Format("actors/wear/{0}_{1}.prefab", model->ModelID(), file);
            if (const MaybeText text = ResourcesMgr::Instance().GetBytesFromExternal(path))
                LoadTemplate(*text, path, body->Find("Hips"));
        }
    }

    void OnUpdate(float) override {
        RoleModelBase* const model = Actor().RoleModel();
        if (!model || !Actor().Alive.Value()) return;
        // A replaced model has a new body without the damage objects, so they are put on again.
        if (model->engineObject() != body_.get()) ShowDamageStage();
        if (!target_ || !target_->Alive.Value()) return model->SmoothReset();
        const Vector3 way =
            GetDummyPosition(*target_, Dummy_middle_0) - GetDummyPosition(Actor(), Dummy_center);
        // At a distance of 0.1 or less the direction is too short to give a useful rotation.
        if (way.LengthSquared() > 0.01f) model->SetDesiredRot(Quaternion::LookRotation(way));
    }

    // The new speed goes out as an event, after base and bonus have been turned into attacks per
    // second and then into the model's own value for the animation.
    void SetSpeed() {
        const int base = Actor().Value(HERO_BASE_ATK_SPEED), bonus = Actor().Value(HERO_CURR_ATK_SPEED_IBS);
        RoleModelBase* const model = Actor().RoleModel();
        if (base < 1 || !model) return;
        ActorStateAnimatorArgs args{
            .action = ActorStateAnimatorArgs::SetFloat,
            .paramName = "AttackSpeed",
            .paramFloat = model->EvaluateAttackSpeed(AnimationSpeed::AttacksPerSecond(base, bonus))};
        Actor().RaiseEvent(Event::ELE_ACTOR_SKILL_MOTION_INFO, args);
    }

    Ref<DynamicCharacter> target_;
    Ref<FXActor> line_;
    Weak<SceneObject> body_;   // the model that damage was last shown on
};

// The kettle next to the base burns enemies who come too close.
class CharacterBuildingLinkController final : public AimingController {
    void OnDisabled() override { End(true); }
    void OnTowerDeath() override { End(false); }

    void OnTarget(int, DynamicCharacter* target) override {
        // The old beam ends with its sound before the new one starts; End is silent if there was
        // none.
        End(true);
        if (!target) return;
        if (target->IsPlayerHero()) WarnPlayer(*target);
        beam_ =
            Effects().PlayLinkEffect(FXDataDefine::SpringLine, Actor().InstanceID(), target->InstanceID());
        // Start and end sounds both depend on beam_, so a beam that couldn't be created gets
        // neither.
        if (beam_) Post(GlobalDefine::spring_attack_start);
        fire_ = Effects().Play(FXDataDefine::SpringFire, &Actor());
        hit_ = Effects().Play(FXDataDefine::SpringHit, target);
    }

    void End(bool withSound) {
        // Beam and hit go through RemoveActor, the fire through Stop. As the references are
        // emptied, a disabling that follows the death finds no beam and plays no end sound.
        for (Ref<FXActor>* const effect : {&beam_, &hit_})
            if (const auto last = std::exchange(*effect, nullptr)) {
                Effects().RemoveActor(*last);
                if (withSound && effect == &beam_) Post(GlobalDefine::spring_attack_end);
            }
        Stop(fire_);
    }

    void Post(std::string_view sound) const {
        if (const RoleModelBase* const model = Actor().RoleModel())
            model->Post3DSoundEvent(std::string(sound));
    }

    Ref<FXActor> beam_, fire_, hit_;
};
}   // namespace

void RegisterTowerControllers() {
    ActorCreators::Add<TowerEarlyWarningController, CharacterTowerController,
                       CharacterBuildingLinkController>();
}
