/*
 * Shows a player's battles as a list that follows the chosen kind of battle. Selecting a kind
 * empties the list, stores the kind in the shared records manager and has the derived panel reload
 * through InitRecordsListView. Refresh events lead to Rebuild, which sets the row count; the rows
 * then fetch their battle with RecordAt. A click goes through Choose, which remembers the row and
 * queries the details, while a separate event opens the details panel. One derived panel reads the
 * records manager, the other the observed player's record book.
 */
#include "lobby/profile/info/battle_notes.h"
#include "base/string_helper.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/signal_colors.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/items/battle_item_data.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/observe_user_info_business.h"
#include "lobby/records/battle_end.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "lobby/scoreboard/battle_details_panel.h"
#include "protocol/messages/honors.h"

using namespace GameUI;
namespace Event = LobbyEvent;
using RecordData = BattleRecordsData::RecordData;

// ---- Kinds of battles

using enum MobaRoom::RoomType;
// The position in this table is also the row in typeList, and OnShow falls back to row 0, so "All"
// has to stay first. The name completes a text key: "Rank" becomes
// "PersonalInfoNotesSubTitle_Rank", so a renamed entry needs a text to match.
static constexpr struct {
    const char* name;
    MobaRoom::RoomType mode;
} kinds[] = {{"All", NONE},
             {"Battle5v5", Match5V5},
             {"Rank", MatchRank},
             {"SingleWay5V5", MatchSingle},
             {"SingleWay1V1", Match1V1},
             {"Ai5v5", MatchAI5V5},
             {"Custom", Custom5V5},
             {"FireMatch", FireMatch5V5}};

void BattleNotes::TypeToggleUIListItemBusiness::OnRefresh() {
    if (const auto kind = Entry(kinds))
        label->SetText(LocalText(Format("PersonalInfoNotesSubTitle_{0}", kind->name)));
}

// Handles both gaining and losing the selection. The checkmark is set before the early return
// because the row that loses the selection must clear its mark too.
void BattleNotes::TypeToggleUIListItemBusiness::OnSelected(bool selected) {
    checkmark->SetActive(selected);
    const auto kind = Entry(kinds);
    if (!selected || !kind) return;
    panel.battleRecordsListGrid->SetCount(0);
    // The remembered row belongs to the previous kind's list, so Rebuild must not scroll to it.
    panel.curSelectIndex_ = 0;
    // Stored before the reload starts, so that code reading the shared kind during
    // InitRecordsListView sees the new one.
    LobbyPersonalRecordsMgr::Instance().recordGameType = int(kind->mode);
    panel.InitRecordsListView();
}

// ---- A battle

class BattleNotes::NotesUIListItemBusiness final : public UIListItemBusiness {
    struct NotesBagUIListItemBusiness final : UIListItemBusiness {
        explicit NotesBagUIListItemBusiness(NotesUIListItemBusiness& row) : row(row) {}

        void OnRefresh() override {
            const auto id = Entry(row.items_);
            const BattleItemData* const item = id ? BattleItemDataMgr::Instance().Get(*id) : nullptr;
            // A slot beyond the end of the items and an id without item data both leave item null.
            // Hiding the image then keeps a reused slot from showing the previous battle's item.
            userHeadImage->SetActive(item);
            if (item) userHeadImage->SetSpriteAsync(item->iconPath);
        }

        Ctl<UIImage> userHeadImage{this, "ImageUserHead"};
        // A reference, so the battle row has to outlive its item slots.
        NotesUIListItemBusiness& row;
    };

public:
    explicit NotesUIListItemBusiness(BattleNotes& panel) : panel_(panel) {}
    void OnRefresh() override;
    void OnClick() override { panel_.Choose(Index()); }

private:
    void ShowTime(const BattleRecordsData& battle);
    void ShowPlayer(const RecordData& player, bool won);
    static void ShowGain(UIText& text, const char* key, int gain);

