/*
 * Fills a row of cards with the honors of the battle, or with a single card for a new rank,
 * depending on curShowType in BattleEndDataMgr. The panel builds its cards as soon as it is shown,
 * but stays far off screen while the result panel is open; a reveal event then moves it into place
 * and starts the animations of the cards. Cards are made by a factory set in OnInit, and draw
 * themselves from their index and the shared data. Continuing and sharing just raise events, so
 * what follows is decided by the listeners.
 */
#include "battle/results/battle_end_honour_panel.h"
#include "battle/records/record_info.h"
#include "core/app/user_info_manager.h"
#include "core/settings/define_config_mgr.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/mail/events.h"
#include "lobby/profile/rank_names.h"
#include "lobby/share/events.h"
#include "lobby/share/share_data.h"

using namespace GameUI;
namespace Event = LobbyEvent;

static BattleEndDataMgr& BattleOutcome() { return BattleEndDataMgr::Instance(); }

void BattleEndHonourPanel::OnInit(UIPanel&) {
    // The view calls this to make the object behind a card. It is set at init because ShowCards,
    // which runs on the first show, already needs it.
    honourView->CreateUI3DBusinessHandler = [] { return make<BattleEndHonourIndex>(); };
}

void BattleEndHonourPanel::OnShow() {
    Listen<&This::ShowAgain>(Event::UI_Event_User_Message_Show_Rank_Upgrade);
    Listen<&This::OnReveal>(Event::UI_Event_BattleEndHonourPanel_OnShow);
    BlurredBack::OnShow();
    shareButton->SetActive(DefineConfigMgr::SupporSharePermission);
    shareButton->SetInteractable(NoviceGuideManager::IsGuideFinished());
    ShowAgain();
    // While the result panel is open, this one is moved to (5000, 5000) instead of being
    // deactivated, so its cards can be prepared. Its background is hidden too, as the result panel
    // has the same hero picture of its own.
    const bool isWaiting = Core()->UI().IsShow("BattleEndPanelNew");
    constexpr Vector2 outOfSight{5000, 5000};
    heroBlured->SetActive(!isWaiting);
    mainPanel->UiRect().SetPositionUi(isWaiting ? outOfSight : Vector2());
}

void BattleEndHonourPanel::OnHide() {
    BlurredBack::OnHide();
    honourView->param = nullptr;   // it refers to this panel, which would never be freed
    // timer_ is emptied before the timer is removed, so a second call finds null and does nothing.
    if (timer_) Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
}

void BattleEndHonourPanel::OnReveal(BattleEndShowType type) {
    if (type != BattleEndShowType::HONOUR) ShowCards();   // honor cards are already shown
    ShowTop();
    mainPanel->UiRect().SetPositionUi({});
}

void BattleEndHonourPanel::ShowAgain() {
    ShowTop();
    ShowCards();
}

void BattleEndHonourPanel::ShowTop() {
    BattleEndShowType shown = BattleOutcome().curShowType;
    newRankTitle->SetActive(shown == BattleEndShowType::RANK);
    // Changes just the local copy, after the title has been set: a first rank still shows the
    // title for a new rank, but gets the OPENRANK picture. curShowType stays RANK for the cards
    // and for sharing.
    if (shown == BattleEndShowType::RANK && UserInfoManager::Instance().IsOpenRank())
        shown = BattleEndShowType::OPENRANK;   // the player's first rank
    topSwitchImage->SetImage(PrintField(shapeOf<BattleEndShowType>, &shown));
}

void BattleEndHonourPanel::ShowCards() {
    constexpr int continueDelayMs = 2000;
    DelayedBtn(*continueButton, continueDelayMs);
    // A new rank takes one card whatever the list of honors holds. Otherwise three honors give
    // three cards, and an empty list gives none.
    const int cardCount = BattleOutcome().curShowType == BattleEndShowType::RANK
                              ? 1
                              : int(BattleOutcome().listHonorData.size());
    // The cards receive this in OnRefresh and ask it for the number of cards. It has to be set
    // before they are created, since a card without a view leaves OnRefresh at once.
    honourView->param = honourView.get();
    honourView->CreateScrollView(cardCount);
    honourView->SetCenterItem(cardCount > 1);
    // A single card has nothing to scroll to, so the view reacts to touches from two cards on.
    honourView->SetInteractable(cardCount > 1);
    // ShowCards runs again when a rank message arrives or the panel is revealed. Without removing
    // the earlier timer, two of them would call OnContinue, and the second could skip the next
    // task.
    if (timer_) Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
    if (DefineConfigMgr::SupportRecord && RecordInfoManager::Instance().AutoBackLobby)
        timer_ = Core()->Timer().AddTimer(continueDelayMs, bind<&This::OnContinue>(this));
}

