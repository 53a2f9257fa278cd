/*
 * Lists the bag's items and the runes to spare for the chosen tab, describes the selected row and
 * offers to use or sell it. Tab changes, bag events and rune changes lead to RefreshGrid, which
 * rebuilds bagViewData_, refills the list and settles the selection. List rows and description
 * both read from that vector. The selection is kept as a key, not an index, so that it survives a
 * rebuild. Using and selling don't touch the rows; those change at the next refresh.
 */
#include "lobby/items/lobby_bag_panel.h"
#include "base/fatal_define.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/items/events.h"
#include "lobby/items/message_use_item_panel.h"
#include "lobby/runes/rune_helper.h"
#include "lobby/runeshop/events.h"
#include "net/ask_lobby.h"
#include "net/message_args.h"
#include "protocol/messages/items.h"

using namespace GameUI;
namespace ELobbyMsgProto = GameMsg::ELobbyMsgProto;
using Row = LobbyBagItemViewData;

namespace {
void ShowIcon(UIImage& image, const BaseItemData& item) {
    image.SetSpriteAsync(item.iconPath, true, {});
    image.UiRect().SetScale({item.icoScale, item.icoScale, item.icoScale});
}

PropTypeID KindOf(const Row& row) {
    // The cast is valid only because a PROP row keeps a PropItemData in Data. A rune has other
    // data there, so it gets None and neither trial mark.
    return row.ItemType == Row::PROP ? static_cast<const PropItemData*>(row.Data)->typeId : PropTypeID::None;
}

bool IsHeroTrial(PropTypeID kind) { return kind == PropTypeID::HeroEpCard || kind == PropTypeID::PetEpCard; }

bool IsSkinTrial(PropTypeID kind) {
    return kind == PropTypeID::SkinEpCard || kind == PropTypeID::EyeSkinEpCard ||
           kind == PropTypeID::VoicePackageExCard;
}
}   // namespace

void LobbyBagPanel::LobbyBagUIListItemBusiness::OnRefresh() {
    heroTrialImage->SetActive(false);
    skinTrialImage->SetActive(false);
    const auto row = Entry(panel.bagViewData_);
    if (!row) return GameLogging::Error("There is no item at index {0} in the bag", Index());
    ShowIcon(*iconImage, *row->Data);
    heroTrialImage->SetActive(IsHeroTrial(KindOf(*row)));
    skinTrialImage->SetActive(IsSkinTrial(KindOf(*row)));
    countText->SetText(std::to_string(row->Count));
    levelText->SetText(row->Level >= 1 ? std::to_string(row->Level) : "");
}

void LobbyBagPanel::LobbyBagUIListItemBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    if (selected) panel.Choose(Index());
}

void LobbyBagPanel::OnInit(UIPanel& panel) {
    UINavigation::AddTo(panel, "Title.Bag");
    descPanel->SetActive(false);
    emptyPanel->SetActive(false);
}

void LobbyBagPanel::OnShow() {
    TellLobby(GameMsg::ItemSortAllRequest());
    Listen<&LobbyBagPanel::RefreshGrid>(LobbyEvent::ITEM_SORTALL);
    Listen<&LobbyBagPanel::RefreshGrid>(LobbyEvent::VIEW_RUNE_Change);
    Listen<&LobbyBagPanel::OnResultCode>(LobbyEvent::RESULT_CODE);
    LobbyBag& bag = PropManager::Instance().PlayerLobbyBag();
    for (auto* const change : {&bag.onAdd, &bag.onUpdate, &bag.onDelete})
        change->Add(whileShown.bind<&LobbyBagPanel::RefreshGrid>(this));
    radioGroup->AddSelectedListener(whileShown.bind<&LobbyBagPanel::OnTab>(this));
}

void LobbyBagPanel::OnTab(UIRadio& radio) {
    // The exchange stores the new key and returns the old one, so the selection is dropped only if
    // the tab really changed. The index goes back to 0 with it, or the new tab would open near the
    // old tab's row.
    if (std::exchange(currToggleName_, radio.Key) != radio.Key) {
        selected_.reset();
        lastSelectedIdx_ = 0;
        bagList->UnSelect();
    }
    RefreshGrid();
}

// Rebuilds the rows for the current tab; an unknown key leaves them empty. Pointers from
// Selected() point into this vector, so none may be kept across a call.
void LobbyBagPanel::FillRows() {
    bagViewData_.clear();
    const auto& sets = PropItemDataMgr::Instance().PropTypeSet();
    const auto set = sets.find(currToggleName_);
    if (set == sets.end()) return;
    const auto shown = [&](PropTypeID kind) {
        return std::ranges::find(set->second, kind) != set->second.end();
    };
    for (const auto& slot : PropManager::Instance().PlayerLobbyBag().ListSlots()) {
        const PropItemData* const item = slot->PropItem->StaticData();
        if (!item)
            GameLogging::Fatal(FatalDefine::LobbyBagPanelNullException,
                               "Item {0} is missing from the item table; not shown in the bag", slot->Item);
        else if (shown(item->typeId))
            bagViewData_.push_back(Row::Of(*slot, *item));
    }
    if (shown(PropTypeID::RuneRelative)) {
        constexpr int firstRuneSkipId = 1300;
        // Only runes beyond the number that can be inlaid are listed: with 5 in the stack and a
        // maximum of 3, Count is 2; with 3 or fewer in the stack the rune is left out.
        for (const auto& [id, rune] : RuneMgr::Instance().DicRune)
            if (const int spareCount = rune->StackNum - RuneHelper::GetRuneMaxInlayNum(*rune);
                rune->Data && spareCount > 0)
                bagViewData_.push_back({.ItemType = Row::RUNE,
                                        .ItemId = id,
                                        .Data = rune->Data,
                                        .Count = spareCount,
                                        .Level = rune->Data->level,
                                        .UseType = firstRuneSkipId + int(rune->Data->runeType),
                                        .runeType = int(rune->Data->runeType)});
    }
    // Level is negated to put higher levels first within the same item and rune type: level 5
    // gives -5, which sorts before -3. The id settles equal levels, and the stable sort keeps
    // equal rows in the order they were added.
    std::ranges::stable_sort(bagViewData_, {}, [](const Row& row) {
        return std::tuple(row.ItemType, row.runeType, -row.Level, row.Data->id);
    });
}

