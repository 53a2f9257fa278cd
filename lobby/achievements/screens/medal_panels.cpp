/*
 * Shows medals in three panels: all of them by kind, the choice for the nameplate, and the details
 * of one. MedalCell draws what the rows of the first two share, and each row adds its own
 * selection or tap. In the first panel a selected kind fills the medal list, and a selected medal
 * fills the main view. In the second a tap only sends a request; the marks change when
 * LOBBY_NP_CHANGEMEDAL arrives, which also starts a short pause for taps.
 */
#include "lobby/achievements/screens/medal_panels.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/profile/events.h"
#include "protocol/limits.h"

namespace GameUI {
static NamePlateMedalDataMgr& Medals() { return NamePlateMedalDataMgr::Instance(); }

static std::string DateOf(int medalID) {
    return Medals().MedalBeGot(medalID) ? Medals().GetMetalGetDate(medalID) : LocalText("Legion.Name.NotGet");
}

// Remembers the colours from the layout before SetGray first replaces them, so that a cell can
// turn from gray back to normal.
void MedalCell::OnInit() {
    nameColor_ = nameText->color();
    dateColor_ = getDateText->color();
}

// Returns null for an id missing from the table. The cell then keeps its former picture and texts,
// and the caller decides whether to report it.
const MedalData* MedalCell::Show(int medalID) {
    selectedImage->SetActive(false);
    const MedalData* const medal = Medals().GetMedalData(medalID);
    if (!medal) return nullptr;
    medalImage->SetSpriteAsync(medal->medalPath);
    nameText->SetText(medal->MedalName());
    getDateText->SetText(DateOf(medalID));
    SetGray(!Medals().MedalBeGot(medalID));
    return medal;
}

void MedalCell::SetGray(bool gray) {
    constexpr Color quiet{0.5f, 0.5f, 0.5f, 1};
    for (UIImage* const image : {bg.get(), bgFlag.get(), medalImage.get(), line.get()})
        UITools::SetGray(*image, gray);
    nameText->SetColor(gray ? quiet : nameColor_);
    getDateText->SetColor(gray ? quiet : dateColor_);
}

// ---- All medals

void LobbyNamePlateMedalPanel::OnShow() {
    listContent->Show(Medals().GetMetalTypeFormManifest());
    // Selecting the first kind also fills the medal list, by way of TypeRow::OnSelected and
    // OnMedalTypeSwitch.
    listContent->SelectAtIndex(0);
}

void LobbyNamePlateMedalPanel::OnMedalTypeSwitch(int type) {
    // The cells find their medals by index in this copy, so it is replaced before the list is
    // shown.
    medals_ = Medals().GetMedalOfType(Medals().GetMetalTypeFormManifest()[type]);
    medalListContent->Show(medals_);
    // Index 0 may still be selected from the previous kind. Clearing it first makes the next line
    // a new selection, which brings the new kind's first medal into the main view.
    medalListContent->UnSelect();
    medalListContent->SelectAtIndex(0);
}

void LobbyNamePlateMedalPanel::OnRefreshMainMedalMsg(int medalID) {
    const MedalData* const medal = Medals().GetMedalData(medalID);
    if (!medal) return;
    medalImage->SetSpriteAsync(medal->medalPath);
    medalNameText->SetText(medal->MedalName());
    descriptionText->SetText(medal->MedalDes());
    // Owned medals get -1 here, and GetMedalDegree returns -1 for a medal without tasks. Both
    // cases show the text from DateOf instead of a percentage.
    const float degree = Medals().MedalBeGot(medalID) ? -1 : Medals().GetMedalDegree(medalID);
    // Rounds down, so that 100 appears only when the tasks are done: a degree of 0.996 shows as
    // 99.
    getDateText->SetText(degree < 0
                             ? DateOf(medalID)
                             : LocalText("NamePlate.MedalCompleteFormat", int(std::floor(degree * 100))));
}

void LobbyNamePlateMedalPanel::TypeRow::OnRefresh() {
    // Asks the list for the selection, as a refresh can come without a call of OnSelected.
    selectedImage->SetActive(Item()->Context()->SelectedIndex() == Index());
    redImage->SetActive(false);
    titleText->SetText(LocalTextOr(*Entry(Medals().GetMetalTypeFormManifest())));
}

void LobbyNamePlateMedalPanel::TypeRow::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    if (selected) panel.OnMedalTypeSwitch(Index());
}

