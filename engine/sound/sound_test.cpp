#include "base/log.h"
#include "engine/files.h"
#include "engine/sound/sound.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {
// With a loudspeaker that writes what is heard to a file.
class SoundThreads : public testing::Test {
protected:
    SoundThreads() {
        std::filesystem::create_directories(folder + "/update");
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", (folder + "/heard").c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "1", 1);
        // A tenth of a second of a constant 0.5, in 16 bits.
        std::string wav(
            "RIFF\xa4\x25\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x80\xbb\0\0\0\x77\1\0\2\0\x10\0data\x80\x25\0\0", 44);
        for (int i = 0; i < 4800; ++i) wav += std::string("\0\x40", 2);
        WriteFile(folder + "/tone.wav", wav);
    }
    ~SoundThreads() override { std::filesystem::remove_all(folder); }

    // The loudest sample of what comes now.
    float Heard() {
        const auto size = [&] { return std::filesystem::file_size(folder + "/heard"); };
        const auto before = size();
        while (size() < before + 100000) usleep(1000);
        std::ifstream heard(folder + "/heard", std::ios::binary);   // which goes on growing
        heard.seekg(std::streamoff(before + 40000));
        std::array<float, 15000> samples{};
        heard.read(reinterpret_cast<char*>(samples.data()), sizeof samples);
        return *std::ranges::max_element(samples);
    }
    std::string folder = std::filesystem::temp_directory_path() / ("sound" + std::to_string(getpid()));
};

TEST_F(SoundThreads, EventsOfLoadedBanksAreHeard) {
    WriteFile(folder + "/Lobby.bank",
              "# the lobby\nStart tone.wav loop volume=Volume off=Music\nExit stop Start\n");
    SoundEngine sound(true);
    ASSERT_TRUE(sound.SetBasePath(folder));
    sound.PostEvent("Start");
    EXPECT_EQ(Heard(), 0);
    sound.LoadBank("Lobby");
    sound.PostEvent("Start");
    EXPECT_NEAR(Heard(), 0.5f, 0.01f);
    sound.SetParameter("Volume", 0.5f);
    EXPECT_NEAR(Heard(), 0.25f, 0.01f);
    sound.SetState("Music", "Off");
    EXPECT_EQ(Heard(), 0);
    sound.SetState("Music", "On");
    sound.PostEvent("Exit");
    EXPECT_EQ(Heard(), 0);
    sound.PostEvent("Start", 7, {40, 0, 0});
    EXPECT_NEAR(Heard(), 0.125f, 0.01f);
    sound.LoadBank("Lobby");
    sound.UnloadBank("Lobby");
    EXPECT_TRUE(sound.BankLoaded("Lobby"));
    sound.UnloadBank("Lobby");
    EXPECT_EQ(Heard(), 0);
}

TEST_F(SoundThreads, UpdatedBanksComeFirstAndWrongLinesAreTold) {
    WriteFile(folder + "/Lobby.bank", "Start old.wav\n");
    WriteFile(folder + "/update/Lobby.bank", "Start\nStop stop\nBell ../tone.wav twice\n");
    SoundEngine sound;
    EXPECT_TRUE(sound.SetBasePath(folder) && sound.AddBasePath(folder + "/update"));
    EXPECT_FALSE(sound.AddBasePath(folder + "/none"));
    LogCapture log;
    sound.LoadBank("Lobby");
    ASSERT_EQ(log.Lines().size(), 3u);
    EXPECT_EQ(log.Lines()[2], folder + "/update/Lobby.bank:3: not an event: Bell ../tone.wav twice");
}
}   // namespace
