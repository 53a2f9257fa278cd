/*
 * Shows nameplate cards, and runs the page where players see and change their own. CardLines fills
 * parts of a card that several pages share, and NamePlatePage creates and recycles the card.
 * LobbyNamePlatePanel subscribes to events in OnShow, redraws through ShowCard, and starts timers
 * for the upgrade effect that OnHide must stop. The card can be null, so methods test it before
 * use. A rename uses a card from the bag, or first offers one from the shop.
 */
#include "lobby/profile/nameplate/nameplate_page.h"
#include "base/game_time.h"
#include "base/string_helper.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/sound/wwise_controller.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/items/prop_manager.h"
#include "lobby/profile/events.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/society.h"
#include "lobby/share/events.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_business.h"
#include "lobby/shop/tabs/prop_goods.h"
#include "lobby/teams/team_model.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/named_goods.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/store.h"

using namespace GameUI;
namespace Event = SocialityEventDefine;

// ---- The card

bool CardLines::ShowOther(UINamePlate& card, const std::string& uid) {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().GetSociety(uid);
    if (!player) {
        GameLogging::Error("Can't show the nameplate of unknown player {0}", uid);
        return false;
    }
    card.SetInfo(NameplateInfo::GetInfo(*player));
    // Other players' cards have no activity points and no buttons for changes.
    card.ActiveRootActive(false);
    card.ChangeDataRootActive(false);
    return true;
}

void CardLines::ShowPunishment(UINamePlate& card, const std::optional<PunishData>& punishment) {
    // The time is the end of the punishment in seconds, while the clock counts in milliseconds. An
    // end of 5000 becomes 5000000, and the line shows while the clock is below that.
    const bool isPunished = punishment && punishment->leftFreezeTime * 1000 > Clocks::Lobby().Now();
    const StatusBehaviorData* const reason =
        isPunished ? StatusBehaviorDataMgr::Instance().Get(punishment->punishType) : nullptr;
    // Covers no punishment, one that has run out, and a type without a row in the table: in each
    // case the line is hidden.
    if (!reason) return card.PunishDataActive(false, "");
    const std::string end =
        LobbyTimerFormat::StampToDateTime(punishment->leftFreezeTime).ToString(LocalText("PunishTimeFormat"));
    card.PunishDataActive(true, StringHelper::Format(reason->Des(), end));
}

void CardLines::ShowTeam(UINamePlate& card, const SimpleTeamData& team) {
    // A team equal to a default one means that the player has none.
    card.SetBattleTeam(team == SimpleTeamData() ? LocalText("NoHaveTeamMsg")
                                                : Format("{0} ({1})", team.TeamLName, team.TeamSName));
}

void NamePlatePage::OnInit(UIPanel& panel) {
    nameplate_ = UINamePlate::Create();
    if (nameplate_) panel.AddChild(nameplate_.get(), "LeftBar");
}

// Empties the member before the card is recycled, so nothing here can still reach it.
void NamePlatePage::OnDeinit() { UIComponent::RecycleUIComponent(std::exchange(nameplate_, {})); }

// ---- The player's own

void LobbyNamePlatePanel::OnInit(UIPanel& panel) {
    // Must come first, because it creates the card whose buttons are connected below.
    NamePlatePage::OnInit(panel);
    // Connected even without a card; OnTab checks for that itself.
    tab->AddSelectedListener(bind<&This::OnTab>(this));
    if (!nameplate_) return;
    UINamePlate& card = *nameplate_;
    card.scoreButton->onClick.Add(bind<&This::OnScoreButton>(this));
    card.penButton->onClick.Add(bind<&This::OnPen>(this));
    card.guildButton->onClick.Add(bind<&This::OnBillboard>(this));
    card.inviteButton->onClick.Add(bind<&This::OnInvite>(this));
    card.weekActiveButton->onClick.Add(bind<&This::OnActivePoints>(this));
    card.monthActiveButton->onClick.Add(bind<&This::OnActivePoints>(this));
    card.changeNameButton->onClick.Add(bind<&This::OnChangeName>(this));
    card.changeSexButton->onClick.Add(bind<&This::OnChangeSex>(this));
    card.MiddleCallback = [this](int) { Core()->UI().Show("LobbyNamePlateMedalPanel"); };
}

