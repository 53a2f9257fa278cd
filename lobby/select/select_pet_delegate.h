#pragma once
#include "core/ui/view_delegate.h"
#include "lobby/items/pets.h"

// The pets to choose from before a battle.
class ISelectPetDelegate : public ViewDelegate {
public:
    virtual bool isObserve() const { return false; }   // they are somebody else's, only to look at
    const std::vector<PetSlotViewInfo>& lstPet() const { return pets_; }
    virtual int CurrentHeroId() const = 0;
    virtual int CurrentPetId() const = 0;
    virtual void SelectedPet(int) {}

    void Dispose() override { pets_.clear(); }

protected:
    // What is shown of a pet; none: the client doesn't know it. Speeds are those of the nearest level that it
    // has.
    static std::optional<PetSlotViewInfo> ViewOf(int petId, int level, const std::string& name);
    void SortAndShow();   // own ones, then those on trial, then by their stars

    std::vector<PetSlotViewInfo> pets_;
};

// The pets for who sits in the room: all that the shop has.
class BattleRoomSelectPetDelegate final : public ISelectPetDelegate {
public:
    int CurrentHeroId() const override;
    int CurrentPetId() const override;
    void SelectedPet(int id) override;
    void OnShow() override;

private:
    static std::optional<PetSlotViewInfo> OwnViewOf(int petId);
    void ReqPetDataOk();
    void OnPetAdd(const Pet& pet);
};
