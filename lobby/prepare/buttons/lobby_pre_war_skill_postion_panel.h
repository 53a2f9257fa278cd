#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_select.h"
#include "core/ui/touch/ui_gesture.h"

struct UserSettingArgs;

namespace GameUI {
// Arranges the skill buttons for battles: the player drags one onto another, and they swap places. Each page
// has its own layout and name.
class LobbyPreWarSkillPostionPanel final : public UIPanelBusinessBase {
    using This = LobbyPreWarSkillPostionPanel;

    struct SkillPosSelectBusiness : UISelectBusiness {
        Ctl<UIText> currentNameText{this, "txtCurName"};
        explicit SkillPosSelectBusiness(LobbyPreWarSkillPostionPanel& panel) : panel(panel) {}
        void OnRefresh() override { currentNameText->SetText(panel.NameOf(IndexSelected())); }
        void OnSelected(int index) override { panel.SwitchTo(index); }
        LobbyPreWarSkillPostionPanel& panel;
    };

    struct SkillPosSelectIndexBusiness : PanelRow<LobbyPreWarSkillPostionPanel> {
        Ctl<UIText> contentText{this, "txtContent"};
        using PanelRow::PanelRow;
        void OnRefresh() override { contentText->SetText(panel.NameOf(Index())); }
    };

    // Passes on touches of one place in the layout.
    struct Place : Object {
        Place(LobbyPreWarSkillPostionPanel& panel, UIGesture& area, int index);
        void OnDown(const Gesture& gesture) { panel.OnPickUp(index, gesture.finger); }
        LobbyPreWarSkillPostionPanel& panel;
        const Ref<UIGesture> area;
        const int index;
    };

    Ctl<UIComponent> skillPos{this, "SkillPos"}, ghost{this, "SelectIndex"}, topBar{this, "TopButton"};
    Ctl<UIImage> placeholder{this, "SelectIcon"};   // marks where the dragged button was
    Ctl<UISelect> comboBoxPage{this, "ComboBox", rows<SkillPosSelectIndexBusiness>};
    Ctl<UIButton> editPageNameButton{this, "EditPageNameButton",
                                     click<&LobbyPreWarSkillPostionPanel::OnRename>},
        saveDiyButton{this, "SaveDIY", click<&LobbyPreWarSkillPostionPanel::AskToSave>},
        cancelDiyButton{this, "CancleDIY", click<&LobbyPreWarSkillPostionPanel::OnCancel>},
        resetSkillButton{this, "ResetSkill", click<&LobbyPreWarSkillPostionPanel::OnReset>},
        bindHeroButton{this, "BindHeor", click<&LobbyPreWarSkillPostionPanel::OnBindHero>};

    void OnInit(UIPanel& panel) override;
    void OnDeinit() override;
    void OnShow() override;
    void OnHide() override;

    std::string NameOf(int page) const;
    const std::vector<int>& SavedLayout() const;   // the shown page's
    void SwitchTo(int page);
    void ShowArrangement();
    void ShowEditing();

    void OnPickUp(int place, int finger);
    void OnDrag(const Gesture& gesture);
    void OnDrop(const Gesture& gesture);

    void AskToSave();
    void OnSaveAnswer(bool yes);
    void OnCancel();
    void OnCancelAnswer(bool yes);
    void OnReset();
    void OnResetAnswer(bool yes);
    void OnRename();
    void OnName(const std::string& name);
    void OnBindHero();
    void Undo();
    void Save();
    void OnUserSetting(const UserSettingArgs& setting);

    std::vector<Ref<Place>> places_;
    std::vector<Ref<UIComponent>> icons_;   // by button number
    std::vector<int> order_;                // the layout on the screen
    std::vector<std::string> pageNames_;
    int shownPage_ = 0, wantedPage_ = -1;   // wantedPage_: to be shown once the player has answered
    int draggedPlace_ = -1,
        finger_ = 0;   // the finger that drags the button
    bool hasChanges_ = false, isAsking_ = false;
    Subscriptions whileInitialized_;
    enum class DiySkillSaveType { none, name, skill } diySkillSaveType_{};   // the reason for the last save
};
}   // namespace GameUI
