#pragma once
#include "lobby/select/arena_info_delegate.h"
#include "lobby/select/select_pet_delegate.h"

// For who only watches a room whose players choose their heroes. He sees both sides, and one player's
// choices: whom he taps, see RefereeManager.
class ObserveRoomArenaInfoDelegate final : public IArenaInfoDelegate {
public:
    Ref<SummonerInfo> player() const override;
    bool isObserve() const override { return true; }
    int playerSkin() const override;   // his own look, before he has chosen another one
    std::string playerPetName() const override;
    bool playerConfirm() const override { return true; }
    void SelectSeat(int index) override;
    void Exit() override;
    void OnShow() override;

private:
    void UpdateAllSetInfo();
    void OnInitSeat();
    void OnRoomPosInfo();
};

class ObserveRoomSelectPetDelegate final : public ISelectPetDelegate {
public:
    bool isObserve() const override { return true; }
    int CurrentHeroId() const override;
    int CurrentPetId() const override;
    void OnShow() override;

private:
    void RequestTargetPetInfo();
    void CreatePetList();
};
