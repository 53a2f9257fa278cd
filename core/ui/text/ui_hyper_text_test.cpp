/*
 * Checks hyper texts at two levels. The first test feeds markup straight to HyperTextProcessor and
 * compares the rewritten text and the links. The others show a text on the test stage, move a
 * simulated finger over it and compare what the listener has logged, or look at the draw calls.
 * Positions to touch are taken from the hit boxes, so the tests do not depend on where the layout
 * puts the letters.
 */
#include "core/app/ports.h"
#include "core/ui/graphics/mesh_effects.h"
#include "core/ui/test_stage.h"
#include "core/ui/text/ui_hyper_text.h"
#include "core/ui/text/ui_text_shaded.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

std::shared_ptr<const HyperTextStyles> Sheet() {
    // The link style without a class name serves links that name none, shop colors its links red,
    // and the gift picture becomes a link through its linkClassName.
    HyperTextStyles sheet;
    sheet.links = {{.className = ""}, {.className = "shop", .look = {.color = "red"}}};
    sheet.quads = {{.className = "vip3", .sprite = "ui/vip"}, {.className = "gift", .linkClassName = "shop"}};
    sheet.texts = {{"vip3", {.color = "#ff0000", .size = "150%", .fontStyle = FontStyle::Bold}, 0.5f}};
    return std::make_shared<HyperTextStyles>(std::move(sheet));
}

TEST(HyperTexts, AreRewrittenForTheGenerator) {
    struct Case {
        const char *text, *output;
        std::vector<std::string> links;   // name:class:what it spans
    };
    // Percentages refer to the font size of 20 passed below, so 150% gives 30 and 50% gives 10.
    // Unclosed and unknown tags stay as written and make no link. The keyword matches whole words
    // only, which leaves seller alone.
    const Case cases[] = {
        {"plain <b>bold</b> 5 < 6", "plain <b>bold</b> 5 < 6", {}},
        {R"(to <a name="shop 1">the shop</a>!)", "to the shop!", {"shop 1::the shop"}},
        {R"(<a name = "x" class = "shop">go</a>)", "<color=red>go</color>", {"x:shop:go"}},
        {R"(<a name="x">open)", R"(<a name="x">open)", {}},
        {"<vip3>Ann</vip3>", "<color=#ff0000><size=30><b>Ann</b></size></color>", {}},
        {"<vip4>Ann</vip4>", "<vip4>Ann</vip4>", {}},
        {"<size=150%>a</size><size=12.4>b</size>", "<size=30>a</size><size=12>b</size>", {}},
        {R"(长<a name="é">长é</a>)", "长长é", {"é::长é"}},
        {R"(<quad class="gift" size=50% />)", "<quad size=10 width=1.000>", {"gift:shop:<"}},
        {"sell the seller a sword", R"(<color=red>sell</color> the seller a sword)", {"sell:shop:sell"}},
    };
    // One processor handles all the cases in turn, so links left over from an earlier text would
    // show up as well.
    HyperTextProcessor processor;
    processor.linkKeywords = {{"shop", {"sell"}}};
    for (const Case& c : cases) {
        processor.Process(c.text, Sheet(), 20, true);
        EXPECT_EQ(processor.OutputText(), c.output);
        // Link positions count UTF-16 units, not bytes: in the case with 长é the link covers units
        // 1 to 2, though these two characters take five bytes in UTF-8. The last position belongs
        // to the link, hence the + 1.
        const std::u16string output = ToUtf16(processor.OutputText());
        std::vector<std::string> links;
        for (const auto& link : processor.Links())
            links.push_back(link.name + ":" + link.className + ":" +
                            ToUtf8(output.substr(link.first, link.last - link.first + 1)));
        EXPECT_EQ(links, c.links) << c.text;
    }
    // With the last argument false the same kind of tag yields no link.
    processor.Process(R"(<a name="x">y</a>)", Sheet(), 20, false);
    EXPECT_TRUE(processor.Links().empty());
}

struct HyperTextOnScreen : testing::Test, TestStage {
    // Writes one sign and the link's name for each event: ( entered, [ pressed, ] released, !
    // clicked and ) exited. A single string thus shows the order of the events too.
    struct Listener : Object {
        std::string log;
        template <char Sign> void On(UIHyperText&, const LinkInfo& link) { log += Sign + link.Name + " "; }
    };

    UIHyperText& Open(const std::string& settings) {
        Show("UIPanel P\n UIHyperText T " + settings);
        auto& text = Find<UIHyperText>("T");
        text.EnteredLink.Add(bind<&Listener::On<'('>>(listener.get()));
        text.PressedLink.Add(bind<&Listener::On<'['>>(listener.get()));
        text.ReleasedLink.Add(bind<&Listener::On<']'>>(listener.get()));
        text.ClickedLink.Add(bind<&Listener::On<'!'>>(listener.get()));
        text.ExitedLink.Add(bind<&Listener::On<')'>>(listener.get()));
        return text;
    }

    // Gives the screen position of the middle of a link's box, where line picks the box if the
    // link is spread over several. A missing box makes at() throw, which fails the test.
    Vector2 On(UIHyperText& text, int link, std::size_t line = 0) {
        const Vector2 middle = text.GetLinkHitboxes(link).at(line).Center();
        return UIRoot::Instance().Camera()->WorldToScreen(text.Owner().ToWorld().Point(middle)).XY();
    }

    // Empties the log as well, so that each expectation covers just the events since the one
    // before.
    std::string Told() { return std::exchange(listener->log, {}); }
    // The events are bound through a raw pointer, and this reference keeps the listener alive
    // during the test.
    const Ref<Listener> listener = make<Listener>();
};

