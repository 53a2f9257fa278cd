/*
 * Shows the player's VIP progress, the entry to the first recharge and the list of diamond packs.
 * The outer panel reads its opening values, stores the hero-choice flag for other panels, fills
 * its labels from data already held, asks the lobby for the paid total, and then selects a tab.
 * Later events run the same Show methods again, so each of them has to work from the current state
 * alone. The pay panel fills its list from the recharge table and redraws it when rebates change.
 */
#include "lobby/recharge/lobby_recharge_panel.h"
#include "core/app/user_info_manager.h"
#include "core/panels/ui_universe.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "lobby/activities/events.h"
#include "lobby/activities/paid_activities.h"
#include "lobby/common/top_bar.h"
#include "lobby/login/screens/lobby_login_help_panel.h"
#include "lobby/recharge/events.h"
#include "lobby/recharge/recharge_tables.h"
#include "lobby/recharge/vip_tables.h"
#include "lobby/shop/recharge_ui_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/payments.h"
#include "protocol/messages/task_states.h"

using namespace GameUI;

// Both OnInit and ShowFirstRecharge consult this, so the first recharge stays hidden while the
// server's setting is on.
static bool IsInReview() { return SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion; }

void LobbyRechargePanel::OnInit(UIPanel& panel) {
    using Style = UINavigationStyle;
    // Clears one bit of the normal style, so the bar keeps its other parts and loses only the
    // EMoney button.
    if (const Ref<UINavigation> bar = UINavigation::AddTo(panel, "Title.Recharge"))
        bar->SetStyle(Style::NormalStyle & ~Style::EMoneyBtn);
    firstRechargeButton->SetActive(!IsInReview() && DefineConfigMgr::SupportFirstRecharge);
}

void LobbyRechargePanel::OnShow() {
    const bool isSelectingHero = GetIntentValue(isChoosingHero);
    // Written on each show, also with false, so that a value from an earlier visit doesn't reach
    // LobbyFirstRechargePanel.
    RechargeUIDataMgr::Instance().isShowSelectHeroPanel = isSelectingHero;
    for (const auto* const radio : {&vipPrivilege, &vipGrow})
        (*radio)->SetActive(!isSelectingHero && DefineConfigMgr::SupportVIP);
    Listen<&LobbyRechargePanel::ShowVipReward>(LobbyEvent::LOBBY_VIP_SHOW_VIPVIPREWARD_REDIMAGE);
    Listen<&LobbyRechargePanel::ShowLevel>(LobbyEvent::LOBBY_PAY_PAIDFEE_CALLBACK_REFRESH);
    Listen<&LobbyRechargePanel::ShowFirstRecharge>(LobbyEvent::SHOW_FIRST_RECHARGE_BTN);
    Listen<&LobbyRechargePanel::OnTitle>(LobbyEvent::SHOW_FIRST_VipTitle);
    ShowLevel();
    ShowFirstRecharge();
    UserInfoManager::Instance().vipLevRewardFlag.AddListener(
        whileShown.bind<&LobbyRechargePanel::ShowVipReward>(this));
    AskLobbyInTurn(GameMsg::PayQueryPaidFeeRequest());
    const auto tab = GetIntentValue(rechargeTab);
    // Without any data, the player has only returned to this screen, and the tab stays.
    if (!Proxy()->Context()->GetIntent().Empty() || !UITab->SelectedRadio())
        UITab->SelectRadio(tab.empty() ? "Pay" : tab);
}

