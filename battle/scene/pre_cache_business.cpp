/*
 * Loads what a battle will need while the loading screen is up, and keeps pools of scene objects
 * for reuse. Once the data of all users is there, OnEvent_AllUser collects the list of assets,
 * adds up total_ and starts one coroutine. That coroutine works through the list over many frames
 * and reports each step with Count, so the sum and the steps have to match. Tables come first,
 * since later steps look things up in them, and the atlases come near the end. The end of the
 * battle or of the scene stops the coroutine wherever it is waiting.
 */
#include "battle/scene/pre_cache_business.h"
#include "base/fatal_define.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/skill_reactables.h"
#include "battle/behavior/ai_actor.h"
#include "battle/effects/buff_data.h"
#include "battle/effects/fx_actor.h"
#include "battle/scene/progressors.h"
#include "battle/view/events.h"
#include "core/assets/assets_define.h"
#include "core/behavior/behavior_player.h"
#include "core/models/asset_gpu_loader.h"
#include "core/models/shader_mgr.h"
#include "core/panels/panel_classes.h"
#include "core/panels/ui_universe_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/effects/ui_fx_sprite.h"
#include "engine/render/renderer.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/actors/skill_tables.h"
#include "lobby/login/events.h"
#include "lobby/players/hero_pictures.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/prepare/items/battle_shop_pages.h"
#include "lobby/recharge/vip_tables.h"
#include "lobby/shop/recharge_ui_data.h"
#include "platform/device/device.h"

namespace Event = UILogicEventDefine;
using List = PreCacheDataCollection;

// Registers as a progressor before the start, and listens this early for the end of the battle, so
// that an end before OnStart still prevents the loading.
void BasePreCacheDataBusiness::OnInit() {
    ProgressorMgr::Instance().AddProgressor(*this);
    Listen<&BasePreCacheDataBusiness::OnBattleEndStopLoad>(Event::UILogicEvent_Battle_End_InLoading);
}

void BasePreCacheDataBusiness::OnStart() {
    Listen<&BasePreCacheDataBusiness::OnEvent_AllUser>(Event::UILogicEvent_LoadingAllUser);
    // The users may already be complete, in which case the loading must not wait for another
    // event. If the event comes as well, started_ makes the second call return.
    if (UserInfoManager::Instance().IsAllUser) OnEvent_AllUser();
}

// The loading stops before the atlases are deleted, so the coroutine can't go on to fill or apply
// them.
void BasePreCacheDataBusiness::OnEnd() {
    Stop();
    ResourcesMgr::Instance().DeleteAllSpriteAtlas();
}

void BasePreCacheDataBusiness::OnDispose() { ProgressorMgr::Instance().RemoveProgressor(*this); }
// Empties routine_ while passing on its old value, so a second call doesn't stop the same
// coroutine again.
void BasePreCacheDataBusiness::Stop() { Core().Coroutine().Stop(std::exchange(routine_, {})); }

void BasePreCacheDataBusiness::OnBattleEndStopLoad() {
    isBattleEnd_ = true;
    Stop();
}

// The order matters: the list must be complete and the panels named before the sum is taken, and
// the sum must stand before the coroutine starts counting against it.
void BasePreCacheDataBusiness::OnEvent_AllUser() {
    if (isBattleEnd_) return GameLogging::Info("The battle ended before it was loaded");
    if (std::exchange(started_, true)) return;
    List& list = Data();
    list.LoadAllUser();
    list.LoadFinish();
    InitUIPanelElement();
    // These entries weigh as much as their number of copies: two entries with counts of 3 and 1
    // add 4. The paths, panels and states below weigh 1 each.
    for (int kind = 0; kind < List::KindCount; ++kind)
        for (const auto& entry : list.Sorted(List::Kind(kind))) total_ += entry.Count;
    for (const auto* const paths :
         {&list.m_allSkillData, &list.m_allSkillReactable, &list.m_allSound, &list.m_dicActorData, &panels_})
        total_ += int(paths->size());
    total_ += int(list.m_dicGos.size() + list.m_skillBuffData.size());
    routine_ = Core().Coroutine().Start(LoadPreCacheElement());
}

