/*
 * Fills the hero grid and its preview from HeroSortViewDataMgr, and turns touches into changes of
 * the order. Opening the panel queries the shop; the answer sets the sort and leads to
 * RefreshCurRadio(), which rebuilds cells_ and preview_, and the rows read these by their index. A
 * touch runs through OnPickUp(), a hold timed by OnUpdate(), OnDrag() and OnDrop(), which share
 * touchedCell_, isPickedUp_ and isDragged_. LetGo() ends a touch from any of these states, so
 * whatever rebuilds the lists or hides the panel calls it first.
 */
#include "lobby/prepare/lobby_pre_war_hero_sort_panel.h"
#include "core/panels/windows/window.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/ui_root.h"
#include "core/ui/ui_tools.h"
#include "engine/engine.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/prepare/events.h"
#include "lobby/role/settings.h"
#include "lobby/role/user_save_mgr.h"
#include "lobby/shop/events.h"
#include "lobby/windows/rule_data.h"

using namespace GameUI;
using CellType = HeroSortViewData::ViewCellType;

namespace {
HeroSortViewDataMgr& Sorting() { return HeroSortViewDataMgr::Instance(); }
// Text keys, indexed by the value of PreWarSortType. The same index is the row in the select and
// the number that is saved, so the order here must match the enum.
constexpr const char* sorts[] = {"Sort_Proficiency_High", "Sort_Proficiency_Low", "Sort_Time_Later",
                                 "Sort_Time_Earlier"};
}   // namespace

// An index outside the table gives an empty text: with four sorts, -1 and 4 do.
std::string LobbyPreWarHeroSortPanel::WordOf(int sort) {
    return sort >= 0 && sort < int(std::size(sorts)) ? LocalText(sorts[sort]) : "";
}

void LobbyPreWarHeroSortPanel::OnInit(UIPanel&) {
    select->SetUiSelectBusiness(make<SortTopSelectBusiness>(*this));
}

void LobbyPreWarHeroSortPanel::AdaptiveScreen() {
    constexpr int cellsPerRow = 8;
    // Each cell gets an eighth of the width, and the spacing fills what the cell itself leaves. At
    // a width of 960 that is 120: cells of 100 get a spacing of 20, and the dragged copy becomes
    // 120 x 120.
    const float width = scroll->rectTransform().Size().x / cellsPerRow;
    if (auto* const grid = dynamic_cast<UIGridLayout*>(heroList->layout()))
        grid->SetSpacing({width - grid->cellSize().x, grid->spacing().y});
    moveCell->UiRect().SetSize({width, width});
}

void LobbyPreWarHeroSortPanel::OnShow() {
    AdaptiveScreen();
    sortTop->SetActive(true);
    sortRuleButton->SetActive(true);
    moveCell->SetActive(false);
    // Listens before it queries, so that an answer raised during the query isn't missed.
    Listen<&This::OnGetHeroStoreData>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    // The shop has the list of all heroes.
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Hero);
    UITools::SetButtonGray(addPreHeroButton.get(), Sorting().RefreshAddBtnGray());
}

void LobbyPreWarHeroSortPanel::OnHide() {
    // Ends a drag that is still going on, so that the scroll is usable and no cell is held when
    // the panel opens again.
    LetGo();
    sortTop->SetActive(false);
    sortRuleButton->SetActive(false);
    Raise(LobbyEvent::LOBBY_SAVE_SORT);
}

// ---- Sorting

void LobbyPreWarHeroSortPanel::OnGetHeroStoreData(GoodsType store) {
    // The event serves other kinds of goods too; only the list of heroes matters here.
    if (store != GoodsType::Hero) return;
    // Set before the select gets its index: should that selection be reported to OnSortChosen(),
    // it finds the same sort there and saves nothing.
    sort_ = Sorting().ServerSortType;
    select->SetCount(int(std::size(sorts)));
    select->SelectIndex(int(sort_));
    select->Refresh();
    radioGroup->SelectRadio("All");
    RefreshCurRadio();
    UITools::SetButtonGray(addPreHeroButton.get(), Sorting().RefreshAddBtnGray());
}

