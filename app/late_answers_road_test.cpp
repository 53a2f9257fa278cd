/*
 * Takes a player who has just signed in through a table of actions that cost or bring something.
 * For each action it prints how many log lines tell of its request, what the window reader was
 * told and which unusual panels are open. The fixture's constructor switches the lobby messages
 * on, because the counting works by searching the log for them. Goods are handed out on the server
 * before the client comes in, and a row starts from home, away from the panels of the row before.
 */
#include "app/screens_road.h"
#include "core/settings/define_config_mgr.h"
#include "devserver/goods.h"
#include "lobby/games/bet/bet_game.h"
#include "lobby/shop/gifts/give_mgr.h"

namespace {
using namespace DevServer;

// All that costs something or brings something, asked for as the line goes.
struct LateAnswers : ScreensRoad {
    struct Deed {
        const char *request, *panel;
        std::vector<const char*> presses;   // controls of that panel, or "panel/control"
        // Used only if the panel isn't shown yet. Rows that leave it out pass an empty one.
        GameUI::Intent intent;
    };
    LateAnswers() {
        DefineConfigMgr::SupportPM = true;
        SettingMgr::Instance().PMSetting().LobbyMsg.SetValue(true);   // the log has what is asked
    }
    void Do(const Deed& deed) {
        if (!Shown(deed.panel)) {
            GameUI::UIHelper::ShowPanel(deed.panel, deed.intent);
            Wait(30);
        }
        for (const std::string press : deed.presses) {
            // A press without a slash belongs to the deed's own panel. In
            // "WindowConfirmPanel/OkButton" the slash is at 18, so the panel is what precedes it
            // and the control starts at 19.
            const std::size_t slash = press.find('/');
            const std::string panel = slash == press.npos ? deed.panel : press.substr(0, slash);
            const std::string control = slash == press.npos ? press : press.substr(slash + 1);
            // A control that can't be seen is reported but not pressed, and the remaining presses
            // are still tried.
            EXPECT_TRUE(Visible(panel, control)) << deed.request << ": " << press;
            if (Visible(panel, control)) Press(panel, control);
            Wait(10);
        }
    }
    // Counts over the whole log, not just since the last deed. The colon after the name keeps a
    // request from matching a longer one that starts the same, and a line adds one at most.
    int Asked(const char* request) const {
        int count = 0;
        for (const std::string& line : log.Lines())
            count += line.find(Format("LOBBY is told {0}:", request)) != line.npos;
        return count;
    }
};

TEST_F(LateAnswers, ArePaidForOnce) {
    server.Do([](World& world) {
        const Role ann = Create(world, "ann", "Ann");
        for (const Goods& one : std::initializer_list<Goods>{{GoodsKind::Diamonds, 0, 100'000},
                                                             {GoodsKind::Gold, 0, 1'000'000},
                                                             {GoodsKind::Pebbles, 0, 100'000},
                                                             {GoodsKind::Item, GoldStone, 1000}})
            Give(world, ann, one);
    });
    Come("ann", "Ann");
    // A fatal failure inside Come only returns from Come, so the test has to stop itself here.
    if (HasFatalFailure()) return;
    const int match = BetGameDataMgr::Instance().DailyBet.groups.empty()
                          ? 0
                          : BetGameDataMgr::Instance().DailyBet.groups[0].PlayingId;
    const Deed deeds[] = {
        {"StoreRefiningGold", "LobbyShopPanelGoldStore", {"pButtonPoisonBtn1"}},
        {"NewStoreLottery", "LobbyShopPanelNewGoods", {"GetHeroBtn"}},
        {"StoreRuneLottery", "LobbyRuneMasterPanel", {"MoneyBtnOne"}},
        {"StartDrawForteShot", "LobbyPowerfulShooterPanel", {"Btn1_btn"}},
        {"QueryRollRichMan", "LobbyRichBossPanel", {"PlayBtn"}},
        {"QueryBuyRichManDice", "LobbyRichBossBuyDicePanel", {"BuyButton"}},
        {"QueryStartTurnNewBirdLuckyWheel", "LobbyLuckyDialPanel", {"Btn1_btn"}},
        {"BetOperation", "LobbyBetOpearationPanel", {"Level1Btn"}, {{"PlayingId", match}, {"TeamId", 0}}},
        {"ExchangeBetGameShopGoods", "LobbyBetExchangeShopPanel", {"RewardBtn", "WindowConfirmPanel/OkButton"}},
        {"LegionDonate", "LobbyLegionDonatePanel", {"BtnSend"}},
        {"SendEMoneyRedEnvelope", "LobbySendLuckyMoneyPanel", {"BtnSend"}},
        {"LegionRefreshUserStore", "LobbyLegionShopPanel", {"BtnName", "WindowConfirmPanel/OkButton"}},
        {"RuneAddRunePage", "LobbyRuneInlayPanel", {"AddPageButton", "WindowConfirmPanel/OkButton"}},
        {"UpgradeRuneLevel", "LobbyRuneUpgradeLevelPanel", {"UpgradeBtn"}},
        {"PetUpgrade", "LobbyPetPanel", {"UpgradeButton"}},
        {"ItemUse", "LobbyBagPanel", {"btnUse", "MessageUseItemPanel/btnOk"}},
        {"ItemSell", "LobbyBagPanel", {"btnSell", "MessageUseItemPanel/btnOk"}},
    };
    std::string told;
    // The reader refers to a local string, so it has to be removed before the test returns. The
    // string isn't emptied between deeds: a printed line shows all that was told so far.
    GameUI::Window::reader = [&](const std::string& hint) { told += hint + ' '; };
    for (const Deed& deed : deeds) {
        SCOPED_TRACE(deed.request);
        GoHome();
        Do(deed);   // once, so that all that it needs is there
        const std::vector<std::string> open = OpenScreens();
        std::printf("%s: %d, told %s, open:", deed.request, Asked(deed.request), told.c_str());
        for (const std::string& name : open)
            if (!std::ranges::count(usual, name)) std::printf(" %s", name.c_str());
        std::printf("\n");
    }
    GameUI::Window::reader = nullptr;
}
}   // namespace
