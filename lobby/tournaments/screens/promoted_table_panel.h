#pragma once
#include "core/panels/panel.h"
#include "lobby/tournaments/screens/binary_tree.h"
#include "lobby/tournaments/tournament_model.h"

namespace GameUI {
// The knockout table: the last eight teams on their way to the final, and the match for the third place.
class LobbyBattleTeamPromotedTablePanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamPromotedTablePanel;
    using GetNode = TeamPromotedTreeNode (BattleTeamPromotedTableMsg::*)(int level, int node) const;

    // A team's place. It also has the lines to the next place, for each half of the table: as elbows they
    // lead down from the upper one of two teams, or up from the lower one.
    class Node final : public AbstractTreeNodeBusiness, public ControlOwner {
    public:
        Node(const This& panel, GetNode getNode) : panel_(panel), getNode_(getNode) {}

    private:
        struct Line {
            Line(ControlOwner* owner, const char* light, const char* grey)
                : light(owner, light), grey(owner, grey) {}

            Ctl<UIImage> light, grey;
        };

        void OnInit(UIListItem& item) override;
        void OnRefresh(int levelIndex, int nodeIndex) override;
        void RefreshState(int levelIndex, int nodeIndex, const Vector2& selfPos,
                          const Vector2& parentPos) override;
        void OnInteraction();

        Ctl<UIComponent> messageRoot{this, "MsgGroup"};
        Ctl<UIImage> tag{this, "Tag"}, used{this, "BtnBG1"}, empty{this, "BtnBG2"},
            teamMedal{this, "TeamMedal"};
        Ctl<UIText> teamLNameText{this, "TeamLNameLabel"}, stateText{this, "stateText"},
            dirtyText{this, "DirtyStateText"};
        Ctl<UIButton> interactionButton{this, "IntercationBtn", click<&Node::OnInteraction>};
        // Controls for the left half, then for the right half.
        Ctl<UIComponent> diffRoots[2] = {{this, "LeftDiffRoot"}, {this, "RihgtDiffRoot"}},
                         sameRoots[2] = {{this, "LeftSameRoot"}, {this, "RightSameRoot"}};
        Line upper[2] = {{this, "LeftUpDiffLightLine", "LeftUpDiffGrayLine"},
                         {this, "RightUpDiffLightLine", "RightUpDiffGrayLine"}},
             lower[2] = {{this, "LeftDownDiffLightLine", "LeftDownDiffGreyLine"},
                         {this, "RightDownDiffLightLine", "RightDownDiffGreyLine"}},
             same[2] = {{this, "LeftSameLightLine", "LeftSameGrayLine"},
                        {this, "RightSameLightLine", "RightSameGrayLine"}};
        Weak<UIListItem> item_;
        const This& panel_;
        const GetNode getNode_;
        TeamPromotedTreeNode node_;
    };

    Ctl<BinaryTree> championTree{this, "ChampionTree"}, thirdPlaceTree{this, "ThirdPlaceTree"};
    Ctl<UIText> leftEightText{this, "LeftEightModeLabel"}, rightEightText{this, "RightEightModeLabel"},
        leftFourText{this, "LeftFourModeLabel"}, rightFourText{this, "RightFourModeLabel"},
        championText{this, "ChampionModeLabel"}, timeLabel{this, "TimeLabel"}, gameLabel{this, "GameLabel"};
    Ctl<UIButton> closeButton{this, "CloseBtn", click<&This::OnClose>};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnDeinit() override;
    void OnClose();
    TournamentSettingMsg shown_;
    int lastCpId_ = 0;
};
}   // namespace GameUI