void LobbyPreWarHeroSortPanel::OnSortChosen(int index) {
    // Choosing the current sort again neither rebuilds the lists nor saves.
    if (index < 0 || index >= int(std::size(sorts)) || PreWarSortType(index) == sort_) return;
    // Must precede the refresh, because the select takes its text from sort_.
    sort_ = PreWarSortType(index);
    select->Refresh();
    RefreshCurRadio();
    UserSaveMgr::Instance().Save(UserSaveSettingDefine::HeroSortType, std::to_string(index));
}

void LobbyPreWarHeroSortPanel::OnRadioSelect(UIRadio& radio) {
    ParseField(shapeOf<GameData::HeroOccupationType>, radio.Key, &role_);   // other keys change nothing
    RefreshCurRadio();
}

void LobbyPreWarHeroSortPanel::RefreshCurRadio() {
    LetGo();   // the held hero may have another place now, or none
    // The rows look up their data in cells_ and preview_, so each vector is filled before its list
    // is shown. The role filters only the grid; the preview depends on the sort alone.
    cells_ = Sorting().GetHeroSortViewDataList(role_, sort_);
    heroList->Show(cells_);
    preview_ = Sorting().GetHeroPreDataList(sort_);
    previewList->Show(preview_);
}

void LobbyPreWarHeroSortPanel::OnAddPreHeroBtn() {
    // The result tells at once whether the button is gray now, while the lists are rebuilt in the
    // callback.
    UITools::SetButtonGray(addPreHeroButton.get(), Sorting().AddPreHero(0, [this] { RefreshCurRadio(); }));
}

void LobbyPreWarHeroSortPanel::OnRemovePreHeroBtn(int index) {
    UITools::SetButtonGray(addPreHeroButton.get(),
                           Sorting().RemovePreHero(index, [this] { RefreshCurRadio(); }));
}

void LobbyPreWarHeroSortPanel::OnSortRuleBtnClick() {
    Core()->UI().Show("LobbyCommonRuleDesPanel", {ruleIndex = ERuleType::HeroSort});
}

// ---- Cells

void LobbyPreWarHeroSortPanel::ShowState(HeroSlotState state, UIImage& sign, UIImage& lock,
                                         UIImage* mask) const {
    using enum HeroSlotState;
    // Each state that has a sign, with the index of its sprite in spriteSet.
    constexpr std::pair<HeroSlotState, int> signs[] = {{WeekFree, 0}, {DayFree, 1}, {Own_Taste, 3}};
    const auto found = std::ranges::find(signs, state, &std::pair<HeroSlotState, int>::first);
    // found may be the end of the table, so its index is read only when marked is true.
    const bool locked = IsLocked(state), marked = found != std::end(signs);
    sign.SetActive(marked);
    if (const auto* const sprites = spriteSet->Owner().Get<UISpriteSet>(); sprites && marked)
        sign.SetUISpriteSetIndex(*sprites, found->second);
    lock.SetActive(locked);
    // Only the cells of the grid have a mask. The preview and the dragged copy pass none.
    if (mask) mask->SetActive(locked || marked);
}

void LobbyPreWarHeroSortPanel::LobbyPreWarHeroSortItemBusiness::OnInit() {
    // Only the press needs the cell's index, so it goes through the row. The panel recognizes the
    // later gestures by their finger.
    moveCell->onTouchDown.Add(bind<&LobbyPreWarHeroSortItemBusiness::OnDown>(this));
    moveCell->onTouchDrag.Add(bind<&This::OnDrag>(&panel));
    moveCell->onTouchUp.Add(bind<&This::OnDrop>(&panel));
}

