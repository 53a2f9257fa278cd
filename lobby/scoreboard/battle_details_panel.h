#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/profile/name_bar.h"
#include "lobby/records/battle_details.h"
#include <deque>

// What all scoreboards show of DetailsModel: the result, and both teams with a row for each player.
class BattleBoard : public GameUI::UIPanelBusinessBase {
public:
    void OnAnalysis() { Core()->UI().Show("LobbyBattleAnalysPanelNew"); }
    void ShareResult();
    class BattleDetailsIndexNew;

protected:
    template <class T> using Ctl = GameUI::Ctl<T>;
    // Actions on a player in a row, as keys of the radios that choose them.
    static constexpr const char *addFriend = "AddFriend", *report = "Report", *clickGood = "ClickGood";

    void OnShow() override;
    void OnHide() override;
    virtual void Refresh();
    virtual void OnExpendTime(const std::string& text) = 0;
    virtual std::string Chosen() const { return ""; }
    void RefreshRows();
    static DetailsModel& detailsModel() { return *BaseDetailsDataMgr::Instance().detailsModel; }

    Ctl<GameUI::UIText> TxtBattleType{this, "TxtBattleType"};

private:
    Ctl<GameUI::UIList> AllyContextUI{this, "AllyContextUI", GameUI::rows<BattleDetailsIndexNew>};
    Ctl<GameUI::UIList> RivalContextUI{this, "RivalContextUI", GameUI::rows<BattleDetailsIndexNew>};
    Ctl<GameUI::UIText> allyNum{this, "allyNum"}, rivalNum{this, "rivalNum"};
    Ctl<GameUI::UIText> ImageWin{this, "ImageWin"};
    Ctl<GameUI::UIComponent> ImageLose{this, "ImageLose"};
};

class BattleBoard::BattleDetailsIndexNew final : public GameUI::UIListItemBusiness {
    Ctl<GameUI::UIComponent> MainPanel{this, "MainPanel"};
    Ctl<GameUI::UINameBar> TextPlayerName{this, "TextPlayerName"};
    Ctl<GameUI::UIText> TextHeroName{this, "TextHeroName"}, Level{this, "Level"}, TextEval{this, "TextEval"},
        TextMoney{this, "TextMoney"}, TextKill{this, "TextKill"}, TextDead{this, "TextDead"},
        TextAssists{this, "TextAssists"}, TextMonster{this, "TextMonster"};
    Ctl<GameUI::UIImage> IsPlayerBg{this, "IsPlayerBg"}, Head{this, "Head"}, ImgLine{this, "ImgLine"};
    Ctl<GameUI::UIComponent> ImageNormal{this, "ImageNormal"};
    std::deque<Ctl<GameUI::UIComponent>> marks_;   // in the order of the table of honors
    Ctl<GameUI::UITipItem> marksTip{this, "MarksTip"};
    GameUI::CtlRow<GameUI::UIImage> icons{this, "Icon{0}", 6, 1};
    Ctl<GameUI::UIButton> HeadContext{this, "HeadContext", GameUI::click<&BattleDetailsIndexNew::OnHead>};
    Ctl<GameUI::UIButton> AddFriend{this, "AddFriend", GameUI::click<&BattleDetailsIndexNew::OnAddFriend>};
    Ctl<GameUI::UIButton> Complain{this, "Complain", GameUI::click<&BattleDetailsIndexNew::OnComplain>};
    Ctl<GameUI::UIButton> Good{this, "Good", GameUI::click<&BattleDetailsIndexNew::OnGood>};

public:
    explicit BattleDetailsIndexNew(BattleBoard& panel);
    void OnInit() override;
    void OnRefresh() override;

private:
    bool IsRival() const { return Item()->Context() == panel_.RivalContextUI.get(); }
    void ShowMarks();
    void ShowHero();
    void ShowButtons();
    void OnHead();
    void OnAddFriend();
    void OnFriendAnswer(bool yes);
    void OnFriendAsked(const EventArg&);
    void OnComplain();
    void OnGood();
    void OnComplained(const std::string& uid);
    void OnPraised(const std::string& uid);

    BattleBoard& panel_;
    BattleRecordsData::RecordData record_;
    Subscriptions listening_;
};

// The result of a battle; the last screen after it.
class BattleDetailsPanelNew : public BattleBoard {
    Ctl<GameUI::UIText> time{this, "time"}, btnText{this, "Text"};
    Ctl<GameUI::UIComponent> NotShowBySceneTypeUI{this, "NotShowBySceneTypeUI"};   // hidden in duels
    Ctl<GameUI::UIButton> Determine{this, "Determine", GameUI::click<&BattleDetailsPanelNew::BackUI>};
    Ctl<GameUI::UIButton> DetachedBtn{this, "DetachedBtn", GameUI::click<&BattleDetailsPanelNew::OnBackPage>};
    Ctl<GameUI::UIButton> ShareBtn{this, "ShareBtn", GameUI::click<&BattleBoard::ShareResult>};
    Ctl<GameUI::UIButton> Analys{this, "Analys", GameUI::click<&BattleBoard::OnAnalysis>};
    Ctl<GameUI::UIRadioGroup> ToggleGroup{this, "ToggleGroup", GameUI::keys(addFriend, report, clickGood),
                                          GameUI::click<&BattleDetailsPanelNew::RefreshRows>};

    void OnShow() override;
    void OnHide() override;
    void BackUI() override;
    void Refresh() override;
    void OnExpendTime(const std::string& text) override { time->SetText(text); }
    std::string Chosen() const override;
    void OnBackPage() { Core()->UI().BackPage(); }
    Ref<ITimer> timer_;
};

// A battle from the player's own records, in the lobby.
class LobbyDetailsPanel : public BattleBoard {
    Ctl<GameUI::UIText> time{this, "time"};
    Ctl<GameUI::UIButton> Determine{this, "Determine", GameUI::click<&LobbyDetailsPanel::OnBackNotGo>};
    Ctl<GameUI::UIButton> Analys{this, "Analys", GameUI::click<&BattleBoard::OnAnalysis>};

protected:
    Ctl<GameUI::UIButton> ChatShareBtn{this, "ChatShareBtn", GameUI::click<&LobbyDetailsPanel::OnChatShare>};
    Ctl<GameUI::UIButton> HonorShareBtn{this, "HonorShareBtn",
                                        GameUI::click<&LobbyDetailsPanel::OnHonorShare>};
    Ctl<GameUI::UIButton> BattleDetailsShareBtn{this, "BattleDetailsShareBtn",
                                                GameUI::click<&BattleBoard::ShareResult>};
    void OnShow() override;

private:
    void OnExpendTime(const std::string& text) override { time->SetText(text); }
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
    Ctl<GameUI::UISpriteText> time{this, "time"};
    Ctl<GameUI::UIComponent> MainPanel{this, "MainPanel"};
    void OnShow() override;
    void OnCache(bool inSight);
    void OnExpendTime(const std::string& text) override { time->SetText(text); }
};
