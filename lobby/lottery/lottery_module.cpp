/*
 * Wires the lottery features into the program. A table ties each server message either to an
 * interface event, which panels and business classes listen for, or to one of the small functions
 * here, which pass the answer on directly. RegisterLottery hands over that table together with the
 * components, panels and manager classes that take part.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/lobby_module.h"
#include "lobby/lottery/events.h"
#include "lobby/lottery/lobby_lucky_dial_panel.h"
#include "lobby/lottery/lobby_shop_panel_gold_store.h"
#include "lobby/lottery/lobby_shop_panel_new_goods.h"
#include "lobby/lottery/new_goods.h"
#include "net/receivers.h"

using namespace GameUI;
using namespace GameMsg;
namespace Event = LobbyEvent;

namespace {
// The answer names a single item, so the window gets a list of one, entered as a Prop whatever the
// item is.
void OnForged(const StoreBuyRefineItemResponse& answer) {
    LobbyPanelManager::ShowGetGoldStoreItem(
        {{GetItemDataGoodsType::Prop, answer.Item.Itemid, answer.Item.Num, {}, {}}});
}

void OnWheel(const StoreQueryLotteryListResponse& answer) {
    NewMallRotaryDataManager::Instance().SetNewMallRotary(answer);
}

// Opens no window, unlike OnForged: the answer goes to the manager, and the panel still has a
// wheel to turn before the prizes are shown.
void OnWheelTurned(const StoreNewLotteryResponse& answer) {
    NewMallRotaryDataManager::Instance().NewStoreLottery(answer);
}

// An event carries the answer itself, so its listener must take the type named in Receive, as
// LobbyLuckyDialBusiness::OnInfo does for the wheel's info.
constexpr Receiver receivers[] = {
    Receive<StoreRefiningGoldResponse>().RaiseMessage(Event::SHOP_GOLD_STORE_USER_ALCHEMY_DATA),
    Receive<StoreQueryRefineRewardInfoResponse>().Tip().RaiseMessage(Event::SHOP_GOLD_STORE_CREATE),
    Receive<StoreQueryRefineStoreInfoResponse>().Tip().RaiseMessage(
        Event::SHOP_GOLD_STORE_CREATE_STONEFORGING),
    Receive<StoreBuyRefineItemResponse>().Tip().Call<OnForged>(),
    Receive<StoreGetRewardRoleInfoResponse>().Tip().RaiseMessage(
        Event::SHOP_GOLD_STORE_CREATE_LAST_PLAYER_DATA),
    Receive<StoreGoldGetJackPotRecordResponse>().DropOutdated().Tip().RaiseMessage(
        Event::SHOP_GOLD_STORE_GET_JACK_POT_RECORD),
    Receive<StoreQueryLotteryListResponse>().Tip().Call<OnWheel>(),
    Receive<StoreNewLotteryResponse>().Call<OnWheelTurned>(),
    Receive<QueryNewBirdLuckyWheelInfoResponse>().Tip().RaiseMessage(Event::LOBBY_LUCKYWHEEL_INFO),
    Receive<QueryStartTurnNewBirdLuckyWheelResponse>().Tip().RaiseMessage(Event::LOBBY_LUCKYWHEEL_START_TURN),
};
}   // namespace

void RegisterLottery() {
    Receivers::Add(receivers);
    RegisterComponents<RotaryController, SpinwheelParam, LobbyNewGuy>();
    PanelClasses::Add<LobbyShopPanelGoldStore, LobbyShopPanelNewGoods, LobbyLuckyDialPanel>();
    // LobbyLuckyDialBusiness listens for the events that the last two receivers raise, so the two
    // registrations belong together.
    UniverseClasses::Add<GoldStoreManager, NewMallRotaryDataManager, LobbyLuckyDialDataMgr, GoldStoreBusines,
                         LobbyLuckyDialBusiness>();
}
