#pragma once
#include "battle/hud/character_ui_controller.h"

// The UI above heroes: name, level, experience, mana, kill streak, and life with shields and a line for every
// 200 points. A state that prevents the hero from acting replaces the name.
class HeroUIControllerNew : public CharacterUIControllerNew {
public:
    HeroUIControllerNew() : CharacterUIControllerNew(Layout::Heroes, AtFeet) {}

protected:
    HudMesh& Mesh() const override;
    Vector3 Head() const override;
    void DrawElem(HeroHudElemType type, const CustomUIElem& elem) override;

private:
    bool IsOwn() const;   // the player's own hero, unless the player only watches
    void DrawLife(const CustomUIElem& elem) const;
    void DrawExperience(const CustomUIElem& elem) const;
    void DrawFlag(const CustomUIElem& elem) const;
    void DrawStreak(const CustomUIElem& elem) const;
};
