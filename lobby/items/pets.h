#pragma once
#include "base/clear.h"
#include "base/event_arg.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include <functional>
#include <vector>

namespace GameMsg {
struct PetQueryResponse;
struct PushPetUpdate;
}   // namespace GameMsg

struct ShopItem;

enum class PetGetState : int { NoGet, Tasting, Gotten };

// A pet of the player's: his for good, or on trial.
struct Pet : Object {
    int petId = 0;
    std::string name;   // he may change it
    int level = 0;
    int expireTime = -1;   // of a trial, in seconds since 1970; 0: it has no end

    PetGetState petGetState() const;   // NoGet: the trial is over
};

// The player's pets, and in which order the screens of pets show all that there are.
class PetManager : public Object, public TDataSingleton<PetManager>, public IClear {
public:
    // Calls back when the pets are known and in order: at once, or when the server has told them.
    void QueryPetListData(std::function<void()> callback);
    static void QueryPetsList();

    Ref<Pet> GetPetById(int id) const;   // none: he doesn't have it
    bool IsContains(int id) const { return bool(GetPetById(id)); }
    int OwnPetItemsCount() const;   // for good
    // First his own, then those that the shop sells and he doesn't have.
    const std::vector<int>& PetIds() const { return petIds_; }

    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    void AddPet(const Ref<Pet>& pet);
    void SortPetITemId();
    void OnQuery(const GameMsg::PetQueryResponse& answer);
    void OnUpgrade(const EventArg& answer);
    void OnAdd(const EventArg& push);
    void OnUpdate(const GameMsg::PushPetUpdate& push);

    bool isRequested_ = false;   // the server has told the pets
    std::vector<Ref<Pet>> serverPetItems_;
    std::vector<int> petIds_;
    std::function<void()> requestQueryCallback_;
    Subscriptions listening_;
};

// How the choosers of pets before a battle show one.
struct PetSlotViewInfo {
    int petId = 0, petLv = 0, petStar = 0;
    int petSpeed = 0, petSpeedMax = 0;   // at its level, and at the highest
    std::string PetName, desc;
    bool selectable = false;
    bool petIsOwn = false, petIsTasting = false;
    const ShopItem* shopItemData = nullptr;   // that sell it, until its store is asked for again
};