TEST_F(HyperTextOnScreen, LinksAreClicked) {
    auto& text = Open(R"(text="<a name=\"one\">first</a> and <a name=\"two\">second</a>")");
    finger.Tap(On(text, 1));
    Frames(2);
    // There is no ] because the click comes first and clears the pressed link, so that lifting the
    // finger only exits.
    EXPECT_EQ(Told(), "(two [two !two )two ");
    finger.Press(On(text, 0));
    finger.Move((On(text, 0) + On(text, 1)) / 2, 3);   // between the two links
    finger.Move(On(text, 0), 3);
    Frames(8);
    // Leaving the link releases and exits it; returning with the finger still down enters and
    // presses it again.
    EXPECT_EQ(Told(), "(one [one ]one )one (one [one ");
    finger.Lift();
    Frames(2);
    // After this movement lifting the finger counts as a release and not as a click.
    EXPECT_EQ(Told(), "]one )one ");
    text.SetInteractable(false);
    finger.Tap(On(text, 1));
    Frames(2);
    EXPECT_EQ(Told(), "");
}

TEST_F(HyperTextOnScreen, LinksAreDisabledWithTheirGroup) {
    auto& text = Open(R"(text="<a name=\"one\">first</a>")");
    auto &outer = text.Owner().Parent()->Add<CanvasGroup>(), &own = text.Owner().Add<CanvasGroup>();
    // A link reacts if its own group allows it and the outer one does too, unless the own group
    // ignores its parents. The groups are changed on a living text, as they are asked again at
    // each raycast.
    for (const auto& [outerTakes, ownTakes, ownDecides, expected] :
         {std::tuple(true, true, false, "(one [one !one )one "),
          {false, true, false, ""},
          {false, true, true, "(one [one !one )one "},
          {true, false, true, ""}}) {
        outer.interactable = outerTakes;
        own.interactable = ownTakes;
        own.ignoreParentGroups = ownDecides;
        finger.Tap(On(text, 0));
        Frames(2);
        EXPECT_EQ(Told(), expected) << outerTakes << ownTakes << ownDecides;
    }
}

TEST_F(HyperTextOnScreen, LinksHaveABoxForEachLine) {
    // The width of 120 is too small for the whole link, which forces it to wrap.
    auto& text = Open(R"(size=120,200 text="<a name=\"long\">one two three four five six</a>")");
    const auto boxes = text.GetLinkHitboxes(0);
    ASSERT_GE(boxes.size(), 2u);
    // The y axis points up, so each further line lies lower.
    for (std::size_t i = 1; i < boxes.size(); ++i) EXPECT_LT(boxes[i].y, boxes[i - 1].y);
    // The second line belongs to the same link and raises the same events, once each.
    finger.Tap(On(text, 0, 1));
    Frames(2);
    EXPECT_EQ(Told(), "(long [long !long )long ");
    EXPECT_TRUE(text.GetLinkHitboxes(7).empty());
}

TEST_F(HyperTextOnScreen, WebAddressesAreOpened) {
    std::string opened;
    Ports::AnySDK::OpenURL = [&](const std::string& url) { opened += url + " "; };
    // The first name has a scheme and is passed on as it is, and the second gets one. The third
    // fails because of its capitals and the last because it has no dot.
    for (const char* name : {"https://example.org/a b", "example.org", "Example.ORG", "shop"}) {
        auto& text = Open(Format(R"(openURLPatterns text="<a name=\"{0}\">link</a>")", name));
        finger.Tap(On(text, 0));
        Frames(2);
        // Each round shows another T, so the old one goes before Find looks for that name again.
        text.Owner().Destroy();
    }
    EXPECT_EQ(opened, "https://example.org/a b http://example.org ");
}

TEST_F(HyperTextOnScreen, PicturesAreDrawnWithTheirOwnTexture) {
    auto& text = Open(R"(text="a <quad class=\"vip3\"> b <quad class=\"tick\">")");
    // Letters are drawn with the font's texture, so the texture's name is enough to pick out the
    // pictures.
    const auto pictures = [&] {
        std::vector<DrawCall> found;
        for (const DrawCall& call : device.calls)
            if (call.texture && (call.texture->name == "vip" || call.texture->name == "tick"))
                found.push_back(call);
        return found;
    };
    ASSERT_EQ(pictures().size(), 2u);
    // Two triangles of three indices make up one picture.
    EXPECT_EQ(pictures()[0].count, 6u);
    text.Owner().Add<Shadow>();   // takes effect when the text is rebuilt
    text.SetText(R"(<quad class="tick">)");
    Frames();
    ASSERT_EQ(pictures().size(), 1u);
    EXPECT_EQ(pictures()[0].texture->name, "tick");
    text.SetActive(false);
    Frames();
    EXPECT_TRUE(pictures().empty());
    text.SetActive(true);
    Frames();
    EXPECT_EQ(pictures().size(), 1u);
}

TEST_F(HyperTextOnScreen, ShadedTextsHaveTwoColors) {
    Show("UIPanel P\n UITextShaded T font=Default text=I color=#ff0000 colorBottom=#0000ff");
    const auto drawn = DrawnBy("T");
    ASSERT_EQ(drawn.size(), 1u);
    const auto& v = drawn[0].mesh->vertices;
    // Vertex 0 is an upper corner of the letter and keeps the text's color; vertex 2 is a lower
    // one.
    EXPECT_EQ(v[0].color, Color32(255, 0, 0));
    EXPECT_EQ(v[2].color, Color32(0, 0, 255));
}
}   // namespace
