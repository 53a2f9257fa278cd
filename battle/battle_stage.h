/*
 * Sets up small battles for tests: StageFiles writes the content of eleven roles into a test
 * folder, and BattleStage builds a scene with actors on top of it. StageFiles is the first base
 * class, so its files exist before the panel stage and the data managers start. The methods then
 * raise the events that server messages would cause, and Frames lets battle and panel time pass.
 * Methods that return the stage can be chained in the order in which things should happen.
 */
#pragma once
#include "base/fields_json.h"
#include "base/game_time.h"
#include "battle/actors/actor_message_channel.h"
#include "battle/actors/character_director.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/events.h"
#include "battle/actors/scene_dynamic_character.h"
#include "battle/actors/skills/skill_action_mgr.h"
#include "battle/actors/skills/skill_reactables.h"
#include "battle/battle_module.h"
#include "battle/control/events.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/world/battle_data_manager.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/events/game_event_manager.h"
#include "core/panels/panel_stage.h"
#include "lobby/actors/skill_tables.h"
#include "lobby/players/summoner_mgr.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "native/packages/test_folder.h"

// The roles on a stage. Each has its own skin and skills, so that tests don't depend on the game's content.
enum StageRole : int {
    // The numbers run on from 11, so StageWoodHero is 21. Each also serves as the id of the role's
    // model and skin.
    StageHero = 11,
    StageSoldier,
    StageTower,
    StageHome,
    StageMonster,
    StageBoss,
    StagePet,
    StageEye,
    StageRider,
    StageVehicle,
    StageWoodHero
};

struct StageFiles {
    StageFiles() {
        // A role needs an entry here as well as in StageRole; without it no files are written for
        // it and its id is missing from the skill manifest.
        static constexpr std::pair<StageRole, EACTORROLETYPE> roles[] = {
            {StageHero, EROLE_HERO},       {StageSoldier, EROLE_SOLIDER},   {StageTower, EROLE_TOWER_OUTTER},
            {StageHome, EROLE_HOME},       {StageMonster, EROLE_MONSTER},   {StageBoss, EROLE_BOSS},
            {StagePet, EROLE_GROUNDPET},   {StageEye, EROLE_EYE},           {StageRider, EROLE_RIDER},
            {StageVehicle, EROLE_VEHICLE}, {StageWoodHero, EROLE_WOOD_HERO}};
        std::string ids;
        for (const auto& [role, type] : roles) {
            Write(role, type);
            ids += (ids.empty() ? "" : ", ") + std::to_string(role);
        }
        Write("configs/skill/skill_IdManifest.json", R"({"staticData": {"ids": [)" + ids + "]}}");
        // With no ids listed, SkillSkinReactableMgr finds no skin's table and doesn't load the
        // common one.
        Write("configs/SkillSkinReactable/ReactableIdManifest.json", R"({"staticData": {"ids": []}})");
        // 2 meters high, clay-colored.
        Write("actors/stage.prefab", "Node Body\n"
                                     "    Node Dummy_head_0 position=0,2,0\n"
                                     "    Node Dummy_middle_0 position=0,1,0\n"
                                     "    Node Dummy_foot_0\n");
        // Opened after the writes above; a file that comes later needs AddFile, which opens the
        // folder again and reloads the manifest.
        OpenFiles();
    }

    // Runs after PanelStage is gone but before the files member is destroyed, so the file system
    // closes while its folder object still exists.
    ~StageFiles() { IFS_Uninit(); }

    void Write(const std::string& path, const std::string& content) { files.Write("own/" + path, content); }

    // For files added after the stage is set up.
    void AddFile(const std::string& path, const std::string& content) {
        Write(path, content);
        OpenFiles();
        AssetBundleManifest::Instance().LoadManifest();
    }

    // 150 and 151 are the basic attack; 210, 211 ... the levels of the first skill, 220 ... those of the
    // second.
    static int SkillOf(StageRole role, int skill) { return role * 1000 + skill; }

    TestFolder files{"own"};

private:
    void OpenFiles() { IFS_Init(AssetFolder(), FileManager::GetIFSWorkPath(), files / "own"); }

