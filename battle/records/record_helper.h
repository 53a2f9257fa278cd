#pragma once
#include "battle/records/events.h"
#include "battle/records/record_info.h"
#include "core/events/ui_event_manager.h"

struct SettingConfig;

// Records what the client does and receives. Does nothing unless recording is on.
struct RecordHelper {
    template <class Input> static void Record(const Input& input) {
        if (!RecordInfoManager::CanRec()) return;
        FrameData data = EncodeData(input);
        Raise(NormalEvent::RECORD_REC_FRAMEDATA, EventArg::Record(data));
    }

    // Can be called from any thread.
    template <class Input> static void RecordLater(const Input& input) {
        if (RecordInfoManager::CanRec())
            UIEventManager::Instance().RaiseAsyncEvent(NormalEvent::RECORD_REC_FRAMEDATA, EncodeData(input));
    }

    static void RecRunScene(SceneType scene, const std::string& text);
    static void RecSettingConfig(const SettingConfig& settings);
    // Applies recorded settings. Those that an older recording lacks stay as they are.
    static void OnSettingConfig(SettingConfig& settings, std::string_view record);
};

void RegisterRecordHelper();   // connects the callers that use ports
