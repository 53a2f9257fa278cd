/*
 * Fills five places with runes, asks the lobby to combine them and shows the rune gained once an
 * animation has ended. The chosen runes are kept in RuneComposeDataMgr, and a tap on a rune in a
 * bag only raises an event, so the panel redraws from that shared state through Refresh. ShowLists
 * then switches between the list of bags and the runes of the open one. A success message starts
 * the effect, and OnUpdate waits for its end before it opens the reward window.
 */
#include "lobby/runeshop/lobby_rune_compose_panel.h"
#include "core/panels/events.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "lobby/login/events.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_helper.h"
#include "lobby/runeshop/events.h"
#include "net/ask_lobby.h"
#include "net/recovery/events.h"
#include "protocol/limits.h"
#include "protocol/messages/runes.h"

using namespace GameUI;

static auto& Places() { return RuneComposeDataMgr::Instance().RuneCompose; }
constexpr const char* blocker = "QuickTouchPanel";

void LobbyRuneComposePanel::OnInit(UIPanel&) {
    for (const auto& place : subIndex) place->SetBusiness(make<RuneComposeIndex>(*this));
    autoSet->Set(true, false);
}

void LobbyRuneComposePanel::OnShow() {
    // No bag counts as open, whatever bags_ still holds from the last showing.
    open_ = -1;
    Listen<&This::Refresh>(LobbyEvent::VIEW_RUNE_ComposeRuneRefresh);
    Listen<&This::OnComposed>(LobbyEvent::VIEW_RUNE_OnComposeSuccess);
    Listen<&This::OnTouch>(LobbyEvent::QuickTouchEvent);
    Listen<&This::ForgetLost>(LobbyEvent::LOBBY_LOGIN_Reconnect);
    Listen<&This::OnReconnected>(LobbyEvent::Lobby_AllMsg_Done);
    Listen<&This::Refresh>(LobbyEvent::VIEW_RUNE_Change);
    RunePageMgr::Instance().HasResponseRunePage.AddListener(whileShown.bind<&This::Refresh>(this));
}

void LobbyRuneComposePanel::OnHide() {
    // The choice does not outlive the screen. With playing_ cleared, OnUpdate returns before it
    // would hide the blocker, so that has to happen here.
    RuneComposeDataMgr::Instance().ResetRuneCompose();
    playing_ = false;
    Core()->UI().Hide(blocker);
}

void LobbyRuneComposePanel::Refresh() {
    for (std::size_t i = 0; i < subIndex.size(); ++i) subIndex[i]->Refresh(int(i));
    const bool full = std::ranges::all_of(Places(), [](const auto& place) { return bool(place.rune); });
    mainRuneHintText->SetText(LocalText(full               ? "RuneCompose_Full"
                                        : Places()[0].rune ? "RuneCompose_HasMainRuneHint"
                                                           : "RuneCompose_Hint"));
    Raise(LobbyEvent::RUNE_ComposeBagCategory);   // fills the bags
    // The open bag is remembered by its pointer because its index can shift. With levels 1, 2 and
    // 3 listed and level 2 open, open_ is 1; once level 1 runs out, level 2 moves to index 0 and
    // open_ follows it. If the open bag itself has run out, it is not found and the list of bags
    // returns.
    RuneComposeBagCategory* const before = Open();
    bags_.clear();
    // Sets the order of the rows, with bag 0 at the end. Missing and empty bags are left out, so
    // bags_ holds no null and a null "before" is never found in it.
    for (const int level : {1, 2, 3, 4, 5, 0})
        if (auto* const bag = RuneBagCategoryMgr::Instance().GetComposeBag(level); bag && bag->Num > 0)
            bags_.push_back(bag);
    const auto found = std::ranges::find(bags_, before);
    open_ = found == bags_.end() ? -1 : int(found - bags_.begin());
    ShowLists();
}

RuneComposeBagCategory* LobbyRuneComposePanel::Open() const {
    // The cast turns -1 into the largest size_t, so one comparison covers both "none open" and an
    // index past the end.
    return std::size_t(open_) < bags_.size() ? bags_[open_] : nullptr;
}

// While a bag is open, the list of bags shrinks to a single row that serves as its header;
// otherwise it has one row for each bag.
void LobbyRuneComposePanel::ShowLists() {
    bagLevelCategoryList->SetCount(Open() ? 1 : int(bags_.size()));
    scroll->SetActive(Open());
    runeList->SetCount(Open() ? int(Open()->lstRunes.size()) : 0);
}

// ---- Places

void LobbyRuneComposePanel::RuneComposeIndex::OnRefresh() {
    const auto place = Entry(Places());
    if (!place) return;
    titleBg->SetActive(!place->rune);
    iconImage->SetActive(bool(place->rune));
    levelText->SetText(place->rune ? std::to_string(place->rune->Data->level) : "");
    descText->SetText(place->rune ? RuneHelper::GetRuneAttributeDes(*place->rune) : "");
    inlayBagTipText->SetText(place->InComposeInlayBag ? LocalText("Rune.InlaySign") : "");
    if (place->rune) iconImage->SetSpriteAsync(place->rune->Data->iconPath);
}

// Tapping the main rune in place 0 clears all five places, while the others give up only their own
// rune.
void LobbyRuneComposePanel::RuneComposeIndex::OnTap() {
    RuneComposeDataMgr& data = RuneComposeDataMgr::Instance();
    if (Index() == 0)
        data.ResetRuneCompose();
    else
        data.RemoveRuneCompose(Index());
    panel.Refresh();
}

