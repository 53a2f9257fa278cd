/*
 * Runs the client-side objects that show a cast. For each object PlayAI calls Create, SetParam and
 * OnEnter in this order, because OnEnter uses the caster's id that SetParam stores. The mover
 * added in Create then moves the object and calls Stop at the end. Stop either keeps it for its
 * trail in EAIOS_FINISHED or goes straight to EAIOS_STATE_CYCLE, the state in which the director's
 * Update removes it and recycles its skin.
 */
#include "battle/behavior/ai_actor.h"
#include "base/game_time.h"
#include "battle/actors/character_helper.h"
#include "battle/effects/actor_res_statistics.h"
#include "battle/effects/events.h"
#include "battle/effects/fx_actor_director.h"
#include "core/app/global_define.h"
#include "core/app/universe.h"
#include "engine/layers.h"

FIELDS_ON(AICharacterData, CharacterData, FIELD_AS("m_fSpeed", Speed), FIELD_AS("m_type", Type),
          FIELD_AS("m_fLifeTime", LifeTime), FIELD_AS("m_fFadeOut", FadeOut),
          FIELD_AS("m_JumpCount", JumpCount), FIELD_AS("m_fJumpDistanceTimes", JumpDistanceTimes),
          FIELD_AS("m_fJumpEachTime", JumpEachTime), FIELD_AS("m_rotType", RotationType))
FIELDS(AICharacterDataObject, FIELD(Data))

// Each skin is counted separately.
static void ReportAction(const AIActor& actor, ActorStatisticsArgs::ActionType action) {
    // A default skin of 3000 with a relative id of 2 is counted as 3002. This reads CurSkin, so
    // RemoveActor reports before it disposes the actor.
    const int skin = DefaultSkin(actor.StaticData().RoleID) + actor.CurSkin->RelativeSkinID();
    ActorResStatisticsTool::Report(StatisticsType::AIActor, skin, action);
}

// Teams outside TeamA to TeamC, and teams whose layer isn't found, get the Default layer.
static int LayerOf(TeamType team) {
    const int layer = team >= TeamA && team <= TeamC ? LayerByName(Format("Hero_{0}", int(team))) : -1;
    return layer < 0 ? LayerByName("Default") : layer;
}

// The order matters: the team chooses the layer, ParentID is needed for the birth position, and
// with Rot_All the rotation depends on both SkillPosition and the position set just before.
void AIActor::SetParam(const CharacterCreateInfo& info, const DynamicCharacterDirector& director,
                       const SkillBehaviourData* cast, int mapEffectID) {
    static int last = 0;
    instanceID_ = ++last;
    Team = info.mTeamId;
    ParentID = info.mParentActorID;
    TargetID = info.mTargetID;
    mapEffectID_ = mapEffectID;
    for (const Ref<RoleModelBase>& model : CurSkin->ModelList())
        if (SceneObject* const object = model->engineObject()) object->SetLayer(LayerOf(Team));
    SetPosition(RoleModelHelper::GetBirthPosition(RoleModel(), ParentID, info.position, director));
    if (cast) {
        SkillPosition = cast->pos;
        StartID = cast->fromActor;
    }
    const bool points = StaticData().RotationType == AIRotationType::Rot_All;
    Turn(points ? Quaternion::LookRotation(SkillPosition - Position(), {1, 1, 1})
                : Quaternion::Euler({0, info.fRotate, 0}));
    if (RoleModelBase* const model = RoleModel()) model->SwitchEffectGroups(info.mGroups);
}

void AIActor::SetPosition(const Vector3& position) {
    ActorBase::SetPosition(position);
    if (RoleModelBase* const model = RoleModel()) model->SetPosition(position);
}

void AIActor::Turn(const Quaternion& rotation) {
    SetRotation(rotation);
    if (RoleModelBase* const model = RoleModel()) model->SetRotation(rotation);
}

void AIActor::SetAlpha(float alpha) {
    RoleModelBase* const model = RoleModel();
    if (!model) return;
    // Below 1 the model needs the shader's alpha variant. At 1 the overwrite is taken off again,
    // which RemoveActor uses to reset a faded skin.
    model->SetShaderOverwrite(alpha < 1 ? ShaderFlag_Alpha : ShaderFlag_None);
    model->SetMaterialParam("_Alpha", alpha);
}

void AIActor::OnEnter() {
    RoleModelBase* const model = RoleModel();
    if (model) model->Show(true);
    ActorBase::OnEnter();
    // The state is checked because a mover's Begin may already have called Stop, and then no sound
    // should start.
    if (!model || State != EAIOS_ACTIVE) return;
    const std::string& sound = model->staticData().PlaySoundEvent;
    if (sound.empty()) return;
    DynamicCharacter* const source = DynamicCharacterDirector::Find(StartID);
    if (!source) return model->Post3DSoundEvent(sound);
    PlayAudioArgs args{.audioEventName = sound,
                       .audioEventNameOther = std::string(GlobalDefine::AudioPrefixOther) + sound,
                       .sounder = source,
                       .goSwitcher = model->engineObject()};
    source->RaiseEvent(LevelEventDefine::ELE_ACTOR_AUDIO_EVENT, args);
}

void AIActor::OnUpdate(float elapse) {
    ActorBase::OnUpdate(elapse);
    // Stop enters EAIOS_FINISHED only if there is a model. With a TrialTime of 500, an object that
    // stopped at 10000 is kept at 10500 and let go at 10501.
    if (State == EAIOS_FINISHED && Clocks::Client().Now() - stoppedAt_ > RoleModel()->TrialTime())
        State = EAIOS_STATE_CYCLE;
}

