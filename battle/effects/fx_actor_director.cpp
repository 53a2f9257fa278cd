/*
 * Turns requests for effects into FXActor objects and keeps them until they have finished. The
 * Play functions fill an FXActorCreateInfo and end in GetFXActor, which joins a running shared
 * effect or builds a new one with its skin, controllers and parameters. Stopping releases one user
 * and starts the ending once no sharer is left; the effect stays in actors_ until its state is
 * FX_ACTOR_STATE_CYCLE. RemoveActor takes it off the list and returns the skin to its pool.
 */
#include "battle/effects/fx_actor_director.h"
#include "battle/actors/character_helper.h"
#include "battle/effects/actor_res_statistics.h"
#include "core/app/universe.h"
#include "core/ui/effects/ui_rect_stretch_scale.h"

using enum EFXACTORTYPE;

FXActorDirector* FXActorDirector::Current() {
    const auto* const actors = DynamicCharacterDirector::Current();
    return actors ? actors->Context()->FindTool<FXActorDirector>() : nullptr;
}

const FXData* FXActorDirector::Find(int id) { return FXDataMgr::Instance().Need(id); }

Ref<FXActor> FXActorDirector::Play(int id, DynamicCharacter* target, int creatorID,
                                   const Vector3& mapPosition, bool onDriver) {
    const FXData* const data = Find(id);
    if (!data || !target || !data->ShowOnThisQuality()) return nullptr;
    const FXModelData* const look = data->DefaultModelData();
    return GetFXActor(data, {.fromID = creatorID,
                             .toID = target->InstanceID(),
                             .position = GetDummyPosition(*target, look ? look->StartDummy : Dummy_middle_0),
                             .mapPosition = mapPosition,
                             .rotation = ToRadians(target->Rotation().EulerAngles().y),
                             .onDriver = onDriver});
}

Ref<FXActor> FXActorDirector::Play(int id, const Vector3& position, float rotation, int creatorID) {
    const FXData* const data = Find(id);
    if (!data || !data->ShowOnThisQuality()) return nullptr;
    return GetFXActor(data, {.fromID = creatorID, .position = position, .rotation = rotation});
}

Ref<FXActor> FXActorDirector::PlayCommonEffect(int id, const Vector3& position) {
    return GetFXActor(Find(id), {.position = position});
}

Ref<FXActor> FXActorDirector::PlayUnder(int id, SceneObject& parent, const Vector3& place) {
    const Effect effect = PlayCommonEffect(id, place);
    if (!effect) return nullptr;
    effect->SetParent(&parent);
    // Set again after SetParent, so that the place counts relative to the parent.
    if (SceneObject* const object = effect->Model()->engineObject()) object->SetPosition(place);
    return effect;
}

static Vector3 PlaceOf(int actorID) {
    const DynamicCharacter* const actor = DynamicCharacterDirector::Find(actorID);
    return actor ? actor->Position() : Vector3();
}

Ref<FXActor> FXActorDirector::PlayLinkEffect(int id, int fromID, int toID) {
    return GetFXActor(Find(id), {.fromID = fromID, .toID = toID, .position = PlaceOf(fromID)});
}

Ref<FXActor> FXActorDirector::PlayLinkEffectMap(int id, int fromID, const Vector3& position) {
    return GetFXActor(Find(id), {.fromID = fromID, .position = PlaceOf(fromID), .mapPosition = position});
}

Ref<FXActor> FXActorDirector::PlayUIEffect(int id, SceneObject* parent, const Vector2& pivot) {
    if (!parent) return nullptr;
    const FXData* const data = FXDataMgr::Instance().GetFXData(id);
    const FXModelData* const look = data ? data->DefaultModelData() : nullptr;
    if (!look) {
        GameLogging::Error("Effect {0} or its model is missing from the effect table", id);
        return nullptr;
    }
    // The stretch component is looked up one level above the parent. Without it, or if its scale
    // isn't positive, the factor is 1; a stretch of 1.5 and a model scale of 2 give 3.
    const SceneObject* const above = parent->Parent();
    const auto* const stretch = above ? above->Get<GameUI::UIRectStretchScale>() : nullptr;
    const float scale = stretch && stretch->scale() > 0 ? stretch->scale() : 1;
    return GetFXActor(data, {.position = look->OffsetPosition,
                             .rotation = look->OffsetRotate.y,
                             .scale = scale * look->Scale,
                             .parent = parent,
                             .pivot = pivot});
}

Ref<FXActor> FXActorDirector::PlayUIEffectRefreshOrder(int id, SceneObject* parent) {
    const Effect effect = PlayUIEffect(id, parent);
    if (effect)
        if (auto* const screen = dynamic_cast<UIActorModelHelper*>(effect->Model()->Helper()))
            screen->RefreshOrder();
    return effect;
}

// True if another effect may be played.
bool FXActorDirector::CanPlayEffect(const FXData& data, const FXActorCreateInfo& info) const {
    if (data.FXActorType == EFX_UI) return true;
    const auto same = [&](const Effect& effect) { return effect->ID() == data.ID; };
    const auto sameThere = [&](const Effect& effect) {
        return same(effect) && effect->TargetID == info.toID;
    };
    // With 10 effects of this id running another may start, with 11 none, whatever actor they are
    // on. UI effects have already returned.
    if (Count(same) >= maxWithSameId) return false;
    if (data.LimitEffectMaxNumber > 0) return Count(sameThere) <= data.LimitEffectMaxNumber;
    const FXModelData* const look = data.DefaultModelData();
    if (look && look->IsLoop) return true;   // the previous one may still be fading
    // A one-shot effect is refused while the role's model still has the same one. For kinds other
    // than EFX_CHARACTOR the target stays null and the effect may play.
    const DynamicCharacter* const target =
        data.FXActorType == EFX_CHARACTOR ? DynamicCharacterDirector::Find(info.toID) : nullptr;
    return !target || !target->RoleModel() || !target->RoleModel()->HasFX(data.ID);
}

