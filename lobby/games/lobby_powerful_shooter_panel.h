/*
 * Binds the shooter's controls by their names in the layout and connects them with the shared
 * model. Each list creates its rows from one of the nested classes, which read the model by their
 * own position. Presses only send actions to the helper, and the screen changes when the model
 * reports back. The reel works through OnPlace while it turns and OnLanded when it stops.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/rotate_selected.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/games/shooter.h"
#include "lobby/ranks/screens/rank_rows.h"
#include "lobby/windows/window_get_item_panel.h"

namespace GameUI {
// The ring of prizes, the buttons to draw, the prizes of the current draw, and the ranking by goals.
class LobbyPowerfulShooterPanel final : public UIPanelBusinessBase {
    using This = LobbyPowerfulShooterPanel;
    using Action = PowerfulShooterAction;

    // A place on the ring. Its selection is the running light: the reel selects one place after
    // another.
    class Prize final : public UIListItemBusiness {
        Ctl<UIText> nameText{this, "uiName"};
        Ctl<UIImage> selectedImage{this, "SelectedImg"}, bgImage{this, "bgskin"}, iconImage{this, "uiIcon"},
            ownedImage{this, "isHad"};
        Ctl<UIFxImage> ribbonBg{this, "bgskin_caidai"};   // around a big prize
        void OnRefresh() override;
        void OnSelected(bool selected) override { selectedImage->SetActive(selected); }
    };

    // A row of the ranking. Drawing and clicking both get their player from Data, so a derived row
    // only has to override that.
    class PowerfulShooterRankItem : public RankRow {
    public:
        PowerfulShooterRankItem() = default;

    protected:
        virtual const PowerfulShooterRankData* Data() const;

    private:
        Ctl<UIText> goalNumText{this, "GoalNum"};
        void OnRefresh() override;
        void OnClick() override;
    };

    // The player's own row: its data doesn't depend on a position in the ranking.
    class OwnRow final : public PowerfulShooterRankItem {
        const PowerfulShooterRankData* Data() const override;
    };

    // The controls of one draw button, whose names share a beginning: Btn5 gives Btn5_btn,
    // Btn5_word, Btn5_text, Btn5_SignText and Btn5_sign.
    struct DrawButton {
        DrawButton(ControlOwner* owner, const std::string& name)
            : button{owner, name + "_btn"},
              wordText{owner, name + "_word"},
              priceText{owner, name + "_text"},
              discountText{owner, name + "_SignText"},
              sign{owner, name + "_sign"} {}

        Ctl<UIButton> button;
        Ctl<UIText> wordText, priceText, discountText;
        Ctl<UIImage> sign;
    };

    Ctl<UIList> prizeList{this, "tigetMachineList", rows<Prize>},
        rewardList{this, "RewardList", rows<GetItemBusiness>},
        list{this, "uiList", rows<PowerfulShooterRankItem>}, playerList{this, "playerList", rows<OwnRow>};
    Ctl<UIComponent> curve{this, "curve"};   // with the light that runs around the ring
    Ctl<UIComponent> buttonView{this, "PowerfulShooterBtnView"},
        rewardView{this, "PowerfulShooterRewardView"}, rankView{this, "PowerfulShooterRankView"};
    Ctl<UIText> skillNumberText{this, "SkillNumberText"}, descTimeText{this, "desTime"},
        rewardNumberText{this, "RewardNumberText"};
    Ctl<UIImage> skillFill{this, "SkillFill"};
    Ctl<UIFxImage> ribbonEffect{this, "bigcaidai"};   // played when a big prize was won
    // The order matters, since each button belongs to the offer at the same position in the
    // model's BtnList. How many draws it makes comes from that offer, not from the name here.
    DrawButton drawButtons[3]{{this, "Btn1"}, {this, "Btn5"}, {this, "Btn10"}};
    Ctl<UIButton> closeButton{this, "closeBtn", click<&This::OnClose>},
        descButton{this, "desBtn", click<&This::OnRules>},
        rewardButton{this, "rewardBtn", click<&This::OnRankRules>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void Refresh();
    void OnShootNum(int index);
    void OnShooting(bool shooting);
    // Called for the places that the reel reaches. OnLanded later reads this selection to learn
    // where it stopped.
    void OnPlace(int place) { prizeList->SelectAtIndex(place); }
    void OnLanded();
    void OnDraw(UIButton& button);
    // Only asks for the screen to be hidden; OnHide does the cleaning up.
    void OnClose() { PowerFulShooterHelper::Notification(Action::HIDE_LobbyPowerfulShooterPanel); }
    void OnRules() { PowerFulShooterHelper::Notification(Action::SHOW_RULE); }
    void OnRankRules() { PowerFulShooterHelper::Notification(Action::SHOW_RANK_RULE); }
    RotateSelected* reel_ = nullptr;   // from the layout; null if it has none
    float speed_ = 0;                  // the reel's seconds for the first prize

public:
    // This is the model's own list, which grows during a draw, so don't keep positions in it.
    const std::vector<GetItemData>& Rewards() const;
};
}   // namespace GameUI
