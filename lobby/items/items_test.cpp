/*
 * Checks tables, bag, statuses, pets and the use of items, from the server's messages to the
 * windows on the screen. The first two tests write small tables of their own; the others share a
 * fixture with a lobby and made-up items. There, messages are either simulated or exchanged with a
 * local test server, whose received requests are compared as text. The managers are singletons
 * that tests reach directly or through lobby events, and Window::player answers questions in the
 * player's place.
 */
#include "base/log.h"
#include "core/app/ports.h"
#include "core/app/user_info_manager.h"
#include "core/assets/test_assets.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_stage.h"
#include "core/panels/windows/window.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/chat/events.h"
#include "lobby/common/top_bar.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/battle_item_data.h"
#include "lobby/items/events.h"
#include "lobby/items/optional_reward.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/items/pets.h"
#include "lobby/items/prop_business.h"
#include "lobby/items/prop_status.h"
#include "lobby/items/reward_items.h"
#include "lobby/lobby_module.h"
#include "lobby/runes/rune_pages.h"
#include "lobby/shop/shop_items.h"
#include "net/message_args.h"
#include "net/net_manager.h"
#include "net/recovery/reconnect_manager.h"
#include "net/simulate_message.h"
#include "net/transport/test_peer.h"
#include "platform/device/device_module.h"
#include "protocol/messages/item_use.h"
#include "protocol/messages/named_goods.h"
#include "protocol/messages/pets.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
using Goods = GetItemDataGoodsType;
using PropID = GetItemDataSpecialPropID;

// Columns run from the smallest parts up to the item itself. Item 4 needs 2 and 3, which need 1
// and 1, 5, so the lowest column is {1, 5}: the shared 1 is listed once, and 5 is kept although no
// row describes it. The second row for 4 has no children, so the three columns also prove that the
// first row has won.
TEST(BattleItems, AreBuiltFromParts) {
    TestAssets assets;
    LogCapture log;
    assets.Write("configs/Item/BattleShop/battle_items.json", R"({"staticData": [
        {"id": 1, "level": 1}, {"id": 2, "level": 2, "children": [1]}, {"id": 3, "level": 2, "children": [1, 5]},
        {"id": 4, "level": 3, "children": [2, 3]}, {"id": 4, "level": 1}]})");
    assets.Open();
    BattleItemDataMgr& items = BattleItemDataMgr::Instance();
    items.Load();
    EXPECT_EQ(log.Lines().size(), 1u);   // about the second 4
    using Columns = std::vector<std::vector<int>>;
    EXPECT_EQ(items.GetPageItemById(4)->columns, (Columns{{1, 5}, {2, 3}, {4}}));
    EXPECT_EQ(items.GetPageItemById(1)->columns, Columns{{1}});
    EXPECT_EQ(items.GetPageItemById(6), nullptr);
    const BattleItemData* const part = items.Get(2);
    // The question is put to the part: 2 is a child of 4, not the other way round.
    EXPECT_TRUE(part->IsChild(*items.Get(4)));
    EXPECT_FALSE(items.Get(4)->IsChild(*part));
    EXPECT_EQ((EquipItemData{part, 5}), (EquipItemData{part, 5}));
    EXPECT_NE((EquipItemData{part, 5}), (EquipItemData{part, 6}));
    // A record without an item equals nothing, not even another one like it, so a comparison can't
    // be used to find an empty place.
    EXPECT_NE(EquipItemData(), EquipItemData());
}

// Here the last row with an id wins, 2 instead of 1 as the price, and nothing is logged, unlike
// with battle items. Tabs that share a key are joined in the order of the file and keep repeated
// types: A gets Gift from its first entry, then Vip and Gift from the second.
TEST(PropItems, AcceptDuplicateIdsAndTabs) {
    TestAssets assets;
    assets.Write(
        "configs/Item/Prop/propitems.json",
        R"({"datas": [{"id": 5, "price": 1}, {"id": 5, "price": 2, "description": "a<value>7</value>b"}]})");
    assets.Write("configs/Item/Prop/proptypeset.json", R"({"AllTypeSets": [
        {"Key": "A", "TypeSet": ["Gift"]}, {"Key": "B", "TypeSet": [4]}, {"Key": "A", "TypeSet": ["Vip", "Gift"]}]})");
    assets.Open();
    LogCapture log;
    PropItemDataMgr& items = PropItemDataMgr::Instance();
    items.Load();
    using enum PropTypeID;
    EXPECT_EQ(items.PropTypeSet().at("A"), (std::vector{Gift, Vip, Gift}));
    EXPECT_EQ(items.GetPropItemById(5)->price, 2);
    // The value tag is cut out together with its content, so the 7 is gone too.
    EXPECT_EQ(items.GetPropItemById(5)->MainDescription(), "ab");
    // Id 0 gives null silently, while an unknown id such as 6 gives null and a line in the log.
    EXPECT_EQ(items.GetPropItemById(0), nullptr);
    EXPECT_TRUE(log.Lines().empty());
    EXPECT_EQ(items.GetPropItemById(6), nullptr);
    EXPECT_EQ(log.Lines().size(), 1u);

    PropItemData one, other;
    // A record with 7 in heroAndSkinId still equals one where the field was never set; only two
    // different values, 7 and 8, make the records differ.
    one.heroAndSkinId = "7";
    EXPECT_EQ(one, other);
    other.heroAndSkinId = "8";
    EXPECT_NE(one, other);
}

