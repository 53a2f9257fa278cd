#pragma once
#include "base/clear.h"
#include "base/event_arg.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include <functional>
#include <vector>

namespace GameMsg {
struct PetQueryResponse;
struct PetUpgradeResponse;
struct PushPetAdd;
struct PushPetUpdate;
}   // namespace GameMsg

struct ShopItem;

enum class PetGetState : int { NoGet, Tasting, Gotten };

// One of the player's pets, owned or on trial.
struct Pet : Object {
    int petId = 0;
    std::string name;   // the player may change it
    int level = 0;
    int expireTime = -1;   // end of the trial, in seconds since 1970; 0: owned for good

    PetGetState petGetState() const;   // NoGet once the trial is over
};

// The player's pets, and the order in which screens list all pets.
class PetManager : public Object, public TDataSingleton<PetManager>, public IClear {
public:
    // Calls back once the pets are known and sorted: at once, or after the server's response.
    void QueryPetListData(std::function<void()> callback);
    static void QueryPetsList();

    Ref<Pet> GetPetById(int id) const;   // null if the player doesn't have it
    bool IsContains(int id) const { return bool(GetPetById(id)); }
    int OwnPetItemsCount() const;   // without those on trial
    // The player's own first, then the others that the shop sells.
    const std::vector<int>& PetIds() const { return petIds_; }

    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    void AddPet(const Ref<Pet>& pet);
    void SortPetITemId();
    void OnQuery(const GameMsg::PetQueryResponse& answer);
    void OnUpgrade(GameMsg::PetUpgradeResponse& answer);
    void OnAdd(const GameMsg::PushPetAdd& push);
    void OnUpdate(const GameMsg::PushPetUpdate& push);

    bool isRequested_ = false;   // the server has sent the pets
    std::vector<Ref<Pet>> serverPetItems_;
    std::vector<int> petIds_;
    std::function<void()> requestQueryCallback_;
    Subscriptions listening_;
};

// A pet as the choosers before a battle show it.
struct PetSlotViewInfo {
    int petId = 0, petLv = 0, petStar = 0;
    int petSpeed = 0, petSpeedMax = 0;   // at its current level, and at the highest
    std::string PetName, desc;
    bool selectable = false;
    bool petIsOwn = false, petIsTasting = false;
    const ShopItem* shopItemData = nullptr;   // its shop entry, valid until the store is queried again
};
