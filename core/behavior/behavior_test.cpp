/*
 * Plays small trees, written as text, on a stage with real screens, and checks what they say and
 * log. Tasks and panels add to the shared text `told`; Told() returns it and empties it, so each
 * check sees only what was added since the last one. Trees run their first tick inside Play, and
 * later ones as the stage advances its frames. The last test needs no stage: it checks the events,
 * the blackboard and the arithmetic directly.
 */
#include "base/log.h"
#include "core/behavior/behavior_module.h"
#include "core/behavior/calculate_helper.h"
#include "core/behavior/events.h"
#include "core/behavior/newbie_text.h"
#include "core/behavior/novice_args.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/behavior/test_trees.h"
#include "core/behavior/tree_tasks.h"
#include "core/gamepad/game_pad_mgr.h"
#include "core/panels/panel_stage.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/forms/ui_radio.h"
#include <gmock/gmock.h>

namespace {
using namespace GameUI;
using testing::HasSubstr;

// Global, because the trees create their tasks themselves and a test has no access to them.
std::string told;

struct Say : BaseNode {   // succeeds or fails after a number of frames
    std::string word;
    int frames = 0;
    bool ok = true;
    HAS_FIELDS;
    void Start() override { left_ = frames; }

    TaskStatus Update() override {
        // With frames=2, left_ goes 2, 1, 0 over two running ticks, and the third tick speaks and
        // leaves -1. So End() sees a negative number after a normal end, and 0 or more if the task
        // was stopped before.
        if (left_-- > 0) return TaskStatus::Running;
        told += word;
        return StatusOf(ok);
    }

    void End() override { told += left_ >= 0 ? "!" : " "; }   // "!" if it was stopped
    int left_ = 0;
};
FIELDS(Say, FIELD(word), FIELD(frames), FIELD(ok))

struct StopAll : BaseNode {
    // Stops the tree that this task is part of, in the middle of its tick. The role must not
    // return to the pool until that tick is over.
    void Do() override { Context->Player->StopBehaviorAll(); }
};

struct Throw : BaseNode {
    // BehaviorTreeRole::Tick catches this, logs it and ends the tree.
    void Do() override { throw std::runtime_error("no actor"); }
};

// The members are created in this order: the files come before the stage, and `log` comes last, so
// it holds nothing from the setup. The tasks are registered after that, but before a test plays a
// tree.
struct Trees : testing::Test {
    Trees() {
        told.clear();
        RegisterBehavior();
        TreeTasks::Add<Say, StopAll, Throw>();
    }

    // The reader is static and would otherwise stay in place for the tests that follow.
    ~Trees() override { Window::reader = nullptr; }
    Ref<BehaviorTreeRole> Play(const std::string& text) { return PlayTree(files, player, text); }
    static std::string Told() { return std::exchange(told, {}); }

