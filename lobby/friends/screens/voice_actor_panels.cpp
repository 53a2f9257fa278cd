/*
 * Runs two panels: one lists the voice actors a player follows, the other finds new ones by
 * recommendation, by part of a name or by full name. Requests go out as events, and the results
 * are read from the lists in PartnersMgr's FocusPerson, which outlive both panels along with the
 * start times of the cooldowns. In the search panel, the visibility of recommendArea decides which
 * list is shown, so it has to be set before ShowRows runs. When the last row of a fuzzy search is
 * drawn, the row itself asks for more results.
 */
#include "lobby/friends/screens/voice_actor_panels.h"
#include "base/game_time.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/jumps.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_model.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"

namespace GameUI {
namespace Event = PartnerEventDefine;
static auto& Voices() { return PartnersMgr::Instance().FocusPerson; }

// ---- Followed voice actors

void LobbyFocusFriendPanel::OnShow() {
    Listen<&This::Refresh>(Event::REFRESH_FOCUS_PERSON_LIST_VIEW);
    // Asks for a fresh list, while the Refresh below shows what is already known, so the panel
    // needn't wait for the answer.
    Raise(Event::FOCUS_PERSON_UI_REQ);
    Refresh();
}

void LobbyFocusFriendPanel::Refresh() {
    const int count = int(Voices().OrderList.size());
    emptyBar->SetActive(count == 0);
    hasBar->SetActive(count > 0);
    if (count == 0) return;
    const auto online = std::ranges::count_if(SocietyMgr::Instance().FocusList(), [](const auto& society) {
        const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(society->Uid);
        // A player who isn't known to SummonerMgr counts as offline.
        return player && player->SummonerState != SummonerState::OutLine;
    });
    onlineText->SetText(LocalText("OnlineAndAllfriendDes", online, count));
    focusFriendList->Show(Voices().OrderList);
}

void LobbyFocusFriendPanel::OnRanking() {
    constexpr int rankingByFansSkipId = 2003;
    UIHelper::UISkip(rankingByFansSkipId);
}

void LobbyFocusFriendPanel::FocusFriendListUIListItemBusiness::OnRefresh() {
    const auto shown = Entry(Voices().OrderList);
    if (!shown) return;
    Show(shown.get());
    // Follows Show, which sets shown_. Following a voice actor doesn't make them a friend, and the
    // chat button is for friends.
    chatButton->SetActive(shown_->IsFriend);
}

void LobbyFocusFriendPanel::FocusFriendListUIListItemBusiness::OnHead() {
    // Somebody who is followed but is no longer a voice actor has no nameplate to open here; the
    // window offers to end the following instead.
    if (!shown_ || shown_->IsVoiceActor()) return PartnerRow::OnHead();
    Window::Confirm("SorryThePlayerIsnotVoiceActor", {.title = "Notice.Friendly",
                                                      .okCallback =
                                                          [uid = shown_->Uid](bool yes) {
                                                              // Works with a copy of the uid, because the row may
                                                              // show another player by the time the window is
                                                              // answered.
                                                              if (yes) Raise(Event::FOCUS_VA_UI_REQ, uid);
                                                          },
                                                      .okStr = LocalText("DeleteFocusDes")});
}

void LobbyFocusFriendPanel::FocusFriendListUIListItemBusiness::OnChat() {
    if (!shown_) return;
    LobbyFriendModel().CurSelectUid.SetValue(shown_->Uid);
    UIHelper::UISkip(friendChatJump);
}

// ---- Search

void LobbySearchVaPanel::OnInit(UIPanel&) { inputField->SetValueChangeListener(bind<&This::OnInput>(this)); }

void LobbySearchVaPanel::OnShow() {
    manCheckBox->SetIsOn(true);
    womanCheckBox->SetIsOn(true);
    ShowCoolDowns();
    Listen<&This::OnFound>(Event::SEARCH_VA_REFRESH_VIEW);
    Listen<&This::OnFocus>(SocialityEventDefine::RefreshFocusCountView);
    fuzzySearch_ = false;
    // Set before ShowRows, since ShownActors then returns the recommended list and not an old
    // search.
    recommendArea->SetActive(true);
    searchTip->SetActive(false);
    // Recommendations from an earlier opening are shown again. If there are none, they are
    // requested without starting the cooldown of the change button, which OnChange does.
    if (Voices().RecommendList.empty())
        Recommend();
    else
        ShowRows();
}

void LobbySearchVaPanel::OnHide() {
    inputField->SetText("");
    cleanButton->SetActive(false);
    voiceActorList->SetCount(0);
    Voices().FuzzyLastSearch = false;
}

void LobbySearchVaPanel::ShowCoolDowns() {
    const auto show = [](UIButton& button, UIText& caption, std::int64_t start, int left, const char* key) {
        const bool isCoolingDown = start > 0 && left > 0;
        // These are equal exactly when the button is in the wrong state: cooling down but
        // clickable, or ready but disabled. It is thus changed just at the start and end of a
        // cooldown.
        if (isCoolingDown == button.Interactable()) UITools::SetButtonGray(&button, isCoolingDown);
        // A start of 0 means the button hasn't been used, whatever is left. With a start above 0
        // and 7 left, the caption is "7"; with 0 left, it is the usual text.
        caption.SetText(isCoolingDown ? std::to_string(left) : LocalText(key));
    };
    const auto& voices = Voices();
    show(*searchButton, *searchText, voices.StartFuzzy, voices.FuzzyCD(), "FuzzySearchVa");
    show(*crossSearchButton, *crossSearchText, voices.StartPrecise, voices.PreciseCD(), "PreciseSearchVa");
    show(*changeButton, *changeText, voices.StartRecommend, voices.RecommendCD(), "RecommendVaChangeOther");
}

void LobbySearchVaPanel::OnFuzzySearch() {
    if (inputField->Text().empty()) return Window::Hint("PleaseInputVaName");
    auto& voices = Voices();
    voices.FuzzyLastSearch = false;
    voices.StartFuzzy = Clocks::Client().Now();
    // Emptied before the request, so results of the old name don't remain among those of the new
    // one.
    voices.SearchList.clear();
    FuzzyVaArgs search{.name = inputField->Text()};
    Raise(Event::FUZZY_SEARCH_VA_UI_REQ, search);
}

void LobbySearchVaPanel::OnPreciseSearch() {
    if (inputField->Text().empty()) return Window::Hint("PleaseInputVaName");
    Voices().FuzzyLastSearch = false;
    Voices().StartPrecise = Clocks::Client().Now();
    Raise(Event::PRECISE_FIND_VA_UI_REQ, inputField->Text());
}

void LobbySearchVaPanel::OnChange() {
    Voices().FuzzyLastSearch = false;
    Voices().StartRecommend = Clocks::Client().Now();
    Recommend();
}

void LobbySearchVaPanel::Recommend() {
    const bool wantsMen = manCheckBox->isOn(), wantsWomen = womanCheckBox->isOn();
    // Equal boxes mean no preference, so both ticked and both unticked give 0. Men alone give 1,
    // women alone 2.
    RecommendVaArgs search{.searchNum = 4, .searchSex = wantsMen == wantsWomen ? 0 : wantsMen ? 1 : 2};
    Raise(Event::RECOMMEND_VA_UI_REQ, search);
}

void LobbySearchVaPanel::OnClean() {
    Voices().FuzzyLastSearch = false;
    inputField->SetText("");
    cleanButton->SetActive(false);
    fuzzySearch_ = false;
    // The recommended rows are already on screen, so there is nothing to redraw.
    if (recommendArea->Active()) return;
    recommendArea->SetActive(true);
    ShowRows();
}

// ---- Results

const std::vector<std::string>& LobbySearchVaPanel::ShownActors() const {
    return recommendArea->Active() ? Voices().RecommendList : Voices().SearchList;
}

void LobbySearchVaPanel::OnFound(const SearchVaArgs& found) {
    // Must come before ShowRows, which picks its list by this area. The type of the answer
    // decides, and not the button pressed last.
    recommendArea->SetActive(found.Type == SearchVaArgs::Recommend);
    fuzzySearch_ = found.Type == SearchVaArgs::Fuzzy;
    ShowRows();
}

void LobbySearchVaPanel::ShowRows() {
    const int count = int(ShownActors().size());
    scrollView->SetInteractable(!recommendArea->Active());
    searchTip->SetActive(count == 0);
    // Chosen before the next line can hide the area, because afterwards an empty recommendation
    // would look like a search without results.
    sentenceText->SetText(
        LocalText(recommendArea->Active() ? "UI.Friend.NoOtherVoice" : "UI.Friend.NoVoiceFound"));
    if (count == 0) recommendArea->SetActive(false);
    // New results start at the top. If they continue a fuzzy search, the player is reading at the
    // end of the list, and the position is kept.
    if (count > 0 && !Voices().FuzzyLastSearch) scrollView->ScrollToTop();
    voiceActorList->Show(ShownActors());
}

void LobbySearchVaPanel::OnFocus(const FocusVaArgs& changed) {
    if (!changed.uid.empty()) voiceActorList->RefreshAll();
}

void LobbySearchVaPanel::VoiceActorListUIListItemBusiness::OnRefresh() {
    const std::vector<std::string>& uids = panel_.ShownActors();
    const auto uid = Entry(uids);
    if (!uid) return;
    // The list holds uids alone, so the data for the row is put together here from whatever is
    // known. If the player or the society entry is missing, its part keeps the defaults.
    const Ref<PartnerData> found = make<PartnerData>();
    found->Uid = *uid;
    if (const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(found->Uid))
        PartnersMgr::Describe(*player, *found);
    if (const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(found->Uid))
        PartnersMgr::Describe(*society, *found);
    Show(found);
    stateText->SetActive(false);

    // Asks for more when the last row of a fuzzy search is drawn: with 20 uids, that is index 19.
    // The exchange comes last, so the flag is set just when the other conditions hold, and while
    // it stays true, drawing the row again sends no second request.
    if (!panel_.fuzzySearch_ || Index() + 1 != int(uids.size()) ||
        std::exchange(Voices().FuzzyLastSearch, true))
        return;
    FuzzyVaArgs more{.name = panel_.inputField->Text(), .firstFuzzy = 0};
    Raise(Event::FUZZY_SEARCH_VA_UI_REQ, more);
}
}   // namespace GameUI
