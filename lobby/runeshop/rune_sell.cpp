#include "lobby/runeshop/rune_sell.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_helper.h"
#include "lobby/runeshop/events.h"
#include "lobby/shop/shop_items.h"
#include "net/ask_lobby.h"
#include "protocol/messages/runes.h"

using namespace GameUI;

static RuneSellMgr& Sale() { return RuneSellMgr::Instance(); }

void RuneSellMgr::AddHaveByPlayBagRuneItem() {
    OnUnload();
    for (const auto& [id, rune] : RuneMgr::Instance().DicRune) {
        const int spare = rune->StackNum - RuneHelper::GetRuneMaxInlayNum(*rune);
        if (!rune->Data || spare < 1 || rune->Data->level < 1 || rune->Data->level > levels ||
            !ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Rune, rune->Data->id))
            continue;
        DicHaveRuneItem[std::size_t(rune->Data->level - 1)].push_back({rune, spare, spare});
    }
}
int RuneSellMgr::Copies(int place) const {
    int copies = 0;
    const bool isChosen = std::ranges::count(chosen, place) > 0;
    for (const RuneForSale& item : DicHaveRuneItem[std::size_t(place)])
        copies += isChosen ? item.count : item.most;
    return copies;
}
std::vector<RuneForSale> RuneSellMgr::GetRuneSellItems() const {
    std::vector<RuneForSale> items;
    for (const int place : chosen)
        for (const RuneForSale& item : DicHaveRuneItem[std::size_t(place)])
            if (item.count > 0) items.push_back(item);
    return items;
}
int RuneSellMgr::Chips(RuneChipType kind) const {
    int chips = 0;
    for (const auto& [rune, most, count] : GetRuneSellItems())
        if (ChipsFor(rune->Data->runeType) == kind) chips += count * rune->Data->buyChip;
    return chips;
}

void RuneSellBusiness::OnStart() { Listen<&RuneSellBusiness::GetRuneChip>(LobbyEvent::LOBBY_GET_RUNE_CHIP); }
void RuneSellBusiness::GetRuneChip(const GameMsg::RuneSellResolveRunesResponse& answer) {
    std::vector<GetItemData> chips;
    for (const auto& added : answer.AddChips)
        if (added.Num != 0 && (added.ItemId == RuneChipMgr::common || added.ItemId == RuneChipMgr::essence))
            chips.push_back({GetItemDataGoodsType::Prop, added.ItemId, added.Num, {}, {}});
    if (!chips.empty())
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"), .itemData = chips});
}

// ---- Levels

void LobbyRuneSellPanel::OnShow() {
    Sale().AddHaveByPlayBagRuneItem();
    Listen<&This::Refresh>(LobbyEvent::LOBBY_REFRESH_RUNECH_NUM_BY_CLIENT);
    Grid->SetCount(RuneSellMgr::levels);
    Grid->UnSelect();
    Refresh();
}
void LobbyRuneSellPanel::Refresh() {
    Grid->RefreshAll();
    ComRuneChipNum->SetText(std::to_string(Sale().Chips(RuneChipType::CommonChip)));
    EssRuneChipNum->SetText(std::to_string(Sale().Chips(RuneChipType::EssenceChip)));
}
void LobbyRuneSellPanel::RuneSellIndex::OnRefresh() {
    const bool chosen = std::ranges::count(Sale().chosen, Index()) > 0;
    TxtHaveNum->SetText(LocalText("RuneSellsNumHint", Sale().Copies(Index())));
    level->SetText(LocalText("RuneSellsNameHint", Index() + 1));
    const bool highest = Index() + 1 == RuneSellMgr::levels;
    Img->SetActive(highest);
    TxtHint->SetActive(highest);
    if (const auto* const pictures = ImgLevel->Owner().Get<UISpriteSet>())
        ImgLevel->SetUISpriteSetIndex(*pictures, Index());
    Toggle->Set(chosen, false);
    BtnSellInfo->SetActive(chosen);
}
void LobbyRuneSellPanel::RuneSellIndex::OnToggle() {
    const bool chosen = std::ranges::count(Sale().chosen, Index()) > 0;
    if (Toggle->isOn() == chosen) return;
    if (chosen)
        std::erase(Sale().chosen, Index());
    else
        Sale().chosen.push_back(Index());
    panel.Refresh();
}
void LobbyRuneSellPanel::RuneSellIndex::OnInfo() {
    panel.Core()->UI().Show("LobbyRuneSellInfoPanel", {{"RuneLevel", Index() + 1}});
}
void LobbyRuneSellPanel::OnSell() {
    const std::vector<RuneForSale> items = Sale().GetRuneSellItems();
    if (items.empty()) return;
    const bool precious = std::ranges::any_of(
        items, [](const RuneForSale& item) { return item.rune->Data->level == RuneSellMgr::levels; });
    int count = 0;
    for (const RuneForSale& item : items) count += item.count;
    Window::Confirm(precious ? "LobbyRuneSellLevel5RuneHint" : LocalText("RuneSellAsk", count),
                    {.okCallback = [send = Answer<>(bind<&This::Send>(this))](bool ok) {
                        if (ok) send();
                    }});
}
void LobbyRuneSellPanel::Send() {
    GameMsg::RuneSellResolveRunesRequest request;
    for (const auto& [rune, most, count] : Sale().GetRuneSellItems()) {
        auto& sold = request.ResolveRunes.emplace_back();
        sold.RuneId = rune->RuneID;
        sold.Num = count;
    }
    if (AskLobby(request)) CloseUI();
}

