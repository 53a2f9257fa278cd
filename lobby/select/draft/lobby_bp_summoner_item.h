/*
 * Follows one player through a draft and keeps that player's row up to date. The player arrives
 * through player_, whose two callbacks attach the row to a player and release it again, and the
 * other methods reach the player and the draft data through Player() and Draft(). A row without a
 * player shows its empty state. The side is fixed when the row is built.
 */
#pragma once
#include "base/context.h"
#include "base/interface_notifier_kinds.h"
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/ui_list_item.h"
#include "lobby/select/draft/lobby_bp_data_manager.h"

namespace GameUI {
// A player in one of the two lists beside LobbyBPPanel: their choices, their wishes and, during their turn,
// the time left. The left list shows the local player's camp.
class LobbyBPSummonerItem : public UIListItemBusiness, public ISummonerViewHandler {
protected:
    // Protected, so that a row is built through a derived type that names the side, such as
    // LobbyBPSummonerRow.
    explicit LobbyBPSummonerItem(bool isLeft) : isLeft_(isLeft) {}

private:
    using This = LobbyBPSummonerItem;
    using PlayerStep = LobbyBPDefine::PlayerStep;
    Ctl<UIImage> icon{this, "Image_Icon"}, talent{this, "Image_Talent"};
    Ctl<UIFxImage> headEffect{this, "HeadEffect"};
    Ctl<UIComponent> wayArea{this, "WayArea"};
    Ctl<UIText> wayText{this, "WayText"}, nameText{this, "Text_Name"};
    Ctl<UIButton> exchangeButton{this, "Button_Exchange", click<&This::OnClickExchange>};
    Ctl<UIText> exchangingText{this, "Text_Exchange"};
    Ctl<UIComponent> turnEffect{this, "UIEffect_BP"}, turnStarEffect{this, "UIEffect_BPStar"};
    Ctl<UIComponent> usualHeroes{this, "Image_Oftens"};
    CtlRow<UIImage> usualHeroImages{this, "Image_Often{0}", 3, 1};
    // A wish to ban or pick, shown for a moment; the hero the player would like, shown until they have one.
    Ctl<UIComponent> wantBox{this, "WantBox"}, blueBox{this, "BlueBox"}, redBox{this, "RedBox"};
    Ctl<UIImage> wantHeroIcon{this, "WantHeroIcon"}, wantTipIcon{this, "WantTipIcon"};
    Ctl<UIText> wantHeroNameText{this, "Text_WantHeroName"};
    Ctl<UIComponent> wantTipArea{this, "WantTipArea"};
    Ctl<UIText> timeText{this, "TimeText"};
    Ctl<UIFxImage> timeEffect{this, "TimeFxImg"};

    // No player is set yet at this point, so nothing here may call Draft().
    void OnInit() override { ShowEmpty(); }
    void OnRefresh() override;
    void OnUpdate(float) override;
    void OnClick() override;
    void OnDispose() override;

    void OnSetPlayer(Summoner* player);
    void OnRemovePlayer();
    void ShowEmpty();
    void OnHeroID(int hero, int last);
    void OnRefreshSummonerView(Summoner* player) override;
    void OnSelectPickHero(int hero);
    void OnWantBanHero(int hero);
    void OnWantPickHero(int hero);
    void OnPlayerStep(PlayerStep step);
    void OnClickExchange();
    // Touches wantBox alone; whatever else the row shows about the player stays as it is.
    void OnBoxTimer() { wantBox->SetActive(false); }

    void ShowFrequentHeroes();
    void ShowTalent();
    void ShowWay();
    void ShowExchange();
    void ShowNewHero();
    void ShowTime(int seconds);
    void WantBoxShow(bool isBan, int hero);
    static void SendMsg(const std::string& text);
    bool IsAlly() const;
    bool IsActing() const;
    bool CanExchange() const;
    // Needs a player who has draft data, since both pointers are dereferenced untested. The result
    // is the player's own record, not a copy, so a write through it changes what others see too.
    SummonerBPInfo& Draft() const { return *Player()->SummonerBPInfo; }
    const Ref<Summoner>& Player() const { return player_.Context(); }

    // Const, because a row can't change sides once built.
    const bool isLeft_;
    int seat_ = -1;
    bool hasTalent_ = false;
    int shownTime_ = -1;   // seconds; -1: none
    Ref<ITimer> boxTimer_;
    Subscriptions watching_;   // on the player
    // Whatever OnSetPlayer attaches to a player, OnRemovePlayer has to detach, or the row would go
    // on reacting to somebody it no longer shows. As the last member it is destroyed first, while
    // watching_ and boxTimer_ still exist.
    TContext<Summoner> player_{bind<&This::OnSetPlayer>(this), bind<&This::OnRemovePlayer>(this)};
};

// With the side in the type, a row needs no constructor argument: LobbyBPSummonerRow<true>() sets
// isLeft_ to true, LobbyBPSummonerRow<false>() to false.
template <bool isLeft> struct LobbyBPSummonerRow final : LobbyBPSummonerItem {
    LobbyBPSummonerRow() : LobbyBPSummonerItem(isLeft) {}
};
}   // namespace GameUI