// SHOW=pictures SIZE=1560x720 TEXTS=zh ./test lobby ItemsTest
Vector2 Size() {
    // These numbers remain when SIZE isn't set or can't be read. A text such as 1560x changes the
    // width only, because sscanf stops after the first number.
    Vector2 size{1280, 720};
    if (const char* const text = std::getenv("SIZE")) std::sscanf(text, "%fx%f", &size.x, &size.y);
    return size;
}

std::string Language() {
    const char* const language = std::getenv("TEXTS");
    return language ? language : "en";
}

// The lobby with made-up items below assets/, and a server that accepts every request.
struct ItemsTest : testing::Test, PanelStage {
    ItemsTest()
        : PanelStage(Size(), Language(), [] {
              RegisterPanels();
              RegisterDevice();
              RegisterNet();
              RegisterTopBar();
              RegisterWindows();
              RegisterItems();
          }) {
        // The fixed clock puts the lobby in 2023, the year that the test of the chat ban looks for
        // in its alert. Calibration takes milliseconds, while NowSeconds, from which the tests
        // derive their expiry times, counts in seconds.
        Clocks::Lobby().Calibration(1'700'000'000'000);
        // This load counts in addition to the scene's, so a test that wants the table gone has to
        // call Unload twice.
        PropItemDataMgr::Instance().Load();
        PetItemDataMgr::Instance().Load();
        SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<PropBusiness>();
        SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<PropStatusBusines>();
        HeroItemDataMgr::Instance().Load();
        SkinItemDataMgr::Instance().Load();
    }

    // Tests store lambdas here that refer to their local variables, which are gone by now, so the
    // handlers must not survive into the next test. NetManager outlives the fixture as well and is
    // disposed of while the server in lobby still exists, since members are destroyed only after
    // this body.
    ~ItemsTest() override {
        Window::player = nullptr;
        Window::reader = nullptr;
        NetManager::Instance().Dispose();
    }

    // Clear runs before the JSON is read, so a field that the text leaves out has its cleared
    // value.
    template <class M> static Ref<M> Read(const char* json) {
        const auto message = make<M>();
        message->Clear();
        message->Deserialize(json);
        return message;
    }

    // Gives 602 (sell), 603 (sent when the bag opens) and 605 (use one item) an answer with code
    // 0. Request 608, for several items at once, gets none here; the test that needs its result
    // simulates it. The bag stays as it is until a test sends ItemQueryResponse.
    void Connect() {
        for (const int request : {602, 603, 605}) lobby.Answer(request, R"({"code":0})");
        ReconnectManager::Instance();   // notices the connection
        NetManager::Instance().ConnectServer("127.0.0.1", lobby.Port(), RemoteType::LOBBY);
        Wait([] {
            const Ref<Remote> remote = NetManager::Instance().GetRemote(RemoteType::LOBBY);
            return remote->Ready() && remote->Enable();
        });
    }

    // Sleeps up to 1000 times for 20 ms, so it gives up after 20 s or a little more. The frames
    // move the client on, and the sleep leaves real time for the connection. The last call of done
    // makes success in the final round count, and its result is false after a timeout.
    template <class Done> bool Wait(const Done& done) {
        for (int i = 0; i < 1000 && !done(); ++i) {
            Frames();   // 20 ms each, also for the client
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        }
        return done();
    }

    // Finds the request anywhere among those received so far. It proves neither order nor number:
    // an equal request from earlier in the same test satisfies it at once.
    bool Sent(const std::string& request) {
        return Wait([&] {
            const auto requests = lobby.Requests();
            return std::ranges::find(requests, request) != requests.end();
        });
    }

    // Takes the type of an item, not its id in the bag, and dereferences both lookups, so the type
    // has to be in the table and in the bag. Send ItemQueryResponse or PushItemAdd first. The
    // count is what the player is about to use, not how many there are.
    static LobbyBagItemViewData RowOf(int item, int count) {
        const Ref<LobbyItemSlot> slot = PropManager::Instance().GetPropByItemId(item);
        LobbyBagItemViewData row =
            LobbyBagItemViewData::Of(*slot, *PropItemDataMgr::Instance().GetPropItemById(item));
        row.GoingToUseNum = count;
        return row;
    }

