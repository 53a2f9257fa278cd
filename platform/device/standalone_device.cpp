/*
 * Answers the device queries of a desktop from SystemInfo, the engine's input and the version
 * file, and restarts the program by replacing its own process.
 */
#include "platform/device/standalone_device.h"
#include "base/files.h"
#include "base/numbers.h"
#include "base/regex.h"
#include "core/assets/prefs_data_manager.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "platform/device/device_mono.h"
#include "platform/device/system_info.h"
#include <unistd.h>

int StandaloneDevice::GetCpuCurFreq() { return SystemInfo::Get().processorFrequency; }
int StandaloneDevice::GetRamTotalMemSize() { return SystemInfo::Get().systemMemorySize; }

int StandaloneDevice::GetAppVersionCode() {
    static const Regex code(R"re("versionCode" value="(\d+)")re");
    const auto found =
        code.Matches(IFS_LoadFileContent(FileManager::GetIFSWorkPath("XML/VersionConfig.xml")).value_or(""));
    // A missing file is searched as empty text, so no file, no match and an unreadable number all
    // give 1.
    return found.empty() ? 1 : ParseNumber<int>(*found[0].groups[1]).value_or(1);
}

std::string StandaloneDevice::GetDeviceUA() {
    const SystemInfo& info = SystemInfo::Get();
    return Format("operatingSystem: {0}\nprocessorType: {1}\ngraphicsDeviceName: {2}\n", info.operatingSystem,
                  info.processorType, info.graphicsDeviceName);
}

void StandaloneDevice::GameStart() {
    DeviceMono::Instance().OnDeviceEvent(DeviceMono::EventToJson("SplashScreenOk"));
}

void StandaloneDevice::RestartApp() {
    // execv discards the process without running destructors or exit handlers, so preferences and
    // buffered output must be written before it.
    PrefsDataManager::Save();
    std::fflush(nullptr);
    std::string line = ReadFile("/proc/self/cmdline").value_or("");   // each argument ends with a 0
    std::vector<char*> arguments;
    // The pointers lead into `line`, which must stay unchanged until execv. With "game\0-x\0", 8
    // characters long, arguments start at 0 and 5, and the next start, 8, ends the loop.
    for (std::size_t at = 0; at < line.size(); at = line.find('\0', at) + 1) arguments.push_back(&line[at]);
    arguments.push_back(nullptr);
    // More than the closing null means that a command line was read. execv returns only when it
    // fails, and then the program just quits.
    if (arguments.size() > 1) execv("/proc/self/exe", arguments.data());
    GameApp::Quit();
}

bool StandaloneDevice::CopyTextToClipboard(const std::string& text) {
    Engine::Get().Input().SetClipboard(text);
    return true;
}

std::string StandaloneDevice::GetTextFromClipboard() { return Engine::Get().Input().GetClipboard(); }