    // The role's number is the id of its model, skin, actor and skill files, which refer to each
    // other through it; relative id 0 is the one model and skin that each role has.
    void Write(StageRole role, EACTORROLETYPE type) {
        const std::string id = std::to_string(role);
        CharacterModelDataObject model;
        model.staticModelData.ModelID = role;
        model.staticModelData.QualityPath = "Assets/EditorResources/actors/stage.prefab";
        model.staticModelData.IconPath = model.staticModelData.SquareIconPath =
            "Assets/EditorResources/ui/person.png";
        Write("configs/model/model_" + id + ".json", WriteJson(model));
        CharacterSkinDataObject skin;
        skin.staticData.SkinID = skin.staticData.DefaultModelID = role;
        skin.staticData.ModelDataList = {{.relativeID = 0, .modelID = role}};
        Write("configs/skin/skin_" + id + ".json", WriteJson(skin));
        DynamicCharacterDataObject actor;
        actor.staticData.RoleID = actor.staticData.DefaultSkinID = role;
        actor.staticData.RoleType = type;
        actor.staticData.SkinDataList = {{.relativeID = 0, .skinID = role}};
        actor.staticData.DeathDelay = 1;
        // Role types are bit masks: the test covers any type that shares a bit with EROLE_HEROS.
        // Those get -1, the rest 2.
        actor.staticData.DestroyDelay = type & EROLE_HEROS ? -1 : 2;
        if (type & EROLE_BUILDING) actor.staticData.ArmorType = ARMOR_BUILDING;
        if (type == EROLE_RIDER) {
            actor.staticData.RiderRelateHeroID = StageHero;
            actor.staticData.RiderRelateVehicleID = StageVehicle;
            actor.staticData.DefaultRideState = RIDESTATE::Normal;
        }
        Write("configs/actor/actor_" + id + ".json", WriteJson(actor));

        SkillDataObject skills;
        skills.staticData.RoleID = role;
        // Adds one skill whose levels differ only in ID and Level, so a test gets the same
        // cooldown, cost and range at each level.
        const auto add = [&](SkillType place, int first, int levels, ESkillOperationType aim,
                             float cooldown) {
            SkillData skill;
            skill.SkillModel.ID = SkillOf(role, first);
            skill.SkillModel.Type = place;
            skill.SkillModel.MaxLevel = levels;
            skill.SkillModel.OperationType = aim;
            skill.SkillModel.EnemyMask = EROLE_ARMY | EROLE_BUILDING;
            skill.SkillModel.ConditionMask = Condition_Abnormal;
            // Level ids are consecutive: the hero's first skill is 11 * 1000 + 210 = 11210, and
            // its levels are 11210, 11211 and 11212. Since the heroes' skills lie ten apart, more
            // than ten levels would run into the next skill's ids.
            for (int level = 1; level <= levels; ++level)
                skill.listLevel.push_back({.ID = SkillOf(role, first) + level - 1,
                                           .Level = level,
                                           .CDTime = cooldown,
                                           .ExpandMP = 50,
                                           .RangeLength = 4,
                                           .RangeAngle = 2,
                                           .CPTime = 200,
                                           .CBSTime = 300});
            skills.staticData.ListSkillData.push_back(skill);
        };
        add(SK_ATTACK, 150, 1, ESOP_TARGET, 0);
        if (type & EROLE_HEROS) {
            add(SK_SKILL_1, 210, 3, ESOP_DIR, 8);
            add(SK_SKILL_2, 220, 3, ESOP_POSITION, 10);
            add(SK_SKILL_3, 230, 3, ESOP_TARGET, 12);
            add(SK_SKILL_4, 240, 3, ESOP_INST, 60);
        }
        Write("configs/skill/skill_" + id + ".json", WriteJson(skills));
    }
};

// A battle without a server, for tests of everything in it: the test sends what the server would.
//
//     BattleStage stage;
//     stage.Hero(7).Soldier(8, {3, 0, 0}).Frames(20);   // the first hero is the player's own
//     stage.RaiseActorEvent(8, ELE_ACTOR_MOVE, RTSMoveArgs{...});
//     EXPECT_EQ(stage[8].Value(HERO_CURR_HP), 300);
//
// It contains the actors and their controllers. A test that needs more adds it, data first:
//
//     stage.Data<BuffDataMgr>().Business<BuffBusiness>();
struct BattleStage : StageFiles, GameUI::PanelStage {
    explicit BattleStage(Vector2 size = {1280, 720}) : PanelStage(size) {
        RegisterBattleControl();
        // The battle clock outlives a stage, so it is set again before the data and businesses are
        // added.
        Clocks::Battle().Calibration(0);
        Data<CharacterModelDataMgr>().Data<CharacterSkinDataMgr>().Data<DynamicCharacterDataMgr>();
        Data<SkillDataMgr>().Data<SkillSkinReactableMgr>().Data<SkillActionDataMgr>();
        Data<BattleDataManager>().Data<MoveJoystick>();
        // Has to be there before the businesses, since SkillActionMgr::OnStart asks the scene's
        // tools for it.
        director = &Scene().ToolSet().Add<DynamicCharacterDirector>();
        Business<ActorMessageChannel>().Business<SkillActionMgr>().Business<SceneDynamicCharacter>();
    }

    template <class T> BattleStage& Data() {
        Scene().DataSet().Add(T::Instance());
        return *this;
    }

    template <class T> BattleStage& Business() {
        Scene().BusinessSet().AddBusiness<T>();
        return *this;
    }

    SceneUniverse& Scene() { return *SceneUniverseMgr::Instance().FocusScene(); }

    DynamicCharacter& operator[](int id) {
        // Throws for an unknown id, so a wrong number fails the test with a message instead of a
        // null access; Has asks without throwing.
        if (DynamicCharacter* const actor = director->GetDynamicCharacter(id)) return *actor;
        throw std::invalid_argument("unknown actor " + std::to_string(id));
    }

