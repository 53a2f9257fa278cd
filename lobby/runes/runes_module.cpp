/*
 * Connects the runes to the lobby: it turns the server's messages into lobby events and registers
 * the classes behind the rune screens. The table of receivers says what follows each message. Many
 * are passed on as an event, while the functions above the table take the answers whose code
 * decides what happens or which need a particular event. These functions keep no state; draws from
 * the rune master go on to RuneMasterUIDataMgr.
 */
#include "core/app/universe_classes.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "engine/template.h"
#include "lobby/items/events.h"
#include "lobby/lobby_module.h"
#include "lobby/runes/events.h"
#include "lobby/runes/pages/lobby_rune_panel.h"
#include "lobby/runes/pages/lobby_rune_upgrade_level_panel.h"
#include "lobby/runes/pages/rune_category_panel.h"
#include "lobby/runes/pages/rune_side_panels.h"
#include "lobby/runes/rune_business.h"
#include "lobby/runes/rune_chips.h"
#include "lobby/runes/rune_master.h"
#include "lobby/runes/rune_upgrade.h"
#include "lobby/runeshop/lobby_rune_compose_panel.h"
#include "lobby/runeshop/lobby_rune_master_panel.h"
#include "lobby/runeshop/lobby_rune_shop_panel.h"
#include "lobby/runeshop/rune_recommend.h"
#include "lobby/runeshop/rune_sell.h"
#include "lobby/shop/events.h"
#include "net/message_args.h"
#include "net/receivers.h"
#include "protocol/messages/items.h"
#include "protocol/messages/lotteries.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/runes.h"

using namespace GameUI;
using namespace GameMsg;

namespace {
// Success raises nothing here. A refusal goes out as a result of the shop, with the request's id
// so that listeners can tell it from other purchases.
void OnPageBought(const RuneAddRunePageResponse& answer) {   // the page itself comes as PushRunePageAdd
    if (answer.Code == 0) return;
    ResultCodeArgs result{ELobbyMsgProto::RuneAddRunePage, answer.Code};
    Raise(LobbyEvent::SHOP_BUY_RESULT, result);
}

void OnPageRenamed(RuneChangeRunePageNameResponse& answer) {
    constexpr int nameTakenCode = 1;
    // A taken name has a text of its own, so it is handled before ShowIfRefused deals with the
    // other refusals. In neither case is the event raised, and the page keeps its old name for the
    // listeners.
    if (answer.Code == nameTakenCode) return Window::Hint("Rune.ChangeNameFail");
    if (!ShowIfRefused(answer.Code)) Raise(LobbyEvent::RUNEPAGE_ChangeName, &answer);
}

void OnSold(const ItemSellRuneResponse& answer) {
    // Raised for success and refusal alike, so listeners have to look at the code.
    ResultCodeArgs result{ELobbyMsgProto::ItemSellRune, answer.Code};
    Raise(LobbyEvent::RESULT_CODE, result);
}

void OnBoughtQuickly(const RuneQuicklyBuyRuneResponse& answer) {
    // Like a sale, a quick purchase is reported whatever its code, but under its own event.
    ResultCodeArgs result{ELobbyMsgProto::RuneQuicklyBuyRune, answer.Code};
    Raise(LobbyEvent::SHOP_RUNE_QUICKLY, result);
}

void OnUpgraded(const UpgradeRuneLevelReqsponse& answer) {
    // HintIfRefused both tells the player about a refusal and chooses the event. Neither event
    // carries the answer, so listeners must get the rune's new state elsewhere.
    Raise(HintIfRefused(answer.Code) ? LobbyEvent::LOBBY_UPGRADE_RUNE_LEVELFail
                                     : LobbyEvent::LOBBY_UPGRADE_RUNE_LEVELSUCCESS);
}

void OnDrawn(const StoreRuneLotteryResponse& answer) {
    // Only a successful draw reaches the data of the rune master. A refused one raises two events:
    // the shop's result with the code, then RUNEMASTER_FAIL without it.
    if (answer.Code == 0) return RuneMasterUIDataMgr::Instance().SendCallbackBuyResult(answer);
    ResultCodeArgs result{ELobbyMsgProto::StoreRuneLottery, answer.Code};
    Raise(LobbyEvent::SHOP_BUY_RESULT, result);
    Raise(LobbyEvent::RUNEMASTER_FAIL);
}

void OnNewDay(const PushRuneLotteryReset& push) {
    RuneMasterUIDataMgr::Instance().PushCallBackDayNumReset(push);
}

// Call hands a message to a function above, RaiseMessage passes it on with the event, and Raise
// with a member passes just that member, here the id of the combined rune. The answers to putting
// in a rune and to using a passive skill raise no event; changes to pages and skills have pushes
// of their own, PushRunePageUpdate and PushPassiveSkillChange.
constexpr Receiver receivers[] = {
    Receive<StoreRuneLotteryResponse>().Call<OnDrawn>(),
    Receive<PushRuneLotteryReset>().Call<OnNewDay>(),
    Receive<RuneObserveSingleRunePageResponse>().DropOutdated().Tip().RaiseMessage(
        LobbyEvent::LOBBY_RUNE_SHARE_SET_DATA),
    Receive<RuneQueryHeroSupriorityTopRunePageResponse>().Tip().RaiseMessage(
        LobbyEvent::LOBBY_GREAT_GOD_SHARE_SET_DATA),
    Receive<RuneQueryRunesResponse>().Tip().RaiseMessage(LobbyEvent::RUNE_QueryRunes_Response),
    Receive<RuneQueryRunesPagesResponse>().Tip().RaiseMessage(LobbyEvent::RUNEPAGE_QueryAll),
    Receive<RuneAddRunePageResponse>().Call<OnPageBought>(),
    Receive<RuneChangeRunePageNameResponse>().Call<OnPageRenamed>(),
    Receive<RuneInlayRuneResponse>().Tip(),
    Receive<RuneRemoveAllRunesResponse>().Tip().RaiseMessage(LobbyEvent::RUNE_QueryRemoveAllRune_Response),
    Receive<RuneUsePassiveSkillResponse>().Tip(),
    Receive<ItemSellRuneResponse>().Call<OnSold>(),
    Receive<RuneSynthesizeResponse>().Tip().Raise<&RuneSynthesizeResponse::RuneId>(
        LobbyEvent::RUNE_ComposeSuccess),
    Receive<RuneQuicklyBuyRuneResponse>().Call<OnBoughtQuickly>(),
    Receive<RuneSellResolveRunesResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_GET_RUNE_CHIP),
    Receive<UpgradeRuneLevelReqsponse>().Call<OnUpgraded>(),
    Receive<PushRuneAdd>().RaiseMessage(LobbyEvent::RUNE_Push_AddRune),
    Receive<PushRuneUpdate>().RaiseMessage(LobbyEvent::RUNE_Push_UpdateRune),
    Receive<PushRuneDel>().RaiseMessage(LobbyEvent::RUNE_Push_DelRune),
    Receive<PushRunePageUpdate>().RaiseMessage(LobbyEvent::RUNEPAGE_Update),
    Receive<PushPassiveSkillChange>().RaiseMessage(LobbyEvent::RUNEPAGE_Push_PassiveSkillChange),
    Receive<PushRunePageAdd>().RaiseMessage(LobbyEvent::RUNEPAGE_QueryAddNewPage),
};
}   // namespace

