/*
 * Drives the battle panels about the player's own hero, and some beside them, on a staged battle
 * and reads back what they display. HeroPanels prepares the shared data, the businesses and hero
 * 7. A test then opens a panel or starts a business, changes attributes or raises events, and
 * compares texts, digits and visibility. Frames, Seconds and Await let time pass where a panel
 * updates as time goes by rather than on an event. Deaths and Records extend the fixture for the
 * death details and the score lists.
 */
#include "base/test_listener.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/events/battle_args.h"
#include "battle/events/events.h"
#include "battle/events/interface_args.h"
#include "battle/input/events.h"
#include "battle/panels/events.h"
#include "battle/panels/hero/battle_comb.h"
#include "battle/panels/hero/death_details.h"
#include "battle/panels/hero/magic_singing.h"
#include "battle/panels/hero/skill_tips.h"
#include "battle/panels/score/battle_record_rows.h"
#include "battle/panels/team/battle_setting_data.h"
#include "battle/scene/battle_ui_business.h"
#include "battle/world/battle_time_mgr.h"
#include "core/settings/events.h"
#include "lobby/guide/events.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/room_mgr.h"
#include "net/battle/events.h"
#include "net/message_args.h"
#include "net/net_manager.h"
#include "net/ping/ping_service.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
namespace Event = UILogicEventDefine;

// The data managers and the two businesses are set up before hero 7 is created. Tests that need
// another business start it themselves, so its events don't disturb the rest.
struct HeroPanels : testing::Test, BattleStage {
    HeroPanels() {
        RegisterBattlePanels();
        Data<BattleTimeMgr>().Data<BattleSettingDataMgr>().Data<HeroDeathDetailDataMgr>();
        Data<BattleRecordDataMgr>().Data<BattlePlayerBagManager>().Data<BattleItemDataMgr>();
        Business<BattleUIBusiness>().Business<BattleRecordBusiness>();
        Hero(7);
    }

    // Changes an attribute of hero 7 the way the battle does, so panels that listen to this
    // attribute hear of it. Values are raw: 1250 stands for 12.50%.
    void Set(int type, int value) { (*this)[7].DynamicData.ModifyCurrentValue(type, value); }
    std::string Text(std::string_view name) { return Find<UIText>(name).text(); }
    std::string Digits(std::string_view name) { return Find<UISpriteText>(name).text(); }
    bool Seen(std::string_view name) { return Find<UIComponent>(name).Visiable(); }
    bool Shown(const char* panel) { return panels.IsShow(panel); }
};

// Covers the number formats of ActorSheet. Values set before opening must appear too, so following
// a hero has to deliver its present values and not just later changes.
TEST_F(HeroPanels, TheInfoPanelShowsCurrentAttributes) {
    Set(HERO_BASE_ATK_SPEED, 150);
    Set(HERO_CURR_ATK_SPEED_IBS, 50);
    Set(HERO_CURR_COOLING_DOWN, 1250);
    Set(HERO_CURR_HP_RAT, 310);
    Open("BattlePlayerHeroInfoPanel");
    // Each line of the sheet is a container with a text "value" inside. Casting to a reference
    // throws if that control is of another kind, which makes a changed layout fail the test.
    const auto value = [&](std::string_view line) {
        return dynamic_cast<UIText&>(*Find<UIContainer>(line).DicComponent()["value"]).text();
    };
    // Hero 7 starts with a health limit of 1000. The tags come from the pattern that the panel
    // passes to ActorSheet.
    EXPECT_EQ(value("HERO_CURR_HP_LIMIT"), "<value>1000</value>");
    // The bonus of 50 and the base of 150 give (50 + 100) / 150 = 1.00. With a bonus of 200 it
    // becomes 300 / 150 = 2.00.
    EXPECT_EQ(value("HERO_CURR_ATK_SPEED_IBS"), "<value>1.00</value>");
    EXPECT_EQ(value("HERO_CURR_COOLING_DOWN"), "<value>12.50%</value>");
    EXPECT_EQ(value("HERO_CURR_HP_RAT"), "<value>3.10/s</value>");
    Set(HERO_CURR_ATK_SPEED_IBS, 200);
    EXPECT_EQ(value("HERO_CURR_ATK_SPEED_IBS"), "<value>2.00</value>");
    panels.HideUI("BattlePlayerHeroInfoPanel");
    Set(HERO_CURR_ATK_SPEED_IBS, 50);
    EXPECT_EQ(value("HERO_CURR_ATK_SPEED_IBS"), "<value>2.00</value>");   // unchanged: the panel isn't open
}

