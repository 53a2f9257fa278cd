#pragma once
#include "core/app/universe_parts.h"
#include "core/behavior/novice_behavior_player.h"
#include "engine/routine.h"

// Leads new players step by step, from their first lobby through a lesson and a first battle. A step is a
// tree that NoviceBehaviorPlayer plays; its end tells the lobby the next one, which the client has as
// UserInfoManager::GuideStep. In each scene the manager starts the trees that belong there, and it tells them
// what the client hears.
class NoviceGuideManager final : public BaseSceneBusiness {
public:
    static constexpr int GUIDE_FINISH_STEP = 10;
    static bool IsOpenGuide();   // on this device
    static bool IsGuideFinished();
    static inline bool IsMaster = false;   // the player says that he knows such games

    // The device remembers how often the player has come into the lobby without getting on from a step.
    static void CountVisits(int step, int times);
    static void CloseAllNoviceUI();   // but the way out of a lesson

private:
    using This = NoviceGuideManager;
    void OnStart() override;

    void DelayedStart(int);
    bool
    CheckSkipNewbie();   // true: he has come back too often, or this device can't play the guide's battles
    void CheckGuide(int step);
    void CheckTraining();
    void CheckSceneAi();
    void CheckNoticeGuide(int, const std::string& shown);
    void CheckTriggerGuide(int, const std::string& shown);
    void StartStep(const std::string& step);
    void StartSceneAi(const std::string& ai);
    Routine SkipNewbie(int step);
    Routine RunningNewPlayerScene(SceneType battle);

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

    NoviceBehaviorPlayer* player_ = nullptr;   // a tool of the same scene
};
