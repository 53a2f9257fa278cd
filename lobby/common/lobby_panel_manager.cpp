/*
 * Opens windows shared by the lobby's screens and turns what the player enters there into requests
 * to the lobby. Several functions only prepare a window and hand it a callback; the request goes
 * out when the window calls back, so the callbacks capture ids and names by value. New names pass
 * local checks first, and a name that fails them isn't sent. A player's name travels as the
 * parameter of a used item, while a pet's name has a request of its own.
 */
#include "lobby/common/lobby_panel_manager.h"
#include "base/regex_tools.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/common/events.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/login/screens/lobby_create_role_panel.h"
#include "lobby/main/lobby_main_part.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/recharge_ui_data.h"
#include "lobby/shop/shop_business.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/item_use.h"
#include "protocol/messages/pets.h"
#include "protocol/messages/store.h"

using namespace GameUI;
using namespace GameMsg;

namespace {
// The text receives the limit twice, in ideographs and in half-width units: 6 and 12 for a
// player's name, 4 and 8 for a pet's.
void HintTooLong(int ideographs) {
    Window::Hint(LocalText("Login.RoleNameToLong", ideographs, ideographs * 2));
}

void AskForName(const Answer<const std::string&>& answer) {
    Window::Prompt({.placeHold = "",
                    .tip = "Message.ChangeUserName",
                    .title = "Message.ChangeUserNameTitle",
                    .callback = answer});
}

// Each check returns at the first failure, so the player sees one hint at a time and keeps the
// item. The item is used only after all of them have passed.
void OnUserName(int propId, const std::string& name) {
    constexpr int maxIdeographs = 6;
    if (!RegexTools::CheckStrLen(name, maxIdeographs * 2)) return HintTooLong(maxIdeographs);
    if (name.find(' ') != name.npos) return Window::Hint("Hint.NoInput");
    if (name == UserInfoManager::Instance().Name.Value()) return Window::Hint("User.NewNameEqualsOldName");
    if (name.empty()) return Window::Hint("User.NameNotLegal");
    // An empty list means that there is nothing to object to; otherwise the hint names the parts.
    if (const auto wrongParts = LobbyCreateRolePanel::WrongParts(name); !wrongParts.empty())
        return LobbyPanelManager::ShowAlertMsg(wrongParts);
    // The name goes along with the item, so using it and renaming are a single request.
    LobbyPanelManager::UseItem(propId, 1, name);
}

// No item is involved here, and the second check also gets the current name. If it returns false,
// nothing is sent.
void OnPetName(int petId, const std::string& currentName, const std::string& name) {
    constexpr int maxIdeographs = 4;
    if (!RegexTools::CheckCharLen(name, maxIdeographs * 2)) return HintTooLong(maxIdeographs);
    if (UIToolsOld::IsConformInput(name, maxIdeographs * 2, currentName))
        LobbyPanelManager::ChangePetNameMsg(petId, name);
}
}   // namespace

UIUniverse* LobbyPanelManager::AddPropStatusPanel(UIPanelBusinessBase& host, const std::string& hostName,
                                                  const std::string& strip, std::string_view anchor,
                                                  bool isHorizontal, float padding) {
    UIUniverse* const shown = host.ShowSub(strip, anchor);
    // The event follows ShowSub(), so that a strip created by it can already be listening. It is
    // raised even if the result is null.
    PropStatusPosArgs place{hostName, isHorizontal, padding};
    Raise(LobbyEvent::PROP_STATUS_REFRESH_POS, place);
    return shown;
}

void LobbyPanelManager::OpenExchangeItem(const MessageExchangeItemCallBackParam& item, int itemId) {
    // A copy, because the title and the callback are filled in here and replace whatever the
    // caller had put there.
    MessageExchangeItemCallBackParam parameter = item;
    parameter.titleName = LocalText("Exchange");
    parameter.exchangeCallBack = [itemId](int count) {
        AskLobbyInTurn<&LimitedExchangeItemRequest::ItemId, &LimitedExchangeItemRequest::Num>(itemId, count);
    };
    UIHelper::ShowPanel("MessageExchangeItemPanel", {offeredExchange = parameter});
}

void LobbyPanelManager::BuyShopVIPItem(const ShopItem& item, int propId, int limitCount) {
    enum Style { Limited = 1, Unlimited = 111 };
    // A limit below 1 means that there is none: 0 gives Unlimited, while 1 or 5 gives Limited.
    const int style = limitCount < 1 ? Unlimited : Limited;
    // Runs once the player confirms, so it holds its own copy of the item. The purchase is
    // recorded in RechargeUIDataMgr before the request is sent, and is in place when the response
    // arrives.
    const auto buy = [item](int, int count) {
        RechargeUIDataMgr& shop = RechargeUIDataMgr::Instance();
        for (GetItemData& entry : shop.RecordVIPItemBuy) entry.number = count;
        shop.VIPItemBuy = {item, count};
        BuyVIPItemStoreVIP(item.id, count, int(BuyServerType::Diamond));
    };
    // For an unknown propId no window opens, so the callback never runs and nothing is bought.
    if (const auto* const row = PropItemDataMgr::Instance().GetPropItemById(propId))
        MessageBox::MessageBuyBox(*row, &item, {.buyTypeFlg = BuyType::Diamond, .panelStyle = style}, buy);
}

// Fields and arguments are paired by position: ItemId gets vipItemId, Num gets count, BuyType gets
// buyType. Change both lists together.
void LobbyPanelManager::BuyVIPItemStoreVIP(int vipItemId, int count, int buyType) {
    AskLobbyInTurn<&StoreBuyVipStoreItemRequest::ItemId, &StoreBuyVipStoreItemRequest::Num,
                   &StoreBuyVipStoreItemRequest::BuyType>(vipItemId, count, buyType);
}

void LobbyPanelManager::UseItem(int itemId, int count, const MaybeText& newName) {
    AskLobbyInTurn<&ItemUseRequest::ItemId, &ItemUseRequest::Num, &ItemUseRequest::Param>(itemId, count,
                                                                                          newName);
}

void LobbyPanelManager::ShowGetItemHint(const std::vector<GetItemData>& items) {
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"), .itemData = items});
}

void LobbyPanelManager::ShowGetGoldStoreItem(const std::vector<GetItemData>& items) {
    WwiseHelper::PostUISoundEvent("ui_gold_buybtn");
    ShowGetItemHint(items);
}

void LobbyPanelManager::ChangeUserNameByPropId(int propId) {
    AskForName([propId](const std::string& name) { OnUserName(propId, name); });
}

// The name is copied into the callback, since the caller's string may be gone by the time the
// player answers.
void LobbyPanelManager::ChangePetName(int petId, const std::string& currentName) {
    AskForName([petId, currentName](const std::string& name) { OnPetName(petId, currentName, name); });
}

// Sends the name as it is; the checks are in OnPetName(), so other callers have to do their own.
void LobbyPanelManager::ChangePetNameMsg(int petId, const std::string& name) {
    AskLobbyInTurn<&PetChangeNameRequest::PetId, &PetChangeNameRequest::PetName>(petId, name);
}

// An empty list shows nothing, so a result of WrongParts() can be passed without testing it.
void LobbyPanelManager::ShowAlertMsg(const std::vector<std::string>& wrongParts) {
    if (!wrongParts.empty())
        Window::Hint(LocalText("RoleNameFormatNotCorrect", LobbyCreateRolePanel::WordsOf(wrongParts)));
}

void LobbyPanelManager::SendBroadcast() { UIHelper::ShowPanel("LobbyUseBroadPanel"); }