// Follows two overlapping casts. The later one covers the earlier, which comes back with its own
// remaining time once the later one is broken off.
TEST_F(HeroPanels, TheNewestCastIsShown) {
    Business<MagicSingingBusiness>();
    // Sets the cast time and name in the skill's own data before raising the event, because the
    // business copies both when the cast begins. The names must differ, since a cast is ended by
    // its name.
    const auto cast = [&](SkillType type, int milliseconds) {
        const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill((*this)[7], type, false);
        const_cast<SkillLevel*>(skill->LevelModel)->CastTime = milliseconds;
        const_cast<std::string&>(skill->Model().name) = type == SK_SKILL_1 ? "First" : "Second";
        Raise(BattleEvent::BATTLE_MAGIC_SINGING_ADD, skill);
        return skill;
    };
    // A skill without cast time has nothing left at once, so it is dropped from the list before
    // the panel could open.
    cast(SK_SKILL_1, 0);
    EXPECT_FALSE(Shown("MagicSingingPanel"));
    cast(SK_SKILL_1, 2000);
    // Ten frames take about 500 ms of the 2000 ms, which leaves 1500 / 2000 = 0.75 of the bar.
    Frames(10);
    EXPECT_EQ(Text("Text"), "First");
    EXPECT_NEAR(Find<UIImage>("Percent").fillAmount(), 0.75f, 0.01f);
    const Ref<HeroSkillModel> second = cast(SK_SKILL_2, 5000);
    EXPECT_EQ(Text("Text"), "Second");
    // No frames pass between the second cast and its end, so the first one is still at 0.75. It
    // would be at 1 if showing it again restarted its time.
    Raise(BattleEvent::BATTLE_MAGIC_SINGING_DEL, second);
    EXPECT_EQ(Text("Text"), "First");
    EXPECT_NEAR(Find<UIImage>("Percent").fillAmount(), 0.75f, 0.01f);
    // About 1550 ms pass, a little more than the 1500 ms that were left, so the panel ends the
    // cast itself and closes.
    Frames(31);
    EXPECT_FALSE(Shown("MagicSingingPanel"));
}

// With a threshold of 3, hits 1 and 2 use the normal counter and hit 3 switches to the fever
// counter. The count goes on across the switch, and the start alone shows no counter.
TEST_F(HeroPanels, HitsInARowBecomeAFrenzy) {
    Business<BattleCombBusiness>();
    BattleCombArgs begin{.feverComb = 3};
    Raise(BattleEvent::BATTLE_COMB_START, begin);
    EXPECT_TRUE(Shown("BattleCombPanel"));
    EXPECT_FALSE(Seen("NormalComb"));
    for (int hits = 1; hits <= 3; ++hits) {
        Raise(BattleEvent::BATTLE_COMB_ADD);
        EXPECT_EQ(Seen("NormalComb"), hits < 3);
        EXPECT_EQ(Seen("FeverComb"), hits >= 3);
        EXPECT_EQ(Digits(hits < 3 ? "NormalCombText" : "FeverCombText"), std::to_string(hits));
    }
    Raise(BattleEvent::BATTLE_COMB_END);
    EXPECT_FALSE(Shown("BattleCombPanel"));
}

TEST_F(HeroPanels, TheSignalIconShowsThePing) {
    Open("SignalPanel");
    // The images are named Ping1 to Ping6, while the result counts from 0. It is the first visible
    // one, or -1 if none is seen.
    const auto icon = [&] {
        for (int i = 1; i <= 6; ++i)
            if (Seen(Format("Ping{0}", i))) return i - 1;
        return -1;
    };
    // Icon 2 is also what the panel shows before the first answer arrives.
    EXPECT_EQ(icon(), 2);
    // The rows test both sides of the limit at 100 ms on Wi-Fi, another network type, and an
    // answer of 800 ms, which is displayed as 500.
    static const struct {
        int milliseconds;
        NetState net;
        int icon;
        const char* text;
    } cases[] = {{99, NetState::NET_WIFI, 2, "99"},
                 {100, NetState::NET_WIFI, 1, "100"},
                 {300, NetState::NET_4G, 3, "300"},
                 {800, NetState::NET_UNKNOWN, 0, "500"}};
    for (const auto& row : cases) {
        // The network type is set before the answer is raised, so that the icon checked below is
        // chosen with both values of the row.
        NetManager::Instance().NetState.SetValue(row.net);
        PingArgs answer;
        answer.deltaTime = row.milliseconds;
        Raise(Event::UILogicEvent_Ping, answer);
        EXPECT_EQ(icon(), row.icon) << row.milliseconds;
        EXPECT_EQ(Digits("PingLabel2"), row.text);
    }
    // Once the ping has stopped, the label goes to its highest number, 500, within two seconds.
    Raise(Event::UILogicEvent_PingStop);
    Seconds(2);
    EXPECT_EQ(Digits("PingLabel2"), "500");
}