void LobbyPreWarHeroSortPanel::LobbyPreWarHeroSortItemBusiness::OnRefresh() {
    const auto cell = Entry(panel.cells_);
    if (!cell) return;
    // While a hero is dragged, its copy follows the finger and the cell it came from loses its
    // picture, keeping only its name and box.
    const bool empty = cell->type == CellType::PRE_CELL,
               isDraggedAway = panel.isDragged_ && panel.touchedCell_ == Index();
    // Hidden first, because the early return below leaves an empty or vacated cell without any of
    // these.
    for (const auto* const control : {&head, &perSign, &selected, &lock, &random, &mask})
        (*control)->SetActive(false);
    preCell->SetActive(empty && !isDraggedAway);
    closePreButton->SetActive(empty && !isDraggedAway);
    cellBox->SetActive(cell->type == CellType::PRE_CELL_IN);
    nameText->SetText(empty ? "" : cell->name);
    if (empty || isDraggedAway) return;
    head->SetActive(true);
    head->SetSpriteAsync(cell->iconPath);
    // Marks the cell once the hold was long enough, until dragging starts and the copy carries the
    // mark.
    selected->SetActive(panel.isPickedUp_ && panel.touchedCell_ == Index());
    panel.ShowState(cell->state, *perSign, *lock, mask.get());
}

void LobbyPreWarHeroSortPanel::LobbyPreWarPreviewHeroItemBusiness::OnRefresh() {
    const auto slot = Entry(panel.preview_);
    if (!slot) return;
    const bool isRandom = slot->state == HeroSlotState::RandomHero;
    // A random slot stands for no particular hero, so the table isn't asked. The null pointer then
    // hides the head and the name, as it does for an unknown id.
    const HeroItemData* const hero =
        isRandom ? nullptr : HeroItemDataMgr::Instance().GetHeroItemData(slot->heroId);
    random->SetActive(isRandom);
    preSelect->SetActive(slot->preSelect);
    selected->SetActive(false);
    head->SetActive(hero);
    if (hero) head->SetSpriteAsync(hero->squareHeadPath);
    if (namePlate) namePlate->SetActive(hero);
    if (nameText) nameText->SetText(hero ? hero->Name() : "");
    // Own_Really isn't among the signs, so a random slot shows none.
    panel.ShowState(isRandom ? HeroSlotState::Own_Really : slot->state, *perSign, *lock);
}

// ---- Holding and dragging a hero

void LobbyPreWarHeroSortPanel::OnPickUp(int cell, const Gesture& gesture) {
    if (touchedCell_ >= 0) return;   // held by another finger
    touchedCell_ = cell;
    heldBy_ = gesture.finger;
    finger_ = gesture.position;
    heldSeconds_ = 0;
    isPickedUp_ = isDragged_ = false;
}

void LobbyPreWarHeroSortPanel::OnUpdate() {
    constexpr float holdSeconds = 0.15f;
    const float seconds = Engine::Get().DeltaTime();
    if (touchedCell_ < 0) return;
    if (isPickedUp_) return AutoScroll(seconds);
    // Time counts only while the list rests, so a swipe that scrolls isn't a hold. The second
    // condition lets the checks below run once per touch; otherwise a refused hero would bring up
    // the hint in every frame.
    if (scroll->scrollState() != UIScroll::ScrollState::Idle || heldSeconds_ > holdSeconds) return;
    heldSeconds_ += seconds;
    // With frames of 0.06 s, the sum is 0.06, 0.12, then 0.18, and the third frame passes the
    // limit and goes on to the checks.
    if (heldSeconds_ <= holdSeconds || touchedCell_ >= int(cells_.size()) || !Sorting().IsCanDrag()) return;
    const HeroSortViewData& cell = cells_[touchedCell_];
    // Only heroes in this state can be moved. An empty slot is refused without a hint.
    if (cell.state != HeroSlotState::Own_Really) {
        if (cell.type != CellType::PRE_CELL) Window::Hint("PreWarSortCannotSwap", 2);
        return;
    }
    isPickedUp_ = true;
    // From here on the finger moves the hero, not the list. LetGo() undoes this.
    scroll->SetInteractable(false);
    heroList->RefreshAtIndex(touchedCell_);
}