void AIActor::OnExit() {
    // An object removed in flight still plays its final effect; one that has already stopped isn't
    // stopped again.
    if (State == EAIOS_ACTIVE) Stop();
    ActorBase::OnExit();
}

void AIActor::Stop() {
    RoleModelBase* const model = RoleModel();
    if (model) model->Show(false);
    State = model && model->HasTrailRender() ? EAIOS_FINISHED : EAIOS_STATE_CYCLE;
    stoppedAt_ = Clocks::Client().Now();
    // Cleared as it is read, so a second Stop can't play the effect again. It plays at
    // SkillPosition, even if the object stopped elsewhere.
    const int effect = std::exchange(mapEffectID_, 0);
    if (!effect) return;
    auto& effects = *Core->Context()->FindTool<FXActorDirector>();
    if (effects.Context()) effects.Play(effect, SkillPosition, 0, ParentID);   // null: the scene is ending
}

Ref<AIActor> AIActorDirector::Create(const AICharacterData& data) {
    const auto mover = CreateMover(data.Type);
    const CharacterData::SkinData* const skin = data.DefaultSkinData();
    if (!mover || !skin) {
        GameLogging::Error("Can't create projectile {0}: it has no mover or no skin", data.RoleID);
        return nullptr;
    }
    const auto actor = make<AIActor>();
    actor->Core = &Core();
    RoleSkinFactory::Request request{*skin};
    // Negative ids, as positive ones belong to the skins of actors.
    actor->CurSkin = Core().Proxy<RoleSkinFactory>().Get(-data.RoleID, {EventArg::Record(request)});
    actor->Init(data);
    actor->AddController(mover);
    return actor;
}

// Uses the same key and request as Create, -12 for role 12, so that Create can get the preloaded
// skins. Unlike there, a missing skin is skipped without an error.
void AIActorDirector::CacheSkins(CoreUtil& core, int role, int count) {
    const AICharacterData* const data = AICharacterDataMgr::Instance().GetData(role);
    const CharacterData::SkinData* const skin = data ? data->DefaultSkinData() : nullptr;
    if (!skin) return;
    RoleSkinFactory::Request request{*skin};
    core.Proxy<RoleSkinFactory>().Cache(-data->RoleID, count, {EventArg::Record(request)});
}

void AIActorDirector::PlayAI(const CharacterCreateInfo& info, const SkillBehaviourData& cast,
                             int mapEffectID) {
    std::vector<int> targets;
    for (const auto& target : cast.targetList) targets.push_back(target.id);
    PlayAI(info, targets, &cast, mapEffectID);
}

void AIActorDirector::PlayAI(const CharacterCreateInfo& info, const std::vector<int>& targets,
                             const SkillBehaviourData* cast, int mapEffectID) {
    const AICharacterData* const data = AICharacterDataMgr::Instance().GetData(info.mRoleId);
    const auto* const director = Context()->FindTool<DynamicCharacterDirector>();
    if (!data || !director->GetDynamicCharacter(info.mParentActorID)) return;
    const bool movesToPosition =
        data->Type == AICharacterType::LifeTimeAIObject || data->Type == AICharacterType::FixedPointAIObject;
    // For three targets, a tracing object is created three times, but a fixed-point one only once,
    // with the parent as its target. For kinds that need targets, an empty list creates nothing
    // and an id listed twice gets two objects.
    for (const int target : movesToPosition ? std::vector{info.mParentActorID} : targets) {
        const Ref<AIActor> actor = Create(*data);
        if (!actor) return;
        CharacterCreateInfo one = info;
        one.mTargetID = target;
        actor->SetParam(one, *director, cast, mapEffectID);
        // Added before OnEnter, so that Update also finds and removes an object that stops at
        // once.
        actors_.push_back(actor);
        ReportAction(*actor, ActorStatisticsArgs::Add);
        actor->OnEnter();
    }
}

void AIActorDirector::RemoveActor(AIActor& actor) {
    // Keeps the actor alive after the list has let go of it. If it was already removed, erase
    // finds nothing and the skin isn't recycled twice.
    const Ref<AIActor> leaving = &actor;
    if (std::erase(actors_, leaving) == 0) return;
    ReportAction(actor, ActorStatisticsArgs::Remove);
    actor.OnExit();
    // The skin will be used again, and the next object would otherwise start out faded.
    actor.SetAlpha(1);
    const Ref<RoleSkin> skin = actor.CurSkin;
    actor.Dispose();
    Core().Proxy<RoleSkinFactory>().Recycle(skin);
}

// Finished objects are removed in the next frame.
void AIActorDirector::Update(float elapse) {
    // A copy, because RemoveActor erases from actors_, which would invalidate a loop over the list
    // itself.
    const std::vector<Ref<AIActor>> all = actors_;
    for (const Ref<AIActor>& actor : all)
        if (actor->State == AIActor::EAIOS_STATE_CYCLE) RemoveActor(*actor);
    for (const Ref<AIActor>& actor : all)
        if (actor) actor->OnUpdate(elapse);
}

// RemoveActor also recycles the skins, and it erases the entry it is given, so the loop ends.
void AIActorDirector::OnDispose() {
    while (!actors_.empty()) RemoveActor(*actors_.back());
}

void AIActorBusiness::OnUpdate(float elapse) { Context()->FindTool<AIActorDirector>()->Update(elapse); }
