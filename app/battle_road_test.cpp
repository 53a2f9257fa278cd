/*
 * Plays battles through the client's own panels, by touch, keyboard, mouse and gamepad, and
 * compares what the player sees with the state of the battle. The client and the server in this
 * process move on while a test waits, so results are awaited with Until, and a fixed Wait is used
 * where something has to settle or must not happen. Through server.Do the tests prepare accounts,
 * let battle time pass faster or break connections. The first touch in a battle has to wait until
 * the player's hero exists and AutoHideableRaycastPanel is gone. Two tests turn off the network to
 * show what the device can do alone.
 */
#include "app/battle_road.h"
#include "app/console/commands.h"
#include "base/system_time.h"
#include "battle/actors/character_director.h"
#include "battle/actors/events.h"
#include "battle/actors/items/battle_equip.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/effects/events.h"
#include "battle/events/actor_args.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/minimap/map_marks.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/offline/bs_module.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/panels/team/battle_notices.h"
#include "battle/panels/team/battle_talk_log.h"
#include "battle/scene/rts_module.h"
#include "battle/view/battle_camera_model.h"
#include "battle/world/battle_time_mgr.h"
#include "battle/world/server_commands.h"
#include "core/app/events.h"
#include "core/app/universe_classes.h"
#include "core/events/game_event_manager.h"
#include "core/gamepad/game_pad_mgr.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_list_item.h"
#include "devserver/connection.h"
#include "devserver/heroes.h"
#include "devserver/tables.h"
#include "engine/text/localization.h"
#include "lobby/chat/events.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heropages/hero_booking.h"
#include "lobby/login/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include "lobby/prepare/items/battle_shop_pages.h"
#include "lobby/records/battle_details.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/role/settings.h"
#include "lobby/seasons/ladder.h"
#include "lobby/share/friend_invites.h"
#include "lobby/tasks/world_task.h"
#include "lobby/training/hero_practice.h"
#include "lobby/training/training_item_data.h"
#include "native/udp_host.h"
#include "net/net_manager.h"
#include "net/recovery/events.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_commands.h"
#include "protocol/messages/battle_skills.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/named_goods.h"
#include "protocol/messages/training_rooms.h"

