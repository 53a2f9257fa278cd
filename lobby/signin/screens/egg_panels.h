/*
 * Declares two screens that open rewards, eggs in a 3D loop view and cards in a list, over one
 * base that owns the course of an opening. A screen passes the chosen subject to Claim; when the
 * lobby has answered, the base asks BreakOpen how long the animation lasts, and shows the rewards
 * it kept once that time is over. What a screen displays comes from its own Refresh. Both draw
 * their reward lists with the same row class and supply only the list to read from.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_3d_scroll_view.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/signin/task_bound.h"

namespace GameUI {
// A possible reward in an egg or behind a card.
class BoundRewardRow : public UIListItemBusiness {
protected:
    // Returned by reference, so an implementation has to name a list that outlives the call, never
    // one it has just built.
    virtual const std::vector<BoundRewardData>& Rewards() const = 0;

private:
    void OnRefresh() override;
    Ctl<UIImage> icon{this, "imgIco"}, experienceTag{this, "experienceTag"};
    Ctl<UIText> levelText{this, "txtLevel"};
    Ctl<UITipItem> tip{this, "TipItem"};
};

// Common to both screens: opening something requests it from the lobby, shows how it breaks, and then its
// contents. Until then the lobby's updates are ignored, as they would bring the next one to the front and
// break that instead.
class BoundActivePanel : public UIPanelBusinessBase {
protected:
    // Protected, as both screens have an OnShow of their own: an override replaces this one, and
    // the base's part runs only if the override calls it.
    void OnShow() override;
    void OnHide() override;
    void Claim(int subject);
    // Starts the screen's own animation and returns its length, so the base can time the reward
    // without knowing about eggs or cards.
    virtual float BreakOpen() = 0;   // duration in seconds
    virtual void Refresh(bool all) = 0;
    // Virtual so that a screen can change the flag before the base acts on it, as the card screen
    // does.
    virtual void OnUpdated(int isAll);

private:
    void OnReward(const EventArg& argument);
    void OnNoAnswer();
    void ShowReward();
    std::vector<GetItemData> rewards_;   // not shown yet
    bool opening_ = false;
    Ref<ITimer> timer_;
};

// The egg hunt.
class LobbyEasterEggActivePanel final : public BoundActivePanel {
    using This = LobbyEasterEggActivePanel;

    class EasterEggItemBusiness final : public UI3DItemBusiness {
        void OnRefresh(Object*) override;
        void LateUpdate() override;
        Ctl<UIImage> boxImage{this, "Box"}, eggImage{this, "EggImg"}, brokenImage{this, "BrokenImg"},
            tagImage{this, "specialTagImg"};
        Ctl<UIComponent> gotStateImage{this, "StateImg"};
    };

    // Differs from the card screen's row only in where the rewards come from; drawing and controls
    // are inherited.
    struct RewardShowItemBusiness final : BoundRewardRow {
        const std::vector<BoundRewardData>& Rewards() const override;
    };

    Ctl<UI3DLoopScrollView> eggLoopView{this, "Egg3DView"};
    Ctl<UIButton> closeButton{this, "CloseBtn", click<&This::CloseUI>},
        shareButton{this, "ShareBtn", click<&This::OnShare>},
        operationButton{this, "OpBtn", click<&This::OnOperation>},
        turnPreButton{this, "TurnPreButton", click<&This::OnPrevious>},
        turnNextButton{this, "TurnNextButton", click<&This::OnNext>};
    Ctl<UIText> ruleNameText{this, "RuleNameText"}, ruleContentText{this, "RuleContentText"},
        taskDescText{this, "TaskMsgDesText"}, opTitleText{this, "OpBtnTitle"}, dateText{this, "DateText"},
        eggNameText{this, "EggNameText"};
    Ctl<UIList> rewardShowList{this, "RewardContent", rows<RewardShowItemBusiness>};
    Ctl<UIComponent> received{this, "Received"};
    Ctl<UIFxImage> openEffect{this, "OpenEffect"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnUpdate() override;
    // Private here although protected in the base: the base still reaches both overrides, since
    // access is checked against its own declaration.
    void Refresh(bool all) override;
    float BreakOpen() override;
    void ShowTask();
    const TaskActiveSubject* Front() const;   // null if there is none
    void Turn(int step);
    // Refreshes the scroll view alone and leaves the texts and the reward list as they are.
    void OnBroken() { eggLoopView->Refresh(); }
    void OnPrevious() { Turn(-1); }
    void OnNext() { Turn(1); }
    void OnShare();
    void OnOperation();
    // Starts at -1, which equals no zero-based index.
    int shown_ = -1;
};

// The wizards' cards.
class LobbyBestWizardActivePanel final : public BoundActivePanel {
    using This = LobbyBestWizardActivePanel;

    class Card final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;
        // Public because the screen that contains this class has no special access to its private
        // members. Returns a float like BreakOpen, which needs a duration.
        float Tear(int effect, float seconds);

    private:
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIFxImage> fullEffect{this, "FullEffect"}, brokenEffect{this, "BrokentEffect"};
        Ctl<UIImage> selectEffect{this, "SelectFx"}, brokenIcon{this, "BrokenIcon"}, icon{this, "Icon"},
            messageImage{this, "MsgImg"};
        Ctl<UIText> indexLabel{this, "IndexLabel"}, titleLabel{this, "titleLabel"};
        Ctl<UIComponent> infoComponent{this, "InfoPanel"};
    };

    struct LobbyRewardShowItemListItemBusiness final : BoundRewardRow {
        const std::vector<BoundRewardData>& Rewards() const override;
    };

    // goButton and getButton share OnOperation, which gets no argument and so cannot tell which
    // was pressed; what happens must follow from the selected card.
    Ctl<UIButton> shareButton{this, "BtnShare", click<&This::OnShare>},
        closeButton{this, "BtnClose", click<&This::CloseUI>},
        helpButton{this, "BtnHelp", click<&This::OnHelp>}, goButton{this, "BtnGo", click<&This::OnOperation>},
        getButton{this, "BtnGet", click<&This::OnOperation>};
    Ctl<UIText> dateText{this, "DateText"}, doneStateText{this, "DoneStateText"},
        taskDescText{this, "TaskDes"};
    // The strings are the names by which controls are found, and the test looks up BrocastList
    // with the same spelling. A name changed here alone would no longer match.
    Ctl<UIList> rewardsList{this, "RewardsList", rows<LobbyRewardShowItemListItemBusiness>},
        broadcastList{this, "BrocastList", rows<Card>};
    Ctl<UIScroll> broadcastScroll{this, "BroacastScroll"};

    void OnShow() override;
    // Drops the flag that arrives, so even an update of all subjects is handled as a partial one.
    void OnUpdated(int) override { BoundActivePanel::OnUpdated(false); }   // the selection stays
    void Refresh(bool all) override;
    float BreakOpen() override;
    void SelectNext();
    void ShowTask();
    const TaskActiveSubject* Selected() const;
    void OnShare();
    void OnHelp();
    void OnOperation();
};
}   // namespace GameUI
