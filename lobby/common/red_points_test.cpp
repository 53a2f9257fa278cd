/*
 * Checks two kinds of red points: those that RedPointMgr calculates from the data of the features,
 * and those of the shop, which go dark once seen. Both fixtures share a panel stage and player 42.
 * The first kind gets feature data, is announced through Know and read through Lit. For the
 * second, a table file is written and the managers are loaded as on entering the lobby; then the
 * panel's images or the stored marks are examined. The order of calls matters, since calculated
 * answers stay until the next calculation.
 */
#include "base/log.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/test_assets.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_stage.h"
#include "lobby/chat/private_chat.h"
#include "lobby/common/events.h"
#include "lobby/common/lobby_shop_red_point.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/lobby_module.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/info/credit.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/profile/nameplate/custom_tables.h"
#include "lobby/runes/rune_page_helper.h"
#include "lobby/runes/rune_pages.h"
#include "lobby/tasks/daily_tasks.h"
#include "protocol/messages/named_goods.h"
#include "protocol/messages/role.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
using enum RedPointType;

class RedPoints : public testing::Test, protected PanelStage {
protected:
    RedPoints()
        : PanelStage({1280, 720}, "en", [] {
              RegisterPanels();
              RegisterCommon();
          }) {
        // The stored keys end in this UID, hence Prop+42 and LobbyShop+42 further down.
        UserInfoManager::Instance().UID.SetValue("42");
    }
};

// Red points that the client calculates.
class RedPointFlags : public RedPoints {
protected:
    static bool Lit(RedPointType type) { return RedPointMgr::Instance().GetRedTypeState(type); }

    static void Know(std::initializer_list<RedPointType> types,
                     RedPointInitStateSource source = RedPointInitStateSource::BusinessServer) {
        for (const RedPointType type : types) RedPointMgr::Instance().SetInitSourceRedData(type, source);
    }
};

TEST_F(RedPointFlags, FollowTheirFeatures) {
    PrivateChatDataMgr& messages = PrivateChatDataMgr::Instance();
    // One unread message from friend 7 and one task number give both FriendRed and TaskRed a
    // reason to light.
    SummonerCreator::CreateSummoner("7")->IsFriend = true;
    messages.AddChatData("7", {});
    auto& tasks = TaskDataMgr::Instance().TaskItemNumber;
    tasks = {1};
    EXPECT_FALSE(Lit(FriendRed));   // the chat hasn't announced it yet
    Know({FriendRed, LegionRed});
    EXPECT_TRUE(Lit(FriendRed));
    EXPECT_TRUE(Lit(TaskRed));   // a summary, calculated along with any other point
    EXPECT_FALSE(Lit(TaskDayPoint));
    EXPECT_FALSE(Lit(LegionRed));   // nothing lights it
    tasks.clear();
    messages.ClearReadSum("7");
    // The order of these three lines is the point of the test: the first still reads the old
    // answer, and asking for FriendRed then brings the summary up to date.
    EXPECT_TRUE(Lit(TaskRed));   // not calculated again yet
    EXPECT_FALSE(Lit(FriendRed));
    EXPECT_FALSE(Lit(TaskRed));

    messages.AddChatData("7", {});
    // A message is waiting again, so the source is all that keeps the point dark here. Announcing
    // a point again replaces its earlier source.
    Know({FriendRed}, RedPointInitStateSource::Server);
    EXPECT_FALSE(Lit(FriendRed));
    Know({FriendRed}, RedPointInitStateSource::Cofig);
    EXPECT_FALSE(Lit(FriendRed));
}

TEST_F(RedPointFlags, WaitForTheGuide) {
    // Both points get their reason to light before the loop, so that only GuideStep differs
    // between the rounds: dark at step 2, lit at step 3.
    CreditStateDataMgr::Instance().SetData({.timeLimit = 10});
    CustomStaticManager::Instance().Load();
    CustomServerManager::Instance().AddNew(CustomType::NameplateBox, GoodsId::MeadowNameplate);
    Know({Credit, NamePlateRed});
    UserInfoManager& user = UserInfoManager::Instance();
    for (const int step : {2, 3}) {
        user.GuideStep = step;
        EXPECT_EQ(Lit(Credit), step > 2);
        EXPECT_EQ(Lit(NamePlateRed), step > 2);
    }
}