namespace {
struct BattleRoadThreadsTest : BattleRoad {};

TEST_F(BattleRoadThreadsTest, AHeroMovesAndCastsSkillsByTouch) {
    EnterBattle();
    ASSERT_TRUE(
        Until([] { return Own() && Shown("MoveJoystickPanel") && !Shown("AutoHideableRaycastPanel"); }));
    const Vector3 start = Own()->Position();
    Picture("battle");
    // Holding a finger on one of the hero's states explains it.
    ActorStateArgs slow{.InstanceID = 107, .action = GameMsg::MsgState::acition_add, .stateID = 107};
    // The state is raised as an event in the client alone, so the server knows nothing of it. The
    // hero is both its source and its target, and the time left equals the whole duration, as for
    // a state that has just begun.
    slow.actorID = slow.targetID = Own()->InstanceID();
    slow.timeleft = slow.duration = 60'000;
    Raise(LevelEventDefine::ELE_ACTOR_STATE, slow);
    Await("HeroBuffPanel", "buffButton");
    // The finger stays down until the description has been checked, as holding is what shows it.
    finger.Press(MiddleOf(*In("HeroBuffPanel", "buffButton")->Get<GameUI::UIComponent>()));
    Wait(5);
    Picture("buff");
    EXPECT_TRUE(Visible("HeroBuffPanel", "descPanel"));
    finger.Lift();
    WalkToCenter();
    EXPECT_TRUE(Until([&] { return Distance(Own()->Position(), start) > 3; }));
    Picture("walks");
    finger.Lift();
    // Everybody is where the server has them, the player's own hero once both have stopped.
    EXPECT_TRUE(Until([] {
        // The map holds places as whole numbers, a thousand times as large as the positions of the
        // actors: 12500 there is 12.5 here. The hero has to be on the map, as the result of Find
        // is used without a check.
        const MoverPlace& place = *RTSModule::Map()->Find(std::uint32_t(Own()->InstanceID()));
        return !place.IsMoving() && std::abs(Own()->Position().x - float(place.at.x) / 1000) < 0.01f;
    }));
    int actors = 0;
    DynamicCharacterDirector::Current()->ForEach(EROLE_HEROS, [&](DynamicCharacter& actor) {
        const MoverPlace* const place = RTSModule::Map()->Find(std::uint32_t(actor.InstanceID()));
        if (!place) return;   // the other form of a rider exists only here
        EXPECT_NEAR(actor.Position().x, float(place->at.x) / 1000, 0.5f);
        ++actors;
    });
    // Actors without a place have been skipped before counting, so ten means that each hero of
    // both teams is known here and on the map. The other heroes may be walking, which is why their
    // positions may differ by up to 0.5.
    EXPECT_EQ(actors, 10);
    Picture("walked");

    // A skill is aimed, canceled, and then cast after all.
    const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(*Own(), SK_SKILL_1, false);
    SceneObject* const button = In("JoystickPanel", "SK_SKILL_1");
    const auto middle = [&](SceneObject* object) { return MiddleOf(*object->Get<GameUI::UIComponent>()); };
    // The skill has to be learned before it can be aimed. Its LevelUp button appears when there is
    // a level to spend, and CanUse turns true once the new level has arrived.
    ASSERT_TRUE(Until([&] { return button->Find("LevelUp")->Get<GameUI::UIComponent>()->Visiable(); }));
    finger.Tap(middle(button->Find("LevelUp")));
    ASSERT_TRUE(Until([&] { return skill->CanUse(); }));
    // Leaves the finger on the screen, so the caller decides what happens: lifting it here casts
    // the skill, and lifting it above the cancel button drops it. The result is null if nothing is
    // being aimed.
    const auto aim = [&] {
        finger.Press(middle(button));
        Wait(2);
        finger.Move(middle(button) + Vector2(-60, 60), 5);
        Wait(10);
        return SkillInputMgr::Instance().CurrentSkillInput();
    };
    ASSERT_TRUE(aim());
    Picture("aims");
    finger.Move(middle(In("BattleCancelSkillPanel", "Cancel_Near")), 10);
    Wait(2);
    Picture("drops");
    finger.Lift();
    // A cast that was sent by mistake would need some time to start the cooldown, so the check for
    // 0 comes after a wait.
    Wait(100);
    EXPECT_FALSE(SkillInputMgr::Instance().CurrentSkillInput());
    EXPECT_EQ(skill->CD.Value(), 0);
    ASSERT_TRUE(aim());
    finger.Lift();
    EXPECT_TRUE(Until([&] { return skill->CD.Value() > 0; }));
    Picture("casts");
}

TEST_F(BattleRoadThreadsTest, RunesMasteryAndLampsCountInBattle) {
    AwaitLobby();
    server.Do([](DevServer::World& world) {
        // All of this has to be in the database before the battle starts, as the battle gets its
        // heroes' values from there. Which hero Ann will play isn't known yet, so she gets the
        // mastery for all of them.
        const DevServer::Role ann = world.accounts.RoleOf("ann");
        for (const int hero : DevServer::AllHeroes())
            world.database.Do("INSERT INTO mastery (role, hero, points) VALUES (?, ?, 700)", ann, hero);
        // Ann has to own the item 601110 already: the rows are selected from her items, and
        // without one nothing would be put into the three holes.
        for (const int hole : {2, 5, 8})
            world.database.Do("INSERT INTO inlaid (role, page, hole, rune) SELECT role, 1, ?, id FROM items "
                              "WHERE role = ? AND item = 601110",
                              hole, ann);
        world.database.Do("UPDATE roles SET eyeSkin = 170002 WHERE id = ?", ann);
    });
    PlayFromLobby();
    ASSERT_TRUE(Until([] { return Own() && Shown("JoystickPanel") && !Shown("AutoHideableRaycastPanel"); }));
    EXPECT_EQ(SummonerMgr::Instance().Player()->UserInfo.HeroMastery, 700);
    const auto content = Combat::Content::Read(DevServer::Asset("configs/Battle/world.json"));
    // Each of the three runes adds 7 to the life that the content file gives this hero, so one
    // with 3000 is expected to have 3021.
    EXPECT_EQ(Own()->Value(HERO_CURR_HP_LIMIT),
              content.FindHero(Own()->StaticData().RoleID)->values.life + 3 * 7);
    Press("JoystickPanel", "SK_EYE");
    const auto lamp = [] { return DynamicCharacterDirector::Current()->FindRole(4602); };
    // The lamp is null until the server has answered and the actor has appeared, so it can't be
    // used before this wait.
    ASSERT_TRUE(Until([&] { return lamp() != nullptr; }));
    EXPECT_TRUE(lamp()->IsActivePlayerSummoned());
    EXPECT_GT(lamp()->Value(HERO_MAX_ALIVE_TIME), 80'000);
    Picture("lamp");
}

TEST_F(BattleRoadThreadsTest, PracticeRunsOnTheDevice) {
    AwaitLobby();
    Press("LobbyMainNewPanel", "xunlianButton");
    Picture("trainings");
    PressRow("LobbyTrainingPanel", "Trainings", 5);
    const std::string steps = "LobbyTrainingSelectHeroPanel";
    ASSERT_TRUE(Until([&] {
        return Visible(steps, "btnConfirmMyHero") && Visible("LobbyArenaSelectHeroPanel", "lstHero");
    }));
    Picture("practice_heroes");
    PressRow("LobbyArenaSelectHeroPanel", "lstHero", 2);
    const TrainingArenaSelectInfoMgr& choice = TrainingArenaSelectInfoMgr::Instance();
    // The skin is filled in when the choice has been taken over, so the hero's id is read after
    // that.
    ASSERT_TRUE(Until([&] { return choice.MyPlayer.SkinId != 0; }));
    const int hero = choice.MyPlayer.HeroId;
    Press(steps, "btnConfirmMyHero");
    Picture("practice_skins");
    Press(steps, "btnConfirmMySkin");
    EXPECT_NE(choice.EnemyPlayer.HeroId, 0);   // chosen at random
    EXPECT_EQ(Text("LobbyArenaSelectHeroPanel", "Heading"), LocalText("UI.Select.Opponent"));
    // The same list now chooses the opponent. Confirming the skin has already filled one in, and
    // this choice replaces it, while the player's own hero has to stay as it was.
    PressRow("LobbyArenaSelectHeroPanel", "lstHero", 0);
    const int enemy = choice.EnemyPlayer.HeroId;
    Picture("practice_enemy");
    EXPECT_EQ(choice.MyPlayer.HeroId, hero);
    // The mastery is handed to the client as if the server had pushed it, while there still is a
    // network. The battle on the device has to take the 700 from here, which is checked below.
    GameMsg::PushHeroMasteryUpsert mastery;
    mastery.HeroId = hero;
    mastery.Mastery = 700;
    MasteryMgr::Instance().UpdateMasteryData(mastery);
    server.Set({.lose = 1});   // from here on there is no network
    Press(steps, "btnEnter");
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); }));
    ASSERT_TRUE(
        Until([] { return Own() && Shown("MoveJoystickPanel") && !Shown("AutoHideableRaycastPanel"); }));
    Picture("practises");
    EXPECT_TRUE(LocalServerMgr::Instance().Running());
    EXPECT_EQ(Own()->StaticData().RoleID, hero);
    const USERINFO& userInfo = SummonerMgr::Instance().Player()->UserInfo;
    EXPECT_EQ(std::tuple(userInfo.HeroMastery, userInfo.PetType, userInfo.EyeSkin),
              std::tuple(700, 1, GoodsId::HandLamp));
    int enemies = 0;
    DynamicCharacterDirector::Current()->ForEach(EROLE_HEROS, [&](DynamicCharacter& actor) {
        // Adds 1 for an opponent with the chosen role and 0 for the others, so the sum has to be
        // exactly 1.
        if (!actor.IsAlly()) enemies += actor.StaticData().RoleID == enemy;
    });
    EXPECT_EQ(enemies, 1);
    const Vector3 start = Own()->Position();
    WalkToCenter();
    EXPECT_TRUE(Until([&] { return Distance(Own()->Position(), start) > 3; }));
    finger.Lift();

    // In practice, players can give themselves gold and travel on the map.
    Press("BattleTrainingPanel", "AddGold");
    // The gold is compared with a lower bound, as the hero may have some already or earn more
    // while the test waits.
    EXPECT_TRUE(Until([] { return Own()->Value(HERO_CURR_BATTLE_MONEY) >= 1500; }));
    Press("BattleTrainingPanel", "Transfer");
    Picture("travels");
    const DynamicCharacter* const woodenHero =
        DynamicCharacterDirector::Current()->FindRole(Combat::UnitRole::PracticeDummy);
    ASSERT_TRUE(woodenHero);
    // After Transfer, a tap on the minimap is a destination. The wooden hero's position in the
    // world is turned into the point on the screen that stands for it.
    finger.Tap(MinimapHelper::WorldToScreen(woodenHero->Position()));
    EXPECT_TRUE(Until([&] { return Distance(Own()->Position(), woodenHero->Position()) < 3; }));

    // A wooden hero there counts the player's blows.
    Press("JoystickPanel", "SK_ATTACK");
    // atoi gives 0 for a text that doesn't begin with a number, so this also waits while the panel
    // is still empty.
    EXPECT_TRUE(Until([&] { return std::atoi(Text("BattleHeroBeHurtPanel", "total").c_str()) > 0; }));
    Picture("hits");
    LocalServerMgr::Instance().StopServer();
    EXPECT_TRUE(Until([] { return !BSModule::Instance().IsRunning(); }));

    // Later, the lobby learns the result of a training, and the next one opens.
    server.Set({});
    const auto request = make<GameMsg::TeachRoomLocalInsSettleRequest>();
    // Reports training 1 with winner 1. The request goes through the local server's queue, so it
    // is sent after the network is back, and the lobby's answer sets TrainingId.
    request->TrainingId = request->Winner = 1;
    LocalServerMgr::Instance().AddLSCommand(GameMsg::ELobbyMsgProto::TeachRoomLocalInsSettle, request);
    EXPECT_TRUE(Until([] { return UserInfoManager::Instance().TrainingId.Value() == 1; }));

    // Back in the lobby, a finger points to the reward.
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    ASSERT_TRUE(Until([&] {
        return Visible("LobbyTrainingPanel", "GetButton") && Visible("NoviceTouchPanel", "txtNotice");
    }));
    Wait(20);
    Picture("training_reward");
    // Finishing the first training makes the second one current, even before the reward of the
    // first has been fetched.
    EXPECT_TRUE(TrainingItemDataMgr::Instance().Get(2)->IsCurrent());
    // Read right before the reward is fetched, so that the difference is the reward alone: 500.
    const int gold = UserInfoManager::Instance().Money.Value();
    Press("LobbyTrainingPanel", "GetButton");
    Await("WindowGetItemPanel");
    EXPECT_TRUE(Until([&] { return UserInfoManager::Instance().Money.Value() == gold + 500; }));
    EXPECT_FALSE(TrainingItemDataMgr::Instance().Get(1)->HasReward());
    EXPECT_TRUE(Until([&] { return !Visible("NoviceTouchPanel", "txtNotice"); }));
}

