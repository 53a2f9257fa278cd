/*
 * Runs one lottery of the gold store on the screen: its ring of prizes, the moving light, the draw
 * buttons and the strip of won prizes. One class serves both lotteries, and a Kind holds what
 * differs between them. Draw asks the lobby and sets isDrawing_; OnDrawn clears the ring's
 * isCallBack and starts the light; OnRotateEnd sets isCallBack again and raises the event that
 * shows the prizes; OnPrizesShown then frees the buttons. The ring, its draw object and the
 * held-back balances live in GoldStoreManager.
 */
#include "lobby/lottery/gold_store_lottery.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/ui_tools.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/optional_reward.h"
#include "lobby/login/events.h"
#include "lobby/lottery/events.h"
#include "lobby/runes/rune_tables.h"
#include "lobby/shop/shop_items.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "platform/sdk/client_op_record_util.h"
#include "protocol/messages/named_goods.h"

using namespace GameUI;

// Two constants of this type describe the lotteries, so a new field needs a value in both. ring
// and balance point to members, not to objects, so the singletons are looked up at each use. The
// strings are the names of the interface parts that the constructor binds.
struct GoldStoreLottery::Kind {
    GoldStoreType type;
    GoldStoreRing GoldStoreManager::* ring;
    ShopRewardType counter;   // counts the draws left
    UserInfoManager::Number UserInfoManager::* balance;
    // A draw was answered, the luck has changed, the light has stopped at one of several prizes or at the
    // last one, the prizes are to be shown.
    EventWith<bool> drawn;
    EventWith<> skillPoint;
    EventWith<bool> reached;
    EventWith<> stopped, prizes;
    const char *page, *cells, *wheel, *frame, *button, *left, *skillNumber, *skillFill, *down, *strip, *won;
};

namespace Event = LobbyEvent;
const GoldStoreLottery::Kind GoldStoreLottery::Poison{
    .type = GoldStoreType::Poison,
    .ring = &GoldStoreManager::Poison,
    .counter = ShopRewardType::Gold,
    .balance = &UserInfoManager::EMoney,
    .drawn = Event::SHOP_GOLD_STORE_LOTTERY,
    .skillPoint = Event::SHOP_GOLD_STORE_REFRESH_SKILLPOINT,
    .reached = Event::SHOP_GOLD_STORE_SHOW_DOWNPANEL_REWARD,
    .stopped = Event::SHOP_GOLD_STORE_ROTARY_CALLBACK,
    .prizes = Event::SHOP_GOLD_STORE_LOTTERY_DATA,
    .page = "PoisonPanel",
    .cells = "PoisonGoodsList",
    .wheel = "GoodsView",
    .frame = "GoldStoreSelected",
    .button = "PoisonBtn",
    .left = "RewardNumberText",
    .skillNumber = "SkillNumberText",
    .skillFill = "SkillFill",
    .down = "DownPanel",
    .strip = "DownPanel_Reward",
    .won = "RewardList",
};
const GoldStoreLottery::Kind GoldStoreLottery::Trainee{
    .type = GoldStoreType::Trainee,
    .ring = &GoldStoreManager::Trainee,
    .counter = ShopRewardType::GoldTrainee,
    .balance = &UserInfoManager::PebbleNum,
    .drawn = Event::SHOP_GOLD_STORE_TRAINEE,
    .skillPoint = Event::SHOP_GOLD_STORE_REFRESH_SKILLPOINTCOPY,
    .reached = Event::SHOP_GOLD_STORE_SHOW_TRAINEE_DOWNPANEL_REWARD,
    .stopped = Event::SHOP_GOLD_STORE_TRAINEE_CALLBACK,
    .prizes = Event::SHOP_GOLD_STORE_TRAINEE_DATA,
    .page = "TraineePanel",
    .cells = "TraineeList",
    .wheel = "TraineeView",
    .frame = "TraineeSelected",
    .button = "TraineeBtn",
    .left = "TraineeRewardNumberText",
    .skillNumber = "TraineeSkillNumberText",
    .skillFill = "TraineeSkillFill",
    .down = "TraineeDownPanel",
    .strip = "TraineeDownReward",
    .won = "TraineeRewardList",
};

