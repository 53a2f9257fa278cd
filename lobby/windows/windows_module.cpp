/*
 * Makes the lobby's windows known to the frameworks: the panel classes, a few classes of the
 * universe, and the receiver for the answer with the player's place on the server. That answer is
 * first stored in UserInfoManager and then announced by an event, so an open window can update
 * itself.
 */
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/rooms/events.h"
#include "lobby/windows/message_show_consumable_gift_panel.h"
#include "lobby/windows/pop_wind_business.h"
#include "lobby/windows/rule_data.h"
#include "lobby/windows/window_cp_invite_panel.h"
#include "lobby/windows/window_custom_signature_panel.h"
#include "lobby/windows/window_friend_invite_code_panel.h"
#include "lobby/windows/window_get_gold_store_panel.h"
#include "lobby/windows/window_get_hero_panel.h"
#include "lobby/windows/window_get_item_panel.h"
#include "lobby/windows/window_get_medal_panel.h"
#include "lobby/windows/window_get_nameplate_upgared_panel.h"
#include "lobby/windows/window_get_rank_upgared_panel.h"
#include "lobby/windows/window_optional_reward_panel.h"
#include "lobby/windows/window_send_broad_cast_hint_panel.h"
#include "net/receivers.h"
#include "protocol/messages/ladder.h"

using namespace GameUI;
using namespace GameMsg;

namespace {
void OnKingRank(const RankListGetKingRankResponse& answer) {
    // Counts from 0: the rank window shows a stored 6 as 7.
    UserInfoManager::Instance().ServerRank.SetValue(answer.Res);
    // Comes after SetValue because the event carries no rank; listeners read it from
    // UserInfoManager and would otherwise show the old one.
    Raise(LobbyEvent::LOBBY_RANKLIST_GET_KINGRANK);
}

constexpr Receiver receivers[] = {
    Receive<RankListGetKingRankResponse>().Tip().Call<OnKingRank>(),
};
}   // namespace

// Has to run before a window is opened by its name or the answer about the rank arrives.
void RegisterWindows() {
    Receivers::Add(receivers);
    PanelClasses::Add<WindowGetItemPanel, WindowOptionalRewardPanel, WindowGetHeroPanel,
                      WindowGetGoldStorePanel, WindowGetMedalPanel, WindowGetNameplateUpgaredPanel,
                      ShareGetNameplateUpgaredPanel, WindowGetRankUpgaredPanel, WindowCustomSignaturePanel,
                      WindowSendBroadCastHintPanel, WindowCpInvitePanel, WindowFriendInviteCodePanel,
                      MessageShowConsumableGiftPanel>();
    UniverseClasses::Add<RuleDataManager, PopWindBusiness, PopWindShowBusiness>();
}
