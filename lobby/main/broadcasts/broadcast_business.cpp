/*
 * Receives broadcasts from the server and decides where they go, and handles writing and buying
 * them. OnBroadcast turns the messages into Content objects; depending on the player's state and
 * setting, AddData queues them in BroadcastMgr and opens the panel, or puts them straight into the
 * history. For the player's own broadcasts, the button leads to the editor if an item is in the
 * bag, and otherwise to the shop offer.
 */
#include "lobby/main/broadcasts/broadcast_business.h"
#include "base/game_time.h"
#include "base/player_text.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "engine/text/told_text.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/prop_manager.h"
#include "lobby/main/events.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_business.h"
#include "lobby/windows/events.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/broadcasts.h"
#include "protocol/messages/players.h"
#include "protocol/messages/server_config.h"
using namespace GameUI;

namespace {
// The values go straight into broadType and spriteIconBgType, so the order is fixed: Yellow must
// stay 0 and Blue 1.
enum { Yellow, Blue };

// A missing text becomes an empty one. The three runs suit World and Group; OnBroadcast replaces
// the count for the server's own texts.
Ref<Content> FromSystem(BroadcastType type, int color, const MaybeText& text) {
    const Ref<Content> broadcast = make<Content>();
    broadcast->content = text.value_or("");
    broadcast->count = 3;
    broadcast->type = type;
    broadcast->broadType = broadcast->spriteIconBgType = color;
    broadcast->isShowArrows = false;
    return broadcast;
}

Ref<Content> FromPlayer(const GameMsg::PushBroadcastItemChannel::_Msg& message) {
    const Ref<Content> broadcast = make<Content>();
    const DateTime now = LobbyTimerFormat::StampToDateTime(Clocks::Lobby().NowSeconds());
    broadcast->SetLook(PlayerLook::Of(message));
    broadcast->content = WithoutTextMarks(*message.Content);
    broadcast->time = now.ToString("H:mm");
    broadcast->playRoleId = *message.RoleId;
    broadcast->type = BroadcastType::Prop;
    broadcast->isMeSendBroad = broadcast->playRoleId == UserInfoManager::Instance().UID.Value();
    broadcast->count = 1;
    broadcast->playLevel = message.Level;
    return broadcast;
}

// Whether the player is banning and picking heroes, in a battle, or looking at its result.
bool IsControl() {
    using enum UIEnum::UserState;
    const auto state = UserInfoManager::Instance().UserState.Value();
    return state == Lobby_BP || state == BattleResult || state == BattleLoading || state == Battle ||
           state == BattleEnd;
}
}   // namespace

void BroadcastBusiness::OnStart() {
    using Business = BroadcastBusiness;
    Listen<&Business::OnBroadcast>(LobbyEvent::LOBBY_GET_BROADCAST_DATA);
    Listen<&Business::OnOpenPanel>(LobbyEvent::LOBBY_OPEN_BROADCAST_PANEL);
    Listen<&Business::OnRefreshBroadData>(LobbyEvent::LOBBY_REFRESH_WORLDCHANNEL_DATA);
    Listen<&Business::OnRefreshBroad>(LobbyEvent::LOBBY_REFRESH_BROADCAST_NUMBER);
    Listen<&Business::OnBroadBtnClick>(LobbyEvent::LOBBY_BroadBtnClick);
    Listen<&Business::OnShowBroadcastEditPanel>(LobbyEvent::LOBBY_SHOW_BROADCASTEDITPANEL);
}

// One event carries four kinds of message, so the type of the argument decides; an argument of
// another type is ignored.
void BroadcastBusiness::OnBroadcast(const EventArg& message) {
    if (const auto* const world = message.As<GameMsg::PushBroadcastWroldChannel>())
        return AddData(FromSystem(BroadcastType::World, Blue, world->Content), {});
    if (const auto* const group = message.As<GameMsg::PushBroadcastGroupChannel>())
        return AddData(FromSystem(BroadcastType::Group, Yellow, group->Content), {});
    if (const auto* const players = message.As<GameMsg::PushBroadcastItemChannel>()) {
        // The batch is collected first, because AddData needs its last broadcast separately, for
        // the history; an empty batch has none and is dropped.
        std::vector<Ref<Content>> playerBroadcasts;
        for (const auto& one : players->Msg) playerBroadcasts.push_back(FromPlayer(one));
        if (!playerBroadcasts.empty()) AddData(playerBroadcasts.back(), playerBroadcasts);
        return;
    }
    const auto* const config = message.As<GameMsg::QueryServerConfigResponse>();
    if (!config) return;
    BroadcastMgr& broadcasts = BroadcastMgr::Instance();
    // One Content stands for all of these texts: they are collected in lsNormalBroadDes, while
    // content is left with the last one. With three texts, three strings are added and the object
    // runs once; with none, its count is 0.
    const Ref<Content> texts = FromSystem(BroadcastType::Normal, Yellow, {});
    texts->count = config->Broadcast.empty() ? 0 : 1;
    for (const MaybeText& text : config->Broadcast)
        broadcasts.lsNormalBroadDes.push_back(texts->content = ToldText(*text));
    broadcasts.SetNormalTypeData(texts);
    Raise(LobbyEvent::LOBBY_REFRESH_NORMAL_BROADCAST);
    AddData(texts, {});
}

