/*
 * Tests controls and scripts by building small layouts from text, letting frames pass and
 * comparing what is then shown, heard or reported. Most tests use the fixture with its panel
 * stage; three create a plain stage of their own but still borrow the fixture's static helpers.
 * Films and templates are made on the spot, so the expected colors, sounds and positions can be
 * traced to the input of the same test.
 */
#include "base/files.h"
#include "base/log.h"
#include "base/test_listener.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/test_assets.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_stage.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/unused/art_events.h"
#include "core/unused/control_scripts.h"
#include "core/unused/sprite_links.h"
#include "core/unused/ui_3d_circle_view.h"
#include "core/unused/ui_character_content.h"
#include "core/unused/ui_fx_variety_animator.h"
#include "core/unused/ui_movie.h"
#include "native/packages/file_manager.h"
#include <filesystem>
#include <gmock/gmock.h>

using namespace GameUI;
using testing::ElementsAre;

namespace {
struct UnusedControls : testing::Test, PanelStage {
    // Static, so that objects without access to the fixture, such as EggItem, can report what was
    // called on them.
    static void Say(const std::string& text) { said += text + " "; }
    // Also empties the record, so that an expectation sees just what was said since the last one.
    static std::string Said() { return std::exchange(said, {}); }
    static inline std::string said;