// Graphics drivers compile a shader when something is first drawn with it, and some do so again for another
// way of blending or another kind of picture. That may take 50 ms, and more without a graphics card. So these
// are the ways in which bodies often look during a battle, and what a dead player sees.
static std::vector<Ref<Material>> LateLooks() {
    // Four placements times two kinds make 8 materials; with the water reflection and the two grey
    // effects, the coroutine draws 11 looks.
    constexpr int places[] = {ShaderFlag_None, ShaderFlag_Alpha, ShaderFlag_WaterHeight,
                              ShaderFlag_Alpha | ShaderFlag_WaterHeight};
    std::vector<Ref<Material>> looks;
    for (const int place : places)
        for (const int kind : {ShaderFlag_None, ShaderFlag_TBA})
            looks.push_back(ShaderHelper::GetMaterial(place | kind));
    looks.push_back(ShaderHelper::GetMaterial(ShaderFlag_WaterReflect));
    for (const char* const name : {ShaderDefine::KORVAN_FX_GREY_OUT, ShaderDefine::KORVAN_FX_GREY_OUT_SIMPLE})
        looks.push_back(make<Material>(ShaderMgr::Find(name)));
    return looks;
}

// Draws a square that lies wholly outside the visible area. Nothing appears, but the driver has to
// prepare the material's shaders as for a real draw.
static void DrawBesideScreen(const Ref<Material>& material) {
    VertexBuilder quad;
    quad.AddQuad({2, 2}, {3, 3}, {}, {0, 0}, {1, 1});   // the screen ends at 1
    DrawCall call;
    call.mesh = make<Mesh>();
    quad.CopyTo(*call.mesh);
    // Two triangles with three corners each.
    call.count = 6;
    call.material = material;
    RenderDevice& device = Renderer::Get().Device();
    device.Begin(nullptr, std::nullopt, false);
    device.SetView({});
    device.Draw(call);
    // Further passes are drawn separately, so that they are prepared too.
    for (const Ref<Material>& pass : material->Passes()) {
        call.pass = pass;
        device.Draw(call);
    }
    device.End();
}

// Spread over many frames, so that the loading screen stays responsive.
Routine BasePreCacheDataBusiness::LoadPreCacheElement() {
    List& list = Data();
    // One look per frame, so that the delays of slow drivers don't add up in a single frame.
    for (const Ref<Material>& look : LateLooks()) {
        DrawBesideScreen(look);
        co_await EndOfFrame{};
    }
    // Must come before the actors, the state icons and the atlases, which look up characters,
    // skills and states in these tables.
    LoadTables();
    for (const auto& [path, count] : list.m_dicGos) {
        CacheGODataMgr::Instance().PreCacheGo(path, count);
        // Counts 1 per path however many copies are made, as total_ includes only the number of
        // paths.
        Count();
    }
    co_await EndOfFrame{};
    for (const std::string& panel : panels_) {
        LoadPanel(panel);
        Count();
        co_await EndOfFrame{};
    }
    LoadShopIcons();
    for (const std::string& bank : list.m_allSound) {
        WwiseController::Instance().LoadHeroSkinBank(bank);
        Count();
    }
    co_await EndOfFrame{};
    LoadKillFrames();
    LoadLatePictures();
    for (const auto& entry : list.Sorted(List::Actors)) {
        LoadActor(entry);
        // Counted here and not in LoadActor, which has several early returns; an actor that can't
        // be loaded still moves the progress on.
        Count(entry.Count);
        co_await EndOfFrame{};
    }
    for (const auto& entry : list.Sorted(List::UiFxs)) {
        // The entries hold skin ids, while this factory is asked by actor.
        Core().Proxy<GameUI::UIFxSpriteFactory>().Cache(ActorOfSkin(entry.Id), entry.Count, {false});
        Count(entry.Count);
    }
    for (const auto& entry : list.Sorted(List::FxActors)) LoadEffect(entry);
    co_await EndOfFrame{};
    for (const auto& entry : list.Sorted(List::AiActors)) {
        AIActorDirector::CacheSkins(Core(), ActorOfSkin(entry.Id), entry.Count);
        Count(entry.Count);
    }
    constexpr int lowMemoryMb = 1500;
    // Devices with less than 1500 MB of memory keep one copy of each behavior tree instead of two:
    // 1024 gives 1, and exactly 1500 gives 2.
    const int trees = Device::Instance().GetRamTotalMemSize() < lowMemoryMb ? 1 : 2;
    for (const std::string& path : list.m_behaviors) Core().Proxy<BehaviorFactory>().Cache(path, trees);
    // Fills the atlases, which must happen before they are applied in the next step.
    BatchUIAtlas();
    ResourcesMgr::Instance().ApplyAllSpriteAtlas();
    AssetGPULoader::PreLoadObjects();
    // The steps above still read the list, so it is cleaned only after the last of them.
    list.CleanPreloadData();
    // The count may have ended below total_, because LoadEffect doesn't count the effects it
    // skips. This last tick doesn't depend on it.
    progress_.Tick(100);
    // The coroutine is about to end by itself, so a later Stop must not find its handle.
    routine_ = {};
    GameLogging::Info("The battle's assets are loaded");
}