void RegisterRunes() {
    // The table is constant and lives as long as the program, so it stays valid after this
    // function returns.
    Receivers::Add(receivers);
    RegisterComponents<RuneCategoryMono, RuneReplaceItem>();
    PanelClasses::Add<LobbyRunePanel, LobbyRuneInlayPanel, LobbyRuneCategoryPanel, LobbyRunePageInfoPanel,
                      LobbyRuneReplacePanel, LobbyRuneReplaceBagPanel, LobbyRuneSkillBagPanel,
                      LobbyRuneInlayBagPanel, LobbyRuneUpgradeLevelPanel, WindowRuneSkillPanel>();
    // Counterparts of panels above for another player's page, which is held in RuneShareMgr
    // instead of RunePageMgr.
    PanelClasses::Add<LobbyRuneInlaySharePanel, LobbyRuneCategorySharePanel, LobbyRunePageInfoSharePanel,
                      LobbyRuneReplaceSharePanel, LobbyRuneSkillBagSharePanel>();
    PanelClasses::Add<LobbyRuneComposePanel, LobbyRuneSellPanel, LobbyRuneSellInfoPanel, LobbyRuneShopPanel,
                      LobbyRuneAttributeSelectPanel, LobbyRuneMasterPanel, LobbyRuneRecommendTabPanel,
                      LobbyRuneRecommendPanel, MessageRuneRecommBuyPanel, LobbyRuneGreatSharePanel,
                      FunctionGuideRunePanel, FunctionGuideRuneShopPanel>();
    // RuneShareBusiness belongs with RuneShareMgr and RuneGreatShareMgr, whose data it builds from
    // the lobby's answers, so keep them registered together.
    UniverseClasses::Add<RuneGreatShareMgr, RuneMasterUIDataMgr, RuneSellMgr, RuneShareMgr,
                         RuneShopAttributeItemDataMgr, RuneShopMgr, RuneSellBusiness, RuneShareBusiness,
                         RuneBagCategoryMgr, RuneChipMgr, RuneComposeDataMgr, RuneItemDataMgr, RuneMgr,
                         RunePageItemDataMgr, RunePageMgr, RuneSkillDataMgr, RuneUpgradeDataMgr, RuneBusiness,
                         RuneChipBusiness>();
}