    OwnFiles files;
    PanelStage stage;
    NoviceBehaviorPlayer& player =
        SceneUniverseMgr::Instance().FocusScene()->ToolSet().Add<NoviceBehaviorPlayer>();
    const LogCapture log;
};

// `atOnce` is what the tree says within Play, `later` what it says in the ten frames after it.
TEST_F(Trees, RunTheirTasksInTheirOrder) {
    struct Case {
        const char *tree, *atOnce, *later;
    };
    for (const Case& c : {
             // In this case b is still running after the first tick, and c follows in the same
             // tick in which b ends. In a Parallel, a failure stops the tasks that are running and
             // keeps the next ones from starting: "b !" has no c. Repeat starts its second round
             // in a later frame, and goes on although b fails.
             Case{"Sequence { Say word=a  Say word=b frames=2  Say word=c }", "a ", "b c "},
             {"Sequence { Say word=a ok=false  Say word=b }", "a ", ""},
             {"Selector { Say word=a ok=false  Say word=b frames=1  Say word=c }", "a ", "b "},
             {"Parallel { Say word=a frames=2  Say word=b frames=1  Say word=c }", "c ", "b a "},
             {"Parallel { Say word=a frames=2  Say word=b ok=false  Say word=c }", "b !", ""},
             {"Repeat times=3 { Say word=a  Say word=b ok=false }", "a b ", "a b a b "},
             {"Sequence { Until { Say word=a }  Not { Say word=b ok=false }  Anyway { Say word=c ok=false }  "
              "Say word=d }",
              "a b c d ", ""},
             {"Selector { Not { Say word=a }  Say word=b }", "a b ", ""},
             {"Sequence { Wait seconds=0.1  Say word=a }", "", "a "},
             {"Sequence { Parallel { Say word=a frames=9  StopAll }  Say word=b }", "!", ""},
             {"Sequence { Throw  Say word=a }", "", ""},
         }) {
        const auto tree = Play(c.tree);
        EXPECT_EQ(Told(), c.atOnce) << c.tree;
        stage.Frames(10);
        EXPECT_EQ(Told(), c.later) << c.tree;
        // Whether it succeeded, failed, threw or stopped itself, the tree must have left its
        // player.
        EXPECT_FALSE(tree->Player) << c.tree;
    }
}

// Three roles share one path: two with tag 7 and one with tag 8. They say "!" when stopped, so the
// number of marks shows how many a call has stopped.
TEST_F(Trees, RunInParallelAndStopByTagOrPath) {
    files.Add("walk.tree", "Say word=a frames=5");
    const std::string path = "Assets/EditorResources/walk.asset";
    BehaviorPlayer& battle = SceneUniverseMgr::Instance().FocusScene()->ToolSet().Add<BehaviorPlayer>();
    const auto first = battle.StartBehavior(path, 7), second = battle.StartBehavior(path, 7),
               other = battle.StartBehavior(path, 8);
    // Neither this call nor the next one changes anything: both are refused with a log line, and
    // `first` goes on running.
    battle.StartBehavior(first);
    player.StopBehavior(first);
    EXPECT_THAT(log.Lines(),
                testing::ElementsAre("Behavior tree " + path + " is already running",
                                     "Behavior tree " + path + " belongs to another player; not stopped"));
    battle.StopBehavior(7);
    EXPECT_EQ(Told(), "!!");
    EXPECT_EQ(battle.StartBehavior(path, 9), first);   // reused from the pool
    // Each tree has run one tick at its start, so after four more its left_ is 5 - 5 = 0. It is
    // still running and says "!" when stopped; one more frame would make it say "a".
    stage.Frames(4);
    battle.StopBehavior(path);
    EXPECT_EQ(Told(), "!!");
    EXPECT_FALSE(other->Player);

    // The guide's player chooses the tag itself: 10000 plus the scene type, or 11000 plus the
    // scene type if the second argument is true.
    EXPECT_EQ(player.StartBehavior(path)->Tag, 10000 + int(SceneType::TrainingLoading));
    EXPECT_EQ(player.StartBehavior(path, true)->Tag, 11000 + int(SceneType::TrainingLoading));
    // Ending the scene disposes of its players, and OnDispose stops the two guides that are still
    // running.
    SceneUniverseMgr::Instance().Dispose();
    EXPECT_EQ(Told(), "!!");
}

TEST_F(Trees, WithErrorsLogOneLineEach) {
    for (const auto& [tree, what] :
         {std::pair{"Sequence {\n Say word=a\n Sing\n}", "line 3: unknown task 'Sing'"},
          {"\nSay loud=true", "line 2: Say has no 'loud=true'"},
          {"Say { Say }", "line 1: Say can't contain other tasks"},
          {"Sequence", "line 1: Sequence contains no task"}}) {
        // Comparing with the number from before shows that the error is logged once, not again by
        // the player.
        const std::size_t before = log.Lines().size();
        EXPECT_FALSE(Play(tree));
        ASSERT_EQ(log.Lines().size(), before + 1) << tree;
        EXPECT_THAT(log.Lines().back(), HasSubstr(what));
    }
    // The factory has logged the missing tree by now; the guide's player adds its own line after
    // that, which is the one checked here.
    player.StartBehavior("Assets/EditorResources/missing.asset");
    EXPECT_EQ(log.Lines().back(),
              "The guide can't continue: Assets/EditorResources/missing.asset doesn't start");
    // There is no such file, so the name StopAll selects the task. The result isn't null even
    // though the tree has stopped itself by then.
    EXPECT_TRUE(player.StartBehavior("Somewhere/StopAll.asset"));   // the task with the file's name
}

// A missing screen or control is logged but doesn't end the sequence: the hint after these steps
// still appears. "never" isn't said, so the tree doesn't get past the hint in its first tick.
TEST_F(Trees, CanControlScreens) {
    Window::reader = [](const std::string& hint) { told += hint; };
    Play(R"(Sequence {
        SetPanel file=WindowPromptPanel
        SetUIElement rootPanel=WindowPromptPanel findSteps=OKButton show=false
        SetUIEnable rootPanel=WindowPromptPanel findSteps=CancelButton interactable=false
        SetUIEnable
        SetUIEnable rootPanel=WindowHintPanel findSteps=OKButton
        SetUIEnable rootPanel=WindowPromptPanel findSteps=Nobody
        SetUIElement rootPanel=WindowHintPanel findSteps=OKButton
        SetUIAnimation rootPanel=WindowPromptPanel findSteps=CancelButton uaId=10
        HintMsgAction textKey=Notice  Say word=never
    })");
    EXPECT_EQ(Told(), "Notice");
    // Exactly three lines: SetUIEnable without a screen adds none, and neither does
    // SetUIAnimation.
    EXPECT_THAT(
        log.Lines(),
        testing::ElementsAre(
            "The guide can't use screen WindowHintPanel: it isn't open",
            "The guide can't find its control on screen WindowPromptPanel",
            HasSubstr("The guide can't show or hide parts of screen WindowHintPanel: it isn't open")));
    const auto control = [&](const char* name) {
        return stage.panels.FindUI("WindowPromptPanel")->View()->Owner().Find(name);
    };
    EXPECT_FALSE(control("OKButton")->Get<UIComponent>()->Active());
    EXPECT_FALSE(control("CancelButton")->Get<UIInteractableComponent>()->Interactable());
    Play("SetPanel file=WindowPromptPanel play=false");
    EXPECT_FALSE(stage.panels.IsShow("WindowPromptPanel"));

