/*
 * Connects recording and replay to the rest of the client. RegisterBattleRecords adds the classes,
 * the panels and a part of the app whose functions create, update and dispose RecordManager. That
 * manager runs the businesses for recording, reading, playing and uploading as one set. Other
 * modules reach the record's state through the functions assigned to Ports.
 */
#include "battle/battle_module.h"
#include "battle/records/battle_server_watch.h"
#include "battle/records/record_files.h"
#include "battle/records/record_helper.h"
#include "battle/records/record_reader.h"
#include "battle/records/record_upload.h"
#include "battle/records/recorder.h"
#include "battle/records/replay.h"
#include "battle/records/replay_panels.h"
#include "core/app/app_universe.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "core/start/game_app.h"
#include "lobby/ports/battle.h"

using namespace GameUI;

namespace {
// Records and replays from the client's start to its end. Updated by the main loop.
class RecordManager : public TSingleton<RecordManager> {
public:
    void Init() override {
        businesses_.AddBusiness<RecordTimeLineBusiness>();
        // Asked once, here: if recording isn't possible at this moment, the set runs without a
        // recorder.
        if (RecordInfoManager::CanRec()) businesses_.AddBusiness<RecordRecBusiness>();
        businesses_.AddBusiness<RecordReadFileBusiness>();
        businesses_.AddBusiness<RecordPlayBusiness>();
        businesses_.AddBusiness<RecordUploadFileBusiness>();
        businesses_.Start();
    }

    void OnUpdate(float elapse) { businesses_.Update(elapse); }

    void Dispose() override {
        TSingleton::Dispose();
        // The businesses are stopped before they are disposed.
        businesses_.Stop();
        businesses_.Dispose();
    }

private:
    GameBusinessSet businesses_{AppUniverse::Instance()};
};
}   // namespace

void RegisterBattleRecords() {
    UniverseClasses::Add<RecordDataMgr, RecordInfoManager, SimulationPlayBusiness>();
    GameApp::AddPart({"RecordManager", [] { RecordManager::Instance(); },
                      [](float seconds) { RecordManager::Instance().OnUpdate(seconds); },
                      [] { RecordManager::Instance().Dispose(); }});
    Ports::RecordInfoManager::IsPlay = RecordInfoManager::IsPlay;
    Ports::RecordInfoManager::AutoBackLobby = [] { return RecordInfoManager::Instance().AutoBackLobby; };
    // Outside a replay the port yields nullopt, even if SimulationInput::FPS still holds a value
    // from a record.
    Ports::SimulationInput::FPS = [] {
        return RecordInfoManager::IsPlay() ? SimulationInput::FPS : std::nullopt;
    };
    Ports::RecordFileTools::LessenCompressSize = RecordFileTools::LessenCompressSize;
    RegisterRecordHelper();
    PanelClasses::Add<SimulationPlayPanel, RunScenePanel, BattleServerWatchPlayPanel>();
}
