/*
 * Ties one shared lucky dial model to two views, the wheel and the details beside it. Showing the
 * panel gives both views the model as context, and they subscribe to its values; hiding takes the
 * context away and ends the subscriptions. A new randomIndex starts a turn, the Spinwheel reports
 * its end to OnFinish, and the prize leaves as a TURN_FINISH notification. OnUpdate hands the
 * frame time on, which also drives the wait before the pointer goes back.
 */
#include "lobby/lottery/lobby_lucky_dial_panel.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/ui_tools.h"
#include "engine/engine.h"
#include "lobby/items/goods_look.h"

using namespace GameUI;

// The member pointer picks which of the model's lists to read. The result is a reference, so
// without a model it has to refer to something that lasts: the static empty list.
static const WheelItems& ItemsOf(const Ref<LuckyDialModel>& model,
                                 TSNList<WheelItem> LuckyDialModel::* list) {
    static const WheelItems none;
    return model ? (model.get()->*list).UIData().GetAll() : none;
}

// ---- A prize

void WheelViewItem::OnRefresh() {
    const auto shown = Entry(items_());
    if (!shown) return;
    transformers->OnTransformation(shown->layout);
    tip->SetInteractable(shown->layout == TransformersEnum::LayoutA);
    if (const auto look = LookOf(shown->Item.Type, shown->Item.Data)) {
        itemNameText->SetText(look->name);
        icon->SetSpriteAsync(look->icon, true, {});
        icon->UiRect().SetScale({shown->Item.scale, shown->Item.scale, shown->Item.scale});
        tip->SetText(look->name, look->description);
    }
    // A single item gets no number, so a count of 1 clears the text while 3 shows "3".
    itemNumText->SetText(shown->Item.Num > 1 ? std::to_string(shown->Item.Num) : "");
    timeText->SetActive(shown->Time > 0);
    if (shown->Time > 0) {
        const DateTime wonAt = LobbyTimerFormat::StampToDateTime(shown->Time);
        // Month and day are not padded: 7 March, 14:05 appears as "3-7 14:05".
        timeText->SetText(Format("{0}-{1} {2}", wonAt.Month(), wonAt.Day(), wonAt.ToString("HH:mm")));
    }
}

// ---- The wheel

void LuckyDialMainView::Init(UIContainer& proxy, std::string_view baseName) {
    BaseView::Init(proxy, baseName);
    spinwheel.finish = bind<&This::OnFinish>(this);
    spinwheel.Init(pointerImage->Owner().Get<SpinwheelParam>(), pointerImage.get());
}

const WheelItems& LuckyDialMainView::Items() const {
    return ItemsOf(const_cast<This*>(this)->model().Context(), &LuckyDialModel::WheelItemList);
}

void LuckyDialMainView::OnSetContext(LuckyDialModel* model) {
    showTime_ = 1000;
    // The reset comes before the listeners are added, so it can't undo a turn that one of them
    // starts.
    OnReady();
    model->WheelItemList.UIData().AddListener(listening_.bind<&This::OnList>(this));
    model->RemainNum.AddListener(listening_.bind<&This::OnRemainNum>(this));
    model->randomIndex.AddListener(listening_.bind<&This::OnStartTurn>(this));
}

void LuckyDialMainView::OnRemoveContext(LuckyDialModel*) {
    // Has to be set before Stop, because a turn that Stop ends reports through OnFinish, which
    // sends showTime_ along with the prize.
    showTime_ = 10;   // the player still gets the prize
    listening_.Clear();
    spinwheel.Stop();
    // Cleared after Stop, as OnFinish sets it to 1 and the pointer would otherwise still be due to
    // return with no model attached.
    secondsUntilReturn_ = 0;
}

void LuckyDialMainView::OnUpdate(float elapse) {
    spinwheel.OnUpdate(elapse);
    // Counts down only while above 0. OnReady sets it back to 0, so one finished turn brings one
    // return.
    if (secondsUntilReturn_ > 0 && (secondsUntilReturn_ -= elapse) <= 0) OnReady();
}

void LuckyDialMainView::OnList(const WheelItems& prizes) {
    constexpr std::size_t placeCount = 6;
    if (prizes.size() != placeCount) return;   // the list is still being filled
    itemList->SetCount(int(placeCount));
}

void LuckyDialMainView::OnRemainNum(int turnCount) {
    remainNumText->SetText(std::to_string(turnCount));
    UITools::SetButtonGray(button1.get(), turnCount < 1);
    UITools::SetGray(*grayPointerImage, turnCount < 1);
}

void LuckyDialMainView::OnStartTurn(int index) {
    const auto* const param = pointerImage->Owner().Get<SpinwheelParam>();
    const WheelItems& prizes = Items();
    // An index outside 0 to prize - 1 starts no turn, nor does a pointer without its
    // SpinwheelParam.
    if (index < 0 || !param || index >= param->prize) return;
    // Kept now, so that OnFinish reports the prize of this turn even if the list changes while the
    // pointer moves. If the list is shorter than the wheel, say index 4 with 3 prizes, the reward
    // is null and the turn still runs.
    reward_ = std::size_t(index) < prizes.size() ? prizes[index] : nullptr;
    lightImage->SetActive(false);
    spinwheel.Start(index);
}

void LuckyDialMainView::OnFinish() {
    lightImage->SetActive(true);
    LobbyLuckyDialHelper::Notification(LuckyDialAction::TURN_FINISH, reward_, showTime_);
    secondsUntilReturn_ = 1;
}

void LuckyDialMainView::OnReady() {
    secondsUntilReturn_ = 0;
    lightImage->SetActive(false);
    spinwheel.OnReady();
}

// ---- Beside the wheel

const WheelItems& LuckyDialDetailsView::Items() const {
    return ItemsOf(const_cast<This*>(this)->model().Context(), &LuckyDialModel::RewardDetails);
}

void LuckyDialDetailsView::OnSetContext(LuckyDialModel* model) {
    model->RewardDetails.UIData().AddListener(listening_.bind<&This::OnList>(this));
    model->emoney.AddListener(listening_.bind<&This::OnEmoney>(this));
    model->maxReward.AddListener(listening_.bind<&This::OnMaxReward>(this));
    model->remainTimeText.AddListener(listening_.bind<&This::OnRemainTime>(this));
}

void LuckyDialDetailsView::OnList(const WheelItems& prizes) { list->Show(prizes); }

void LuckyDialDetailsView::OnRemainTime(std::int64_t seconds) {
    const TimeParts time(seconds);
    remainTimeText->SetText(
        LocalText("TimeDayHourAndMinuteSecondFormat", time.days, time.hours, time.minutes, time.seconds));
}

// ---- The screen

void LobbyLuckyDialPanel::OnInit(UIPanel& panel) {
    luckyDialMainView->Init(panel, "LuckyDialMainView");
    luckyDialDetailsView->Init(panel, "LuckyDialDetailsView");
}

void LobbyLuckyDialPanel::OnShow() {
    const auto& model = LobbyLuckyDialDataMgr::Instance().model;
    luckyDialMainView->model().SetContext(model);
    luckyDialDetailsView->model().SetContext(model);
}

void LobbyLuckyDialPanel::OnHide() {
    luckyDialMainView->model().SetContext(nullptr);
    luckyDialDetailsView->model().SetContext(nullptr);
}

void LobbyLuckyDialPanel::OnUpdate() {
    const float elapse = Engine::Get().DeltaTime();
    luckyDialMainView->OnUpdate(elapse);
    luckyDialDetailsView->OnUpdate(elapse);
}