void LobbyNamePlateMedalPanel::Cell::OnRefresh() { Show(*Entry(panel.medals_)); }

void LobbyNamePlateMedalPanel::Cell::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    if (selected) panel.OnRefreshMainMedalMsg(*Entry(panel.medals_));
}

// ---- Medals on the nameplate

void LobbyCustomMedalPanel::OnShow() {
    Listen<&LobbyCustomMedalPanel::OnChanged>(LobbyEvent::LOBBY_NP_CHANGEMEDAL);
    // Sorted once for each opening. OnChanged refreshes the rows but not this order, so they stay
    // in place while the player chooses.
    medals_ = Medals().AllMedalAfterSort();
    shown_ = Medals().GetCustomMedalData();
    listContent->Show(medals_);
}

void LobbyCustomMedalPanel::OnHide() {
    // The marks for new medals stay as long as the panel is open and go when it closes.
    Medals().ClearNewMedal();
    inCD_ = false;
    // The timer's callback is bound to this panel, so it must not outlast the visit. As it then
    // can't end the pause, inCD_ is reset by hand above.
    Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
}

void LobbyCustomMedalPanel::OnChanged() {
    constexpr int second = 1000;
    // Only the first change starts the timer, which runs for one second. Further changes during
    // the pause still update the marks but don't prolong it.
    if (!std::exchange(inCD_, true))
        timer_ = Core()->Timer().AddTimer(second, bind<&LobbyCustomMedalPanel::EndCoolDown>(this));
    shown_ = Medals().GetCustomMedalData();
    listContent->RefreshAll();
}

void LobbyCustomMedalPanel::Row::OnRefresh() {
    medalID_ = *Entry(panel.medals_);
    checkMarkImage->SetActive(Medals().MedalBeGot(medalID_) && std::ranges::count(panel.shown_, medalID_));
    newTagImage->SetActive(Medals().IsNewMedal(medalID_));
    if (!Show(medalID_)) GameLogging::Error("Medal {0} is missing from the medal table", medalID_);
}

void LobbyCustomMedalPanel::Row::SetGray(bool gray) {
    MedalCell::SetGray(gray);
    UITools::SetGray(*checkMarkImage, gray);
    UITools::SetGray(*newTagImage, gray);
    UITools::SetButtonGray(whatButton.get(), gray);
    // Follows SetButtonGray, so that the details can be opened for medals the player doesn't own
    // too.
    whatButton->SetInteractable(true);
}

void LobbyCustomMedalPanel::Row::OnClick() {
    if (panel.inCD_) return Window::Hint("1");
    if (!Medals().MedalBeGot(medalID_)) return Window::Hint("NamePlate.CanNotSetMedal");
    // Edits a copy: shown_ keeps the present state until the lobby reports the change.
    std::vector<int> medalIds = panel.shown_;
    // A tap on a worn medal takes it off; another one is put in front. From 1001, 1005 a tap on
    // 1001 leaves 1005, while a tap on 1003 gives 1003, 1001, 1005 if the limit allows it. The
    // limit is checked only when adding, so a full nameplate can still lose a medal.
    if (!std::erase(medalIds, medalID_)) {
        if (medalIds.size() >= maxMedals) return Window::Hint("NamePlate.showMedalFull");
        medalIds.insert(medalIds.begin(), medalID_);
    }
    Medals().SendChangeMedalToServer(medalIds);
}

void LobbyCustomMedalPanel::Row::OnMedalDetail() {
    Core()->UI().Show("LobbyCustomMedalDetailPanel", {shownMedalId = medalID_});
}

void LobbyCustomMedalDetailPanel::OnShow() {
    // The id comes from the row that opened the panel, passed along under shownMedalId.
    const int medalID = GetIntentValue(shownMedalId);
    const MedalData* const medal = Medals().GetMedalData(medalID);
    if (!medal) return;
    medalImage->SetSpriteAsync(medal->medalPath);
    descriptionText->SetText(medal->MedalDes());
    medalNameText->SetText(medal->MedalName());
    getDateText->SetText(DateOf(medalID));
}
}   // namespace GameUI
