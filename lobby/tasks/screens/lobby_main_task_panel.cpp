/*
 * Runs the main task screen, where choosing a level decides which entries are listed. A tap on a
 * level raises CLICK_LVITEM_CALLBACK with the row's index, the panel selects that index in the
 * title list, and the row's OnSelected calls RefreshMainTaskView. That call stores the level in
 * focusLv_ and shows its entries, which the goods rows then look up again through focusLv_. The
 * data itself stays in MainTaskItemDataMgr, and events tell the panel when to draw it again.
 */
#include "lobby/tasks/screens/lobby_main_task_panel.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/events.h"
#include "lobby/items/goods_look.h"
#include "lobby/profile/rank_names.h"
#include "lobby/runes/rune_tables.h"
#include "lobby/tasks/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/tasks.h"

namespace GameUI {
namespace Event = LobbyEvent;
using State = MainTaskItemState;
static MainTaskItemDataMgr& MainTasks() { return MainTaskItemDataMgr::Instance(); }
static int PlayerLevel() { return UserInfoManager::Instance().Level.Value(); }

void LobbyMainTaskPanel::OnInit(UIPanel&) {
    goodsScroll->SetInteractable(false);
    titleScroll->IsAutoBackToTop = false;
}

void LobbyMainTaskPanel::OnShow() {
    Listen<&This::UpdateResults>(Event::REFRESH_MAIN_TASK);
    Listen<&This::OnClickLvItemCallBack>(Event::CLICK_LVITEM_CALLBACK);
    Listen<&This::CreateMainTaskLevelItem>(Event::LOBBY_CREATE_MAIN_TASK_SERVER);
    constexpr float visibleRows = 3;
    // Three rows fill the visible height: a view 600 high gets cells 200 high, and their width
    // stays as it was. A list with another kind of layout is left alone.
    if (auto* const grid = dynamic_cast<UIGridLayout*>(goodsList->layout()))
        grid->SetCellSize({grid->cellSize().x, goodsScroll->rectTransform().Size().y / visibleRows});
    // Asks for the tasks only while the manager holds no progress. The screen is built right away
    // with what there is, and built again on LOBBY_CREATE_MAIN_TASK_SERVER.
    if (!MainTasks().HasProgress()) AskLobbyInTurn(GameMsg::TaskQueryAllMainTasksRequest());
    CreateMainTaskLevelItem();
}

void LobbyMainTaskPanel::CreateMainTaskLevelItem() {
    focusLv_ = MainTasks().TakeFocusLevel(PlayerLevel());
    titleList->Show(MainTasks().Levels());
    titleList->UnSelect();
    // The index is capped at the last row: with 10 titles an index of 12 selects row 9. The
    // selected row then fills the goods list through OnSelected.
    titleList->SelectAtIndex(std::min(titleList->Count() - 1, MainTasks().GetTitleLvItemIndex(focusLv_)));
    // The scroll is left to a timer because ScrollToChosen compares the sizes of content and
    // viewport, which depend on the rows just shown.
    Core()->Timer().AddTimer(1, bind<&This::ScrollToChosen>(this));
}

// Turns the selected index into a scroll position from 0 to 1: index 3 of 7 rows gives 3 / 6 =
// 0.5. Content that fits, or is absent, stays at 0. So does a single row, which would otherwise
// divide by zero.
void LobbyMainTaskPanel::ScrollToChosen() {
    const int count = titleList->Count();
    const bool fits =
        !titleScroll->Content() || titleScroll->ViewPort().Size().y >= titleScroll->Content()->Size().y;
    titleScroll->ScrollToValue(
        {0, fits || count < 2 ? 0 : float(titleList->SelectedIndex()) / float(count - 1)});
}

void LobbyMainTaskPanel::OnClickLvItemCallBack(int index) { titleList->SelectAtIndex(index); }

// Redraws both lists for the level already in focus, so a pushed change doesn't move the player to
// another level. LOBBY_RED_STATE also makes LobbyTaskPanel check the marks on its tabs.
void LobbyMainTaskPanel::UpdateResults() {
    Raise(Event::LOBBY_RED_STATE);
    titleList->RefreshAll();
    RefreshMainTaskView(focusLv_);
}

void LobbyMainTaskPanel::RefreshMainTaskView(int level) {
    // Has to be set before the list is shown, since each goods row finds its entry through
    // panel.focusLv_.
    focusLv_ = level;
    goodsList->Show(MainTasks().GetItemDataByLevel(level));
}

// ---- The entries of a level

void LobbyMainTaskPanel::GoodsListBusiness::OnRefresh() {
    const auto& rows = MainTasks().GetItemDataByLevel(panel.focusLv_);
    const auto row = Entry(rows);
    // A row without an entry is hidden and returns early, so it keeps its earlier taskItemData_.
    Item()->SetActive(bool(row));
    if (!row) return;
    taskItemData_ = *row;
    const auto& [type, task, state, progress] = taskItemData_;
    startButtonText->SetText(
        LocalText(type == MainTaskItemType::Unlock ? "Lobby.MainTask.Look" : "Lobby.MainTask.Goto"));
    ShowProgress();
    text2->SetText(task.Description());
    // An amount of 0 hides its line, so a task that gives only gold shows no money line.
    const auto reward = [](UIText& text, const char* format, int amount) {
        text.SetActive(amount != 0);
        text.SetText(LocalText(format, amount));
    };
    reward(*text3, "Lobby.MainTask.RewardGold", task.goldReward);
    reward(*text4, "Lobby.MainTask.RewardMoney", task.moneyReward);
    iconImage->SetSpriteAsync(task.iconPath);
    // Both buttons turn gray while the task's level is above the player's: at level 5, a task of
    // level 6 is gray.
    for (UIButton* const button : {startButton.get(), getButton.get()})
        UITools::SetButtonGray(button, task.level > PlayerLevel());
    startButton->SetActive(state == State::NotComplete && task.goToType != GotoType::None);
    // Entries of type Level show this button until they are collected, even before they are
    // complete. The others show it only while a reward is waiting.
    getButton->SetActive(state == State::CompleteNotGet ||
                         (type == MainTaskItemType::Level && state != State::CompleteAndGet));
    overImage->SetActive(state == State::CompleteAndGet);
    ShowItem();
}

// Adds the progress to the title. A target of 0 means there is nothing to count, and then the
// title stands alone. Plain counts stop at the target, so 7 of 5 reads "5/5", while the ladder
// task shows rank names in place of both numbers.
void LobbyMainTaskPanel::GoodsListBusiness::ShowProgress() {
    constexpr int ladderRankTask = 11121;   // counts ladder levels
    const TaskRewardDataItem& task = taskItemData_.task;
    const int now = taskItemData_.completeCur, target = task.completeCount;
    std::string text = task.Title();
    if (target != 0 && task.taskId == ladderRankTask) {
        UserRankNameIconDataMgr& names = UserRankNameIconDataMgr::Instance();
        text += Format(" {0}/{1}", names.GetRankName(now), names.GetRankName(target, 1));
    } else if (target != 0) {
        text += Format(" {0}/{1}", std::min(now, target), target);
    }
    text1->SetText(text);
}

void LobbyMainTaskPanel::GoodsListBusiness::ShowItem() {
    const int id = taskItemData_.task.propId, count = taskItemData_.task.propNum;
    // An id found in the rune table is taken as a rune, and any other as a prop. If no look is
    // found for it, the item is hidden before its picture and texts are touched.
    const bool isRune = RuneItemDataMgr::Instance().GetRuneItemData(id);   // the table doesn't say
    const auto look = LookOf(isRune ? ShopItemType::Rune : ShopItemType::Prop, id);
    propItem->SetActive(look.has_value());
    if (!look) return;
    propIcon->SetSpriteAsync(look->icon, true, {});
    propIcon->UiRect().SetScale({look->scale, look->scale, look->scale});
    propLevelText->SetText(look->Level());
    propCountText->SetText(count > 1 ? std::to_string(count) : "");
    propTip->SetText(look->name, look->description);
}

void LobbyMainTaskPanel::GoodsListBusiness::OnClickStartBtn() {
    UIHelper::UISkip(int(taskItemData_.task.goToType));
}

void LobbyMainTaskPanel::GoodsListBusiness::OnClickGetBtn() { MainTasks().Claim(taskItemData_); }

// ---- The levels

void LobbyMainTaskPanel::TitleListBusiness::OnInit() {
    for (const auto& button : btn) button->onClick.Add(bind<&TitleListBusiness::OnButton>(this));
}

// The row doesn't select itself: the panel answers the event and selects the index, so the list is
// what moves the marks.
void LobbyMainTaskPanel::TitleListBusiness::OnButton() const { Raise(Event::CLICK_LVITEM_CALLBACK, Index()); }

void LobbyMainTaskPanel::TitleListBusiness::OnSelected(bool value) {
    for (const auto& mark : selected) mark->SetActive(value);
    // Losing the selection only removes the marks. Only the row that gains it, and still has a
    // level behind it, changes the entries.
    const auto level = Entry(MainTasks().Levels());
    if (value && level) panel.RefreshMainTaskView(*level);
}

void LobbyMainTaskPanel::TitleListBusiness::OnRefresh() {
    const auto& levels = MainTasks().Levels();
    const auto shown = Entry(levels);
    if (!shown) return;
    const int level = *shown;
    // Even rows use side 0 and odd rows side 1; the place on the other side is hidden.
    const auto side = std::size_t(Index() % sideCount);
    for (std::size_t i = 0; i < pos.size(); ++i) pos[i]->SetActive(i == side);
    const bool locked = level > PlayerLevel();
    // Starts as true, so one uncollected entry is enough to clear it, and a level with nothing but
    // Unlock entries counts as fully claimed.
    bool allClaimed = true, hasWaiting = false;
    for (const MainTaskItemData& row : MainTasks().GetItemDataByLevel(level)) {
        if (row.itemType == MainTaskItemType::Unlock) continue;
        allClaimed &= row.itemState == State::CompleteAndGet;
        hasWaiting |= row.itemState == State::CompleteNotGet;
    }
    const std::string folder = "Assets/RawResources/NewUI/LobbyUI/Task/";
    // Locked is tested first, so a level above the player's shows the locked picture whatever the
    // state of its entries.
    bg[side]->SetSpriteAsync(folder + (locked       ? "task021.png"
                                       : allClaimed ? "task022.png"
                                                    : "task023.png"),
                             true, {});
    selected[side]->SetSpriteAsync(folder + "task025.png", true, {});
    text[side]->SetText(LocalText("Chat.Level", level));
    // The line leads on to the next level, so the last row has none.
    line[side]->SetActive(Index() + 1 < int(levels.size()));
    redImage[side]->SetActive(!locked && hasWaiting);
}
}   // namespace GameUI
