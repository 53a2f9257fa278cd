/*
 * Sells spare runes in bulk for chips. RuneSellMgr takes a snapshot of the bag grouped by level;
 * one panel chooses levels in it, and another edits the counts within a level on a copy that is
 * written back on OK. GetRuneSellItems combines both choices, and the chip totals, the
 * confirmation and the request are all built from it, so they agree. The lobby's answer arrives as
 * an event, which RuneSellBusiness turns into a hint showing the chips gained.
 */
#include "lobby/runeshop/rune_sell.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_helper.h"
#include "lobby/runeshop/events.h"
#include "lobby/shop/shop_items.h"
#include "net/ask_lobby.h"
#include "protocol/messages/named_goods.h"
#include "protocol/messages/runes.h"

using namespace GameUI;

static RuneSellMgr& Sale() { return RuneSellMgr::Instance(); }

void RuneSellMgr::AddHaveByPlayBagRuneItem() {
    // The loop below appends, so the previous snapshot has to go first or runes would be listed
    // twice.
    OnUnload();
    for (const auto& [id, rune] : RuneMgr::Instance().DicRune) {
        // Copies needed by the rune pages are held back: with 10 copies and at most 8 inlaid, 2
        // can be sold.
        const int spareCount = rune->StackNum - RuneHelper::GetRuneMaxInlayNum(*rune);
        // The level limits also protect the array access below, where level 1 is at index 0. Runes
        // without a shop item are left out.
        if (!rune->Data || spareCount < 1 || rune->Data->level < 1 || rune->Data->level > levelCount ||
            !ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Rune, rune->Data->id))
            continue;
        // The last two values are the most that can be sold and the number chosen, so at first all
        // spare copies are marked.
        DicHaveRuneItem[rune->Data->level - 1].push_back({rune, spareCount, spareCount});
    }
}

// A chosen level counts the copies marked for sale, another level all its spare ones. With 5 spare
// and 2 marked, the result is 2 if the level is chosen and 5 if not.
int RuneSellMgr::CopyCount(int levelIndex) const {
    int copies = 0;
    const bool isChosen = std::ranges::count(chosenLevels, levelIndex) > 0;
    for (const RuneForSale& item : DicHaveRuneItem[levelIndex])
        copies += isChosen ? item.count : item.maxCount;
    return copies;
}

// Returns copies, so changing the result doesn't affect the snapshot. Counts in levels that aren't
// chosen are kept but ignored.
std::vector<RuneForSale> RuneSellMgr::GetRuneSellItems() const {
    std::vector<RuneForSale> items;
    for (const int levelIndex : chosenLevels)
        for (const RuneForSale& item : DicHaveRuneItem[levelIndex])
            if (item.count > 0) items.push_back(item);
    return items;
}

int RuneSellMgr::ChipCount(RuneChipType kind) const {
    int chips = 0;
    // Adds count times chips per copy: 3 copies at 20 chips each give 60. Runes that yield the
    // other kind of chip are skipped.
    for (const auto& [rune, most, count] : GetRuneSellItems())
        if (ChipsFor(rune->Data->runeType) == kind) chips += count * rune->Data->buyChip;
    return chips;
}

void RuneSellBusiness::OnStart() { Listen<&RuneSellBusiness::OnRunesSold>(LobbyEvent::LOBBY_GET_RUNE_CHIP); }

void RuneSellBusiness::OnRunesSold(const GameMsg::RuneSellResolveRunesResponse& answer) {
    std::vector<GetItemData> chips;
    for (const auto& added : answer.AddChips)
        if (added.Num != 0 && (added.ItemId == GoodsId::RuneFragment || added.ItemId == GoodsId::RuneEssence))
            chips.push_back({GetItemDataGoodsType::Prop, added.ItemId, added.Num, {}, {}});
    if (!chips.empty())
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"), .itemData = chips});
}

// ---- Levels

void LobbyRuneSellPanel::OnShow() {
    // Taken afresh at each opening and before the grid gets its rows, because the rows read the
    // snapshot.
    Sale().AddHaveByPlayBagRuneItem();
    // The info panel raises this event after writing its counts back, so the totals here follow.
    Listen<&This::Refresh>(LobbyEvent::LOBBY_REFRESH_RUNECH_NUM_BY_CLIENT);
    gridList->SetCount(RuneSellMgr::levelCount);
    gridList->UnSelect();
    Refresh();
}

