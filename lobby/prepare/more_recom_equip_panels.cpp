/*
 * Offers equipment pages for a hero and lets a great player edit the own one. The first panel
 * takes the offered pages from its intent and asks for the great players' pages when their tab is
 * chosen; Lobby_GodPlayerEquip_RefreshList then fills the second list. OnEdit opens the other
 * panel with the hero and the row's equipment. That panel checks the ids, asks the player to
 * confirm and sends them to the lobby.
 */
#include "lobby/prepare/more_recom_equip_panels.h"
#include "core/panels/windows/window.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/prepare/events.h"
#include "lobby/prepare/items/recom_equip_helper.h"
#include "lobby/prepare/panel_values.h"
#include "lobby/profile/heads.h"
#include "lobby/records/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/hero_equipment.h"

using namespace GameUI;
using BattleType = EHeroRecomEquipBattleType;
namespace Event = LobbyEvent;

void LobbyPreWarRecomEquipMoreRecomPanel::OnShow() {
    Listen<&This::RefreshGodPlayerEquipList>(Event::Lobby_GodPlayerEquip_RefreshList);
    Listen<&This::OnEvent_RecomEquipChanged>(Event::Lobby_HeroRecom_EquipChanged);
    data_ = GetIntentValue(offeredPages);
    // Set before the list is shown, since its rows compare their index with it.
    idxUsed_ = GetIntentValue(usedPageIndex);
    battleType_ = GetIntentValue(equipmentBattleType);
    heroId_ = GetIntentValue(selectedHeroId);
    list->Show(data_);
    // The great players' pages are for Normal5V5 only, the type that their OnUse passes on.
    if (UIRadio* const radio = (*radioGroup)["GodPlayer"])
        radio->SetActive(battleType_ == BattleType::Normal5V5);
    radioGroup->SelectRadio("System");
}

void LobbyPreWarRecomEquipMoreRecomPanel::OnUIRadioGroup(UIRadio& radio) {
    if (radio.Key != "System" && radio.Key != "GodPlayer") return;
    const bool isGodPlayer = radio.Key == "GodPlayer";
    recommendedScroll->SetActive(!isGodPlayer);
    godPlayerScroll->SetActive(isGodPlayer);
    // Raised each time the tab is chosen. Until the refresh event comes, the list keeps what it
    // had.
    if (isGodPlayer) Raise(Event::Lobby_GodPlayerEquip_CheckData, heroId_);
}

void LobbyPreWarRecomEquipMoreRecomPanel::RefreshGodPlayerEquipList() {
    godPlayers_ = HeroRecomEquipDataMgr::Instance().GetLsGodPlayerEquip(heroId_);
    godPlayerList->Show(godPlayers_);
}

// Using a great player's page leaves the panel open; it closes here, once the change is reported.
void LobbyPreWarRecomEquipMoreRecomPanel::OnEvent_RecomEquipChanged() {
    Window::Hint("PreWar.Equip.Share.UseSuccess");
    CloseUI();
}

// The index counts in data_, because only rows of the offered pages call this.
void LobbyPreWarRecomEquipMoreRecomPanel::OnClickItemUse(int index) {
    Raise(Event::Lobby_HeroRecom_MorePageUse, index);
    CloseUI();
}

// ---- A page

void LobbyPreWarRecomEquipMoreRecomPanel::RecomListItemBusiness::OnInit() {
    // The handler captures the row, so it reads equips as they are when it is called.
    equipList->CreateBusinessHandler = [this] { return make<LobbySimpleEquipItemBusiness>(equips); };
}

void LobbyPreWarRecomEquipMoreRecomPanel::RecomListItemBusiness::OnRefresh() {
    const auto page = Entry(ShownPages());
    if (!page) return;
    // idxUsed_ counts in data_ only, so the source is compared by address. With idxUsed_ 2, the
    // third offered page is marked as used, but not the third great player's. -1 matches no row.
    const bool isInUse = &ShownPages() == &panel.data_ && Index() == panel.idxUsed_;
    // Players count from 1: index 0 shows "1".
    nameText->SetText(std::to_string(Index() + 1));
    descText->SetText(LocalTextOr(page->Desc));
    // The row keeps its own copy, which the great players' rows hand on in OnUse and OnEdit.
    equips.assign(page->Equips.begin(), page->Equips.end());
    equipList->Show(equips);
    used->SetActive(isInUse);
    useButton->SetActive(!isInUse);
}