TEST_F(BattleRoadThreadsTest, BattlesCanBePlayedOffline) {
    // From the title screen, without logging in.
    server.Set({.lose = 1});
    Picture("log in or not");
    Press("WinMoniSDKPanel", "OfflineBtn");
    // Rows count from 0, so this is the fourth hero, who is expected to be 1004 in the battle.
    PressRow("OfflinePlayPanel", "Heroes", 3);
    Picture("offline");
    Press("OfflinePlayPanel", "MatchButton");
    const auto fights = [&] {
        return In(UIEnum::UserState::Battle) && Own() && !Shown("AutoHideableRaycastPanel");
    };
    ASSERT_TRUE(Until(fights));
    Picture("offline match");
    EXPECT_EQ(Own()->StaticData().RoleID, 1004);
    EXPECT_EQ(Own()->ActorName.Value(), LocalText("Offline.Guest"));
    // Ends the battle at once with a command instead of playing it to the end.
    PMHelper::PM(PMDefine::win);
    Press("BattleEndShowEffect", "continueBtn");
    Await("BattleDetailsPanel", "Determine");
    Picture("offline results");
    EXPECT_EQ(BaseDetailsDataMgr::Instance().detailsModel->AllyRecordlst.size(), 5);
    EXPECT_FALSE(Visible("BattleDetailsPanel", "ToggleGroup"));   // nobody to praise, or to befriend
    Press("BattleDetailsPanel", "Determine");
    Await("WinMoniSDKPanel", "btnEnter");
    // A battle without an account must leave nothing behind: no player, no user id and no last
    // battle that the lobby would react to after a later login.
    EXPECT_FALSE(SummonerMgr::Instance().Player());
    EXPECT_TRUE(UserInfoManager::Instance().UID.Value().empty());
    EXPECT_EQ(GameApp::Instance().LastBattleType(), SceneType::Root);   // else the lobby would open a screen

    // If the server goes down while the player is in the lobby, they can still quit the game.
    server.Set({});
    AwaitLobby();
    server.Set({.lose = 1});
    // The failed attempt to reconnect is raised as an event below, so the test doesn't have to
    // wait until real attempts have been given up.
    NetManager::Instance().DisconnectServer(RemoteType::LOBBY);
    ReconnectRemoteArgs args{
        .status = make<RemoteConnectStatus>(
            NetManager::Instance().GetRemote(RemoteType::LOBBY),
            StatusChange{ConnectStatus::ConnectFail, SocketErrorType::ConnectionRefused})};
    Raise(LevelEventDefine::ELE_RECONNECT_REMOTE_EVENT, args);
    Await("WindowConfirmPanel");
    Picture("lobby without a server");
    EXPECT_EQ(Text("WindowConfirmPanel", "CancelText"), LocalText("Message.Quit"));
}

