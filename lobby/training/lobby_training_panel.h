/*
 * Declares the training camp screen and the rows of its list. A row keeps no copy of its battle
 * but looks it up in the table, and hands a click on its main button to the panel, which decides
 * whether the player may enter. Collecting a reward goes from the row straight to the lobby.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_list_item.h"
#include "lobby/training/training_item_data.h"
#include "net/message_args.h"

// If true, OnShow skips its own check for a reward; a LobbyTraining_GuideDone event still starts
// one.
inline constexpr PanelValue<bool> skipsGuide{"DisGuide"};   // the guide to a reward

namespace GameUI {
// The training camp: its battles in order, the player's progress, and their rewards.
class LobbyTrainingPanel final : public UIPanelBusinessBase {
public:
    struct TrainingItemView final : PanelRow<LobbyTrainingPanel> {
        using PanelRow::PanelRow;
        Ctl<UIButton> enterButton{this, "MainButton", click<&TrainingItemView::OnEnter>},
            getButton{this, "GetButton", click<&TrainingItemView::OnGet>};
        Ctl<UIRawImage> backImage{this, "imgBack"};
        Ctl<UIText> nameText{this, "txtName"}, rewardText{this, "txtReward"};
        Ctl<UIComponent> reward{this, "comRewards"}, locked{this, "comLock"}, passed{this, "comPassed"},
            notOpen{this, "comNotOpen"}, redPointImage{this, "Redpoint"};
        void OnRefresh() override;
        void OnEnter();
        void OnGet();
        // Needs a row that has an entry, as the result of the lookup is dereferenced unchecked.
        const TrainingItemData& Data() const;
    };

private:
    using This = LobbyTrainingPanel;
    Ctl<UIList> trainingList{this, "Trainings", rows<TrainingItemView>};
    Ctl<UIComponent> maskView{this, "MaskPanel"};   // covers everything while a battle is created

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    // Redraws the rows without showing the list anew, which is enough because progress changes
    // their state and not which battles there are.
    void RefreshTrainingItems() { trainingList->RefreshAll(); }
    void OnResultCode(const ResultCodeArgs& result);
    void OnClickEnterBtn(const TrainingItemData& item);
    void OnConfirmed(bool yes);
    void CheckRewardGuideSoon();
    void CheckRewardGuide();

    // Set by a click that leads to the confirmation, and read when the player agrees.
    SceneType chosenScene_{};
};
}   // namespace GameUI