void BasePreCacheDataBusiness::LoadTables() {
    const List& list = Data();
    for (const std::string& path : list.m_dicActorData) {
        DynamicCharacterDataMgr::Instance().Load(path);
        Count();
    }
    for (const int state : list.m_skillBuffData) {
        // The result isn't needed here: the lookup is made ahead of time so that the state's data
        // is there when LoadLatePictures asks for it.
        BuffDataMgr::Instance().GetStateItemData(state);
        Count();
    }
    // The last parameter only tells the compiler the type of the table; its null pointer is never
    // read. A table that can't be loaded still counts, which keeps the progress in step with
    // total_.
    const auto load = [&]<class Object>(const std::vector<std::string>& paths, auto& manager, Object*) {
        for (const std::string& path : paths) {
            if (auto table = ResourcesMgr::Instance().GetRes<Object>(path)) manager.Load(std::move(*table));
            Count();
        }
    };
    load(list.m_allSkillReactable, SkillSkinReactableMgr::Instance(), (SkillSkinReactableObject*)nullptr);
    load(list.m_allSkillData, SkillDataMgr::Instance(), (SkillDataObject*)nullptr);
}

// Skips panels that the content names but that no longer exist.
void BasePreCacheDataBusiness::LoadPanel(const std::string& panel) {
    if (!PanelClasses::Has(panel)) return;
    for (const Ref<UIUniverse>& universe : Core().Proxy<UIUniverseFactory>().Cache(panel))
        universe->SwitchView(universe->ViewName());
}

// Requests the icon of each item on the shop pages; ids without an item are passed over.
void BasePreCacheDataBusiness::LoadShopIcons() {
    for (const BattleMapItemData& row : BattleMapItemDataMgr::Instance().All())
        for (const std::vector<int>& column : row.page.columns)
            for (const int id : column)
                if (const BattleItemData* const item = BattleItemDataMgr::Instance().Get(id))
                    Core().Resource().GetRes<Sprite>(item->iconPath);
}

void BasePreCacheDataBusiness::LoadKillFrames() {
    for (const auto& [uid, player] : SummonerMgr::Instance().All()) {
        // Referees have no kill frame, and neither does a player for whose VIP level none is
        // found.
        const VipPrivilegeItemData* const frame =
            player->IsReferee() ? nullptr : RechargeUIDataMgr::GetKillFrame(player->SummonerInfo->VipLevel);
        if (!frame) continue;
        for (const std::string& path : {frame->imagePath, frame->imagePathRed})
            if (!path.empty()) Core().Resource().GetRes<Sprite>(path);
    }
}

// Pictures that are first shown in the middle of a battle: the icons of states, the rings around towers, and
// the card on the page of the player's hero.
void BasePreCacheDataBusiness::LoadLatePictures() {
    // Relies on LoadTables having gone through the same states; those without data are left out.
    for (const int state : Data().m_skillBuffData)
        if (const BuffData* const data = BuffDataMgr::Instance().GetStateItemData(state))
            Core().Resource().GetRes<Sprite>(data->m_IconPath);
    for (const std::string_view ring :
         {AssetsDefine::Image::SkillSketch003, AssetsDefine::Image::SkillSketch006})
        Core().Resource().GetRes<Texture>(std::string(ring));
    if (const CharacterCardData* const card =
            CharacterCardDataMgr::Instance().Get(Data().m_playerActorSkinId))
        Core().Resource().GetRes<Texture>(card->cardPath);
}

void BasePreCacheDataBusiness::LoadEffect(const List::LoadActorInfo& entry) {
    const int id = ActorOfSkin(entry.Id);
    const FXData* const data = FXDataMgr::Instance().GetFXData(id);
    if (!data) return GameLogging::Error("Can't preload effect {0}: it is missing from the effect table", id);
    // An effect that isn't shown at the current quality takes up no memory.
    if (!data->ShowOnThisQuality()) return;
    Core().Proxy<FXSkinFactory>().Cache(data->DefaultSkinID, entry.Count);
    Count(entry.Count);
}

