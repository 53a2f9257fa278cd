/*
 * Collects what is known at the end of a battle and opens the screens that show it.
 * BattleEndManager starts the closing behavior in the battle scene, BattleEndBusiness stores the
 * lobby's messages in BattleEndDataMgr as they arrive, and BattleResultBusiness opens the result
 * screens and clears the data when it ends. The messages are independent: a later one of the same
 * kind replaces the earlier, and one that doesn't come leaves its part of the data unset.
 */
#include "battle/results/end_businesses.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/universe.h"
#include "core/assets/resources_mgr.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/panels/windows/window.h"
#include "core/settings/events.h"
#include "lobby/chat/events.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_details.h"
#include "lobby/rooms/events.h"
#include "protocol/messages/battle_end.h"

// ---- Showing the end

void BattleEndManager::OnStart() {
    player_ = Context()->FindTool<NoviceBehaviorPlayer>();
    Listen<&BattleEndManager::OnReceiveBattleInsEnd>(LevelEventDefine::BATTLE_INS_END);
}

void BattleEndManager::OnReceiveBattleInsEnd(const BattleInsEndArgs& end) {
    BattleDataManager& battle = BattleDataManager::Instance();
    AnalysesModel& analyses = *BaseDetailsDataMgr::Instance().analysesModel;
    // Stored before the check below, so the charts of the details have their data even where no
    // closing behavior is played.
    analyses.moneyAnalyticalData = battle.GetSituationAnalyticalData(HERO_STATICS_TOTAL_MONEY);
    analyses.expAnalyticalData = battle.GetSituationAnalyticalData(HERO_STATICS_TOTAL_EXP);
    if (!battle.bIsInsStart() || !player_) return;
    player_->StopBehaviorAll();   // stops the guide's trees
    NoviceGuideManager::CloseAllNoviceUI();
    Core().UI().Hide("NoviceExitBattlePanel");
    // The values are set before the behavior starts, so it finds the winner and the reason from
    // its first step. The old trees have to be stopped earlier still, or they would run beside it.
    player_->SetData(BehaviorDataDicDef::BattleInsEnd, 1);
    player_->SetData(BehaviorDataDicDef::BattleWinCamp, end.WinCamp);
    player_->SetData(BehaviorDataDicDef::BattleEndReason, end.Reason);
    // The scene type is part of the path, so a scene with a closing behavior needs an asset of
    // that name.
    player_->StartBehavior(
        Format("Assets/EditorResources/configs/sceneAI/InsEnd_{0}.asset", ToString(Core().SceneType())));
}

// ---- Rewards

void BattleEndBusiness::OnStart() {
    namespace Event = UILogicEventDefine;
    Listen<&BattleEndBusiness::OnClientBattleOver>(LevelEventDefine::BATTLE_CLIENT_END);
    Listen<&BattleEndBusiness::OnLobbyEndHonor>(Event::UILogicEvent_LobbyEndHonor);
    Listen<&BattleEndBusiness::OnLobbyEnd>(Event::UILogicEvent_LobbyEnd);
    Listen<&BattleEndBusiness::OnLobbyEndMastery>(Event::UILogicEvent_LobbyEnd_Mastery);
    Listen<&BattleEndBusiness::OnLobbyEndScoreChest>(Event::UILogicEvent_LobbyEnd_ScoreChest);
    Listen<&BattleEndBusiness::OnLobbyEndLegionActive>(Event::UILogicEvent_LobbyEnd_Legion);
    BattleDataManager::Instance().ActivePlayer.AddListener(whileRunning.listener(this));
}

void BattleEndBusiness::OnClientBattleOver() { ResourcesMgr::Instance().DeleteAllSpriteAtlas(); }

void BattleEndBusiness::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // The first hero settles the background; later changes of the active player are ignored. If
    // the player is unknown, the flag stays false and the next change tries again.
    if (!hero || isSkinKnown_) return;
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!player)
        return GameLogging::Error("Can't choose the result screen's background: the local player is unknown");
    const USERINFO& info = player->UserInfo;
    // A skin of 0 means that none was chosen, so the hero's default is used. BlurredBack looks up
    // its picture by this number.
    BattleEndDataMgr::Instance().skinID = info.Skin ? info.Skin : DefaultSkin(info.Hero);
    isSkinKnown_ = true;
}

