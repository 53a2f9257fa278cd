/*
 * Declares the scoreboard panels, which share the result, the team lists and the player rows
 * through BattleBoard. A derived panel must supply OnExpendTime, since the time is shown by a
 * different control in each. It may also override SelectedAction to give the rows a button, and
 * extend Refresh. Rows hold a reference to their panel and use it both to find their side and to
 * ask for the selected action.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/profile/name_bar.h"
#include "lobby/records/battle_details.h"
#include <deque>

enum class PlayerInfoRecordsIndexType : int { Personal, Observe };   // whose records the player views
inline constexpr PanelValue<PlayerInfoRecordsIndexType> recordsType{"RecordsType"};   // not read yet

namespace GameUI {
// What all scoreboards show of DetailsModel: the result, and both teams with a row for each player.
class BattleBoard : public UIPanelBusinessBase {
public:
    void OnAnalysis() { Core()->UI().Show("LobbyBattleAnalysPanelNew"); }
    void ShareResult();
    // Declared ahead because the lists below name it as their row type, while its definition needs
    // the finished BattleBoard.
    class BattleDetailsIndexNew;

protected:
    // Actions on a player in a row, as keys of the radios that choose them.
    static constexpr const char *addFriend = "AddFriend", *report = "Report", *clickGood = "ClickGood";

    void OnShow() override;
    void OnHide() override;
    // Called whenever the model's Refresh event fires. An override should call this one first, as
    // it fills the header and both lists.
    virtual void Refresh();
    virtual void OnExpendTime(const std::string& text) = 0;
    // One of the three keys above, or empty for no buttons. Only BattleDetailsPanelNew overrides
    // it, so the other boards' rows offer no actions.
    virtual std::string SelectedAction() const { return ""; }
    void RefreshRows();
    // Dereferenced without a check, so the model has to exist before a board is shown.
    static DetailsModel& detailsModel() { return *BaseDetailsDataMgr::Instance().detailsModel; }

    // Not private, because the picture to share hides it.
    Ctl<UIText> battleTypeText{this, "TxtBattleType"};

private:
    Ctl<UIList> allyList{this, "AllyContextUI", rows<BattleDetailsIndexNew>};
    Ctl<UIList> rivalList{this, "RivalContextUI", rows<BattleDetailsIndexNew>};
    Ctl<UIText> allyKillsText{this, "allyNum"}, rivalKillsText{this, "rivalNum"};
    // A text, unlike loseText, because its words change for referees. The lose control is only
    // switched on or off.
    Ctl<UIText> winText{this, "ImageWin"};
    Ctl<UIComponent> loseText{this, "ImageLose"};
};

class BattleBoard::BattleDetailsIndexNew final : public UIListItemBusiness {
    Ctl<UIComponent> mainPanel{this, "MainPanel"};
    Ctl<UINameBar> nameBar{this, "TextPlayerName"};
    Ctl<UIText> heroNameText{this, "TextHeroName"}, levelText{this, "Level"}, evalText{this, "TextEval"},
        moneyText{this, "TextMoney"}, killText{this, "TextKill"}, deadText{this, "TextDead"},
        assistsText{this, "TextAssists"}, monsterText{this, "TextMonster"};
    Ctl<UIImage> isPlayerBg{this, "IsPlayerBg"}, head{this, "Head"}, lineImage{this, "ImgLine"};
    Ctl<UIComponent> normalImage{this, "ImageNormal"};
    // A deque doesn't move its elements when it grows at the end, as a vector may, so each control
    // stays at the address where it was built.
    std::deque<Ctl<UIComponent>> marks_;   // in the order of the table of honors
    Ctl<UITipItem> marksTip{this, "MarksTip"};
    CtlRow<UIImage> icons{this, "Icon{0}", 6, 1};
    Ctl<UIButton> headButton{this, "HeadContext", click<&BattleDetailsIndexNew::OnHead>};
    Ctl<UIButton> addFriendButton{this, "AddFriend", click<&BattleDetailsIndexNew::OnAddFriend>};
    Ctl<UIButton> complainButton{this, "Complain", click<&BattleDetailsIndexNew::OnComplain>};
    Ctl<UIButton> goodButton{this, "Good", click<&BattleDetailsIndexNew::OnGood>};

public:
    explicit BattleDetailsIndexNew(BattleBoard& panel);
    void OnInit() override;
    void OnRefresh() override;

private:
    // Any list other than rivalList counts as the ally side, which also decides the name's color
    // and the wording of the praise hint.
    bool IsRival() const { return Item()->Context() == panel_.rivalList.get(); }
    void ShowMarks();
    void ShowHero();
    void ShowButtons();
    void OnHead();
    void OnAddFriend();
    void OnFriendAnswer(bool yes);
    void OnFriendAsked();
    void OnComplain();
    void OnGood();
    // Answers to a complaint made from any row; the uid tells whose it was. OnPraised works the
    // same way.
    void OnComplained(const std::string& uid);
    void OnPraised(const std::string& uid);

    // Not owned; the panel has to outlive its rows.
    BattleBoard& panel_;
    // A copy of the player last shown. It keeps its old content when the row is refreshed without
    // a player, since OnRefresh then only hides the main panel.
    BattleRecordsData::RecordData record_;
    // Kept in the row, so the subscriptions are held for as long as the row exists.
    Subscriptions listening_;
};

// The result of a battle; the last screen after it.
class BattleDetailsPanelNew : public BattleBoard {
    Ctl<UIText> timeText{this, "time"}, buttonText{this, "Text"};
    Ctl<UIComponent> notShowBySceneTypeUi{this, "NotShowBySceneTypeUI"};   // hidden in duels
    Ctl<UIButton> determineButton{this, "Determine", click<&BattleDetailsPanelNew::BackUI>};
    Ctl<UIButton> detachedButton{this, "DetachedBtn", click<&BattleDetailsPanelNew::OnBackPage>};
    Ctl<UIButton> shareButton{this, "ShareBtn", click<&BattleBoard::ShareResult>};
    Ctl<UIButton> analysisButton{this, "Analys", click<&BattleBoard::OnAnalysis>};
    // Choosing another radio only redraws the rows. The radios' keys are the strings that
    // SelectedAction returns and the rows compare.
    Ctl<UIRadioGroup> toggleGroup{this, "ToggleGroup", keys(addFriend, report, clickGood),
                                  click<&BattleDetailsPanelNew::RefreshRows>};

    void OnShow() override;
    void OnHide() override;
    void BackUI() override;
    void Refresh() override;
    void OnExpendTime(const std::string& text) override { timeText->SetText(text); }
    std::string SelectedAction() const override;
    void OnBackPage() { Core()->UI().BackPage(); }
    // Set only when the panel returns to the lobby by itself; null otherwise and after hiding.
    Ref<ITimer> timer_;
};

// A battle from the player's own records, in the lobby.
class LobbyDetailsPanel : public BattleBoard {
    Ctl<UIText> timeText{this, "time"};
    Ctl<UIButton> determineButton{this, "Determine", click<&LobbyDetailsPanel::OnBackNotGo>};
    Ctl<UIButton> analysisButton{this, "Analys", click<&BattleBoard::OnAnalysis>};

protected:
    // These three are protected so that LobbyDetailsOtherPanel can hide them.
    Ctl<UIButton> chatShareButton{this, "ChatShareBtn", click<&LobbyDetailsPanel::OnChatShare>};
    Ctl<UIButton> honorShareButton{this, "HonorShareBtn", click<&LobbyDetailsPanel::OnHonorShare>};
    Ctl<UIButton> battleDetailsShareButton{this, "BattleDetailsShareBtn", click<&BattleBoard::ShareResult>};
    void OnShow() override;

private:
    void OnExpendTime(const std::string& text) override { timeText->SetText(text); }
    void OnBackNotGo() { Core()->UI().BackPage(); }
    void OnChatShare();
    void OnHonorShare();
};

// A battle from another player's records, without sharing.
class LobbyDetailsOtherPanel final : public LobbyDetailsPanel {
    void OnShow() override;
};

// The scoreboard as a picture to share. An event can move it out of sight.
class BattleDetailsSharePanel final : public BattleBoard {
    Ctl<UISpriteText> timeText{this, "time"};
    Ctl<UIComponent> mainPanel{this, "MainPanel"};
    void OnShow() override;
    // Called by the share event, and by OnShow with true to put the picture in place.
    void OnCache(bool inSight);
    void OnExpendTime(const std::string& text) override { timeText->SetText(text); }
};
}   // namespace GameUI