void LobbyPreWarRecomEquipMoreRecomPanel::RecomListItemGodPlayerBusiness::OnRefresh() {
    RecomListItemBusiness::OnRefresh();
    // Looked up again, as the return in the base method for a row without a page doesn't end this
    // one.
    const auto page = Entry(ShownPages());
    if (!page) return;
    nameBar->SetPlayer(page->Player);
    PlayerRow::ShowHead(*userHead, *headBox, page->Player);
    // Only the player's own page can be edited, and only while the manager allows it for this
    // hero.
    editButton->SetActive(page->PlayerUid == SummonerMgr::Instance().PlayerUid &&
                          HeroRecomEquipDataMgr::Instance().GetLsGodPlayerEquipEditState(panel.heroId_));
}

void LobbyPreWarRecomEquipMoreRecomPanel::RecomListItemGodPlayerBusiness::OnUse() {
    RecomEquipHelper::Use(panel.heroId_, BattleType::Normal5V5, equips);
}

void LobbyPreWarRecomEquipMoreRecomPanel::RecomListItemGodPlayerBusiness::OnEdit() {
    Core()->UI().Show("LobbyPreWarGreatPlayerCommitEquipPanel",
                      {editedHeroId = panel.heroId_, editedEquipment = equips});
}

// ---- A great player's equipment

void LobbyPreWarGreatPlayerCommitEquipPanel::OnInit(UIPanel& panel) {
    equipView_ = UISelectEquipView::Create();
    if (equipView_) panel.AddChild(equipView_.get(), "SelectEquipView");
}

void LobbyPreWarGreatPlayerCommitEquipPanel::OnShow() {
    Listen<&This::OnCommitResponse>(Event::Lobby_GodPlayerEquip_CommitResponse);
    // Each showing starts from the values in the intent.
    if (equipView_) equipView_->SetViewInfo(GetIntentValue(editedHeroId), GetIntentValue(editedEquipment));
}

bool LobbyPreWarGreatPlayerCommitEquipPanel::isReadyToCommit() const {
    constexpr int minLevel = 3;
    const std::vector<int>& equips = equipView_->CurEquipIds();
    for (const int id : equips) {
        const BattleItemData* const item = BattleItemDataMgr::Instance().Get(id);
        // A repeated id is looked for first, and an unknown item counts as too low. With ids 4, 7,
        // 4 the first 4 gives NoRepeat, whatever the level of 7. An item of level 2 is refused,
        // one of level 3 passes.
        const char* const fault = std::ranges::count(equips, id) > 1 ? "PreWar.Equip.Edit.NoRepeat"
                                  : !item || item->level < minLevel  ? "PreWar.Equip.Edit.NoLowLevel"
                                                                     : nullptr;
        if (fault) Window::Hint(fault);
        // Stops at the first fault, so the player sees one hint at a time.
        if (fault) return false;
    }
    return true;
}

void LobbyPreWarGreatPlayerCommitEquipPanel::OnOkButtonClick() {
    if (!isReadyToCommit()) return;
    // The question tells how many edits are left for this hero.
    const int left = HeroRecomEquipDataMgr::Instance().GodPlayerEditsLeft(equipView_->HeroId());
    Window::Confirm(LocalText("PreWar.Equip.Edit.ReadyToCommit", left),
                    {.okCallback = bind<&This::OnConfirmed>(this)});
}

void LobbyPreWarGreatPlayerCommitEquipPanel::OnConfirmed(bool sure) {
    if (!sure) return;
    // Members and arguments pair up by position: HeroId gets the view's hero, Equips its current
    // ids.
    AskLobbyInTurn<&GameMsg::UserSetHeroSuperiorityEquipRequest::HeroId,
                   &GameMsg::UserSetHeroSuperiorityEquipRequest::Equips>(equipView_->HeroId(),
                                                                         equipView_->CurEquipIds());
}

void LobbyPreWarGreatPlayerCommitEquipPanel::OnCommitResponse() {
    // The event that the great players' tab raises too, so their pages are checked again after the
    // commit.
    Raise(Event::Lobby_GodPlayerEquip_CheckData, equipView_->HeroId());
    CloseUI();
}