void LobbyRechargePanel::ShowLevel() {
    const RechargeUIDataMgr& recharge = RechargeUIDataMgr::Instance();
    const int missingMoney = recharge.GetNextVipNeedMoney();
    // A needed amount of -1 means there is no further level. The parts about the next level then
    // give way to those for the highest one.
    const bool isMaxLevel = missingMoney == -1;
    for (UIComponent* const part : {uptoText.get(), nameText.get(), image.get(),
                                    (UIComponent*)moneyText.get(), (UIComponent*)nextVipImage.get()})
        part->SetActive(!isMaxLevel);
    vipMaxStaticText->SetActive(isMaxLevel);
    maxVipImage->SetActive(isMaxLevel);
    if (!isMaxLevel) {
        moneyText->SetText(std::to_string(missingMoney));
        nextVipImage->SetSprite(
            Format("Assets/EditorResources/StaticImage/Vip/vipTitle{0}.png", RechargeUIDataMgr::GetNextVip()),
            true);
    }

    // The current level is derived from the next one: if the next is 5, the player is at 4.
    const int level = RechargeUIDataMgr::GetNextVip() - 1;
    levelText->SetText(std::to_string(level));
    const VipItemDataMgr& levels = VipItemDataMgr::Instance();
    const VipItemData* const next = levels.GetVipItemData(level + 1);
    // At the highest level there is no row for the next one, so the bar measures against the
    // player's own level.
    const VipItemData* const target = next ? next : levels.GetVipItemData(level);
    if (!target) return GameLogging::Error("VIP level {0} is missing from the VIP table", level);
    currentToMaxText->SetText(Format("{0}/{1}", recharge.curVIPExp, target->vipExp));
    constexpr float minFill = 0.06f;
    // The small addend prevents a division by zero when a level needs 0. With 50 of 100 the bar is
    // about 0.56 full, with 0 it still shows 0.06, and 97 of 100 would give 1.03, which is cut to
    // 1.
    slidingArea->SetSize(
        std::clamp(float(recharge.curVIPExp) / (float(target->vipExp) + 0.001f) + minFill, 0.f, 1.f));
    // RechargeBusiness answers by showing diamonds that were paid for but not yet announced, so a
    // payment made while this panel was closed appears when it opens.
    Raise(LobbyEvent::LOBBY_PAY_CHECK_DELAY_SHOW);
}

void LobbyRechargePanel::ShowFirstRecharge() {
    if (!DefineConfigMgr::SupportFirstRecharge) return firstRechargeButton->SetActive(false);
    // Leaves the button as OnInit set it, which is hidden in this case.
    if (IsInReview()) return;
    const int state = UserInfoManager::Instance().payRewardState.Value();
    // A state outside 0 to 4 is not understood here, and the button keeps its last appearance.
    if (state < 0 || state > 4) return;
    firstRechargeButton->SetActive(state < FirstRechargeState::Claimed);
    // Above 0 and not yet claimed means that a bought pack is waiting, which is what the red mark
    // points to.
    if (state < FirstRechargeState::Claimed) firstRechargeRedImage->SetActive(state > 0);
}

void LobbyRechargePanel::ShowVipReward() {
    // OnShow switches both VIP tabs together, so the state of one tells whether the mark of the
    // other makes sense.
    vipGrowRedImage->SetActive(vipPrivilege->Active() && RechargeItemDataMgr::HasVIPReward());
    Raise(LobbyEvent::UI_EVENT_RECHARGE_VIPREWARD_GROWINDEXREDIMAGE,
          RechargeItemDataMgr::GetLevelHasVIPReward());
}

void LobbyRechargePanel::OnFirstRecharge() { Core()->UI().Show("LobbyFirstRechargePanel"); }

// ---- The diamonds

void LobbyRechargePayPanel::OnShow() {
    Listen<&LobbyRechargePayPanel::OnRebates>(LobbyEvent::PAY_REBATE_REFRESH);
    Raise(LobbyEvent::SHOW_FIRST_VipTitle, true);
    helpButton->SetActive(DefineConfigMgr::SupporRechargeHelpPermission);
    // The list receives the ids in table order. Rows rely on that order when they look up their
    // item and when they report a purchase.
    newGoodsList->Show(RechargeItemDataMgr::Instance().GetRechargeItemIdData());
}

void LobbyRechargePayPanel::OnHelp() {
    Core()->UI().Show("LobbyLoginHelpPanel", {helpType = ELoginHelpType::Recharge});
}

void LobbyRechargePayPanel::RechargePayUIListItemBusiness::OnRefresh() {
    RechargeItemDataMgr& table = RechargeItemDataMgr::Instance();
    const RechargeItemData* const item = table.GetRechargeItemData(*Entry(table.GetRechargeItemIdData()));
    if (!item) return;
    // A rebate amount in the table is not enough: the activity must also offer it for this price.
    // Otherwise both rebate parts are hidden, because a row may have shown another pack before.
    const bool hasRebate = item->rebateMoney > 0 && PayRebateActivity::IsOffered(item->rechargeRMB);
    nameText->SetText(item->Name());
    priceText->SetText(Format("{0}{1}", item->currencyType, item->rechargeRMB));
    itemImage->SetSprite(item->path, true);
    recommend->SetActive(item->isRecommend);
    rebateBg->SetActive(hasRebate);
    rebateText->SetActive(hasRebate);
    if (hasRebate) rebateText->SetText(LocalText("Recharge.RebateMoney", item->rebateMoney));
}
