/*
 * Plays the dice board. A throw is asked of the lobby, and its answer starts a round in OnRoll,
 * which works out the piece's way in advance. OnUpdate then counts down a pause and calls Walk for
 * the next stage: Rolling, Walking, for some places Shining, and Ending until the rewards are
 * confirmed. The manager keeps the rewards and the new number of dice until they are taken, so an
 * interrupted round loses neither. The windows for buying dice, for tasks and for rules read the
 * same manager.
 */
#include "lobby/games/lobby_rich_boss_panel.h"
#include "base/numbers.h"
#include "base/regex.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/forms/typed_amount.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"
#include "engine/engine.h"
#include "lobby/games/events.h"
#include "lobby/items/goods_look.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/items/reward_items.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"

namespace GameUI {
namespace Event = LobbyEvent;
static constexpr int activity = 300001;   // id in the tables
static RichBossDataMgr& Board() { return RichBossDataMgr::Instance(); }

// ---- A place

// Names may contain line breaks and colors for their place on the board.
static std::string WithoutMarkup(std::string_view name) {
    // Line breaks are dropped without a space in their place: Move and back on two lines become
    // Moveback. The pattern is built once, on the first call.
    static const Regex marks("</?[^>]+>|[\r\n]");
    return marks.Replace(name, "");
}

void LobbyRichBossPanel::UIChessCell::OnRefresh() {
    const RichBossEvent* const event = Board().EventAt(Index());
    if (!event) return;
    boxBarImage->SetSpriteAsync(event->boxPath);
    // Multi and the types after it have no item to show, so their name takes its place. Normal and
    // Special show an item with its name.
    const bool isSpecial = event->type >= BoxType::Multi, isStart = event->id == RichBossEvent::start;
    specialText->SetActive(isSpecial);
    specialText->SetText(event->Name());
    nameText->SetActive(!isSpecial);
    nameText->SetText(event->Name());
    bigPriceEffect->SetActive(event->type == BoxType::Special);
    // A negative doubledFrom_ means that nothing is doubled. With 12, places 12 and up are marked
    // if their reward can be doubled, and place 11 isn't. The marks needn't continue behind the
    // start, because passing it ends the doubling.
    const bool doubled = event->multi && panel_.doubledFrom_ >= 0 && Index() >= panel_.doubledFrom_;
    mulImage->SetActive(doubled);
    effectImage->SetActive(doubled);
    tipComponent->SetText(WithoutMarkup(event->Name()), event->Description());

    // The start shows the die until the piece has left it for the first time, and then its other
    // item, if the table names one.
    const bool left = isStart && event->replaceProp && !RichBossDataMgr::isFirstPlay;
    const int id = left ? event->replaceProp : event->prop;
    const float scale = left ? event->replaceScale : event->scale;
    const bool isRune = event->belong == BoxItemBelong::Rune;
    const auto look = event->belong == BoxItemBelong::Default
                          ? std::nullopt
                          : LookOf(isRune ? ShopItemType::Rune : ShopItemType::Prop, id);
    iconImage->SetActive(!isSpecial && look);
    // Without an item the icon was hidden above, and there is nothing to read from look.
    if (!look) return;
    iconImage->SetSpriteAsync(look->icon);
    iconImage->UiRect().SetScale({scale, scale, scale});
}

// ---- The screen

void LobbyRichBossPanel::OnInit(UIPanel&) { diceColor_ = haveDiceNumText->color(); }

void LobbyRichBossPanel::OnShow() {
    Listen<&This::ShowTasks>(Event::LOBBY_RICHBOSS_TASK_UPSERT);
    Listen<&This::ShowTasks>(Event::LOBBY_RICHBOSS_TASKRESET);
    Listen<&This::ShowDice>(Event::LOBBY_RICHBOSS_DICENUM_UPDATE);
    Listen<&This::ShowBuying>(Event::LOBBY_RICHBOSS_DICEBUYNUM_UPDATE);
    Listen<&This::OnRoll>(Event::LOBBY_RICHBOSS_PLAYROUND);
    Listen<&This::OnCollected>(Event::LOBBY_EXCHANGEREWARD);
    Listen<&This::OnBoard>(Event::LOBBY_RICHBOSS_ACTIVE);
    const RichBossActive* const texts = RichBossActiveData::Instance().GetActive(activity);
    if (!texts) return GameLogging::Error("The dice board has no texts for activity {0}", activity);
    // Must come before ShowBoard: it takes over the number of dice from an interrupted throw,
    // which would otherwise be shown too high.
    DirectReward();
    topDiceNumText->SetText(std::to_string(Board().DiceNumLimit()));
    dateText->SetText(Board().GetActiveDateFormat());
    ShowBoard();
    talkBubble->SetActive(false);
    talkSeconds_ = 0;
}

void LobbyRichBossPanel::ShowBoard() {
    ShowDice();
    ShowBuying();
    // Set before the list is filled, because the places read it when they are drawn.
    doubledFrom_ = Board().MultiState() ? Board().BeginPos() : -1;
    boxList->SetCount(Board().PlaceCount());
    // Needs the cells that SetCount has just made, since the piece is put where its cell is.
    PutPiece(Board().BeginPos());
    SetCollectRewardState();
}

// The lobby sends the board again after a lost connection, even while the piece is moving.
void LobbyRichBossPanel::OnBoard() {
    // During a round the piece would jump to its new place ahead of its steps. OnRoundOver shows
    // the new numbers later.
    if (round_ == Round::None) ShowBoard();
}

void LobbyRichBossPanel::OnHide() {
    // The die is used up even if the player leaves in the middle of a round. The rewards stay in
    // the manager, where DirectReward finds them on the next visit.
    CountDice();
    round_ = Round::None;
    way_.clear();
    // A window that was waited for may never be confirmed now, and the next round must not stand
    // still because of it.
    isWaiting_ = false;
    fullEffect->SetActive(false);
}

void LobbyRichBossPanel::ShowDice() {
    const int diceCount = Board().CurrentHaveDice();
    haveDiceNumText->SetText(std::to_string(diceCount));
    haveDiceNumText->SetColor(diceCount > 0 ? diceColor_ : amissColor);
    // The red point depends on the number of dice too, so it has to follow.
    ShowTasks();
}

void LobbyRichBossPanel::ShowTasks() {
    // A finished task isn't worth pointing at while the player holds the most dice allowed,
    // because its reward can't be taken then.
    taskRedPoint->SetActive(Board().IsHaveTaskCanGot() && Board().MayGetDice());
}

void LobbyRichBossPanel::ShowBuying() {
    // The button only looks disabled: OnBuy explains the reason when it is pressed.
    UITools::SetButtonGray(buyButton.get(), Board().CostBuyNum() >= Board().DayBuyDiceLimit());
}

void LobbyRichBossPanel::SetCollectRewardState(bool isTaken) {
    // At least 1, because the number is divided by below and an empty board has 0.
    const int collectedCount = Board().HaveCollectNum(), neededCount = std::max(Board().CollectNumLimit(), 1);
    // Exactly one of three states is shown: taken, ready to take, or still collecting. With
    // isTaken the first is shown before the board itself knows of it.
    const bool isClaimed = isTaken || Board().IsHaveGotCollectReward(),
               full = !isClaimed && collectedCount >= neededCount;
    received->SetActive(isClaimed);
    collectRewardGotButton->SetActive(full);
    degreeEffectImage->SetActive(full);
    collectNumRoot->SetActive(!isClaimed && !full);
    // With 3 of 5 items the bar is filled to 0.6; 7 of 5 still gives 1.
    fillSlider->SetDegree(isClaimed ? 1 : std::min(float(collectedCount) / float(neededCount), 1.f));
    nowCollectNumText->SetText(LocalText("RichBossCollectFormat", collectedCount, neededCount));
}

void LobbyRichBossPanel::PutPiece(int place) {
    // World positions are used, so piece and cell need not have the same parent. For a place
    // without a cell the piece stays where it is.
    if (UIListItem* const cell = boxList->GetListItemAtIndex(place))
        piece->UiRect().SetPositionWorld(cell->UiRect().PositionWorld());
}

void LobbyRichBossPanel::Talk(const std::string& text) {
    // OnUpdate measures from here how long the bubble stays.
    talkSeconds_ = 0;
    talkDescText->SetText(text);
    talkBubble->SetActive(true);
    if (auto* const animation = dogEffect->GetTool<UAComponent>()) animation->Play();
    WwiseHelper::PostUISoundEvent("dog_bark");
}

void LobbyRichBossPanel::OnMascot() {
    if (!talkBubble->Active()) Talk(RichBossActiveData::Instance().GetRandomLanguage());
}

// ---- Buttons

bool LobbyRichBossPanel::IsFree() const {
    // Also tells the player why nothing happens, so callers just return.
    if (round_ != Round::None) Window::Hint("RichBossInRound");
    return round_ == Round::None;
}

void LobbyRichBossPanel::OnPlay() {
    if (!IsFree()) return;
    if (Board().CurrentHaveDice() <= 0) return Window::Hint("RichBossDiceNotEnough");
    // Nothing moves yet: the round begins in OnRoll, when the answer arrives.
    AskLobbyInTurn(GameMsg::RollRichManRequest());
}

void LobbyRichBossPanel::OnBuy() {
    if (!IsFree()) return;
    // If both limits are reached, the player hears about the one for the day.
    if (Board().CostBuyNum() >= Board().DayBuyDiceLimit()) return Window::Hint("RichBossDiceBuyNumNotLeft");
    if (!Board().MayGetDice()) return Window::Hint("RichBossDiceNumEnouNotAllowBuy");
    Core()->UI().Show("LobbyRichBossBuyDicePanel");
}

void LobbyRichBossPanel::OnTasks() {
    if (IsFree()) Core()->UI().Show("LobbyRichBossTaskPanel");
}

void LobbyRichBossPanel::OnRules() {
    if (IsFree()) Core()->UI().Show("LobbyRichBossRulePanel");
}

void LobbyRichBossPanel::OnClose() {
    // Closing in the middle of a round shows its rewards at once instead of leaving them for the
    // next visit.
    DirectReward();
    BackUI();
}

void LobbyRichBossPanel::OnCollect() {
    AskLobbyInTurn<&GameMsg::ExchangeRichManItemRequest::Id>(Board().ExchangeStoreID());
}

void LobbyRichBossPanel::OnCollected(const GameMsg::ExchangeRichManItemResponse& answer) {
    SetCollectRewardState(true);   // the board may only be updated later
    // An item that can't be created gives no window, but the reward counts as taken all the same.
    if (const auto item = ItemHelper::CreateItemData(ShopItemType(answer.Type), answer.Data, answer.Num))
        Window::GetItemHint(
            {.title = LocalText("WindowGetItem.Title.CongratulationGet"), .itemData = {*item}});
}

// ---- A round

void LobbyRichBossPanel::OnRoll(const RichBossDataMgr::Roll& roll) {
    constexpr float rollSeconds = 1;
    const int placeCount = Board().PlaceCount();
    // An empty board has no way to walk, and the remainders below would divide by 0.
    if (placeCount < 1) return;
    way_.clear();
    int place = roll.BeginPos;
    // The ring closes through the remainder: on 20 places, a 3 thrown from place 18 leads over 19
    // and 0 to 1.
    for (int i = 0; i < roll.DicePoint; ++i) way_.push_back({place = (place + 1) % placeCount, nullptr});
    // Some places send the piece on, until it reaches the end given by the lobby.
    for (int moves = 0; place != roll.EndPos && moves < placeCount; ++moves) {
        // The number of moves is limited to the number of places, because two places that send the
        // piece to each other would otherwise keep it going forever.
        const RichBossEvent* const event = Board().EventAt(place);
        if (!event || (event->type != BoxType::MoveForward && event->type != BoxType::MoveBack)) break;
        const bool back = event->type == BoxType::MoveBack;
        for (int i = 0; i < event->num; ++i) {
            // A step back is written as placeCount - 1 steps forward, so the remainder never gets
            // negative: from place 0 of 20 it gives 19.
            place = (place + (back ? placeCount - 1 : 1)) % placeCount;
            // Only the first step of such a move carries the hint, so it appears once.
            way_.push_back({place, i      ? nullptr
                                   : back ? "RichBossMoveBackAlert"
                                          : "RichBossMoveForwardAlert"});
        }
    }
    // The lobby decides where the piece stops. If the tables lead elsewhere, it jumps there as its
    // last step, so that the screen still agrees with the lobby.
    if (place != roll.EndPos) {
        GameLogging::Error("{2} steps don't lead from place {0} to {1} on the dice board", roll.BeginPos,
                           roll.EndPos, roll.DicePoint);
        way_.push_back({roll.EndPos, nullptr});
    }
    // Kept separately, because way_ is empty by the time the piece arrives.
    end_ = roll.EndPos;
    points_ = roll.DicePoint;
    // The number spins for this long before the first step.
    pause_ = rollSeconds;
    round_ = Round::Rolling;
    WwiseHelper::PostUISoundEvent("ui_yaoshaizi");
}

void LobbyRichBossPanel::OnUpdate() {
    constexpr float speakingSeconds = 2, silenceSeconds = 5;
    const float elapse = Engine::Get().DeltaTime();
    talkSeconds_ += elapse;
    // The same clock measures speaking and silence, so it starts again at each change.
    if (talkBubble->Active() && talkSeconds_ > speakingSeconds) {
        talkBubble->SetActive(false);
        talkSeconds_ = 0;
    } else if (!talkBubble->Active() && talkSeconds_ > silenceSeconds) {
        // Until the reward for collecting is taken, the mascot reminds the player of it;
        // afterwards it says something at random.
        const RichBossActive* const goal =
            Board().IsHaveGotCollectReward() ? nullptr : RichBossActiveData::Instance().GetActive(activity);
        Talk(goal ? goal->Des() : RichBossActiveData::Instance().GetRandomLanguage());
    }
    // The mascot above goes on talking, but the round waits for the reward at the start to be
    // confirmed.
    if (round_ == Round::None || isWaiting_) return;
    if (Core()->UI().IsShow("WindowGetItemPanel")) return;   // there is only one, and rewards need it
    pause_ -= elapse;
    // Shows a different number 20 times a second. The last frame may take the pause below 0, and
    // adding 60, a multiple of 6, keeps the remainder positive: -0.1 gives 58 % 6 = 4 and so a 5.
    if (round_ == Round::Rolling) pointText->SetText(std::to_string(1 + int(pause_ * 20 + 60) % 6));
    if (pause_ <= 0) Walk();
}

void LobbyRichBossPanel::Walk() {
    constexpr float step = 0.3f;
    // The pause has run out, but the round now ends only when the rewards are confirmed.
    if (round_ == Round::Ending) return;
    if (round_ == Round::Shining) return ShowFoundReward();
    pointText->SetText(std::to_string(points_));
    round_ = Round::Walking;
    // Also reached directly after rolling, if the throw leads nowhere.
    if (way_.empty()) return OnArrived();
    pause_ = step;
    const Step next = way_.front();
    // Removed before OnStep, which takes an empty way as the sign that this was the last step.
    way_.pop_front();
    OnStep(next);
}

void LobbyRichBossPanel::OnStep(const Step& step) {
    if (step.hint) Window::Hint(step.hint);
    PutPiece(step.place);
    WwiseHelper::PostUISoundEvent("ui_yaoshaizi_choujiang");
    const RichBossEvent* const event = Board().EventAt(step.place);
    if (!event || event->id != RichBossEvent::start) return;
    // Passing the start ends the doubling, and all places are drawn anew to lose their marks.
    doubledFrom_ = -1;
    boxList->RefreshAll();
    // If the piece stops at the start, ShowFoundReward gives the same reward after the arrival.
    if (way_.empty()) return;   // the piece has arrived
    // Set before ShowReward, which calls Continue at once if there is nothing to show.
    isWaiting_ = true;
    ShowReward(Board().FinalReward(), &This::Continue);
}

void LobbyRichBossPanel::OnArrived() {
    // Keeps Walk from arriving a second time while the rewards are open.
    round_ = Round::Ending;
    const RichBossEvent* const event = Board().EventAt(end_);
    if (event && event->type == BoxType::Multi) {
        Window::Hint("RichBossGotDouble");
        // The marks appear when OnRoundOver draws the places again.
        doubledFrom_ = end_;
    }
    if (event && event->type == BoxType::GiveBack) Window::Hint("RichBossDontGiveUp");
    // Only places with an item play an effect, and only if they name one; the others go straight
    // to the reward.
    if (event && event->type < BoxType::Multi && event->effectID) return PlayEffect(*event);
    ShowFoundReward();
}

void LobbyRichBossPanel::PlayEffect(const RichBossEvent& event) {
    if (event.effectType == EffectType::None) return ShowFoundReward();
    if (event.effectType == EffectType::FullScene) {
        fullEffect->SetActive(true);
        fullEffect->Play(event.effectID);
    } else if (UIListItem* const cell = boxList->GetListItemAtIndex(end_)) {
        if (auto* const place = dynamic_cast<UIChessCell*>(cell->Business()))
            place->PlayEffect(event.effectID);
    }
    // The reward waits until the effect has been seen. Walk then finds Shining and calls
    // ShowFoundReward.
    pause_ = event.effectTime;
    round_ = Round::Shining;
}

void LobbyRichBossPanel::ShowFoundReward() {
    // Leaves Shining, or Walk would come back here with each frame.
    round_ = Round::Ending;
    fullEffect->Stop();
    fullEffect->SetActive(false);
    const RichBossEvent* const event = Board().EventAt(end_);
    const bool atStart = event && event->id == RichBossEvent::start;
    // The start has its own reward. Taking a reward also empties it in the manager, so one that
    // was shown on the way isn't shown again.
    ShowReward(atStart ? Board().FinalReward() : Board().GridReward(), &This::OnRoundOver);
}

// Calls then in either case: at once if there are no items, otherwise when the player confirms the
// window. A round can therefore rely on being continued.
void LobbyRichBossPanel::ShowReward(const RichBossDataMgr::Rewards& rewards, void (This::*then)()) {
    const std::vector<GetItemData> items = ItemHelper::CreateItems(rewards);
    if (items.empty()) return (this->*then)();
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"),
                         .itemData = items,
                         .okCallBack = [panel = Weak<This>(this), then] {
                             // The panel may be gone by the time the player confirms, so only a
                             // weak pointer is kept.
                             if (panel) (panel.get()->*then)();
                         }});
}

