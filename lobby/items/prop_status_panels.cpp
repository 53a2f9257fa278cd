/*
 * Draws the status strips of the room screens and the main screen. OnInit attaches a StatusItem to
 * each list control, and this must come before the first OnUpdate, which uses them unchecked.
 * Every update reads the statuses afresh and sets both visibility and text, so the panels keep no
 * copy that could go stale. Both share ShowFirstWin for the daily victory bonus.
 */
#include "lobby/items/prop_status_panels.h"
#include "core/settings/lobby_timer_format.h"

using namespace GameUI;

static PropStatusManager& Statuses() { return PropStatusManager::Instance(); }

Ref<StatusItem> StatusItem::Of(UIListItem& control) {
    const Ref<StatusItem> item = make<StatusItem>();
    control.SetBusiness(item);
    return item;
}

// The text is a parameter because one panel uses the item's own and the other a separate control.
// FirstWin is counted, so a timeBar of 1 means available and 0 used up; then the time from
// FirstWinResetTimes is shown instead of canUseKey's text.
void StatusItem::ShowFirstWin(UIText& stateText, const char* canUseKey) {
    const Ref<PropStatus> status = Statuses().GetPropStatusByType(PropStatusType::FirstWin);
    const bool isAvailable = status && status->SurplusTimes() > 0;
    if (canUse) canUse->SetActive(isAvailable);
    if (cantUse) cantUse->SetActive(!isAvailable);
    stateText.SetText(
        isAvailable ? LocalText(canUseKey)
                    : LocalText("Prop.FirstWinCantUse",
                                LobbyTimerFormat::SetClockFormat(LobbyTimerFormat::FirstWinResetTimes())));
}

void LobbyPropStatusPanel::OnInit(UIPanel&) {
    for (Card& card : cards_) card.item = StatusItem::Of(*card.control);
    firstWinItem_ = StatusItem::Of(*firstWin);
    clickTip->SetActive(false);
    itemImages->onTouchDown.Add(bind<&LobbyPropStatusPanel::OnItemImagesDown>(this));
    itemImages->onTouchUp.Add(bind<&LobbyPropStatusPanel::OnItemImagesUp>(this));
}

void LobbyPropStatusPanel::OnUpdate() {
    bool hasGold = false, hasExp = false;
    for (const Card& card : cards_) {
        const bool isGold = card.type == PropStatusType::GoldTimes || card.type == PropStatusType::GoldTime;
        bool& hasAny = isGold ? hasGold : hasExp;
        // This operator doesn't short-circuit. With a logical "or", a visible first gold card
        // would keep the second from being refreshed.
        hasAny |= ShowCard(card);
    }
    goldImage->SetActive(hasGold);
    expImage->SetActive(hasExp);
    itemImages->SetActive(hasGold || hasExp);
    if (firstWinItem_->text) firstWinItem_->ShowFirstWin(*firstWinItem_->text, "Prop.FirstWinCanUse.Room");
}

// Shows the longest remainder among matching statuses. With ExpTime at 100 for 60 seconds and at
// 200 for 300, the plain card shows 60 and the doubling one 300.
bool LobbyPropStatusPanel::ShowCard(const Card& card) {
    constexpr int doublePercent = 200;
    std::int64_t left = 0;
    for (const Ref<PropStatus>& status : Statuses().PropStatus())
        if (status->type == card.type &&
            (card.type != PropStatusType::ExpTime || (status->effect1 == doublePercent) == card.isDouble))
            left = std::max(left, status->SurplusTimes());
    card.control->SetActive(left > 0);
    // A card without a text control still counts as shown, so the picture of its group appears.
    if (left == 0 || !card.item->text) return left > 0;
    const bool isCounted = card.type == PropStatusType::GoldTimes || card.type == PropStatusType::ExpTimes;
    card.item->text->SetText(isCounted ? LocalText("PropStatusPanel.Remain", left)
                                       : LocalText("PropStatusPanel.RemainTime",
                                                   LobbyTimerFormat::SetClockFormat_InPropStatus(left)));
    return true;
}

void LobbyPropStatusInMainPanel::OnUpdate() {
    // Any entry in the list shows the bonus, even one of another type; its text then says whether
    // the bonus is available.
    firstWin->SetActive(!Statuses().PropStatus().empty());
    firstWinText->SetActive(firstWin->Active());
    firstWinItem_->ShowFirstWin(*firstWinText, "Prop.FirstWinCanUse");
    const Ref<PropStatus> status = Statuses().GetPropStatusByType(PropStatusType::Box);
    box->SetActive(status && status->timeBar > 0);
}
