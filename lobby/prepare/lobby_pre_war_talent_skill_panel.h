#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

struct SkillData;

inline constexpr PanelValue<int> shownTalentIndex{"TalentIndex"};

namespace GameUI {
// The talents for battles: what they do, and the player's level that unlocks each.
class LobbyPreWarTalentSkillPanel final : public UIPanelBusinessBase {
    class SkillListItemBusiness final : public PanelRow<LobbyPreWarTalentSkillPanel> {
        Ctl<UIImage> iconImage{this, "imgIco"}, selectedImage{this, "imgSelected"};
        Ctl<UIText> unlockText{this, "txtUnlock"};

    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
    };

    Ctl<UIList> talentListView{this, "SkillLayout", rows<SkillListItemBusiness>};
    Ctl<UIText> descNameText{this, "txtDescName"}, descDescText{this, "txtDesc"},
        descUnlockText{this, "txtDescUnlock"}, descCdText{this, "txtDescCd"},
        heroLevelText{this, "txtHeroLv"};
    Ctl<UIImage> descSkillImage{this, "imgDesc"};

    void OnStart() override;
    void OnShow() override;
    void OnLevel(int level);
    void Talent_OnSelected(int index);
    const SkillData* Talent(int index) const;   // null if its data is incomplete, which is logged
    void ShowUnlock(UIText& text, const SkillData& talent) const;

    std::vector<int> talents_;
    int roleLevel_ = 0;
};
}   // namespace GameUI
