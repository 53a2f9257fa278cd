// The examples of docs/patterns.md; the last test compares that page with this file.
#include "base/event_dispatcher.h"
#include "base/files.h"
#include "base/notifier.h"
#include "base/subscriptions.h"
#include "base/test_listener.h"
#include "core/assets/table_mgr.h"
#include "core/assets/test_assets.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/test_stage.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
enum { HERO_LEVEL_UP = 7001 };

struct LevelArgs {
    int hero = 0, level = 0;
};

struct Player : Object {
    TSimpleNotifier<int> Gold{100};
};

// ShopPanel reads this global in OnShow and OnBuy, so a test must fill it before it shows the
// panel.
Ref<Player> player;
TEventDispatcher events;

struct ShopRow {
    std::string name;
    int price = 0;
    std::vector<int> heroes;
    HAS_FIELDS;
};
FIELDS(ShopRow, FIELD(name), FIELD(price), FIELD(heroes))

class ShopPanel : public UIPanelBusinessBase {
    Ctl<UIText> goldText{this, "GoldText"};
    Ctl<UIButton> buyButton{this, "BuyButton"};
    Ctl<UIText> hintText{this, "HintText", optional};
    // Holds the listeners added in OnShow, so that one Clear in OnHide removes both; without it, a
    // further OnShow would add them again.
    Subscriptions listening_;

    void OnInit(UIPanel&) override { buyButton->onClick.Add(bind<&ShopPanel::OnBuy>(this)); }

    void OnShow() override {
        player->Gold.AddListener(listening_.bind<&ShopPanel::OnGold>(this));   // called at once, too
        events.AddListener(HERO_LEVEL_UP, listening_.bind<&ShopPanel::OnLevelUp>(this));
    }

    void OnHide() override { listening_.Clear(); }

    void OnGold(int now) { goldText->SetText(Format("{0}", now)); }
    // Leaves the label alone: setting the value calls OnGold, which writes the new amount.
    void OnBuy() { player->Gold.SetValue(player->Gold.Value() - 30); }

    void OnLevelUp(const LevelArgs& args) {
        if (hintText) hintText->SetText(Format("Level {0}!", args.level));
    }
};

TEST(Patterns, AScreenIsTestedWithAFinger) {
    player = make<Player>();
    TestStage stage;
    stage.Show(R"(
        UIPanel Shop
            UIText GoldText anchor=top at=0,-20
            UIButton BuyButton
            UIText HintText anchor=bottom)",
               make<ShopPanel>());
    stage.Tap("BuyButton");
    // 100 at the start less one purchase of 30.
    EXPECT_EQ(stage.Find<UIText>("GoldText").text(), "70");

    LevelArgs args{.hero = 3, .level = 12};
    events.RaiseEvent(HERO_LEVEL_UP, {}, EventArg::Record(args));
    EXPECT_EQ(stage.Find<UIText>("HintText").text(), "Level 12!");
}

TEST(Patterns, ATestListensWithAFunction) {
    LevelArgs reached{.hero = 3, .level = 12};
    int level = 0;
    const TestListener onLevelUp = [&](const LevelArgs& args) { level = args.level; };
    events.AddListener(HERO_LEVEL_UP, onLevelUp);
    events.RaiseEvent(HERO_LEVEL_UP, {}, EventArg::Record(reached));
    EXPECT_EQ(level, 12);
}

struct GoodsPanel : UIPanelBusinessBase {
    struct Row : PanelRow<GoodsPanel> {
        using PanelRow::PanelRow;
        Ctl<UIText> nameText{this, "NameText"}, hintText{this, "HintText"};
        // Has no check, so a row whose entry is gone throws NullReference here, while OnClick does
        // nothing for such a row.
        void OnRefresh() override { nameText->SetText(Entry(panel.goods)->name); }

        void OnClick() override {
            if (const auto entry = Entry(panel.goods)) hintText->SetText(Format("{0} gold", entry->price));
        }
    };

    Ctl<UIList> goodsList{this, "GoodsList", rows<Row>};
    std::vector<ShopRow> goods{{"bow", 20}, {"sword", 30}};
    void OnShow() override { goodsList->Show(goods); }
};

TEST(Patterns, Lists) {
    TestStage stage;
    const auto panel = make<GoodsPanel>();
    stage.Show(R"(
        UIPanel Goods
            UIList GoodsList
                + UIGridLayout cellSize=100,100
                UIListItem Row size=100,100
                    UIText NameText
                    UIText HintText)",
               panel);
    const auto text = [&](int row, const char* name) {
        return panel->goodsList->GetListItemAtIndex(row)->Owner().Find(name)->Get<UIText>()->text();
    };
    EXPECT_EQ(text(1, "NameText"), "sword");
    panel->goodsList->GetListItemAtIndex(1)->OnClick();
    EXPECT_EQ(text(1, "HintText"), "30 gold");

    panel->goods.pop_back();   // before the list is told
    // The list still has two rows but goods has one entry, so refreshing row 1 finds nothing and
    // OnRefresh throws.
    EXPECT_THROW(panel->goodsList->RefreshAll(), NullReference);
    panel->goodsList->GetListItemAtIndex(1)->OnClick();
    panel->OnShow();
    EXPECT_EQ(panel->goodsList->Count(), 1);
}

