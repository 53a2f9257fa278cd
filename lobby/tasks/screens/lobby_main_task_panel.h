/*
 * Declares the main task panel with one row class for each of its two lists. Title rows tell the
 * panel which level was chosen, and goods rows read that level back from the panel's focusLv_, so
 * the panel is the only link between the two lists. The manager's events reach the panel, which
 * then refreshes the rows.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/tasks/main_tasks.h"

namespace GameUI {
// The main tasks: a strip of levels, and the entries of the selected one.
class LobbyMainTaskPanel final : public UIPanelBusinessBase {
    using This = LobbyMainTaskPanel;

    // One task entry of the level in focus. OnRefresh has to run first, because ShowProgress,
    // ShowItem and both click handlers work from the taskItemData_ it stores.
    class GoodsListBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        Ctl<UIImage> iconImage{this, "IconImage"}, overImage{this, "OverImage"}, propIcon{this, "Image"};
        Ctl<UIText> text1{this, "Text1"}, text2{this, "Text2"}, text3{this, "Text3"}, text4{this, "Text4"},
            startButtonText{this, "StartButtonText"}, propLevelText{this, "Level"},
            propCountText{this, "Count"};
        Ctl<UIButton> startButton{this, "StartButton", click<&GoodsListBusiness::OnClickStartBtn>},
            getButton{this, "GetButton", click<&GoodsListBusiness::OnClickGetBtn>};
        Ctl<UIComponent> propItem{this, "PropItem"};
        Ctl<UITipItem> propTip{this, "Tip"};

        void OnRefresh() override;
        void ShowProgress();
        void ShowItem();
        void OnClickStartBtn();
        void OnClickGetBtn();
        // A copy, so the buttons act on the entry the row shows even if the manager's lists change
        // in the meantime.
        MainTaskItemData taskItemData_;
    };

    // Levels alternate between the two sides of the strip; a row has both places.
    class TitleListBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        static constexpr int sideCount = 2;
        // The controls are numbered from 1 but indexed from 0: pos[0] is "LvPos1" and pos[1] is
        // "LvPos2". The same index means the same side in all the rows of controls below.
        CtlRow<UIComponent> pos{this, "LvPos{0}", sideCount, 1}, line{this, "LineRect{0}", sideCount, 1};
        CtlRow<UIButton> btn{this, "Btn{0}", sideCount, 1};
        CtlRow<UIImage> bg{this, "Bg{0}", sideCount, 1}, selected{this, "Image{0}", sideCount, 1},
            redImage{this, "RedImage{0}", sideCount, 1};
        CtlRow<UIText> text{this, "TextTitle{0}", sideCount, 1};

        void OnInit() override;
        void OnRefresh() override;
        void OnSelected(bool value) override;
        void OnButton() const;
    };

    Ctl<UIScroll> goodsScroll{this, "GoodsView"}, titleScroll{this, "TitleView"};
    Ctl<UIList> goodsList{this, "GoodsList", rows<GoodsListBusiness>},
        titleList{this, "TitleList", rows<TitleListBusiness>};
    // The level whose entries are listed. It is set before goodsList is shown, and its starting 0
    // is replaced when the panel opens.
    int focusLv_ = 0;

    void OnInit(UIPanel&) override;
    void OnShow() override;
    // Called by OnShow and again as an event handler, so it has to cope with lists that are
    // already filled.
    void CreateMainTaskLevelItem();
    void ScrollToChosen();
    void OnClickLvItemCallBack(int index);
    void UpdateResults();
    void RefreshMainTaskView(int level);
};
}   // namespace GameUI
