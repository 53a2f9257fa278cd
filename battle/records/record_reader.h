#pragma once
#include "battle/records/record_info.h"
#include "core/app/universe_parts.h"

// What the tester's panel hears of what he asked for.
using PlayStateCallback = std::function<void(SimulationPlayState)>;

// Loads the record that is played, one part after the other, a little ahead of what is played. A damaged one
// is played up to there.
class RecordReadFileBusiness final : public BaseGameBusiness, public IUpdate {
public:
    static constexpr int limitCache = 250,
                         limitOnceCache = 150;   // packages ahead of the replay, and read at once

private:
    void OnStart() override;
    void OnUpdate(float) override;

    void OnPlay(const PlayStateCallback& told);
    void OnRunSceneInvoke(const RunSceneData& scene);
    void ReadContents();
    bool OnNextPart();   // false: there is none
    void ReadPackages();
    void OnDamaged();

    // A worker reads and unpacks the part.
    struct Part {
        std::string path, bytes;
        bool whole = true;
        std::atomic<bool> loaded = false;
    };
    std::shared_ptr<Part> part_;
    std::string_view rest_;   // of it
    bool reading_ = false;
    int playFileIndex_ = 0;
    std::int64_t filePosition_ = 0;   // where it begins
};