void LobbyRichBossPanel::OnRoundOver() {
    round_ = Round::None;
    // The new number must be taken over before ShowDice reads it.
    CountDice();
    ShowDice();
    SetCollectRewardState();
    // Draws marks for doubling that began in this round, and the start's other item.
    boxList->RefreshAll();
}

void LobbyRichBossPanel::CountDice() {
    // The number is taken out of the manager, so it is applied once however often this is called.
    // Without a throw nothing changes.
    if (const auto diceCount = Board().TakeDiceNum()) Board().SetDiceNum(*diceCount);
}

// Shows the rewards of a round that was interrupted.
void LobbyRichBossPanel::DirectReward() {
    // Comes before the window, so that the dice are right even while it is open.
    CountDice();
    way_.clear();
    isWaiting_ = false;
    RichBossDataMgr::Rewards rewards = Board().GridReward();
    // Both rewards go into one window, since there is no walk left between them.
    for (const auto& reward : Board().FinalReward()) rewards.push_back(reward);
    // OnRoundOver is called even without rewards and makes the board free for the next throw.
    ShowReward(rewards, &This::OnRoundOver);
}

// ---- Buying

int LobbyRichBossBuyDicePanel::MaxCount() const {
    // The tighter of two limits. With 8 of 10 dice and 1 of 5 bought today, min(2, 4) allows 2.
    // The result can be 0, so those who need a count raise it to 1 themselves.
    return std::min(Board().DiceNumLimit() - Board().CurrentHaveDice(),
                    Board().DayBuyDiceLimit() - Board().CostBuyNum());
}

