#pragma once
#include "core/ui/ui_component.h"
#include "engine/animation/animation.h"
#include "engine/render/renderer.h"

namespace GameUI {
class UIImage;
class UIText;

// A point on the turning object of a UISpecialBillboard, and the icon that is pinned there. Stands on the
// object that has the icon's parts.
class ImageInfo : public Component {
public:
    HAS_FIELDS;
    void SetIcon(const Ref<Sprite>& icon);
    void SetName(const std::string& name);

private:
    friend class UISpecialBillboard;
    Vector3 vert_;   // in the object's own space
    Weak<UIImage> img_, bkg_;
    Weak<UIText> text_;
    std::vector<int> links_;   // the points to which bands lead, by their order in the layout
};

// Icons that ride on an object that turns: players on a ball. In front they are large and bright; as they
// turn away they fade, and so do the bands between them.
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
    float UIscale = 1;   // of the icons

    const std::vector<Ref<ImageInfo>>& lstImage() const { return lstImage_; }
    void PlayAnim();    // from the beginning
    void ResetAnim();   // stands at the beginning

    void EveryFrameLate() override;

protected:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;

private:
    // How much a point faces the player, from 0 to 1.
    float Facing(const Vector3& point) const;

    Weak<SceneObject> trans_;          // that turns
    Weak<Animation> anim_;             // that turns it
    Weak<Canvas> canvas_;              // with the icons
    Weak<SortingGroup> meshSorting_;   // with the object
    Weak<MeshRenderer> bands_;
    std::vector<Ref<ImageInfo>> lstImage_;
    float minCos_ = -0.174f;      // a point that is so far round has turned away
    float minLinkWidth_ = 0.1f;   // half a band's width there, in the units of effects
};
}   // namespace GameUI