    // Does nothing unless SHOW names a directory. The file name joins language, width and name, as
    // in en1280_bag.png, so runs with other languages or widths don't overwrite each other.
    void Picture(const char* name) {
        if (const char* const to = std::getenv("SHOW")) {
            EXPECT_TRUE(
                Draw(Format("{0}/{1}{2}_{3}.png", to, Language(), std::to_string(int(Size().x)), name)));
        }
    }

    // Here id is the item's own number in the bag, and itemType its row in the table: item 11 is a
    // stack of three of type 1. Tests pass types to RowOf but find ids in the requests. Type 999
    // is in no table, so nine of the ten items reach the bag.
    static constexpr const char* bagJson =
        R"({"code":0,"items":[{"id":11,"itemType":1,"stackNum":3,"useTime":0},
            {"id":12,"itemType":4,"stackNum":2,"useTime":0},{"id":13,"itemType":101000,"stackNum":2,"useTime":0},
            {"id":14,"itemType":103010,"stackNum":40,"useTime":0},{"id":15,"itemType":103031,"stackNum":1,"useTime":0},
            {"id":16,"itemType":2,"stackNum":1,"useTime":0},{"id":17,"itemType":3,"stackNum":1,"useTime":0},
            {"id":18,"itemType":102020,"stackNum":1,"useTime":0},{"id":19,"itemType":103011,"stackNum":5,"useTime":0},
            {"id":20,"itemType":999,"stackNum":5,"useTime":0}]})";

    TestPeer lobby;
    // Has to be declared before bag, which is initialised from it.
    PropManager& props = PropManager::Instance();
    LobbyBag& bag = props.PlayerLobbyBag();
};

TEST_F(ItemsTest, TheBagMatchesTheServer) {
    SimulateMessage("ItemQueryResponse", bagJson);
    EXPECT_EQ(bag.ListSlots().size(), 9u);   // without the unknown one
    EXPECT_TRUE(props.HasAllHeroCard);
    SimulateMessage("ItemQueryResponse",
                    R"({"code":0,"items":[{"id":11,"itemType":1,"stackNum":9,"useTime":0}]})");
    EXPECT_EQ(bag.ListSlots().size(), 1u);   // the rest was used while offline
    EXPECT_EQ(bag.GetPropCountById(11), 9);
    SimulateMessage("ItemQueryResponse", bagJson);
    // Items 11 and 21 are both of type 1, so the count by type is 9 + 4 = 13, while the slot found
    // for the type is still the older one, 11.
    SimulateMessage("PushItemUpdate", R"({"id":11,"stackNum":9})");
    SimulateMessage("PushItemAdd", R"({"id":21,"itemType":1,"stackNum":4,"useTime":0})");
    EXPECT_EQ(props.GetPropCountByItemId(1), 13);
    EXPECT_EQ(props.GetPropByItemId(1)->Item, 11);
    // Item 15 is the card behind HasAllHeroCard. The deletion has to clear this flag as well as
    // the entry in LobbyItemMgr, which is kept apart from the bag.
    SimulateMessage("PushItemDel", R"({"id":15})");
    EXPECT_FALSE(props.HasAllHeroCard);
    EXPECT_FALSE(LobbyItemMgr::Instance().GetItem(15));

    // Ids from 1000 on can't meet those the server has sent, so each call takes a new slot until
    // all 999 are in use. After that, AddProp refuses a new item and returns false.
    for (int id = 1000; !bag.IsFull(); ++id) bag.AddProp(id, make<LobbyItem>(id, 1), 1);
    EXPECT_EQ(bag.ListSlots().size(), 999u);
    EXPECT_FALSE(bag.AddProp(5, make<LobbyItem>(5, 1), 1));
    // Both the scene and the test have loaded the table. Between two scenes, nobody has.
    for (int i = 0; i < 2; ++i) PropItemDataMgr::Instance().Unload();
    // The slot itself outlives the table. Its row is null then, not a pointer to data that is
    // gone, so code that runs between scenes has to check it.
    EXPECT_EQ(props.GetPropByItemId(1)->PropItem->StaticData(), nullptr);
}