TEST_F(RedPointFlags, ForRunesNeedARunePage) {
    auto& page = RunePageMgr::Instance().RunePageNotifier;
    page.SetValue(make<RunePage>(1, "My page"));
    RunePageHelper::UnlockRuneHoles(*page.Value(), 2, 2);   // a slot for a rune of the first kind
    RuneItemDataMgr::Instance().Load();
    // The player owns a single rune, and it lights only the point of the kind that has an open
    // slot.
    const auto rune = make<Rune>(7, 601110);
    rune->StackNum = 1;
    RuneMgr::Instance().DicRune.try_emplace(7, rune);
    Know({RuneInlayEssenceRedPoint, RuneInlaySoulIndiaRedPoint});
    EXPECT_FALSE(Lit(RuneInlayEssenceRedPoint));
    EXPECT_TRUE(Lit(RuneInlaySoulIndiaRedPoint));
    // Taking the page away doesn't turn the point off: the last answer, true, stays.
    page.SetValue(nullptr);
    EXPECT_TRUE(Lit(RuneInlaySoulIndiaRedPoint));   // unchanged
}

TEST_F(RedPointFlags, ForListsReflectTheRowCheckedLast) {
    for (int i = 0; i < 5; ++i) {
        const auto mail = make<EmailData>();
        mail->id = std::to_string(i);
        // With the latest first, the letters stand in the order 4, 3, 2, 1, 0. Counted from 1, row
        // 3 is letter 2, which is unread, and row 4 is letter 1, the read one.
        mail->read = i == 1;   // the latest letter comes first
        EmailDataMgr::Instance().AddEmailData({mail});
    }
    PrivateChatDataMgr::Instance().AddChatData("7", {});
    RedPointMgr& mgr = RedPointMgr::Instance();
    mgr.SetListItemRedPoint(EmailLegionIndexRedPoint, 3);
    EXPECT_TRUE(Lit(EmailLegionIndexRedPoint));
    // Calculating a row for one mail list leaves the point of the other list dark.
    EXPECT_FALSE(Lit(EmailSystemIndexRedPoint));
    mgr.SetListItemRedPoint(EmailLegionIndexRedPoint, 4);
    EXPECT_FALSE(Lit(EmailLegionIndexRedPoint));
    mgr.SetListItemRedPoint(FriendIndexRedPont, "7");
    // Neither an empty uid nor a number fits a friend's row, so these two calls leave the answer
    // for friend 7 as it was.
    mgr.SetListItemRedPoint(FriendIndexRedPont, "");
    mgr.SetListItemRedPoint(FriendIndexRedPont, 5);
    EXPECT_TRUE(Lit(FriendIndexRedPont));
}

// Red points of the shop, which disappear for good once the player has looked.
class ShopRedPoints : public RedPoints {
protected:
    using Point = RedPointConfigDefine;
    // The members below are initialized before this body runs, so Enter can already use files,
    // lobby and points.
    ShopRedPoints() { Enter("first"); }

    // Enters the lobby with a file that has this `restShow`.
    void Enter(const std::string& mark) {
        files.Write("configs/Item/ShopRedPoint/ShopRedPoint.json",
                    Format(R"({{"restShow": "{0}", "lsRedPointCofig": [{1}]}})", mark, points));
        // Unloading first makes a repeated Enter begin with cleared data and read the file just
        // written. The table stands before the shop in lobby and is therefore loaded first.
        for (CountedData* const data : lobby)
            if (data->Loaded()) data->Unload();
        for (CountedData* const data : lobby) data->Load();
        shop.InitRedPointConfig(RedPointConfigType::LobbyShop);   // as the main screen does
    }

    void See(Point point) { shop.RestRedPointConfig(RedPointConfigType::LobbyShop, point); }

    // Returns the names of those images that are active, in the order given and each followed by a
    // space, which is why the expected strings end in one.
    std::string Lit(std::initializer_list<const char*> images) {
        std::string lit;
        for (const char* const image : images)
            if (Find<UIImage>(image).Active()) lit += std::string(image) + " ";
        return lit;
    }