TEST_F(BattleRoadThreadsTest, TheMinimapMovesTheHeroAndSignalsTheTeam) {
    EnterBattle();
    ASSERT_TRUE(Until([] { return Own() && Shown("MinimapPanel") && !Shown("AutoHideableRaycastPanel"); }));
    // The place in the world is converted at the moment of the tap, so the same function serves
    // the small map and the enlarged one.
    const auto tapMap = [&](const Vector3& place) {
        finger.Tap(MinimapHelper::WorldToScreen(place));
        Wait(4);
    };
    // The effects stay in the list when they have ended, so it isn't enough that there are some:
    // one has to be playing.
    const auto signals = [&] {
        const auto effects = In("MinimapPanel", "SignalList")->GetAllBelow<GameUI::UIFxImage>();
        return std::ranges::any_of(effects, [](const auto* effect) { return effect->IsPlaying(); });
    };
    const Vector3 start = Own()->Position();
    const Vector2 half = TerrainDataMgr::Instance().GetWorldSize() / 2;
    const Vector3 middle{half.x, 0, half.y};
    Press("BattleMinimapControlPanel", "ScaleBtn");
    Picture("map");
    // After PathFind, a tap on the large map sends the hero there and closes the map. Without it,
    // the same tap below is a signal to the team.
    Press("BattleMinimapControlPanel", "PathFind");
    tapMap(middle);
    EXPECT_FALSE(BattleMinimapDataMgr::Instance().IsEnlargeMinimap());
    // Coming 10 closer than at the start is enough to show that the hero is on the way. The whole
    // walk isn't awaited.
    EXPECT_TRUE(Until([&] { return Distance(Own()->Position(), middle) < Distance(start, middle) - 10; }));
    Picture("way");
    EXPECT_FALSE(signals());
    Press("BattleMinimapControlPanel", "ScaleBtn");
    tapMap(middle);
    EXPECT_TRUE(Until(signals));
    Picture("signal");
    EXPECT_TRUE(Until([&] { return !signals(); }));
    // A tower that is hit out of sight also warns for some seconds.
    DynamicCharacterDirector::Current()->ForEach(EROLE_TOWER, [&](DynamicCharacter& tower) {
        // Enemy towers don't warn, and a tower on the screen can be seen anyway, so both are
        // skipped.
        if (!tower.IsAlly() || tower.ScreenVisible.Value()) return;
        ActorDamageArgs damage{.attacker = Own()->InstanceID(), .defender = tower.InstanceID(), .power = 1};
        // Puts the last attack far into the past, so that this hit counts as the beginning of a
        // new one.
        tower.LastAttackTime = -100'000;
        tower.RaiseEvent(LevelEventDefine::ELE_ACTOR_DAMAGE, damage);
    });
    // There is no wait here, because raising the event has already run its handlers.
    EXPECT_TRUE(signals());
    EXPECT_TRUE(Until([&] { return !signals(); }));

    // The first boss comes after four minutes.
    BattleTimeMgr::Instance().Calibrate(195'000, SystemTime::Steady());
    // The clock now stands at 195'000 ms, or 3:15, which leaves 45 seconds until the boss at
    // 240'000 ms, or 4:00.
    Wait(2);
    Picture("countdown");
    EXPECT_EQ(MapMarkDataMgr::Instance().bornTimes[20001], 240'000);

    // While a finger is on the minimap, the player sees that place.
    const auto cameraDistance = [&] {
        return Distance(BattleCameraHelper::BufferedPosition(), Own()->Position());
    };
    finger.Press(MinimapHelper::WorldToScreen(start));   // the hero is on the way to the center
    // Two distances tell the two states apart: more than 10 while the camera looks at the place
    // under the finger, less than 5 when it is back with the hero.
    EXPECT_TRUE(Until([&] { return cameraDistance() > 10; }));
    Picture("elsewhere");
    finger.Lift();
    EXPECT_TRUE(Until([&] { return cameraDistance() < 5; }));
}

TEST_F(BattleRoadThreadsTest, KeyboardMouseAndGamepadControlTheHero) {
    AwaitLobby();
    Press("LobbyMainNewPanel", "5V5Button");
    LoadFromTeam();
    bool isShopOpen = false, down = false;   // it must not open yet
    // While the battle loads, each pass changes the key and the stick: pressed and 0.5, then
    // released and 0. Until may end after a press, so the axis is set back, the key is released
    // and the shop is hidden before the real checks.
    ASSERT_TRUE(Until([&] {
        if (In(UIEnum::UserState::Battle)) return true;
        isShopOpen |= Shown("BattleShopPanel");
        engine.Input().PostKey({"p"}, down = !down);
        engine.Input().PostAxis("Horizontal", down ? 0.5f : 0);
        return false;
    }));
    EXPECT_FALSE(isShopOpen);
    engine.Input().PostAxis("Horizontal", 0);
    EXPECT_EQ(GamePadMgr::Instance().Mode.Value(), GamePadMode::GamePad);   // the gamepad was in use
    ASSERT_TRUE(Until([] { return Own() && Shown("JoystickPanel") && !Shown("AutoHideableRaycastPanel"); }));
    engine.Input().PostKey({"p"}, false);
    Wait(3);
    GameUI::UIHelper::HidePanel("BattleShopPanel");   // the last key press may have opened it
    Input& input = engine.Input();
    const auto key = [&](const char* name, bool down) {
        input.PostKey({name}, down);
        Wait(3);
    };
    // Measures from where the hero is when it is called, so it shows that the hero is walking now,
    // not that it has walked before.
    const auto walks = [&] {
        const Vector3 before = Own()->Position();
        return Until([&] { return Distance(Own()->Position(), before) > 2; });
    };
    // Walks up and to the right, and continues when one of the keys is released.
    key("w", true);
    key("d", true);
    EXPECT_TRUE(walks());
    key("w", false);
    EXPECT_TRUE(walks());
    key("d", false);

    // The score is visible as long as Tab is held; other pages stay until their key is pressed again.
    key("tab", true);
    EXPECT_TRUE(Visible("BattleRecordBattleInfoPanel", "AllyContext"));
    key("tab", false);
    EXPECT_FALSE(Shown("BattleRecordPanel"));
    // The first press of the key shows the page and the second one hides it. Releasing the key
    // changes nothing, unlike with Tab.
    for (const bool shown : {true, false}) {
        key("u", true);
        key("u", false);
        EXPECT_EQ(Visible("BattleRecordAttributeInfoPanel", "AllyContext"), shown);
    }

    const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(*Own(), SK_SKILL_1, false);
    // A running cooldown is the sign of a cast. It could also come from the cast before, so each
    // use of casts needs canCast first, which waits until the cooldown is over.
    const auto casts = [&] { return Until([&] { return skill->CD.Value() > 0; }); };
    const auto canCast = [&] { return Until([&] { return skill->CanUse() && skill->CD.Value() <= 0; }); };
    key("f1", true);
    key("f1", false);
    ASSERT_TRUE(canCast());
    key("q", true);
    key("q", false);
    EXPECT_TRUE(casts());

    // A gamepad: the left stick walks, the right one aims the skill whose button is held.
    ASSERT_TRUE(canCast());
    input.PostAxis("Horizontal", 1);
    EXPECT_TRUE(walks());
    EXPECT_EQ(GamePadMgr::Instance().Mode.Value(), GamePadMode::GamePad);
    input.PostAxis("Horizontal", 0);
    Wait(3);
    // The button stays down while the right stick aims, and releasing it casts. The finger isn't
    // used in this part.
    key("joystick button 0", true);
    ASSERT_TRUE(SkillInputMgr::Instance().CurrentSkillInput());
    input.PostAxis("RStickY", 1);
    Wait(30);
    Picture("gamepad");
    // The stick is pushed all the way to 1, so the length of the aim has to be close to 1, too.
    EXPECT_GT(SkillInputMgr::Instance().CurrentSkillInput()->Data.Axis.Length(), 0.9f);
    key("joystick button 0", false);
    EXPECT_TRUE(casts());
    input.PostAxis("RStickY", 0);

    // A mouse: the second button moves the hero, whatever is below the pointer; the first one casts there.
    Wait(600);   // the gamepad has been put down
    EXPECT_EQ(GamePadMgr::Instance().Mode.Value(), GamePadMode::None);
    // These settings belong to the mouse part: the checks below expect clicks to move the hero and
    // a held key to aim at the pointer.
    SettingMgr::Instance().CurrentSetting().OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    SettingMgr::Instance().CurrentSetting().ESkillCasterMode.SetValue(ESkillCasterType::ESCT_Smart);
    // Finger 1 stands for the second mouse button. The tap lands on the shop's button, yet it has
    // to move the hero and leave the shop closed.
    ScriptedFinger(1).Tap(MiddleOf(*In("BattleShopButtonPanel", "Shop")->Get<GameUI::UIComponent>()));
    EXPECT_TRUE(walks());
    EXPECT_FALSE(Shown("BattleShopPanel"));
    // On a map, the second button sends the hero to the place that is shown there, and no signal to the team.
    const int logCount = BattleTalkLogDataMgr::Instance().BattleTalkLogCount();
    for (const bool isEnlarged : {false, true}) {
        if (isEnlarged) Press("BattleMinimapControlPanel", "ScaleBtn");
        // The small map is tried with x = 30 and the large one with x = 70, at the hero's present
        // z. The two places differ, so the second walk can't be the rest of the first one.
        const Vector3 before = Own()->Position(), destination{isEnlarged ? 70.f : 30.f, 0, before.z};
        ScriptedFinger(1).Tap(MinimapHelper::WorldToScreen(destination));
        EXPECT_TRUE(Until([&] {   // at first, the hero may still follow the previous click
            return Distance(Own()->Position(), destination) < Distance(before, destination) - 2;
        })) << isEnlarged;
    }
    // Each signal to the team would add a line to the log, so an unchanged count shows that both
    // clicks were orders to walk.
    EXPECT_EQ(BattleTalkLogDataMgr::Instance().BattleTalkLogCount(), logCount);
    key("d", true);   // the keys still work, too
    EXPECT_TRUE(walks());
    key("d", false);
    // While a skill's key is held, it is aimed at the pointer, and cast there when it is released.
    const auto aimAt = [&](Vector2 offset) {
        // Puts the pointer beside the middle of the screen and returns the direction of the aim,
        // or a zero vector if no skill is being aimed.
        input.PostHover(Size() / 2 + offset);
        Wait(5);
        const SkillInput* const aimed = SkillInputMgr::Instance().CurrentSkillInput();
        return aimed ? aimed->Data.Direction : Vector3();
    };
    ASSERT_TRUE(canCast());
    key("q", true);
    const Vector3 left = aimAt({-200, 0}), right = aimAt({200, 0});
    Picture("mouse");
    // The product of two unit directions is -1 if they are opposite and falls below -0.5 from an
    // angle of 120 degrees on. If nothing was aimed, one of them is zero, the product is 0, and
    // the check fails.
    EXPECT_LT(left.x * right.x + left.z * right.z, -0.5f);
    // Moving the pointer has only aimed so far. The cast has to wait for the release of the key.
    EXPECT_EQ(skill->CD.Value(), 0);
    key("q", false);
    EXPECT_TRUE(casts());
    // A click on a skill's button aims until the next click.
    ASSERT_TRUE(canCast());
    Press("JoystickPanel", "SK_SKILL_1");
    // The button has been pressed and released, and still the skill is being aimed. The tap that
    // follows chooses the place and casts it.
    ASSERT_TRUE(SkillInputMgr::Instance().CurrentSkillInput());
    finger.Tap(Size() / 2 + Vector2(-100, 50));
    EXPECT_TRUE(casts());
}

TEST_F(BattleRoadThreadsTest, DeadPlayersSeeWhatKilledThem) {
    EnterBattle();
    ASSERT_TRUE(Until([] { return Own() && Shown("SignalPanel") && !Shown("AutoHideableRaycastPanel"); }));
    Press("SignalPanel", "SettingBtn");
    Await("BattleBaseSetPanel", "SurrenderButton");
    Picture("battle settings");
    Press("BattleSettingPanelTab", "BackButton");
    EXPECT_FALSE(Shown("BattleSettingPanelTab"));

    Press("BattleInfosPanel", "OpenRecordBtn");
    Await("BattleRecordBattleInfoPanel", "TextMoney");
    Picture("record");
    Press("BattleRecordPanel", "AttributeInfo");
    Picture("record of strength");
    Press("BattleRecordPanel", "HeroInfo");
    Picture("own hero");
    Press("BattleRecordPanel", "ButtonBack");
    EXPECT_FALSE(Shown("BattleRecordPanel"));

    // Alone against everybody.
    GameMsg::MsgPlayerMoveRequest request;
    request.IdUser = std::uint64_t(Own()->InstanceID());
    const Vector3 enemy = BattleDataManager::Instance().EnemyHome->Position();
    // The ground is the plane of x and z, and y is the height, so the second number of the request
    // takes the z of the enemy's base.
    request.Dx = enemy.x;
    request.Dy = enemy.z;
    // Orders the hero to the enemy's base again in each pass, as one order may end early, and lets
    // ten more frames of battle pass at once. Returns false if the hero is still alive when the
    // time for waiting is over.
    const auto die = [&] {
        return Until([&] {
            TellBattle(request);
            server.Do([](DevServer::World& world) { world.battles.RunFrames(10); });
            return !Own()->Alive.Value();
        });
    };
    ASSERT_TRUE(die());
    Await("BattleDeathPanel", "OpenPlayBackButton");
    Picture("dead");
    const Vector3 cameraPosition = BattleCameraHelper::BufferedPosition();
    finger.Press(Size() * 0.6f);
    finger.Move(Size() * 0.8f, 5);
    finger.Lift();
    // With a living hero the camera follows the hero. Here, a drag across the screen has to move
    // it away from where it was.
    EXPECT_GT(Distance(BattleCameraHelper::BufferedPosition(), cameraPosition), 1);
    finger.Tap(Size() * 0.6f);
    // After a short tap instead of a drag, the view belongs to another player.
    EXPECT_NE(BattleDataManager::Instance().ViewPlayer.Value(), Own());   // a teammate
    Press("BattleDeathPanel", "OpenPlayBackButton");
    Await("BattleDeathDetailsPanel", "SkillIcon");
    finger.Press(MiddleOf(*In("BattleDeathDetailsPanel", "SkillIcon")->Get<GameUI::UIComponent>()));
    Wait(5);
    Picture("why");
    EXPECT_TRUE(Shown("BattleDeathDetailsSkillDesPanel"));
    finger.Lift();
    Wait(2);
    EXPECT_FALSE(Shown("BattleDeathDetailsSkillDesPanel"));
    // The panel goes away by itself when the hero is alive again, and the details that were opened
    // from it have to go, too.
    EXPECT_TRUE(Until([] { return !Shown("BattleDeathPanel"); }));
    EXPECT_FALSE(Shown("BattleDeathDetailsPanel"));

    // A player who loses the connection while dead is still dead after coming back.
    ASSERT_TRUE(die());
    server.Do([](DevServer::World& world) { world.battles.BreakConnections(); });
    // The base data arrives again after the connection has been restored. Before that, the hero
    // here may be the old one or missing, so it isn't asked whether it is alive.
    ASSERT_TRUE(Until([] { return BattleDataManager::Instance().IsRecvBaseInfo; }));
    EXPECT_TRUE(Until([] { return Own() && !Own()->Alive.Value(); }));
    EXPECT_TRUE(Until([&] { return Visible("BattleDeathPanel", "OpenPlayBackButton"); }));
    Picture("still dead");
    // The rejoined battle goes on as usual: the hero comes back to life when its time is over.
    EXPECT_TRUE(Until([] { return Own()->Alive.Value(); }));
}

// Many containers have no IPv6 addresses.
bool HasIpv6() {
    // Tries to open a host on the local IPv6 address and takes a system error as a no. The host
    // exists only for this question and is closed on return.
    try {
        const UdpHost probe("::1", 0, 1);
        return true;
    } catch (const std::system_error&) {
        return false;
    }
}

struct Ipv6ThreadsTest : BattleRoad {
    // Without IPv6 the fixture is built with the IPv4 address, so that its construction doesn't
    // fail. The test then sees from the address that it has to be skipped.
    Ipv6ThreadsTest() : BattleRoad(HasIpv6() ? "::1" : "127.0.0.1") {}
};

TEST_F(Ipv6ThreadsTest, ABattleNeedsNoOtherNetwork) {
    if (address != "::1") GTEST_SKIP() << "this machine has no IPv6";
    EnterBattle();
    ASSERT_TRUE(Until([] { return Own() && !Shown("AutoHideableRaycastPanel"); }));
    const Vector3 start = Own()->Position();
    WalkToCenter();
    EXPECT_TRUE(Until([&] { return Distance(Own()->Position(), start) > 3; }));
    finger.Lift();
}

// The connection breaks, and later the client is restarted: both times the player returns to the same battle.
TEST_F(BattleRoadThreadsTest, PlayersRejoinTheirBattleAfterADisconnect) {
    AwaitLobby();
    Press("LobbyMainNewPanel", "5V5Button");
    LoadFromTeam();
    BobComes();
    // Bob asks while Ann is loading or in battle, so no window comes up. The request has to be in
    // the list of friend messages all the same.
    BobSays(GameMsg::ELobbyMsgProto::FriendRequestMakeFriend,   // has to wait
            R"({"content":"Good game","targetId":")" + SummonerMgr::Instance().PlayerUid + "\"}");
    EXPECT_TRUE(Until([] { return !SummonerFriendMgr::Instance().MFriendMsnList.empty(); }));
    ASSERT_TRUE(Until([] { return Own() && !Shown("AutoHideableRaycastPanel"); }));
    // Both are compared after the connection breaks, and the role once more after the client has
    // been restarted.
    const int hero = Own()->InstanceID(), role = Own()->StaticData().RoleID;
    const auto equipped = [&] {   // how many of the other heroes are known to have bought something
        int heroes = 0;
        DynamicCharacterDirector::Current()->ForEach(EROLE_HEROS, [&](DynamicCharacter& actor) {
            const Ref<BattleBag> bag = BattlePlayerBagManager::Instance().GetBattleBag(actor.InstanceID());
            // Adds 1 for each other hero with something in the bag. Heroes whose bag isn't known
            // yet count as 0, so the number shows how much the client knows of the others.
            heroes += actor.InstanceID() != hero && bag && !bag->ListSlots().empty();
        });
        return heroes;
    };
    ASSERT_TRUE(Until([&] { return equipped() > 0; }));
    const int others = equipped();
    // This choice exists in the client and isn't sent to the server, so finding it unchanged later
    // shows that reconnecting didn't reset the player's equipment.
    BattleEquipManager::ActivePlayerEquip()->SelectedIndex = 0;
    server.Do([](DevServer::World& world) {
        // The connections break before the 600 frames run, so the client hears nothing of what
        // happens in them and has to catch up afterwards.
        world.battles.BreakConnections();
        world.battles.RunFrames(600);   // meanwhile, soldiers appear and die
    });
    ASSERT_TRUE(Until([] { return BattleDataManager::Instance().IsRecvBaseInfo; }));
    Wait(50);
    EXPECT_TRUE(Until([] {   // soldiers leave the map slightly before they die here
        bool areThere = true;
        DynamicCharacterDirector::Current()->ForEach(EROLE_SOLIDER, [&](DynamicCharacter& soldier) {
            // Each soldier that is alive here must have a place on the map. One without a place
            // would be left over from before the break. Dead ones are allowed, as their bodies may
            // still be shown.
            areThere &= !soldier.Alive.Value() ||
                        RTSModule::Map()->Find(std::uint32_t(soldier.InstanceID())) != nullptr;
        });
        return areThere;
    }));
    EXPECT_TRUE(In(UIEnum::UserState::Battle));
    ASSERT_TRUE(Own());
    EXPECT_EQ(Own()->InstanceID(), hero);
    // The others may have bought more in the meantime, so the number may grow, but it must not
    // shrink.
    EXPECT_GE(equipped(), others);
    EXPECT_EQ(BattleEquipManager::ActivePlayerEquip()->SelectedIndex, 0);
    Picture("back");
    const Vector3 before = Own()->Position();
    WalkToCenter();
    EXPECT_TRUE(Until([&] { return Distance(Own()->Position(), before) > 3; }));
    finger.Lift();

    // Forgets the account's data and closes the connection to the battle before the client starts
    // again, so what it shows later has to come from the server.
    UniverseClasses::ForgetAccount();
    NetManager::Instance().DisconnectServer(RemoteType::COMBAT);
    Restart();
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::BattleLoading); }));   // directly back
    Picture("loads again");
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle) && Own(); }));
    EXPECT_EQ(Own()->StaticData().RoleID, role);
    EXPECT_TRUE(Until([&] { return equipped() >= others; }));
    Wait(50);
    Picture("in it again");

    // Only the connection to the lobby breaks: the player fights on while it is restored.
    const Ref<SceneUniverse> scene = SceneUniverseMgr::Instance().FocusScene();
    server.Do(CutConnections);
    // Ann is found in the world again as soon as the client has logged in anew. The flag is set
    // inside Do and read after it, in each pass.
    ASSERT_TRUE(Until([&] {
        bool isBack = false;
        server.Do([&](DevServer::World& world) { isBack = world.Find(world.accounts.RoleOf("ann")); });
        return isBack;
    }));
    Wait(200);
    // The reference held in scene keeps the old object alive, so an equal address can't belong to
    // a new scene: the battle has not been loaded again.
    EXPECT_EQ(SceneUniverseMgr::Instance().FocusScene(), scene.get());
    EXPECT_TRUE(In(UIEnum::UserState::Battle));

    // Data that only the lobby shows is loaded when the player is there.
    const auto complete = [] {
        return HeroBookingDataMgr::Instance().GetHeroBookingData() &&
               FullScaleTaskMgr::Instance().GetFullScaleTask() && FriendInviteMgr::Instance().share;
    };
    EXPECT_FALSE(complete());
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    EXPECT_TRUE(Until([&] { return complete() && !Shown("LoadingPanel"); }));
}