void BattleEndBusiness::OnLobbyEnd(const BattleEndReward& reward) {
    auto& rewards = BattleEndDataMgr::Instance().lstReward;
    // Replaces an earlier message.
    std::erase_if(rewards,
                  [&](const BattleEndReward& other) { return other.rewardType == reward.rewardType; });
    // There is at most one reward of a type: experience of 100 followed by experience of 120
    // leaves just the 120, while money is untouched. The details rely on this when they count
    // lines.
    rewards.push_back(reward);
}

void BattleEndBusiness::OnLobbyEndMastery(const BattleEndMastery& mastery) {
    BattleEndDataMgr::Instance().mastery = mastery;
}

// Only the longest kill streak counts.
void BattleEndBusiness::OnLobbyEndHonor(const BattleEndHonorArgss& honors) {
    BattleEndDataMgr& data = BattleEndDataMgr::Instance();
    // Emptied first, so a repeated message doesn't show the same honors twice.
    data.listHonorData.clear();
    data.CreatorHonorData(HonorType::battleEndMVP, honors.mvp);
    data.CreatorHonorData(HonorType::battleEndGod, honors.legendary);
    // || stops at the first honor that is created: a player with a penta kill and a triple kill
    // gets a card for the penta kill alone. The two calls above are independent of this and of
    // each other.
    data.CreatorHonorData(HonorType::battleEnd5s, honors.pentaKill) ||
        data.CreatorHonorData(HonorType::battleEnd4s, honors.quadraKill) ||
        data.CreatorHonorData(HonorType::battleEnd3s, honors.tripleKill);
}

void BattleEndBusiness::OnLobbyEndScoreChest(const GameMsg::BattleEndRewardResponse& answer) {
    const auto& players = answer.BattleRecord.Records;
    // The answer has a row for each of several players; the local one is found by its id. Without
    // a match the score is 0, but ScoreChest is still set, so the result panel shows a grade
    // instead of logging an error.
    const auto player = std::ranges::find_if(
        players, [](const auto& row) { return *row.Uid == SummonerMgr::Instance().PlayerUid; });
    BattleEndDataMgr::Instance().ScoreChest = {.MyScore = player == players.end() ? 0 : player->Eval,
                                               .GetChest = answer.ScoreChest.GetChest,
                                               .ChestId = answer.ScoreChest.ChestId};
}

void BattleEndBusiness::OnLobbyEndLegionActive(const GameMsg::BattleEndRewardResponse& answer) {
    // The values are given by position, so their order must match the fields of LegionActive.
    BattleEndDataMgr::Instance().LegionActive = {answer.Legion.Reward, answer.Legion.WeekLimit};
}

// ---- Results

void BattleResultBusiness::OnStart() {
    // Guests have no lobby, and so no rewards.
    if (SceneUniverseMgr::Instance().IsGuest()) return Core().UI().Show("BattleDetailsPanel");
    Core().UI().Show("BattleEndPanelNew");
    ShowBox();
}

void BattleResultBusiness::ShowBox() {
    const auto& chest = BattleEndDataMgr::Instance().ScoreChest;
    // Nothing to show if the lobby hasn't sent a score and chest by now; a later message doesn't
    // open the box.
    if (!chest) return;
    // Needs both a GetChest of 0 and a chest that is in the item table. In all other cases no box
    // appears, and nothing is logged.
    if (chest->GetChest == 0 && PropItemDataMgr::Instance().Get(chest->ChestId))
        LobbyPanelManager::ShowGetGoldStoreItem({{GameUI::GetItemDataGoodsType::Prop, chest->ChestId, 1}});
}

void BattleResultBusiness::OnEnd() {
    // Without this, a battle for which the lobby sends no mastery or score would show those of the
    // battle before.
    BattleResultData::Instance().Clear();
    BattleEndDataMgr::Instance().Clear();
}
