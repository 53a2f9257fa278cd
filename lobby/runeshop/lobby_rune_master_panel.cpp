/*
 * Sells rune draws for two currencies and turns the answer into an animation, a result layer and a
 * reward window. A press on a draw button stores the kind of draw and blocks input; OnState then
 * starts a timed routine that calls ShowResult and ShowReward and lifts the block. A tap replaces
 * that routine with a shorter one. The drawn ids wait in RuneMasterUIDataMgr until ShowReward
 * takes them out, so one answer is announced once, whether the routine, hiding the page or the
 * next showing gets there first.
 */
#include "lobby/runeshop/lobby_rune_master_panel.h"
#include "core/panels/events.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/common/top_bar.h"
#include "lobby/login/events.h"
#include "lobby/runes/events.h"
#include "net/events.h"

using namespace GameUI;

static RuneMasterUIDataMgr& Master() { return RuneMasterUIDataMgr::Instance(); }
constexpr const char* blocker = "QuickTouchPanel";
// Names without a number count on from the one before: Idle is 1146, Drawing 1147, Flash 1148 and
// Glow 1149. Line starts again at 1151, which makes Ground 1152. A name put in between shifts
// those after it.
enum Effect { Enter = 1145, Idle, Drawing, Flash, Glow, Line = 1151, Ground };

// ---- The two halves

LobbyRuneMasterPanel::Section::Section(This* panel, const std::string& name)
    : panel(panel),
      name(name),
      isGold(name == "Gold"),
      freeTimeText(panel, name + "RuneTxtFreeTime"),
      tipText(panel, name + "TxtTip"),
      price1Text(panel, name + "TxtPrice1"),
      price2Text(panel, name + "Price2Text"),
      dayLimitText(panel, name + "RuneTxtDayLimit"),
      notFreeInfoLayer(panel, name + "NotFreeInfoLayer"),
      isFreeInfoLayer(panel, name + "IsFreeInfoLayer"),
      oneButton(panel, name + "BtnOne", click<&This::OnDraw>),
      tenButton(panel, name + "BtnTen", click<&This::OnDraw>) {}

// The names do not line up: MoneyUIData belongs to the gold half, CMoneyUIData to the half called
// "Money".
RuneMasterUIData& LobbyRuneMasterPanel::Section::Data() const {
    return isGold ? Master().MoneyUIData : Master().CMoneyUIData;
}

void LobbyRuneMasterPanel::Section::Show() {
    const RuneMasterUIData& data = Data();
    price1Text->SetText(std::to_string(data.oneTimePrice));
    price2Text->SetText(std::to_string(data.tenTimePrice));
    const std::string key = "LobbyRuneMaster." + name;
    // At 0 or 1 the text carries no number; from 2 on the number is put in.
    tipText->SetText(data.remainTimeMustGet < 2 ? LocalText(key + "TipMustGet")
                                                : LocalText(key + "TipRemain", data.remainTimeMustGet));
    ShowFree();
    // Never below 0, even if the count has passed the limit.
    const int left = std::max(0, data.dayLimitNumMax - data.dayLimitNum);
    constexpr int multiDrawCount = 5;
    // A free draw keeps the single button lit after the day's limit is used up.
    UITools::SetButtonGray(oneButton.get(), left == 0 && data.TimeToFreeDraw() >= 1000);
    // The "ten" button draws five runes, so it needs five left. With a limit of 20 and 16 used, 4
    // are left: this button turns gray and the single one stays lit.
    UITools::SetButtonGray(tenButton.get(), left < multiDrawCount);
    dayLimitText->SetText(LocalText("LobbyRuneMaster.DayLimit", left));
}

void LobbyRuneMasterPanel::Section::ShowFree() {
    // Less than a second counts as no wait, since the clock takes whole seconds. A wait of 61500
    // ms is set as 61 seconds; when they are over, about 500 ms remain, and that already counts as
    // free.
    const std::int64_t waitMs = Data().TimeToFreeDraw();
    isFreeInfoLayer->SetActive(RedPointMgr::Instance().GetRedTypeState(
        isGold ? RedPointType::RuneMasterGoldRedPoint : RedPointType::RuneMasterCMoneyRedPoint));
    notFreeInfoLayer->SetActive(waitMs >= 1000);
    if (auto* const clock = freeTimeText->Owner().Get<UIClockText>(); clock && waitMs >= 1000) {
        clock->SetClock(waitMs / 1000, ClockType::HourMinSec, bind<&This::ShowSections>(panel));
        clock->StartClock();
    }
}

// ---- The screen

