/*
 * Runs the legion's pages: applicants, log, welfare, shop and the list of other members. Each page
 * draws from the legion's shared data, asks the server for news when shown, and draws again when
 * an event says that the data has changed. Rows find their entry in the shared or sorted list by
 * their own index, so a list must be filled from the same data that its rows read. Some rows keep
 * a copy or an id of what they show, so that a later click acts on that and not on whatever has
 * moved into its place.
 */
#include "lobby/legion/screens/legion_pages.h"
#include "base/fatal_define.h"
#include "base/game_time.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/items/goods_look.h"
#include "lobby/items/reward_items.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/shop_business.h"
#include "protocol/limits.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legion_welfare.h"

namespace GameUI {
namespace Event = LobbyEvent;
static LegionUIDataMgr& Mgr() { return LegionUIDataMgr::Instance(); }

// ---- Applicants

static void Accept(std::vector<std::string> uids) {
    // One request serves both a single applicant and all of them. The ids are taken by value and
    // moved into the request.
    GameMsg::LegionAcceptApplyRequest request;
    for (std::string& uid : uids) request.RoleIds.push_back(std::move(uid));
    LegionRequests::AskInTurn(request);
}

// Finds the applicant by the row's index each time it is needed. The result is null if the list no
// longer reaches that far, so callers check it before use.
const LegionRequireListItemData*
LobbyLegionRequireListPanel::LobbyLegionRequireUIListItemBusiness::ShownApplicant() const {
    return Entry(Mgr().lstLegionRequireListItemData).get();
}

void LobbyLegionRequireListPanel::LobbyLegionRequireUIListItemBusiness::OnRefresh() {
    const LegionRequireListItemData* const shown = ShownApplicant();
    // Every second row gets the darker or lighter background, beginning with row 0. It is set
    // before the check for an entry, so it is right even for a row without one.
    bgmark->SetActive(Index() % 2 == 0);
    if (!shown) return;
    nameBar->SetPlayer(shown->PlayerUID, shown->Look());
    recommenderBar->SetPlayer(shown->RecommendId, shown->Recommender());
    ShowFace(*headImage, *headBoxImage, shown->PlayerIconPath, LegionFace::HeadBoxPath(1));
    rankText->SetText(shown->DonRankName);
    levelText->SetText(std::to_string(shown->PlayerLevel));
    // Agreeing and refusing are for members with leader rights; for others the buttons turn gray.
    for (const auto* const button : {&agreeButton, &disagreeButton})
        UITools::SetButtonGray(button->get(), !Mgr().myMemberInfoData.HasLeaderRights());
}

void LobbyLegionRequireListPanel::LobbyLegionRequireUIListItemBusiness::OnAgree() {
    if (const LegionRequireListItemData* const shown = ShownApplicant()) Accept({shown->PlayerUID});
}

// Unlike Accept, this request takes a single applicant. Refusing them all has a request of its own
// in OnRefuseAll.
void LobbyLegionRequireListPanel::LobbyLegionRequireUIListItemBusiness::OnDisagree() {
    const LegionRequireListItemData* const shown = ShownApplicant();
    if (!shown) return;
    LegionRequests::AskInTurn<&GameMsg::LegionRefuseApplyRequest::ToMember>(shown->PlayerUID);
}

void LobbyLegionRequireListPanel::LobbyLegionRequireUIListItemBusiness::OnHead() {
    if (const LegionRequireListItemData* const shown = ShownApplicant())
        PlayerRow::ShowNameplate(shown->PlayerUID);
}

void LobbyLegionRequireListPanel::OnInit(UIPanel&) {
    // Limits how often the player can refresh by hand. Queries that the page makes itself don't
    // start it.
    coolDown_ = make<CoolDownButton>(*this, refreshButton, refreshButtonText,
                                     "LobbyLegionApplicant.BtnRefreshName", 3);
}

void LobbyLegionRequireListPanel::OnShow() {
    // The two events differ: the first says that the stored list has changed and only needs
    // drawing, the second that it is out of date and must be asked for.
    Listen<&This::ShowList>(Event::LEGION_LIST_APPLICANT_REFRESH_LIST);
    Listen<&This::Query>(Event::LEGION_LIST_APPLICANT_REFRESH_LIST_DATA);
    // The stored list is shown at once, so the page isn't blank while the answer is awaited.
    ShowList();
    QueryPerConnection<&This::Query>();   // the list may have changed
    for (const auto* const button : {&oneKeyAgreeButton, &oneKeyEmptyButton})
        UITools::SetButtonGray(button->get(), !Mgr().myMemberInfoData.HasLeaderRights());
}

void LobbyLegionRequireListPanel::ShowList() {
    list->Show(Mgr().lstLegionRequireListItemData);
    noMore->SetActive(Mgr().lstLegionRequireListItemData.empty());
}

void LobbyLegionRequireListPanel::Query() {
    LegionRequests::AskInTurn(GameMsg::LegionQueryApplicantListRequest());
}

void LobbyLegionRequireListPanel::OnRefresh() {
    Query();
    coolDown_->Start();
}

// Accepts the applicants in the stored list, that is, those the player can see. Someone who has
// applied since the last answer isn't included.
void LobbyLegionRequireListPanel::OnAgreeAll() {
    std::vector<std::string> uids;
    for (const auto& applicant : Mgr().lstLegionRequireListItemData) uids.push_back(applicant.PlayerUID);
    if (uids.empty())
        Window::Hint("Legion.RequirePlayerIsNone");
    else
        Accept(std::move(uids));
}

void LobbyLegionRequireListPanel::OnRefuseAll() {
    // An empty list gets a hint and no request. Otherwise the request names nobody and clears the
    // applications as a whole.
    if (Mgr().lstLegionRequireListItemData.empty()) return Window::Hint("Legion.RequirePlayerIsNone");
    LegionRequests::AskInTurn(GameMsg::LegionClearAllApplyRequest());
}

// ---- The log

void LobbyLegionLogPanel::LegionLogUIListItemBusiness::OnRefresh() {
    const auto line = Entry(Mgr().lstLegionLogData);
    if (!line) return GameLogging::Error("There is no line at index {0} in the legion log", Index());
    // A line without a date hides the date part, so only lines that carry one show a heading.
    data->SetActive(!line->date.empty());
    dateText->SetText(line->date);
    logStrText->SetText(line->logStr);
}

void LobbyLegionLogPanel::OnShow() {
    Listen<&This::ShowLog>(Event::LEGION_LOG_REFRESH);
    Listen<&This::OnNews>(Event::LEGION_UPDATE_VIEW);
    // If the tab for the whole log is already chosen, selecting it again would change nothing, so
    // the query is made here. Otherwise selecting the tab leaves the query to OnTab.
    if (const UIRadio* const tab = tabs->SelectedRadio(); tab && tab->Key == "AllLog")
        Query(ELegionLogType::ALL_LOG);
    else
        tabs->SelectRadio("AllLog");
}

void LobbyLegionLogPanel::OnTab(UIRadio& tab) {
    // Any key other than DonateLog asks for the whole log.
    Query(tab.Key == "DonateLog" ? ELegionLogType::DONATE_LOG : ELegionLogType::ALL_LOG);
}

// News about the legion may add lines, so the query for the chosen tab is repeated. Without a
// chosen tab there is nothing to ask for.
void LobbyLegionLogPanel::OnNews() {
    if (UIRadio* const tab = tabs->SelectedRadio()) OnTab(*tab);
}

void LobbyLegionLogPanel::Query(ELegionLogType type) {
    LegionRequests::AskInTurn<&GameMsg::LegionQueryLegionLogRequest::Type>(int(type));
}

void LobbyLegionLogPanel::ShowLog() { list->Show(Mgr().lstLegionLogData); }

// ---- What members get

void LobbyLegionWelfarePanel::LobbyLegionWelfareRankIndex::OnRefresh() {
    // The same row type serves two lists, the ranking and the single row for the player. The list
    // that holds the row tells which it is.
    if (Item()->Context() == panel.ownRankList.get()) {   // the player's own row
        const auto& welfare = Mgr().myLegionInfoData.myLegionWelfareListItemData;
        const auto member = Mgr().GetMyLegionMember(UserInfoManager::Instance().RoleId);
        if (!member) return;
        // The welfare data has the player's own figure for last week, so it is copied into the
        // member record that RefreshData reads.
        member->lastWeekActiveness = welfare.lastWeekActiveness;
        member->PlayerName = UserInfoManager::Instance().Name.Value();   // may have changed since
        // Rank 0 means unranked. If the minimum were 100, a player with 99 would get 0 here
        // whatever rank the server gave, and one with 100 would keep it.
        return RefreshData(welfare.lastWeekActiveness < minWeeklyActivity ? 0 : welfare.lastWeekRank,
                           *member);
    }
    const auto member = Entry(panel.members_);
    // The list is filled from members_, so a row without a member means that the two have got out
    // of step.
    if (!member)
        return GameLogging::Fatal(FatalDefine::LobbyLegionWelfareRankIndexNullException,
                                  "There is no member at index {0} of {1}", Index(), panel.members_.size());
    // members_ is sorted from the most active down, so the position is the rank: index 0 is rank
    // 1.
    RefreshData(Index() + 1, *member);
}

// Draws a row for either list. The rank is passed in because the two lists find it in different
// ways.
void LobbyLegionWelfarePanel::LobbyLegionWelfareRankIndex::RefreshData(
    int rank, const LegionMemberListItemData& member) {
    uid_ = member.PlayerUID;
    bgmark->SetActive(Index() % 2 == 0);
    // The first ranks get a medal instead of a number. With three medals, rank 2 shows medals[1]
    // and hides the text, rank 4 shows its number, and rank 0 shows the text for no rank. Ranks
    // beyond rankedPlaces show that text too.
    for (std::size_t i = 0; i < medals.size(); ++i) medals[i]->SetActive(rank == int(i) + 1);
    rankText->SetActive(rank < 1 || rank > int(medals.size()));
    rankText->SetText(rank < 1 || rank > rankedPlaces ? LocalText("RankRoom.NoRank") : std::to_string(rank));
    nameBar->SetPlayer(uid_, member.Look());
    ShowFace(*headImage, *headBoxImage, member.PlayerIconPath, member.PlayerHeadBoxPath);
    lastWeekActiveText->SetText(std::to_string(member.lastWeekActiveness));
}

void LobbyLegionWelfarePanel::LobbyLegionWelfareRankIndex::OnHead() {
    // The player's own picture doesn't open a nameplate.
    if (uid_ != UserInfoManager::Instance().RoleId) PlayerRow::ShowNameplate(uid_);
}

// Two separate choices: the amount decides between the reward and the note that there is none, and
// isTaken decides between the button and the text that replaces it.
void LobbyLegionWelfarePanel::Reward::Show(int gold, bool isTaken) const {
    content->SetActive(gold > 0);
    none->SetActive(gold < 1);
    moneyText->SetText(std::to_string(gold));
    button->SetActive(!isTaken);
    takenText->SetActive(isTaken);
    takenText->SetText(LocalText("Activity.Received"));
}

void LobbyLegionWelfarePanel::OnShow() {
    // Bound through whileShown, which ties the listener to the time the page is shown.
    Mgr().LegionRedImageTag.AddListener(whileShown.bind<&This::OnRedImage>(this));
    Listen<&This::OnMembers>(Event::LEGION_MEMBER_PART_INFO_UPDATE);
    Listen<&This::OnLastWeek>(Event::LEGION_LIST_MY_LASTWEEKINFO_REFRESH_LIST);
    // Signing in can change both the sign-in part and the rewards, so two handlers listen to this
    // one event.
    Listen<&This::ShowSign>(Event::LEGION_DAILY_SIGNIN_REFRESH);
    Listen<&This::ShowRewards>(Event::LEGION_DAILY_SIGNIN_REFRESH);
    Listen<&This::ShowRewards>(Event::LEGION_WELFARE_REWARD_REFRESH);
    // Rows from an earlier visit are removed until new data comes. The note about an empty list is
    // hidden as well, since nothing is known yet.
    list->SetCount(0);
    ownRankList->SetCount(0);
    noMemberList->SetActive(false);
    hasSignText->SetText(LocalText("Legion.HasSignIn"));
    Listen<&This::Query>(Event::LEGION_INFOPANEL_REFRESH_INFO);   // also raised on a new day or connection
    Query();
    ShowSign();
    ShowRewards();
}

// Starts a chain: members or their activity first, then OnMembers asks for the player's own last
// week, then OnLastWeek fills the own row. Clearing the flag lets the next member update through.
void LobbyLegionWelfarePanel::Query() {
    lastWeekRequested_ = false;
    // The list of members is empty after a new connection.
    if (Mgr().lstLegionMemberListItemData.empty())
        LegionRequests::QueryMembers();
    else
        LegionRequests::QueryMemberActivity();
}

void LobbyLegionWelfarePanel::OnMembers() {
    // The exchange reads the flag and sets it in one step. Only the first member update after
    // Query passes; later ones don't sort the list again under the player's eyes or repeat the
    // request.
    if (std::exchange(lastWeekRequested_, true)) return;
    // The rows read members_ by index while they are drawn, so the sorted list must be stored
    // before the list is shown.
    members_ = Mgr().GetMemberList(EMemberListSortField::LastWeekActive, EMemberListSortType::Down);
    list->Show(members_);
    noMemberList->SetActive(members_.empty());
    LegionRequests::Tell(GameMsg::LegionQueryMyLastWeekInfoRequest());
}

void LobbyLegionWelfarePanel::OnLastWeek() {
    contributionText->SetText(LocalText(
        "Legion.LastWeekActiveness", Mgr().myLegionInfoData.myLegionWelfareListItemData.lastWeekActiveness));
    // The player's own row appears only now, because it draws from the welfare data that has just
    // arrived.
    ownRankList->SetCount(1);
    ShowSign();
    ShowRewards();
}

void LobbyLegionWelfarePanel::ShowSign() {
    signText->SetText(LocalText("Legion.TodaySignIn", Mgr().myLegionInfoData.TotalSignInNum));
    const bool signedIn = Mgr().IsHasSignIn();
    signButton->SetActive(!signedIn);
    hasSignText->SetActive(signedIn);
    // Signing in may settle something that the red mark points to, so the mark is worked out again
    // with the buttons.
    Mgr().RefreshRedImageTag();
}

void LobbyLegionWelfarePanel::ShowRewards() {
    const auto& welfare = Mgr().myLegionInfoData.myLegionWelfareListItemData;
    activenessText->SetText(LocalText("Legion.TodayActiveness", welfare.dayRewardActiveness));
    // Each reward has its own amount and its own taken state, so one can be collected while the
    // other still waits.
    byRank.Show(welfare.rankReward, welfare.IsRankRewarded());
    byActivity.Show(welfare.activenessReward, welfare.IsActivenessRewarded());
    Mgr().RefreshRedImageTag();
}

// Follows the red mark for lucky money: the glow and the button's movement start and stop
// together.
void LobbyLegionWelfarePanel::OnRedImage() {
    const bool lit = Mgr().IsHaveLuckyMoneyRedPoint();
    luckyMoneyRedEffectBg->SetActive(lit);
    if (lit)
        luckyMoneyRedEffectBg->Play();
    else
        luckyMoneyRedEffectBg->Stop();
    // The animation is optional. A button without this component just gets the glow.
    if (auto* const action = luckyMoneyButton->GetTool<UAComponent>()) {
        if (lit)
            action->Play(1);
        else
            action->Stop();
    }
}

void LobbyLegionWelfarePanel::OnSign() { LegionRequests::AskInTurn(GameMsg::LegionDailySigninRequest()); }

void LobbyLegionWelfarePanel::OnRankReward() {
    LegionRequests::AskInTurn(GameMsg::LegionAwardWeekActivenessRankRewardRequest());
}

void LobbyLegionWelfarePanel::OnActivityReward() {
    LegionRequests::AskInTurn(GameMsg::LegionAwardWeekActivenessRewardRequest());
}

void LobbyLegionWelfarePanel::OnLuckyMoney() {
    // Opening the list counts as having seen the new envelopes, so the mark goes out first.
    Mgr().ClearLuckyMoneyRedPoint();
    Core()->UI().Show("LobbyLegionRedListPanel");
}

// ---- Goods for legion gold

void LobbyLegionShopPanel::LobbyLegionShopItemIndex::OnRefresh() {
    const auto goods = Entry(Mgr().store.goods);
    if (!goods) return;
    // A copy, so that a click offers the goods that the player saw in this row even if the shop's
    // list has changed since.
    data_ = *goods;
    soldOut->SetActive(data_.Left() < 1);
    // Goods that can be bought just once have their own wording.
    buyNumberText->SetText(
        LocalText(data_.lifetimeLimit == 1 ? "LegionShopBuyNumberHint1" : "LobbyLegionShopItemBuyNumber",
                  data_.Left()));
    // Goods with no known look show blank texts and no icon, and OnClick makes no offer for them.
    const auto look = LookOf(ShopItemType(data_.itemType), data_.itemId);
    nameText->SetText(look ? look->name : "");
    priceText->SetText(look ? std::to_string(data_.money) : "");
    levelText->SetText(look ? look->Level() : "");
    iconImage->SetActive(look.has_value());
    if (look) iconImage->SetSpriteAsync(look->icon);
}

void LobbyLegionShopPanel::LobbyLegionShopItemIndex::OnClick() {
    const auto look = LookOf(ShopItemType(data_.itemType), data_.itemId);
    if (!look) return;
    using Panel = BuyItemParameter::Panel;
    BuyItemParameter offer;
    offer.Init(*look);
    offer.AddBuyType(BuyType::Legion, data_.money);
    // With one piece left there is no amount to choose, so the box has no input. From two pieces
    // on it has one, with MaxCount as its upper end.
    offer.Style = data_.Left() < 2 ? int(Panel::StyleNoneInput) : int(Panel::StyleNormalAddMax);
    offer.MaxCount = data_.Left();
    // Takes a copy, as the row may show other goods by then.
    offer.BuyAction = [goods = data_](int, int count) { Buy(goods, count); };
    MessageBox::MessageBuyBox(offer);
}

// Called from the box after the row may have moved on, so it uses only its arguments and no state
// of the row. For the same reason it has to stay static.
void LobbyLegionShopPanel::LobbyLegionShopItemIndex::Buy(const LegionStoreData& item, int count) {
    if (count < 1 || item.Left() < 1) return Window::Hint("LobbyLegionItemNoBuyHint");
    GameMsg::LegionbuyLegionItemRequest request;
    request.LegionId = Mgr().myLegionInfoData.LegionId;
    request.RoleId = UserInfoManager::Instance().RoleId;
    request.Type = item.type;
    request.ItemType = item.itemType;
    request.ItemId = item.itemId;
    request.BuyCount = count;
    ShopBusiness::Buy(request, [data = item, count] {
        if (const auto goods = ItemHelper::CreateItemData(ShopItemType(data.itemType), data.itemId, count))
            LobbyPanelManager::ShowGetGoldStoreItem({*goods});
        // Adds the purchase to the shared shop data, so the amount left is right without another
        // query. The goods are found by type, item type and id together, not by position, since
        // the list may have been replaced meanwhile.
        for (LegionStoreData& goods : Mgr().store.goods)
            if (goods.type == data.type && goods.itemType == data.itemType && goods.itemId == data.itemId)
                goods.bought += count;
        // Makes the page draw the goods again with the new amounts.
        Raise(Event::LEGION_CREATE_STORE);
    });
}

// Both shop requests need just the player's id. The refresh is sent from a lambda that captures
// nothing, so this has to stay a static method.
template <class Request> void LobbyLegionShopPanel::Ask() {
    LegionRequests::AskInTurn<&Request::RoleId>(UserInfoManager::Instance().RoleId);
}

void LobbyLegionShopPanel::Query() { Ask<GameMsg::LegionQueryLegionStoreRequest>(); }

void LobbyLegionShopPanel::OnShow() {
    Listen<&This::ShowGoods>(Event::LEGION_CREATE_STORE);
    // Goods from an earlier visit are shown straight away. The query brings them up to date.
    if (!Mgr().store.goods.empty()) ShowGoods();
    QueryPerConnection<&This::Query>();
}

void LobbyLegionShopPanel::ShowGoods() {
    list->Show(Mgr().store.goods);
    // Without goods there is no valid time or refresh count to show, so those texts stay as they
    // are.
    if (Mgr().store.goods.empty()) return;
    ShowTime();
    countText->SetText(LocalText("LobbyLegionShopRefrshNumber", Mgr().store.activeRefreshCount));
}

void LobbyLegionShopPanel::ShowTime() {
    timeText->SetText(LocalText("LobbyLegionShopNextRefreshTimeHint",
                                LobbyTimerFormat::GetCutDownTime(Mgr().store.nextRefreshTime)));
}

// Keeps the countdown moving and asks for new goods when it runs out.
void LobbyLegionShopPanel::OnUpdate() {
    auto& store = Mgr().store;
    if (store.goods.empty()) return;
    const std::int64_t now = Clocks::Lobby().NowSeconds();
    if (store.nextRefreshTime > now) return ShowTime();
    constexpr int retrySeconds = 10;   // if there is no response
    // Moves the time ahead so that the query isn't repeated on each update. If the goods were due
    // at 100 and it is 100, the time becomes 110 and one query goes out; without new data the next
    // follows at 110.
    store.nextRefreshTime = now + retrySeconds;
    Query();
}

void LobbyLegionShopPanel::OnRefresh() {
    if (!GameCtrMgr::Instance().IsModelOpen(CtrModel::Legion)) return Window::Hint("9221");
    if (Mgr().store.goods.empty()) return;
    // The price rises with the refreshes already made: after 2 the next is step 3. From
    // LastPriceStep on it stays the same.
    const int step = std::min(Mgr().store.activeRefreshCount + 1, LastPriceStep);
    const LegionShopRefreshData* const price =
        LegionShopRefreshDataMgr::Instance().GetLegionShopRefreshItemById(step);
    if (!price) return GameLogging::Info("Can't refresh the legion shop: step {0} has no price", step);
    // The refresh is paid for, so the request goes out only if the player agrees.
    Window::Confirm(LocalText("Legion.RefreshShop", price->refreshNumber), {.okCallback = [](bool yes) {
                        if (yes) Ask<GameMsg::LegionRefreshUserStoreRequest>();
                    }});
}

// ---- The other members

void LobbyLegionChatMemberPanel::OnShow() {
    Listen<&This::ShowMembers>(Event::LEGION_MEMBER_STATE_UPDATE);
    Listen<&This::ShowMembers>(Event::LEGION_LIST_MEMBERS_REFRESH_LIST);
    // The list includes the player, so fewer than two entries means that no other member is known
    // yet and the list is asked for.
    if (Mgr().IsInLegion && Mgr().lstLegionMemberListItemData.size() < 2) LegionRequests::QueryMembers();
    ShowMembers();
    // Set after the first ShowMembers, so the list is first built with the flag as it was. OnHide
    // clears it, so the flag holds only while the page is open.
    Mgr().isLockOrder = true;
}

void LobbyLegionChatMemberPanel::OnHide() { Mgr().isLockOrder = false; }

// Draws either the member list or the note for players without a legion. It runs on state changes
// too, which keeps the online count current.
void LobbyLegionChatMemberPanel::ShowMembers() {
    noLegion->SetActive(!Mgr().IsInLegion);
    memberView->SetActive(Mgr().IsInLegion);
    list->Show(Mgr().GetMemberListNotIncludeMine());
    memberText->SetText(LocalText("Legion.TitleOnline", LocalText("Title.Legion"), Mgr().QueryMemOnlineNum,
                                  Mgr().QueryMemTotalNum));
}

void LobbyLegionChatMemberPanel::LobbyChatLegionMemberIndex::OnRefresh() {
    // The list is filled in ShowMembers by GetMemberListNotIncludeMine, but the row reads
    // ShownOthers. Both must have the same order and length for the index to fit.
    const auto& members = Mgr().ShownOthers();
    // Kept for the clicks and the timed update, which check it for null.
    data_ = Entry(members).get();
    if (!data_)
        return GameLogging::Fatal(FatalDefine::ArrayArgumentException,
                                  "There is no member at index {0} of {1}", Index(), members.size());
    nameBar->SetPlayer(data_->PlayerUID, data_->Look());
    if (data_->IsOffline()) nameBar->SetGray(true);
    ShowFace(*userHeadImage, *headFrame, data_->PlayerIconPath, data_->PlayerHeadBoxPath);
    UITools::SetGray(*userHeadImage, data_->IsOffline());
    // A rank without a row in the rank table counts as no rank: the hint takes the icon's place
    // and the name gets the wider space.
    const bool ranked = UserRankNameIconDataMgr::Instance().GetData(data_->DonRank);
    rankSign->SetActive(ranked);
    haveHintText->SetActive(!ranked);
    nameBar->UiRect().SetSize({ranked ? 124.f : 160.f, 30});   // ends before the rank's icon
    if (ranked)
        rankSign->SetSpriteAsync(
            UserRankNameIconDataMgr::Instance().GetRankIconPath(data_->DonRank, data_->LadderStatusFlag));
    makeFriendButton->SetActive(!SummonerMgr::Instance().ContainsFriend(data_->PlayerUID));
    // OnMakeFriend turns the button gray. The row may now show someone else, so the gray is taken
    // off again.
    UITools::SetButtonGray(makeFriendButton.get(), false);
    ShowState();
}

// Split from OnRefresh so that the timer can renew the text without drawing the whole row again.
void LobbyLegionChatMemberPanel::LobbyChatLegionMemberIndex::ShowState() {
    if (data_)
        stateText->SetText(SummonerHelper::GetSummonStateString(data_->OnlineState, *data_->summonerInfo));
}

void LobbyLegionChatMemberPanel::LobbyChatLegionMemberIndex::OnUpdate(float elapse) {
    // Adds up the time between updates until a second has passed: steps of 0.4 renew the text on
    // the third, at 1.2. The rest is dropped, so the interval is at least a second, not exactly
    // one.
    if ((elapsed_ += elapse) < 1) return;
    elapsed_ = 0;
    ShowState();
}

void LobbyLegionChatMemberPanel::LobbyChatLegionMemberIndex::OnHead() {
    if (data_) PlayerRow::ShowNameplate(data_->PlayerUID);
}

void LobbyLegionChatMemberPanel::LobbyChatLegionMemberIndex::OnMakeFriend() {
    if (!data_) return;
    AskToBeFriend(data_->PlayerUID, data_->PlayerName);
    // Gray shows that the request has been made and discourages another. It lasts until the row is
    // next refreshed.
    UITools::SetButtonGray(makeFriendButton.get(), true);
}
}   // namespace GameUI