// The first four numbers of a case are the arguments for CreateItemData, the rest is the row
// expected from them. Currencies ignore data: the 55 is replaced by the id of the item that stands
// for the currency. For a hero with had 1, num is a number of days, so 3 moves into the name as 3
// d and the row shows 1; with had 0, the 3 stays the number. A pet gets its text only with had 2,
// and keeps its number.
TEST_F(ItemsTest, RewardsAreShownAsTheRightItems) {
    struct {
        int type, data, num, had;
        Goods kind;
        int id, number;
        const char* name;
    } const cases[] = {
        {1, 55, 7, 0, Goods::Prop, PropID::Money, 7, ""},
        {2, 55, 7, 0, Goods::Prop, PropID::Gold, 7, ""},
        {7, 0, 7, 0, Goods::Prop, PropID::Exp, 7, ""},
        {9, 0, 7, 0, Goods::Prop, PropID::Pebble, 7, ""},
        {3, 4, 7, 0, Goods::Prop, 4, 7, ""},
        {17, 4, 7, 0, Goods::Prop, 4, 7, ""},
        {12, 4, 7, 0, Goods::Prop, 4, 7, ""},
        {5, 1002, 3, 1, Goods::Hero, 1002, 1, "Wrenna (3 d)"},
        {5, 1002, 3, 0, Goods::Hero, 1002, 3, ""},
        {6, 2, 3, 1, Goods::Pet, 2, 3, ""},
        {6, 2, 3, 2, Goods::Pet, 2, 3, "Owl is yours for 3 d."},
        {8, 100201, 3, 1, Goods::Skin, 100201, 1, "Lilac Evening (3 d)"},
    };
    LoadTexts("en");
    for (const auto& [type, data, num, had, kind, id, number, name] : cases) {
        const auto row = ItemHelper::CreateItemData(ShopItemType(type), data, num, had, "card");
        ASSERT_TRUE(row) << type;
        EXPECT_EQ(std::tuple(row->itemType, row->getItemId, row->number, *row->newName),
                  std::tuple(kind, id, number, std::string(name)))
            << type;
        // All cases pass a card, but only a skin, type 8, takes it as its picture.
        EXPECT_EQ(bool(row->fixIconPath), type == 8);
    }
    const std::pair<int, const char*> missing[] = {
        {3, "propitems"}, {5, "heroitems"}, {8, "skinitems"}, {6, "petitems"}, {12, "propitems"}};
    // Id 99 is in none of these tables. No row comes back, and the last line of the log has to
    // name the table that was searched, so that a bad reward can be traced to its data.
    for (const auto& [type, table] : missing) {
        LogCapture log;
        EXPECT_FALSE(ItemHelper::CreateItemData(ShopItemType(type), 99, 1));
        EXPECT_NE(log.Lines().back().find(table), std::string::npos) << type;
    }
}

TEST_F(ItemsTest, EveryKindOfRewardHasANameAndAPicture) {
    // The fixture loads the tables of items, pets, heroes and skins but not the runes, so this
    // test has to.
    RuneItemDataMgr::Instance().Load();
    using enum ShopItemType;
    const std::tuple<ShopItemType, int, std::string> cases[] = {
        {Diamond, 0, "Diamonds"}, {Gold, 0, "Gold"},
        {Exp, 0, "Experience"},   {Pebble, 0, "Pebbles"},
        {Prop, 4, "Gift"},        {EyeSkin, GoodsId::StormLamp, LocalText("Item.StormLamp")},
        {Hero, 1002, "Wrenna"},   {Skin, 100201, "Lilac Evening"},
        {Pet, 2, "Owl"},          {Rune, 600120, LocalText("Rune_600110")}};
    // Currencies are asked for with id 0, as theirs doesn't matter. The rune shows that a name
    // can't be derived from the id alone: 600120 uses the text of 600110.
    for (const auto& [kind, id, name] : cases) {
        const GoodsTypeData goods = GoodsTypeHelp::GetGoodsTypeData(kind, id);
        EXPECT_EQ(goods.name, name);
        EXPECT_FALSE(goods.des.empty()) << name;
        // Loads the picture for real, so a path that is filled in but leads nowhere fails too.
        EXPECT_TRUE(ResourcesMgr::Instance().GetRes<Sprite>(goods.iconPath)) << name;
    }
}