// ---- The runes of a level, great ones first

void LobbyRuneSellInfoPanel::OnShow() {
    const int level = GetIntentValue<int>("RuneLevel");
    place_ = level - 1;
    runes_.clear();
    if (level >= 1 && level <= RuneSellMgr::levels) runes_ = Sale().DicHaveRuneItem[std::size_t(place_)];
    std::ranges::reverse(runes_);
    std::ranges::stable_partition(
        runes_, [](const RuneForSale& item) { return item.rune->Data->runeType == RuneType::Essence; });
    ShowPage(0);
}
void LobbyRuneSellInfoPanel::ShowPage(int page) {
    const int all = int(runes_.size()), pages = (all + onAPage - 1) / onAPage;
    if (page < 0 || (page > 0 && page >= pages)) return;
    page_ = page;
    TurnPreButton->SetActive(page > 0);
    TurnNextButton->SetActive(page + 1 < pages);
    Grid->SetCount(std::min(onAPage, all - page * onAPage));
    RuneSellInfoSelectListt->SetCount(pages > 1 ? pages : 0);
}
void LobbyRuneSellInfoPanel::RuneSellInfoSelectIndex::OnRefresh() {
    Point->SetActive(Index() != panel.page_);
    Handle->SetActive(Index() == panel.page_);
}
RuneForSale* LobbyRuneSellInfoPanel::RuneSellInfoIndex::Shown() const {
    const auto place = std::size_t(panel.page_ * onAPage + Index());
    return place < panel.runes_.size() ? &panel.runes_[place] : nullptr;
}
void LobbyRuneSellInfoPanel::RuneSellInfoIndex::OnRefresh() {
    const RuneForSale* const item = Shown();
    if (!item) return;
    const RuneItemData& data = *item->rune->Data;
    ImgIcon->SetSpriteAsync(data.iconPath);
    TxtLevel->SetText(std::to_string(data.level));
    TxtName->SetText(LocalText("RuneLevel_Format", data.level, data.Name()));
    TxtDes->SetText(data.Description());
    TxtNum->SetText(Format("X{0}", item->most));
    MaxText->SetText(Format("/{0}", item->most));
    SetCount(item->count);
}
void LobbyRuneSellInfoPanel::RuneSellInfoIndex::SetCount(int count) {
    RuneForSale* const item = Shown();
    if (!item) return;
    item->count = std::clamp(count, 0, item->most);
    TxtCurNum->SetText(std::to_string(item->count));
    UITools::SetButtonGray(Minus.get(), item->count == 0);
    UITools::SetButtonGray(Add.get(), item->count == item->most);
    Toggle->Set(item->count > 0, false);
}
void LobbyRuneSellInfoPanel::RuneSellInfoIndex::OnToggle() {
    const RuneForSale* const item = Shown();
    if (item && Toggle->isOn() != (item->count > 0)) SetCount(Toggle->isOn() ? item->most : 0);
}
void LobbyRuneSellInfoPanel::OnOk() {
    if (place_ >= 0 && place_ < RuneSellMgr::levels)
        for (const RuneForSale& wanted : runes_)
            for (RuneForSale& item : Sale().DicHaveRuneItem[std::size_t(place_)])
                if (item.rune == wanted.rune) item.count = wanted.count;
    Raise(LobbyEvent::LOBBY_REFRESH_RUNECH_NUM_BY_CLIENT);
    CloseUI();
}
