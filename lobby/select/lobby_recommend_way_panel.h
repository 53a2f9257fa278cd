/*
 * Declares the lane panel with two kinds of rows: one shows a teammate or a note in a lane's list,
 * the other offers a lane to choose. Both turn a position into a lane, the first through its type
 * and the second through its index. Neither holds a pointer to the panel; they read the shared
 * managers directly.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/select/recommend_way_mgr.h"

namespace GameUI {
// The map's lanes with the teammates who want to play there, and the player's own choice.
class LobbyRecommendWayPanel final : public UIPanelBusinessBase {
    using Way = GameData::RecommendWay::RecommendWayType;

    // A teammate in a lane, or a note that nobody has chosen it.
    struct RecommendWayListUIListItemBusiness : UIListItemBusiness {
        // The lane is fixed when the row is built, since the index only gives the position within
        // that lane's list.
        explicit RecommendWayListUIListItemBusiness(Way way) : way(way) {}
        void OnRefresh() override;
        Ctl<UIComponent> hasBar{this, "HasBar"}, emptyBar{this, "EmptyBar"}, selfFrame{this, "SelfFrame"},
            otherFrame{this, "OtherFrame"}, bubble{this, "Bubble"};
        Ctl<UIImage> headIcon{this, "HeadIcon"};
        Ctl<UIText> wayText{this, "WayText"}, descText{this, "DesText"};
        const Way way;
    };

    // Carries the lane in its type, so that rows<> can be given a row type for each lane that
    // needs no constructor arguments.
    template <Way lane> struct LaneRow final : RecommendWayListUIListItemBusiness {
        LaneRow() : RecommendWayListUIListItemBusiness(lane) {}
    };

    struct SelectWayListUIListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        void OnSelectBtnClick();
        // Static, so that the confirm dialog's callback can call it without a row.
        static void SendProtocolToLobby(Way way);
        // Row 0 is Way(1) and row 4 is Way(5), the same mapping that OnRefreshRecommendWay uses
        // for the lists.
        Way RowWay() const { return Way(Index() + 1); }
        Ctl<UIComponent> selected{this, "Selected"}, tip{this, "Tip"};   // tip: the lane suits the hero
        Ctl<UIText> wayText{this, "WayText"};
        Ctl<UIButton> selectButton{this, "SelectBtn",
                                   click<&SelectWayListUIListItemBusiness::OnSelectBtnClick>};
    };

    // Sizes both the lane lists and the choice list, so a new lane needs a higher count, another
    // entry in lists and a matching Way value.
    static constexpr int laneCount = 5;
    // The order must follow the Way values: the refresh fills by position while each row reads the
    // lane of its type, and the two have to agree.
    Ctl<UIList> lists[laneCount] = {{this, "WayUpList", rows<LaneRow<Way::Way_Up>>},
                                    {this, "WayMiddleList", rows<LaneRow<Way::Way_Middle>>},
                                    {this, "WayDownList", rows<LaneRow<Way::Way_Down>>},
                                    {this, "WayJungleList", rows<LaneRow<Way::Way_Jungle>>},
                                    {this, "WayAssistList", rows<LaneRow<Way::Way_Assist>>}};
    Ctl<UIList> selectWayList{this, "SelectWayList", rows<SelectWayListUIListItemBusiness>};
    Ctl<UIButton> closeButton{this, "CloseBtn", click<&LobbyRecommendWayPanel::CloseUI>};
    Ctl<UIFxImage> upEffect{this, "UpFxImg"}, middleEffect{this, "MiddleFxImg"},
        downEffect{this, "DownFxImg"}, assistEffect{this, "AssistFxImg"},
        upJungleEffect{this, "UpJungleFxImg"}, downJungleEffect{this, "DownJungleFxImg"};

    void OnShow() override;
    void OnRefreshRecommendWay();
};
}   // namespace GameUI