TEST_F(ItemsTest, UsingAnItemDescribesItsRewards) {
    LoadTexts("en");
    // Card is the name that the hint falls back on when the answer has no better text, as for code
    // 0 without rewards. The icon turns up in one case only, at the end of the row for a skin on
    // trial.
    const MultiUseCache use{.curUserName = "Card", .skinCardIcon = "icon"};
    // As kind, hint, hero or skin, and kind:id*number for each row.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"code":0})", "2 You have used: Card|0:0"},
        {R"({"code":5})", "2 |0:0"},
        {R"({"code":0,"heroTaste":[{"had":1,"heroId":1002,"data":30},{"had":1,"heroId":1002,"data":12}]})",
         "1 Wrenna was yours already. You get 12 pebbles.|0:0 2:100006*42"},
        {R"({"code":0,"skinTaste":[{"had":3,"skinId":100201,"data":2}]})",
         "1 Lilac Evening is yours for 2 d more.|0:0 4:100201*1(Lilac Evening (2 d))icon"},
        {R"({"code":0,"petTaste":[{"had":2,"petId":1,"data":2}]})",
         "2 Fox is yours for 2 d.|0:0 5:1*1(Fox (2 d))"},
        {R"({"code":0,"petTaste":[{"had":2,"petId":9,"data":2}]})", "nothing"},
        {R"({"code":0,"heroExchange":[{"had":0,"heroId":1002}]})", "1 You have got: Wrenna|1:1002 3:1002*1"},
        {R"({"code":0,"skinExchange":[{"had":1,"skinId":100201,"data":5}]})",
         "1 Lilac Evening was yours already. You get 5 skin fragments.|0:0 2:103020*5"},
        {R"({"code":0,"headFrameOwe":0,"headFrameEmoney":50})", "3 You have used: Card|0:0 2:100006*50"},
        {R"({"code":0,"headFrameOwe":1,"headFrameEmoney":50})", "1 You have used: Card|0:0 2:100006*50"},
        {R"({"code":0,"gift":[{"type":2,"num":500},{"type":3,"data":4,"num":2}]})",
         "1 You have got: Gift × 2|0:0 2:100001*500 2:4*2"},
        {R"({"code":0,"extItem":[{"type":5,"data":1002,"num":1},{"type":1,"num":3}]})",
         "8 |1:1002 3:1002*1 2:100002*3"},
        {R"({"code":0,"extItem":[{"type":5,"data":1002,"num":2,"had":1}]})", "1 |0:0 3:1002*1(Wrenna (2 d))"},
        {R"({"code":0,"extItem":[],"gift":[],"isNew":1})", "3 You have used: Card|0:0"},
    };
    // Repeated compensation is added up: two trials of hero 1002, which the player owns already,
    // bring 30 and 12 pebbles and end as one row of 42. A new hero also fills the two numbers
    // after the bar, as in 1:1002, while a trial leaves them at 0:0. Two different rewards in
    // extItem give kind 8 without a hint, whereas a single hero on trial gives kind 1.
    for (const auto& [json, expected] : cases) {
        // Stays as it is when Create returns no result, as for pet 9, which the table doesn't
        // have.
        std::string found = "nothing";
        if (const auto result = UseShowGetCache::Create(*Read<GameMsg::ItemUseResponse>(json), use)) {
            found = Format("{0} {1}|{2}:{3}", result->multiUseShowGetCacheType, result->key,
                           result->showHeroType, result->showHeroId);
            for (const GetItemData& row : result->lstGetItemData) {
                found += Format(" {0}:{1}*{2}", row.itemType, row.getItemId, row.number);
                if (row.newName) found += "(" + *row.newName + ")";
                found += *row.fixIconPath;
            }
        }
        EXPECT_EQ(found, expected) << json;
    }
}

// Follows single uses through their different ways: straight to the server, through a question
// that is declined or accepted, through a payment, and through a choice of rewards. The parts
// build on each other, since the bag, the statuses and the count in finals carry over from one to
// the next.
TEST_F(ItemsTest, UsingAnItemCallsBackWhenDone) {
    Connect();
    SimulateMessage("ItemQueryResponse", bagJson);
    std::string content;
    int finals = 0;
    bool agrees = true;
    // Answers at once, while the event is still being raised, so content and finals can be checked
    // right after use returns. The value of agrees is read at that moment and can be changed
    // between two uses.
    Window::player = [&](const WindowConfirmStruct& question) {
        content = question.content;
        question.okCallback(agrees);
    };
    // The callback for the end travels in an event of its own and has to be announced before the
    // use, whose event carries only the row.
    const auto use = [&](int item, int count) {
        Answer<> final = [&] { ++finals; };
        Raise(LobbyEvent::LOBBY_SET_GETITEM_FINALOKCALLBACK, EventArg::Record(final));
        LobbyBagItemViewData row = RowOf(item, count);
        Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND, row);
    };
    use(1, 2);
    // The request has the id from the bag, 11, not the type 1 that was passed to use.
    EXPECT_TRUE(Sent(R"(605 {"itemId":11,"param":null,"num":2})"));
    Wait([&] { return panels.IsShow("WindowHintPanel"); });   // the result has no window of its own
    Seconds(3);
    EXPECT_EQ(finals, 1);

    // With 3 uses of this status left, another gold card needs the player's consent. The refusal
    // ends the use as well, so finals rises to 2 without a request; the loop below makes sure that
    // none was sent for item 13.
    PropStatusManager::Instance().AddPropStatus(PropStatusType::GoldTimes, 3, 100);
    agrees = false;
    use(GoodsId::GoldCard, 1);
    EXPECT_EQ(content, LocalText("Bag.ExistPropTip3", 3));
    EXPECT_EQ(finals, 2);
    // 90061 s are 86400 + 3600 + 60 + 1, a day, an hour, a minute and a second, so each part of
    // the time in the question is 1. The spare second keeps the minute from dropping to 0 if the
    // clock moves on a little.
    PropStatusManager::Instance().AddPropStatus(PropStatusType::ExpTime,
                                                int(Clocks::Lobby().NowSeconds()) + 90061, 100);
    agrees = true;
    use(GoodsId::ExpCard, 1);
    EXPECT_EQ(content, LocalText("Bag.ExistPropTip1", 1, 1, 1));
    EXPECT_TRUE(Sent(R"(605 {"itemId":18,"param":null,"num":1})"));
    for (const std::string& request : lobby.Requests())
        EXPECT_EQ(request.find(R"("itemId":13)"), request.npos);

    SimulateMessage("PushItemAdd", R"({"id":21,"itemType":5,"stackNum":2,"useTime":0})");
    // This chest costs money, so the player gets some before BtnCommit is tapped. Although two are
    // asked for, one payment opens one chest and the request has num 1.
    UserInfoManager::Instance().Money.SetValue(1000);
    use(5, 2);
    Frames(2);
    Tap("BtnCommit");
    EXPECT_TRUE(Sent(R"(605 {"itemId":21,"param":null,"num":1})")) << "each chest is paid for";

    // Type 2 lets the player choose, so a panel opens first. PropOptionalRewardHelp keeps what the
    // panel works with, including the id from the bag, 16.
    use(2, 1);
    Frames(2);
    EXPECT_TRUE(panels.IsShow("WindowOptionalRewardPanel"));
    EXPECT_EQ(PropOptionalRewardHelp::GetPropServerId(), 16);
    EXPECT_EQ(PropOptionalRewardHelp::GetPropOptionalItemsCount(), 3);
    EXPECT_EQ(PropOptionalRewardHelp::GetGoodsTypeDatas(2)->id, PropID::Gold);
}

