#pragma once
#include "core/app/universe_parts.h"
#include "core/behavior/novice_behavior_player.h"
#include "engine/routine.h"

// Leads new players step by step, from their first lobby through a lesson and a first battle. Each step is a
// behavior tree played by NoviceBehaviorPlayer; its end reports the next step to the lobby, and the client
// keeps it in UserInfoManager::GuideStep. In each scene, the manager starts the trees that belong there, and
// passes events on to them.
class NoviceGuideManager final : public BaseSceneBusiness {
public:
    static constexpr int GUIDE_FINISH_STEP = 10;
    static bool IsOpenGuide();   // a setting of this device
    static bool IsGuideFinished();
    static inline bool IsMaster = false;   // the player claims to know this kind of game

    // Stores on the device how often the player has entered the lobby without getting past a step.
    static void SaveVisits(int step, int times);
    static void CloseAllNoviceUI();   // except the button that leaves a lesson

private:
    using This = NoviceGuideManager;
    void OnStart() override;

    void DelayedStart();
    // True if the player has returned too often, or this device can't run the guide's battles.
    bool CheckSkipNewbie();
    void CheckGuide(int step);
    void CheckTraining();
    void CheckSceneAi();
    void CheckNoticeGuide(int, const std::string& steps);
    void CheckTriggerGuide(int, const std::string& steps);
    void StartStep(const std::string& step);
    void StartSceneAi(const std::string& ai);
    Routine SkipNewbie(int step);
    Routine RunningNewPlayerScene(int step);

    void OnLobbyMsgAllDone();
    void OnBattleInStartEvent();
    void OnReconnectInsStart();
    void OnCheckingStep(int step);
    void OnTowerWarnEvent();
    void OnTownPortalFailed();
    void OnSetBehaviorData(const struct SetBehaviorDataArgs& data);
    void OnSetBehaviorEvent(const struct SetBehaviorEventArgs& event);
    void OnRefreshSkillDesUI();
    void OnCloseSkillDesUI();

    SceneType Scene() const { return Core().SceneType(); }
    bool IsLobby() const { return Scene() == SceneType::Lobby; }
    bool IsBattle() const;

    NoviceBehaviorPlayer* player_ = nullptr;   // a tool in the same scene
};
