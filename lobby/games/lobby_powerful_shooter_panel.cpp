/*
 * Shows the shooter's model and plays its draws. A press on a draw button sends an action to the
 * helper; the model then reports through Shooting that a draw runs and through shootNum which
 * prize is next. The reel turns to that prize's place, moving the selection in the ring as it
 * goes, and OnLanded answers with FINISH. Hiding the screen during a draw sends FINISH too.
 */
#include "lobby/games/lobby_powerful_shooter_panel.h"
#include "core/settings/time_helper.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/items/optional_reward.h"
#include "lobby/shop/price_views.h"

namespace GameUI {
static PowerfulShooterModel& LobbyShooterModel() { return *LobbyPowerfulShooterDataMgr::Instance().model; }

const std::vector<GetItemData>& LobbyPowerfulShooterPanel::Rewards() const {
    return LobbyShooterModel().RewardList;
}

void LobbyPowerfulShooterPanel::OnInit(UIPanel&) {
    for (const DrawButton& draw : drawButtons) draw.button->onClick.Add(bind<&This::OnDraw>(this));
    reel_ = curve->Owner().Get<RotateSelected>();
    // Without a reel the pointer stays null, which is why OnHide and OnShootNum check it.
    if (!reel_) return GameLogging::Error("Can't turn the shooter's wheel: it has no RotateSelected");
    // OnShootNum overwrites the reel's speed, so the value from the layout is kept here for the
    // first prize of each draw.
    speed_ = reel_->speed;
    reel_->IndexEvent = bind<&This::OnPlace>(this);
    reel_->CompleteEvent = bind<&This::OnLanded>(this);
}

void LobbyPowerfulShooterPanel::OnShow() {
    PowerfulShooterModel& model = LobbyShooterModel();
    model.Refresh.AddListener(whileShown.bind<&This::Refresh>(this));
    model.Shooting.AddListener(whileShown.bind<&This::OnShooting>(this));
    model.shootNum.AddListener(whileShown.bind<&This::OnShootNum>(this));
}

void LobbyPowerfulShooterPanel::OnHide() {
    if (reel_) reel_->StopRotate(reel_->selectedIndex);
    // A draw can't go on without its screen, so it is finished here. Without this, Shooting would
    // stay true and the buttons would stay locked when the player returns.
    if (LobbyShooterModel().Shooting.Value()) PowerFulShooterHelper::Notification(Action::FINISH);
    WwiseHelper::PostUISoundEvent("ui_shoot_del");
}

void LobbyPowerfulShooterPanel::Refresh() {
    const PowerfulShooterModel& model = LobbyShooterModel();
    if (!model.StartTime) return;   // no data from the lobby yet
    const DateTime from = TimeHelper::CreateClientDataTime(model.StartTime),
                   to = TimeHelper::CreateClientDataTime(model.EndTime);
    descTimeText->SetText(LocalText("Discount_Shop_Time", from.Year(), from.Month(), from.Day(), to.Year(),
                                    to.Month(), to.Day()));
    skillNumberText->SetText(std::to_string(model.SkillNum));
    // The maximum is raised to at least 1 so that nothing is divided by 0. With 30 of 120 the bar
    // is filled to 0.25.
    skillFill->SetFillAmount(float(model.SkillNum) / float(std::max(model.MaxSkillNum, 1)));
    rewardNumberText->SetText(LocalText("ShopRewardNumberHint", model.remainderDrawNum()));
    prizeList->Show(model.TigerMachineList);
    rewardList->Show(model.RewardList);
    list->Show(model.RankList);
    // Always a single row, the player's own, wherever they stand in the ranking.
    playerList->SetCount(1);
    // Selects the newest prize, which is the last in the list.
    if (!model.RewardList.empty()) rewardList->SelectAtIndex(int(model.RewardList.size()) - 1);
    for (std::size_t i = 0; i < std::size(drawButtons); ++i) {
        const DrawButton& draw = drawButtons[i];
        // Buttons and offers are matched by position, so with two offers the third button is
        // hidden. The check also guards each access to BtnList below.
        const bool isOffered = i < model.BtnList.size();
        draw.button->SetActive(isOffered);
        draw.sign->SetActive(isOffered && model.BtnList[i].Discount > 0);
        if (!isOffered) continue;
        const PowerfulShooterBtnData& data = model.BtnList[i];
        draw.wordText->SetText(LocalText(Format("UI.Shooter.Draw{0}", data.Num)));
        draw.priceText->SetText(std::to_string(data.Emoney));
        draw.discountText->SetText(DiscountLabel("item.discount", data.Discount));
        UITools::SetButtonGray(draw.button.get(), model.Shooting.Value() || !model.CanDraw(data));
        // Set after the graying, so that this value stands: a gray button can still be pressed
        // unless a draw is running.
        draw.button->SetInteractable(!model.Shooting.Value());   // the lobby explains why it isn't possible
    }
}

void LobbyPowerfulShooterPanel::OnShooting(bool shooting) {
    // A single prize leaves the buttons in view. Only a draw of several replaces them with the
    // list of prizes, and the end of the draw brings them back.
    const bool showsRewards = shooting && LobbyShooterModel().rewardGrids.size() > 1;
    for (const auto& [view, shown] : {std::pair(&buttonView, !showsRewards), {&rewardView, showsRewards}}) {
        auto* const animation = (*view)->GetTool<UAComponent>();
        // The animation plays only when a hidden view appears, so this must be checked before
        // SetActive changes the state.
        if (animation && shown && !(*view)->Active()) animation->Play();
        (*view)->SetActive(shown);
    }
    // The buttons depend on Shooting as well, so they are drawn anew at the start and the end of a
    // draw.
    Refresh();
}

void LobbyPowerfulShooterPanel::OnShootNum(int index) {
    const auto& grids = LobbyShooterModel().rewardGrids;
    if (!reel_) return;
    reel_->totalCount = int(LobbyShooterModel().TigerMachineList.size());
    // An index behind the last prize means that there is none left to turn to, so the reel stays
    // where it is.
    if (index >= int(grids.size())) return reel_->StopRotate(reel_->selectedIndex);
    // Only the first prize gets three extra turns around the ring; the others are reached
    // directly.
    reel_->rotateCount = index == 0 ? 3 : 0;
    // Speed is a time in seconds, so a quarter is faster: ten prizes take 1 + 9 / 4 = 3.25 times
    // as long as one.
    reel_->speed = index == 0 ? speed_ : speed_ / 4;   // so that ten prizes don't take ten times as long
    reel_->selectedIndex = grids[index];
    reel_->PlayRotate();
}

void LobbyPowerfulShooterPanel::OnLanded() {
    const int place = prizeList->SelectedIndex();
    const auto& ring = LobbyShooterModel().TigerMachineList;
    // The selected place is the one that the reel reached last. It may be negative if nothing is
    // selected, hence the check of both ends.
    if (place >= 0 && place < int(ring.size()) && ring[place].BigReward) {
        ribbonEffect->Play();
        ribbonEffect->SetNativeSize();
    }
    PowerFulShooterHelper::Notification(Action::FINISH);
}

void LobbyPowerfulShooterPanel::OnDraw(UIButton& button) {
    const auto place = std::size_t(
        std::ranges::find(drawButtons, &button, [](const DrawButton& draw) { return draw.button.get(); }) -
        drawButtons);
    if (place >= LobbyShooterModel().BtnList.size()) return;   // no data from the lobby yet
    // The number of draws is itself the value of the action. It comes from the lobby, so it is
    // compared with the three draws below: another number could otherwise start an unrelated
    // action.
    const Action action{LobbyShooterModel().BtnList[place].Num};
    if (action == Action::BTN_NUM_ONE || action == Action::BTN_NUM_FIVE || action == Action::BTN_NUM_TEN)
        return PowerFulShooterHelper::Notification(action);
    GameLogging::Error("The shooter doesn't allow {0} draws at once", int(action));
}

void LobbyPowerfulShooterPanel::Prize::OnRefresh() {
    const auto place = Entry(LobbyShooterModel().TigerMachineList);
    if (!place) return;
    // The order is that of the sprites in the layout's set and must change together with it. A big
    // prize comes before goals if a place has both.
    enum BgType { regular, bigReward, hasGoalsNum };
    if (const auto* const sprites = bgImage->Owner().Get<UISpriteSet>())
        bgImage->SetUISpriteSetIndex(*sprites, place->BigReward       ? bigReward
                                               : place->GoalsNum >= 1 ? hasGoalsNum
                                                                      : regular);
    ownedImage->SetActive(place->IsHad);
    ribbonBg->SetActive(place->BigReward);
    if (place->Reward.empty()) return;
    const RewardItem& reward = place->Reward[0];
    const GoodsTypeData goods = GoodsTypeHelp::GetGoodsTypeData(reward.Type, reward.Data);
    // The number appears only from 2 on.
    nameText->SetText(reward.Num > 1 ? Format("{0} × {1}", goods.name, reward.Num) : goods.name);
    iconImage->SetSpriteAsync(goods.iconPath);
}

const PowerfulShooterRankData* LobbyPowerfulShooterPanel::PowerfulShooterRankItem::Data() const {
    return Entry(LobbyShooterModel().RankList).get();
}

const PowerfulShooterRankData* LobbyPowerfulShooterPanel::OwnRow::Data() const {
    return &LobbyShooterModel().PlayerRankData;
}

void LobbyPowerfulShooterPanel::PowerfulShooterRankItem::OnRefresh() {
    const PowerfulShooterRankData* const row = Data();
    if (!row) return;
    ShowPlayer(*row);
    goalNumText->SetText(std::to_string(row->GoalsNum));
}

void LobbyPowerfulShooterPanel::PowerfulShooterRankItem::OnClick() {
    if (const PowerfulShooterRankData* const row = Data())
        PowerFulShooterHelper::Notification(Action::INFO_Observer, row->uid);
}
}   // namespace GameUI