// Normal texts are queued whatever the player is doing. For the others, last is what reaches the
// history when they can't be shown.
void BroadcastBusiness::AddData(const Ref<Content>& last, const std::vector<Ref<Content>>& playerBroadcasts) {
    BroadcastMgr& broadcasts = BroadcastMgr::Instance();
    const bool isNormal = last->type == BroadcastType::Normal;
    if (!isNormal && IsControl()) {
        // What is waiting arrived earlier, so it enters the history ahead of the new one.
        broadcasts.GetLobbyBroadCastItems();
        return BroadcastWorldChannelMgr::Instance().AddWorldChannelBroad(last);
    }
    if (!isNormal && broadcasts.IsSwitch()) {
        // Example for player 7 with broadcasts switched off: of a batch from 7 and 8, the one from
        // 8 goes into the history as the last, and the one from 7 is queued because it is their
        // own.
        BroadcastWorldChannelMgr::Instance().AddWorldChannelBroad(last);
        for (const Ref<Content>& broadcast : playerBroadcasts)
            if (broadcast->isMeSendBroad) broadcasts.AddBroadMsg(broadcast);
    } else if (playerBroadcasts.empty()) {
        broadcasts.AddBroadMsg(last);
    } else {
        for (const Ref<Content>& broadcast : playerBroadcasts) broadcasts.AddBroadMsg(broadcast);
    }
    ShowPanel();
}

void BroadcastBusiness::ShowPanel() {
    UIHelper::ShowPanel("MessageBroadPanel");
    Raise(LobbyEvent::LOBBY_REFRESH_BROADCAST_VIEW);
}

void BroadcastBusiness::RefreshBroad() {
    LobbyChatModel().broadNumber.SetValue(BroadcastWorldChannelMgr::IsHaveBroadCastItem());
}

void BroadcastBusiness::OnRefreshBroadData() { Raise(LobbyEvent::LOBBY_REFRESH_WORLD_BROADCAST_PLAYER_INFO); }

void BroadcastBusiness::OnBroadBtnClick() {
    const BroadcastMgr& broadcasts = BroadcastMgr::Instance();
    // The ban comes first, so a banned player isn't offered an item.
    if (broadcasts.IsBanned()) return Window::Hint(broadcasts.BannedHint());
    if (BroadcastWorldChannelMgr::IsHaveBroadCastItem() > 0)
        OnShowBroadcastEditPanel();
    else
        OfferItem();
}

void BroadcastBusiness::OfferItem() {
    const ShopItem* const item =
        ShopItemManager::Instance().GetTypeShopItemById(GoodsType::HotSell, PropManager::BroadcastItemId);
    if (!item) return;
    // The shop item is copied, so the later callback doesn't depend on the pointer staying valid.
    const auto buy = [item = *item](int buyType, int count) {
        if (buyType == BuyType::Coin || buyType == BuyType::Diamond) BuyOtherProp(buyType, count, item);
    };
    if (const auto* const row = PropItemDataMgr::Instance().GetPropItemById(PropManager::BroadcastItemId))
        MessageBox::MessageBuyBox(*row, item, {.buyTypeFlg = BuyType::Coin | BuyType::Diamond}, buy);
}

void BroadcastBusiness::OnShowBroadcastEditPanel() { LobbyPanelManager::SendBroadcast(); }

void BroadcastBusiness::BuyOtherProp(int buyType, int count, const ShopItem& item) {
    // The action copies item, count and buyType, so it can run after this call has ended.
    Purchase purchase{.id = item.id,
                      .num = count,
                      .buyType = ToServer(buyType),
                      .storeType = item.goodsType,
                      .action = [=] {
                          LobbyPanelManager::ShowGetItemHint({{GetItemDataGoodsType::Prop, item.id, count}});
                          // OnRefreshBroad answers this by reading the item count again.
                          Raise(LobbyEvent::LOBBY_REFRESH_BROADCAST_NUMBER);
                          AnySDK::Instance().OnShopItemBuy(item, count, buyType);
                      }};
    Raise(LobbyEvent::SHOP_BUY_NORMAL_STORE_ITEM, purchase);
}

void BroadcastBusiness::SendText(const std::string& text) {
    GameMsg::UserBroadcastRequest request;
    // The check may leave nothing of the text, and then no request goes out.
    request.Content = ChatTools::CheckChatString(text);
    if (!request.Content->empty()) AskLobbyInTurn(request);
}