void LobbyRuneMasterPanel::OnInit(UIPanel& panel) {
    UINavigation::AddTo(panel, "Title.RuneMaster");
    // As the last sibling, the layer lies over the two halves.
    resultLayer->UiRect().SiblingAsLast();
    resultLayerItem->SetBusiness(make<ResultSlot>());
    for (const auto& slot : resultLayerItems) slot->SetBusiness(make<ResultSlot>());
}

void LobbyRuneMasterPanel::OnShow() {
    Listen<&This::OnState>(LobbyEvent::RUNEMASTER_SHOWRESULTPANEL);
    Listen<&This::ShowFree>(LobbyEvent::RUNEMASTER_HASFREE_REDPOINT_REFRESH);
    Listen<&This::OnTouch>(LobbyEvent::QuickTouchEvent);
    Listen<&This::OnNothingDrawn>(LobbyEvent::RUNEMASTER_FAIL);
    // A timeout and the end of a reconnect are handled like a failed draw, or the blocker could
    // stay up for an answer that will not come.
    Listen<&This::OnNothingDrawn>(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
    Listen<&This::OnNothingDrawn>(LobbyEvent::Lobby_AllMsg_Done);
    ShowMain();
    Play(*effectBg, Enter);
    WwiseHelper::PostUISoundEvent("ui_fushidashi_enter");
    // A gold price of 0 is taken to mean that the prices have not arrived yet.
    if (Master().MoneyUIData.oneTimePrice == 0) Master().AskForPrices();
    ShowReward();   // of a draw answered while the page was closed
}

void LobbyRuneMasterPanel::OnHide() {
    // Drawn runes are shown all the same.
    Core()->Coroutine().Stop(drawRoutine_);
    // The routine is stopped first so that it cannot open the result layer of a hidden page later.
    // It would also have lifted the block, so OnHide does that itself.
    ShowReward();
    isPlayingEff_ = false;
    frontEffect->Stop();
    WwiseHelper::PostUISoundEvent("ui_fushidashi_exit");
    BlockInput(false);
}

void LobbyRuneMasterPanel::OnUpdate() {
    // Returns the background to Idle after Enter and whenever Idle itself runs out. During a draw
    // it stays out of the way, even if the Drawing effect ends early.
    if (!isPlayingEff_ && !effectBg->IsPlaying()) Play(*effectBg, Idle);
}

void LobbyRuneMasterPanel::Play(UIFxImage& image, int effect) {
    image.SetActive(true);
    image.Play(effect);
}

// The blocker is also the sign that a draw is under way: OnDraw ignores presses while it is shown.
void LobbyRuneMasterPanel::BlockInput(bool block) {
    if (block)
        Core()->UI().Show(blocker);
    else
        Core()->UI().Hide(blocker);
}

void LobbyRuneMasterPanel::ShowMain() {
    resultLayer->SetActive(false);
    ShowSections();
}

void LobbyRuneMasterPanel::ShowSections() {
    for (Section& section : sections_) section.Show();
}

void LobbyRuneMasterPanel::ShowFree() {
    for (Section& section : sections_) section.ShowFree();
}

// ---- A draw

void LobbyRuneMasterPanel::OnDraw(UIButton& button) {
    if (Core()->UI().IsShow(blocker)) return;
    // Stored before sending because ShowResult, OnTouch and the routine read it later to choose
    // between one rune and five. The last branch is reached by elimination.
    Master().buyType = &button == sections_[0].oneButton.get()   ? Type::GoldOne
                       : &button == sections_[0].tenButton.get() ? Type::GoldTen
                       : &button == sections_[1].oneButton.get() ? Type::PebbleOne
                                                                 : Type::PebbleTen;
    // Input stays open if the call returns false.
    BlockInput(Master().SendRuneMasterBuy());
}

void LobbyRuneMasterPanel::OnNothingDrawn() {
    // A late timeout or resync must not break off the animation of an answer that has already
    // come.
    if (!Master().resultRuneItems.empty()) return;   // they are being shown
    ShowMain();
    BlockInput(false);
}

void LobbyRuneMasterPanel::OnState(bool hasResult) {
    if (!hasResult) {
        // During the animation only the free draw hints are renewed; limits and prices follow with
        // the next ShowMain.
        if (isPlayingEff_)
            ShowFree();
        else
            ShowMain();
        return;
    }
    WwiseHelper::PostUISoundEvent("ui_fuwenlianzhi_start");
    ShowMain();
    frontEffect->Stop();
    Play(*effectBg, Drawing);
    isPlayingEff_ = true;
    // Two routines at once would both show the result and lift the block.
    Core()->Coroutine().Stop(drawRoutine_);
    // The panel is a parameter, not a capture: the lambda is a temporary that is gone after this
    // statement, while parameters live on in the coroutine's frame. Five seconds of drawing are
    // followed by three for five runes or two for one, so the reward window comes after 8 or 7
    // seconds.
    drawRoutine_ = Core()->Coroutine().Start([](This& panel) -> Routine {
        co_await Seconds{5};
        panel.ShowResult();
        co_await Seconds{IsTenDraw(Master().buyType) ? 3.f : 2.f};
        panel.ShowReward();
        panel.BlockInput(false);
    }(*this));
}

void LobbyRuneMasterPanel::OnTouch() {   // skips the animation
    // ShowResult clears the flag, so a second tap does not restart the wait for the reward.
    if (!isPlayingEff_) return;
    const bool isTenDraw = IsTenDraw(Master().buyType);
    Core()->Coroutine().Stop(drawRoutine_);
    ShowResult();
    WwiseHelper::PostUISoundEvent(isTenDraw ? "ui_fuwenlianzhi_fifth_end" : "ui_fuwenlianzhi_once_end");
    drawRoutine_ = Core()->Coroutine().Start([](This& panel, float seconds) -> Routine {
        co_await Seconds{seconds};
        panel.ShowReward();
        panel.BlockInput(false);
    }(*this, isTenDraw ? 3.f : 2.f));
}

void LobbyRuneMasterPanel::ShowResult() {
    isPlayingEff_ = false;
    Play(*effectBg, Idle);
    Play(*frontEffect, Flash);
    resultLayer->SetActive(true);
    const bool isTenDraw = IsTenDraw(Master().buyType);
    oneResult->SetActive(!isTenDraw);
    tenResult->SetActive(isTenDraw);
    if (!isTenDraw) {
        if (auto* const action = resultLayerItem->Owner().Get<UAComponent>()) action->Play();
        resultLayerItem->Refresh(0);
    }
    // The five slots thus play actions 1150 to 1154.
    constexpr int firstActionId = 1150;   // the other runes' actions follow
    for (std::size_t i = 0; isTenDraw && i < resultLayerItems.size(); ++i) {
        if (auto* const action = resultLayerItems[i]->Owner().Get<UAComponent>())
            action->Play(firstActionId + int(i), 1);
        resultLayerItems[i]->Refresh(int(i));
    }
    WwiseHelper::PostUISoundEvent(isTenDraw ? "ui_runemaster_five" : "ui_runemaster_one");
    Raise(LobbyEvent::LOBBY_RED_STATE);
}

void LobbyRuneMasterPanel::ResultSlot::OnRefresh() {
    const auto id = Entry(Master().resultRuneItems);
    const RuneItemData* const rune = id ? RuneItemDataMgr::Instance().GetRuneItemData(*id) : nullptr;
    // A slot without a drawn rune, or with an id that has no data, is hidden.
    Item()->SetActive(rune != nullptr);
    if (!rune) return;
    iconImage->SetSpriteAsync(rune->iconPath);
    nameText->SetText(rune->Name());
    levelText->SetText(std::to_string(rune->level));
    attrText->SetText(rune->Description());
    // Effects left over from an earlier draw go off first; the routine below switches them on
    // again one after another.
    for (UIFxImage* const effect : {runeEff.get(), runeEffLine.get(), runeEffBg.get()})
        effect->SetActive(false);
    // The Ref keeps the slot alive during the waits. The glow starts 0.2 seconds later from slot
    // to slot: after 0.2 seconds in slot 0 and 1.0 in slot 4. Essence runes add the ground effect
    // another 0.4 seconds later, so the last one starts at 1.4, well within the 3 seconds before
    // the reward.
    Core()->Coroutine().Start([](Ref<ResultSlot> slot, bool isGreat) -> Routine {
        co_await Seconds{0.2f * float(slot->Index() + 1)};
        Play(*slot->runeEff, Glow);
        Play(*slot->runeEffLine, Line);
        if (!isGreat) co_return;
        co_await Seconds{0.4f};
        Play(*slot->runeEffBg, Ground);
    }(this, rune->runeType == RuneType::Essence));
}

void LobbyRuneMasterPanel::ShowReward() {
    std::vector<GetItemData> runes;
    // The list is emptied before the window opens, so a second call finds nothing and
    // OnNothingDrawn can tell that no result is waiting. The same rune drawn twice gives two
    // entries of one.
    for (const int id : std::exchange(Master().resultRuneItems, {}))
        runes.push_back({GetItemDataGoodsType::Rune, id, 1, {}, {}});
    if (!runes.empty())
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                             .itemData = std::move(runes),
                             .okCallBack = bind<&This::ShowMain>(this)});   // also hides the result
}