TEST_F(BattleRoadThreadsTest, AFinishedBattleLeadsToTheResultsAndTheLobby) {
    EnterBattle();
    ASSERT_TRUE(Until([] { return Own(); }));
    const int money = UserInfoManager::Instance().Money.Value();
    const auto hurry = [](DevServer::World& world) { world.battles.RunFrames(100); };
    // Each pass lets 100 frames of battle go by and taps the ground and the minimap, so the end
    // arrives while the player is still giving orders. The panel has to come up nevertheless.
    ASSERT_TRUE(Until([&] {
        server.Do(hurry);
        for (const Vector2 place : {Size() * 0.6f, MinimapHelper::WorldToScreen({60, 0, 60})})
            finger.Tap(place);
        return Shown("BattleEndShowEffect");
    }));
    Picture("end");
    const BattleDataManager& battle = BattleDataManager::Instance();
    // The camera shows the base that fell: the enemy's after a victory, the player's own after a
    // defeat. Either result is accepted, as the computers fight it out.
    const ActorRef& lost = Visible("BattleEndShowEffect", "boxWin") ? battle.EnemyHome : battle.AllyHome;
    EXPECT_LT(Distance(BattleCameraHelper::BufferedPosition(), lost->Position()), 8);
    // The time for announcements is known.
    EXPECT_GT(BattleNoticeDataMgr::Instance().ServerBusinessTime.Value(), 0);
    Press("BattleEndShowEffect", "continueBtn");

    Await("BattleEndPanelNew", "continueBtn");
    Wait(250);   // until the button becomes active
    Picture("result");
    EXPECT_GT(UserInfoManager::Instance().Money.Value(), money);
    // With 1000 before the battle and 1120 after it, the panel has to say +120.
    EXPECT_EQ(Text("BattleEndPanelNew", "MoneyText"),
              Format("+{0}", UserInfoManager::Instance().Money.Value() - money));
    Press("BattleEndPanelNew", "continueBtn");
    // This panel comes up only if there is an honor to show, so it can't simply be awaited. The
    // later steps are the same in both cases.
    if (BattleEndDataMgr::Instance().HasHonor()) {
        Picture("honour");
        Press("BattleEndHonourPanel", "ContinueBtn");
    }
    Await("BattleDetailsPanel", "Determine");
    // Returns the first such button that is visible, or null. The player's own row shows none, so
    // the button belongs to somebody else.
    const auto praise = [&]() -> GameUI::UIButton* {   // in the row of another player
        for (auto* const button : In("BattleDetailsPanel", "AllyContextUI")->GetAllBelow<GameUI::UIButton>())
            if (button->Name() == "Good" && button->Visiable()) return button;
        return nullptr;
    };
    ASSERT_TRUE(praise());
    finger.Tap(MiddleOf(*praise()));
    // The button is looked up again, as the list may have been rebuilt. It has to stay visible but
    // can't be pressed a second time.
    EXPECT_TRUE(Until([&] { return !praise()->Interactable(); }));
    Picture("scoreboard");
    // Emptied here, so that anything in it later has been loaded on the way back to the lobby.
    LadderDataManager::Instance().rewardItems.clear();
    Press("BattleDetailsPanel", "Determine");
    Await("LobbyMainNewPanel", "5V5Button");
    Wait(60);   // until the lobby has appeared
    EXPECT_FALSE(LadderDataManager::Instance().rewardItems.empty()) << "a match may have brought some";
    Picture("lobby again");
    // A second battle has to start from the same lobby, which shows that the first one left
    // nothing behind that blocks it.
    PlayFromLobby();
}