void LobbyRichBossBuyDicePanel::OnInit(UIPanel&) {
    input->SetValueChangeListener(bind<&LobbyRichBossBuyDicePanel::OnTyped>(this));
    input->SetFinishListener(bind<&LobbyRichBossBuyDicePanel::OnTypedAll>(this));
}

void LobbyRichBossBuyDicePanel::OnTyped(const std::string& text) {
    // Text that isn't a number counts as 0 here and brings no hint.
    const int count = ParseNumber<int>(text).value_or(0), maxCount = std::max(MaxCount(), 1);
    const RichBossEvent* const start = Board().GetDefaultEvent();
    const PropItemData* const die =
        start ? PropItemDataMgr::Instance().GetPropItemById(start->prop) : nullptr;
    // Looks at the number as typed, before TypedAmount limits it; afterwards it could no longer be
    // seen that it was too large.
    if (count > maxCount && die)
        Window::Hint(LocalText("NumLargeLimitAlertFormat", die->Name(), MaxCount(), Board().DiceNumLimit()));
    // Not SetCount, which would write into the field while the player types and put a 1 into an
    // empty one.
    ShowCount(TypedAmount(*input, maxCount));
}

void LobbyRichBossBuyDicePanel::OnShow() {
    Listen<&LobbyRichBossBuyDicePanel::OnBought>(Event::LOBBY_RICHBOSS_BUYDICESUCCESS);
    Listen<&LobbyRichBossBuyDicePanel::ShowLimit>(Event::LOBBY_RICHBOSS_DICEBUYNUM_UPDATE);
    const RichBossEvent* const start = Board().GetDefaultEvent();
    const PropItemData* const die =
        start ? PropItemDataMgr::Instance().GetPropItemById(start->prop) : nullptr;
    // Without the die's row there is nothing to show, and the window stays as the layout made it.
    if (!die) return;
    itemImage->SetSpriteAsync(die->iconPath);
    nameText->SetText(die->Name());
    attriText->SetText(die->Description());
    levelText->SetText(std::to_string(Board().CurrentHaveDice()));
    SetCount(1);
    ShowLimit();
}

