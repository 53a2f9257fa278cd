/*
 * Presents a newly reached rank and offers its ladder reward. OnShow holds back the OK button with
 * a timer, looks up the reward for the player's current level, and draws the rank that the opener
 * passed. For the great king level it also requests the player's server rank, which appears once
 * the answer's event arrives.
 */
#include "lobby/windows/window_get_rank_upgared_panel.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/events.h"
#include "lobby/seasons/events.h"
#include "lobby/seasons/ladder.h"
#include "lobby/share/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/ladder.h"

using namespace GameUI;

void WindowGetRankUpgaredPanel::OnInit(UIPanel&) {
    shareButton->SetActive(DefineConfigMgr::SupporSharePermission);
}

void WindowGetRankUpgaredPanel::OnShow() {
    UserInfoManager& user = UserInfoManager::Instance();
    const int currentLevel = user.RankLevel.Value();
    DelayedBtn(*okButton, 2000);   // leaves time to look at it first
    okButton->SetActive(false);
    okImage->SetActive(false);
    timer_ = Core()->Timer().AddTimer(1500, bind<&WindowGetRankUpgaredPanel::ShowOkBtn>(this));
    WwiseHelper::PostUISoundEvent("ui_pop_tips");
    serverRankText->SetActive(false);   // until it is known
    // Must come before ShowReward, which reads reward_.
    reward_ = LadderDataManager::Instance().GetRewardInfoByRankLevel(currentLevel);
    Listen<&WindowGetRankUpgaredPanel::ShowReward>(LobbyEvent::LOBBY_LADDER_REWARDINFO_UPDATE);
    ShowReward();

    const auto input = GetIntentValue(heroWindow);
    // The reward and the OK button work for any input; only the rank display below needs this
    // type.
    if (input.type != HeroType::Rank) return;
    if (currentLevel == UserInfoManager::GreatKingLevel) {
        user.LatelyLadderLevel.SetValue(currentLevel);
        // Subscribed before the request is sent, so the answer can't be missed.
        Listen<&WindowGetRankUpgaredPanel::OnGetKingRank>(LobbyEvent::LOBBY_RANKLIST_GET_KINGRANK);
        TellLobby(GameMsg::RankListGetKingRankRequest());
    }
    first->SetActive(user.IsOpenRank());
    further->SetActive(!user.IsOpenRank());
    ShowRank(input.rankLevel);
}

void WindowGetRankUpgaredPanel::OnHide() {
    // Removes the timer, so ShowOkBtn isn't called for a hidden window.
    if (timer_) Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
}

void WindowGetRankUpgaredPanel::ShowOkBtn() {
    okButton->SetActive(true);
    okImage->SetActive(true);
}

void WindowGetRankUpgaredPanel::ShowRank(int rankLevel) {
    UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
    const RankNameIconData* const rank = ranks.GetData(rankLevel);
    if (!rank) return;
    rankName->SetSprite(ranks.GetRankIconPathForDesc(rankLevel), true);
    UIRect place = rankName->UiRect();
    // Only the horizontal position changes: the great king's name moves 17 to the left, and other
    // ranks return to 0.
    place.SetPositionUi({rankLevel == UserInfoManager::GreatKingLevel ? -17.f : 0.f, place.PositionUi().y});
    // The background effect is the same for all ranks, while the icon's effect comes from the
    // rank's own row.
    for (const auto& [image, id] :
         {std::pair(iconBgEffect.get(), 1185), std::pair(effectIcon.get(), rank->battleEndEffectId)}) {
        image->Play(id);
        image->SetNativeSize();
    }
}

void WindowGetRankUpgaredPanel::OnGetKingRank() {
    // The stored rank counts from zero, so 0 is shown as 1.
    serverRankText->SetText(std::to_string(UserInfoManager::Instance().ServerRank.Value() + 1));
    serverRankText->SetActive(true);
}

void WindowGetRankUpgaredPanel::ShowReward() {
    // A negative reward_ stands for a level without a reward. As this also runs on reward updates,
    // the button disappears once the reward is marked as received.
    receiveButton->SetActive(reward_ >= 0 && !LadderDataManager::Instance().IsReceived(reward_));
}

void WindowGetRankUpgaredPanel::OnReceiveBtn() {
    if (const LadderRewardInfo* const reward = LadderDataManager::Instance().GetRewardInfo(reward_))
        AskLobbyInTurn<&GameMsg::GetLadderRewardRequest::LadderLev>(reward->ladderLevel);
}

void WindowGetRankUpgaredPanel::OnShareBtn() { Raise(LobbyEvent::SHARE_TYPE_RANK_UPGRADE_SHARE); }
