/*
 * Builds battle actors, registers them and takes them out again. An actor passes through role
 * data, skin and controllers, then gets its id and joins the id map and the creation-order list
 * before it enters the battle. The map decides who is in the battle, while loops and role searches
 * walk the list. Removal takes the map entry away first, then announces the exit, disposes the
 * actor and recycles its skin.
 */
#include "battle/actors/character_director.h"
#include "battle/actors/creators.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_skin.h"
#include "core/events/game_event_manager.h"

// Fills info.param if the caller left it empty, so the caller's info changes. A skin that the role
// doesn't have falls back to the role's default.
Ref<DynamicCharacter> DynamicCharacterDirector::Create(CharacterCreateInfo& info) {
    if (!info.param) info.param = DynamicCharacterDataMgr::Instance().GetData(info.mRoleId);
    if (!info.param) return nullptr;
    const CharacterData::SkinData* skin = info.param->GetServerSkinData(info.mSkinId);
    if (!skin) skin = info.param->DefaultSkinData();
    if (!skin || !skin->skinData()) {
        GameLogging::Error("Can't create role {0}: it has neither skin {1} nor a default skin",
                           info.param->RoleID, info.mSkinId);
        return nullptr;
    }
    const auto actor = make<DynamicCharacter>();
    actor->Core = &Core();
    actor->Team = info.mTeamId;
    RoleSkinFactory::Request request{*skin};
    actor->CurSkin = Core().Proxy<RoleSkinFactory>().Get(DefaultSkin(info.mRoleId) + info.mSkinId,
                                                         {EventArg::Record(request)});
    actor->Init(*info.param);
    if (!ActorCreators::AddControllers(*actor)) return nullptr;
    actor->CurSkin->SetContext(actor.get());
    if (actor->Is(EROLE_SHOP)) actor->EnableRender(false);
    return actor;
}

Ref<DynamicCharacter> DynamicCharacterDirector::AddDynamicCharacter(CharacterCreateInfo& info) {
    // A skin of -1 means "like the parent": the new actor then takes both skin and team from it.
    if (const DynamicCharacter* const parent = GetDynamicCharacter(info.mParentActorID);
        parent && info.mSkinId == -1) {
        info.mSkinId = parent->CurSkin->RelativeSkinID();
        info.mTeamId = parent->Team;
    }
    // The old actor leaves before the new one is built, so it is gone even if Create then fails.
    if (DynamicCharacter* const old = GetDynamicCharacter(info.mActorId)) RemoveDynamicCharacter(*old);
    const Ref<DynamicCharacter> actor = Create(info);
    if (!actor) {
        GameLogging::Error("Can't create actor {0} (role {1}, skin {2})", info.mActorId, info.mRoleId,
                           info.mSkinId);
        return nullptr;
    }
    // Must precede the map insertion, which reads the id that info brings.
    actor->SetParam(info, *this);
    actors_[actor->InstanceID()] = actor;
    orderedActors_.push_back(actor);
    actor->OnEnter();
    return actor;
}

void DynamicCharacterDirector::RemoveDynamicCharacter(DynamicCharacter& actor) {
    // Keeps the actor alive after the map drops its reference.
    const Ref<DynamicCharacter> leaving = &actor;
    const auto found = actors_.find(actor.InstanceID());
    // A second removal, or an id that now belongs to another actor, ends here. As the entry is
    // erased before the event, a listener that removes the actor again does no harm.
    if (found == actors_.end() || found->second != leaving) return;
    actors_.erase(found);
    ActorRemoveArgs args{actor.InstanceID()};
    Raise(LevelEventDefine::ELE_ACTOR_EXIT, args);
    actor.OnExit();
    const Ref<RoleSkin> skin = actor.CurSkin;
    actor.Dispose();
    Core().Proxy<RoleSkinFactory>().Recycle(skin);
}

void DynamicCharacterDirector::SwapInstanceID(DynamicCharacter& a, DynamicCharacter& b) {
    const bool hasA = GetDynamicCharacter(a.InstanceID()), hasB = GetDynamicCharacter(b.InstanceID());
    if (!hasA) GameLogging::Error("Can't swap the id of actor {0}: actor not found", a.InstanceID());
    if (!hasB) GameLogging::Error("Can't swap the id of actor {0}: actor not found", b.InstanceID());
    if (!hasA || !hasB) return;
    // With ids 5 and 9, entry 5 now holds b, which receives id 5 in the next step, so keys and ids
    // match again.
    std::swap(actors_[a.InstanceID()], actors_[b.InstanceID()]);
    a.SwapInstanceID(b);
}

int DynamicCharacterDirector::LocalInstanceID(EACTORROLETYPE form, const DynamicCharacter& rider) {
    using Define = CharacterDataDefine;
    // Never reset, so ids differ between battles.
    static int lastHero = Define::CLIENT_INSTANCEID_HERO_FIRST;
    static int lastVehicle = Define::CLIENT_INSTANCEID_RIDER_FIRST;
    // A new pair starts at 0, which means no id yet; later calls find the stored one. Other forms
    // keep 0.
    int& id = forgeryIDs_[{form, rider.InstanceID()}];
    if (!id && form & (EROLE_HERO | EROLE_TRAIN_HERO | EROLE_FLYPET)) id = ++lastHero;
    if (!id && form & EROLE_VEHICLE) id = ++lastVehicle;
    return id;
}

void DynamicCharacterDirector::SetEnable(bool enable) {
    enable_ = enable;
    ForEach([=](DynamicCharacter& actor) { actor.SetEnable(enable); });
}

void DynamicCharacterDirector::OnUpdate(float elapse) {
    std::erase_if(orderedActors_, [](const Ref<DynamicCharacter>& actor) { return !actor; });
    if (enable_) ForEach([=](DynamicCharacter& actor) { actor.OnUpdate(elapse); });
}

void DynamicCharacterDirector::OnDispose() {
    // Uses the normal removal, so listeners still get exit events and skins are recycled.
    ForEach([this](DynamicCharacter& actor) { RemoveDynamicCharacter(actor); });
    orderedActors_.clear();
}

DynamicCharacter* DynamicCharacterDirector::FindRole(int roleID) const {
    const auto found = std::ranges::find_if(orderedActors_, [=](const Ref<DynamicCharacter>& actor) {
        return actor && actor->StaticData().RoleID == roleID;
    });
    return found == orderedActors_.end() ? nullptr : found->get();
}