    static std::vector<std::string> Sounds() {
        std::vector<std::string> events;
        for (const auto& posted : WwiseController::Instance().Sound().Recent())
            events.push_back(posted.event);
        return events;
    }
};

// A film with the given number of frames, each in one color and 0.1 s long, in the format that VideoPlayer
// reads.
std::string Film(std::initializer_list<std::uint8_t> reds) {
    // A RIFF chunk: a name of four letters, the length in four bytes with the lowest first, and
    // the content, padded to an even size. The padding isn't counted: for 5 bytes of content the
    // length says 5, and one zero follows.
    const auto chunk = [](const char* name, const std::string& content) {
        std::string chunk = name;
        for (std::size_t length = content.size(), i = 0; i < 4; ++i, length >>= 8)
            chunk += char(length & 255);
        return chunk + content + std::string(content.size() % 2, 0);
    };
    // A LIST chunk has its own type as the first four bytes of its content, hence "movi" here and
    // "hdrl" below.
    std::string frames = "movi";
    for (const std::uint8_t red : reds) {
        const auto png = EncodePng({1, 1, {red, 0, 0, 255}});
        frames += chunk("00dc", {png.begin(), png.end()});
    }
    // The first field is the time per frame in microseconds: 0x000186A0 is 100,000, or 0.1 s. The
    // length 4 is given explicitly because the literal contains a zero byte. With 52 zeros the
    // header has its 56 bytes.
    const std::string header = "hdrl" + chunk("avih", std::string("\xA0\x86\x01\0", 4) + std::string(52, 0));
    return chunk("RIFF", "AVI " + chunk("LIST", header) + chunk("LIST", frames));
}

TEST_F(UnusedControls, MoviesPlayInSequence) {
    const std::string a = "test_a.avi", b = "test_b.avi";
    ASSERT_TRUE(WriteFile(FileManager::Instance().GetIFSUpdatePath(a), Film({10, 20, 30})));
    ASSERT_TRUE(WriteFile(FileManager::Instance().GetIFSUpdatePath(b), Film({100, 200})));
    Show("UIPanel P\n UIMovie Film moviePaths=" + a + ";" + b);
    auto& film = Find<UIMovie>("Film");
    // The frames differ in their red value, so the first byte of the texture tells which one is
    // shown.
    const auto red = [&] { return int(film.mainTexture()->Pixels()[0]); };
    EXPECT_EQ(red(), 10);
    // The counts fit stage frames of 0.02 s. 6 of them are 0.12 s, within the second picture; 16
    // are 0.32 s, just past the 0.3 s of the first film; 21 are 0.42 s, in the second picture of
    // the other.
    Frames(6);
    EXPECT_EQ(red(), 20);
    // The 20 frames while hidden would be enough to finish the first film, so the unchanged
    // picture shows that its time stands still.
    film.SetActive(false);
    Frames(20);
    film.SetActive(true);   // continues
    EXPECT_EQ(red(), 20);
    Frames(10);
    EXPECT_EQ(red(), 100);
    Frames(5);
    EXPECT_EQ(red(), 200);
    Frames(5);
    EXPECT_EQ(red(), 100);   // the last one is repeated
    // They were written to the file manager's update folder and would outlast the test.
    for (const std::string& path : {a, b})
        std::filesystem::remove(FileManager::Instance().GetIFSUpdatePath(path));
}

TEST_F(UnusedControls, AreasShrinkWhileHeld) {
    // The layout below names this class, so it has to be registered before.
    RegisterComponents<UAComponent>();
    Show(R"(
UIPanel P
    UIGesture Area size=100,100
        + UAComponent playMode=None
        + UIGestureAnimation action=Area gesture=Area
)");
    const auto scale = [&] { return Object("Area").Scale().x; };
    // Lets the area settle first, so that the later change comes from the finger alone.
    Frames(20);
    EXPECT_NEAR(scale(), 1, 0.001f);
    finger.Press(Middle("Area"));
    Frames(10);
    EXPECT_LT(scale(), 0.95f);
    finger.Lift();
    Frames(10);
    EXPECT_NEAR(scale(), 1, 0.001f);
}

TEST_F(UnusedControls, TextsGrowUpToTheirLimit) {
    Show("UIPanel P\n UIText T size=50,44 horizontalOverflow=Overflow\n  + UITextHelper autoSetWidth "
         "maxWidth=200");
    auto& text = Find<UIText>("T");
    text.SetText("some words");
    // Only the width follows the text; the height keeps the 44 of the layout.
    EXPECT_EQ(text.UiRect().Size(), (Vector2{text.preferredWidth(), 44}));
    text.SetText("many more words than there is room for");
    EXPECT_EQ(text.UiRect().Size().x, 200);
}

TEST_F(UnusedControls, CanBeVariedByParameters) {
    // Two keys keep the parts apart: "set" reaches the animator's parameters, "time" the lamps and
    // the spark.
    LoadTemplate(R"(
UIFXModel Fx
    + Animator
    + AnimatorState state=Closed
    + AnimatorState state=Open when=Open
    + AnimatorState state=High when=Level>2
    + UIFxVarietyAnimator key=set animator=Fx
    + UIFxVarietySetChristmasLamp key=time lamps=L0,L1,L2
    + UIFxVarietySpringFestivalFuse key=time fire=Spark startPos=0,0,0 endPos=10,0,0
    Node L0
    Node L1
    Node L2
    Node Spark
)",
                 "test", nullptr);
    auto& model = Find<UIFXModel>("Fx");
    Frames();
    // Passes one parameter as text and returns the animator's state a frame later.
    const auto set = [&](AnimatorSetType type, const char* name, const char* value) {
        UIFxVarietyAnimatorParameter parameter{type, name, value};
        model.SetVariety("set", EventArg::Record(parameter));
        Frames();
        return Find<Animator>("Fx").State();
    };
    // "yes" isn't taken as true, but "TRUE" is, in spite of its capitals.
    EXPECT_EQ(set(AnimatorSetType::SetBool, "Open", "yes"), "Closed");
    EXPECT_EQ(set(AnimatorSetType::SetBool, "Open", "TRUE"), "Open");
    set(AnimatorSetType::SetBool, "Open", "false");
    // Read as 12, this would exceed 2 and lead to High, so the state shows that the text is
    // refused. It also shows that Open stays when its condition has become false.
    EXPECT_EQ(set(AnimatorSetType::SetInteger, "Level", "12a"), "Open");
    EXPECT_EQ(set(AnimatorSetType::SetFloat, "Level", "2.5"), "High");

    const auto lit = [&](float progress) {
        model.SetVariety("time", progress);
        return int(Object("L0").Active()) + Object("L1").Active() + Object("L2").Active();
    };
    // Smaller values are further along: the spark is at startPos at 0.88 and at endPos at 0.12,
    // while the lit lamps go from none to three.
    EXPECT_EQ(lit(0.88f), 0);
    EXPECT_EQ(Object("Spark").Position().x, 0);
    EXPECT_EQ(lit(0.9f), 0);
    EXPECT_EQ(lit(0.84f), 2);
    EXPECT_EQ(lit(0.12f), 3);
    EXPECT_NEAR(Object("Spark").Position().x, 10, 0.001f);
}