// Caches copies of an actor's skin and then requests the icons of its role. Each missing piece of
// data ends the method quietly, so icons can be missing even though the skin was cached.
void BasePreCacheDataBusiness::LoadActor(const List::LoadActorInfo& entry) {
    const int role = ActorOfSkin(entry.Id), number = SkinNumber(entry.Id);
    const DynamicCharacterData* const data = DynamicCharacterDataMgr::Instance().GetData(role);
    const CharacterData::SkinData* skin = data ? data->GetServerSkinData(number) : nullptr;
    // A skin number that the role doesn't know falls back to the role's default skin, but the
    // copies are still cached under the requested id.
    if (data && !skin) skin = data->DefaultSkinData();
    if (!skin || !skin->skinData()) return;
    RoleSkinFactory::Request request{*skin};
    // The request is recorded as an argument so that the factory builds the copies for this skin.
    Core().Proxy<RoleSkinFactory>().Cache(int(entry.Id), entry.Count, {EventArg::Record(request)});
    const CharacterSkinData* const defaultSkin = data->DefaultCharacterSkinData();
    const CharacterModelData* const model = defaultSkin ? defaultSkin->DefaultModelData() : nullptr;
    if (!model) return;
    const bool isPlayers = std::ranges::count(Data().allUserHeadID, role);   // their icons are in an atlas
    // For the heroes of players the square icon is left out here, because BatchUIAtlas packs it;
    // the other icon is requested for each role. Both come from the default skin's model,
    // whichever skin is worn.
    for (const std::string& path : {isPlayers ? "" : model->SquareIconPath, model->IconPath})
        if (!path.empty()) Core().Resource().GetRes<Sprite>(path);
}

// Names the panels that players and spectators share. Overrides call this first and then add their
// own, so that the shared ones are loaded too.
void BasePreCacheDataBusiness::InitUIPanelElement() {
    AddUIPanels({"MagicSingingPanel", "ChangeViewPanel", "BattleRebornPanel", "BattleNoticePanel",
                 "AutoHideableRaycastPanel", "BattleDeathPanel"});
}

// Names must be added before OnEvent_AllUser takes the size of panels_, or the progress would
// count more steps than the total contains.
void BasePreCacheDataBusiness::AddUIPanels(std::initializer_list<const char*> panels) {
    panels_.insert(panels_.end(), panels.begin(), panels.end());
}

// ---- For players and for spectators

void NormalPreCacheDataBusiness::InitUIPanelElement() {
    BasePreCacheDataBusiness::InitUIPanelElement();
    AddUIPanels({"BattleNumberEffectPanel",
                 "BattleHeadPanel",
                 "BattleInfosPanel",
                 "BattleMinimapControlPanel",
                 "BattlePetPanel",
                 "BattleShopButtonPanel",
                 "BattleTeamPanel",
                 "HeroBuffPanel",
                 "JoystickPanel",
                 "MinimapPanel",
                 "SignalPanel",
                 "BattleMoveCameraPanel",
                 "MoveJoystickPanel",
                 "BattleCancelSkillPanel",
                 "BattleLockedHeroPanel",
                 "BattleShopPanel",
                 "BattleSettingPanelTab",
                 "SurrenderPanel",
                 "BattleTalkPanel",
                 "BattleTalkMsgPanel",
                 "BattleTalkTipPanel",
                 "BattleMsgInfoPanel",
                 "BattleRecordPanel",
                 "BattlePlayerHeroInfoPanel",
                 "BattleDeathDetailsPanel",
                 "CameraEffectPanel"});   // waits for its hero to be hit
}

void WatchPreCacheDataBusiness::InitUIPanelElement() {
    BasePreCacheDataBusiness::InitUIPanelElement();
    AddUIPanels({"BattleWatchOptionsPanel", "BattleWatchStatisticsPanel", "BattleWatchMainPanel",
                 "BattleWatchAnalyticalPanel"});
}

