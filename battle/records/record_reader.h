#pragma once
#include "battle/records/record_info.h"
#include "core/app/universe_parts.h"
#include <atomic>
#include <memory>

// Reports the result of a request to the tester's panel.
using PlayStateCallback = std::function<void(SimulationPlayState)>;

// Loads the parts of the record being played, slightly ahead of the replay. A damaged part is played up to
// the damage.
class RecordReadFileBusiness final : public BaseGameBusiness, public IUpdate {
public:
    // Packages to load ahead, and to read at once.
    static constexpr int limitCache = 250, limitOnceCache = 150;

private:
    void OnStart() override;
    void OnUpdate(float) override;

    void OnPlay(const PlayStateCallback& callback);
    void OnRunSceneInvoke(const RunSceneData& scene);
    void ReadContents();
    bool OnNextPart();   // returns false if there is none
    void ReadPackages();
    void OnDamaged();

    // Read and decompressed by a worker thread.
    struct Part {
        std::string path, bytes;
        bool isIntact = true;
        std::atomic<bool> loaded = false;
    };

    std::shared_ptr<Part> part_;
    std::string_view unread_;   // of the part
    bool isReading_ = false;
    int playFileIndex_ = 0;
    std::int64_t filePosition_ = 0;   // where to start in the part
};
