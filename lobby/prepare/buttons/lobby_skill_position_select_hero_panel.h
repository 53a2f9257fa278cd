#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"

struct HeroItemData;
enum class GoodsType : int;

namespace GameUI {
// Selects the heroes that use one page's layout. SkillPositionBusiness receives each change, and saves them
// when the player confirms.
class LobbySkillPositionSelectHeroPanel final : public UIPanelBusinessBase {
    using This = LobbySkillPositionSelectHeroPanel;

    struct SkillPositionSelectHeroIndex final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;

        Ctl<UIText> heroNameText{this, "HeroName"}, posText{this, "PosText"};   // the hero's page
        Ctl<UIImage> headImage{this, "HeadImage"}, checkmark{this, "Checkmark"},
            posBgImage{this, "bgPosText"};
        bool isSelect = false;
    };

    Ctl<UIRadioGroup> radioGroup{this, "RadioGroup",
                                 keys("All", "Shooter", "Soldier", "Assassin", "Tank", "Magic", "Assist"),
                                 click<&This::Fill>};
    Ctl<UICheckBox> ownBox{this, "OwnBox", click<&This::Fill>};   // only heroes the player owns
    Ctl<UIList> heroList{this, "HeroList", rows<SkillPositionSelectHeroIndex>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>},
        confirmButton{this, "ConfirmBtn", click<&This::OnConfirm>};

    void OnStart() override { radioGroup->SelectRadio("All"); }
    void OnShow() override;
    void OnSelectPage(int page);
    void OnGoods(GoodsType type);
    void Fill();
    void OnConfirm();

    std::vector<const HeroItemData*> curHeroList_;
    int curSelectPage_ = 0;
    std::map<int, bool> ticked_;   // heroes that the player has tapped but not confirmed yet
};
}   // namespace GameUI
