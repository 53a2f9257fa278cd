/*
 * Connects items and pets to the rest of the client. Server messages go through a table of
 * receivers; many just become lobby events, while four handlers do more around the event, such as
 * removing a deleted item from two stores first. RegisterItems hands over this table, the panels
 * and the manager classes, and fills a port through which the remaining time of a status can be
 * asked for by its type.
 */
#include "base/numbers.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/battle_item_data.h"
#include "lobby/items/events.h"
#include "lobby/items/item_ids.h"
#include "lobby/items/lobby_bag_panel.h"
#include "lobby/items/lobby_pet_panel.h"
#include "lobby/items/message_use_item_panel.h"
#include "lobby/items/optional_reward.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/items/pets.h"
#include "lobby/items/prop_business.h"
#include "lobby/items/prop_status.h"
#include "lobby/items/prop_status_panels.h"
#include "lobby/lobby_module.h"
#include "net/ask_lobby.h"
#include "net/message_args.h"
#include "net/receivers.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/items.h"
#include "protocol/messages/pets.h"

using namespace GameUI;
using namespace GameMsg;

namespace {
// Passes the code on whatever it is, success or refusal, together with the message it belongs to,
// so listeners have to look at both.
void OnItemSold(const ItemSellResponse& answer) {
    ResultCodeArgs result{ELobbyMsgProto::ItemSell, answer.Code};
    Raise(LobbyEvent::RESULT_CODE, result);
}

// A taken name is the one refusal with a second chance: after the alert, the player is asked for a
// name again for the same item, whose id comes from the request that was answered. Without such a
// request, the code takes the ordinary way through ShowIfRefused, and the event is raised only if
// that returns false.
void OnItemUsed(ItemUseResponse& answer) {
    if (const auto request = AnsweredRequest<ItemUseRequest>();
        request && answer.Code == AnswerCode::NameTaken)
        return Window::Alert(std::to_string(answer.Code), {.okCallback = [id = request->ItemId](bool) {
                                 LobbyPanelManager::ChangeUserNameByPropId(id);   // to try again
                             }});
    if (!ShowIfRefused(answer.Code)) Raise(LobbyEvent::LOBBY_ITEM_USE, &answer);
}

// Both stores forget the item before the event is raised, so listeners that read the bag no longer
// find it.
void OnItemDel(PushItemDel& push) {
    LobbyItemMgr::Instance().DeleteItem(push.Id);
    PropManager::Instance().PlayerLobbyBag().DeleteProp(push.Id);
    Raise(LobbyEvent::LOBBY_PUSH_ITEM_DEL, &push);
}

void OnPetRenamed(PetChangeNameResponse& answer) {
    Raise(LobbyEvent::LOBBY_PET_CHANGE_NAME, &answer);   // the new name arrives as PushPetUpdate
    Window::Hint("Pet.ChangeNameSuccess");
}

constexpr Receiver receivers[] = {
    Receive<ItemQueryResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_ITEM_QUERY),
    Receive<ItemSellResponse>().Call<OnItemSold>(),
    Receive<ItemSortAllResponse>().RaiseMessage(LobbyEvent::LOBBY_ITEM_SORT_ALL),
    Receive<ItemSortResponse>().RaiseMessage(LobbyEvent::LOBBY_ITEM_SORT),
    Receive<ItemGetPayRewardResponse>().Tip().RaiseMessage(LobbyEvent::SHOW_FIRST_RECHARGE_RESULT),
    Receive<PushItemAdd>().RaiseMessage(LobbyEvent::LOBBY_PUSH_ITEM_ADD),
    Receive<PushItemDel>().Call<OnItemDel>(),
    Receive<PushItemUpdate>().RaiseMessage(LobbyEvent::LOBBY_PUSH_ITEM_UPDATE),

    Receive<ItemUseResponse>().Call<OnItemUsed>(),
    Receive<ItemUseMultiGiftResponse>().Tip().RaiseMessage(LobbyEvent::SHOW_GETITEMHINT),
    Receive<ItemUseGroupItemResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_USEITEM_AFTERSHOWGET_Multi),

    Receive<PetQueryResponse>().RaiseMessage(LobbyEvent::LOBBY_PET_QUERY),
    Receive<PetUpgradeResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_PET_UPGRADE),
    Receive<PetChangeNameResponse>().Tip().Call<OnPetRenamed>(),
    Receive<PushPetAdd>().RaiseMessage(LobbyEvent::LOBBY_PUSH_PET_ADD),
    Receive<PushPetUpdate>().RaiseMessage(LobbyEvent::LOBBY_PUSH_PET_UPDATE),
};
}   // namespace

void RegisterItems() {
    Receivers::Add(receivers);
    PanelClasses::Add<LobbyPetPanel, MessageRewardPetPanel, LobbyBagPanel, MessageUseItemPanel,
                      LobbyPropStatusPanel, LobbyPropStatusInMainPanel>();
    UniverseClasses::Add<BattleItemDataMgr, CommunityItemDataMgr, ItemIDDataMgr, LobbyItemMgr, PetItemDataMgr,
                         PetManager, PropItemDataMgr, PropManager, PropOptionalRewardMgr, PropStatusItemMgr,
                         PropStatusManager, PropBusiness, PropStatusBusines>();
    // The time is saturated because the port has only an int for it: a value beyond that range
    // ends at the limit instead of wrapping round. An empty result means that there is no such
    // status, which is not the same as one with 0 left.
    Ports::PropStatusManager::SurplusTimes = [](int type) -> std::optional<int> {
        const auto status = PropStatusManager::Instance().GetPropStatusByType(type);
        return status ? std::optional(Saturate<int>(status->SurplusTimes())) : std::nullopt;
    };
}