void LobbyRichBossBuyDicePanel::ShowLimit() {
    limitText->SetText(Format("/{0}", MaxCount()));
    buyNumLimitText->SetText(
        LocalText("RichBossBuyNumLimitFormat", Board().CostBuyNum(), Board().DayBuyDiceLimit()));
}

void LobbyRichBossBuyDicePanel::SetCount(int count) {
    ShowCount(count);
    // Writes count_ rather than count, so the field shows the number after it was limited.
    input->SetText(std::to_string(count_));
}

void LobbyRichBossBuyDicePanel::ShowCount(int count) {
    // The lower limit is applied last and wins: with a maximum of 4, a 7 becomes 4, but with a
    // maximum of 0 it becomes 1. OnBuy then refuses.
    count_ = std::max(std::min(count, MaxCount()), 1);
    priceText->SetText(std::to_string(count_ * Board().DiceEmoney()));
    // Both buttons that raise the count turn gray together at the maximum, and the one that lowers
    // it at 1.
    for (UIButton* const more : {addButton.get(), addMaxButton.get()})
        UITools::SetButtonGray(more, count_ >= MaxCount());
    UITools::SetButtonGray(minusButton.get(), count_ < 2);
}

void LobbyRichBossBuyDicePanel::OnBuy() {
    if (UserInfoManager::Instance().EMoney.Value() < Board().DiceEmoney() * count_)
        return Window::Hint("Shop.NotEnoughEMoney");
    // The board checked these limits before it opened this window, but the numbers may have
    // changed since, and count_ is 1 even if none can be bought.
    if (Board().CostBuyNum() >= Board().DayBuyDiceLimit()) return Window::Hint("RichBossDiceBuyNumNotLeft");
    if (!Board().MayGetDice()) return Window::Hint("RichBossDiceNumEnouNotAllowBuy");
    AskLobbyInTurn<&GameMsg::BuyRichManDiceRequest::Num>(count_);
}

