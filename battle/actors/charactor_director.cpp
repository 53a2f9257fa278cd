/*
 * Creates the actors of a battle, registers them, passes updates on to them and removes them. A
 * new actor is built completely, then receives its number, is registered and enters. dicAll_ finds
 * actors by number, while inOrder_ keeps the order in which they came. Removal takes an actor out
 * of dicAll_ at once, but its emptied entry in inOrder_ stays until the next update.
 */
#include "battle/actors/charactor_director.h"
#include "battle/actors/creators.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_skin.h"
#include "core/events/game_event_manager.h"

// Fills in info.param for the caller if it was empty. An unknown skin is replaced by the role's
// default one; null is returned if there is no role data, no usable skin or no controllers.
Ref<DynamicCharactor> DynamicCharactorDirector::Create(CharactorCreateInfo& info) {
    if (!info.param) info.param = DynamicCharactorDataMgr::Instance().GetData(info.mRoleId);
    if (!info.param) return nullptr;
    const CharactorData::SkinData* skin = info.param->GetServerSkinData(info.mSkinId);
    if (!skin) skin = info.param->DefaultSkinData();
    if (!skin || !skin->skinData()) {
        GameLogging::Error("Role {0} has no skin {1}, and no other one: he can't appear", info.param->RoleID,
                           info.mSkinId);
        return nullptr;
    }
    const auto actor = make<DynamicCharactor>();
    actor->Core = &Core();
    actor->Team = info.mTeamId;
    RoleSkinFactory::Request request{*skin};
    // Role 105 with skin 2 gives the key 10502; skin numbers from 0 to 99 keep the keys of
    // different roles apart.
    actor->CurSkin =
        Core().Proxy<RoleSkinFactory>().Get(info.mRoleId * 100 + info.mSkinId, {EventArg::Record(request)});
    actor->Init(*info.param);
    // Controllers are chosen by the actor's role and side, so the team and the static data must be
    // set before.
    if (!ActorCreators::AddControllers(*actor)) return nullptr;
    actor->CurSkin->SetContext(actor.get());
    if (actor->Is(EROLE_SHOP)) actor->EnableRender(false);
    return actor;
}

Ref<DynamicCharactor> DynamicCharactorDirector::AddDynamicCharactor(CharactorCreateInfo& info) {
    // A skin of -1 means that a child takes both skin and team from its parent. Without a parent
    // it stays -1.
    if (const DynamicCharactor* const parent = GetDynamicCharactor(info.mParentActorID);
        parent && info.mSkinId == -1) {
        info.mSkinId = parent->CurSkin->RelativeSkinID();
        info.mTeamId = parent->Team;
    }
    // A number belongs to one actor at a time. The old one is removed even if creating the new one
    // then fails.
    if (DynamicCharactor* const old = GetDynamicCharactor(info.mActorId)) RemoveDynamicCharactor(*old);
    const Ref<DynamicCharactor> actor = Create(info);
    if (!actor) {
        GameLogging::Error("Actor {0} can't be made: role {1} with skin {2}", info.mActorId, info.mRoleId,
                           info.mSkinId);
        return nullptr;
    }
    // Sets the number that is the key below. OnEnter comes last, when the actor is already
    // registered.
    actor->SetParam(info, *this);
    dicAll_[actor->InstanceID()] = actor;
    inOrder_.push_back(actor);
    actor->OnEnter();
    return actor;
}
void DynamicCharactorDirector::RemoveDynamicCharactor(DynamicCharactor& actor) {
    const Ref<DynamicCharactor> leaving = &actor;
    const auto found = dicAll_.find(actor.InstanceID());
    // A second removal, or one of an actor whose number now belongs to another, ends here, so the
    // skin is recycled only once.
    if (found == dicAll_.end() || found->second != leaving) return;
    // Erased before the event, so listeners no longer find the actor in dicAll_, though its object
    // still exists.
    dicAll_.erase(found);
    ActorRemoveArgs args{actor.InstanceID()};
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::ELE_ACTOR_EXIT, {}, EventArg::Record(args));
    actor.OnExit();
    const Ref<RoleSkin> skin = actor.CurSkin;
    actor.Dispose();
    Core().Proxy<RoleSkinFactory>().Recycle(skin);
}

void DynamicCharactorDirector::SwapInstanceID(DynamicCharactor& a, DynamicCharactor& b) {
    const bool hasA = GetDynamicCharactor(a.InstanceID()), hasB = GetDynamicCharactor(b.InstanceID());
    if (!hasA) GameLogging::Error("Actor {0} can't give up his number: he has gone", a.InstanceID());
    if (!hasB) GameLogging::Error("Actor {0} can't give up his number: he has gone", b.InstanceID());
    if (!hasA || !hasB) return;
    // The entries change places while both actors still have their old numbers, which are the
    // keys. With 5 and 900, entry 5 first gets the other actor, and then the actors exchange
    // numbers to match.
    std::swap(dicAll_[a.InstanceID()], dicAll_[b.InstanceID()]);
    a.SwapInstanceID(b);
}
int DynamicCharactorDirector::ForgeryInstanceID(EACTORROLETYPE form, const DynamicCharactor& rider) {
    using Define = CharactorDataDefine;
    static int lastHero = Define::CLIENT_INSTANCEID_HERO_FIRST;
    static int lastVehicle = Define::CLIENT_INSTANCEID_RIDER_FIRST;   // they grow from battle to battle
    // A new entry starts as 0, which means no number yet. Later calls for the same form and rider
    // return the stored one; a form that fits neither group gets 0.
    int& id = forgeryIDs_[{form, rider.InstanceID()}];
    if (!id && form & (EROLE_HERO | EROLE_TRAIN_HERO | EROLE_FLYPET)) id = ++lastHero;
    if (!id && form & EROLE_VEHICLE) id = ++lastVehicle;
    return id;
}

void DynamicCharactorDirector::SetEnable(bool enable) {
    enable_ = enable;
    ForEach([=](DynamicCharactor& actor) { actor.SetEnable(enable); });
}
void DynamicCharactorDirector::OnUpdate(float elapse) {
    // Swept even while updates are disabled, so removed actors don't pile up.
    std::erase_if(inOrder_, [](const Ref<DynamicCharactor>& actor) { return !actor; });
    if (enable_) ForEach([=](DynamicCharactor& actor) { actor.OnUpdate(elapse); });
}
void DynamicCharactorDirector::OnDispose() {
    ForEach([this](DynamicCharactor& actor) { RemoveDynamicCharactor(actor); });
    inOrder_.clear();
}

DynamicCharactor* DynamicCharactorDirector::FindRole(int roleID) const {
    const auto found = std::ranges::find_if(inOrder_, [=](const Ref<DynamicCharactor>& actor) {
        // Entries of removed actors can still be here until the next update, hence the check.
        return actor && actor->StaticData().RoleID == roleID;
    });
    return found == inOrder_.end() ? nullptr : found->get();
}
