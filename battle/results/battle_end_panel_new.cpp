/*
 * Shows what the lobby sent about the battle: mastery, level, money, rank, legion and score, taken
 * from BattleEndDataMgr. OnShow first resets what an earlier show may have left, then fills the
 * three views, and last puts placeholders where mastery or rank is absent. Numbers and bars count
 * up from the value before the battle, which is worked out by subtracting the gain. Delayed steps
 * are collected in timers_, which OnHide empties. Continuing hides the content and asks for the
 * next task.
 */
#include "battle/results/battle_end_panel_new.h"
#include "battle/records/record_info.h"
#include "core/app/user_info_manager.h"
#include "core/assets/unload_scene_data_mgr.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/heroes/mastery.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/mail/events.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/rank_names.h"
#include "protocol/limits.h"

using namespace GameUI;

void BattleEndView::SetDynamicContentParam(int from, int to, int index, const std::string& postfix,
                                           int max) const {
    listDynamicContent[index]->SetParam(from, to, "", postfix, float(max));
}

void BattleEndView::SetExpBar(int to, int max, int index, int from) const {
    // The maximum goes into the postfix as well as the bar: 120 of 500 reads "120 / 500".
    SetDynamicContentParam(from, to, index, Format(" / {0}", max), max);
}

void BattleEndPanelNew::OnInit(UIPanel&) {
    // Added once at init; in OnShow they would pile up, and one press would open the details
    // several times.
    longPressButton->onLongPress.Add(bind<&This::OnLongPress>(this));
    longPressButton->onRelease.Add(bind<&This::OnRelease>(this));
}

void BattleEndPanelNew::OnShow() {
    constexpr int continueDelayMs = 4000;
    DelayedBtn(*continueButton, continueDelayMs);
    UnloadSceneDataMgr::Instance().UnLoading().AddListener(whileShown.bind<&This::OnUnloading>(this));
    // ShowRewardIcons can just switch these icons and the long press button on, so they are
    // switched off first. Otherwise bonuses of an earlier battle would stay visible.
    for (const auto& icon : rewardIcons) icon->SetActive(false);
    longPressButton->SetActive(false);
    // OnClickContinue hides the content, so it has to be shown again here.
    mainPanel->SetActive(true);
    BlurredBack::OnShow();
    ShowMastery();
    ShowPersonalView();
    ShowScore();
    // Must come after ShowMastery and ShowPersonalView, which decide whether the two panels are
    // active.
    masteryNulBg->SetActive(!MasteryView.panel->Active());
    rankNullBg->SetActive(!RankView.panel->Active());
    for (const auto& [image, effect] :
         {std::pair(scoreEffect.get(), 1184), std::pair(expEffect.get(), 1172)}) {
        image->Play(effect);
        image->SetNativeSize();
    }
    // Raised while this panel is still open: an honors panel that opens now finds it shown and
    // waits off screen.
    Raise(LobbyEvent::LOBBY_USER_MESSAGE_NEXT_TASK, BattleEndShowType::CACHE_HONOUR);
    if (DefineConfigMgr::SupportRecord && RecordInfoManager::Instance().AutoBackLobby)
        timers_.push_back(Core()->Timer().AddTimer(continueDelayMs, bind<&This::OnClickContinue>(this)));
}

void BattleEndPanelNew::OnHide() {
    BlurredBack::OnHide();
    // Also drops the score sound if the panel is closed within its first second.
    for (const Ref<ITimer>& timer : std::exchange(timers_, {})) Core()->Timer().RemoveTimer(timer);
}

void BattleEndPanelNew::OnClickContinue() {
    mainPanel->SetActive(false);
    Raise(LobbyEvent::LOBBY_USER_MESSAGE_NEXT_TASK, std::string("BattleEndPanelNew"));
}

void BattleEndPanelNew::ShowMastery() {
    const auto& mastery = BattleEndDataMgr::Instance().mastery;
    MasteryView.panel->SetActive(mastery.has_value());
    if (!mastery) return;
    const MasteryItemData* const level =
        MasteryItemDataMgr::Instance().GetMasteryItemByValue(mastery->MasteryTotal);
    if (!level) return GameLogging::Error("No mastery level for {0} points", mastery->MasteryTotal);
    MasteryView.icon->SetSpriteAsync(level->iconPath, LoadType::Http);
    // Below level 1 there is no number to show, so the text is emptied instead of counting up to
    // 0.
    if (level->masteryLevel < 1)
        masteryLevelText->SetText("");
    else
        MasteryView.Count(1, level->masteryLevel);
    MasteryView.Count(0, mastery->MasteryCur);
    MasteryView.m_Name->SetText(level->Name());
    // The bar starts where it stood before the battle: a total of 1200 with 50 gained runs from
    // 1150 to 1200. Content 2 is the bar, 0 the gain and 1 the level.
    MasteryView.SetExpBar(mastery->MasteryTotal, level->nextLevelExp, 2,
                          mastery->MasteryTotal - mastery->MasteryCur);
}

