#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_exhibition_image.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/touch/ui_gesture.h"

struct HeroItemData;

namespace GameUI {
// Shows a hero: skin, name, best positions, and skills. Pressing a skill raises ROOM_SHOW_DES, which
// describes it.
class ArenaHeroView final : public Object, public ControlOwner {
public:
    struct Names {   // names of controls that differ between screens
        const char *picture = "HeroPic", *occupation = "PosImage", *talentIcon = "talentSkillIcon";
    };

    ArenaHeroView() : ArenaHeroView(Names()) {}
    explicit ArenaHeroView(const Names& names) : names_(names) {}
    void Init(UIPanel& panel);
    void ShowSkin(int skinId);               // as a picture, or as a 3D figure if the player prefers it
    void ShowHero(int heroId, int skinId);   // 0: none
    void ResetVoice() { lastVoiceSkinId_ = 0; }

private:
    const Names names_;

    struct SkillItemInfo {
        int HeroId = 0, SkillId = 0;
    };

    Ctl<UIComponent> heroPosPanel{this, "HeroPosPanel"}, skillPanel{this, "comSkillPanel"};
    Ctl<UIText> heroDescText{this, "HeroDesText"}, fixedPosText1{this, "FixedPos1"},
        fixedPosText2{this, "FixedPos2"};
    Ctl<UIImage> occuImage{this, names_.occupation};
    Ctl<UIRawImage> heroPictureImage{this, names_.picture}, heroPictureBg{this, "HeroPicBg"};
    Ctl<UIExhibitionImage> fx3DHero{this, "3dheroFx"};
    Ctl<UICheckBox> check3DBox{this, "3dheroCheck", click<&ArenaHeroView::OnCheck3D>};
    // The active skills. In skillInfos_ the hero's passive skill follows them.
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
    int skinId_ = 0, lastVoiceSkinId_ = 0;
};
}   // namespace GameUI
