#include "base/fuzz.h"
#include "battle/records/bytes.h"
#include "battle/records/record_files.h"

// Parts of records may contain any bytes if the client was killed while writing.
FUZZ(RecordParts) {
    const auto decode = [](const FrameData& data, auto... inputs) { (DecodeData(inputs, data), ...); };
    try {
        while (!bytes.empty())
            for (const FrameData& data : TakePackage(bytes).lstFrameData)
                decode(data, RunSceneData(), UDPData(), CombatHeartData(), LobbyMsgData(), CombatMsgData(),
                       SettingConfigRecord(), FingerDataList(), FPSData());
    } catch (const EndOfBytes&) {
    }
}
