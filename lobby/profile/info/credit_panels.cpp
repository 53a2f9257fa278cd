/*
 * Shows a reputation score with its gold bonus and the skin it can earn, for the player or for an
 * observed one. The player's own panel listens to the score and the status and redraws the
 * countdown from OnUpdate. The other panel reads the score once, when shown.
 */
#include "lobby/profile/info/credit_panels.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/events.h"
#include "core/behavior/novice_args.h"
#include "core/settings/lobby_timer_format.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/profile/events.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/windows/rule_data.h"

using namespace GameUI;
using enum CreditStatus;

static CreditStateDataMgr& State() { return CreditStateDataMgr::Instance(); }

void CreditPage::OnShow() {
    const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(State().SkinID());
    // Without skin data the two images stay as they are; the rest of the panel doesn't depend on
    // them.
    if (!skin) return;
    skinBg->SetTextureAsync(skin->skinPicturePath);
    tagImage->SetSpriteAsync(skin->tagImg);
}

void CreditPage::ShowScore(int score) {
    creditNumText->SetText(std::to_string(score));
    currentEarningText->SetText(LocalText("CreditProfit", CreditDataManager::GetCreditProfit(score)));
}

void LobbyCreditPanel::OnShow() {
    CreditPage::OnShow();
    // Has to come before OnStatus is attached: OnStatus calls SawRed, after which the red point is
    // gone and the finger would not appear.
    if (State().IsHaveShowRedPoint()) PointToState();
    UserInfoManager::Instance().Reputation.AddListener(whileShown.bind<&This::ShowScore>(this));
    State().creditStatus.AddListener(whileShown.bind<&This::OnStatus>(this));
}

void LobbyCreditPanel::OnHide() {
    // No timer means the finger was not shown or has already gone. Otherwise it must be taken down
    // here, since it sits in a panel of its own that would outlast this one.
    if (!pointerTimer_) return;
    Core()->Timer().RemoveTimer(pointerTimer_);
    EndPointing();
}

void LobbyCreditPanel::OnRule() {
    Core()->UI().Show("LobbyCommonRuleDesPanel", {ruleIndex = ERuleType::CreditRule});
}

// Shows the guide's finger for a moment.
void LobbyCreditPanel::PointToState() {
    constexpr int milliseconds = 900;
    Core()->UI().Show("NoviceTouchPanel");
    SetNoviceTouchUIArgs finger;
    finger.bottomLayer = &stateDescText->OwnerRect();
    finger.effect = true;
    Raise(NormalEvent::SetNoviceTouchUI, finger);
    pointerTimer_ = Core()->Timer().AddTimer(milliseconds, bind<&This::EndPointing>(this));
}

void LobbyCreditPanel::EndPointing() {
    // Null tells OnHide that nothing is left to end.
    pointerTimer_ = nullptr;
    Core()->UI().Hide("NoviceTouchPanel");
}

void LobbyCreditPanel::OnStatus(CreditStatus status) {
    // LeftTime is never negative, so -1 differs from any real value and makes the next ShowTime
    // write the text. The two timer states rely on this, as they get no text here.
    shownTime_ = -1;
    if (status == EnoughAndGot) stateDescText->SetText(LocalText("CreditSkinFree"));
    if (status == NotEnough)
        stateDescText->SetText(LocalText("CreditSkinForbit", State().DayLimit(), State().MaxReputation()));
    // Marks the state as seen before the event, so that listeners checking the red point find it
    // cleared.
    State().SawRed();
    Raise(LobbyEvent::LOBBY_CREDIT_REDREFRESH);
}

void LobbyCreditPanel::OnUpdate() {
    const CreditStatus status = State().creditStatus.Value();
    if (status == EnoughAndTimer || status == EnoughAndTimerVeryClose) ShowTime();
}

void LobbyCreditPanel::ShowTime() {
    const std::int64_t left = State().LeftTime();
    // Stores the new value and compares the old one, so the text is rebuilt when the seconds
    // change and not on each update.
    if (std::exchange(shownTime_, left) == left) return;
    // Splits the seconds into parts: 90061 is 1 day, 1 hour, 1 minute and 1 second.
    const TimeParts time(left);
    stateDescText->SetText(LocalText("CreditSkinTimer", time.days, time.hours, time.minutes, time.seconds));
}

void LobbyCreditPanel_Other::OnShow() {
    CreditPage::OnShow();
    // With no observed player loaded, the score and bonus texts are left untouched.
    if (const Ref<UserSundryData> player = ObserveUserInfoMgr::Instance().curData)
        ShowScore(player->baseData->reputation);
}