// ---- Bags

void LobbyRuneComposePanel::RuneComposeBagListItem::OnRefresh() {
    // The header of an open bag has row index 0 whichever bag it is, so the bag must come from
    // Open(); the index is good only for the closed list.
    const RuneComposeBagCategory* bag = panel.Open();
    checkmark->UiRect().SetRotation({0, 0, bag ? -90.f : 0.f});
    if (!bag) bag = Entry(panel.bags_).get();
    text->SetText(bag ? bag->NameText() : "");
    redNumberText->SetText(bag ? LocalText("Text.GE", bag->Num) : "");
    redImage->SetActive(bag && bag->HasNew);
}

void LobbyRuneComposePanel::RuneComposeBagListItem::OnClick() {
    // The index is used only when no bag is open, which is when rows and bags_ match one to one.
    panel.open_ = panel.Open() ? -1 : Index();
    panel.ShowLists();
}

void LobbyRuneComposePanel::RuneComposeBagListItemBusiness::OnRefresh() {
    const RuneComposeBagCategory* const bag = panel.Open();
    const auto rune = bag ? Entry(bag->lstRunes) : nullptr;
    if (!rune) return;
    Show(*rune, bag->CountOf(*rune));
    // Wraps the text that is already in the label, so it has to follow Show.
    if (bag->IsInlayBagCategory()) nameText->SetText(LocalText("Rune.InlayName", nameText->text()));
}

void LobbyRuneComposePanel::RuneComposeBagListItemBusiness::OnClick() {
    const RuneComposeBagCategory* const bag = panel.Open();
    const Ref<Rune> rune = bag ? Entry(bag->lstRunes).get() : nullptr;
    if (!rune) return;
    // A tap takes away the "new" mark even if the rune is then refused for its level.
    rune->IsNew = false;
    if (rune->Data->level >= highestRuneLevel) return Window::Hint("Rune.MainRuneMaxLevel");
    // The rune is not placed here: the listener gets it together with the state of the tick box
    // and whether it comes from an inlay bag.
    RuneComposeArgs args{rune, panel.autoSet->isOn(), bag->IsInlayBagCategory()};
    Raise(LobbyEvent::RUNE_ComposeRuneData, args);
}

// ---- Combining

void LobbyRuneComposePanel::OnCompose() {
    const auto& places = Places();
    if (std::ranges::any_of(places, [](const auto& place) { return !place.rune; }))
        return Window::Hint("Rune.CountNotEnough");
    // Starts behind the main rune, so only the four sub runes can bring up the question. An inlaid
    // main rune with four loose ones is sent without asking.
    if (std::any_of(places.begin() + 1, places.end(),
                    [](const auto& place) { return place.InComposeInlayBag; }))
        return Window::Confirm("Rune.ComposeTip",
                               {.okCallback = [send = Answer<>(bind<&This::Send>(this))](bool ok) {
                                   if (ok) send();
                               }});
    Send();
    WwiseHelper::PostUISoundEvent("ui_fuwen_hecheng_kaishi");
}

// Reads the places again instead of taking them from OnCompose, because they may change while the
// confirmation is open.
void LobbyRuneComposePanel::Send() {
    GameMsg::RuneSynthesizeRequest request;
    // Maps places to request fields by position: place 0 is the main rune, places 1 to 4 are the
    // sub runes.
    decltype(&request.MainRune) const slots[] = {&request.MainRune, &request.SubRune1, &request.SubRune2,
                                                 &request.SubRune3, &request.SubRune4};
    for (std::size_t i = 0; i < std::size(slots); ++i) {
        if (!Places()[i].rune) return;   // sold in the meantime
        slots[i]->Id = Places()[i].rune->RuneID;
        // Pos tells only whether the rune was taken from an inlay bag, not which place it has
        // here.
        slots[i]->Pos = Places()[i].InComposeInlayBag;
    }
    AskLobbyInTurn(request);
}

void LobbyRuneComposePanel::OnComposed(int tableId) {
    composedRuneId_ = tableId;
    playing_ = true;
    constexpr int mergeEffectId = 1144;
    composeUpEffect->SetActive(true);
    composeUpEffect->Play(mergeEffectId);
    Core()->UI().Show(blocker);   // a tap ends the animation
    Refresh();
}

void LobbyRuneComposePanel::OnTouch() {
    // Only stops the effect. The next OnUpdate finds it no longer playing and does the rest, so a
    // skipped animation and a finished one end the same way.
    if (playing_) composeUpEffect->Stop();
}

void LobbyRuneComposePanel::OnUpdate() {
    if (!playing_ || composeUpEffect->IsPlaying()) return;
    playing_ = false;
    Core()->UI().Hide(blocker);
    // An id without rune data ends the animation without a reward window.
    if (RuneItemDataMgr::Instance().GetRuneItemData(composedRuneId_))
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                             .itemData = {{GetItemDataGoodsType::Rune, composedRuneId_, 1, {}, {}}}});
}

// If only the response was lost, the chosen runes are gone: another press would use up five more.
void LobbyRuneComposePanel::ForgetLost() {
    // If no such request was lost, the player's choice survives the reconnect.
    if (!LostRequests<GameMsg::RuneSynthesizeRequest>().empty())
        RuneComposeDataMgr::Instance().ResetRuneCompose();
}

// playing_ is left alone, so an animation that is still running goes on to its reward window.
void LobbyRuneComposePanel::OnReconnected() {
    Core()->UI().Hide(blocker);
    Refresh();
}