// Indices of the list's cells, clockwise around the ring: the list has four columns, and two of its cells lie
// inside the ring.
static const std::vector<int> ringCells = {0, 1, 2, 3, 7, 11, 10, 9, 8, 4};
// Takes a place, which starts at 1, while ringCells holds indices from 0. Places 6 and 7 are
// indices 5 and 6, the middle two of the second row, which ringCells leaves out.
static constexpr bool IsInsideRing(int pos) { return pos == 6 || pos == 7; }

// One index picks the button, its number of draws and its price: button 1 draws five times for
// prices[1].
constexpr GoldStoreNumberType draws[] = {GoldStoreNumberType::One, GoldStoreNumberType::Five,
                                         GoldStoreNumberType::Ten};

// The names of buttons and price labels are put together from the kind: pButtonPoisonBtn5 and
// NumberTextPoisonBtn5 belong to the five draws of Poison. The number in OnDraw is an index into
// draws, not the number of draws.
GoldStoreLottery::GoldStoreLottery(const UIPanelBusinessBase& screen, const Kind& kind)
    : LobbyMainPart(screen),
      kind_(kind),
      page(this, kind.page),
      cellList(this, kind.cells, rows<CellRow>),
      wheel(this, kind.wheel),
      frame_(this, kind.frame),
      buttons_{{this, Format("pButton{0}1", kind.button), click<&This::OnDraw<0>>},
               {this, Format("pButton{0}5", kind.button), click<&This::OnDraw<1>>},
               {this, Format("pButton{0}10", kind.button), click<&This::OnDraw<2>>}},
      prices_{{this, Format("NumberText{0}1", kind.button)},
              {this, Format("NumberText{0}5", kind.button)},
              {this, Format("NumberText{0}10", kind.button)}},
      left_(this, kind.left),
      skillNumber_(this, kind.skillNumber),
      skillFill_(this, kind.skillFill),
      down(this, kind.down),
      strip(this, kind.strip),
      wonList_(this, kind.won, rows<WonRow>) {}

GoldStoreRing& GoldStoreLottery::Ring() const { return GoldStoreManager::Instance().*kind_.ring; }
int GoldStoreLottery::Balance() const { return (UserInfoManager::Instance().*kind_.balance).Value(); }

// ---- Display

void GoldStoreLottery::OnStart() {
    Ring().draw->to = ringCells;
    wheel->draw = Ring().draw;
    if (auto* const grid = dynamic_cast<UIGridLayout*>(cellList->layout()))
        grid->SetCellSize({grid->cellSize().x, frame_->UiRect().Size().y});
    ShowSkillPoint();
}

void GoldStoreLottery::OnShow() {
    Listen<&This::OnDrawn>(whileShown, kind_.drawn);
    Listen<&This::OnRotateEnd>(whileShown, kind_.stopped);
    Listen<&This::OnStrip>(whileShown, kind_.reached);
    Listen<&This::OnPrizesShown>(whileShown, Event::SHOP_GOLD_LIST_REFRESH);
    // A timeout or a finished message queue ends the wait as well, or the buttons would stay
    // locked when a draw gets no answer.
    Listen<&This::OnPrizesShown>(whileShown, Event::LOBBY_MESSAGE_RECV_TIMEOUT);
    Listen<&This::OnPrizesShown>(whileShown, Event::Lobby_AllMsg_Done);
    Listen<&This::ShowDrawsLeft>(whileShown, Event::SHOP_REFRESH_REWARD_NUMBER);
    Listen<&This::OnSkillPoint>(whileShown, kind_.skillPoint);
    ShowDrawsLeft();
    ShowSkillPoint();
    SwitchStrip(false);
    wheel->StopRotate();
    isDrawing_ = false;
}

