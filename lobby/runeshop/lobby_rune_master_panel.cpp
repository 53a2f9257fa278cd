#include "lobby/runeshop/lobby_rune_master_panel.h"
#include "core/panels/events.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/home/events.h"
#include "lobby/home/red_point_mgr.h"
#include "lobby/home/top_bar.h"
#include "lobby/login/events.h"
#include "lobby/runes/events.h"
#include "net/events.h"

using namespace GameUI;

static RuneMasterUIDataMgr& Master() { return RuneMasterUIDataMgr::Instance(); }
constexpr const char* blocker = "QuickTouchPanel";
enum Effect { Enter = 1145, Idle, Drawing, Flash, Glow, Line = 1151, Ground };

// ---- The two halves

LobbyRuneMasterPanel::Section::Section(This* panel, const std::string& name)
    : panel(panel),
      name(name),
      gold(name == "Gold"),
      TxtFreeTime(panel, name + "RuneTxtFreeTime"),
      TxtTip(panel, name + "TxtTip"),
      TxtPrice1(panel, name + "TxtPrice1"),
      TxtPrice2(panel, name + "Price2Text"),
      TxtDayLimit(panel, name + "RuneTxtDayLimit"),
      NotFreeInfoLayer(panel, name + "NotFreeInfoLayer"),
      IsFreeInfoLayer(panel, name + "IsFreeInfoLayer"),
      BtnOne(panel, name + "BtnOne", click<&This::OnDraw>),
      BtnTen(panel, name + "BtnTen", click<&This::OnDraw>) {}
RuneMasterUIData& LobbyRuneMasterPanel::Section::Data() const {
    return gold ? Master().MoneyUIData : Master().CMoneyUIData;
}
void LobbyRuneMasterPanel::Section::Show() {
    const RuneMasterUIData& data = Data();
    TxtPrice1->SetText(std::to_string(data.oneTimePrice));
    TxtPrice2->SetText(std::to_string(data.tenTimePrice));
    const std::string key = "LobbyRuneMaster." + name;
    TxtTip->SetText(data.remainTimeMustGet < 2 ? LocalText(key + "TipMustGet")
                                               : LocalText(key + "TipRemain", data.remainTimeMustGet));
    ShowFree();
    const int left = std::max(0, data.dayLimitNumMax - data.dayLimitNum);
    constexpr int many = 5;
    UITools::SetButtonGray(BtnOne.get(), left == 0 && data.TimeToFreeDraw() >= 1000);
    UITools::SetButtonGray(BtnTen.get(), left < many);
    TxtDayLimit->SetText(LocalText("LobbyRuneMaster.DayLimit", left));
}
void LobbyRuneMasterPanel::Section::ShowFree() {
    const std::int64_t wait = Data().TimeToFreeDraw();
    IsFreeInfoLayer->SetActive(RedPointMgr::Instance().GetRedTypeState(
        gold ? RedPointType::RuneMasterGoldRedPoint : RedPointType::RuneMasterCMoneyRedPoint));
    NotFreeInfoLayer->SetActive(wait >= 1000);
    if (auto* const clock = TxtFreeTime->Owner().Get<UIClockText>(); clock && wait >= 1000) {
        clock->SetClock(wait / 1000, ClockType::HourMinSec, bind<&This::ShowSections>(panel));
        clock->StartClock();
    }
}

// ---- The screen