TEST_F(ItemsTest, ARejectedNameIsAskedForAgain) {
    Connect();
    // Replaces the answer that Connect has set for 605, so it has to come after that call. From
    // here on, each use is refused because of its name.
    lobby.Answer(605, R"({"code":3007})");
    SimulateMessage("ItemQueryResponse",
                    R"({"code":0,"items":[{"id":21,"itemType":103000,"stackNum":1,"useTime":0}]})");
    // Agrees to the alert about the taken name too, and its callback opens the prompt again. The
    // second round of the loop depends on that, as the test itself uses the card only once, and
    // its request shows that the item's id was kept.
    Window::player = [](const WindowConfirmStruct& question) { question.okCallback(true); };
    LobbyBagItemViewData card = RowOf(GoodsId::RenameCard, 1);
    Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND, card);
    for (const char* const name : {"Ayla", "Berta"}) {
        ASSERT_TRUE(Wait([&] { return panels.IsShow("WindowPromptPanel"); }));
        Frames(2);
        Find<UIInputField>("UIInputField").SetText(name);
        Tap("OKButton");
        EXPECT_TRUE(Sent(Format(R"(605 {{"itemId":21,"param":"{0}","num":1}})", name)));
    }
}

TEST_F(ItemsTest, SeveralItemsAreUsedInOneRequest) {
    // The three heroes that the window further down reports as HeroCount.
    for (const int hero : {1001, 1002, 1003}) SummonerUserHeroManager::Instance().AddOwnHero(hero, 0, 0);
    Connect();
    SimulateMessage("ItemQueryResponse", bagJson);
    // Hands over one row, as the screen would for each item of a group. The rows are collected,
    // and the request leaves when as many have come as LOBBY_USEITEM_BEFORESEND_Multi_GetCount
    // announced.
    const auto hand = [&](int item, int count) {
        LobbyBagItemViewData row = RowOf(item, count);
        Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi, row);
    };
    hand(1, 1);   // no number was announced
    // The request below holds exactly the three rows that follow. The row handed over before this
    // event is in none of them: item 11 appears once, with num 3.
    Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi_GetCount, 3);
    hand(1, 3);
    hand(4, 2);
    hand(GoodsId::GoldCard, 1);
    EXPECT_TRUE(Sent(R"(608 {"items":[{"itemId":11,"param":null,"num":3},{"itemId":12,"param":null,"num":2},)"
                     R"({"itemId":13,"param":null,"num":1}]})"));
    // Starts a second group, which shows that the first has left nothing behind. The server has no
    // answer for 608, so the result is simulated, with one entry in res for each of the three
    // items.
    Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi_GetCount, 3);
    for (const int item : {GoodsId::BagOfGold, GoodsId::GiftBox, GoodsId::GoldCard}) hand(item, 1);
    SimulateMessage(
        "ItemUseGroupItemResponse",
        R"({"code":0,"res":[{"code":0,"gift":[{"type":2,"num":500}]},{"code":0,"gift":[{"type":2,"num":20}]},
             {"code":0,"extItem":[{"type":5,"data":1002,"num":1}]}]})");
    Frames(2);
    ASSERT_TRUE(panels.IsShow("WindowGetHeroPanel"));   // heroes come first
    const auto hero = panels.FindUI("WindowGetHeroPanel")->GetIntentValue(heroWindow);
    EXPECT_EQ(std::pair(hero.id, hero.HeroCount), std::pair(1002, 3));
    panels.HideUI("WindowGetHeroPanel");
    // The windows come one after the other, and the callback of the first opens the next. Hiding
    // the panel from here doesn't call it, so the test does both.
    hero.callBack();
    Frames(2);
    ASSERT_TRUE(panels.IsShow("WindowGetItemPanel"));
    const auto items = panels.FindUI("WindowGetItemPanel")->GetIntentValue(itemWindow);
    // The 500 and the 20 gold remain two rows instead of becoming one of 520, and the hero, who
    // had a window already, isn't listed again.
    EXPECT_EQ(items.itemData.size(), 2u);   // both uses in one window
}