// The ping stops both before and after the end of the battle is announced. In either order the
// label has to keep the last measured 30 and must not jump to 500.
TEST_F(HeroPanels, TheEndOfTheBattleDoesntLookLikeALostConnection) {
    Open("SignalPanel");
    PingArgs answer;
    answer.deltaTime = 30;
    Raise(Event::UILogicEvent_Ping, answer);
    Raise(Event::UILogicEvent_PingStop);   // the heartbeat hears of the end first
    BattleInsEndArgs end;
    Raise(LevelEventDefine::BATTLE_INS_END, end);
    EXPECT_EQ(Digits("PingLabel2"), "30");
    Raise(Event::UILogicEvent_PingStop);   // the server closes the connection
    EXPECT_EQ(Digits("PingLabel2"), "30");
}

// The player's team is set before the panel opens, since it decides whose kills count as the
// rival's: the 3 of team B appear there, and the ally count stays 0.
TEST_F(HeroPanels, TheInfoBarShowsKillsAndTime) {
    battle.PlayerTeam.SetValue(TeamA);
    Open("BattleInfosPanel");
    Set(HERO_STATICS_KILL_SOLDIER_NUM, 12);
    battle.GetTeamStatistics(TeamB).m_KillRoles.SetValue(3);
    EXPECT_EQ(Digits("KillSolderNum"), "12");
    EXPECT_EQ(Digits("RivalKill"), "3");
    EXPECT_EQ(Digits("AllyKill"), "0");
    // One second after calibrating, 65 s reads 01:06 and 3725 s reads 01:02:06. Comparing without
    // the last digit tolerates a few seconds more, and the hours appear just in the longer time.
    for (const auto& [seconds, text] : {std::pair{65, "01:0"}, {3725, "01:02:0"}}) {
        BattleTimeMgr::Instance().Calibrate(seconds * 1000, SystemTime::Steady());
        Seconds(1);
        EXPECT_TRUE(Digits("BattleTime").starts_with(text)) << Digits("BattleTime");
    }
}

// The cooldown is 8 x (1 - 0.3) = 5.6 s. Resetting the reduction must bring back 8 s without
// another refresh event, because the tip listens to the hero's attributes.
TEST_F(HeroPanels, ASkillIsExplainedWithTheHerosNumbers) {
    const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill((*this)[7], SK_SKILL_1, false);
    Set(HERO_CURR_COOLING_DOWN, 3000);   // 30% off the 8 seconds
    Open("BattleSingleSkillDesPanel");
    SkillGestureExTipsArgs tip{{1200, 100}, skill};
    Raise(BattleEvent::BATTLE_SINGLESKILLDES_TIP_REFRESH, tip);
    EXPECT_EQ(Text("CDText"), "5.6 s");
    EXPECT_EQ(Text("CostText"), "50");
    // Extends to the left and upwards.
    EXPECT_EQ(Find<UIComponent>("MainPanel").UiRect().Pivot(), Vector2(1, 0));
    Set(HERO_CURR_COOLING_DOWN, 0);
    EXPECT_EQ(Text("CDText"), "8 s");

    EXPECT_TRUE(Seen("SkillCost"));
    // In this kind of match skills cost nothing, so the same tip has to hide its cost. The tip
    // asks for the current room at each refresh, which is why the event is raised again.
    const auto room = make<MobaRoom::Room>();
    room->RoomInfo = make<MobaRoom::RoomInfo>(MobaRoom::RoomType::FireMatch5V5);
    room->RoomInfo->Id = 3;
    MobaRoom::RoomMgr::Instance().AddRoom(room);
    MobaRoom::RoomMgr::Instance().SetCurRoom(3);
    Raise(BattleEvent::BATTLE_SINGLESKILLDES_TIP_REFRESH, tip);
    EXPECT_FALSE(Seen("SkillCost"));
    // The room manager is a shared instance, so the room is removed here to keep it from deciding
    // the skill costs in later tests.
    MobaRoom::RoomMgr::Instance().Clear();
}