    Ctl<UIText> resultText{this, "Text_result"}, matchModeText{this, "Text_matchMode"},
        goldText{this, "Text_Gold"}, kdaText{this, "Text_KDA"}, monsterText{this, "Text_Monstor"},
        scoreText{this, "Text_Score"}, expText{this, "Txt_Exp"}, ladderScoreText{this, "Txt_LadderScore"},
        moneyText{this, "Txt_Money"}, levelText{this, "Text_Lv"}, battleTimeText{this, "BattleTime"},
        battleDateText{this, "BattleDate"}, nameText{this, "Name"};
    Ctl<UIImage> userHeadImage{this, "ImageUserHead"}, mvpImage{this, "MvpImage"},
        failMvpIcon{this, "FailMVPIcon"};
    Ctl<UIList> bagList{this, "BagList", rows<NotesBagUIListItemBusiness>};
    BattleNotes& panel_;
    // The shown battle's items, copied so the slots can read them whenever they refresh, without
    // depending on the record.
    std::vector<int> items_;
};

void BattleNotes::NotesUIListItemBusiness::OnRefresh() {
    const Ref<BattleRecordsData> battle = panel_.RecordAt(Index());
    // Set in both directions: a row hidden earlier for want of a battle must reappear once it has
    // one.
    Item()->SetActive(bool(battle));
    if (!battle) return;
    ShowTime(*battle);
    matchModeText->SetText(LocalText(DetailsHelper::GetBattleTypeName(battle->rType)));
    // Stands in when the battle holds no record for this player. The row then shows default
    // values, and counts as not won, instead of keeping the figures of the battle it showed
    // before.
    static const RecordData none;
    const auto player = std::ranges::find(battle->records, panel_.GetPlayerUid(), &RecordData::uid);
    const bool hasRecord = player != battle->records.end();
    // hasRecord is tested first in both arguments because the end iterator must not be
    // dereferenced.
    ShowPlayer(hasRecord ? *player : none, hasRecord && player->camp == battle->winCamp);
    // Index() starts at 0: with 20 battles, row 19 gives 19 + 1 >= 20 and reports that the end of
    // the list is visible.
    if (Index() + 1 >= panel_.GetCurCount()) panel_.OnLastRowShown();
}

void BattleNotes::NotesUIListItemBusiness::ShowTime(const BattleRecordsData& battle) {
    const DateTime start = LobbyTimerFormat::StampToDateTime(battle.startTime);
    battleDateText->SetText(start.ToString("MM-dd"));
    // The length is appended in whole minutes, rounded down: 1799 seconds gives 1799 / 60 = 29.
    // Without a positive length the start time stands alone.
    std::string time = start.ToString("HH:mm");
    // The length of the last lesson is unknown.
    if (battle.expendTime > 0) time += Format(" ({0}{1})", battle.expendTime / 60, LocalText("Notes.Minute"));
    battleTimeText->SetText(time);
}

void BattleNotes::NotesUIListItemBusiness::ShowPlayer(const RecordData& player, bool won) {
    resultText->SetText(LocalText(won ? "Notes.Win" : "Notes.Fail"));
    resultText->SetColor(won ? wellColor : amissColor);
    const HeroItemData* const hero = HeroItemDataMgr::Instance().Get(player.heroId);
    userHeadImage->SetActive(hero);
    if (hero) userHeadImage->SetSpriteAsync(hero->squareHeadPath);
    nameText->SetText(hero ? hero->Name() : "");
    // honor holds flags as bits, so the two icons are tested separately and one doesn't exclude
    // the other.
    mvpImage->SetActive(player.honor & EHONOR_MVP);
    failMvpIcon->SetActive(player.honor & EHONOR_YINGLING);
    goldText->SetText(std::to_string(player.money));
    monsterText->SetText(std::to_string(player.killMonster));
    kdaText->SetText(Format("{0}/{1}/{2}", player.kill, player.dead, player.assists));
    scoreText->SetText(StringHelper::Format("{0:0.0}", player.eval / 10));
    levelText->SetText(std::to_string(player.battleLevel));
    ShowGain(*expText, "RecordNotes.Exp", player.totalExp);
    ShowGain(*moneyText, "RecordNotes.Money", player.totalMoney);
    // A score of 0 also picks the "Neg" text, but ShowGain hides a zero gain, so in practice that
    // text appears for losses alone.
    ShowGain(*ladderScoreText,
             player.totalLadderScore < 1 ? "RecordNotes.LadderScore.Neg" : "RecordNotes.LadderScore",
             player.totalLadderScore);
    // The number of slots is fixed: a player with four items gets two slots without a picture, and
    // items after the sixth aren't shown.
    constexpr int slotCount = 6;
    // Must come before SetCount, since the slots read items_ when they refresh.
    items_ = player.items;
    bagList->SetCount(slotCount);
}

