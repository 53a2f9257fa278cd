/*
 * Connects the guide to the application. RegisterGuide adds the message receiver, the tree tasks,
 * the manager and the panels, and fills the port through which other code asks whether the guide
 * is finished. Later, each answer about a completed step goes through OnStep, which updates the
 * local progress and shows any rewards.
 */
#include "lobby/guide/guide_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "lobby/guide/function_guide.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/guide/novice_panels.h"
#include "lobby/guide/novice_touch_panel.h"
#include "lobby/lobby_module.h"
#include "lobby/ports/offline.h"
#include "lobby/profile/nameplate/nameplate_module.h"
#include "net/receivers.h"
#include "protocol/messages/tasks.h"

// A step of the guide is finished. LocalServerMgr receives this, too, whatever its code.
static void OnStep(const GameMsg::CompleteNewbieTeachStepResponse& answer) {
    // A refused step changes nothing here: neither the progress nor the count of visits.
    if (HintIfRefused(answer.Code)) return;
    int& step = UserInfoManager::Instance().GuideStep;
    // With GuideStep at 6, a late answer for step 5 leaves it at 6. If IsMaster is set, the answer
    // doesn't move it.
    if (!NoviceGuideManager::IsMaster) step = std::max(step, answer.TeachStep);   // may be further by now
    // The player makes progress: earlier failures no longer count.
    NoviceGuideManager::SaveVisits(answer.TeachStep, 0);
    Ports::LocalServerMgr::ResetData();
    // The reward list is optional and may be empty.
    if (answer.NpScoreReward && !answer.NpScoreReward->empty()) TakeScoreRewards(*answer.NpScoreReward);
}

static constexpr GameMsg::Receiver messages[] = {
    GameMsg::Receive<GameMsg::CompleteNewbieTeachStepResponse>().Call<OnStep>()};

void RegisterGuide() {
    using namespace GameUI;
    GameMsg::Receivers::Add(messages);
    RegisterFunctionGuides();
    RegisterActivityListTasks();
    UniverseClasses::Add<NoviceGuideManager>();
    PanelClasses::Add<NoviceTouchPanel, NoviceTalkPanel, NoviceNoticePanel, NoviceTextPanel,
                      NoviceBuildingDescPanel, NoviceProgressPanel, NoviceExitBattlePanel, NoviceAbilityPanel,
                      NoviceBattleJoyStickDescPanel, NoviceBattleOperateDescPanel, NoviceRewardHeroPanel,
                      NoviceRewardPetPanel, NoviceRewardHonour>();
    // The port has a class of the same name, so the leading colons select the real manager.
    Ports::NoviceGuideManager::IsGuideFinished = &::NoviceGuideManager::IsGuideFinished;
}
