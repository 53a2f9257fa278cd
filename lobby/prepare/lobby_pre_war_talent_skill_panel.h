#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

struct SkillData;

// The talents for battles: what they do, and the player's level that unlocks each.
class LobbyPreWarTalentSkillPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    class SkillListItemBusiness final : public GameUI::UIListItemBusiness {
        Ctl<GameUI::UIImage> imgIco{this, "imgIco"}, imgSelected{this, "imgSelected"};
        Ctl<GameUI::UIText> txtUnlock{this, "txtUnlock"};
        LobbyPreWarTalentSkillPanel& panel_;

    public:
        explicit SkillListItemBusiness(LobbyPreWarTalentSkillPanel& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
    };
    Ctl<GameUI::UIList> talentListView{this, "SkillLayout", GameUI::rows<SkillListItemBusiness>};
    Ctl<GameUI::UIText> descNameTxt{this, "txtDescName"}, descDescTxt{this, "txtDesc"},
        descUnlockTxt{this, "txtDescUnlock"}, descCdTxt{this, "txtDescCd"}, heroLvText{this, "txtHeroLv"};
    Ctl<GameUI::UIImage> descSkillImg{this, "imgDesc"};

    void OnStart() override;
    void OnShow() override;
    void OnLevel(int level, int);
    void Talent_OnSelected(int index);
    const SkillData* Talent(int index) const;   // null if its data is incomplete, which is logged
    void ShowUnlock(GameUI::UIText& text, const SkillData& talent) const;

    std::vector<int> lstTalent_;
    int roleLevel_ = 0;
};