// Tower after tower, and then what they guard: all it takes is the attack button.
TEST_F(BattleRoadThreadsTest, TheAttackButtonIsEnoughToDestroyABase) {
    EnterBattle();
    ASSERT_TRUE(Until([&] { return Own() && Visible("JoystickPanel", "SK_ATTACK"); }));
    ASSERT_TRUE(Until([] { return !Shown("AutoHideableRaycastPanel"); }));
    const int hero = Own()->InstanceID();
    // The commands change the battle before the first tower is attacked, so the result depends on
    // the attack button and not on the strength of a new hero.
    PMHelper::PM(PMDefine::uplevel, "17", hero);
    PMHelper::PM(PMDefine::god, PMDefine::param_1, hero);
    PMHelper::PM(PMDefine::stopsolider, PMDefine::param_1);

    // Attacks one enemy with the given role until its life is gone. A failed assertion ends this
    // lambda but not the loop that calls it.
    const auto destroy = [&](int role) {
        DynamicCharacter* target = nullptr;
        DynamicCharacterDirector::Current()->ForEach(role, [&](DynamicCharacter& actor) {
            // Takes the lowest id among the enemies of this role, so the choice doesn't depend on
            // the order in which the director lists them.
            if (!actor.IsAlly() && (!target || actor.InstanceID() < target->InstanceID())) target = &actor;
        });
        ASSERT_TRUE(target);
        const Vector3 place = target->Position();
        const Vector2 point(place.x, place.z);
        // Lands 4 away from the target on the side of the map's center. With the center at (50,
        // 50), a tower at (90, 50) is approached at (86, 50), which is within the 6 that are
        // awaited next.
        Travel(point + (TerrainDataMgr::Instance().GetWorldSize() / 2 - point).Normalized() * 4);
        ASSERT_TRUE(Until([&] { return Distance(Own()->Position(), place) < 6; }));
        const int fullLife = target->Value(HERO_CURR_HP);
        bool isDamaged = false;
        Press("JoystickPanel", "SK_ATTACK");
        int frame = 0;
        ASSERT_TRUE(Until([&] {
            // Presses the button again in every twentieth pass, as an attack may have ended. While
            // the button is hidden, the pass goes by without a press.
            if (++frame % 20 == 0 && Visible("JoystickPanel", "SK_ATTACK"))
                Press("JoystickPanel", "SK_ATTACK");
            const int life = target->Value(HERO_CURR_HP);
            // The server hurries only while more than a quarter of the life is left: with 4000,
            // down to 1000. The rest passes at the normal pace, so the client can follow the fall.
            if (life > fullLife / 4) server.Do([](DevServer::World& world) { world.battles.RunFrames(10); });
            // exchange returns the previous value and stores the new one, so the picture is taken
            // in the first pass that sees damage and not in all that follow.
            if (!std::exchange(isDamaged, life < fullLife) && life < fullLife)
                Picture("falls_" + std::to_string(role));
            return life <= 0;
        })) << target->Value(HERO_CURR_HP);
    };
    // From the outside to the inside, as the towers in front protect those behind them, and the
    // last ones protect the base.
    for (const int role : {EROLE_TOWER_OUTTER, EROLE_TOWER_MIDDLE, EROLE_TOWER_HOME, EROLE_HOME}) {
        destroy(role);
    }
    Picture("ruins");
    EXPECT_TRUE(Until([] { return Shown("BattleEndShowEffect"); }));
}

