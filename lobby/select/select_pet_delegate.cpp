/*
 * Builds the list of pets for the screen before a battle and sends the player's pick to the room.
 * Showing the screen subscribes to shop events and asks for the pet list; that answer, or a
 * finished shop query, rebuilds pets_ from the shop's goods, sorts it and announces it with
 * SELECT_PET_INIT. The current hero and pet aren't stored here but read from OwnChoice(), so a
 * pick shows only once it has arrived there.
 */
#include "lobby/select/select_pet_delegate.h"
#include "base/fatal_define.h"
#include "lobby/items/events.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/select/events.h"
#include "lobby/select/own_choice.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_items.h"

std::optional<PetSlotViewInfo> ISelectPetDelegate::ViewOf(int petId, int level, const std::string& name) {
    const PetItemData* const row = PetItemDataMgr::Instance().Get(petId);
    if (!row) GameLogging::Error("Pet {0} is missing from the pet table", petId);
    if (!row) return {};
    PetSlotViewInfo view{.petId = petId, .petLv = level, .petStar = row->star};
    view.PetName = name.empty() ? row->Name() : name;
    view.desc = row->Description();
    view.selectable = true;
    if (const auto& levels = row->levelsData; !levels.empty()) {
        // Levels count from 1 and the vector from 0. With 5 known levels, level 0 reads entry 0
        // and level 9 reads entry 4. The clamp needs at least one level, which the condition above
        // ensures.
        view.petSpeed = levels[std::clamp(level, 1, int(levels.size())) - 1].moveSpeed;
        view.petSpeedMax = levels.back().moveSpeed;
    }
    return view;
}

void ISelectPetDelegate::SortAndShow() {
    // With std::greater, true comes before false and higher numbers come first. The id at the end
    // gives pets with equal stars a fixed order, the highest id first.
    std::ranges::stable_sort(pets_, std::greater(), [](const PetSlotViewInfo& pet) {
        return std::tuple(pet.petIsOwn, pet.petIsTasting, pet.petStar, pet.petId);
    });
    Raise(LobbyEvent::SELECT_PET_INIT, this);
}

int BattleRoomSelectPetDelegate::CurrentHeroId() const { return OwnChoice().HeroId(); }
int BattleRoomSelectPetDelegate::CurrentPetId() const { return OwnChoice().PetId; }

void BattleRoomSelectPetDelegate::SelectedPet(int id) {
    if (id != CurrentPetId() && !MobaRoom::RoomHelper::SendSelected(MobaRoom::ConfirmDataType::petId, id))
        GameLogging::Error("Can't choose pet {0}: there is no room", id);
}

void BattleRoomSelectPetDelegate::OnShow() {
    using This = BattleRoomSelectPetDelegate;
    Listen<&This::OnPetAdd>(LobbyEvent::SHOP_PET_Add);
    Listen<&This::ListPets>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    // The answer may come after the screen is gone, so the callback holds only a weak reference
    // and checks it.
    PetManager::Instance().QueryPetListData([self = Weak<This>(this)] {
        if (self) self->ListPets();
    });
}

std::optional<PetSlotViewInfo> BattleRoomSelectPetDelegate::OwnViewOf(int petId) {
    const Ref<Pet> pet = PetManager::Instance().GetPetById(petId);
    // A pet that the player has no data for is shown at level 1 under its name from the table, and
    // returns before the ownership flags are set.
    auto view = pet ? ViewOf(petId, pet->level, pet->name) : ViewOf(petId, 1, "");
    if (!view || !pet) return view;
    view->petIsOwn = pet->petGetState() == PetGetState::Gotten;
    view->petIsTasting = pet->petGetState() == PetGetState::Tasting;
    return view;
}

void BattleRoomSelectPetDelegate::ListPets() {
    pets_.clear();
    for (const ShopItem& goods : ShopItemManager::Instance().GetAllShopItemByType(GoodsType::Pet))
        if (auto view = OwnViewOf(goods.id)) {
            // The view points at the shop's item instead of copying it, so it relies on that item
            // staying in place.
            view->shopItemData = &goods;
            pets_.push_back(std::move(*view));
        } else {
            GameLogging::Fatal(FatalDefine::BattleRoomSelectPetDelegateNullException,
                               "Pet {0}, sold in the shop, is missing from the pet table", goods.id);
        }
    SortAndShow();
}

void BattleRoomSelectPetDelegate::OnPetAdd(const Pet& pet) {
    const auto shown = std::ranges::find(pets_, pet.petId, &PetSlotViewInfo::petId);
    if (auto view = shown == pets_.end() ? std::nullopt : OwnViewOf(pet.petId)) *shown = std::move(*view);
    Raise(LobbyEvent::ROOM_PET_ADD_REFRESH);
}
