/*
 * Plays battle events into the notice, vote, chat and portrait code and checks the resulting data
 * and controls. The fixture registers the module, sets up the data managers and the logic that
 * works on them, then places four heroes and starts the battle. Tests send game events with Tell
 * or Kills and interface events with Raise. Where a panel follows in a later frame, they advance
 * time before reading it.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/events/events.h"
#include "battle/events/reconnect_args.h"
#include "battle/events/skill_args.h"
#include "battle/input/events.h"
#include "battle/panels/events.h"
#include "battle/panels/team/assist_info_content.h"
#include "battle/panels/team/battle_notice_business.h"
#include "battle/panels/team/battle_surrender_business.h"
#include "battle/panels/team/battle_talk_log.h"
#include "battle/panels/team/toast_content.h"
#include "battle/world/battle_record.h"
#include "battle/world/battle_time_mgr.h"
#include "core/panels/windows/window.h"
#include "core/settings/events.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_list_item.h"
#include "lobby/chat/events.h"
#include "lobby/chat/phrases.h"
#include <gmock/gmock.h>

namespace {
using namespace GameUI;
using testing::ElementsAre;
namespace Event = LevelEventDefine;

// Hero 7 is the player and 8 a teammate; 11 and 12 are the enemies. The tests rely on these ids,
// for instance to tell a player's kill from a teammate's.
struct Team : testing::Test, BattleStage {
    Team() {
        RegisterBattleTeam();
        Data<BattleTimeMgr>().Data<BattleNoticeDataMgr>().Data<BattleNoticeByTimeDataMgr>();
        Data<BattleSettingDataMgr>()
            .Data<BattleTalkLogDataMgr>()
            .Data<BattleTalkDataMgr>()
            .Data<BattleRecordDataMgr>();
        Business<BattleRecordBusiness>().Business<SceneKillEventBusiness>().Business<BattleNoticeBusiness>();
        Business<BattleSurrenderBusiness>().Business<BattleTalkBusiness>();
        Hero(7).Hero(8).Hero(11, {5, 0, 0}, TeamB).Hero(12, {6, 0, 0}, TeamB);
        for (const int enemy : {11, 12})
            SummonerMgr::Instance().GetSummoner(std::uint32_t(enemy))->Camp = MobaRoom::Camp::CampB;
        // The start is announced after the heroes have been placed.
        Raise(UILogicEventDefine::UILogicEvent_Ins_Start);
        battle.SetbIsInsStart(true);
    }

    // For events of the game itself; the arguments travel wrapped in a record. Interface events go
    // through Raise instead.
    template <class Args> void Tell(int event, Args args) {
        GameEventManager::Instance().RaiseEvent(event, {}, EventArg::Record(args));
    }

    void Kills(int killer, int victim, KillType type = KT_Normal_Kill) {
        Tell(Event::ELE_ACTOR_KILLEVENT, ActorKillInfoArgs{type, killer, victim, {}});
    }

    // Null while no notice is on display.
    Ref<NoticeInfo> Shown() { return BattleNoticeDataMgr::Instance().curNoticeInfo.Value(); }

    // Text and background of the next notice.
    std::string Next() {
        // Ends the present notice to make room for the next one in the queue; the frames let it
        // move up.
        Raise(BattleEvent::BATTLE_NOTICE_FINISH);
        Frames();
        // Cuts off the 13 characters of "BattleNotice.", so the key BattleNotice.Killed with
        // background 0 reads "Killed 0". A shorter text would make substr throw.
        return Shown() ? Shown()->contentText.substr(13) + " " + std::to_string(Shown()->BKGIndex)
                       : "nothing";
    }

    // The panel must be open and contain the control, as nothing is checked on the way.
    template <class T> T& In(const char* panel, const char* control) {
        return *panels.FindUI(panel)->View()->Owner().Find(control)->GetBelow<T>();
    }

    bool Seen(const char* panel, const char* control) { return In<UIComponent>(panel, control).Visiable(); }

    // Writes an image only if the environment variable SHOW names a folder, so a normal run leaves
    // no files.
    void Picture(const char* name) {
        if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/" + name + ".png");
    }
};

TEST_F(Team, KillsAreAnnouncedOneAtATime) {
    Add(20, StageTower, {}, TeamB).Add(21, StageBoss, {}, TeamC);
    Kills(11, 7, KT_First_Blood);
    Kills(7, 11);
    Kills(8, 11);
    Kills(11, 8);
    Kills(21, 7);
    Kills(7, 12, KT_Rampage);
    Kills(8, 20, KT_Killing_Building);
    // Neither this kill of unknown type nor the next one, by an actor that doesn't exist, leads to
    // a notice.
    Kills(7, 12, KT_Unknown);
    Kills(99, 12);
    // The wording depends on the player's part in the kill: 7 killing 11 is "Killed", while 8
    // killing 11 is "EnemyBeKilled". The number is the background.
    const char* const expected[] = {"FirstBlood 3",          "Killed 0",       "EnemyBeKilled 0",
                                    "AllyBeKilled 1",        "YouAreKilled 1", "PentaKill 4",
                                    "EnemyTowerDestroyed 0", "nothing"};
    for (const char* const text : expected) EXPECT_EQ(Next(), text);
}

TEST_F(Team, KillsInARowAreCounted) {
    const auto row = [&](int id) { return (*this)[id].Value(HERO_STATICS_CUR_KILL_SERIAL_NUM); };
    Kills(7, 11);
    Kills(7, 12, KT_Double_Kill);
    Kills(7, 12, KT_ACE);
    // The ace is no further kill in the row: after a normal and a double kill the count stays at
    // 2.
    EXPECT_EQ(row(7), 2);
    Kills(7, 11, KT_Unstoppable);
    // The announced type sets the count to 5, although one more kill would only make it 3.
    EXPECT_EQ(row(7), 5);
    Kills(11, 7, KT_ShutDown);
    EXPECT_EQ(row(7), 0);
    // The shutdown ends the victim's row without starting one for the killer.
    EXPECT_EQ(row(11), 0);
    Kills(11, 8, KT_ACE);
    // Hero 8 was the last victim, but the ace marks the teammate 7 as well.
    EXPECT_EQ((*this)[7].AmbientState.Value(), Hero_AmbientState::BeAced);
    Add(20, StageTower, {}, TeamB);
    Kills(7, 12);
    Kills(20, 7);
    EXPECT_EQ(row(7), 0) << "a tower ends them, too";
}

TEST_F(Team, AnnouncementsFollowTheSchedule) {
    TSimpleNotifier<int>& seconds = BattleNoticeDataMgr::Instance().ServerBusinessTime;
    Add(20, StageMonster, {}, TeamC);   // this map has no boss, so the notice about it is skipped
    seconds.SetValue(29);
    seconds.SetValue(33);   // catches up on the last three seconds
    EXPECT_EQ(Next(), "BeastsWake 0");
    // Turning the clock back and leaping ahead must not bring back the notice that was already
    // shown, though the leap passes its time again.
    seconds.SetValue(10);
    seconds.SetValue(480);
    seconds.SetValue(482);
    EXPECT_EQ(Next(), "nothing");
}

TEST_F(Team, ABannerShowsWhoBeatWhom) {
    Open("BattleNoticePanel");
    // Hero 8 is the helper, which is why the assist panel is expected at full scale below.
    Tell(Event::ELE_ACTOR_KILLEVENT, ActorKillInfoArgs{KT_Double_Kill, 7, 11, {8}});
    Frames(2);
    EXPECT_EQ(In<UIText>("BattleNoticePanel", "ContentText").text(), LocalText("BattleNotice.DoubleKill"));
    // Red marks the enemy's side: here the victim 11, not the killer 7.
    EXPECT_TRUE(Seen("BattleNoticePanel", "BeKillCampRed"));
    EXPECT_FALSE(Seen("BattleNoticePanel", "KillCampRed"));
    EXPECT_EQ(In<UIComponent>("BattleNoticePanel", "AssistPanel").UiRect().Scale().x, 1);
    Picture("kill");
    // This kill has to wait until the first banner has run its time. The loop below ends once that
    // notice is replaced or gone, and the extra frames let the panel take up the new one.
    Kills(12, 8);
    while (Shown() && Shown()->KillerID == 7) PanelStage::Frames(1);
    Frames(2);
    EXPECT_EQ(Shown()->KillerID, 12);
    EXPECT_EQ(In<UIText>("BattleNoticePanel", "ContentText").text(), LocalText("BattleNotice.AllyBeKilled"));
}

TEST_F(Team, AssistsShowTheHelpersPortraits) {
    const auto panel = Show(R"(
UIPanel Notice
    UIImage BattleAssistMainPanel size=10,60
    UIComponent AssistPanel
    UIImage Circle_0 sprite=ui/panel
    UIImage Circle_1 sprite=ui/button
    UIImage Circle_2
    UIImage Circle_3
    UIImage HeadIcon_0
    UIImage HeadIcon_1
    UIImage HeadIcon_2
    UIImage HeadIcon_3)");
    // Remembered before SetContent, which exchanges the sprites: the panel's first circle serves
    // as the sample for allies, the second for enemies.
    const Ref<Sprite> blue = Find<UIImage>("Circle_0").sprite(), red = Find<UIImage>("Circle_1").sprite();
    const LogCapture log;
    AssistInfoContent assists(*panel);
    // The helpers are an enemy, a teammate and an id without an actor. The first two swap the
    // colors of their circles, and the third is reported in the log.
    assists.SetContent(std::array{11, 8, 3});
    EXPECT_EQ(Find<UIImage>("Circle_0").sprite(), red);
    EXPECT_EQ(Find<UIImage>("Circle_1").sprite(), blue);
    // Three helpers were passed, so the fourth portrait is hidden by a scale of zero.
    EXPECT_EQ(Find<UIImage>("HeadIcon_3").UiRect().Scale(), Vector3());
    // The background grows from 10 to 96 + 120 = 216.
    EXPECT_EQ(Find<UIImage>("BattleAssistMainPanel").UiRect().Size().x, 2 * 48 + 120);
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"Assisting actor 3 not found"});
    // Without helpers the whole assist panel is scaled to zero.
    assists.SetContent({});
    EXPECT_EQ(Find<UIComponent>("AssistPanel").UiRect().Scale(), Vector3());
}

TEST_F(Team, KillNoticesShake) {
    const Ref<UIPanel> panel = Show(R"(
UIPanel Notice
    UIComponent Content
        UIImage Slash
        UIComponent Right at=100,20
            UIImage KillerIcon
            UIImage BeKillerIcon
            UIImage KillerFrameBlue
            UIImage BeKillerFrameBlue
            UIImage KillCampRed
            UIImage BeKillCampRed)");
    ToastContent toast(*panel);
    // With an ally as the killer, the killer's frame is blue and the victim's camp is red.
    toast.SetAllyActive(true);
    EXPECT_TRUE(toast.KillerFrameBlue->Active() && toast.BeKillCampRed->Active());
    EXPECT_FALSE(toast.BeKillerFrameBlue->Active() || toast.KillCampRed->Active());
    const auto slash = [&] { return toast.Slash()->Get<float>("_VParam"); };
    // Measured from the place given in the layout, so zero means that the content is back where it
    // started.
    const auto offset = [&] { return Find<UIComponent>("Right").UiRect().PositionUi() - Vector2(100, 20); };
    toast.Reset();
    toast.SetSlashProcess();
    EXPECT_EQ(slash(), 1);
    toast.ShakeRightContent();
    EXPECT_NEAR(offset().x, 0, 1e-3f);
    float widest = 0;
    for (int i = 0; i < 10; ++i) {   // 0.2 seconds
        toast.SetSlashProcess();
        toast.ShakeRightContent();
        // The shake runs along a diagonal: x and y move by the same distance in opposite
        // directions.
        EXPECT_NEAR(offset().x, -offset().y, 1e-3f);
        widest = std::max(widest, std::abs(offset().x));
    }
    // Guards against a shake that passes the other checks by not moving at all.
    EXPECT_GT(widest, 3);
    EXPECT_EQ(slash(), 0);
    // One more step after the effect has ended must put the content back in its place.
    toast.ShakeRightContent();
    EXPECT_NEAR(offset().x, 0, 1e-3f);
}

TEST_F(Team, SurrenderVotesAreCounted) {
    std::string voted;
    const TestListener onVote = [&](bool agrees) { voted = agrees ? "yes" : "no"; };
    UIEventManager::Instance().AddEventListener(SurrenderDefine::SurrenderEvent_SendMsg, onVote);
    std::string hint;
    // Catches the text of the hint so that it can be compared.
    Window::reader = [&](const std::string& text) { hint = text; };
    // A refused start: 12,900 ms are reported as 12 whole seconds, and no vote panel opens.
    SurrenderArgs vote{.Action = SurrenderArgs::ACTION_FAILED_COOLDOWN, .CapitulateRemainCd = 12'900};
    Tell(Event::ELE_SURRENDER, vote);
    EXPECT_EQ(hint, LocalText("Surrender.CD", 12));
    EXPECT_FALSE(panels.IsShow("SurrenderPanel"));

    // The cancel area comes from another module, which the fixture doesn't register.
    RegisterBattleInput();
    Open("BattleCancelSkillPanel");
    vote = {.Action = SurrenderArgs::ACTION_START, .UserId = 8, .TotalNum = 3, .VoteTotalTime = 30'000};
    Tell(Event::ELE_SURRENDER, vote);
    Frames(2);
    // One row for each of the three voters, and the 30,000 ms appear as 30 seconds in the title.
    EXPECT_EQ(In<UIList>("SurrenderPanel", "ItemList").Count(), 3);
    EXPECT_EQ(In<UIText>("SurrenderPanel", "Title").text(), LocalText("Battle.Vote.Surrender", 30));
    Picture("vote");
    // A skill aimed meanwhile can still be canceled: that area is above the vote.
    for (const auto type : {ActorSkillInputArgs::SET_Input_Begin, ActorSkillInputArgs::SET_Input_End}) {
        ActorSkillInputArgs aims{.type = type, .skillType = SK_SKILL_1};
        Raise(BattleEvent::BATTLE_SKILL_INPUT_EVENT, aims);
    }
    EXPECT_GT(panels.FindUI("BattleCancelSkillPanel")->Order(), panels.FindUI("SurrenderPanel")->Order());
    Tap("NO");
    // The tap merely raises the answer as an event, which the listener above has recorded.
    EXPECT_EQ(voted, "no");
    Frames(2);
    EXPECT_FALSE(Seen("SurrenderPanel", "YES"));
    vote = {.Action = SurrenderArgs::ACTION_VOTE_INFO};
    Tell(Event::ELE_SURRENDER, vote);
    Frames(2);
    using Data = BattleSettingDataMgr;
    // The first mark stems from the teammate who started the vote. There are five marks although
    // just three players vote; the number of rows comes from TotalNum.
    EXPECT_THAT(Data::Instance().Marks,
                ElementsAre(Data::Agree, Data::Refuse, Data::None, Data::None, Data::None));
    Picture("voted");
    vote = {.Action = SurrenderArgs::ACTION_RESULT, .AgreeNum = 2, .Cooldown = 180'000};
    Tell(Event::ELE_SURRENDER, vote);
    // The result's counts overwrite the marks: two players agreed, so the second mark turns from
    // refusal to agreement.
    EXPECT_EQ(Data::Instance().Marks[1], Data::Agree);
    // The outcome stays readable for a moment before the panel closes by itself.
    EXPECT_TRUE(panels.IsShow("SurrenderPanel"));
    Seconds(3);
    EXPECT_FALSE(panels.IsShow("SurrenderPanel"));
    EXPECT_FALSE(Data::Instance().IsVoting.Value());
    // Of the 180,000 ms of cooldown only a few seconds have passed, so the lower bound leaves a
    // wide margin.
    EXPECT_GT(Data::Instance().GetLeftTime(), 170'000);
}

TEST_F(Team, ReconnectingPlayersSeeTheSurrenderVote) {
    using Data = BattleSettingDataMgr;
    for (const bool voted : {true, false}) {
        // Otherwise the second round could pass with the marks of the first.
        Data::Instance().Marks.clear();
        Tell(Event::ELE_SURRENDER, SurrenderArgs{.Action = SurrenderArgs::ACTION_RECONNECT_VOTE,
                                                 .AgreeNum = 1,
                                                 .OpposeNum = 1,
                                                 .TotalNum = 3,
                                                 .VoteRemainTime = 9'000,
                                                 .IsAlreadyVote = voted});
        Frames(2);
        ASSERT_EQ(In<UIList>("SurrenderPanel", "ItemList").Count(), 3);
        // Only the totals are sent after a reconnect, so the marks are filled in order: first the
        // agreements, then the refusals.
        EXPECT_EQ(Data::Instance().Marks[0], Data::Agree);
        EXPECT_EQ(Data::Instance().Marks[1], Data::Refuse);
        // The buttons appear only for a player who hasn't answered yet.
        EXPECT_EQ(Seen("SurrenderPanel", "YES"), !voted);
    }
    Tell(Event::ELE_RECONNECT, ReConnectArgs());   // another reconnect, without a vote this time
    EXPECT_FALSE(panels.IsShow("SurrenderPanel"));
}

TEST_F(Team, SurrenderDestroysTheBase) {
    Add(20, StageHome, {}, TeamB);
    // The camp that gives up is the enemy's, hence the wording of the notice.
    SurrenderArgs vote{.Action = SurrenderArgs::ACTION_BROADCAST_PASS, .capitulate_camp = TeamB};
    Kills(7, 11);
    Tell(Event::ELE_SURRENDER, vote);
    Kills(7, 12);
    // The surrender is on display at once instead of waiting behind the earlier kill, and only one
    // of the two kills is still announced after it.
    EXPECT_EQ(Shown()->contentText, "BattleNotice.EnemySurrender");
    EXPECT_EQ(Next(), "Killed 0");
    EXPECT_EQ(Next(), "nothing");
    // The base stands at first and falls within the next four seconds.
    EXPECT_TRUE((*this)[20].Alive.Value());
    Seconds(4);
    EXPECT_FALSE((*this)[20].Alive.Value());
}

TEST_F(Team, EventsAndChatAreLogged) {
    const auto& log = BattleTalkLogDataMgr::Instance();
    Add(20, StageTower, {}, TeamB);
    Kills(20, 7);   // kills by towers aren't logged
    Kills(7, 20, KT_Killing_Building);
    BattleChatData message{eChatChannelType::BattleWorld, 11, "Player 11", "hello"};
    Raise(BattleEvent::BATTLE_CHAT_LOG, EventArg::Record(message));
    for (const int speaker : {8, 11}) {   // phrases are only visible to the team
        TalkInfoArgs phrase{.IdSpeaker = speaker, .StrContent = "Attack!"};
        Raise(BattleEvent::BATTLE_TALK, phrase);
    }
    // The three entries are the destroyed tower, the enemy's chat line and the phrase of teammate
    // 8. The tower's kill and the enemy's phrase are left out.
    ASSERT_EQ(log.BattleTalkLogCount(), 3);
    EXPECT_EQ(log.BattleTalkLogList[0].Road, LocalText("BattleChat_Building_Out_One_Tower"));
    EXPECT_TRUE(log.BattleTalkLogList[1].IsRival && !log.BattleTalkLogList[1].IsMute);

    // Opened after the entries were made, so the panel must also list what was logged before.
    Open("BattleTalkPanel");
    const auto line = [&](int row) {
        return In<UIList>("BattleTalkPanel", "ChatLogUIList")
            .GetListItemAtIndex(row)
            ->Owner()
            .GetBelow<UIText>()
            ->text();
    };
    EXPECT_EQ(line(2), LocalText("BattleChat.BattleTalk", "Player 8", "", "Attack!"));
    Picture("talk");
    DontChatInfoArgs mute{.maskuserid = 11};
    Raise(BattleEvent::BATTLE_DONT_CHAT, mute);
    // Muting changes entries that are already in the log.
    EXPECT_TRUE(log.BattleTalkLogList[1].IsMute);
    mute = {.actionType = 2, .maskuserlist = {11, 12}};   // the complete list, after a reconnect
    Raise(BattleEvent::BATTLE_DONT_CHAT, mute);
    // Player 11 was muted before and gets no second entry, so the list of two adds one line, for
    // player 12.
    ASSERT_EQ(log.BattleTalkLogCount(), 4) << "one whom the log hasn't told of";
    EXPECT_EQ(line(3), LocalText("BattleChat.DisConnection.PingBi.Rival", "Player 12", ""));
}

// Otherwise the rest of the line would give orders.
TEST_F(Team, AClickOnTheBattlefieldDoesntCloseAHalfWrittenLine) {
    SettingMgr::Instance().CurrentSetting().OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    Open("BattleTalkPanel");
    // The unfinished text comes first, because the empty line closes the panel.
    for (const char* const line : {"ok, we can ", ""}) {
        In<UIInputField>("BattleTalkPanel", "InputField").SetText(line);
        Raise(BattleEvent::BATTLE_FINGER_DOWN_EMPTY);
        EXPECT_EQ(panels.IsShow("BattleTalkPanel"), *line != 0);
    }
}

TEST_F(Team, PhrasesAndChatLinesDisappearAfterAWhile) {
    Open("BattleTalkTipPanel");
    TalkInfoArgs phrase{
        .IdSpeaker = 8, .StrContent = "Attack together!", .icoType = TalkInfoArgs::IcoType::Attack};
    // Raised after its panel has been opened, as the panel learns of phrases through this event.
    Raise(BattleEvent::BATTLE_TALK, phrase);
    Open("BattleTalkMsgPanel");
    BattleChatData message{eChatChannelType::BattleWorld, 12, "Player 12", "well played"};
    Raise(BattleEvent::BATTLE_CHAT_REFRESH, message);
    EXPECT_EQ(In<UIText>("BattleTalkMsgPanel", "ChatContent").text(), "Player 12: well played");
    Open("BattleMsgInfoPanel");
    Raise(UILogicEventDefine::UILogicEvent_OffLine, 11);
    Raise(UILogicEventDefine::UILogicEvent_OffLine, 8);
    // Player 11 is an enemy and isn't reported; the one line is for teammate 8.
    EXPECT_EQ(In<UIText>("BattleMsgInfoPanel", "Text").text(),
              LocalText("User.Offline", "Player 8", "") + "\n");
    Picture("tips");
    // Long enough for the phrase to fade, but short of the 8 seconds that a chat line stays. The
    // nine seconds below cover the rest.
    for (int i = 0; i < 220; ++i) PanelStage::Frames(1);
    EXPECT_FALSE(panels.IsShow("BattleTalkTipPanel"));
    EXPECT_TRUE(panels.IsShow("BattleTalkMsgPanel"));
    Seconds(9);
    EXPECT_FALSE(panels.IsShow("BattleTalkMsgPanel"));
}

// Some servers announce other actors before the player's own hero.
TEST_F(Team, HeroesCreatedBeforeThePlayersOwnAreListed) {
    ActorCreateArgs hero{.type = ActorCreateArgs::Hero};
    hero.info.mActorId = 7;
    hero.info.mTeamId = TeamA;
    hero.info.mRoleId = StageHero;
    // The fixture's heroes already exist when the player's own hero is announced here.
    Tell(Event::ELE_ACTOR_CREATE, hero);
    BattleRecordDataMgr& records = BattleRecordDataMgr::Instance();
    // The player's own hero isn't listed, which leaves 8 as the only ally.
    EXPECT_EQ(records.allyHero.UIData().Count(), 1);
    EXPECT_EQ(records.rivalHero.UIData().Count(), 2);
    // Set before the money changes; the record is then expected to follow the hero's value.
    records.UIActive.SetValue(true);
    (*this)[8].DynamicData.ModifyCurrentValue(HERO_STATICS_TOTAL_MONEY, 900);
    EXPECT_EQ(records.Get(8)->currentGold.Value(), 900);
}

TEST_F(Team, PortraitsShowTeammatesAndDeadEnemies) {
    Open("BattleTeamPanel");
    const auto head = [&](const char* list, int row, const char* part) {
        return In<UIList>("BattleTeamPanel", list)
            .GetListItemAtIndex(row)
            ->Owner()
            .Find(part)
            ->Get<UIComponent>();
    };
    // Row 0 is teammate 8, as the player has no portrait here.
    EXPECT_TRUE(head("AllyScrollRect", 0, "MainPanel")->Visiable());
    EXPECT_FALSE(head("AllyScrollRect", 0, "SkillIndicator")->Visiable());
    // Living enemies have a row, but its content is hidden.
    EXPECT_FALSE(head("RivalScrollRect", 0, "MainPanel")->Visiable());
    (*this)[8].DynamicData.ModifyCurrentValue(HERO_CURR_LEVEL, 6);
    EXPECT_TRUE(head("AllyScrollRect", 0, "SkillIndicator")->Visiable());
    // Hero 12 starts in the second row and moves to the first by dying, which pushes the living 11
    // down.
    Kill(12, 20'000).Frames(152);
    EXPECT_TRUE(head("RivalScrollRect", 0, "MainPanel")->Visiable());   // dead heroes come first
    EXPECT_FALSE(head("RivalScrollRect", 1, "MainPanel")->Visiable());
    // A fill of 0.62 means that about 12.4 of the 20 seconds remain, so roughly 7.6 have passed.
    EXPECT_NEAR(dynamic_cast<UIImage*>(head("RivalScrollRect", 0, "imgDark"))->fillAmount(), 0.62f, 0.02f);
    Picture("team");
}
}   // namespace
