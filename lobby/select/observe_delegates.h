#pragma once
#include "lobby/select/arena_info_delegate.h"
#include "lobby/select/select_pet_delegate.h"

// For spectators of a room whose players choose their heroes. They see both sides, and the choices of the
// player they have tapped; see RefereeManager.
class ObserveRoomArenaInfoDelegate final : public IArenaInfoDelegate {
public:
    Ref<SummonerInfo> player() const override;
    bool isObserve() const override { return true; }
    int playerSkin() const override;   // the hero's default skin until another one is chosen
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