    TestFiles files;
    // Has to be declared before lobby, whose initializer takes its address.
    RedPointConfigMgr& shop = RedPointConfigMgr::Instance();
    CountedData* const lobby[2] = {&RedPointDefaultConfigDataMgr::Instance(), &shop};
    // Entry i has type i, so an entry's position in the list matches its enumerator. Enter puts
    // the joined entries between the brackets of lsRedPointCofig.
    std::string points = [] {   // all but GoldShop are in use; Natepate has no entry
        std::string lines;
        for (int i = 0; i < int(Point::Natepate); ++i)
            lines += Format("{0}{{\"redConfigDefineType\": {1}, \"isShow\": {2}}}", i ? "," : "", i,
                            i == int(Point::GoldShop) ? "false" : "true");
        return lines;
    }();
};

TEST_F(ShopRedPoints, DisappearOnceSeen) {
    // Has no effect: ShopHero is still lit when the panel opens. The same call counts once the
    // panel is there.
    See(Point::ShopHero);   // no panel shows them yet
    Open("LobbyShopRedPointPanel");
    EXPECT_EQ(Lit({"ImgShopHero", "ImgAlchemyShop", "ImgAlchemyMaster", "ImgAlchemyTrainee", "ImgShopGold"}),
              "ImgShopHero ImgAlchemyMaster ImgAlchemyTrainee ImgShopGold ");
    See(Point::ShopHero);
    See(Point::GoldArtist);
    // ImgShopGold sums up several points. It stays lit after GoldArtist because GoldTrainee is
    // unseen, and goes dark with that one; GoldShop was off from the start.
    EXPECT_EQ(Lit({"ImgShopHero", "ImgAlchemyMaster", "ImgShopGold"}), "ImgShopGold ");
    See(Point::GoldTrainee);
    See(Point::ShopBattleVoice);
    EXPECT_EQ(Lit({"ImgShopGold", "ImgShopBattle", "ImgShopBattleVoice", "ImgShopNew"}), "ImgShopNew ");
    // True while something in the shop is still lit, here ImgShopNew.
    EXPECT_TRUE(RedPointConfigMgr::GetCompletionStates(RedPointConfigType::LobbyShop));
    EXPECT_FALSE(RedPointConfigMgr::GetCompletionStates(RedPointConfigType::Task));

    // Joins the names of the open parts, so a result of just one name also proves that the other
    // three are closed.
    const auto parts = [&] {
        std::string open;
        for (const char* name : {"PropShopPanel", "AlchemyShopPanel", "NewShopPanel", "ShopBattlePanel"})
            if (Find<UIComponent>(name).Active()) open += name;
        return open;
    };
    shop.SetShopOpenRedPointPanelType(RedPointConfigType::LobbyShop, ShopRedPointPanelType::NewShopPanel);
    EXPECT_EQ(parts(), "NewShopPanel");
    shop.SetShopOpenRedPointPanelType(RedPointConfigType::LobbyShop, ShopRedPointPanelType::None);
    EXPECT_EQ(parts(), "");
}

TEST_F(ShopRedPoints, AreRememberedForEachPlayer) {
    // Asks the stored marks and the table directly, not the images of the panel.
    const auto shown = [](Point point) { return RedPointSettingConfig::IsContains(point); };
    // Without an open panel, See would leave no mark, as the test above shows.
    Open("LobbyShopRedPointPanel");
    See(Point::Prop);
    See(Point::Natepate);
    EXPECT_FALSE(shown(Point::Prop));
    EXPECT_TRUE(shown(Point::Natepate));   // can't be turned off without an entry
    // Never seen, but its entry has isShow false.
    EXPECT_FALSE(shown(Point::GoldShop));
    EXPECT_EQ(PrefsDataManager::ReadInt("Prop+42", 0), 1);
    EXPECT_EQ(PrefsDataManager::ReadString("LobbyShop+42"), "first");

    UserInfoManager::Instance().UID.SetValue("43");
    EXPECT_TRUE(shown(Point::Prop));
    // Stores the marks of player 43. Prop, seen by 42 in the same session, must not be among them.
    See(Point::ShopSkin);
    EXPECT_TRUE(shown(Point::Prop));

    UserInfoManager::Instance().UID.SetValue("42");
    // The same restShow as the one stored for player 42, so the marks stay. The change to "second"
    // below removes them.
    Enter("first");
    EXPECT_FALSE(shown(Point::Prop));
    Enter("second");
    EXPECT_TRUE(shown(Point::Prop));
    // The mark is known by now and resets nothing; Prop shows because it hasn't been seen since
    // the reset.
    Enter("second");
    EXPECT_TRUE(shown(Point::Prop));
}
}   // namespace
