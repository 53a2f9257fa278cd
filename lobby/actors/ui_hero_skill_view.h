#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/actors/lobby_skills.h"
#include "lobby/actors/skill_define.h"

struct SkillData;
struct SkillDataSet;

namespace GameUI {
// Shows what a skill does, and how it grows with its levels.
class UIHeroSkillView : public UIContainer, public ControlOwner {
public:
    HAS_FIELDS;
    void Show(int heroId, SkillType type);
    void Show(int heroId, int skillId);   // a talent if heroId is 1000
    void Hide() { SetActive(false); }

protected:
    void OnInit() override;

private:
    struct SkillPropertyListItemBusiness final : UIListItemBusiness {
        explicit SkillPropertyListItemBusiness(UIHeroSkillView& view) : view(view) {}
        void OnRefresh() override;
        UIHeroSkillView& view;
        Ctl<UIText> titleText{this, "txtTitle"};
        CtlRow<UIText> propertiesText{this, "txt{0}", 5, 1};
    };

    void RefreshData(const SkillDataSet* set, const SkillData* skill);

    Ctl<UIText> skillNameText{this, "skillName"}, skillCdText{this, "skillCD"},
        skillCostText{this, "skillCost"};
    Ctl<UIHyperText> skillDescText{this, "skillDes"};
    CtlRow<UIImage> kindImages{this, "skTy{0}", 5, 1};   // physical, magic, real damage, control, passive
    Ctl<UIList> propertyList{this, "lstProperty", rows<SkillPropertyListItemBusiness>};
    Color txtColorNormal, txtColorProperty;   // for the first row, and for the others

    std::vector<SkillPropertyItemData> propertyItems_;
};
}   // namespace GameUI