void LobbyRuneSellPanel::Refresh() {
    gridList->RefreshAll();
    runeChipNumText->SetText(std::to_string(Sale().ChipCount(RuneChipType::CommonChip)));
    essenceChipNumText->SetText(std::to_string(Sale().ChipCount(RuneChipType::EssenceChip)));
}

void LobbyRuneSellPanel::RuneSellIndex::OnRefresh() {
    const bool isChosen = std::ranges::count(Sale().chosenLevels, Index()) > 0;
    haveNumText->SetText(LocalText("RuneSellsNumHint", Sale().CopyCount(Index())));
    levelText->SetText(LocalText("RuneSellsNameHint", Index() + 1));
    const bool isMaxLevel = Index() + 1 == RuneSellMgr::levelCount;
    image->SetActive(isMaxLevel);
    hintText->SetActive(isMaxLevel);
    if (const auto* const pictures = levelImage->Owner().Get<UISpriteSet>())
        levelImage->SetUISpriteSetIndex(*pictures, Index());
    toggle->Set(isChosen, false);
    // Counts matter only in a chosen level, so the way to edit them is offered just there.
    sellInfoButton->SetActive(isChosen);
}

void LobbyRuneSellPanel::RuneSellIndex::OnToggle() {
    const bool isChosen = std::ranges::count(Sale().chosenLevels, Index()) > 0;
    // A toggle that already agrees with the stored choice is ignored, so setting it during a
    // redraw can't flip the level.
    if (toggle->isOn() == isChosen) return;
    if (isChosen)
        std::erase(Sale().chosenLevels, Index());
    else
        Sale().chosenLevels.push_back(Index());
    // Refreshes the whole panel, not just this row, since the chip totals depend on the chosen
    // levels.
    panel.Refresh();
}

void LobbyRuneSellPanel::RuneSellIndex::OnInfo() {
    // Passed as a level from 1, not as an index; the receiver subtracts 1 again.
    panel.Core()->UI().Show("LobbyRuneSellInfoPanel", {runeLevelToSell = Index() + 1});
}

void LobbyRuneSellPanel::OnSell() {
    const std::vector<RuneForSale> items = Sale().GetRuneSellItems();
    if (items.empty()) return;
    // One rune of the highest level is enough to replace the usual question with a special
    // warning.
    const bool hasPrecious = std::ranges::any_of(
        items, [](const RuneForSale& item) { return item.rune->Data->level == RuneSellMgr::levelCount; });
    int count = 0;
    // Adds up copies, not kinds of rune: 2 of one and 3 of another are announced as 5.
    for (const RuneForSale& item : items) count += item.count;
    Window::Confirm(hasPrecious ? "LobbyRuneSellLevel5RuneHint" : LocalText("RuneSellAsk", count),
                    {.okCallback = [send = Answer<>(bind<&This::Send>(this))](bool ok) {
                        // The callback also runs when the player declines, so the flag decides.
                        if (ok) send();
                    }});
}

void LobbyRuneSellPanel::Send() {
    GameMsg::RuneSellResolveRunesRequest request;
    for (const auto& [rune, most, count] : Sale().GetRuneSellItems()) {
        auto& entry = request.ResolveRunes.emplace_back();
        // Identifies the rune by the owned entry's RuneID and not by the id in its Data.
        entry.RuneId = rune->RuneID;
        entry.Num = count;
    }
    // If the request can't be sent, the panel stays open with the choices intact.
    if (AskLobby(request)) CloseUI();
}

// ---- The runes of a level, great ones first

