/*
 * Declares the panel of the player's own legion and the dialogs reached from it: level, donation,
 * settings and required rank. Controls are bound to named widgets, and buttons to methods, where
 * they are declared. Legion data isn't stored here; the fields hold what the display needs between
 * events, such as pending requests and the level last shown. The rank list gets its initial row
 * through a panel value and returns the choice by event.
 */
#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_switch.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/legion/screens/legion_parts.h"
#include "protocol/messages/setting_flags.h"

// Declared with its underlying type, so methods can take it by value without the shop's headers.
enum class GoodsType : int;

inline constexpr PanelValue<int> selectedRank{"SelectedIndex"};   // of LobbyLegionMoreLadderLevelPanel

namespace GameUI {
// The player's legion at a glance.
class LobbyLegionInfoPanel final : public LegionPanel {
    using This = LobbyLegionInfoPanel;
    Ctl<UIImage> badgeImage{this, "ImgBadge"}, levelUpRedImage{this, "LevelUpRedImage"};
    Ctl<UIText> legionNameText{this, "TxtLegionName"}, legionLevelText{this, "TxtLegionLev"},
        legionResText{this, "TxtLegionRes"}, reqLadderLevelText{this, "TxtReqLadderLevel"},
        memberCountText{this, "TxtMemberCount"}, weekActiveText{this, "TxtWeekActive"},
        inRankText{this, "TxtInRank"}, declarationText{this, "TxtDeclaration"},
        announcementText{this, "TxtAnnou"}, legionResQqText{this, "TxtLegionResQQ"},
        legionResWcText{this, "TxtLegionResWC"};
    Ctl<UINameBar> commanderBar{this, "TxtCommander"};
    Ctl<UIFxImage> levelUpEffect{this, "FxImgLevelUp"};
    Ctl<UIButton> editDeclarationButton{this, "BtnEditDeclaration", click<&This::OnEditDeclaration>},
        editAnnouncementButton{this, "BtnEditAnnou", click<&This::OnEditAnnouncement>},
        levelUpButton{this, "BtnLevelUp", click<&This::OnLevelUp>},
        managerButton{this, "BtnManager", click<&This::OnManage>},
        donateButton{this, "BtnDonate", click<&This::OnDonate>},
        helpButton{this, "BtnHelp", click<&This::OnHelp>};
    void OnShow() override;
    void OnHide() override;
    void Refresh();
    void RefreshLevel();
    void ShowLevel(bool celebrates);
    // The delayed half of RefreshLevel, and the one caller that allows a celebration.
    void OnLevelTime() { ShowLevel(true); }
    void RefreshAnnouncement();
    void RefreshDeclaration();
    void OnActivity(std::int64_t gain);
    void OnRedImage(int tag);
    // Depends on the level table alone, not on rights, funds or activity.
    bool HasNextLevel() const;
    void OnEditDeclaration();
    void OnEditAnnouncement();
    void OnLevelUp();
    void OnManage();
    void OnDonate();
    void OnHelp();
    // Set while a level change waits to be shown, otherwise null. OnHide relies on this.
    Ref<ITimer> lvUpEffTimer_;
    int shownLevel_ = 0;   // 0: nothing shown yet
};

// What the next level gives and costs.
class LobbyLegionLevelUpPanel final : public LegionPanel {
    using This = LobbyLegionLevelUpPanel;
    Ctl<UIImage> badgeImage{this, "ImgBadge"};
    Ctl<UIText> legionNameText{this, "TxtLegionName"}, legionLevelText{this, "TxtLegionLev"},
        effectCountText{this, "TxtEffectCount"}, effectBattleText{this, "TxtEffectBattle"},
        needMoneyText{this, "TxtNeedMoney"}, needActiveText{this, "TxtNeedActive"};
    Ctl<UIButton> levelUpButton{this, "BtnLevelUp", click<&This::OnLevelUp>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    void OnShow() override;
    void Refresh();
    void OnLevelUp();
};

// Donates diamonds to the legion's funds.
class LobbyLegionDonatePanel final : public LegionPanel {
    using This = LobbyLegionDonatePanel;
    Ctl<UIInputField> inputField{this, "InputField"};
    Ctl<UIText> currentText{this, "TxtCurent"};
    // The numbers are steps added to the typed amount. "AddMax" adds 100 rather than everything
    // the player owns; Change keeps the result within the limits.
    Ctl<UIButton> minusButton{this, "Minus", click<&This::OnStep<-10>>},
        addButton{this, "Add", click<&This::OnStep<10>>},
        addMaxButton{this, "AddMax", click<&This::OnStep<100>>},
        sendButton{this, "BtnSend", click<&This::OnSend>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    // The smallest donation that OnSend accepts. Change raises lower amounts to it, unless the
    // player owns less.
    static constexpr int minAmount = 10;
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void ShowFunds();
    int Amount();
    // The result is dropped on purpose: the call matters for what TypedAmount does to the field
    // while the player types. The minimum isn't applied yet, or typing "25" would be disturbed
    // after the "2".
    void OnTyped() { Amount(); }
    void OnTypedAll();
    template <int step> void OnStep() { Change(step); }
    // A step of 0 is valid and only enforces the limits.
    void Change(int step);
    void OnSend();
    void OnDone();
};

// The leaders' settings: the name, the badge, and who may join.
class LobbyLegionManagePanel final : public LegionPanel {
    using This = LobbyLegionManagePanel;
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>},
        okButton{this, "BtnOk", click<&This::CloseUI>}, badgeButton{this, "BtnBadge", click<&This::OnBadge>},
        nameButton{this, "BtnName", click<&This::OnName>},
        reqLadderLevelMoreButton{this, "BtnReqLadderLevelMore", click<&This::OnMore>},
        reqLadderLevelDownButton{this, "BtnReqLadderLevelDown", click<&This::OnStep<-1>>},
        reqLadderLevelUpButton{this, "BtnReqLadderLevelUp", click<&This::OnStep<1>>};
    // Each switch has two positions, 0 for a cleared and 1 for a set flag. Both flags have names
    // that begin with "Close", so position 1 turns the feature off.
    Ctl<UISwitch> switchButtonCheck{this, "SwitchButtonCheck"}, switchButtonApply{this, "SwitchButtonApply"};
    Ctl<UIImage> badgeImage{this, "ImgBadge"};
    Ctl<UIText> legionLevelText{this, "TxtLegionLev"}, legionNameText{this, "TxtLegionName"},
        reqLadderLevelText{this, "TxtReqLadderLevel"};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void Refresh();
    void ForgetRequests();
    void ShowRank();
    void ShowSwitches();
    // Starts from the rank on display, which may still be pending. ChangeRequiredRank drops a step
    // that leaves the table.
    template <int step> void OnStep() { ChangeRequiredRank(RequiredRank() + step); }
    int RequiredRank() const;
    void ChangeRequiredRank(int level);
    void OnRank();
    // Both switches share OnSwitch and differ in the flag alone.
    void OnApplySwitch(int position, bool on) { OnSwitch(LegionSwitchFlagTag::CloseApply, position, on); }
    void OnCheckSwitch(int position, bool on) { OnSwitch(LegionSwitchFlagTag::CloseCheck, position, on); }
    void OnSwitch(int flag, int position, bool on);
    void OnSwitchAnswered();
    void OnMore();
    void OnBadge();
    void OnName();
    void Rename(const std::string& name);
    void BuyCard();
    void OnGoods(GoodsType store);
    bool OfferCard();       // false if the shop has none, or hasn't answered yet
    // May run ahead of the legion's data until the answer arrives; ShowSwitches brings the two
    // together again.
    int switchFlags_ = 0;   // as last requested
    // Kept apart from the legion's data so that an answer to an older request can't replace a
    // newer choice on display.
    int recordRank_ = -1;   // the rank last requested; -1: none is pending
    std::optional<std::pair<int, FlagAction>> awaitedSwitch_;   // `Type` and `Action` of a pending request
    // True between asking the shop for its goods and its answer, so that answers nobody here asked
    // for don't open a purchase dialog.
    bool waitsForStore_ = false;
};

// Lists all ranks of the ladder, and "none".
class LobbyLegionMoreLadderLevelPanel final : public LegionPanel {
    using This = LobbyLegionMoreLadderLevelPanel;

    // One rank in the list. OnRefresh draws the text and mark of its index, while OnSelected
    // updates just the mark when the choice changes.
    class LobbyLegionMoreLadderLevelUIListItemBusiness final : public UIListItemBusiness {
        Ctl<UIImage> selectedImage{this, "ImageSelected"};
        Ctl<UIText> text{this, "Text"};
        void OnRefresh() override;
        void OnSelected(bool selected) override { selectedImage->SetActive(selected); }
    };

    Ctl<UIScroll> scroll{this, "ListScrollView"};
    Ctl<UIList> list{this, "ListScrollViewContent", rows<LobbyLegionMoreLadderLevelUIListItemBusiness>};
    Ctl<UIButton> okButton{this, "BtnOk", click<&This::OnOk>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    void OnShow() override;
    // Takes the position from the list's selection, so it has to run after a row has been
    // selected.
    void ScrollToChosen();
    void OnOk();
};
}   // namespace GameUI
