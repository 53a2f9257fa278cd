#pragma once
#include "core/ui/view_delegate.h"
#include "lobby/items/pets.h"

// The pets to choose from before a battle.
class ISelectPetDelegate : public ViewDelegate {
public:
    virtual bool isObserve() const { return false; }   // another player's pets, only to look at
    const std::vector<PetSlotViewInfo>& lstPet() const { return pets_; }
    virtual int CurrentHeroId() const = 0;
    virtual int CurrentPetId() const = 0;
    virtual void SelectedPet(int) {}

    void Dispose() override { pets_.clear(); }

protected:
    // A pet's data for display; none if the client doesn't know the pet. Speeds are those of its nearest
    // known level.
    static std::optional<PetSlotViewInfo> ViewOf(int petId, int level, const std::string& name);
    void SortAndShow();   // owned pets first, then pets on trial, then by stars

    std::vector<PetSlotViewInfo> pets_;
};

inline constexpr PanelValue<Ref<ISelectPetDelegate>> petDelegate{"delegate"};

// For players in the room: all pets that the shop has.
class BattleRoomSelectPetDelegate final : public ISelectPetDelegate {
public:
    int CurrentHeroId() const override;
    int CurrentPetId() const override;
    void SelectedPet(int id) override;
    void OnShow() override;

private:
    static std::optional<PetSlotViewInfo> OwnViewOf(int petId);
    void ListPets();
    void OnPetAdd(const Pet& pet);
};
