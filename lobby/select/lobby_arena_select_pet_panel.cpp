/*
 * Fills the pet list from the delegate and keeps the buttons and texts beside it in step with the
 * selected row. Events drive it: a new pet list or an added pet shows the list again, and a row
 * that gets selected calls RefreshSelectState. The choice isn't stored here; Selected() works it
 * out each time from the list's index and delegate_->lstPet(). Choosing a pet, or buying one, ends
 * in the delegate's SelectedPet and closes the view.
 */
#include "lobby/select/lobby_arena_select_pet_panel.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/ui_tools.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/select/events.h"
#include "lobby/select/referee.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"

namespace GameUI {

void LobbyArenaSelectPetPanel::OnShow() {
    CloseView();   // it may still be open from a canceled choice
    Listen<&This::OnPets>(LobbyEvent::SELECT_PET_INIT);
    Listen<&This::OnPetAdded>(LobbyEvent::ROOM_PET_ADD_REFRESH);
    Listen<&This::CloseView>(LobbyEvent::CONFIRMED_SELECT_HERO);
    Listen<&This::OpenView>(LobbyEvent::LOBBY_ARENA_SHOW_SELECTPET);
    // Comes after the Listen calls, because OnPets may run before this call returns.
    delegate_.Show(*this);   // raises OnPets, now or later
}

void LobbyArenaSelectPetPanel::OnPets(const ISelectPetDelegate& changed) {
    // The event carries the delegate that changed. Another delegate's pets must not replace the
    // ones shown here, so the addresses are compared.
    if (&changed != delegate_.get()) return;
    petListView->Show(delegate_->lstPet());
    ResetSelectToCurrent();
    if (const Ref<Summoner> player = RefereeManager::Instance().currRefereeSummoner;
        changed.isObserve() && player)
        headingText->SetText(LocalText("SelectHero.PetsOf", player->SummonerInfo->Name));
}

// Doesn't go back to the current pet as OnPets does. The pet under the selected index may have
// just become the player's own, so the buttons are worked out again.
void LobbyArenaSelectPetPanel::OnPetAdded() {
    petListView->Show(delegate_->lstPet());
    RefreshSelectState();
}

void LobbyArenaSelectPetPanel::OpenView() {
    Core()->UI().Show("LobbyArenaSelectPetPanel");   // brings the panel to the front
    selectView->SetActive(true);
    // Drops a row that was selected but not confirmed when the view was last open.
    ResetSelectToCurrent();
}

void LobbyArenaSelectPetPanel::OnSelect() {
    // With no pet selected nothing reaches the delegate, but the view closes all the same.
    if (const PetSlotViewInfo* const pet = Selected()) delegate_->SelectedPet(pet->petId);
    CloseView();
}

void LobbyArenaSelectPetPanel::OnBuy() {
    const PetSlotViewInfo* const pet = Selected();
    const ShopItem* const goods =
        pet ? ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Pet, pet->petId) : nullptr;
    const PetItemData* const row = pet ? PetItemDataMgr::Instance().Get(pet->petId) : nullptr;
    // Without a pet both pointers are null, so this check covers all three before they are
    // dereferenced below.
    if (!goods || !row) return;
    // The answer can come after the panel is gone or hidden, so the callback holds the panel
    // weakly and checks the delegate too. It copies the pet's id, as the pet pointer leads into a
    // list that may have changed by then.
    MessageBox::BuyPet(
        LobbyBuyHelper::CreateBuyPetCommon(*goods, *row, [self = Weak<This>(this), id = pet->petId] {
            if (!self || !self->delegate_) return;
            self->delegate_->SelectedPet(id);
            self->CloseView();
        }));
}

void LobbyArenaSelectPetPanel::ResetSelectToCurrent() {
    const auto& pets = delegate_->lstPet();
    const auto current = std::ranges::find(pets, delegate_->CurrentPetId(), &PetSlotViewInfo::petId);
    // If the current pet is third in the list, this selects index 2. A current pet that isn't
    // listed falls back to index 0, and an empty list has nothing to select.
    if (!pets.empty()) petListView->SelectAtIndex(current == pets.end() ? 0 : int(current - pets.begin()));
    // Needed for an empty list, where no row gets selected and so none would refresh the texts and
    // buttons.
    RefreshSelectState();
}

const PetSlotViewInfo* LobbyArenaSelectPetPanel::Selected() const {
    const int index = petListView->SelectedIndex();
    // The list control and the delegate's pets are separate, so the index is checked against the
    // pets as they are now. An index of -1, or 4 with four pets, gives null.
    return delegate_ && index >= 0 && index < int(delegate_->lstPet().size()) ? &delegate_->lstPet()[index]
                                                                              : nullptr;
}

// Shows what the player can do with the selected pet.
void LobbyArenaSelectPetPanel::RefreshSelectState() {
    const PetSlotViewInfo* const pet = Selected();
    petStateText->SetText(pet ? pet->desc : "");
    // An observer can neither select nor buy. A pet on trial can be selected just like an owned
    // one.
    const bool open = pet && !delegate_->isObserve(),
               canSelect = open && (pet->petIsOwn || pet->petIsTasting);
    // Stays null for a pet that can already be selected and for an observer, which hides both the
    // buy button and the way text below.
    const ShopItem* const goods = open && !canSelect ? pet->shopItemData : nullptr;
    selectButton->SetActive(canSelect);
    // This test and the next exclude each other: a getWay of 0 shows the buy button, a getWay of 2
    // shows the text instead.
    buyButton->SetActive(goods && goods->getWay < 1);
    getWayText->SetActive(goods && goods->getWay > 0);
    if (goods) getWayText->SetText(goods->GetWayName());
    const Ref<Pet> trial =
        canSelect && pet->petIsTasting ? PetManager::Instance().GetPetById(pet->petId) : nullptr;
    // The time appears only if the trial pet was also found in PetManager, since its expireTime
    // comes from there.
    remainTimeText->SetActive(bool(trial));
    if (trial)
        remainTimeText->SetText(
            LocalText("Lobby.PetExperienceTime", LobbyTimerFormat::GetCutDownTime(trial->expireTime)));
}

void LobbyArenaSelectPetPanel::SelectPetListItemBusiness::OnRefresh() {
    const auto shown = Entry(panel.delegate_->lstPet());
    if (!shown) return GameLogging::Error("There is no pet at index {0}", Index());
    const PetSlotViewInfo& pet = *shown;
    if (const PetItemData* const row = PetItemDataMgr::Instance().Get(pet.petId)) {
        cardImage->SetSpriteAsync(row->cardPath);
        qualityBoxImage->SetSpriteAsync(row->FramePath());
    }
    UITools::SetGray(*cardImage, !pet.selectable);
    nameText->SetText(pet.PetName);
    levelText->SetText(LocalText("Chat.Level", pet.petLv));
    speedText->SetText(std::to_string(pet.petSpeed));
    // The max keeps the divisor at 1 or more, so a pet without a maximum speed doesn't divide by
    // zero. A speed of 30 out of 120 fills a quarter of the bar.
    speedFillImage->SetFillAmount(float(pet.petSpeed) / float(std::max(1, pet.petSpeedMax)));
}

void LobbyArenaSelectPetPanel::SelectPetListItemBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    // Only the row gaining the selection refreshes the panel; the one losing it just hides its
    // frame.
    if (selected) panel.RefreshSelectState();
}
}   // namespace GameUI