    // IntentStr is read in threes of name, type and value: hero is the int 101, auto the bool
    // true, and tab the text "skin". The single "more" at the end doesn't make a full three and
    // has no effect.
    struct LobbyRankListPanel : UIPanelBusinessBase {
        void OnShow() override {
            told = Format("{0} {1} {2}", GetIntentValue<int>("hero"), GetIntentValue<bool>("auto"),
                          GetIntentValue<std::string>("tab"));
        }
    };
    PanelClasses::Add<LobbyRankListPanel>();
    Play("SetPanel file=LobbyRankListPanel IntentStr=hero,int,101,auto,bool,true,tab,str,skin,more");
    EXPECT_EQ(Told(), "101 True skin");
}

TEST_F(Trees, WaitForEventsAndCheckData) {
    // Each text gets a new file name. Pooled roles are found by their path and keep their tasks,
    // so a name used twice could play the earlier text.
    const auto guide = [&](const std::string& text) {
        static int count = 0;
        const std::string name = "guide" + std::to_string(++count);
        files.Add(name + ".tree", text);
        return player.StartBehavior("Assets/EditorResources/" + name + ".asset");
    };
    using enum BehaviorEventDef;
    player.SetEvent(MouseEvent, "Up");   // too early: no guide is listening yet
    // The first guide waits for the value Up; the second names no value and accepts any. "Down"
    // therefore ends only the second, and the first goes on waiting until another tree sends Up.
    guide("Sequence { IsEvent type=MouseEvent value=Up  Say word=up }");
    guide("Sequence { IsEvent type=MouseEvent  Say word=any }");
    player.SetEvent(MouseEvent, "Down");
    stage.Frames(2);
    EXPECT_EQ(Told(), "any ");
    guide("SetEvent type=MouseEvent value=Up");
    stage.Frames(2);
    EXPECT_EQ(Told(), "up ");

    // Each run stores RoomNum + 1, so two runs lead from -1 over 0 to 1. The conditions below rely
    // on this 1.
    for (int i = 0; i < 2; ++i) guide("SetDataVariety key=RoomNum left_var=RoomNum right_const=1");
    EXPECT_EQ(player.GetData(BehaviorDataDicDef::RoomNum), 1);   // starting from -1
    for (const auto& [condition, holds] :
         {std::pair{"IsData key=TGId compare=Less iValue=0", true},
          {"IsData key=RoomNum iValue=2", false},
          {"IsDataVariety key=RoomNum left_const=3 calculate=Div right_const=2", true},
          // Dividing by 0 gives 0.
          {"IsDataVariety key=RoomNum compare=Greater left_const=3 calculate=Div", true},
          {"IsPanelShow file=WindowPromptPanel", false},
          {"IsUIElement rootPanel=WindowPromptPanel findSteps=OKButton", false},
          {"IsClickOK rootPanel=WindowPromptPanel findSteps=OKButton", false}}) {
        guide(std::string("Sequence { ") + condition + "  Say word=yes }");
        // No frames pass before this check, so the conditions must give their answer in the first
        // tick.
        EXPECT_EQ(Told(), holds ? "yes " : "") << condition;
    }
}

// The same tree is played twice. With WindowConfirmPanel open as well, the button of the first
// window no longer counts as one that can be tapped, and the sequence ends before Say.
TEST_F(Trees, CheckWhetherAControlCanBeTapped) {
    stage.Open("WindowPromptPanel");
    const char* const tree =
        "Sequence { IsClickOK rootPanel=WindowPromptPanel findSteps=OKButton  Say word=yes }";
    Play(tree);
    EXPECT_EQ(Told(), "yes ");
    stage.Open("WindowConfirmPanel");
    stage.Frames(5);
    Play(tree);
    EXPECT_EQ(Told(), "");
}