// Packs the icons of the player's skills and the heads of the heroes into two atlases of 512 by
// 512, at 85% and 50% of their size. The tables must be loaded by now. A missing atlas is
// tolerated: its pictures just aren't packed.
void NormalPreCacheDataBusiness::BatchUIAtlas() {
    constexpr int size = 512;
    constexpr float skillScale = 0.85f, headScale = 0.5f;
    ResourcesMgr& resources = ResourcesMgr::Instance();
    const auto atlas = [&](const char* name, float scale) {
        resources.CreateSpriteAtlas(name, size, size, scale);
        return resources.GetSpriteAtlas(name);
    };
    SkillDataMgr& skills = SkillDataMgr::Instance();
    SpriteAtlasPacker* const forSkills = atlas("HeroSkill", skillScale);
    const auto add = [&](const SkillModel& skill) {
        if (forSkills && !skill.IconPath.empty()) forSkills->AddPackedSprite(skill.IconPath);
    };
    if (const SkillDataSet* const heroSkills =
            skills.GetSkillDataSet(ActorOfSkin(Data().m_playerActorSkinId)))
        for (const SkillData& skill : heroSkills->ListSkillData) add(skill.SkillModel);
    else
        GameLogging::Error("The player's hero {0} has no skills", ActorOfSkin(Data().m_playerActorSkinId));
    if (const SkillDataSet* const common = skills.CommonDataSet())
        for (const auto& [skill, levels] : common->ListSkillData) {
            // The common set holds the talents of everyone, but only the one the player has chosen
            // is packed. Item, eye and town portal skills are packed whatever their id.
            const bool isTalent = skill.Type == SK_SUMMOR && skill.ID == Data().m_playerTalentSkillId;
            if (isTalent || skill.Type == SK_ITEM || skill.Type == SK_EYE || skill.Type == SK_EYE_TRUE ||
                skill.Type == SK_TOWN_PORTAL)
                add(skill);
        }
    else
        GameLogging::Error("The skills common to all heroes are missing");

    SpriteAtlasPacker* const forHeads = atlas("HeroHead", headScale);
    // These are the same heroes whose square icons LoadActor leaves out, so the two places must
    // change together.
    for (const int hero : Data().allUserHeadID) {
        const DynamicCharacterData* const data = DynamicCharacterDataMgr::Instance().GetData(hero);
        const CharacterSkinData* const skin = data ? data->DefaultCharacterSkinData() : nullptr;
        const CharacterModelData* const model = skin ? skin->DefaultModelData() : nullptr;
        if (!model)
            GameLogging::Error("Can't preload the head of role {0}: it has no model", hero);
        else if (forHeads)
            forHeads->AddPackedSprite(model->SquareIconPath);
    }
}

// ---- Object pool

void CacheGODataMgr::PreCacheGo(const std::string& path, int count) {
    // Loads each copy and puts it straight into the pool, inactive. An empty path or a count of 0
    // or less does nothing, and a failed load adds nothing.
    for (; !path.empty() && count > 0; --count)
        if (const Ref<SceneObject> object = Load(path, "PreCacheGo")) RecycleGo(path, object);
}

// Hands out an active object, the most recently returned one if the pool has any, or else a newly
// loaded one. The result is null for an empty path or a failed load. The object leaves the pool,
// so the caller has to give it back with RecycleGo under the same path.
Ref<SceneObject> CacheGODataMgr::GetGO(const std::string& path) {
    if (path.empty()) return nullptr;
    // Keyed by a hash that ignores case, so spellings of a path that differ only in case share one
    // pool. RecycleGo has to use the same key.
    auto& idle = idleObjects_[JavaHashCodeIgnoreCase(path)];
    Ref<SceneObject> object;
    if (idle.empty())
        object = Load(path, "GetGO");
    else {
        object = idle.back();
        idle.pop_back();
    }
    if (object) object->SetActive(true);
    return object;
}

void CacheGODataMgr::RecycleGo(const std::string& path, const Ref<SceneObject>& object) {
    if (!object) return;
    // Deactivated while idle; GetGO activates it again.
    object->SetActive(false);
    idleObjects_[JavaHashCodeIgnoreCase(path)].push_back(object);
}

// A failure is reported with the name of the calling method and then returned as null, so callers
// have to check.
Ref<SceneObject> CacheGODataMgr::Load(const std::string& path, std::string_view caller) {
    const Ref<SceneObject> object = ResourcesMgr::Instance().GetRes<SceneObject>(path);
    if (object)
        ResourcesMgr::Instance().Unload(object);
    else
        GameLogging::Fatal(FatalDefine::ResException, "{0} can't load {1}", caller, path);
    return object;
}

void CacheGODataMgr::OnUnload() {
    // Takes the pools out of the member before going through them, so that idleObjects_ is already
    // empty while the objects are handed back.
    for (const auto& [path, objects] : std::exchange(idleObjects_, {}))
        for (const Ref<SceneObject>& object : objects) ResourcesMgr::Instance().RecycleRes(object);
}