void LobbyRichBossBuyDicePanel::OnBought() {
    Window::Hint("RichBossDiceBuySuccess");
    CloseUI();
}

// ---- Tasks

void LobbyRichBossTaskPanel::OnShow() {
    Listen<&LobbyRichBossTaskPanel::Refresh>(Event::LOBBY_RICHBOSS_TASK_UPSERT);
    Listen<&LobbyRichBossTaskPanel::Refresh>(Event::LOBBY_RICHBOSS_TASKRESET);
    Listen<&LobbyRichBossTaskPanel::OnReward>(Event::LOBBY_TASKREWARD_SUCCESS);
    Refresh();
}

// The tasks given here only decide how many rows there are. Each row picks its own from
// ClientTaskItem, which has a different order.
void LobbyRichBossTaskPanel::Refresh() { taskContentList->Show(RichBossTaskData::Instance().Tasks()); }

void LobbyRichBossTaskPanel::OnReward(int diceCount) {
    const RichBossEvent* const start = Board().GetDefaultEvent();
    if (!start) return;
    // The answer contains only a number. What is shown as the item is the die, which the tables
    // keep at the start.
    if (const auto item = ItemHelper::CreateItemData(ShopItemType::Prop, start->prop, diceCount))
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"), .itemData = {*item}});
}

