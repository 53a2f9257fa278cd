/*
 * Measures the memory for debug users and uploads the samples when a battle ends. A timer makes
 * GameMemoryBusiness pass the device's value to GameMemoryDataMgr, which updates the model's
 * notifiers, and these make an open GameMemoryPanel rewrite its text. After a battle the samples
 * are turned into a text, handed to the uploader and cleared, so the next report starts afresh.
 */
#include "platform/diagnostics/game_memory.h"
#include "core/app/ports.h"
#include "core/events/game_event_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/events.h"
#include "core/start/game_app.h"
#include "core/ui/ui_tools.h"
#include "platform/device/device.h"
#include "platform/diagnostics/events.h"
#include "platform/uploads/data_collect_mgr.h"

using namespace GameUI;

std::string GameMemoryModel::ToString() const {
    return Format("GameMemoeyInfo_=_Peak_=_{0}_Average_=_{1}_Current_=_{2}", PeakMemory.Value(),
                  AverageMemory.Value(), CurMemory.Value());
}

void GameMemoryDataMgr::Add(int memory) {
    totalMemory_ += memory;
    GameMemoryModel& model = *gameMemoryModel;
    model.CurMemory.SetValue(memory);
    model.PeakMemory.SetValue(std::max(model.PeakMemory.Value(), memory));
    // The new sample isn't in the list yet, hence the 1: for 100, 300 and 200 the third call gives
    // 600 / (2 + 1) = 200. Fractions are dropped.
    model.AverageMemory.SetValue(int(totalMemory_ / (memory_.size() + 1)));
    // Keeps the peak and average as they were at this sample, so the report shows how they
    // developed.
    memory_.push_back({memory, model.PeakMemory.Value(), model.AverageMemory.Value()});
}

void GameMemoryDataMgr::Clear() {
    totalMemory_ = 0;
    memory_.clear();
    // The peak has to be reset too, since Add compares new samples with the old value.
    for (auto* const value :
         {&gameMemoryModel->CurMemory, &gameMemoryModel->PeakMemory, &gameMemoryModel->AverageMemory})
        value->SetValue(0);
}

std::string GameMemoryDataMgr::File() const {
    std::string text;
    int index = 0;
    for (const MemoryParam& sample : memory_)
        text +=
            Format("<{0}:{1}:{2}:{3}>\n", index++, sample.CurMemory, sample.PeakMemory, sample.AverageMemory);
    return text;
}

void GameMemoryBusiness::OnStart() {
    // For other users nothing is started, and timer_ stays null, which tells OnEnd that there is
    // nothing to stop.
    if (!DefineConfigMgr::DebugUser) return;
    timer_ = GameApp::AddTimer(interval, bind<&GameMemoryBusiness::OnTime>(this), true);
    // The device measures at the same interval as the timer that reads its value.
    Device::Instance().StartCalcMemory(interval);
    Listen<&GameMemoryBusiness::OnBattleEnd>(LevelEventDefine::BATTLE_INS_END);
}

void GameMemoryBusiness::OnEnd() {
    if (!timer_) return;
    GameApp::RemoveTimer(std::exchange(timer_, nullptr));
    Device::Instance().StopCalcMemory();
}

void GameMemoryBusiness::OnTime() {
    GameMemoryDataMgr::Instance().Add(Device::Instance().GetGameUsedMemory());
}

void GameMemoryBusiness::OnBattleEnd() {
    GameMemoryDataMgr& samples = GameMemoryDataMgr::Instance();
    if (std::string file = samples.File(); !file.empty()) {
        const auto player = Ports::SummonerMgr::Player();
        const Ref<CollectTask> task = make<CollectTask>();
        task->key = Format("Memory/{0}/{1}/{2}", UIToolsOld::DayTime(), player ? player->second : "NoName",
                           UIToolsOld::TimeNow() + "_memory.txt");
        // Logged before the text is moved into the task, as its size can't be relied on
        // afterwards.
        GameLogging::Info("Uploading the memory report as {0} ({1} bytes)", task->key, file.size());
        task->data = std::move(file);
        try {
            DataCollectMgr::Instance().Upload(UploadToolType::ClientSignMeomoryDatasOnly, task);
        } catch (const std::exception& error) {
            GameLogging::Warn("Can't upload the memory report: {0}", error.what());
        }
        Raise(BattleEvent::BATTLE_END_UPLOAD_MEMORYKEY, task->key);
    }
    // Done even if the upload threw, so the samples of one battle don't get into the report of the
    // next.
    samples.Clear();
}

void GameMemoryPanel::OnShow() {
    GameMemoryModel& model = *GameMemoryDataMgr::Instance().gameMemoryModel;
    // One handler serves the three values, because it rewrites the whole text from the model.
    for (auto* const value : {&model.AverageMemory, &model.CurMemory, &model.PeakMemory})
        value->AddListener(whileShown.bind<&GameMemoryPanel::OnChange>(this));
}

void GameMemoryPanel::OnChange() {
    memoryInfoText->SetText(GameMemoryDataMgr::Instance().gameMemoryModel->ToString());
}