    bool Has(int id) const { return director->GetDynamicCharacter(id); }

    // Adds an actor as if the server had announced it. Heroes get a player; every actor has 1000 life.
    BattleStage& Add(int id, StageRole role, const Vector3& place = {}, TeamType team = TeamA,
                     int parent = 0) {
        ActorCreateArgs args;
        args.info.mActorId = id;
        args.info.mRoleId = role;
        args.info.mTeamId = team;
        args.info.position = place;
        args.info.mParentActorID = parent;
        args.type = ActorCreateArgs::Monster;
        if (role == StageHero || role == StageRider || role == StageWoodHero) {
            // AddPlayer has to run before hasOwnHero_ is set, because it makes the player the
            // client's own only while that is false. After Hero(7).Hero(9), actor 7 has type Hero
            // and "player7" is PlayerUid; actor 9 has type Player.
            AddPlayer(id);
            args.type = std::exchange(hasOwnHero_, true) ? ActorCreateArgs::Player : ActorCreateArgs::Hero;
        }
        for (const int number : {HERO_CURR_HP, HERO_CURR_HP_LIMIT, HERO_CURR_MP, HERO_CURR_MP_LIMIT})
            args.attribs[number] = 1000;
        args.attribs[HERO_CURR_LEVEL] = 1;
        args.attribs[HERO_CURR_MIN_ATTACK] = args.attribs[HERO_CURR_MAX_ATTACK] = 60;
        Raise(LevelEventDefine::ELE_ACTOR_CREATE, args);
        return *this;
    }

    BattleStage& Hero(int id, const Vector3& place = {}, TeamType team = TeamA) {
        return Add(id, StageHero, place, team);
    }

    // The default team differs from that of Hero, so a hero and a soldier added without a team are
    // on different sides.
    BattleStage& Soldier(int id, const Vector3& place = {}, TeamType team = TeamB) {
        return Add(id, StageSoldier, place, team);
    }

    // Runs the battle for some frames of 50 ms.
    BattleStage& Frames(int count = 1) {
        while (count-- > 0) {
            // The battle clock moves first, so the panel frames run at the new battle time. frame_
            // goes on counting across calls: Frames(20) twice ends at frame 40, which is 2000 ms.
            Clocks::Battle().OnFrame(std::uint32_t(++frame_));
            time.Pass(10);
            PanelStage::Frames(2);
        }
        return *this;
    }

    // Sends an actor an event, as a battle message would.
    template <class E, class Args>
    BattleStage& RaiseActorEvent(int id, EventWith<E, DynamicCharacter> event, Args args) {
        ActorMsgChannelEventManager::Instance().RaiseEvent(event, id, args);
        return *this;
    }

    BattleStage& Move(int id, const Vector3& place, RTSMoveType type = GOALTYPE_SEEK, float face = 0) {
        // RTSMoveArgs takes z before y, the height: the place {3, 0, 5} is passed on as 3, 5, 0.
        return RaiseActorEvent(id, LevelEventDefine::ELE_ACTOR_MOVE,
                               RTSMoveArgs{id, place.x, place.z, place.y, face, type});
    }

    // Adds or removes a lasting state; state 1 is death.
    BattleStage& State(int id, int state, GameMsg::MsgState::Actiontype action, int milliseconds = 0) {
        // The same actor and state give the same InstanceID, so a later reset or del finds the
        // state that add created: state 20 of actor 7 is 7020. State numbers from 1000 up would
        // collide, as state 1020 of actor 7 equals state 20 of actor 8. The actor counts as its
        // own creator.
        ActorStateArgs args{.InstanceID = state + id * 1000,
                            .action = action,
                            .actorID = id,
                            .targetID = id,
                            .stateID = state,
                            .timeleft = milliseconds,
                            .duration = milliseconds};
        GameEventManager::Instance().RaiseEvent(LevelEventDefine::ELE_ACTOR_STATE, id, args);
        return *this;
    }

    BattleStage& Kill(int id, int milliseconds = 5000) {
        // The time is only passed along: SkillActionDataMgr ends no state when its time is up, so
        // the test sends the end with Revive.
        return State(id, 1, GameMsg::MsgState::acition_add, milliseconds);
    }

    // Deleting the death state raises ELE_ACTOR_ALIVE and starts the actor's life in
    // SkillActionDataMgr.
    BattleStage& Revive(int id) { return State(id, 1, GameMsg::MsgState::acition_del); }

    DynamicCharacterDirector* director = nullptr;
    BattleDataManager& battle = BattleDataManager::Instance();

private:
    void AddPlayer(int id) {
        const std::string uid = "player" + std::to_string(id);
        const Ref<Summoner> player = SummonerCreator::CreateSummoner(uid);
        player->SummonerInfo->Name = "Player " + std::to_string(id);
        player->UserInfo.Iduser = std::uint32_t(id);
        if (!hasOwnHero_) SummonerMgr::Instance().PlayerUid = uid;
    }

    bool hasOwnHero_ = false;
    int frame_ = 0;
};