void LobbyRuneSellInfoPanel::OnShow() {
    const int level = GetIntentValue(runeLevelToSell);
    levelIndex_ = level - 1;
    runes_.clear();
    // A copy, so closing the panel without OK leaves the sale unchanged. A level out of range
    // gives an empty list, and OnOk checks the same range before writing.
    if (level >= 1 && level <= RuneSellMgr::levelCount) runes_ = Sale().DicHaveRuneItem[levelIndex_];
    // The partition is stable, so both groups keep the reversed order: a, E1, b, E2 becomes E2, b,
    // E1, a and then E2, E1, b, a, where E marks Essence.
    std::ranges::reverse(runes_);
    std::ranges::stable_partition(
        runes_, [](const RuneForSale& item) { return item.rune->Data->runeType == RuneType::Essence; });
    ShowPage(0);
}

void LobbyRuneSellInfoPanel::ShowPage(int page) {
    // Rounds up: at 8 runes to a page, 17 runes give 24 / 8 = 3 pages. Page 0 is accepted even
    // without runes, so that an empty level clears the grid.
    const int all = int(runes_.size()), pages = (all + runesPerPage - 1) / runesPerPage;
    if (page < 0 || (page > 0 && page >= pages)) return;
    // Set before the counts below, because rows use page_ to find their rune and the page marks
    // compare with it.
    page_ = page;
    turnPreButton->SetActive(page > 0);
    turnNextButton->SetActive(page + 1 < pages);
    // The last page may be shorter: with 17 runes and 8 to a page, page 2 has one row.
    gridList->SetCount(std::min(runesPerPage, all - page * runesPerPage));
    pageList->SetCount(pages > 1 ? pages : 0);
}

void LobbyRuneSellInfoPanel::RuneSellInfoSelectIndex::OnRefresh() {
    point->SetActive(Index() != panel.page_);
    handle->SetActive(Index() == panel.page_);
}

RuneForSale* LobbyRuneSellInfoPanel::RuneSellInfoIndex::Shown() const {
    // At 8 runes to a page, row 3 of page 2 is entry 19. Null is returned beyond the end, so
    // callers check before use.
    const auto index = std::size_t(panel.page_ * runesPerPage + Index());
    return index < panel.runes_.size() ? &panel.runes_[index] : nullptr;
}

void LobbyRuneSellInfoPanel::RuneSellInfoIndex::OnRefresh() {
    const RuneForSale* const item = Shown();
    if (!item) return;
    const RuneItemData& data = *item->rune->Data;
    iconImage->SetSpriteAsync(data.iconPath);
    levelText->SetText(std::to_string(data.level));
    nameText->SetText(LocalText("RuneLevel_Format", data.level, data.Name()));
    descText->SetText(data.Description());
    numText->SetText(Format("X{0}", item->maxCount));
    maxText->SetText(Format("/{0}", item->maxCount));
    // Goes through SetCount so that the number, the buttons and the toggle are updated in one
    // place.
    SetCount(item->count);
}

void LobbyRuneSellInfoPanel::RuneSellInfoIndex::SetCount(int count) {
    RuneForSale* const item = Shown();
    if (!item) return;
    // Limits the number here, so callers may pass one below zero or above the maximum. It changes
    // the panel's copy and not yet the sale.
    item->count = std::clamp(count, 0, item->maxCount);
    currentNumText->SetText(std::to_string(item->count));
    UITools::SetButtonGray(minusButton.get(), item->count == 0);
    UITools::SetButtonGray(addButton.get(), item->count == item->maxCount);
    toggle->Set(item->count > 0, false);
}

void LobbyRuneSellInfoPanel::RuneSellInfoIndex::OnToggle() {
    const RuneForSale* const item = Shown();
    // Acts only if the toggle disagrees with the count, so a partial count such as 2 of 5 survives
    // a redraw. Switching on marks all copies, switching off none.
    if (item && toggle->isOn() != (item->count > 0)) SetCount(toggle->isOn() ? item->maxCount : 0);
}

void LobbyRuneSellInfoPanel::OnOk() {
    if (levelIndex_ >= 0 && levelIndex_ < RuneSellMgr::levelCount)
        for (const RuneForSale& entry : runes_)
            for (RuneForSale& item : Sale().DicHaveRuneItem[levelIndex_])
                if (item.rune == entry.rune) item.count = entry.count;
    // Raised after the counts are written, since the listening panel reads them from the snapshot.
    Raise(LobbyEvent::LOBBY_REFRESH_RUNECH_NUM_BY_CLIENT);
    CloseUI();
}