void GoldStoreLottery::ShowPage(bool isShown) {
    // The page comes first, as ShowCells gives up while the list isn't visible.
    page->SetActive(isShown);
    ShowCells();
}

void GoldStoreLottery::ShowCells() {
    if (!cellList->Visiable()) return;   // its rows are only made once it is shown
    const GoldStoreRing& ring = Ring();
    if (!ring.cells.empty()) {
        cellList->Show(ring.cells);
        // The path goes up to index 11, so it needs at least 12 cells. With fewer, the wheel isn't
        // refreshed, as some of its stops would have no cell.
        if (int(ring.cells.size()) > std::ranges::max(ringCells)) wheel->Refresh(ringCells);
        const int last = int(ring.draw->won.size()) - 1;
        wheel->RefreshSelect(wheel->GetGoldIndex(last));
    }
    for (std::size_t i = 0; i < std::size(prices_); ++i)
        prices_[i]->SetText(i < ring.prices.size() ? std::to_string(ring.prices[i]) : "");
    Refresh();
}

void GoldStoreLottery::ShowDrawsLeft() {
    if (const auto left = DrawsLeft()) left_->SetText(LocalText("ShopRewardNumberHint", *left));
    Refresh();
}

// Points from a draw are only shown once the light has stopped.
void GoldStoreLottery::OnSkillPoint() {
    if (!isDrawing_) ShowSkillPoint();
}

void GoldStoreLottery::ShowSkillPoint() {
    skillNumber_->SetText(Format("<color=#00AAFFFF>{0}</color>", Ring().skillPoint));
    skillFill_->SetFillAmount(float(Ring().skillPoint) * 0.01f);
}

// ---- A draw

std::optional<int> GoldStoreLottery::DrawsLeft() const {
    const auto& left = ShopItemManager::Instance().DicShopRewardNumber;
    // No entry means that the count isn't known, which differs from 0: Refresh and MayDraw then
    // apply no limit.
    const auto found = left.find(kind_.counter);
    return found == left.end() ? std::nullopt : std::optional(found->second);
}

void GoldStoreLottery::Refresh() {
    const std::vector<int>& prices = Ring().prices;
    for (std::size_t i = 0; i < std::size(buttons_); ++i) {
        const bool ready = i < prices.size() && !isDrawing_,
                   isAffordable =
                       ready && DrawsLeft().value_or(INT_MAX) >= int(draws[i]) && Balance() >= prices[i];
        // With 4 draws left and enough money, the button for one draw stays lit, while those for
        // five and ten turn gray with ready still true.
        UITools::SetRootGray(*buttons_[i], !isAffordable, ready);   // if gray, it says why
    }
}

// Tells whether the draw can be requested, and otherwise shows the first reason that applies. The
// limit comes before the balance, so that nobody is sent to recharge for a draw that the limit
// forbids. With 3 left, five draws bring up the hint with that 3, while 0 left has a hint of its
// own. The button's price must exist, which Draw checks beforehand.
bool GoldStoreLottery::MayDraw(int button) const {
    constexpr float seconds = 2;
    const std::optional<int> left = DrawsLeft();
    if (left && *left < 1)
        Window::Hint("ShopGoldRewardOkNumberHint", seconds);
    else if (left && *left < int(draws[button]))
        Window::Hint(LocalText("ShopRewardNumberHint", *left), seconds);
    else if (Balance() >= Ring().prices[button])
        return true;
    else if (kind_.type == GoldStoreType::Poison)
        Raise(Event::SHOW_RechargePanel_WindowConfirm);
    else
        Window::Hint("8073", seconds);
    return false;
}