TEST(UISound, IsHeardWhenItsControlComesAndGoes) {
    TestStage stage;
    WwiseController::Instance().InitWwise(false);
    const auto panel =
        stage.Show("UIPanel P\n UIImage Chest\n  + UISound show=ui_open,ui_glitter hide=ui_close\n"
                   "  + UIAlphaAnimationController");
    auto& chest = stage.Find<UIImage>("Chest");
    chest.SetActive(false);
    // The sounds of one list are posted in the order in which the layout names them.
    EXPECT_THAT(UnusedControls::Sounds(), ElementsAre("ui_open", "ui_glitter", "ui_close"));

    chest.SetActive(true);
    // Takes the place of a clip. The next frame copies the value into the image's alpha and leaves
    // its other channels alone.
    stage.Find<UIAlphaAnimationController>("Chest").NowAlphaValue = 0.25f;
    stage.Frames();
    EXPECT_EQ(chest.color(), Color(1, 1, 1, 0.25f));
}

TEST(SpriteLinks, ScreensShowTheirSpritesFromAnAtlas) {
    TestStage stage;
    stage.Show("UIPanel P\n UIImage A sprite=ui/close\n UIImage B sprite=ui/close\n"
               " UIButton C transition=SpriteSwap pressedSprite=ui/emblem\n"
               " UIContainer IgnoreBatch\n  UIImage D sprite=ui/panel");
    auto& mgr = ResourcesMgr::Instance();
    mgr.CreateSpriteAtlas("Screen", 512, 512, 1);
    SpriteAtlasPacker& atlas = *mgr.GetSpriteAtlas("Screen");
    // The order matters: the sprites of the tree are gathered, then packed into one texture, and
    // then the controls get the packed ones.
    SpLinkHelper::ParseLink(stage.Object("P"), atlas);
    atlas.ApplyAtlas();
    SpLinkHelper::ApplyLink(stage.Object("P"), atlas);
    const auto packed = [&](const Ref<Sprite>& sprite) { return sprite->texture == atlas.GetAtlasTexture(); };
    const auto shown = [&](const char* name) { return stage.Find<UIImage>(name).sprite(); };
    EXPECT_TRUE(packed(shown("A")));
    // Two images with the same sprite share one packed sprite.
    EXPECT_EQ(shown("A"), shown("B"));
    // Sprites for other states of a button are replaced too, even though the button isn't pressed
    // now.
    EXPECT_TRUE(packed(stage.Find<UIButton>("C").spriteState().pressed));
    // Whatever is below a container named IgnoreBatch keeps its own texture.
    EXPECT_FALSE(packed(shown("D")));
}

struct EggItem : UI3DCircleViewItemBusiness {
    // The list is in order of creation, so eggs[i] belongs to the i-th place of the ring.
    explicit EggItem(std::vector<EggItem*>& all) { all.push_back(this); }
    void OnRefresh(int index) override { shown = index; }
    void OnCenterFocus(int) override { ++focused; }
    void OnExitFocus(int) override { ++left; }
    void OnDistance(int items) override { distance = items; }
    void OnPreRotate(int, bool willBe, bool is) override {
        // Tells the item that is becoming the center from the one that is leaving it and from
        // those that are neither.
        UnusedControls::Say(willBe ? "in" : is ? "out" : "-");
    }
    int shown = -1, focused = 0, left = 0, distance = -1;
};