TEST_F(ItemsTest, ADeclinedItemDoesntBlockTheOthers) {
    Connect();
    SimulateMessage("ItemQueryResponse", bagJson);
    PropStatusManager::Instance().AddPropStatus(PropStatusType::GoldTimes, 3, 100);
    Window::player = [](const WindowConfirmStruct& question) { question.okCallback(false); };
    // Two rows are announced, and the declined card has to count as one of them. Otherwise the
    // group would wait for a second row for ever, and item 11 would never be sent.
    Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi_GetCount, 2);
    for (const int item :
         {GoodsId::GoldCard, GoodsId::BagOfGold}) {   // the first has a status that is still active
        LobbyBagItemViewData row = RowOf(item, 1);
        Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi, row);
    }
    EXPECT_TRUE(Sent(R"(608 {"items":[{"itemId":11,"param":null,"num":1}]})"));
}

TEST_F(ItemsTest, StatusesLastAsLongAsTheServerSays) {
    PropStatusManager& statuses = PropStatusManager::Instance();
    const int now = int(Clocks::Lobby().NowSeconds());
    // A status is identified by its type and its value together: 1022 exists twice here, with 100
    // and with 200. The third call finds the one with 200 and only moves its end, so the reference
    // taken before that call sees 120 s instead of 90.
    statuses.AddPropStatus(1022, now + 60, 100);
    statuses.AddPropStatus(1022, now + 90, 200);
    const Ref<PropStatus> status = statuses.GetPropStatusByType(1022, 200);
    statuses.AddPropStatus(1022, now + 120, 200);
    EXPECT_EQ(status->SurplusTimes(), 120);
    // Removes one status, not the whole type: the one with 200 is still there, and the port finds
    // it by type alone.
    statuses.DeletePropStatus(1022);
    EXPECT_EQ(statuses.PropStatus(), std::vector{status});
    EXPECT_EQ(Ports::PropStatusManager::SurplusTimes(1022), 120);
    // What the second argument means depends on the type. For 1011 it is a number that is returned
    // as it is, 2; for 1012 it is a point in time, and one that passed 5 s ago leaves 0, not -5.
    EXPECT_EQ(PropStatus(1011, 2, 100).SurplusTimes(), 2);
    EXPECT_EQ(PropStatus(1012, now - 5, 100).SurplusTimes(), 0);
    // The 7 of 1043 is returned although 1041 was added later and has the larger value, so neither
    // the latest nor the largest decides.
    statuses.AddPropStatus(1043, 7, 0);
    statuses.AddPropStatus(1041, 8, 0);
    EXPECT_EQ(statuses.GetPunishTime(), 7);

    std::string content;
    Window::player = [&](const auto& alert) { content = alert.content; };
    // A ban that ended a second ago is still stored, but must neither open an alert nor count as a
    // ban. Only the one set below, which ends in 60 s, does both, and its text has the year from
    // the fixture's clock.
    statuses.AddPropStatus(PropStatusType::ChatBan, now - 1, 0);
    Raise(LobbyEvent::LOBBY_USER_BANNED);
    EXPECT_EQ(content, "");
    EXPECT_FALSE(statuses.IsBanned());
    EXPECT_FALSE(statuses.IsBanWar());
    statuses.AddPropStatus(PropStatusType::ChatBan, now + 60, 0);
    Raise(LobbyEvent::LOBBY_USER_BANNED);
    EXPECT_NE(content.find("2023"), content.npos) << content;
    EXPECT_TRUE(statuses.IsBanned());
}

