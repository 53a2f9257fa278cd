/*
 * Declares a team's tournament history as a list of cards, and a ranking of teams. In the history
 * panel open_ says which card is expanded; a card holds its own tournament and lists the battles
 * in rows that keep a reference back to it. TeamId and DetailsPanel are virtual, so the same panel
 * serves the player's team and a viewed one. The ranking has two lists whose rows share one base
 * and its Show method.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll_rect.h"
#include "lobby/tournaments/tournament_records.h"

namespace GameUI {
// The tournaments of the player's team: a card for each, which opens to show its battles.
class LobbyBattleTeamSeasonPanel : public UIPanelBusinessBase {
protected:
    using This = LobbyBattleTeamSeasonPanel;
    virtual std::string TeamId() const;   // the team whose records are shown
    // A variant for another team has to override this together with TeamId, or its records would
    // be paired with the details panel of the player's own team.
    virtual const char* DetailsPanel() const { return "LobbyDetailsPanel"; }

private:
    class Card final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        class Battle final : public UIListItemBusiness {
        public:
            // The row keeps the reference and not a copy, so the card must outlive its battle
            // rows.
            explicit Battle(Card& card) : card_(card) {}

        private:
            void OnRefresh() override;
            void OnClick() override;

            // Groups the controls of one team, so the same Show can fill either half of the row.
            // The controls take the Battle as their owner, because Side itself is not a
            // ControlOwner.
            struct Side {
                Side(ControlOwner* owner, const char* medal, const char* name, const char* state,
                     const char* kill)
                    : medal(owner, medal),
                      nameText(owner, name),
                      stateText(owner, state),
                      killText(owner, kill) {}

                void Show(const SessionJoinTeamInfo* team) const;
                Ctl<UIImage> medal;
                Ctl<UIText> nameText, stateText, killText;
            } self{this, "SelfTeamMedal", "SelfTeamShortNameText", "SelfBattleStateText", "selfKillText"},
                other{this, "OtherTeamMedal", "OtherTeamShortNameText", "OtherBattleStateText",
                      "otherKillText"};
            Ctl<UIText> battleNameText{this, "BattleNameText"}, battleDateText{this, "BattleDateText"};
            Card& card_;
        };

        void OnRefresh() override;
        void OnCheck(UICheckBox&, bool on);
        void ShowBattles(bool open);
        // Both check boxes call OnCheck, so a tap is handled in the same way whichever of the two
        // is visible.
        Ctl<UICheckBox> checkBox{this, "NormalStateCheck", click<&Card::OnCheck>},
            hotStateCheckBox{this, "HotStateCheck", click<&Card::OnCheck>};
        Ctl<UIComponent> expandRoot{this, "MsgRoot"}, recordScroll{this, "RecordScroll"},
            noMore{this, "NoMore"};
        Ctl<UIImage> normalBg{this, "NormalBg"}, hotBg{this, "HotBg"}, rankIcon{this, "RankIcon"};
        Ctl<UIText> stateText{this, "stateText"}, dateText{this, "dateText"}, nameText{this, "NameText"};
        Ctl<UIList> listContent{this, "listContent", rows<Battle>};
        // Held by value: the card has its own copy and doesn't point into a list that may be
        // replaced by a later query.
        BattleTeamTournament tournament_;
    };

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void QueryTournamentData();
    void Open(int index);   // -1: closes the open card
    void ShowTournaments();
    // Refreshes the whole card list, unlike Card::ShowBattles, which takes the open flag for a
    // single card.
    void ShowBattles() { contentList->RefreshAll(); }
    void ShowRecord();

    Ctl<UIScrollRect> scroll{this, "ScrollViewPort"};
    Ctl<UIList> contentList{this, "Content", rows<Card>};
    Ctl<UIImage> noMore{this, "NoMore"};
    static constexpr float cardWidth = 270;
    int open_ = -1;                // the open card, which fills the screen
    // An id and not an index like open_, so it still names the same tournament if the list comes
    // back in another order.
    int returnTournamentId_ = 0;   // opened again when the player returns from a battle record
};

// The tournaments of the team being viewed.
class LobbyBattleTeamOtherSeasonPanel final : public LobbyBattleTeamSeasonPanel {
    std::string TeamId() const override;
    const char* DetailsPanel() const override { return "LobbyDetailsPanel_Other"; }
};

// The best teams, with the player's own above them.
class LobbyBattleTeamRankPanel final : public UIPanelBusinessBase {
    class Row : public UIListItemBusiness {
    protected:
        void Show(const TournamentTeam& team, int order, bool isOwn);   // order 0: no place
        Ctl<UIImage> checkmarkImage{this, "CheckmarkImg"};

    private:
        // No1Img is at index 0 and No3Img at index 2, so a place counted from 1 needs 1 taken off
        // before it is used here.
        Ctl<UIImage> medals[3] = {{this, "No1Img"}, {this, "No2Img"}, {this, "No3Img"}},
                     headIcon{this, "HeadIcon"};
        Ctl<UISpriteText> rankText{this, "RankNum"};
        Ctl<UIText> noRankText{this, "NoRank"}, lNameText{this, "LNameText"}, sNameText{this, "sNamelText"},
            scoreNumText{this, "ScoreNumText"};
    };

    class PlayerListUIListItemBusiness final : public Row {
        void OnRefresh() override;
    };

    class WorldListUIListItemBusiness final : public Row {
        const TournamentTeam* Team() const;
        void OnRefresh() override;
        void OnClick() override;
    };

    // The two lists differ in their row type: a row of worldList handles clicks, while one of
    // playerList adds no click handler.
    Ctl<UIList> playerList{this, "PlayerList", rows<PlayerListUIListItemBusiness>},
        worldList{this, "WorldList", rows<WorldListUIListItemBusiness>};
    void OnShow() override;
    void Refresh();
};
}   // namespace GameUI
