/*
 * Tests the actions that move, scale, turn and fade a control, from the easing curves through the
 * script text to a whole screen that plays backwards. The fixture shows a small window; a test
 * gives the Image a script with Read(), lets time go by with Pass() and compares what the listener
 * has noted since the last Said(). Pass() updates that one component directly, while Frames() runs
 * the stage, as the action of the Card needs.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/actions/ua_script.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/test_stage.h"
#include "core/unused/ua_group_controller.h"
#include "engine/render/canvas.h"
#include <gmock/gmock.h>

namespace {
using namespace GameUI;
using testing::HasSubstr;
using Stage = UAComponent::EPlayStage;

TEST(UIActionEasers, StartAtZeroAndEndAtOne) {
    for (const EnumText& type : EnumTexts(EaseType())) {
        const Easer easer{EaseType(type.value)};
        EXPECT_NEAR(easer.EaseTime(0), 0, 0.002f) << type.name;
        EXPECT_NEAR(easer.EaseTime(1), 1, 0.002f) << type.name;
    }
    const auto ease = [](EaseType type, float t) { return Easer{type}.EaseTime(t); };
    // Worked by hand: 2 * 0.25^2 = 0.125 for Quad in and out, and 1 - 0.5^4 = 0.9375 for the end
    // of Quart.
    EXPECT_FLOAT_EQ(ease(EaseType::Quad_EaseInOut, 0.25f), 0.125f);
    EXPECT_FLOAT_EQ(ease(EaseType::Quart_EaseOut, 0.5f), 0.9375f);
    EXPECT_NEAR(ease(EaseType::Elastic_EaseOut, 0.5f), 1.022097f, 1e-5f);
    EXPECT_FLOAT_EQ(ease(EaseType::Bounce_EaseOut, 0.5f), 0.765625f);
    EXPECT_FLOAT_EQ(ease(EaseType::EaseInOut, 0.125f), 0.25f);
    EXPECT_GT(ease(EaseType::Back_EaseOut, 0.6f), 1);   // it overshoots

    const LogCapture log;
    // An unknown type gives 0 even at the end, where the known ones give 1.
    EXPECT_EQ(ease(EaseType(34), 1), 0);
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"Unknown easing type 34"});
}

struct Listener : Object {
    void OnStage(UAComponent&, Stage stage) {
        said += stage == Stage::Begin ? "begin " : stage == Stage::Finish ? "finish " : "stop ";
    }

    void OnCall(UAComponent&, const std::string& name) { said += name + " "; }
    void OnBack(UIComponent&, bool played) { said += played ? "back " : "nothing to play "; }
    std::string said;
};

struct Actions : testing::Test, TestStage {
    Ref<UIPanel> Open() {
        RegisterComponents<UAComponent, UAGroupController>();
        // With playMode=None the Image plays only when a test calls Play(). The Card plays its
        // action by itself when it is shown.
        return Show(R"(
UIPanel Window
    + UAGroupController
    UIImage Image
        + UAComponent playMode=None
    UIImage Card
        + UAComponent id=1)");
    }

    Actions() {
        action.OnStageAction.Add(bind<&Listener::OnStage>(listener.get()));
        action.UaCallAction.Add(bind<&Listener::OnCall>(listener.get()));
    }

    void Read(const char* text) { action.SetAction(UAScript::Read(text)); }

    void Pass(float seconds) {   // frame by frame
        // 0.25 s is twelve frames of 0.02 s and one of 0.01 s. The bound of 0.001 keeps a rounding
        // remainder from becoming a frame of its own.
        for (; seconds > 0.001f; seconds -= 0.02f) action.OnUpdate(std::min(seconds, 0.02f));
    }

    std::string Said() { return std::exchange(listener->said, {}); }

    // The error that is logged for a text that can't be read.
    static std::string Refused(std::string_view text) {
        const LogCapture log;
        EXPECT_FALSE(UAScript::Read(text)) << text;
        return log.Lines().size() == 1 ? log.Lines()[0] : "not one line";
    }

    float X() { return image.UiRect().PositionUi().x; }

    // Members are initialized in this order: the window has to be shown before Find() can look in
    // it, and the listener has to exist when the constructor's body binds it.
    const Ref<UIPanel> window = Open();
    UIImage& image = Find<UIImage>("Image");
    UAComponent& action = Find<UAComponent>("Image");
    const Ref<Listener> listener = make<Listener>();
};

TEST_F(Actions, PlayForwardsBackwardsAndAgain) {
    Read("UASequnce { UAMoveTo target=100,0,0 posType=POS_ANCHORED valueType=SET_OFFSET duration=0.5"
         "  UACallFunc parameter=half  UAAlphaTo to=0.5 duration=0.5 }");
    const float start = X();
    action.Play();
    EXPECT_EQ(Said(), "begin ");
    // 100 units in 0.5 s are 200 a second, so 0.25 s gives 50. After 0.75 s in all, the call is
    // over and the fade from 1 to 0.5 is half done, at 0.75.
    Pass(0.25f);
    EXPECT_NEAR(X(), start + 50, 3);
    Pass(0.5f);
    EXPECT_EQ(Said(), "half ");
    EXPECT_NEAR(action.Alpha(), 0.75f, 0.05f);
    Pass(0.3f);
    EXPECT_EQ(Said(), "finish ");
    EXPECT_FLOAT_EQ(image.Owner().Get<CanvasGroup>()->alpha, 0.5f);

    // Backwards at double speed the whole second takes 0.5 s. The call in the middle is made on
    // the way back, too.
    action.Play(-2);
    Pass(0.6f);
    EXPECT_EQ(Said(), "begin half finish ");
    EXPECT_FLOAT_EQ(X(), start);
    EXPECT_FLOAT_EQ(action.Alpha(), 1);

    action.Play();
    action.OnUpdate(10);   // a long frame counts only a little
    // 8 units at 200 a second are 0.04 s: that is all that the frame of 10 s counts for.
    EXPECT_NEAR(X(), start + 8, 1);
    action.Pause(true);
    Pass(1);
    EXPECT_NEAR(X(), start + 8, 1);
    action.Finish();
    EXPECT_FLOAT_EQ(X(), start + 100);
    action.Play();
    Pass(0.1f);
    action.Stop();
    EXPECT_FLOAT_EQ(X(), start);
    action.Play();
    Pass(0.1f);
    action.Break();
    EXPECT_NEAR(X(), start + 20, 1);
    // The second "half" comes before "begin": starting again from the end goes back over the call
    // first. Stop() returns to the start position, while Break() leaves the control where it is;
    // both report "stop".
    EXPECT_EQ(Said(), "begin half finish half begin stop begin stop ");
}

TEST_F(Actions, RepeatAndRunTogether) {
    Read("UARepeat RepeatNum=3 { UASpan {"
         "  UAScaleFrom scale=0.5,0.5,1 duration=0.2  UARotateTo rotation=0,0,90 duration=0.1 } }");
    action.Play();
    // One repetition lasts 0.2 s, the longer of the two actions. 0.31 s is 0.11 s into the second,
    // so the scale is about 0.5 + 0.5 * 0.55 = 0.78, and the turn of 0.1 s is complete.
    Pass(0.31f);   // within the second repetition
    EXPECT_NEAR(image.UiRect().Scale().x, 0.78f, 0.05f);
    EXPECT_NEAR(image.UiRect().Rotation().z, 90, 0.1f);
    Pass(0.6f);
    EXPECT_EQ(Said(), "begin finish ");
    EXPECT_FLOAT_EQ(image.UiRect().Scale().x, 1);

    Read("UARepeat RepeatNum=3 { UACallFunc parameter=turn }");
    action.Play();
    // Calls take no time, so all three repetitions run within Play(), before any frame.
    EXPECT_EQ(Said(), "begin turn turn turn ");
}

// A listener that an action calls may finish or break that action, or hide or dispose its control.
TEST_F(Actions, CanBeEndedByTheirCallbacks) {
    const TestListener onCall = [](UAComponent& component, const std::string& how) {
        if (how == "finish") component.Finish();
        if (how == "break") component.Break();
        if (how == "hide") component.GetUiComponent()->SetActive(false);
        if (how == "dispose") component.GetUiComponent()->Dispose();
    };
    action.UaCallAction.Add(onCall);
    const float start = X();
    // Undisturbed, the control would be at 75 after 0.3 s. Break() leaves it at 50, where the call
    // was made; finishing, hiding and disposing all carry the action to its end at 100. Disposing
    // comes last, because every case sets up the same control again.
    for (const auto& [how, end, x] : {std::tuple{"finish", "finish", 100.f},
                                      {"break", "stop", 50.f},
                                      {"hide", "finish", 100.f},
                                      {"dispose", "finish", 100.f}}) {
        image.UiRect().SetPositionUi({start, 0});
        image.SetActive(true);
        Read(Format(
                 "UASequnce {{ UAMoveTo target=50,0,0 posType=POS_ANCHORED valueType=SET_OFFSET duration=0.2"
                 "  UACallFunc parameter={0}"
                 "  UAMoveTo target=50,0,0 posType=POS_ANCHORED valueType=SET_OFFSET duration=0.2 }}",
                 how)
                 .c_str());
        action.Play();
        Pass(0.3f);
        EXPECT_EQ(Said(), Format("begin {0} {1} ", how, end));
        EXPECT_NEAR(X(), start + x, 1) << how;
    }
}

TEST_F(Actions, SurviveSavingAndLoading) {
    const Ref<UABase> written = UAScript::Read(
        "UASequnce { UAWait duration=2 UASpan { UAMoveFromTo from=1,2,3 to=4,5,6 easer=Elastic_EaseIn:0.3"
        " UAColorTo to=1,0.5,0.25,1 } UARepeat RepeatNum=4 { UALog logType=LOG_ERROR logStr=\"two words\" } "
        "}");
    const std::string stored = UAScript::Save(written.get());
    const Ref<UABase> read = UAScript::Read(stored);
    ASSERT_TRUE(read);
    EXPECT_EQ(UAScript::Save(read.get()), stored);
    // A cast to a reference throws if the node that was read has another type, so the casts check
    // the structure as well.
    const auto& parts = dynamic_cast<UASequnce&>(*read).actions;
    ASSERT_EQ(parts.size(), 3u);
    const auto& together = dynamic_cast<UASpan&>(*parts[1]).actions;
    const auto& move = dynamic_cast<UAMoveFromTo&>(*together.at(0));
    EXPECT_EQ(move.to, Vector3(4, 5, 6));
    EXPECT_EQ(move.easer, (Easer{EaseType::Elastic_EaseIn, 0.3f}));
    EXPECT_EQ(dynamic_cast<UAColorTo&>(*together.at(1)).to.g, 0.5f);
    const auto& repeat = dynamic_cast<UARepeat&>(*parts[2]);
    EXPECT_EQ(dynamic_cast<UALog&>(*repeat.InnerAction).logStr, "two words");

    const LogCapture log;
    // However it is cut off or changed, it is either refused or read, but never crashes.
    for (std::size_t length = 0; length < stored.size(); length += 4)
        UAScript::Read(stored.substr(0, length));
    for (std::size_t i = 0; i < stored.size(); i += 3) {
        std::string wrong = stored;
        wrong[i] = 'w';
        UAScript::Read(wrong);
    }
}

TEST_F(Actions, InvalidScriptsAreLogged) {
    // Read() accepts written nodes as well as Base64: AAAA can be decoded but ends too early,
    // while ? is neither.
    for (const auto& [text, what] : {std::pair{"UAMove", "unknown node 'UAMove'"},
                                     {"UAWait time=3", "UAWait has no 'time=3'"},
                                     {"UAWait { UAWait }", "UAWait can't contain other nodes"},
                                     {"UASpan { UAWait", "a node is missing"},
                                     {"UAWait UAWait", "unexpected 'UAWait' after the end"},
                                     {"AAAA", "unexpected end of data"},
                                     {"?", "not Base64"}}) {
        EXPECT_THAT(Refused(text), HasSubstr(what)) << text;
    }
    action.Play();   // it has no action
    Pass(0.1f);
    EXPECT_EQ(Said(), "begin finish ");

    const LogCapture log;
    action.Play(99, 1);
    EXPECT_EQ(log.Lines(), std::vector<std::string>{
                               "The action is missing: Assets/EditorResources/configs/UAItems/99.asset"});
    const Ref<UARepeat> endless = make<UARepeat>();
    endless->InnerAction = endless;
    // An action that contains itself has no finite text, so Save() gives an empty one instead of
    // going round forever.
    EXPECT_EQ(UAScript::Save(endless.get()), "");
    // The action holds itself; without cutting the link it would never be freed.
    endless->InnerAction = nullptr;
}

TEST_F(Actions, PlayBackwardsBeforeAScreenIsHidden) {
    const UAComponent& card = Find<UAComponent>("Card");
    Frames(5);
    EXPECT_TRUE(card.IsPlaying());   // it starts when its screen is shown
    Frames(20);
    EXPECT_FALSE(card.IsPlaying());
    EXPECT_FLOAT_EQ(card.Alpha(), 1);

    Find<UIImage>("Card").SetActive(false);
    Find<UIImage>("Card").SetActive(true);
    Frames(20);
    EXPECT_FLOAT_EQ(card.Alpha(), 1);   // also the second time

    auto& screen = Find<UAGroupController>("Window");
    const UAGroupController::UAGroupInverseDelegate callback = bind<&Listener::OnBack>(listener.get());
    // The callback waits for the backward play to end, so nothing has been said yet on the next
    // line.
    screen.InverseBack(callback);
    EXPECT_EQ(Said(), "");
    Frames(10);
    EXPECT_EQ(Said(), "back ");
    screen.InverseBack(callback);
    // Ending the backward play early also drops its callback, as the frames after it show.
    screen.InverseFinish();
    Frames(10);
    EXPECT_EQ(Said(), "");
    Find<UIImage>("Card").SetActive(false);
    // With the Card hidden nothing is left to play, although the Image is still shown: the
    // callback comes at once, with false.
    screen.InverseBack(callback);
    EXPECT_EQ(Said(), "nothing to play ");
}
}   // namespace