void LobbyNamePlatePanel::OnShow() {
    Listen<&This::OnRefresh>(Event::RefreshNameplate);
    Listen<&This::ShowCustomRed>(LobbyEvent::REFRESH_CUSTOM_REDPOS);
    Listen<&This::UseCard>(LobbyEvent::LOBBY_USER_OPEN_CHANGE_NAME_PANEL);
    Listen<&This::OnStore>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    Listen<&This::OnWantedTab>(LobbyEvent::LOBBY_SET_NAMEPLATE_TAB_TYPE);
    Listen<&This::OnState>(LobbyEvent::LOBBY_QUERYROLESTATEDATAEVENT);
    tab->SelectRadio("BaseInfo");
    tab->ShowMenu(true);
    if (nameplate_) {
        nameplate_->SetLevelActive(true);
        CardLines::ShowTeam(*nameplate_, BattleTeamDataMgr::Instance().TeamNames());
        // Sets the buttons directly, without relying on SelectRadio to report a tab that may have
        // been selected already.
        if (UIRadio* const radio = tab->SelectedRadio()) OnTab(*radio);
    }
    OnRefresh();
    ShowCustomRed();
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    // Without a player there is no score to follow and no id to ask about, so the rest is skipped.
    if (!player) return;
    player->Nameplate.Score.AddListener(whileShown.bind<&This::OnScore>(this));
    constexpr int cardStep = 2, guideEffectId = 1200;
    // At this step of the guide the card plays an effect without a real rise: the icon for score 0
    // shows for one second, then the true one.
    if (NoviceGuideManager::IsOpenGuide() && UserInfoManager::Instance().GuideStep == cardStep)
        PlayUpgrade(guideEffectId, 0, 1000);
    // The answer comes back as the event that OnState handles.
    TellLobby<&GameMsg::ObserverUserSimpleInfoAndStatusByUidRequest::Uid>(player->Uid);
}

void LobbyNamePlatePanel::OnHide() {
    StopTimers();
    // Otherwise the next visit would show the old tier's icon, as the timer that clears this has
    // been stopped.
    scoreBeforeUpgrade_.reset();
}

void LobbyNamePlatePanel::StopTimers() {
    // Each field is emptied as its timer is removed, so a second call does nothing.
    for (Ref<ITimer>* const timer : {&upgradeTimer_, &enteringTimer_})
        if (*timer) Core()->Timer().RemoveTimer(std::exchange(*timer, {}));
}

// The card's buttons depend on the tab.
void LobbyNamePlatePanel::OnTab(UIRadio& radio) {
    // The pen and the data changes belong to the Custom tab, the invitation and activity points to
    // BaseInfo. On other tabs just the guild button remains.
    if (!nameplate_ || radio.Key.empty()) return;
    UINamePlate& card = *nameplate_;
    const bool isCustom = radio.Key == "Custom", base = radio.Key == "BaseInfo";
    card.penButton->SetActive(isCustom);
    card.guildButton->SetActive(true);
    card.ChangeDataRootActive(isCustom);
    card.inviteButton->SetActive(base);
    if (base)
        ShowActivePoints();
    else
        card.ActiveRootActive(false);
}

void LobbyNamePlatePanel::OnActivePoints() {
    Core()->UI().Show("LobbyCommonRuleDesPanel", {ruleIndex = ERuleType::ActionPoint});
}

// Relies on the caller to have checked nameplate_, as OnTab does.
void LobbyNamePlatePanel::ShowActivePoints() {
    const UserInfoManager& user = UserInfoManager::Instance();
    const int week = user.WeekActPoint.Value();
    // The week's value decides for both lines, because they share one root.
    nameplate_->ActiveRootActive(week >= 0);   // -1: unknown
    nameplate_->SetWeekPoint(week);
    nameplate_->SetMonthPoint(user.MonthActPoint.Value());
}

void LobbyNamePlatePanel::ShowCard() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (!player) return GameLogging::Error("The player has no nameplate yet");
    if (!nameplate_) return;
    NameplateInfo info = NameplateInfo::GetInfo(*player);
    // Changes the icon in the local info, not the player's data, so the old tier lasts just as
    // long as the effect.
    if (scoreBeforeUpgrade_)
        info.ScoreIconPath = NpScoreIconDataMgr::Instance().GetIconPathByScore(*scoreBeforeUpgrade_);
    nameplate_->SetInfo(info);
}

void LobbyNamePlatePanel::OnRefresh() {
    ShowCard();
    npScoreRed->SetActive(RedPointMgr::Instance().GetRedTypeState(RedPointType::NameplateSociety));
}

void LobbyNamePlatePanel::ShowCustomRed() {
    redImage->SetActive(RedPointMgr::Instance().GetRedTypeState(RedPointType::NameplateCustom));
}

void LobbyNamePlatePanel::OnState(const EventArg& user) {
    // An event without this kind of user gives null. It counts as no punishment, so the line is
    // hidden.
    const auto* const player = user.As<GameMsg::ObserverUserSimpleInfoAndStatusByUidResponse::MsgUser>();
    // Ignores responses about other players, which a letter has requested.
    if (!nameplate_ || (player && *player->Uid != SocietyMgr::Instance().PlayerId)) return;
    std::optional<PunishData> punishment;
    if (player && !player->StatusInfo.empty())
        punishment = {player->StatusInfo[0].Status, player->StatusInfo[0].Time};
    CardLines::ShowPunishment(*nameplate_, punishment);
}

// ---- A new tier of the score

