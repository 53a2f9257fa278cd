/*
 * Shows a ranking of voice actors as a world list with the player's own row, or as a list of those
 * followed. Query raises a request for the selected position, and the answer in OnRanking picks
 * the area and fills its lists. The rows keep no entry of their own: they read it from PartnersMgr
 * whenever they are refreshed or clicked.
 */
#include "lobby/profile/photos/lobby_rank_list_va_fans_panel.h"
#include "core/app/global_define.h"
#include "core/panels/windows/window.h"
#include "lobby/friends/events.h"
#include "lobby/friends/partner_args.h"
#include "lobby/friends/partners_mgr.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "protocol/limits.h"

using namespace GameUI;

// One class serves the three lists; shown_ selects the source of the data and the extras of the
// player's own row.
class LobbyRankListVaFansPanel::FansRow : public UIListItemBusiness {
public:
    explicit FansRow(ShownList shown) : shown_(shown) {}
    void OnRefresh() override;

private:
    Ref<FocusVaRankData> Rank() const;
    void ShowPlace(int place, bool isOwn);
    void ShowFans(const FocusVaRankData& rank, bool isOwn);
    void OnHead();
    void OnApprove();

    Ctl<UIImage> checkmarkImage{this, "CheckmarkImg"}, headIcon{this, "HeadIcon"},
        headFrame{this, "HeadFrame"};
    CtlRow<UIImage> medals{this, "No{0}Img", 3, 1};
    Ctl<UISpriteText> rankText{this, "RankNum"};
    Ctl<UIText> noRankText{this, "NoRank"}, levelText{this, "LevelText"}, fansText{this, "FansNum"};
    Ctl<UINameBar> nameBar{this, "NameBar"};
    Ctl<UIButton> headButton{this, "HeadBtn", click<&FansRow::OnHead>},
        goApproveButton{this, "GoApproveBtn", click<&FansRow::OnApprove>};
    const ShownList shown_;
};

// Looked up anew at each call, so a click acts on the list as it is now. Null if there is no
// entry.
Ref<FocusVaRankData> LobbyRankListVaFansPanel::FansRow::Rank() const {
    const PartnersMgr& partners = PartnersMgr::Instance();
    if (shown_ == Player) return partners.PlayerRankData;
    return Entry(shown_ == World ? partners.WorldRankList : partners.FocusRankList).get();
}

void LobbyRankListVaFansPanel::FansRow::OnRefresh() {
    const Ref<FocusVaRankData> rank = Rank();
    if (!rank) return;
    // The player can also appear in the world or focus list, where the Uid tells.
    const bool isOwn = shown_ == Player || rank->Uid == SummonerMgr::Instance().PlayerUid;
    checkmarkImage->SetActive(Index() % 2 == 0);
    ShowPlace(rank->RankNum, isOwn);
    nameBar->SetPlayer(*rank);
    PlayerRow::ShowHead(*headIcon, *headFrame, *rank);
    headButton->SetActive(!isOwn);
    levelText->SetText(std::to_string(rank->Level));
    ShowFans(*rank, isOwn);
}

// Place 2 lights medals[1]; a place past the medals and up to rankedPlaces shows its number; a
// larger one shows the NoRank text. A negative place shows that text in the player's own row
// alone, and place 0 shows none of them.
void LobbyRankListVaFansPanel::FansRow::ShowPlace(int place, bool isOwn) {
    for (std::size_t i = 0; i < medals.size(); ++i) medals[i]->SetActive(place == int(i) + 1);
    noRankText->SetActive(place > rankedPlaces || (shown_ == Player && place < 0));
    rankText->SetActive(place > int(medals.size()) && place <= rankedPlaces);
    rankText->SetText(std::to_string(place));
    rankText->SetColor(isOwn ? GlobalDefine::ColorYellow : Color());
}

// The player's own row gives the fan count only to a voice actor. Otherwise Verifying shows a
// text, Normal shows the button to apply, and another state shows neither.
void LobbyRankListVaFansPanel::FansRow::ShowFans(const FocusVaRankData& rank, bool isOwn) {
    const bool offersApproval = shown_ == Player && !rank.IsVoiceActor();
    fansText->SetText(!offersApproval                       ? std::to_string(rank.FocusCount)
                      : rank.auth == SocietyType::Verifying ? LocalText("RankListVaVerifying")
                                                            : "");
    goApproveButton->SetActive(offersApproval && rank.auth == SocietyType::Normal);
    for (const auto* const text : {&levelText, &fansText})
        (*text)->SetColor(isOwn ? GlobalDefine::ColorYellow : Color());
}

void LobbyRankListVaFansPanel::FansRow::OnHead() {
    if (const Ref<FocusVaRankData> rank = Rank()) PlayerRow::ShowNameplate(rank->Uid);
}

void LobbyRankListVaFansPanel::FansRow::OnApprove() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    // The form tests the level and a running upload again on submission, since both can change
    // while it is open.
    if (!player || player->Level() < VoiceActor::minLevel) return Window::Hint("VaApprove_InsufficientLevel");
    if (player->VaApprove.IsUploading) return Window::Hint("VaApprove_Uploading");
    Core()->UI().Show("LobbyVaApprovePanel");
}

void LobbyRankListVaFansPanel::OnInit(UIPanel&) {
    worldList->CreateBusinessHandler = [] { return make<FansRow>(World); };
    focusList->CreateBusinessHandler = [] { return make<FansRow>(Focus); };
    playerList->CreateBusinessHandler = [] { return make<FansRow>(Player); };
    switchButton->onSelected.Add(bind<&This::OnSwitch>(this));
}

void LobbyRankListVaFansPanel::OnShow() {
    // Listening starts before the request, so an answer raised at once isn't missed.
    Listen<&This::OnRanking>(PartnerEventDefine::FOCUS_VA_RANK_REFRESH_VIEW);
    Query();
}

// Reacts to the position switched on, which doubles as a ShownList value, and empties its lists so
// that old rows aren't shown while the answer is awaited.
void LobbyRankListVaFansPanel::OnSwitch(int position, bool on) {
    if (!on) return;
    position_ = position;
    if (position == World) playerList->SetCount(0);
    (position == World ? worldList : focusList)->SetCount(0);
    Query();
}

void LobbyRankListVaFansPanel::Query() {
    Raise(position_ == World ? PartnerEventDefine::SWITCH_TO_WORLD_UI_REQ
                             : PartnerEventDefine::SWITCH_TO_MINE_FOCUS_UI_REQ,
          0);
}

void LobbyRankListVaFansPanel::OnRanking(const FocusVaReqArgs& ranking) {
    if (ranking.type == FocusVaReqArgs::FOCUS_PERSON) return;
    const bool isWorldwide = ranking.type != FocusVaReqArgs::FOCUS;
    worldArea->SetActive(isWorldwide);
    focusArea->SetActive(!isWorldwide);
    if (!isWorldwide) return focusList->Show(PartnersMgr::Instance().FocusRankList);
    // A worldwide answer can bring the list, the player's own place or both. For the latter one
    // row is enough, as FansRow reads PlayerRankData itself.
    if (ranking.type == FocusVaReqArgs::WORLD_ALL) worldList->Show(PartnersMgr::Instance().WorldRankList);
    if (ranking.type == FocusVaReqArgs::WORLD_SELF || ranking.includeSelf) playerList->SetCount(1);
}