// A gain of zero hides the text, and any other value, negative ones included, shows it again. That
// matters because rows are refreshed for different battles.
void BattleNotes::NotesUIListItemBusiness::ShowGain(UIText& text, const char* key, int gain) {
    text.SetActive(gain != 0);
    text.SetText(LocalText(key, gain));
}

// ---- The list

void BattleNotes::OnInit(UIPanel&) {
    // The header merely forward-declares the row class, so the handler is installed here, where
    // the type is complete. It captures this, so the panel must outlive the list's use of it.
    battleRecordsListGrid->CreateBusinessHandler = [this] { return make<NotesUIListItemBusiness>(*this); };
}

// Picks the kind to show, in this order: a kind asked for by other code, the first row when opened
// by its tab or when nothing is selected, and otherwise the selection left from last time. The
// first two go through SelectAtIndex and leave loading to OnSelected; the last rebuilds from the
// records already held.
void BattleNotes::OnShow() {
    Listen<&BattleNotes::OnBattleResultCallback>(Event::LOBBY_PERSONAL_SHOW_BATTLERESULT);
    scrollPanel->IsAutoBackToTop = false;
    typeList->Show(kinds);
    const bool openedByTab = GetIntentValue(notesOpenType) == NotesOpenType::TabClick;
    const int kind = typeList->SelectedIndex();
    // Taken and reset in one step, so the request counts for one opening. A kind that isn't in the
    // table falls through to the usual choice.
    if (const auto wantedType = std::exchange(LobbyPersonalRecordsMgr::Instance().wantedGameType, {}))
        if (const auto row =
                std::ranges::find(kinds, *wantedType, [](const auto& each) { return int(each.mode); });
            row != std::end(kinds))
            return typeList->SelectAtIndex(int(row - kinds));
    if (openedByTab || kind < 0) return typeList->SelectAtIndex(0);
    LobbyPersonalRecordsMgr::Instance().recordGameType = int(kinds[kind].mode);   // other profiles share it
    Rebuild();
}

// Brings the list in line with the current records. It is called on showing the panel, on
// reloading and on refresh events, so it must cope with an empty list.
void BattleNotes::Rebuild() {
    const int count = GetCurCount();
    noMore->SetActive(count == 0);
    // Resetting the row while reading it makes the jump happen once; later rebuilds leave the
    // scroll position alone.
    const int from = std::exchange(curSelectIndex_, 0);
    // Aims two rows above the remembered one, as a fraction of the list: row 10 of 20 gives (10 -
    // 2) / 20 = 0.4, and row 1 is held at 0. The test of count also prevents a division by zero.
    if (from > 0 && count > 0) scrollPanel->SetToValue({0, float(std::max(0, from - 2)) / float(count)});
    battleRecordsListGrid->SetCount(count);
}

void BattleNotes::Choose(int index) {
    const Ref<BattleRecordsData> battle = RecordAt(index);
    if (!battle) return;
    // The row is remembered and the shared ids are set before the query goes out, so they are in
    // place when its result is handled.
    OnChosen(index);
    LobbyPanelManager::shareRecordId = battle->recordId;
    ChatManager::Instance().selectSharePlayerUid = GetPlayerUid();
    DetailsHelper::OnQueryBattleRecordBefore(battle->recordId);
}

// ---- The player's own

static LobbyPersonalRecordsMgr& Records() { return LobbyPersonalRecordsMgr::Instance(); }

// Listens before the base method runs, because selecting a kind there can already raise a query
// for records.
void LobbyPersonalInfoNotesPanel::OnShow() {
    Listen<&LobbyPersonalInfoNotesPanel::OnRefreshRecords>(Event::LOBBY_INFO_RERES);
    BattleNotes::OnShow();
}

// An event without text, or with "InitNotesList", rebuilds the list; any other text is ignored.
void LobbyPersonalInfoNotesPanel::OnRefreshRecords(const EventArg& argument) {
    const auto* const text = argument.As<std::string>();
    if (!text || *text == "InitNotesList") Rebuild();
}