void BattleEndHonourPanel::OnContinue() {
    Raise(Event::LOBBY_USER_MESSAGE_NEXT_TASK, std::string("BattleEndHonourPanel"));
}

void BattleEndHonourPanel::OnShare() {
    // Everything but RANK is shared as an honor, including CACHE_HONOUR.
    Raise(BattleOutcome().curShowType == BattleEndShowType::RANK ? Event::SHARE_TYPE_RANK_UPGRADE_SHARE
                                                                 : Event::SHARE_TYPE_HONOR_SHARE);
}

// ---- A card

void BattleEndHonourIndex::OnInit() {
    // The panel listens to the same event to move into view, so the animation of a card belongs to
    // the reveal and not to its creation.
    ListenTo<&BattleEndHonourIndex::PlayEntry>(listening_, this, Event::UI_Event_BattleEndHonourPanel_OnShow);
}

void BattleEndHonourIndex::PlayEntry() {
    constexpr int centerAction = 2008, sideAction = 2006;
    if (auto* const action = mainPanel->GetTool<UAComponent>())
        action->Play(Item()->IsCenter() ? centerAction : sideAction, 1);
}

void BattleEndHonourIndex::OnRefresh(Object* param) {
    // The cast also gives null for a null param; the card then keeps its present look.
    auto* const view = dynamic_cast<BaseUI3DView*>(param);
    if (!view) return;
    const BattleEndShowType shown = BattleOutcome().curShowType;
    // CACHE_HONOUR marks honors requested while the result panel is still open. They are drawn
    // exactly like HONOUR.
    const bool isHonour = shown == BattleEndShowType::HONOUR || shown == BattleEndShowType::CACHE_HONOUR;
    rankBg->SetActive(shown == BattleEndShowType::RANK);
    switchIcon->SetActive(isHonour);
    if (isHonour) ShowHonour(*view);
    if (shown == BattleEndShowType::RANK) ShowRank();
    effectBg->SetActive(Item()->IsCenter());
    // The background effect belongs to the center card; the cards at the sides are finished here.
    if (!Item()->IsCenter()) return;
    effectBg->Play(1185);
    effectBg->SetNativeSize();
}

void BattleEndHonourIndex::ShowHonour(BaseUI3DView& view) {
    const std::size_t index = Item()->Index();
    // The index comes from the view and the list from the lobby's message, so it is checked before
    // use. With two honors, index 2 is logged and the card isn't filled.
    if (index >= BattleOutcome().listHonorData.size())
        return GameLogging::Error("There is no honor at index {0}", index);
    const BattleEndHonorData& honour = BattleOutcome().listHonorData[index];
    const std::string key = honour.key();
    const bool center = Item()->IsCenter();
    // A gray of about 0.39 per channel at full opacity: cards at the sides get darker but not
    // transparent.
    constexpr Color dimmed{100 / 255.f, 100 / 255.f, 100 / 255.f, 1};
    Item()->uiBtn()->SetInteractable(view.Count() > 1);
    switchIcon->SetImage(key);
    switchIcon->image()->SetColor(center ? Color() : dimmed);
    presentationText->SetActive(center);
    presentationText->SetText(LocalText(key, honour.data));
    // Just the center card goes on, so the icon used for sharing matches the honor in front and
    // isn't overwritten by a neighbor.
    if (!center) return;
    using enum ShareHonourIconType;
    // The order must follow the values of HonorType: 1 gives Mvp, 3 gives PentaKill, 5 gives
    // TripleKill. There are seven entries, so the type has to lie between 0 and 6; a new honor
    // needs an entry here.
    constexpr ShareHonourIconType icons[] = {None, Mvp, Godly, PentaKill, UltraKill, TripleKill, None};
    ShareManage::Instance().shareHonourIconType = icons[int(honour.type)];   // indexed by HonorType
}

void BattleEndHonourIndex::ShowRank() {
    const auto& newRank = BattleOutcome().rankData;
    if (!newRank) return GameLogging::Error("There is no new rank to show");
    const RankNameIconData* const rank = UserRankNameIconDataMgr::Instance().GetData(newRank->data);
    // The pointer serves as the condition: a rank that isn't in the table hides the text, and the
    // effects and the picture are left alone.
    presentationText->SetActive(rank);
    if (!rank) return;
    presentationText->SetText(rank->RankName());
    effectIcon->Play(rank->battleEndEffectId);
    effect->Play(1182);
    effect->SetNativeSize();
    rankName->SetSprite(rank->iconPath);
}
