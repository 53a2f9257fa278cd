#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_exhibition_image.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/touch/ui_gesture.h"

struct HeroItemData;

namespace GameUI {
// A hero on a screen that shows one: in his skin, with his name, what he is good for, and his skills, which
// explain themselves under a finger by ROOM_SHOW_DES.
class ArenaHeroView final : public Object, public ControlOwner {
public:
    struct Names {   // of controls that not all screens call alike
        const char *picture = "HeroPic", *occupation = "PosImage", *talentIcon = "talentSkillIcon";
    };
    ArenaHeroView() : ArenaHeroView(Names()) {}
    explicit ArenaHeroView(const Names& names) : names_(names) {}
    void Init(UIPanel& panel);
    void ShowSkin(int skinId);               // as a picture, or as a figure if the player wants that
    void ShowHero(int heroId, int skinId);   // 0: none
    void BeHeardAgain() { heardSkinId_ = 0; }

private:
    const Names names_;
    struct SkillItemInfo {
        int HeroId = 0, SkillId = 0;
    };
    Ctl<UIComponent> heroPosPanel{this, "HeroPosPanel"}, skillPanel{this, "comSkillPanel"};
    Ctl<UIText> heroDesText{this, "HeroDesText"}, fixedPos1{this, "FixedPos1"}, fixedPos2{this, "FixedPos2"};
    Ctl<UIImage> occuImage{this, names_.occupation};
    Ctl<UIRawImage> heroPicImage{this, names_.picture}, heroPicBg{this, "HeroPicBg"};
    Ctl<UIExhibitionImage> fx3dHero{this, "3dheroFx"};
    Ctl<UICheckBox> check3DBox{this, "3dheroCheck", click<&ArenaHeroView::OnCheck3D>};
    // The last one is the talent that the hero was born with.
    static constexpr int skills = 4;
    CtlRow<UIImage> skillImages{this, "imgSkill{0}", skills, 1};
    CtlRow<UIGesture> skillGestures{this, "gestureSkill{0}", skills, 1};
    Ctl<UIGesture> talentSkill{this, "talentSkill"};
    Ctl<UIImage> talentSkillImage{this, names_.talentIcon};

    void OnCheck3D();
    template <int Index> void OnPress() { Describe(skillInfos_[Index]); }
    static void Describe(SkillItemInfo skill);
    void OnRelease();
    void ShowSkills(int heroId);
    void ShowName(const HeroItemData& hero, int skinId);

    SkillItemInfo skillInfos_[skills + 1];
    int skinId_ = 0, heardSkinId_ = 0;   // the one on show, and the last one that was heard
};
}   // namespace GameUI
