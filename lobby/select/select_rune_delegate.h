#pragma once
#include "core/ui/view_delegate.h"

// The rune page for a battle, and the skill that the player uses from it.
class ISelectRuneDelegate : public ViewDelegate {
public:
    virtual int CurrentHeroId() const = 0;
    virtual int CurrentRunePage() const = 0;
    virtual void SelectedPage(int page) = 0;
    virtual void SelectedRuneSkillId(int page, int skillId) = 0;
};

// For players in a room.
class BattleRoomSelectRuneDelegate final : public ISelectRuneDelegate {
public:
    void OnShow() override;
    int CurrentHeroId() const override;
    int CurrentRunePage() const override;
    void SelectedPage(int page) override;
    void SelectedRuneSkillId(int page, int skillId) override;

private:
    void OnRoom();
};