void LobbyPreWarHeroSortPanel::OnDrag(const Gesture& gesture) {
    if (!isPickedUp_ || gesture.finger != heldBy_ || gesture.phase != GesturePhase::Updated) return;
    // Kept for AutoScroll(), which needs the position even in frames in which the finger doesn't
    // move.
    finger_ = gesture.position;
    const RectObject& area = movePanel->rectTransform();
    if (const auto point = ScreenPointToLocal(area, finger_, UIRoot::Instance().Camera()))
        moveCell->UiRect().SetPositionWorld(area.ToWorld().Point(Vector3(*point)));
    // The first movement sets up the copy and empties the original cell; later ones only move the
    // copy.
    if (std::exchange(isDragged_, true)) return;
    const HeroSortViewData& cell = cells_[touchedCell_];
    moveHead->SetSpriteAsync(cell.iconPath);
    moveSelected->SetActive(true);
    ShowState(cell.state, *moveSign, *moveLock);
    moveCell->SetActive(true);
    heroList->RefreshAll();
}

// Also fine when nothing is held. It doesn't refresh the cells, so callers that stay open do that
// themselves.
void LobbyPreWarHeroSortPanel::LetGo() {
    touchedCell_ = -1;
    isPickedUp_ = isDragged_ = false;
    scroll->SetInteractable(true);
    moveCell->SetActive(false);
}

void LobbyPreWarHeroSortPanel::OnDrop(const Gesture& gesture) {
    if (gesture.finger != heldBy_) return;
    // Copied before LetGo() clears them. If the touch was already ended elsewhere, from is -1 and
    // lifting the finger does nothing more.
    const int from = touchedCell_;
    const bool moved = isDragged_, pickedUp = isPickedUp_;
    LetGo();
    // Held but never moved: only the selection mark has to go.
    if (pickedUp && !moved) heroList->RefreshAll();
    if (from < 0 || !moved) return;
    std::optional<int> to;
    for (int i = 0; i < int(cells_.size()); ++i) {
        // Cells without a list item at the moment are skipped. If the finger is over no cell, the
        // target stays empty and SwapSortPos() gets it that way.
        const UIListItem* const cell = heroList->GetListItemAtIndex(i);
        if (cell && ScreenPointInRect(cell->rectTransform(), gesture.position, UIRoot::Instance().Camera()))
            to = i;
    }
    Sorting().SwapSortPos(from, to, role_, sort_, [this](bool changed) {
        if (changed)
            RefreshCurRadio();
        else
            heroList->RefreshAll();
    });
}

// Scrolls towards the start of the grid while the finger stays near its upper end.
void LobbyPreWarHeroSortPanel::AutoScroll(float seconds) {
    constexpr float middle = 200, maxDistance = 100, stay = 0.5f, startSpeed = 360, acceleration = 5;
    const auto point = ScreenPointToLocal(movePanel->rectTransform(), finger_, UIRoot::Instance().Camera());
    // Near the head means a local y between 100 and 300, both excluded. Leaving that band starts
    // the wait of half a second again.
    const bool isNearHead = isDragged_ && point && std::abs(middle - point->y) < maxDistance;
    secondsAtHead_ = isNearHead ? secondsAtHead_ + seconds : 0;
    RectObject& content = heroList->rectTransform();
    const float y = content.AnchoredPosition().y;
    if (secondsAtHead_ < stay || y <= 0) return;
    scrollSeconds_ += seconds;
    // The speed grows slowly: after 2 s of scrolling it is 5 * 2 + 360 = 370 units per second, or
    // 7.4 units in a frame of 0.02 s. The position stops at 0, the start of the grid.
    const float next = std::max(y - seconds * (acceleration * scrollSeconds_ + startSpeed), 0.f);
    content.SetAnchoredPosition({content.AnchoredPosition().x, next});
    // The content was moved from here and not by the scroll, so the list has to be told.
    heroList->OnViewPortChange();
    if (next == 0) scrollSeconds_ = 0;
}
