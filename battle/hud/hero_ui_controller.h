#pragma once
#include "battle/hud/character_ui_controller.h"

// Over heroes: name, level, experience, life with shields and a line for each 200 of it, mana; how many he
// has killed in a row, and what keeps him from acting, in place of his name.
class HeroUIControllerNew : public CharacterUIControllerNew {
public:
    HeroUIControllerNew() : CharacterUIControllerNew(Layout::Heroes, AtFeet) {}

protected:
    HudMesh& Mesh() const override;
    Vector3 Head() const override;
    void DrawElem(HeroHudElemType type, const CustomUIElem& elem) override;

private:
    bool IsOwn() const;   // the player's, who doesn't only watch
    void DrawLife(const CustomUIElem& elem) const;
    void DrawExperience(const CustomUIElem& elem) const;
    void DrawFlag(const CustomUIElem& elem) const;
    void DrawStreak(const CustomUIElem& elem) const;
};
