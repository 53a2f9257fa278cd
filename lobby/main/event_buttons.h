/*
 * Binds the named controls of the main screen's event row to members and ties the buttons to their
 * click handlers. State handlers take a flag or number, or look up the state themselves, and
 * switch a button or its red image on or off. Click handlers lead on to the feature, in the simple
 * cases by opening a panel by name. The room alert is a small unit of its own: OnInit makes sure
 * it starts hidden, and HideRoomAlert takes it down again.
 */
#pragma once
#include "lobby/main/lobby_main_part.h"

namespace GameUI {
// The main screen's row of buttons for what is only open for some days: events, games, tournaments, a
// questionnaire. Each button is only visible while its feature is open.
class EventButtons final : public LobbyMainPart {
    // The initializers can name handlers declared further down because the class counts as
    // complete here. The strings must match the controls' names exactly. They follow no single
    // pattern (compare "luckyDialButton", "discountShopBtn" and "TournamentBtn"), so they can't be
    // derived from the member names.
    Button newBirdSignInButton{this, "NewBirdSignInButton", click<&EventButtons::OnClickNewBirdSignIn>};
    Image newBirdSignInRedImage{this, "NewBirdSignInRedImg"};
    Button introduceButton{this, "IntroduceButton", click<&EventButtons::OnClickIntroduce>};
    Image introduceImage{this, "IntroduceImage"}, introduceRedImage{this, "IntroduceRedImg"};
    Button heroBookingButton{this, "BtnHeroBooking", click<&EventButtons::OnClickHeroBooking>};
    Image heroBookingRedImage{this, "BtnHeroBookingRedImg"};
    Button betGameButton{this, "BetGameButton", click<&EventButtons::OnClickBetGame>};
    Image betGameRedImage{this, "BetGameRedImg"};
    Button easterEggButton{this, "EasterEggButton", click<&EventButtons::OnClickEasterEgg>};
    Image easterEggRedImage{this, "EasterEggRedImg"};
    Button powerfulShooterButton{this, "PowerfulShooterButton", click<&EventButtons::OnClickShooter>};
    Button richBossButton{this, "RichBossButton", click<&EventButtons::OnClickRichBoss>};
    Image richBossRedImage{this, "RichBossRedImg"};
    Button luckyDialButton{this, "luckyDialButton", click<&EventButtons::OnClickLuckyDial>};
    Button discountShopButton{this, "discountShopBtn", click<&EventButtons::OnClickDiscountShop>};
    Image discountShopRedPoint{this, "discountShopRedPoint"};
    Button adRewardButton{this, "AdRewardButton", click<&EventButtons::OnClickAdReward>};
    Image adRewardRedImage{this, "AdRewardRedImg"};
    Button tournamentButton{this, "TournamentBtn", click<&EventButtons::OnClickTournament>};
    Image tournamentRedImage{this, "TournamentRedImg"};
    Button questionnaireButton{this, "QuestionnaireBtn", click<&EventButtons::OnClickQuestionnaire>};
    Image questionnaireImage{this, "QuestionnaireImg"};
    Button firstRechargeButton{this, "FirstRechargeButton", click<&EventButtons::OnClickFirstRecharge>};
    Image firstRechargeRedImage{this, "FirstRechargeRedImg"};
    // Announces for a few seconds that a room of the player's tournament is open.
    Image cpAlertTag{this, "CpAlertTag"};
    Text cpAlertTagText{this, "CpAlertTagText"};
    Button cpAlertInteractionButton{this, "CpAlertInteractionBtn", click<&EventButtons::OnClickRoomAlert>};

public:
    using LobbyMainPart::LobbyMainPart;
    void OnStart() override;
    void OnShow() override;
    void OnUpdate() override;
    void OnHide() override;

private:
    // Whatever state the tag has in the layout, it starts inactive. Otherwise it could be seen
    // before there is a room to announce.
    void OnInit(UIPanel&) override { cpAlertTag->SetActive(false); }

    // An int state can tell more than open or closed, so don't treat it like the bool of
    // OnPowerfulShooterBtn, which goes straight to SetActive.
    void OnShowNewBirdSignInBtn(int state);
    void SetIntroduceState();
    void OnIntroduceDataRefresh();
    void RefreshBookingButton();
    void OnBetGameActiveState();
    // Asks IsLit for the present state instead of being told, so repeated calls give the same
    // result.
    void OnBetGameRedpointRefresh() { betGameRedImage->SetActive(IsLit(RedPointType::BetGame)); }
    // Opens a panel instead of changing a button, so calling this for a mere refresh would put the
    // panel in front of the player.
    void OnBetGameGuessingDataFull() { Open("LobbyBetGamePanel"); }
    void OnEasterEggBtnState(int state);
    void OnShowEasterEggRedPoint(bool lit) { easterEggRedImage->SetActive(lit); }
    void OnPowerfulShooterBtn(bool open) { powerfulShooterButton->SetActive(open); }
    void OnLuckyDialBtn(bool open) { luckyDialButton->SetActive(open); }
    // The button and its red image have separate handlers that don't touch each other's control,
    // so the two may be called in either order.
    void OnAdRewardBtn(bool open) { adRewardButton->SetActive(open); }
    void OnAdRewardRedPoint(bool lit) { adRewardRedImage->SetActive(lit); }
    void SetRichBossState();
    void OnRichBoss(bool isOpen);
    void OnRichBossTaskReset();
    void OnRefreshDiscountBtn();
    void OnShowDiscountRedPoint();
    void OnTournamentDataPrepare();
    void RefreshTournamentBroadCastRedPoint();
    void OnShowRoomAlertMsg();
    void HideRoomAlert() { cpAlertTag->SetActive(false); }
    void QuestionnaireState(bool open);
    void OnFirstRecharge(int state);

    // The string is the only link to the panel here: the compiler won't notice if the panel is
    // renamed.
    void OnClickNewBirdSignIn() { Open("LobbyNewBirdSignInPanel"); }
    void OnClickIntroduce();
    void OnClickHeroBooking();
    void OnClickBetGame();
    void OnClickEasterEgg();
    void OnClickShooter();
    void OnClickRichBoss() { Open("LobbyRichBossPanel"); }
    void OnClickLuckyDial();
    void OnClickDiscountShop() { Open("LobbyDiscountShopPanel"); }
    void OnClickAdReward() { Open("LobbyAdRewardPanel"); }
    void OnClickTournament();
    void OnClickQuestionnaire();
    void OnClickFirstRecharge() { Open("LobbyFirstRechargePanel"); }
    void OnClickRoomAlert();

    // A member, not a local, so that the timer can still be reached after the call that made it
    // has returned.
    Ref<ITimer> cpAlertMonitorTimer_;
};
}   // namespace GameUI