void LobbyBagPanel::RefreshGrid() {
    if (currToggleName_.empty()) return;
    FillRows();
    bagList->Show(bagViewData_);
    emptyPanel->SetActive(bagViewData_.empty());
    const int index = IndexToSelect();
    Choose(index);   // needed if the row isn't in view
    bagList->SelectAtIndex(index);
}

// While selected_ is unset no key equals it, so the search runs to the end and gives null, just as
// for a row that has left the list.
LobbyBagItemViewData* LobbyBagPanel::Selected() {
    const auto row = std::ranges::find(bagViewData_, selected_, &Row::Key);
    return row == bagViewData_.end() ? nullptr : &*row;
}

// The selected row's, or if it is gone, that of the one before it.
int LobbyBagPanel::IndexToSelect() {
    if (const Row* const row = Selected()) return int(row - bagViewData_.data());
    // If row 3 was selected and has gone, this gives 2, or 1 if only two rows remain. The inner
    // max keeps the upper bound at 0 for an empty list, as clamp needs its bounds in order.
    return std::clamp(lastSelectedIdx_ - 1, 0, std::max(0, int(bagViewData_.size()) - 1));
}

void LobbyBagPanel::Choose(int index) {
    if (index >= 0 && index < int(bagViewData_.size())) {
        selected_ = bagViewData_[index].Key();
        lastSelectedIdx_ = index;
    }
    ShowDescription();
}

void LobbyBagPanel::ShowDescription() {
    const Row* const row = Selected();
    descPanel->SetActive(row);
    if (!row) return;
    const BaseItemData& item = *row->Data;
    descNumText->SetText(std::to_string(row->Count));
    descLevelText->SetText(std::to_string(row->Level));
    descLevelText->SetActive(row->Level > 0);
    descNameText->SetText(item.Name());
    descText->SetText(item.Description());
    descText->SetAlignment(row->ItemType == Row::PROP ? TextAnchor::UpperLeft : TextAnchor::UpperCenter);
    descPriceText->SetText(std::to_string(item.price));
    descPriceBar->SetActive(item.price > 0);
    ShowIcon(*descIconImage, item);
    goldCoin->SetActive(row->sailMoneyType == SailMoneyType::GoldCoint);
    diamond->SetActive(row->sailMoneyType == SailMoneyType::Dimond);
    pebble->SetActive(row->sailMoneyType == SailMoneyType::Pepple);
    UITools::SetButtonGray(sellButton.get(), item.price < 1);
    UITools::SetButtonGray(useButton.get(), row->UseType == PropItemData::Useless);
}

void LobbyBagPanel::OnUse() {
    Row* const row = Selected();
    if (!row) return;
    // The amount dialog opens only if more than one can be used at once: Count 5 with maxUseNum 1
    // gives 1, so the item goes on to the steps below.
    if (row->UseType == PropItemData::UseInBag && std::min(row->Count, row->Data->maxUseNum) > 1)
        return UIHelper::ShowPanel("MessageUseItemPanel",
                                   {itemToUse = MessageUseItemParameter::CreateUse(*row)});
    if (row->UseType == PropItemData::Expired) {
        // Using an expired item sells the whole stack. The flag is set before the request so that
        // OnResultCode can pick the matching hint.
        useExpire_ = true;
        return SellItem(row->ItemId, row->Count);
    }
    Row copy = *row;   // the bag may change meanwhile
    Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND, copy);
}

void LobbyBagPanel::OnSell() {
    if (const Row* const row = Selected())
        UIHelper::ShowPanel("MessageUseItemPanel", {itemToUse = MessageUseItemParameter::CreateSell(*row)});
}

void LobbyBagPanel::SellItem(int itemId, int itemCount) {
    AskLobbyInTurn<&GameMsg::ItemSellRequest::ItemId, &GameMsg::ItemSellRequest::SellNum>(itemId, itemCount);
}

void LobbyBagPanel::OnResultCode(const ResultCodeArgs& result) {
    if (result.protoId != ELobbyMsgProto::ItemSell && result.protoId != ELobbyMsgProto::ItemSellRune) return;
    // The flag is taken back before the refusal check; otherwise a refused sale would leave it
    // set, and the next normal sale would be reported as expired.
    const bool expired = std::exchange(useExpire_, false);
    if (ShowIfRefused(result.resultCode)) return ShowDescription();
    Window::Hint(LocalText(expired ? "Shop.SellExpire" : "Shop.SellSuccess"));
}
