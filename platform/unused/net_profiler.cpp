#include "platform/unused/net_profiler.h"
#include "base/game_time.h"
#include "core/ui/ui_tools.h"
#include "native/packages/file_manager.h"

void NetProfiler::Record(bool bSend, int msgID, int msgSize, int deltaTime) {
    messages_.push_back({bSend, msgID, msgSize, int(Clocks::Client().Now()), deltaTime});
}

std::string NetProfiler::Save() {
    std::string text;
    int index = 0;
    for (const NetInfo& info : messages_)
        text += Format("<{0}:{1}:{2}:t{3}:l{4}:#{5}>\n", index++, info.timestamp, info.send ? "s" : "r",
                       info.msgID, info.msgSize, info.deltaTime);
    FileManager& files = FileManager::Instance();
    const std::string file = files.GetCachePath(UIToolsOld::TimeNow() + "_net.txt");
    files.WriteFile(file, text);
    Clear();
    return file;
}
