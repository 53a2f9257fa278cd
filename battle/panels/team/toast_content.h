#pragma once
#include "core/ui/ctl.h"
#include "core/ui/graphics/ui_image.h"

namespace GameUI {
// The notice of a kill in battle: the icons of both heroes in the colors of their sides, a slash across them,
// and a right half that shakes. The surrounding panel sets the icons, and calls the two animations each
// frame.
class ToastContent : public ControlOwner {
public:
    explicit ToastContent(UIContainer& panel);
    const Ctl<UIImage> Killer{this, "KillerIcon"}, BeKiller{this, "BeKillerIcon"};
    const Ctl<UIImage> KillerFrameBlue{this, "KillerFrameBlue"}, BeKillerFrameBlue{this, "BeKillerFrameBlue"};
    const Ctl<UIImage> KillCampRed{this, "KillCampRed"}, BeKillCampRed{this, "BeKillCampRed"};

    void CustomSetActive(bool isActive);
    void SetAllyActive(bool isAlly);   // whether the killer is an ally
    void Reset();
    void SetSlashProcess();
    void ShakeRightContent();
    Material* Slash() const { return slashMat_.get(); }   // its _VParam says how much of it is hidden; 1: all

private:
    const Ctl<UIComponent> content_{this, "Content"}, right_{this, "Right"};
    const Ctl<UIImage> slash_{this, "Slash"};
    Ref<Material> slashMat_;
    Vector2 anchor_;                                // rest position of the right half
    float slashProgress_ = 0, shakeProgress_ = 0;   // 1: finished; below 0: not started
};
}   // namespace GameUI