// Counts the requests for death details and plays the server's part in answering them. The start
// of the battle is raised after the business exists, so that the business can hear it.
struct Deaths : HeroPanels {
    Deaths() {
        Business<HeroDeathDetailBusiness>();
        GameEventManager::Instance().AddEventListener(LevelEventDefine::REQUEST_HERO_DEATH_DATA, onRequest);
        Raise(Event::UILogicEvent_Ins_Start);
        panels.HideUI("AutoHideableRaycastPanel");   // so that touches reach the battle
    }

    // Declared before the listener that increments it. Both are ready when the constructor's body
    // registers the listener.
    int requests = 0;
    const TestListener<void()> onRequest = [this] { ++requests; };

    // Answers with 600 physical, 300 magic and 100 true damage within 65 seconds, together with
    // the given attackers.
    void Tell(const std::vector<AttackerInfo>& attackers) {
        DeathDetailArgs args{{600, 300, 100, attackers, 65}};
        Raise(LevelEventDefine::RESPONSE_HERO_DEATH_DATA, args);
    }
};

TEST_F(Deaths, AreExplainedInDetail) {
    Hero(8, {5, 0, 0}, TeamB).Add(9, StageTower, {9, 0, 0}, TeamB);
    Kill(7).Frames();
    Set(HERO_ALIVE_CD, 4999);
    Open("BattleDeathPanel");
    // The 4999 ms until revival are cut down to whole seconds, not rounded to 5.
    EXPECT_EQ(Digits("cd"), "4");
    Tap("OpenPlayBackButton");
    const int hit = SkillOf(StageHero, 210), blow = SkillOf(StageTower, 150);
    // Two hits by hero 8 and one by the tower add up to the 1000 damage in the totals. The shares
    // of 70, 20 and 10 percent are part of the answer.
    Tell({{8, {}, {{hit, DamageInfo::Skill, 700, 70, 1}, {hit, DamageInfo::Skill, 200, 20, 2}}},
          {9, {}, {{blow, DamageInfo::Skill, 100, 10, 3}}}});
    Frames(2);
    EXPECT_EQ(Text("TotalDetailText"), "Time: 01:05. Damage: 600 physical, 300 magic, 100 true");
    EXPECT_EQ(Text("NameText1"), "Player 8");
    EXPECT_TRUE(Seen("Panel2"));
    EXPECT_FALSE(Seen("BagList2"));   // a tower has no items
    // There is one panel for each attacker, and only two attackers were told.
    EXPECT_FALSE(Seen("Panel3"));
    EXPECT_EQ(Text("SkillDamage"), "700(70%)");

    // The details are still there after closing and opening the panel.
    Tap("ClosePlayBackButton");
    EXPECT_TRUE(Seen("OpenPlayBackButton"));
    Tap("OpenPlayBackButton");
    EXPECT_TRUE(Seen("Panel1"));
    // The second opening used the stored answer, so no further request was sent.
    EXPECT_EQ(requests, 1);

    // Reviving empties the stored data, and the open panel must follow at once. The next opening
    // therefore finds nothing stored and sends request number 2.
    Revive(7).Frames();
    EXPECT_TRUE(HeroDeathDetailDataMgr::Instance().GetData().attackerList.empty());
    EXPECT_FALSE(Seen("Panel1"));
    EXPECT_EQ(Text("TotalDetailText"), "");
    panels.HideUI("BattleDeathPanel");
    EXPECT_FALSE(Shown("BattleDeathDetailsPanel"));
    Open("BattleDeathPanel");
    Tap("OpenPlayBackButton");
    EXPECT_EQ(requests, 2);
}

// Adds a way to read the score lists, whose rows are created from items and can't be found by a
// name of their own.
struct Records : HeroPanels {
    // Text in the first row of a list.
    std::string Says(const char* list, std::string_view text) {
        return Find<UIList>(list).GetListItemAtIndex(0)->Owner().Find(text)->Get<UIText>()->text();
    }
};

