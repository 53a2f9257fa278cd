#pragma once
#include "core/ui/ui_component.h"
#include "engine/animation/animation.h"
#include "engine/render/renderer.h"

namespace GameUI {
class UIImage;
class UIText;

// A point on the rotating object of a UISpecialBillboard, and the icon that is pinned to it. Sits on the
// object that contains the icon's parts.
class ImageInfo : public Component {
public:
    HAS_FIELDS;
    void SetIcon(const Ref<Sprite>& icon);
    void SetName(const std::string& name);

private:
    friend class UISpecialBillboard;
    Vector3 vert_;   // in the space of the rotating object
    Weak<UIImage> img_, bkg_;
    Weak<UIText> text_;
    std::vector<int> links_;   // the points that bands lead to, by their order in the layout
};

// Icons pinned to a rotating object, such as players on a ball. They are large and bright in front; when they
// turn away, they fade, and so do the bands between them.
//
//     UISpecialBillboard Ball trans=Globe canvas=Heads
//         Node Globe
//             + Animation clip=Turn loop playAutomatically=false
//             + AnimationTrack ...
//         Object Heads
//             + Canvas
//             UIComponent Head0
//                 + ImageInfo vert=0,1,-1 img=Icon0 links=1,2
//                 UIImage Icon0 ...
class UISpecialBillboard : public UIComponent {
public:
    HAS_FIELDS;
    float UIscale = 1;   // scale of the icons

    const std::vector<Ref<ImageInfo>>& lstImage() const { return images_; }
    void PlayAnim();    // from the beginning
    void ResetAnim();   // stops at the beginning

    void EveryFrameLate() override;

protected:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;

private:
    // How much a point faces the player: 0 to 1.
    float Facing(const Vector3& point) const;

    Weak<SceneObject> trans_;          // the rotating object
    Weak<Animation> anim_;             // its animation
    Weak<Canvas> canvas_;              // contains the icons
    Weak<SortingGroup> meshSorting_;   // contains the object
    Weak<MeshRenderer> bands_;
    std::vector<Ref<ImageInfo>> images_;
    float minCos_ = -0.174f;      // points that face the player less than this have turned away
    float minLinkWidth_ = 0.1f;   // half the width of a band at such a point, in effect units
};
}   // namespace GameUI