void GoldStoreLottery::Draw(int button) {
    if (std::size_t(button) >= Ring().prices.size()) return;
    if (MayDraw(button)) {
        // Takes the result of the request, so that the buttons aren't locked by one that wasn't
        // made.
        isDrawing_ =
            AskLobby<&GameMsg::StoreRefiningGoldRequest::Num, &GameMsg::StoreRefiningGoldRequest::Type>(
                int(draws[button]), int(kind_.type));
        GoldStoreManager::Instance().Golding =
            isDrawing_;   // holds back the balance until the prizes are shown
        Refresh();
    }
    constexpr unsigned store = 14, first = 12;
    if (kind_.type == GoldStoreType::Poison)
        ClientOpRecordUtil::Instance().RecordBrowseOperation(
            unsigned(UserInfoManager::Instance().Level.Value()), store, first + unsigned(button));
}

void GoldStoreLottery::OnDrawn(bool hasWon) {
    if (!hasWon) return OnPrizesShown();
    GoldStoreRing& ring = Ring();
    WwiseHelper::PostUISoundEvent("ui_gold_store_start");
    // The stops have to be in place before the light starts, and isCallBack has to be false by
    // then, or OnRotateEnd would take the prizes for shown.
    ring.AddRewardPos();
    ring.isCallBack = false;
    items_ = ring.WonItems();
    if (ring.wonPrizes.size() > 1) SwitchStrip(true);
    constexpr int turnCount = 3;
    wheel->SetAnimationCurveType(true);
    wheel->StartRotate(turnCount, wheel->GetGoldIndex(0));
    if (!page->Active()) SkipToPrizes();   // the player is on another page by now
}

void GoldStoreLottery::OnRotateEnd() {
    // Only the first call after OnDrawn goes on. If the light was skipped and the wheel reports
    // its end later, the event for the prizes isn't raised again.
    if (std::exchange(Ring().isCallBack, true)) return;
    wheel->ClearCDTimer();
    ShowSkillPoint();
    Raise(kind_.prizes);
}

void GoldStoreLottery::SkipToPrizes() {
    if (Ring().isCallBack) return;
    OnRotateEnd();
    wheel->JumpToIndex(wheel->GetGoldIndex(int(Ring().draw->won.size()) - 1));
    WwiseHelper::PostUISoundEvent("ui_gold_store_end");
}

// Also called without prizes, after a refusal or a timeout.
void GoldStoreLottery::OnPrizesShown() {
    // A timeout or a finished queue may be reported while the light is still running; the balance
    // then has to wait, or it would give the result away.
    if (!Ring().isCallBack) return;
    GoldStoreManager::Instance().Golding = false;
    // After a shown draw, ShowPrizes has already applied the balances, and this catches those held
    // back since. After a refusal or a timeout, this is the call that applies them. isDrawing_
    // limits it to a lottery that is waiting for a draw.
    if (std::exchange(isDrawing_, false)) GoldStoreManager::Instance().SetGoldRewardData();
    // The cells check what the player owns when they refresh, so a hero or skin just won gets its
    // mark here.
    cellList->RefreshAll();
    Refresh();
}

// ---- The strip

void GoldStoreLottery::OnStrip(bool show) {
    if (show) {
        // Only the row of this prize is refreshed: it finds its own index in appearingPrize_ and
        // shows its content, while the rows before it keep theirs.
        appearingPrize_ = Ring().draw->index;
        wonList_->RefreshAtIndex(appearingPrize_);
        return;
    }
    Core().Coroutine().Stop(closingRoutine_);
    closingRoutine_ = Core().Coroutine().Start([](Ref<This> lottery) -> Routine {
        co_await Seconds{1};
        lottery->SwitchStrip(false);
    }(this));
}

void GoldStoreLottery::SwitchStrip(bool open) {
    constexpr int appearActionId = 1115;
    // No row has this index, so a list filled below starts with its contents hidden, and OnStrip
    // reveals them one at a time.
    appearingPrize_ = -1;
    if (open == strip->Active() && open != down->Active()) return;
    down->SetActive(!open);
    strip->SetActive(open);
    const UIComponent& part = open ? *strip : *down;
    if (auto* const action = part.Owner().Get<UAComponent>()) action->Play(appearActionId, 1);
    if (!open) return;
    wonList_->Show(items_);
}