void LobbyRuneMasterPanel::OnInit(UIPanel& panel) {
    UINavigation::AddTo(panel, "Title.RuneMaster");
    ResultLayer->UiRect().SiblingAsLast();
    ResultLayerItem->SetBusiness(make<ResultSlot>());
    for (const auto& slot : ResultLayerItems) slot->SetBusiness(make<ResultSlot>());
}
void LobbyRuneMasterPanel::OnShow() {
    Listen<&This::OnState>(LobbyEvent::RUNEMASTER_SHOWRESULTPANEL);
    Listen<&This::ShowFree>(LobbyEvent::RUNEMASTER_HASFREE_REDPOINT_REFRESH);
    Listen<&This::OnTouch>(LobbyEvent::QuickTouchEvent);
    Listen<&This::OnNothingDrawn>(LobbyEvent::RUNEMASTER_FAIL);
    Listen<&This::OnNothingDrawn>(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
    Listen<&This::OnNothingDrawn>(LobbyEvent::Lobby_AllMsg_Done);
    ShowMain();
    Play(*FxImgBg, Enter);
    WwiseHelper::PostUISoundEvent("ui_fushidashi_enter");
    if (Master().MoneyUIData.oneTimePrice == 0) Master().AskForPrices();
    ShowReward();   // of a draw answered while the page was closed
}
void LobbyRuneMasterPanel::OnHide() {
    // Drawn runes are shown all the same.
    Core()->Coroutine().Stop(drawing_);
    ShowReward();
    isPlayingEff_ = false;
    FxImgFront->Stop();
    WwiseHelper::PostUISoundEvent("ui_fushidashi_exit");
    Block(false);
}
void LobbyRuneMasterPanel::OnUpdate() {
    if (!isPlayingEff_ && !FxImgBg->IsPlaying()) Play(*FxImgBg, Idle);
}
void LobbyRuneMasterPanel::Play(UIFxImage& image, int effect) {
    image.SetActive(true);
    image.Play(effect, false);
}
void LobbyRuneMasterPanel::Block(bool block) {
    if (block)
        Core()->UI().Show(blocker);
    else
        Core()->UI().Hide(blocker);
}
void LobbyRuneMasterPanel::ShowMain() {
    ResultLayer->SetActive(false);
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
    Master().buyType = &button == sections_[0].BtnOne.get()   ? Type::GoldOne
                       : &button == sections_[0].BtnTen.get() ? Type::GoldTen
                       : &button == sections_[1].BtnOne.get() ? Type::PebbleOne
                                                              : Type::PebbleTen;
    Block(Master().SendRuneMasterBuy());
}
void LobbyRuneMasterPanel::OnNothingDrawn() {
    if (!Master().resultRuneItems.empty()) return;   // they are being shown
    ShowMain();
    Block(false);
}
void LobbyRuneMasterPanel::OnState(bool drawn) {
    if (!drawn) return isPlayingEff_ ? ShowFree() : ShowMain();
    WwiseHelper::PostUISoundEvent("ui_fuwenlianzhi_start");
    ShowMain();
    FxImgFront->Stop();
    Play(*FxImgBg, Drawing);
    isPlayingEff_ = true;
    Core()->Coroutine().Stop(drawing_);
    drawing_ = Core()->Coroutine().Start([](This& panel) -> Routine {
        co_await Seconds{5};
        panel.ShowResult();
        co_await Seconds{IsTenDraw(Master().buyType) ? 3.f : 2.f};
        panel.ShowReward();
        panel.Block(false);
    }(*this));
}
void LobbyRuneMasterPanel::OnTouch() {   // skips the animation
    if (!isPlayingEff_) return;
    const bool many = IsTenDraw(Master().buyType);
    Core()->Coroutine().Stop(drawing_);
    ShowResult();
    WwiseHelper::PostUISoundEvent(many ? "ui_fuwenlianzhi_fifth_end" : "ui_fuwenlianzhi_once_end");
    drawing_ = Core()->Coroutine().Start([](This& panel, float wait) -> Routine {
        co_await Seconds{wait};
        panel.ShowReward();
        panel.Block(false);
    }(*this, many ? 3.f : 2.f));
}
void LobbyRuneMasterPanel::ShowResult() {
    isPlayingEff_ = false;
    Play(*FxImgBg, Idle);
    Play(*FxImgFront, Flash);
    ResultLayer->SetActive(true);
    const bool many = IsTenDraw(Master().buyType);
    OneResult->SetActive(!many);
    TenResult->SetActive(many);
    if (!many) {
        if (auto* const action = ResultLayerItem->Owner().Get<UAComponent>()) action->Play();
        ResultLayerItem->Refresh(0);
    }
    constexpr int appears = 1150;   // id of the first one's action
    for (std::size_t i = 0; many && i < ResultLayerItems.size(); ++i) {
        if (auto* const action = ResultLayerItems[i]->Owner().Get<UAComponent>())
            action->Play(appears + int(i), 1);
        ResultLayerItems[i]->Refresh(int(i));
    }
    WwiseHelper::PostUISoundEvent(many ? "ui_runemaster_five" : "ui_runemaster_one");
    Raise(LobbyEvent::LOBBY_RED_STATE);
}
void LobbyRuneMasterPanel::ResultSlot::OnRefresh() {
    const auto id = Entry(Master().resultRuneItems);
    const RuneItemData* const rune = id ? RuneItemDataMgr::Instance().GetRuneItemData(*id) : nullptr;
    Item()->SetActive(rune != nullptr);
    if (!rune) return;
    ImgIcon->SetSpriteAsync(rune->iconPath);
    TxtName->SetText(rune->Name());
    TxtLv->SetText(std::to_string(rune->level));
    TxtAttr->SetText(rune->Description());
    for (UIFxImage* const effect : {RuneEff.get(), RuneEffLine.get(), RuneEffBg.get()})
        effect->SetActive(false);
    Core()->Coroutine().Start([](Ref<ResultSlot> slot, bool great) -> Routine {
        co_await Seconds{0.2f * float(slot->Index() + 1)};
        Play(*slot->RuneEff, Glow);
        Play(*slot->RuneEffLine, Line);
        if (!great) co_return;
        co_await Seconds{0.4f};
        Play(*slot->RuneEffBg, Ground);
    }(this, rune->runeType == RuneType::Essence));
}
void LobbyRuneMasterPanel::ShowReward() {
    std::vector<GetItemData> runes;
    for (const int id : std::exchange(Master().resultRuneItems, {}))
        runes.push_back({GetItemDataGoodsType::Rune, id, 1, {}, {}});
    if (!runes.empty())
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                             .itemData = std::move(runes),
                             .okCallBack = bind<&This::ShowMain>(this)});   // also hides the result
}