TEST_F(Trees, ShowNoticesInTheGuidesPanel) {
    struct NoviceTouchPanel : UIPanelBusinessBase {
        // The panel listens only once it is shown, and the test doesn't open it. The task must
        // therefore show the panel before it sends the event, or the notice would be lost.
        void OnShow() override { Listen<&NoviceTouchPanel::OnTold>(NormalEvent::SetNoviceTouchUI); }

        void OnTold(const SetNoviceTouchUIArgs& args) {
            told += args.notice + (args.bottomLayer ? " at " + args.bottomLayer->Name() : "");
        }
    };
    PanelClasses::Add<NoviceTouchPanel>();
    stage.Open("WindowPromptPanel");
    Play("SetNoviceTouchUI show=true rootPanel=WindowPromptPanel findSteps=OKButton notice=Press");
    EXPECT_EQ(Told(), "Press at OKButton");
    // Without show=true the task hides the panel, and the notice isn't passed on.
    Play("SetNoviceTouchUI notice=Press");
    EXPECT_EQ(Told(), "");
    EXPECT_FALSE(stage.panels.IsShow("NoviceTouchPanel"));
}

TEST_F(Trees, SpeakOfTheDeviceThatThePlayerUses) {
    NewbieTextDataMgr& texts = NewbieTextDataMgr::Instance();
    texts.Load();
    SettingMgr::Instance().CurrentSetting().OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    const auto use = [&](const char* device, float value) {
        Engine::Get().Input().PostAxis(device, value);
        // The posted value needs a frame to take effect before the text is looked up.
        stage.Frames(1);
        return texts.GetText("Lesson.WalkHow");
    };
    GamePadMgr::Instance().RecvTime = 1;
    EXPECT_EQ(use("PadAside", 0), LocalText("Lesson.WalkHow.Gamepad"));
    EXPECT_EQ(use("PadAside", 1), LocalText("Lesson.WalkHow.Keys"));
    EXPECT_EQ(use("Touch", 1), LocalText("Lesson.WalkHow"));
}

TEST(TreeData, EventsBlackboardAndArithmetic) {
    const LogCapture log;
    BehaviorEventMgr events;
    using enum BehaviorEventDef;
    events.WriteData(ButtonEvent, "early");
    // "a" is added twice but must get each value once: "1", then "2", then nothing. "b" joins
    // after "1" was written, so it gets just "2". Reading takes a value from one listener without
    // taking it from the other.
    events.AddListener(ButtonEvent, "a");
    events.AddListener(ButtonEvent, "a");
    events.WriteData(ButtonEvent, "1");
    events.AddListener(ButtonEvent, "b");
    events.WriteData(ButtonEvent, "2");
    EXPECT_EQ(events.ReadData(ButtonEvent, "a"), "1");
    EXPECT_EQ(events.ReadData(ButtonEvent, "a"), "2");
    EXPECT_EQ(events.ReadData(ButtonEvent, "a"), std::nullopt);
    EXPECT_EQ(events.ReadData(ButtonEvent, "b"), "2");
    events.RemoveListener(CursorEvent, "b");
    EXPECT_EQ(log.Lines().size(), 2u);

    struct Mark : BlackBoardInfo {
        explicit Mark(int id) : id(id) {}
        int id;
    };
    BlackBoard board;
    for (const int id : {1, 2, 2, 3}) board.Write(make<Mark>(id));
    // Removes both marks with id 2, which leaves 1 and 3. The first mark above 1 is then 3.
    board.Clear<Mark>([](const Mark& mark) { return mark.id == 2; });
    EXPECT_EQ(board.ReadInfoList<Mark>().size(), 2u);
    EXPECT_EQ(board.Read<Mark>([](const Mark& mark) { return mark.id > 1; })->id, 3);
    // Remove looks for the object itself: a new mark with the same id as one on the board isn't
    // found.
    EXPECT_FALSE(board.Remove(make<Mark>(1)));
    EXPECT_FALSE(board.Read<BehaviorDataDic>());

    using enum ECalcType;
    EXPECT_EQ(CalculateHelper::Calculate(7, Div, 0), 0);
    EXPECT_EQ(CalculateHelper::Calculate(7, Com, 0), 7);
    // The remainder takes the sign of the first number: -7 = -3 * 2 - 1.
    EXPECT_EQ(CalculateHelper::Calculate(-7, Com, 2), -1);
    // The true quotient, 2147483648, is one more than an int can hold, and in C++ such a division
    // is undefined. Calculate must handle it separately and give INT_MIN.
    EXPECT_EQ(CalculateHelper::Calculate(INT_MIN, Div, -1), INT_MIN);
    EXPECT_EQ(CalculateHelper::CompareDataExNodeResult(3, ECompareType::NotGreater, 3), TaskStatus::Success);
    EXPECT_EQ(CalculateHelper::CompareDataExNodeResult(3, ECompareType(6), 3), TaskStatus::Failure);
}
}   // namespace
