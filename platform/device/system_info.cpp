/*
 * Collects facts about the machine from Linux's /proc, /sys and /etc, from SDL and from OpenGL.
 * The constructor does all the reading, through the small file helpers, and Get() hands out one
 * shared instance. The first call therefore fixes the values, and the graphics name is found only
 * if a drawing context is current by then.
 */
#include "platform/device/system_info.h"
#include "base/format.h"
#include "base/numbers.h"
#include "base/singleton.h"
#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <algorithm>
#include <fstream>
#include <openssl/sha.h>
#include <sys/utsname.h>
#include <unistd.h>

namespace {
// Empty if the file can't be opened.
std::string FirstLine(const char* path) {
    std::string line;
    std::getline(std::ifstream(path), line);
    return line;
}

// The value after `name` and a separator, in a file with one entry per line.
std::string Entry(const char* path, std::string_view name) {
    // The first line that starts with `name` wins: "cpu MHz : 2400.000" gives "2400.000", for the
    // first processor listed.
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(name)) return std::string(TrimBlanks(line.substr(line.find_first_of(":=") + 1)));
    return {};
}

int MaxFrequency() {
    // The kernel states this in kHz, so 3600000 becomes 3600. Without that file, the current speed
    // in /proc/cpuinfo has to do, its fraction cut off.
    if (const auto kHz = ParseNumber<int>(FirstLine("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq")))
        return *kHz / 1000;
    return int(ParseNumber<float>(Entry("/proc/cpuinfo", "cpu MHz")).value_or(0));
}

// The same at every start, and useless to other programs.
std::string UniqueIdentifier() {
    // The user's id is mixed in, so two users of one machine get different identifiers.
    const std::string machine = "client " + FirstLine("/etc/machine-id") + std::to_string(getuid());
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(machine.data()), machine.size(), digest);
    std::string text;
    // Half of the 32 byte digest, at two hex digits a byte, makes 32 characters.
    for (int i = 0; i < 16; ++i) text += Format("{0:x2}", int(digest[i]));
    return text;
}
}   // namespace

SystemInfo::SystemInfo()
    : deviceModel(FirstLine("/sys/class/dmi/id/product_name")),
      deviceUniqueIdentifier(UniqueIdentifier()),
      processorType(Entry("/proc/cpuinfo", "model name")),
      processorCount(SDL_GetCPUCount()),
      processorFrequency(MaxFrequency()),
      systemMemorySize(SDL_GetSystemRAM()) {
    std::string system = Entry("/etc/os-release", "PRETTY_NAME");
    // os-release usually puts this value in quotes.
    std::erase(system, '"');
    utsname kernel{};
    uname(&kernel);
    operatingSystem = Format("{0} ({1} {2})", system, kernel.sysname, kernel.release);
    // Null without a drawing context.
    if (const auto* const name = glGetString(GL_RENDERER))
        graphicsDeviceName = reinterpret_cast<const char*>(name);
}

SystemInfo& SystemInfo::Get() { return Singleton<SystemInfo>::Instance(); }