std::string LobbyPersonalInfoNotesPanel::GetPlayerUid() const { return SummonerMgr::Instance().PlayerUid; }
int LobbyPersonalInfoNotesPanel::GetCurCount() const { return Records().count(); }

Ref<BattleRecordsData> LobbyPersonalInfoNotesPanel::RecordAt(int index) const {
    return Records().GetRecordsDataByIndex(index);
}

void LobbyPersonalInfoNotesPanel::InitRecordsListView() {
    scrollPanel->ScrollToTop();
    // With at least MAXPAGENUM records held for the list, no query is needed. Otherwise the list
    // first shows what there is and then asks for more.
    if (Records().count() >= BattleRecordBook::MAXPAGENUM) return Rebuild();
    Rebuild();
    Raise(Event::LOBBY_QueryBattleRecordBook, 1);
}

void LobbyPersonalInfoNotesPanel::OnLastRowShown() { Raise(Event::LOBBY_Personal_EndDragRefresh); }
void LobbyPersonalInfoNotesPanel::OnChosen(int index) { curSelectIndex_ = index; }

void LobbyPersonalInfoNotesPanel::OnBattleResultCallback() {
    // Cleared before the panel opens, so that a battle saved earlier isn't found there.
    LobbyPersonalInfoUIMgr::Instance().saveBattleRecordsData = nullptr;
    Core()->UI().Show("LobbyDetailsPanel", {recordsType = PlayerInfoRecordsIndexType::Personal});
}

// ---- Another player's

static Ref<BattleRecordBook> Book() {
    // There may be no observed player, or one whose book is absent; both give null, which
    // GetCurCount turns into an empty list.
    const Ref<UserSundryData> player = ObserveUserInfoMgr::Instance().curData;
    return player ? player->battleRecordBook : nullptr;
}

void LobbyObserveUserInfoNotesPanel::OnShow() {
    Listen<&LobbyObserveUserInfoNotesPanel::OnRecordRefresh>(Event::LOBBY_RecordBook_UpDate);
    BattleNotes::OnShow();
}

void LobbyObserveUserInfoNotesPanel::OnRecordRefresh() {
    // A row number from the old book means nothing in the new one.
    ObserveUserInfoMgr::Instance().curNotesIndex = 0;
    Rebuild();
}

std::string LobbyObserveUserInfoNotesPanel::GetPlayerUid() const {
    return ObserveUserInfoMgr::Instance().UID();
}

int LobbyObserveUserInfoNotesPanel::GetCurCount() const {
    return Book() ? int(Book()->recordsList.size()) : 0;
}

Ref<BattleRecordsData> LobbyObserveUserInfoNotesPanel::RecordAt(int index) const {
    // The range test also guards the book itself: without one the count is 0, so no index passes
    // and Book() isn't dereferenced.
    return index >= 0 && index < GetCurCount() ? Book()->recordsList[index] : nullptr;
}

// Unlike the player's own panel, this one drops its records and requests them again on a change of
// kind.
void LobbyObserveUserInfoNotesPanel::InitRecordsListView() {
    scrollPanel->ScrollToTop();
    if (const Ref<UserSundryData> player = ObserveUserInfoMgr::Instance().curData) {
        player->battleRecordBook = nullptr;   // it was for another kind
        ObserveUserInfoBusiness::ObserveBattleRecordBook(player->baseData->uid, 1,
                                                         BattleRecordBook::MAXPAGENUM);
    }
    // Until a new book is set, the count is 0, so this clears the old rows and shows noMore.
    // LOBBY_RecordBook_UpDate later triggers another Rebuild.
    Rebuild();
}

void LobbyObserveUserInfoNotesPanel::OnLastRowShown() { Raise(Event::LOBBY_ObserveUser_EndDragRefresh); }

void LobbyObserveUserInfoNotesPanel::OnChosen(int index) {
    // Kept in the shared manager, not in curSelectIndex_, so it isn't tied to this panel.
    ObserveUserInfoMgr::Instance().curNotesIndex = index;
}

void LobbyObserveUserInfoNotesPanel::OnBattleResultCallback() {
    Core()->UI().Show("LobbyDetailsPanel_Other");
}
