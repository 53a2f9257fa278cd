#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include <functional>

struct SkillData;

namespace GameUI {
struct LobbySelectTalentViewData {
    std::vector<int> lstTalent;
    int CurTalentId = 0;
    int RoleLv = 0;                        // the player's level, which unlocks talents
    std::function<void(int)> CallAction;   // called with the chosen talent
    bool bShowConfirm = false;             // false for spectators, who only look
};

inline constexpr PanelValue<LobbySelectTalentViewData> talentChoice{"data"};

// The talents to choose from before a battle.
class LobbyArenaSelectTalentPanel final : public UIPanelBusinessBase {
    struct ArenaSelectTalentListItemBusiness final : PanelRow<LobbyArenaSelectTalentPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIImage> iconImage{this, "imgIco"}, selectedImage{this, "imgSelected"};
        Ctl<UIText> lockText{this, "txtLock"};
    };

    Ctl<UIList> talentListView{this, "SkillLayout", rows<ArenaSelectTalentListItemBusiness>};
    Ctl<UIText> nameText{this, "txtDesName"}, descText{this, "txtDesc"}, cdText{this, "txtDesCD"};
    Ctl<UIButton> confirmButton{this, "btnComfirm", click<&LobbyArenaSelectTalentPanel::OnConfirm>},
        closeButton{this, "btnClose", click<&LobbyArenaSelectTalentPanel::CloseUI>};

    void OnShow() override;
    void OnConfirm();
    const SkillData* TalentAt(int index) const;   // null if there is none
    bool IsUnlocked(const SkillData& talent) const;

    LobbySelectTalentViewData data_;
};
}   // namespace GameUI