TEST(Patterns, References) {
    Ref<Player> player = make<Player>();
    Weak<Player> target = player.get();   // doesn't keep the player
    player = nullptr;                     // the last Ref
    EXPECT_FALSE(target);
    // Access through an empty Ref or Weak throws, so a test can expect it like other exceptions.
    EXPECT_THROW(player->Gold.Value(), NullReference);
    EXPECT_THROW(target->Gold.Value(), NullReference);
}

// Flashes its text three times.
struct Alarm : UIText {
    Routine Flash() {
        // Even steps are red and odd ones the default color; six steps of 0.1 s make three flashes
        // in 0.6 s.
        for (int i = 0; i < 6; ++i) {
            SetColor(i % 2 ? Color{} : Color{1, 0, 0, 1});
            co_await Seconds{0.1f};
        }
    }

    void OnShow() override {
        UIText::OnShow();
        Engine::Get().Routines().Start(*this, Flash());   // ends with the control
    }
};

TEST(Patterns, Routines) {
    TestStage stage;
    RegisterComponents<Alarm>();
    stage.Show("UIPanel P\n Alarm A");
    EXPECT_EQ(stage.Find<Alarm>("A").color().g, 0);
    // Seven frames of 0.02 s are 0.14 s, past the first change at 0.1 s and short of the next at
    // 0.2 s. In between, green is 1 as in the default color; in red it is 0.
    stage.Frames(7);
    EXPECT_EQ(stage.Find<Alarm>("A").color().g, 1);
}

struct ShopRows {
    std::vector<ShopRow> staticData;
    HAS_FIELDS;
};
FIELDS(ShopRows, FIELD(staticData))

// What the shop sells, by name.
struct ShopRowMgr : TableMgr<ShopRowMgr, &ShopRows::staticData, &ShopRow::name> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Shop/shoprows.asset";
};

TEST(Patterns, Assets) {
    TestAssets assets;
    // Load finds this JSON although the manager's path ends in .asset and starts with
    // Assets/EditorResources.
    assets.Write("configs/Item/Shop/shoprows.json", R"({"staticData": [{"name": "sword", "price": 30}]})");
    ShopRowMgr::Instance().Load();   // by the universe that names it
    EXPECT_EQ(ShopRowMgr::Instance().Get("sword")->price, 30);

    auto& resources = ResourcesMgr::Instance();
    const auto close = resources.GetRes<Sprite>("Assets/EditorResources/ui/close.png");
    EXPECT_FALSE(close);   // there is none, and the log says so
    resources.RecycleRes(close);
}

class ShopData : public TSingleton<ShopData> {
public:
    void Init() override { rows_["sword"].price = 30; }
    // Operator [] adds an empty row for an unknown name, so its price is 0 and the map grows; that
    // is why the method can't be const.
    int Price(const std::string& name) { return rows_[name].price; }

private:
    std::map<std::string, ShopRow> rows_;
};

TEST(Patterns, Singletons) {
    EXPECT_EQ(ShopData::Instance().Price("sword"), 30);
    ResetSingletons();   // every test that used some
}

std::string WithoutBlanks(std::string text) {
    // isspace needs a value in the range of unsigned char; a plain char can be negative for bytes
    // beyond ASCII, which is undefined behavior.
    std::erase_if(text, [](unsigned char c) { return std::isspace(c); });
    return text;
}

// Takes the fenced blocks of the page and looks for their text in the listed sources, with the
// blanks removed from both, so indentation and line breaks may differ.
TEST(Patterns, TheirPageShowsWhatIsCompiled) {
    std::string sources;
    for (const char* path : {"examples/hello.cpp", "assets/layouts/Hello.layout", "core/ui/patterns_test.cpp",
                             "lobby/profile/profile_road_test.cpp"})
        sources += WithoutBlanks(ReadFile(path).value());
    const std::string page = ReadFile("docs/patterns.md").value();
    int blocks = 0;
    for (std::size_t at = 0; (at = page.find("\n```", at)) != page.npos; ++blocks) {
        // `from` is the end of the opening fence's line, so a language name after the fence isn't
        // compared; `to` is the closing fence.
        const std::size_t from = page.find('\n', at + 1), to = page.find("\n```", from);
        std::string block = page.substr(from, to - from);
        // Skips the closing fence, or the next search would take it for an opening one.
        at = to + 4;
        // Dots on a line of their own stand for what is left out.
        for (std::size_t dots; !block.empty(); block.erase(0, dots == block.npos ? dots : dots + 4)) {
            // A block starts with a line break. With the lines "A;", "..." and "B;" the dots are
            // found at 3, so the part to check is "A;", and erasing 3 + 4 characters leaves "B;"
            // for the next round.
            dots = block.find("\n...");
            const std::string part = block.substr(0, dots);
            EXPECT_NE(sources.find(WithoutBlanks(part)), sources.npos) << part;
            if (dots == block.npos) break;
        }
    }
    // Guards against a page in which no fences are found, as the loop would then check nothing.
    EXPECT_GT(blocks, 5);
}
}   // namespace