void GoldStoreLottery::WonRow::OnRefresh() {
    GetItemBusiness::OnRefresh();
    const bool isAppearing = Index() == lottery.appearingPrize_;
    content->SetActive(isAppearing);
    auto* const action = content->Owner().Get<UAComponent>();
    if (isAppearing && action) action->Play();
}

// ---- The ring

void GoldStoreLottery::CellRow::OnRefresh() {
    const auto cell = Entry(lottery.Ring().cells);
    if (!cell) return GameLogging::Error("There is no prize at index {0} on the wheel", Index());
    // The two places inside the ring take up cells so that the grid keeps its shape, but they are
    // shown empty and their prize isn't looked up.
    const bool isInside = IsInsideRing(cell->pos);
    for (UIComponent* const part : std::initializer_list<UIComponent*>{itemImage.get(), bgBox.get(),
                                                                       bgImage.get(), tipsComponent.get()})
        part->SetActive(!isInside);
    // The row may have shown another prize before. What only some prizes use is cleared first, as
    // the code below just switches it on.
    for (const auto* const part : {&bgBoxAwards, &bgAwardsImage, &haveImage}) (*part)->SetActive(false);
    itemEffect->Stop();
    numberText->SetText("");
    nameText->SetText("");
    if (isInside) return;

    const GoodsTypeData goods = GoodsTypeHelp::GetGoodsTypeData(cell->type, cell->data);
    if (goods.id == 0)
        return GameLogging::Error("Unknown prize {1} of type {0}", int(cell->type), cell->data);
    nameText->SetText(cell->num > 1 ? Format("{0}*{1}", goods.name, cell->num) : goods.name);
    itemImage->SetSpriteAsync(goods.iconPath, true, {});
    const float scale = GoodsTypeHelp::SetItemSize(goods.typeId, cell->type);
    itemImage->UiRect().SetScale({scale, scale, scale});

    constexpr int glowEffectId = 1116, greatPrizeEffectId = 1159;
    const bool isHero = cell->type == ShopItemType::Hero, isSkin = cell->type == ShopItemType::Skin;
    tipsComponent->SetText(goods.name, isHero   ? LocalText("GoldShopTipDes_Hero")
                                       : isSkin ? LocalText("GoldShopTipDes_Skin")
                                                : goods.des);
    if (goods.id == GoodsId::JackpotItem) ShowEffect(glowEffectId, {110, 110});
    if (cell->type == ShopItemType::Rune)
        numberText->SetText(std::to_string(RuneItemDataMgr::Instance().GetRuneItemData(cell->data)->level));
    if (!isHero && !isSkin) return;
    ShowEffect(greatPrizeEffectId, {130, 130});
    SummonerUserHeroManager& owned = SummonerUserHeroManager::Instance();
    // A skin is looked up through its hero: the search by the skin's id gives the hero, who is
    // then asked about that skin. If no hero is found, the prize counts as not owned.
    const SummonerUserHero* const hero =
        isHero ? owned.GetSummonerUserHeroByID(cell->data) : owned.GetSummonerUserHeroBySkinID(cell->data);
    haveImage->SetActive(hero && (isHero ? hero->IsOwnedForever() : hero->IsOwnThisSkinForever(cell->data)));
    // Heroes and skins swap the plain background for a special one; the resets at the top undo
    // this if the row later gets another prize.
    bgAwardsImage->SetActive(true);
    bgBoxAwards->SetActive(true);
    bgImage->SetActive(false);
    bgBox->SetActive(false);
}

void GoldStoreLottery::CellRow::ShowEffect(int effect, const Vector2& size) {
    itemEffect->Play(effect);
    itemEffect->UiRect().SetSize(size);
}