void LobbyNamePlatePanel::OnScore(int score, int last) {
    NpScoreIconDataMgr& tiers = NpScoreIconDataMgr::Instance();
    // A last score of 0 is the first value to arrive, not a rise. If a tier began at 1200, going
    // from 1150 to 1230 would play the effect. Falling to 1180 and returning to 1220 would not, as
    // 1230 is remembered.
    if (last == 0 || highestScore_ >= score || tiers.GetIdByScore(last) >= tiers.GetIdByScore(score)) return;
    highestScore_ = score;
    Raise(Event::NpScoreChangeUpLevel);
    constexpr int effect = 1201;
    PlayUpgrade(effect, last, 2000);
    Raise(LobbyEvent::SHARE_TYPE_NameplateUpgrade_Ready);
}

void LobbyNamePlatePanel::PlayUpgrade(int effect, int last, int milliseconds) {
    // Also keeps an old timer from ending the new effect too early.
    StopTimers();   // from the previous tier
    // Set before ShowCard, which then draws the previous tier's icon until EndUpgrade.
    scoreBeforeUpgrade_ = last;
    ShowCard();
    for (const auto& control : entering)
        if (auto* const action = control->GetTool<UAComponent>()) action->Stop();
    if (nameplate_ && nameplate_->npUpgradeEffect) nameplate_->npUpgradeEffect->Play(effect, true);
    WwiseHelper::PostUISoundEvent("ui_mingpai_change");
    upgradeTimer_ = Core()->Timer().AddTimer(milliseconds, bind<&This::EndUpgrade>(this));
    // This delay is fixed, unlike the one above. In the guide the icon changes after one second
    // and the controls enter after two.
    enteringTimer_ = Core()->Timer().AddTimer(2000, bind<&This::PlayEntering>(this));
}

void LobbyNamePlatePanel::EndUpgrade() {
    // The timer has fired, so it is forgotten here and StopTimers won't remove it again.
    upgradeTimer_ = nullptr;
    // Must precede ShowCard, or the old icon would be drawn once more.
    scoreBeforeUpgrade_.reset();
    ShowCard();
}

void LobbyNamePlatePanel::PlayEntering() {
    enteringTimer_ = nullptr;
    for (const auto& control : entering)
        if (auto* const action = control->GetTool<UAComponent>()) action->Play();
}

// ---- Changing the name and the sex

void LobbyNamePlatePanel::OnChangeSex() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (player && player->Type == SocietyType::VoiceActor)
        return Window::Hint("Nameplate_VoiceActorCantChangeSex");
    Core()->UI().Show("LobbyChangeSexPanel");
}

void LobbyNamePlatePanel::OnChangeName() {
    // A card in the bag is used at once; the offer to buy is for players without one.
    if (PropManager::Instance().PlayerLobbyBag().HasPropType(GoodsId::RenameCard)) return UseCard();
    // The player may answer after the panel has gone, so the callback holds it weakly and checks.
    const auto buy = [self = Weak(this)](bool) {
        if (self) self->BuyCard();
    };
    Window::Alert("Tip.BuyChangeNameCard", {.title = "Message.Title", .okCallback = buy});
}

void LobbyNamePlatePanel::UseCard() { UseFromBag(GoodsId::RenameCard); }

void LobbyNamePlatePanel::BuyCard() {
    if (OfferCard()) return;
    // Set before the query, so an event raised during the call already finds it. The result then
    // decides whether to keep waiting.
    waitsForStore_ = true;
    waitsForStore_ = ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::OtherProp);
}

void LobbyNamePlatePanel::OnStore(GoodsType store) {
    // The store is compared first, so another store's answer doesn't end the wait. Clearing the
    // flag keeps later queries from opening the box again.
    if (store == GoodsType::OtherProp && std::exchange(waitsForStore_, false)) OfferCard();
}

// Returns false if the goods or the card's data aren't there yet; true means that the purchase box
// was opened.
bool LobbyNamePlatePanel::OfferCard() {
    const auto* const goods =
        ShopItemManager::Instance().GetTypeShopItemById(GoodsType::OtherProp, GoodsId::RenameCard);
    const PropItemData* const card = PropItemDataMgr::Instance().GetPropItemById(GoodsId::RenameCard);
    if (!goods || !card) return false;
    // Copies the goods, because the player confirms long after this call and the shop's list may
    // have changed by then.
    const auto buy = [goods = *goods](int type, int count) {
        const BuyServerType buyType = ToServer(type);
        ShopBusiness::Buy(GameMsg::ELobbyMsgProto::StoreBuyPreferentialStoreItem,
                          {.id = goods.id,
                           .num = count,
                           .buyType = buyType,
                           .storeType = GoodsType::OtherProp,
                           .action = [=] { PropGoods::Had(goods, count, buyType); }});
    };
    MessageBox::MessageBuyBox(*card, goods, {.buyTypeFlg = BuyType::Diamond}, buy);
    return true;
}
