/*
 * Declares the task window, which holds the tabs and their red marks, and the daily page shown in
 * one of them. The two classes don't call each other: the window refers to its pages by panel
 * name, and both read their state from shared managers when events arrive. On the daily page,
 * controls in different rows that share an index belong to the same reward box.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/tasks/daily_tasks.h"

// Passed when the window is opened to choose a tab; LobbyTaskPanel::OnShow reads it.
inline constexpr PanelValue<int> taskPageIndex{"ShowIndex"};

namespace GameUI {
// The player's tasks: tabs for daily tasks, achievements and main tasks.
class LobbyTaskPanel final : public UIPanelBusinessBase {
    // The order matters, because taskPageIndex selects by position: Day is 0, Achievement 1 and
    // Main 2.
    Ctl<UITab> pages{
        this, "Pages",
        keys("Day=LobbyTaskDayPanel", "Achievement=LobbyAchievementPanel", "Main=LobbyMainTaskPanel")};
    Ctl<UIImage> menuRedImage{this, "MainRedImage"}, mainTaskRedImage{this, "MainTaskRedImage"},
        taskDayRedImage{this, "taskDayRedImage"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void ShowMenuRedImage();
};

// Today's tasks, and the boxes that activity points open.
class LobbyTaskDayPanel final : public UIPanelBusinessBase {
    using This = LobbyTaskDayPanel;

    class Row final : public UIListItemBusiness {
        Ctl<UIImage> iconImage{this, "IconImage"}, overImage{this, "OverImage"};
        Ctl<UIText> text1{this, "Text1"}, text2{this, "Text2"}, text3{this, "Text3"}, text4{this, "Text4"};
        Ctl<UIButton> startButton{this, "StartButton", click<&Row::OnClickStartBtn>},
            getButton{this, "GetButton", click<&Row::OnClickGetBtn>};
        void OnRefresh() override;
        void OnClickStartBtn();
        void OnClickGetBtn();
        // Points into the task table, which the row doesn't own. Each refresh sets it again.
        const TaskItemData* task_ = nullptr;   // null if the tables don't have it
    };

    // Taken from TaskDataMgr, because the same index is used for these controls and for its
    // lsActivityFlag.
    static constexpr int boxCount = int(TaskDataMgr::boxCount);
    // The box number comes first in these names and starts at 1: closed[0] is "1Image1" and
    // opened[0] is "1Image2".
    CtlRow<UIImage> closed{this, "{0}Image1", boxCount, 1}, opened{this, "{0}Image2", boxCount, 1},
        taken{this, "{0}GetImage", boxCount, 1};
    CtlRow<UIText> thresholds{this, "{0}Text", boxCount, 1};
    CtlRow<UIComponent> waiting{this, "{0}Image3", boxCount, 1};
    CtlRow<UITipItem> tips{this, "{0}Tips", boxCount, 1};
    CtlRow<UIFxImage> glow{this, "{0}Fx", boxCount, 1};
    // OnClickAwardBox searches this row to learn which box was tapped, so its order has to match
    // the table of boxes.
    CtlRow<UIButton> buttons{this, "Item{0}", boxCount, 1};
    Ctl<UIText> activeText{this, "ActiveText"};
    Ctl<UIImage> activeSlider{this, "ActiveSlider"};
    Ctl<UIList> taskList{this, "Content", rows<Row>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void Refresh();
    void CreateDayTask();
    // Can be called on its own when only the points change, which leaves the task list as it is.
    void ShowActivity();
    void OnClickAwardBox(UIButton& button);
};
}   // namespace GameUI