TEST_F(BattleRoadThreadsTest, TheTeamTalksAndVotes) {
    // Posts the press and the release together and then lets the client handle both.
    const auto press = [&](const char* key) {
        engine.Input().PostKey({.key = key}, true);
        engine.Input().PostKey({.key = key}, false);
        Wait(3);
    };
    EnterBattle();
    ASSERT_TRUE(Until([&] { return Own() && Visible("BattleTeamPanel", "Head"); }));
    ASSERT_TRUE(Until([] { return !Shown("AutoHideableRaycastPanel"); }));
    const std::string talk = "BattleTalkPanel", map = "BattleMinimapControlPanel";
    // The text is compared in the player's language, so this works with a key of the localization
    // and not with fixed words.
    const auto tells = [&](const char* text) {
        return Text("BattleTalkTipPanel", "ContentTxt") == LocalText(text);
    };
    Press(map, "DefenceButton");
    ASSERT_TRUE(Until([&] { return tells("Signal_Defence_Common"); }));
    // With a key, another signal so soon is refused.
    const int logCount = BattleTalkLogDataMgr::Instance().BattleTalkLogCount();
    // Both keys would add a line to the log. The count was taken after the first signal, so it has
    // to stay the same until it is read again.
    press("h");
    press("g");
    Wait(50);
    EXPECT_EQ(BattleTalkLogDataMgr::Instance().BattleTalkLogCount(), logCount);
    // Three presses, so that the chat is open at the end, as the next steps need it.
    for (const bool open : {true, false, true}) {   // Enter opens the team's chat, and closes it again
        press("return");
        EXPECT_EQ(Shown(talk.c_str()), open);
        Wait(40);
    }
    Picture("talk");
    // An unfinished message isn't sent, and typing continues after choosing who will read it.
    Type(talk, "InputField", "Good");
    // Pressing it twice changes the channel and changes it again. The chat has to stay open with
    // its text unsent.
    Press(talk, "ChannelBtn");
    Press(talk, "ChannelBtn");
    Wait(50);
    EXPECT_TRUE(Shown(talk.c_str()));
    EXPECT_EQ(BattleTalkLogDataMgr::Instance().BattleTalkLogCount(), logCount);
    // The shop stays above a half-written line, and has the keys, also when a friend writes.
    Press("BattleShopButtonPanel", "Shop");
    // The message of a teammate is raised as an event here, without the server, while the line
    // above is still half written.
    BattleChatData line{eChatChannelType::BattleTeam, 2, "Ben", "Coming!"};
    Raise(BattleEvent::BATTLE_CHAT_RECEIVE, line);
    Wait(3);
    // The key belongs to the text field and must not reach the shop. It is posted as a key and not
    // as text, so no letter is added to the line.
    press("p");
    EXPECT_FALSE(Shown("BattleShopPanel"));
    engine.Input().PostText(" luck!");
    Wait(3);
    press("return");
    Wait(15);
    press("return");   // opens the chat again for the next line, though it comes so soon
    EXPECT_TRUE(Shown(talk.c_str()));
    // The line was typed in two parts, before and after the interruption: "Good" and " luck!". The
    // log may put a name in front of it, so only its end is compared.
    ASSERT_TRUE(Until([&] { return Text("BattleTalkMsgPanel", "ChatContent").ends_with("Good luck!"); }));
    Press(talk, "CloseButton");
    ASSERT_TRUE(Until([&] { return !Shown(talk.c_str()); }));
    Press(map, "OpenBtn");
    PressText(LocalText("BattleTalk.2"));
    ASSERT_TRUE(Until([&] { return tells("BattleTalk.2"); }));
    EXPECT_FALSE(Visible(map, "OpenBtn"));   // the player must wait before the next one
    Picture("phrase");
    press("return");   // but can write
    Await(talk, "InputField");
    EXPECT_FALSE(Visible(talk, "Content"));
    Picture("only to write");
    Press(talk, "CloseButton");

    // Developers can open the console and become stronger at once.
    DefineConfigMgr::SupportPM = true;
    // Commands have to be allowed before the console is registered and started, or the player
    // couldn't use any.
    RegisterConsole();
    DefineConfigMgr::Instance().StartConsole();
    Wait(2);
    press("`");
    engine.Input().PostText("PM uplevel 9");
    Wait(2);
    Picture("console");
    press("return");
    press("`");
    // The command takes the number of levels to gain, not the level to reach: with 9, a hero of
    // level 1 gets to level 10.
    EXPECT_TRUE(Until([] { return Own()->Value(HERO_CURR_LEVEL) == 10; })) << Own()->Value(HERO_CURR_LEVEL);

    Press(map, "OpenBtn");
    EXPECT_GT(In(talk, "ChatLogUIList")->Get<GameUI::UIList>()->Count(), 2);
    Picture("what happened");
    Press(talk, "CloseButton");

    // After five minutes the player surrenders, and the computers agree.
    AwaitSurrender();
    Press("BattleBaseSetPanel", "SurrenderButton");
    Press("WindowConfirmPanel", "OkButton");
    Await("SurrenderSmallPanel", "Title");
    Picture("vote");
    // Whatever is open at that moment, the player sees the end.
    Press(map, "OpenBtn");
    // The key isn't released, so both the score and the chat are open when the battle ends. The
    // panel of the end has to close them.
    engine.Input().PostKey({.key = "tab"}, true);
    EXPECT_TRUE(Until([] { return Shown("BattleEndShowEffect"); }));
    EXPECT_FALSE(Shown("BattleRecordPanel") || Shown(talk.c_str()));
    // Both bases still stand, so the camera stays with the hero.
    EXPECT_LT(Distance(BattleCameraHelper::BufferedPosition(), Own()->Position()), 2);
}

TEST_F(BattleRoadThreadsTest, RearrangedSkillButtonsLearnAndCastSkills) {
    AwaitLobby();
    // The player wants the first skill at the fourth place, for all heroes that they own.
    const std::string prepare = "LobbyPreWarSkillPostionPanel", heroes = "LobbySkillPositionSelectHeroPanel";
    Press("LobbyMainNewPanel", "SwitchButton");
    Wait(60);   // until the menu has appeared
    Press("LobbyMainNewPanel", "PerpareButton");
    Await(prepare, "Place1");
    const auto middle = [&](const std::string& panel, std::string_view control) {
        return MiddleOf(*In(panel, control)->Get<GameUI::UIComponent>());
    };
    // Dragging exchanges the places on this screen, but it counts in battle only after it has been
    // saved and bound to heroes in the steps below.
    finger.Drag(middle(prepare, "Place1"), middle(prepare, "Place4"));
    Picture("arranges");
    Press(prepare, "SaveDIY");
    Press("WindowConfirmPanel", "OkButton");
    Press(prepare, "BindHeor");
    Await(heroes, "HeadImage");
    Press(heroes, "OwnBox");
    // The list also holds hidden rows, and rows that stand for no hero, whose index is negative.
    // Tapping those would hit something else on the screen.
    for (auto* const row : In(heroes, "HeroList")->GetAllBelow<GameUI::UIListItem>())
        if (row->Visiable() && row->Index() >= 0) {
            finger.Tap(MiddleOf(*row));
            Wait(2);
        }
    Picture("binds");
    Press(heroes, "ConfirmBtn");
    Wait(60);
    // The device forgets this, as at its next start, but the lobby doesn't.
    SkillButtonDiyManager::Instance().Clear();
    SkillPositionDataMgr::Instance().Clear();
    // The reset empties what belongs to the login, and the second event loads it again. The wait
    // below ends when the stored arrangement has come back from the lobby, so it can't be a rest
    // of the old one.
    Raise(LobbyEvent::LOBBY_LOGIN_RESET);
    Raise(LobbyEvent::LOBBY_LOGIN_INIT);
    ASSERT_TRUE(Until([] {
        return !SkillPositionDataMgr::Instance().Get(UserSaveSettingDefine::SkillPosition_1).empty();
    }));
    ASSERT_TRUE(Until([] { return !Shown("LoadingPanel"); }));
    Press("LobbyPrepareWarPanel", "BackButton");
    Await("LobbyMainNewPanel", "5V5Button");

    PlayFromLobby();
    ASSERT_TRUE(Until([] { return Own() && Shown("JoystickPanel") && !Shown("AutoHideableRaycastPanel"); }));
    // The button keeps its name and gets another parent: the first skill now sits at the fourth
    // place.
    EXPECT_EQ(In("JoystickPanel", "SK_SKILL_1")->Parent()->Name(), "POS4");
    // One of the first three, which can be learned at once.
    const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(*Own(), SK_SKILL_2, false);
    SceneObject* const button = In("JoystickPanel", "SK_SKILL_2");
    const auto press = [&](SceneObject* object) {
        finger.Tap(MiddleOf(*object->Get<GameUI::UIComponent>()));
    };
    // LevelUp is a child of the skill's button, so it has moved along with it and is looked up
    // from there.
    ASSERT_TRUE(Until([&] { return button->Find("LevelUp")->Get<GameUI::UIComponent>()->Visiable(); }));
    press(button->Find("LevelUp"));
    EXPECT_TRUE(Until([&] { return skill->Level.Value() == 1; }));
    Picture("learnt");
    press(button);
    EXPECT_TRUE(Until([&] { return skill->CD.Value() > 0; }));
    // The digits of the cooldown belong to the button, too. They appear once the skill has been
    // cast, so they are awaited and not expected at once.
    SceneObject* const digits = button->Find("MyDigitPrefab");
    EXPECT_TRUE(Until([&] { return digits->Get<GameUI::UIComponent>()->Visiable(); }));
    Picture("cools");
    // Going home takes a while.
    press(In("JoystickPanel", "SK_TOWN_PORTAL"));
    EXPECT_TRUE(Until([] { return Shown("MagicSingingPanel"); }));
    Wait(30);
    Picture("goes home");
    // The panel is shown while the hero prepares to go home and closes when that is over. The hero
    // mustn't be moved in between.
    EXPECT_TRUE(Until([] { return !Shown("MagicSingingPanel"); }));
}