// ---- Rewards

void BattleEndPanelNew::ShowPersonalView() {
    // Hidden until a LADDERSCORE reward turns up below; a battle without one shows no rank.
    RankView.panel->SetActive(false);
    const UserInfoManager& user = UserInfoManager::Instance();
    PersonalView.m_Name->SetText(LocalText("Chat.Level", user.Level.Value()));
    if (const UserHeadData* const head = UserHeadDataMgr::Instance().GetUserHeadData(user.LookFace.Value()))
        PersonalView.icon->SetSpriteAsync(head->headPath, LoadType::Http);
    for (const BattleEndReward& reward : BattleEndDataMgr::Instance().lstReward) {
        const int total = reward.Total();
        switch (reward.rewardType) {
        case BattleEndReward::EXP:
            PersonalView.Count(1, total);
            ShowLevel(total);
            break;
        case BattleEndReward::MONEY: PersonalView.Count(0, total); break;
        // "continue" goes on with the next reward, while the "break" above just leaves the switch.
        // Ladder points therefore never reach ShowRewardIcons, which would count them as money.
        case BattleEndReward::LADDERSCORE: ShowRank(total); continue;
        }
        ShowRewardIcons(reward);
    }
    const auto& legion = BattleEndDataMgr::Instance().LegionActive;
    // Shows 0 if the lobby sent nothing about the legion, or if the player isn't in one.
    PersonalView.Count(3, legion && LegionUIDataMgr::Instance().IsInLegion ? legion->LegionActiveNow : 0);
}

void BattleEndPanelNew::ShowLevel(int gained) {
    const UserInfoManager& user = UserInfoManager::Instance();
    // At the top level there is nothing left to gain, so the bar is full and the same number
    // stands on both sides, as in "900 / 900".
    if (user.Level.Value() >= maxPlayerLevel) {
        levelText->SetText(Format("{0} / {0}", user.NextLevelExp()));
        levelBar->SetFillAmount(1);
        return;
    }
    int from = user.Exp.Value() - gained;
    // A negative start means that a level was gained. With 30 points now and 50 gained it is -20;
    // if the last level took 200 points, the bar starts at 180.
    if (from < 0) from += user.LastLevelExp();
    // `from` is still below 0 after gaining several levels.
    PersonalView.SetExpBar(user.Exp.Value(), user.NextLevelExp(), 2, std::max(from, 0));
}

void BattleEndPanelNew::ShowRank(int gained) {
    RankView.panel->SetActive(true);
    RankView.Count(0, gained);
    const UserInfoManager& user = UserInfoManager::Instance();
    UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
    const RankNameIconData* const rank = ranks.GetData(user.RankLevel.Value());
    // Without an entry for the rank, the gained points are still shown, but no name, picture or
    // bar.
    if (!rank) return;
    const RankNameIconData* const next = ranks.Get(user.RankLevel.Value() + 1);
    RankView.m_Name->SetText(rank->RankName());
    RankView.icon->SetSpriteAsync(rank->signPath, LoadType::Http);
    const int score = user.RankScore.Value();
    // The goal is the lowest score of the next rank, or the rank's own maximum if there is no
    // higher one. With a score of 1240, 25 gained and a next rank from 1300, the bar runs from
    // 1215 to 1240 of 1300.
    RankView.SetExpBar(score, next ? next->minScore : rank->maxScore, 1, score - gained);
}

void BattleEndPanelNew::ShowRewardIcons(const BattleEndReward& reward) {
    // Any bonus above 0 lights its icon and also brings up the button for the details. A battle
    // without bonuses has neither.
    const auto show = [&](RewardType icon, int part) {
        if (part <= 0) return;
        rewardIcons[icon]->SetActive(true);
        longPressButton->SetActive(true);
    };
    show(first, reward.first);
    show(vip, reward.vip);
    // Cards and events share one icon, so their parts are added: 30 and 0 light it, 0 and 0 don't.
    // Experience and money have separate icons for this.
    show(reward.rewardType == BattleEndReward::EXP ? exp : money, reward.multi + reward.limited);
}

// ---- Score

void BattleEndPanelNew::ShowScore() {
    const auto& score = BattleEndDataMgr::Instance().ScoreChest;
    if (!score) return GameLogging::Error("The lobby didn't send the player's score; not shown");
    Score->SetImage(score->Grade());
    constexpr int soundDelayMs = 1000;
    timers_.push_back(Core()->Timer().AddTimer(soundDelayMs, bind<&This::PlayScoreSound>(this)));
}

void BattleEndPanelNew::PlayScoreSound() { WwiseHelper::PostUISoundEvent("ui_battle_end_show_abcd"); }
