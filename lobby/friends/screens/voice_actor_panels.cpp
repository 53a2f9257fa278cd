#include "lobby/friends/screens/voice_actor_panels.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_model.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"

namespace GameUI {
namespace E = PartnerEventDefine;
static auto& Voices() { return PartnersMgr::Instance().FocusPerson; }

// ---- Followed voice actors

void LobbyFocusFriendPanel::OnShow() {
    Listen<&This::Refresh>(E::REFRESH_FOCUS_PERSON_LIST_VIEW);
    Raise(E::FOCUS_PERSON_UI_REQ);
    Refresh();
}
void LobbyFocusFriendPanel::Refresh() {
    const int count = int(Voices().OrderList.size());
    EmptyBar->SetActive(count == 0);
    HasBar->SetActive(count > 0);
    if (count == 0) return;
    const auto online = std::ranges::count_if(SocietyMgr::Instance().FocusList(), [](const auto& society) {
        const Ref<Summoner> known = SummonerMgr::Instance().GetSummoner(society->Uid);
        return known && known->SummonerState != SummonerState::OutLine;
    });
    OnlineText->SetText(LocalText("OnlineAndAllfriendDes", online, count));
    FocusFriendList->Show(Voices().OrderList);
}
void LobbyFocusFriendPanel::OnRanking() {
    constexpr int rankingByFans = 2003;
    UIHelper::UISkip(rankingByFans);
}

void LobbyFocusFriendPanel::FocusFriendListUIListItemBusiness::OnRefresh() {
    const auto shown = Entry(Voices().OrderList);
    if (!shown) return;
    Show(shown.get());
    ChatBtn->SetActive(shown_->IsFriend);
}
void LobbyFocusFriendPanel::FocusFriendListUIListItemBusiness::OnHead() {
    if (!shown_ || shown_->Auth == int(SocietyType::VoiceActor)) return PartnerRow::OnHead();
    Window::Confirm("SorryThePlayerIsnotVoiceActor", {.title = "Notice.Friendly",
                                                      .okCallback =
                                                          [uid = shown_->Uid](bool yes) {
                                                              if (yes) Raise(E::FOCUS_VA_UI_REQ, uid);
                                                          },
                                                      .okStr = LocalText("DeleteFocusDes")});
}
void LobbyFocusFriendPanel::FocusFriendListUIListItemBusiness::OnChat() {
    constexpr int friendChat = 2002;
    if (!shown_) return;
    LobbyFriendDataMgr::Instance().friendModel->CurSelectUid.SetValue(shown_->Uid);
    UIHelper::UISkip(friendChat);
}

// ---- Search

void LobbySearchVaPanel::OnInit(UIPanel&) { InputField->SetValueChangeListener(bind<&This::OnInput>(this)); }
void LobbySearchVaPanel::OnShow() {
    ManCheckBox->SetIsOn(true);
    WomanCheckBox->SetIsOn(true);
    ShowCoolDowns();
    Listen<&This::OnFound>(E::SEARCH_VA_REFRESH_VIEW);
    Listen<&This::OnFocus>(SocialityEventDefine::RefreshFocusCountView);
    fuzzySearch_ = false;
    RecommendArea->SetActive(true);
    SeachTip->SetActive(false);
    Voices().RecommendList.empty() ? Recommend() : ShowRows();
}
void LobbySearchVaPanel::OnHide() {
    InputField->SetText("");
    CleanBtn->SetActive(false);
    VoiceActorList->SetCount(0);
    Voices().FuzzyLastSearch = false;
}

void LobbySearchVaPanel::ShowCoolDowns() {
    const auto show = [](UIButton& button, UIText& caption, std::int64_t start, int left, const char* key) {
        const bool rests = start > 0 && left > 0;
        if (rests == button.Interactable()) UITools::SetButtonGray(&button, rests);
        caption.SetText(rests ? std::to_string(left) : LocalText(key));
    };
    const auto& voices = Voices();
    show(*SearchBtn, *SearchText, voices.StartFuzzy, voices.FuzzyCD(), "FuzzySearchVa");
    show(*CrossSearchBtn, *CrossSearchText, voices.StartPrecise, voices.PreciseCD(), "PreciseSearchVa");
    show(*ChangeBtn, *ChangeText, voices.StartRecommend, voices.RecommendCD(), "RecommendVaChangeOther");
}
void LobbySearchVaPanel::OnFuzzySearch() {
    if (InputField->Text().empty()) return Window::Hint("PleaseInputVaName");
    auto& voices = Voices();
    voices.FuzzyLastSearch = false;
    voices.StartFuzzy = Clocks::Client().Now();
    voices.SearchList.clear();
    FuzzyVaArgs wanted{.name = InputField->Text()};
    Raise(E::FUZZY_SEARCH_VA_UI_REQ, wanted);
}
void LobbySearchVaPanel::OnPreciseSearch() {
    if (InputField->Text().empty()) return Window::Hint("PleaseInputVaName");
    Voices().FuzzyLastSearch = false;
    Voices().StartPrecise = Clocks::Client().Now();
    Raise(E::PRECISE_FIND_VA_UI_REQ, InputField->Text());
}
void LobbySearchVaPanel::OnChange() {
    Voices().FuzzyLastSearch = false;
    Voices().StartRecommend = Clocks::Client().Now();
    Recommend();
}
void LobbySearchVaPanel::Recommend() {
    const bool men = ManCheckBox->isOn(), women = WomanCheckBox->isOn();
    RecommendVaArgs wanted{.searchNum = 4, .searchSex = men == women ? 0 : men ? 1 : 2};
    Raise(E::RECOMMEND_VA_UI_REQ, wanted);
}
void LobbySearchVaPanel::OnClean() {
    Voices().FuzzyLastSearch = false;
    InputField->SetText("");
    CleanBtn->SetActive(false);
    fuzzySearch_ = false;
    if (RecommendArea->Active()) return;
    RecommendArea->SetActive(true);
    ShowRows();
}

// ---- Results

const std::vector<std::string>& LobbySearchVaPanel::Shown() const {
    return RecommendArea->Active() ? Voices().RecommendList : Voices().SearchList;
}
void LobbySearchVaPanel::OnFound(const SearchVaArgs& found) {
    RecommendArea->SetActive(found.Type == SearchVaArgs::Recommend);
    fuzzySearch_ = found.Type == SearchVaArgs::Fuzzy;
    ShowRows();
}
void LobbySearchVaPanel::ShowRows() {
    const int count = int(Shown().size());
    ScrollView->SetInteractable(!RecommendArea->Active());
    SeachTip->SetActive(count == 0);
    Sentence->SetText(
        LocalText(RecommendArea->Active() ? "UI.Friend.NoOtherVoice" : "UI.Friend.NoVoiceFound"));
    if (count == 0) RecommendArea->SetActive(false);
    if (count > 0 && !Voices().FuzzyLastSearch) ScrollView->ScrollToTop();
    VoiceActorList->Show(Shown());
}
void LobbySearchVaPanel::OnFocus(const FocusVaArgs& changed) {
    if (!changed.uid.empty()) VoiceActorList->RefreshAll();
}
void LobbySearchVaPanel::VoiceActorListUIListItemBusiness::OnRefresh() {
    const std::vector<std::string>& uids = panel_.Shown();
    const auto uid = Entry(uids);
    if (!uid) return;
    const Ref<PartnerData> found = make<PartnerData>();
    found->Uid = *uid;
    if (const Ref<Summoner> known = SummonerMgr::Instance().GetSummoner(found->Uid))
        PartnersMgr::Describe(*known, *found);
    if (const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(found->Uid))
        PartnersMgr::Describe(*society, *found);
    Show(found);
    StateText->SetActive(false);

    if (!panel_.fuzzySearch_ || Index() + 1 != int(uids.size()) ||
        std::exchange(Voices().FuzzyLastSearch, true))
        return;
    FuzzyVaArgs more{.name = panel_.InputField->Text(), .firstFuzzy = 0};
    Raise(E::FUZZY_SEARCH_VA_UI_REQ, more);
}
}   // namespace GameUI