TEST_F(ItemsTest, OwnedPetsAreListedFirst) {
    // The shop's list supplies the pets that can be shown, in an order that differs from the
    // expected one. Pet 9 is in no table and has to disappear from the result.
    ShopItemManager::Instance().SetShopItems(GoodsType::Pet, {{.id = 3}, {.id = 1}, {.id = 2}, {.id = 9}});
    PetManager& pets = PetManager::Instance();
    SimulateMessage("PushPetAdd",
                    R"({"petId":3,"name":"T","level":1})");   // ignored: no pets have been requested yet
    EXPECT_FALSE(pets.IsContains(3));
    int called = 0;
    // The callback runs when PetQueryResponse arrives, even though its code is 7 here, and the
    // pets in that answer are taken over all the same.
    pets.QueryPetListData([&] { ++called; });
    const std::string expireTime = std::to_string(Clocks::Lobby().NowSeconds() + 5);
    SimulateMessage("PetQueryResponse",
                    (R"({"code":7,"pets":[{"petId":2,"name":"H","level":1,"expireTime":)" + expireTime +
                     R"(},{"petId":1,"name":"F","level":2},{"petId":1,"name":"again","level":9}]})")
                        .c_str());
    EXPECT_EQ(called, 1);
    // Pet 1 is owned, 2 is on trial and 3 is only for sale, which gives this order. Of the two
    // entries for pet 1 the first counts, so its level is 2 and not 9. A pet on trial isn't
    // counted as owned, which leaves one.
    EXPECT_EQ(pets.PetIds(), (std::vector{1, 2, 3}));
    EXPECT_EQ(pets.GetPetById(1)->level, 2);
    EXPECT_EQ(pets.OwnPetItemsCount(), 1);
    EXPECT_EQ(pets.GetPetById(2)->petGetState(), PetGetState::Tasting);
    // The trial ends after 5 s, so 6 s are enough for it to run out by the clock, without a
    // message from the server.
    Seconds(6);
    EXPECT_EQ(pets.GetPetById(2)->petGetState(), PetGetState::NoGet);

    // The update has no level, and the pet keeps the 2 it had: only what is in the message may
    // change.
    SimulateMessage("PushPetUpdate", R"({"petId":1,"name":"Foxy"})");
    EXPECT_EQ(pets.GetPetById(1)->name, "Foxy");
    EXPECT_EQ(pets.GetPetById(1)->level, 2);
    // Turns the expired trial into an owned pet. Both 1 and 2 are owned now, and the new one goes
    // to the front.
    SimulateMessage("PushPetAdd", R"({"petId":2,"name":"Hoot","level":1})");   // a purchase
    EXPECT_EQ(pets.PetIds(), (std::vector{2, 1, 3}));
}

// Drives the real panel with taps and pushes, and checks that the description on the right row
// follows the bag. The texts are looked up in the current language, so the test also passes with
// another one in TEXTS.
TEST_F(ItemsTest, TheBagScreenShowsAndSellsItems) {
    Connect();
    SimulateMessage("ItemQueryResponse", bagJson);
    Open("LobbyBagPanel");
    EXPECT_TRUE(Sent("603 {}"));
    Frames(20);
    UIText& name = Find<UIText>("txtDescName");
    EXPECT_EQ(name.text(), LocalText("Item.BagOfGold"));
    Picture("bag");
    // Reaches the open panel without a new query: the number shown for the selected item changes
    // from 3 to 7.
    SimulateMessage("PushItemUpdate", R"({"id":11,"stackNum":7})");
    EXPECT_EQ(Find<UIText>("txtDescNum").text(), "7");

    Tap("btnSell");
    Frames(10);
    ASSERT_TRUE(panels.IsShow("MessageUseItemPanel"));
    // Chooses all 7, and btnMin takes one off again. The 2400 for the remaining 6 come from a
    // price of 400 each, and the request has to name the same 6.
    Tap("btnAddMax");
    Tap("btnMin");
    EXPECT_EQ(Find<UIText>("txtReward").text(), "2400");
    Picture("sell");
    Tap("btnOk");
    EXPECT_TRUE(Sent(R"(602 {"itemId":11,"sellNum":6})"));

    UIList& list = Find<UIList>("lstBag");
    // Rows count from 0, so this is the third one, the key with id 17, which can't be used. When
    // it is deleted below, the selection must not stay on a row that is gone.
    list.SelectAtIndex(2);
    EXPECT_EQ(name.text(), LocalText("Item.OldKey"));
    EXPECT_FALSE(Find<UIButton>("btnUse").Interactable());
    SimulateMessage("PushItemDel", R"({"id":17})");
    EXPECT_EQ(name.text(), LocalText("Item.Chest"));   // the previous row is selected now
    // There are no runes yet, so this tab is empty and the note about that replaces the
    // description, which would otherwise still show an item from the tab before.
    Tap("TabRunes");
    EXPECT_TRUE(Find<UIComponent>("comEmptPanel").Visiable());
    EXPECT_FALSE(Find<UIComponent>("comDesPanel").Visiable());
    Tap("TabCards");
    EXPECT_EQ(list.Count(), 2);
    Picture("cards");

    RuneItemDataMgr::Instance().Load();
    // Runes and items have separate ids, so both can have an 11. The push at the end concerns the
    // item, and the panel has to compare more than the number: the selected rune keeps its 2
    // instead of showing 9.
    const Ref<Rune> rune = make<Rune>(11, 600120);   // there is also an item 11
    rune->StackNum = 2;
    RuneMgr::Instance().DicRune[rune->RuneID] = rune;
    // The rune was put into the manager without a message, so the list is built anew by changing
    // the tab. Runes come after the items, which makes this one the last row.
    Tap("TabAll");
    list.SelectAtIndex(list.Count() - 1);
    SimulateMessage("PushItemUpdate", R"({"id":11,"stackNum":9})");
    EXPECT_EQ(name.text(), rune->Data->Name());
    EXPECT_EQ(Find<UIText>("txtDescNum").text(), "2");
}
}   // namespace