TEST(Rings, TurnOneItemPerSwipe) {
    TestFiles files;
    files.Write("layouts/EggItem.layout", "UI3DCircleViewItem EggItem");
    TestStage stage;
    RegisterComponents<UI3DCircleView, UI3DCircleViewItem>();
    const LogCapture log;   // errors about missing files of other screens
    const auto Said = &UnusedControls::Said;
    Said();   // what other tests have left
    // templateData describes three places. The middle one is at 0,0, and its last number, 2, is
    // the sibling index that the centered item must have below.
    stage.Show(R"(
UIPanel Eggs
    UI3DCircleView Ring size=800,400 itemName=EggItem content=Items )"
               R"(templateData=-300,0,0.6,1;0,0,1,2;300,0,0.6,0
        UIComponent Items size=100,100)");
    auto& ring = stage.Find<UI3DCircleView>("Ring");
    std::vector<EggItem*> eggs;
    // Has to be set before OnInitial(), so that the items made for the three places get their
    // business.
    ring.itemBusiness = [&] { return make<EggItem>(eggs); };
    ring.OnInitial();
    // Centers index 1. Read as digits, the sum below is 120: the center shows 1, the first item 2
    // and the last one 0.
    ring.ShowView(1);
    ASSERT_EQ(eggs.size(), 3u);
    // The center, and those behind it.
    EXPECT_EQ(eggs[1]->shown * 100 + eggs[0]->shown * 10 + eggs[2]->shown, 120);
    EXPECT_EQ(ring.CenterItem(), eggs[1]->Item());
    // Setting up may already have caused such calls, so the later checks compare with these
    // counts.
    const int focused = eggs[0]->focused, left = eggs[1]->left;

    // A swipe to the right brings the left item into the center: eggs[0] says "in", eggs[1] "out"
    // and eggs[2] "-".
    stage.finger.Drag(stage.Middle("Ring"), stage.Middle("Ring") + Vector2(100, 0));
    stage.Frames(2);
    EXPECT_EQ(Said(), "in out - ");
    ring.RotateToLeft();    // has to wait
    ring.RotateToRight();   // ignored: one waits already
    // Long enough for the running turn and the waiting one. The second undoes the first, so
    // eggs[1] is the center again, after eggs[0] was focused once.
    stage.Frames(60);
    EXPECT_EQ(Said(), "out in - ");
    EXPECT_EQ(ring.CenterItem(), eggs[1]->Item());
    EXPECT_EQ(eggs[0]->focused, focused + 1);
    EXPECT_EQ(eggs[1]->left, left + 1);
    EXPECT_EQ(eggs[1]->Item()->UiRect().SiblingIndex(), 2);

    ring.RotateToRight();
    stage.Frames(2);
    // Hiding the ring in the middle of a turn completes it at once: the new center is already in
    // its final place and in front.
    ring.SetActive(false);
    EXPECT_EQ(ring.CenterItem(), eggs[0]->Item());
    EXPECT_EQ(eggs[0]->Item()->UiRect().PositionUi(), Vector2());
    EXPECT_EQ(eggs[0]->Item()->UiRect().SiblingIndex(), 2);
}

TEST_F(UnusedControls, LongTextsOfPicturesShrink) {
    Show(R"(
UIPanel Praise
    + UICharacterContent charImgs=A,B,C,D,E,F
    UIImage A
    UIImage B
    UIImage C
    UIImage D
    UIImage E
    UIImage F)");
    auto& text = Find<UICharacterContent>("Praise");
    text.SetString(std::vector(6, UICharacterContent::CHAR_SHA));
    const UIRect first = Find<UIImage>("A").UiRect(), second = Find<UIImage>("B").UiRect();
    EXPECT_NEAR(first.Size().x, 43.2f, 0.01f);
    EXPECT_NEAR(first.Size().y, 38.7f, 0.01f);
    // The step of 36.9 is smaller than the width of 43.2, so neighboring pictures overlap by 6.3.
    EXPECT_NEAR(second.PositionUi().x - first.PositionUi().x, 36.9f, 0.01f);
    text.SetString({});
    // Pictures that the text doesn't need are scaled to zero.
    EXPECT_EQ(second.Scale(), Vector3());
}

TEST_F(UnusedControls, AnimatedObjectsPlaySoundsByName) {
    WwiseController::Instance().InitWwise(false);
    auto& light = SceneObject::Create("Light").Add<ArtEventHelper>();
    auto& door = SceneObject::Create("Door").Add<ArtEventHelper>();
    light.PlayUIAudio("shine");
    door.PlayUIAudio("");
    door.PlayUIAudio("creak");
    // Both helpers use the same bridge, so a sound is posted once and not once per helper. The
    // empty name posts nothing.
    EXPECT_THAT(Sounds(), ElementsAre("shine", "creak"));
}
}   // namespace
