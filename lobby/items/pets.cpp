/*
 * Keeps the player's pets in step with the server and works out the order in which pets are
 * listed. OnLoad subscribes to the server's messages, and QueryPetListData asks for the list the
 * first time. OnQuery, OnAdd and OnUpdate change the shared Pet objects in serverPetItems_ and
 * then raise events for the screens. SortPetITemId derives petIds_ from those pets and the shop's
 * stock, so it runs after pets have been added.
 */
#include "lobby/items/pets.h"
#include "base/game_time.h"
#include "base/sort.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/items/events.h"
#include "lobby/items/lobby_pet_panel.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/shop/shop_items.h"
#include "net/ask_lobby.h"
#include "protocol/messages/pets.h"

using namespace GameMsg;

PetGetState Pet::petGetState() const {
    // Zero has to be tested first: as a time it lies in the past, and an owned pet would count as
    // expired. With an expireTime of 1000, the pet is on trial at 999 and gone at 1000.
    if (expireTime == 0) return PetGetState::Gotten;
    return Clocks::Lobby().NowSeconds() < expireTime ? PetGetState::Tasting : PetGetState::NoGet;
}

void PetManager::OnLoad() {
    ListenTo<&PetManager::OnQuery>(listening_, this, LobbyEvent::LOBBY_PET_QUERY);
    ListenTo<&PetManager::OnUpgrade>(listening_, this, LobbyEvent::LOBBY_PET_UPGRADE);
    ListenTo<&PetManager::OnAdd>(listening_, this, LobbyEvent::LOBBY_PUSH_PET_ADD);
    ListenTo<&PetManager::OnUpdate>(listening_, this, LobbyEvent::LOBBY_PUSH_PET_UPDATE);
}

void PetManager::OnUnload() {
    listening_.Clear();
    Clear();
}

void PetManager::Clear() {
    // With this false, the next QueryPetListData asks the server again, and OnAdd ignores pushes
    // until the response is in.
    isRequested_ = false;
    serverPetItems_.clear();
    petIds_.clear();
    requestQueryCallback_ = nullptr;
}

void PetManager::QueryPetListData(std::function<void()> callback) {
    if (!isRequested_) {
        // Kept for OnQuery, which calls it once the response has been sorted.
        requestQueryCallback_ = std::move(callback);
        return QueryPetsList();
    }
    // Sorts again even though the pets are known, since the shop may sell other pets by now.
    SortPetITemId();
    if (callback) callback();
}

void PetManager::QueryPetsList() { TellLobby(PetQueryRequest()); }

Ref<Pet> PetManager::GetPetById(int id) const {
    const auto found = std::ranges::find(serverPetItems_, id, [](const auto& pet) { return pet->petId; });
    return found == serverPetItems_.end() ? nullptr : *found;
}

int PetManager::OwnPetItemsCount() const {
    return int(std::ranges::count(serverPetItems_, PetGetState::Gotten,
                                  [](const auto& pet) { return pet->petGetState(); }));
}

static int StarOf(int petId) {   // pets that the table lacks come last
    const PetItemData* const row = PetItemDataMgr::Instance().Get(petId);
    return row ? row->star : std::numeric_limits<int>::min();
}

void PetManager::AddPet(const Ref<Pet>& pet) {
    if (!IsContains(pet->petId)) serverPetItems_.push_back(pet);
    // Compares the state first and the stars second, both descending: owned, on trial, expired. An
    // owned pet with 3 stars thus comes before one on trial with 5.
    std::ranges::stable_sort(serverPetItems_, std::greater(), [](const auto& one) {
        return std::pair(one->petGetState(), StarOf(one->petId));
    });
}

void PetManager::SortPetITemId() {
    // Set here rather than when the request is sent. The first call after Clear() comes from
    // OnQuery, so true means that the response has arrived.
    isRequested_ = true;
    petIds_.clear();
    for (const auto& pet : serverPetItems_) petIds_.push_back(pet->petId);
    std::vector<int> idsForSale;
    for (const ShopItem& item : ShopItemManager::Instance().GetAllShopItemByType(GoodsType::Pet))
        idsForSale.push_back(item.id);
    // Drops pets without a table row and those already listed above. If the player has 3 and 5 and
    // the shop sells 5, 7 and 9, then 7 and 9 remain to be sorted by stars.
    std::erase_if(idsForSale,
                  [this](int id) { return !PetItemDataMgr::Instance().Get(id) || IsContains(id); });
    std::ranges::stable_sort(idsForSale, std::greater(), StarOf);
    petIds_.insert(petIds_.end(), idsForSale.begin(), idsForSale.end());
}

template <class T> static void UpdatePet(Pet& pet, const T& entry) {
    pet.petId = entry.PetId;
    const PetItemData* const kind = PetItemDataMgr::Instance().Get(entry.PetId);
    pet.name = entry.Name->empty() && kind ? kind->Name() : *entry.Name;   // until the player renames it
    pet.level = entry.Level;
    pet.expireTime = entry.ExpireTime;
}

// The response may come again after a lost connection.
void PetManager::OnQuery(const PetQueryResponse& answer) {
    // The list is rebuilt from the response, so pets that it lacks disappear. Known pets keep
    // their object, and whoever holds a Ref to one sees the new values.
    std::vector<Ref<Pet>> oldPets = std::exchange(serverPetItems_, {});
    for (const auto& entry : answer.Pets) {
        const auto found =
            std::ranges::find(oldPets, entry.PetId, [](const auto& pet) { return pet->petId; });
        const Ref<Pet> pet = found == oldPets.end() ? make<Pet>() : *found;
        // If the response repeats an id, its first entry counts.
        if (IsContains(entry.PetId)) continue;
        UpdatePet(*pet, entry);
        AddPet(pet);
    }
    SortPetITemId();
    if (const auto callback = requestQueryCallback_) callback();   // for each response until Clear()
    Raise(LobbyEvent::SHOP_PET_UPDATE);
}

void PetManager::OnUpgrade(PetUpgradeResponse& answer) { Raise(LobbyEvent::SHOP_PET_UPGRADE, &answer); }

void PetManager::OnAdd(const PushPetAdd& push) {
    if (!isRequested_) return;   // not loaded yet: the response will include it
    // The pet may be known already, for instance from a trial that has become a purchase. Its
    // object is then updated in place, and AddPet only sorts.
    Ref<Pet> pet = GetPetById(push.PetId);
    if (!pet) pet = make<Pet>();
    UpdatePet(*pet, push);
    AddPet(pet);
    SortPetITemId();
    // Pets on trial are added without this panel. The count is taken after AddPet, so it includes
    // the new pet.
    if (pet->petGetState() == PetGetState::Gotten)
        GameUI::UIHelper::ShowPanel("MessageRewardPetPanel",
                                    {receivedPet = pet, ownedPetCount = OwnPetItemsCount()});
    Raise(LobbyEvent::SHOP_PET_Add, pet);
}

void PetManager::OnUpdate(const PushPetUpdate& push) {
    const Ref<Pet> pet = GetPetById(push.PetId);
    if (!pet)
        return GameLogging::Info("Ignoring an update of pet {0}: the player doesn't have it", push.PetId);
    // A push carries only what changed; fields without their flag keep their value.
    if (push.HasLevel) pet->level = push.Level;
    if (push.HasName) pet->name = *push.Name;
    if (push.HasExpireTime) pet->expireTime = push.ExpireTime;
    Raise(LobbyEvent::SHOP_PET_UPDATE, pet);
}