// The enemy's row must keep the last state the player could see, catch up when the hero is visible
// again, and follow the new object after a reconnect.
TEST_F(Records, ShowEnemiesAsLastSeen) {
    Hero(6).Hero(8, {5, 0, 0}, TeamB);
    const Ref<BattleBag> bag = BattlePlayerBagManager::Instance().GetBattleBag(8);
    const int item = BattleItemDataMgr::Instance().All().front().id;
    bag->AddItem(500, item, 3, &(*this)[8]);
    battle.SetbIsInsStart(true);
    (*this)[8].DynamicData.ModifyCurrentValue(HERO_STATICS_TOTAL_MONEY, 1234);
    Open("BattleRecordPanel");
    Await("RivalContext");
    Frames(2);
    // Gold is shortened to thousands with one decimal: 1234 becomes 1.2K. The item count of 3
    // comes from the bag filled above.
    EXPECT_EQ(Says("RivalContext", "TextMoney"), "1.2K");
    EXPECT_EQ(Says("RivalContext", "TextKill_Death_Assists"), "0/0/0");
    EXPECT_EQ(Says("RivalContext", "txtCount"), "3");
    // While invisible, the hero earns gold and sells everything.
    (*this)[8].Visiable.SetValue(false);
    (*this)[8].DynamicData.ModifyCurrentValue(HERO_STATICS_TOTAL_MONEY, 9000);
    bag->ClearProp();
    EXPECT_EQ(Says("RivalContext", "TextMoney"), "1.2K");
    EXPECT_EQ(Says("RivalContext", "txtCount"), "3");
    (*this)[8].Visiable.SetValue(true);
    // Visible again, the row catches up with both changes: 9000 gold, and no items, which leaves
    // the count empty.
    Frames(2);
    EXPECT_EQ(Says("RivalContext", "TextMoney"), "9.0K");
    EXPECT_EQ(Says("RivalContext", "txtCount"), "");

    // After a reconnect, all heroes are created again.
    Hero(8, {5, 0, 0}, TeamB);
    // Hero 8 is a new object by now. The change to 9500 below reaches the row only if the end of
    // the reconnect made it listen to that object.
    ReConnectArgs reconnect{.type = ReConnectArgs::ReConnectEnd, .remoteType = RemoteType::COMBAT};
    Raise(LevelEventDefine::ELE_RECONNECT, reconnect);
    (*this)[8].DynamicData.ModifyCurrentValue(HERO_STATICS_TOTAL_MONEY, 9500);
    Frames(2);
    EXPECT_EQ(Says("RivalContext", "TextMoney"), "9.5K");

    // A key opens its page, and closes it again.
    Raise(BattleEvent::BATTLE_RECORDPANEL_MENU_SELECT_SAMECLOSE, std::string("AttributeInfo"));
    Await("AtkText");
    Frames(2);
    EXPECT_TRUE(Seen("AtkText"));
    // The same key closes the whole panel because its page is already the open one. The first
    // press merely switched pages.
    Raise(BattleEvent::BATTLE_RECORDPANEL_MENU_SELECT_SAMECLOSE, std::string("AttributeInfo"));
    EXPECT_FALSE(Shown("BattleRecordPanel"));
}

// The button depends on two conditions: the cooldown must be over and no vote may be running. The
// last step shows that a vote alone disables it.
TEST_F(HeroPanels, SurrenderHasACooldown) {
    Open("BattleBaseSetPanel");
    EXPECT_TRUE(Seen("SurrenderButton"));
    EXPECT_FALSE(Seen("ExitButton"));
    BattleSettingDataMgr::Instance().SetsurrenderCD(5000);
    Frames();
    EXPECT_EQ(Text("SurrenderButtonText"), "Surrender in 5 s");
    EXPECT_FALSE(Find<UIButton>("SurrenderButton").Interactable());
    // Seven seconds go well past the 5000 ms, so the test doesn't depend on the exact frame in
    // which the cooldown ends.
    Seconds(7);
    EXPECT_EQ(Text("SurrenderButtonText"), "Surrender");
    EXPECT_TRUE(Find<UIButton>("SurrenderButton").Interactable());
    BattleSettingDataMgr::Instance().IsVoting.SetValue(true);
    Frames();
    EXPECT_FALSE(Find<UIButton>("SurrenderButton").Interactable());
}
}   // namespace