TEST_F(BattleRoadThreadsTest, GoldBuysEquipment) {
    EnterBattle();
    const std::string shopButton = "BattleShopButtonPanel", shop = "BattleShopPanel";
    // Both are functions, so that each check reads the present bag and the present gold and not
    // those of the start.
    const auto bag = [] { return BattlePlayerBagManager::ActivePlayerBag(); };
    const auto gold = [] { return Own()->Value(HERO_CURR_BATTLE_MONEY); };
    ASSERT_TRUE(Until(
        [&] { return Own() && Visible(shopButton, "firstItemRoot") && !Shown("AutoHideableRaycastPanel"); }));
    Picture("offers");
    Press(shopButton, "firstItemRoot");
    ASSERT_TRUE(Until([&] { return bag()->ListSlots().size() == 1; }));
    const BattleItemData& part = bag()->ListSlots()[0]->Data();

    // The item that it is a part of.
    const BattleItemData& whole = *BattleItemDataMgr::Instance().Get(part.parents[0]);
    // The shop finds the page, the column and the row of an item by its id, so the test doesn't
    // depend on how the shop is arranged.
    const auto place = BattleShopPanelHelper::FindPositionByTypeId(whole.id);
    const auto hurry = [](DevServer::World& world) { world.battles.RunFrames(200); };
    ASSERT_TRUE(Until([&] {
        server.Do(hurry);
        // The part that the hero owns is deducted from the price: with a whole item of 900 and a
        // part of 300, 600 are enough.
        return gold() >= whole.price - part.price;
    }));
    Press(shopButton, "Shop");
    Await(shop, "LeftRadioGroup");
    Wait(5);
    Picture("shop");
    const auto tap = [&](const std::string& list, int row) {
        finger.Tap(MiddleOf(*In(shop, list)->Get<GameUI::UIList>()->GetListItemAtIndex(row)));
        Wait(5);
    };
    // The first page, 0, holds the recommended items, so the page of a type is one further: type 0
    // is on page 1.
    In(shop, "LeftRadioGroup")->Get<GameUI::UIRadioGroup>()->SelectRadio(int(place->type) + 1);
    Wait(5);
    tap(Format("lstColumn{0}", place->column), place->row);
    Picture("chooses");
    Press(shop, "ConfirmBtn");
    // One slot, not two: the part has gone into the whole item instead of staying beside it.
    const auto hasWhole = [&] {
        return bag()->ListSlots().size() == 1 && bag()->ListSlots()[0]->Data().id == whole.id;
    };
    ASSERT_TRUE(Until(hasWhole));

    tap("BagList", 0);
    Picture("sells");
    Press(shop, "ConfirmBtn");
    ASSERT_TRUE(Until([&] { return bag()->ListSlots().empty(); }));
    // Selling returns half of the price, so an item of 900 brings 450. More is accepted, as gold
    // keeps coming in.
    EXPECT_TRUE(Until([&] { return gold() >= whole.price / 2; })) << gold();
    Press(shop, "UndoBtn");
    // Undoing the sale has to bring back the same single item, so the check from the purchase is
    // used again.
    EXPECT_TRUE(Until(hasWhole));
    Picture("has it back");

    // A potion has a button for drinking it.
    In(shop, "LeftRadioGroup")->Get<GameUI::UIRadioGroup>()->SelectRadio(0);
    Wait(5);
    const std::string names = "BattleChangeRecomEquipPanel", prompt = "WindowPromptPanel";
    Press(shop, "btnRename");   // the player's page of recommended items, whose name the lobby stores
    Press(names, "btnRename");
    Type(prompt, "UIInputField", "Mine");
    Press(prompt, "OKButton");
    EXPECT_TRUE(Until([&] { return Text(shop, "txtRecomName") == "Mine"; }));
    Picture("names");
    Press(names, "btnCancel");
    tap("lstColumn3", 0);
    // The button shows up when the hero can pay, so battle time passes until then.
    ASSERT_TRUE(Until([&] {
        server.Do(hurry);
        return Visible(shop, "ConfirmBtn");
    }));
    Press(shop, "ConfirmBtn");
    ASSERT_TRUE(Until([&] { return bag()->ListSlots().size() == 2; }));
    Press(shop, "Returnbtn");
    Await("JoystickPanel", "SK_ITEM_1");
    Picture("carries");
    finger.Tap(MiddleOf(*In("JoystickPanel", "SK_ITEM_1")->Get<GameUI::UIComponent>()));
    // Drinking the only potion empties its slot, and the equipment bought before is left.
    EXPECT_TRUE(Until([&] { return bag()->ListSlots().size() == 1; }));

    // Away from home, the pet delivers items.
    WalkToCenter();
    // The hero keeps walking until it is outside the shop's range, and the finger is lifted after
    // that. Inside it, a purchase would go straight into the hero's bag.
    ASSERT_TRUE(Until([&] { return Own()->Value(HERO_IN_SHOP_RANGE) == 0; }));
    finger.Lift();
    ASSERT_TRUE(Until([&] {
        server.Do(hurry);
        return Visible(shopButton, "firstItemRoot");
    }));
    Press(shopButton, "firstItemRoot");
    const auto pets = [] { return BattlePlayerBagManager::ActivePlayerPetBag(); };
    // The pet's bag may not exist before the first purchase out here, so it is checked for null
    // before its slots are read.
    ASSERT_TRUE(Until([&] { return pets() && !pets()->ListSlots().empty(); }));
    Picture("pet waits");
    Await("BattlePetPanel", "pet");   // it sets off
    finger.Press(MiddleOf(*In("BattlePetPanel", "pet")->Get<GameUI::UIComponent>()));
    // While the pet is held, the shop's button names what it carries instead of an offer.
    EXPECT_TRUE(Until(
        [&] { return Text(shopButton, "firstItemTextName") == pets()->ListSlots()[0]->Data().Name(); }));
    Picture("cargo");
    finger.Lift();
    const std::size_t itemCount = bag()->ListSlots().size();
    // The delivery is complete when the pet's bag is empty and the hero has at least as many items
    // as before. The count needn't grow, as a new item can use up a part that the hero carries.
    EXPECT_TRUE(Until([&] {
        server.Do(hurry);
        return pets()->ListSlots().empty() && bag()->ListSlots().size() >= itemCount;
    }));
    Picture("brought");
}
}   // namespace