void LobbyRichBossTaskPanel::TaskITemBusiness::OnRefresh() {
    const auto tasks = Board().ClientTaskItem();
    // The vector ends with this call, but task_ is one of the pointers in it, not a pointer into
    // it.
    task_ = Entry(tasks).get();
    if (!task_) return;
    const auto state = Board().GetTaskState(task_->id);
    // A task done once of three times reads as its name and (1/3).
    text1->SetText(Format("{0} ({1}/{2})", task_->Name(), state.Num, task_->condition));
    text2->SetText(task_->Description());
    iconImage->SetSpriteAsync(task_->iconPath);
    const RichBossEvent* const start = Board().GetDefaultEvent();
    if (const PropItemData* const die = start ? PropItemDataMgr::Instance().Get(start->prop) : nullptr) {
        rewardIcon->SetSpriteAsync(die->iconPath);
        rewardNumText->SetText(Format("+{0}", task_->activeAward));
    }
    // A reward that was taken comes before a finished task, so the two buttons and the mark never
    // appear together. The & binds tighter than the &&.
    const bool isClaimed = state.Flag & TaskFlag::beGot,
               isClaimable = !isClaimed && state.Flag & TaskFlag::beFinish;
    overImage->SetActive(isClaimed);
    getButton->SetActive(isClaimable);
    // A task without a jump gets no button while it is unfinished, since there is nowhere to go.
    startButton->SetActive(!isClaimed && !isClaimable && task_->function);
    UITools::SetButtonGray(getButton.get(), !Board().MayGetDice());
    getButton->SetInteractable(true);   // a tap explains why it isn't possible
}

void LobbyRichBossTaskPanel::TaskITemBusiness::OnStart() {
    if (task_ && task_->function) UIHelper::UISkip(task_->function);
}

void LobbyRichBossTaskPanel::TaskITemBusiness::OnGet() {
    if (!task_) return;
    // Refused here without asking the lobby; the button is gray in this case but can still be
    // pressed.
    if (!Board().MayGetDice()) return Window::Hint("RichBossDiceNumEnouNotAllowGot");
    AskLobbyInTurn<&GameMsg::RewardRichManTaskRequest::TaskId>(task_->id);
}

void LobbyRichBossRulePanel::OnShow() {
    const RuleData* const rule = RuleDataManager::Instance().GetRuleData(ERuleType::RichBoss);
    // Without a rule the texts of the layout stay.
    if (!rule) return;
    ruleTitleText->SetText(rule->Title());
    ruleContentText->SetText(rule->Content());
}
}   // namespace GameUI
