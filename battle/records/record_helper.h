#pragma once
#include "battle/records/events.h"
#include "battle/records/record_info.h"
#include "core/events/ui_event_manager.h"

struct SettingConfig;

// What the client does and hears comes into the record through here; nothing does while it doesn't record.
struct RecordHelper {
    template <class Input> static void Record(const Input& input) {
        if (!RecordInfoManager::CanRec()) return;
        FrameData data = EncodeData(input);
        Raise(NormalEvent::RECORD_REC_FRAMEDATA, EventArg::Record(data));
    }
    // Notes what comes on any thread.
    template <class Input> static void RecordLater(const Input& input) {
        if (RecordInfoManager::CanRec())
            UIEventManager::Instance().RaiseAsyncEvent(NormalEvent::RECORD_REC_FRAMEDATA, EncodeData(input));
    }
    static void RecSettingConfig(const SettingConfig& settings);
    static void OnSettingConfig(SettingConfig& settings, std::string_view record);   // takes them over
};
void RegisterRecordHelper();   // connects those who call it by a port