Ref<FXActor> FXActorDirector::GetFXActor(const FXData* data, FXActorCreateInfo info) {
    if (!data) return nullptr;
    // Joining comes before CanPlayEffect, so the limits don't apply to it. The new caller's
    // position and creator are dropped in favor of the running effect's. One with UsingNum 0 has
    // been released by all its users, so it isn't joined again.
    for (const Effect& effect : actors_)
        if (effect->ID() == data->ID && effect->TargetID == info.toID && effect->IsShared() &&
            effect->UsingNum > 0) {
            ++effect->UsingNum;
            return effect;
        }
    if (!CanPlayEffect(*data, info)) return nullptr;
    if (data->FXActorType == EFX_NONE) {
        GameLogging::Error("Effect {0} has no type; not shown", data->ID);
        return nullptr;
    }

    const DynamicCharacter* const from = DynamicCharacterDirector::Find(info.fromID);
    const DynamicCharacter* const to = DynamicCharacterDirector::Find(info.toID);
    if (from) info.creatorTeam = from->Team;
    if (to) info.targetTeam = to->Team;
    if (to && data->FXActorType == EFX_CHARACTOR) {
        if (const CharacterModelData* const body = to->ModelData())
            info.scale = body->EffectScale;
        else
            GameLogging::Error("Can't scale effects on role {0}: it has no model", to->StaticData().RoleID);
    }

    const auto skin = Core().Proxy<FXSkinFactory>().Get(data->DefaultSkinID, {});
    if (!skin) {
        GameLogging::Error("Effect {0} has no skin {1}; not shown", data->ID, data->DefaultSkinID);
        return nullptr;
    }
    // The order matters: Model() dereferences CurFXSkin, AddFXControllers chooses by the static
    // data passed to Init, and the effect is in actors_ before OnEnter, so code run from there can
    // already find it.
    const auto effect = make<FXActor>();
    effect->Core = &Core();
    effect->CurFXSkin = skin;
    effect->Init(*data);
    AddFXControllers(*effect);
    effect->SetParam(info);
    actors_.push_back(effect);
    ActorResStatisticsTool::Report(StatisticsType::FXActor, data->ID * 100LL, ActorStatisticsArgs::Add);
    effect->OnEnter();
    return effect;
}

void FXActorDirector::PendingStop(const Effect& effect) {
    if (effect.Empty()) return GameLogging::Warn("Can't end a null effect");
    if (effect && effect->UsingNum > 0) --effect->UsingNum;
}

void FXActorDirector::Stop(const Effect& effect, bool immediate) {
    if (effect.Empty()) return GameLogging::Warn("Can't stop a null effect");
    PendingStop(effect);
    // With two users of a shared effect, the first Stop lowers UsingNum from 2 to 1 and returns
    // here; the second lowers it to 0 and ends the effect. One that isn't shared ends at the first
    // Stop, and one that is already ending isn't ended again.
    if (!effect || (effect->IsShared() && effect->UsingNum > 0) || !effect->IsAlive()) return;
    effect->End();
    if (immediate && effect->State == FXActor::FX_ACTOR_STATE_CYCLE) RemoveActor(*effect);
}

void FXActorDirector::RemoveActor(FXActor& effect) {
    // Keeps the effect alive after the list lets go of it. If it isn't in the list, nothing is
    // released a second time.
    const Effect leaving = &effect;
    if (std::erase(actors_, leaving) == 0) return;
    ActorResStatisticsTool::Report(StatisticsType::FXActor, effect.ID() * 100LL, ActorStatisticsArgs::Remove);
    effect.OnExit();
    // Held separately because the skin is still needed after Dispose. It is reset before the pool
    // can hand it to the next effect.
    const auto skin = effect.CurFXSkin;
    effect.Dispose();
    skin->Reset();
    Core().Proxy<FXSkinFactory>().Recycle(skin);
}

FXActor* FXActorDirector::FindActor(int instanceID) const {
    const auto found = std::ranges::find(actors_, instanceID, &FXActor::InstanceID);
    return found == actors_.end() ? nullptr : found->get();
}

bool FXActorDirector::SetFxActorVisible(int instanceID, bool visible) {
    FXActor* const effect = FindActor(instanceID);
    // Visibility controllers set this value again on their updates while the effect is alive.
    if (effect) effect->Visible.SetValue(visible);
    return effect;
}

// Finished effects are removed in the next frame.
void FXActorDirector::Update(float elapse) {
    // Runs backwards because RemoveActor erases from actors_: only entries already visited move.
    for (std::size_t i = actors_.size(); i-- > 0;)
        if (actors_[i]->State == FXActor::FX_ACTOR_STATE_CYCLE) RemoveActor(*actors_[i]);
    // An update may play or remove effects, so the size is read anew on each pass and the copied
    // reference keeps the current effect alive. Effects added meanwhile are updated in the same
    // frame.
    for (std::size_t i = 0; i < actors_.size(); ++i) Effect(actors_[i])->OnUpdate(elapse);
}

void FXActorDirector::OnEnd() {
    while (!actors_.empty()) RemoveActor(*actors_.back());
}

void FXActorBusiness::OnUpdate(float elapse) { Context()->FindTool<FXActorDirector>()->Update(elapse); }
