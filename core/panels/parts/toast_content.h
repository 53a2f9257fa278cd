#pragma once
#include "core/ui/ctl.h"
#include "core/ui/graphics/ui_image.h"

namespace GameUI {
// The notice of a kill in battle: the heads of both heroes in the colours of their camps, a slash across
// them, and a right half that shakes. The panel around it shows the heads and calls the two animations each
// frame.
class ToastContent : public ControlOwner {
public:
    explicit ToastContent(UIContainer& panel);
    const Ctl<UIImage> Killer{this, "KillerIcon"}, BeKiller{this, "BeKillerIcon"};
    const Ctl<UIImage> KillerFrameBlue{this, "KillerFrameBlue"}, BeKillerFrameBlue{this, "BeKillerFrameBlue"};
    const Ctl<UIImage> KillCampRed{this, "KillCampRed"}, BeKillCampRed{this, "BeKillCampRed"};

    void CustomSetActive(bool isActive);
    void SetAllyActive(bool ally);   // whether the killer is one
    void Reset();
    void SetSlashProcess();
    void ShakeRightContent();
    Material* Slash() const { return slashMat_.get(); }   // drawn as far as its _VParam says; 1: not at all

private:
    const Ctl<UIComponent> content_{this, "Content"}, right_{this, "Right"};
    const Ctl<UIImage> slash_{this, "Slash"};
    Ref<Material> slashMat_;
    Vector2 anchor_;                                // where the right half rests
    float slashProgress_ = 0, shakeProgress_ = 0;   // 1: over; below 0: not begun
};
}   // namespace GameUI
