/*
 * Checks the sound engine by what it would let a player hear. Most tests write small banks and WAV
 * tones into a temporary folder, let SDL's disk driver record the mix there, and compare the
 * loudest recorded value with the expected product of tone, level, volume and attenuation. The
 * test of layers renders the mix itself on a second thread, the one of bad lines needs no output,
 * and the Opus test builds an Ogg file in memory for the reader alone.
 */
#include "base/files.h"
#include "base/log.h"
#include "engine/sound/opus_sound.h"
#include "engine/sound/sound.h"
#include <atomic>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <opus/opus.h>
#include <thread>
#include <unistd.h>

namespace {
// Uses a loudspeaker that writes its output to a file.
class SoundThreads : public testing::Test {
protected:
    // The variables must be set before an engine opens its device, as SDL reads them then. With a
    // delay of 1 millisecond per block of 1024 samples, the recording runs much faster than real
    // time.
    SoundThreads() {
        std::filesystem::create_directories(folder + "/update");
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", (folder + "/heard").c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "1", 1);
        // A tenth of a second of a constant 0.5, in 16 bits.
        const std::string head(
            "RIFF\xa4\x25\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x80\xbb\0\0\0\x77\1\0\2\0\x10\0data\x80\x25\0\0", 44);
        std::string tone = head, high = head;
        for (int i = 0; i < 4800; ++i) {
            // The length is given because the text begins with a zero byte, which would otherwise
            // end it. `high` changes between -0.5 and 0.5 with each sample, the highest frequency
            // that fits into this rate.
            tone += std::string("\0\x40", 2);
            high += std::string(i % 2 ? "\0\x40" : "\0\xc0", 2);
        }
        WriteFile(folder + "/tone.wav", tone);
        WriteFile(folder + "/high.wav", high);
    }

    ~SoundThreads() override { std::filesystem::remove_all(folder); }

    // The loudest of the next samples.
    float Heard() {
        // Skips 40000 bytes, or 5000 pairs of floats, so that blocks mixed before the call and
        // glides of 0.02 seconds are past. The 60000 bytes read then end exactly at the 100000
        // waited for.
        const auto size = [&] { return std::filesystem::file_size(folder + "/heard"); };
        const auto before = size();
        while (size() < before + 100000) usleep(1000);
        std::ifstream recording(folder + "/heard", std::ios::binary);   // the file keeps growing
        recording.seekg(std::streamoff(before + 40000));
        std::array<float, 15000> samples{};
        recording.read(reinterpret_cast<char*>(samples.data()), sizeof samples);
        return *std::ranges::max_element(samples);
    }

    // The process number keeps tests that run at the same time out of each other's folders.
    std::string folder = std::filesystem::temp_directory_path() / ("sound" + std::to_string(getpid()));
};

TEST_F(SoundThreads, EventsOfLoadedBanksAreHeard) {
    WriteFile(folder + "/Lobby.bank",
              "# the lobby\nStart tone.wav loop volume=Volume off=Music\nExit stop Start\n");
    SoundEngine sound(SoundEngine::Output::Loudspeaker);
    ASSERT_TRUE(sound.SetBasePath(folder));
    // The bank isn't loaded yet, so this finds no line and makes no sound later either.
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
    // At distance 20 the attenuation is 0.5, and Volume is still 0.5: 0.5 * 0.5 * 0.5 = 0.125 on
    // the right, the louder side.
    sound.PostEvent("Start", 7, {20, 0, 0});
    EXPECT_NEAR(Heard(), 0.125f, 0.01f);
    // This is the second load, so the first unload leaves the bank and only the next one ends its
    // sound.
    sound.LoadBank("Lobby");
    sound.UnloadBank("Lobby");
    EXPECT_TRUE(sound.IsBankLoaded("Lobby"));
    sound.UnloadBank("Lobby");
    EXPECT_EQ(Heard(), 0);
}

TEST_F(SoundThreads, MusicFadesAndFollowsStates) {
    // -6.0206 decibels are a factor of 0.5, so Calm is heard at 0.25. "./tone.wav" is the same
    // sound under another path, which makes Play() treat it as a different file.
    WriteFile(folder + "/Music.bank", "* as=Music\n"
                                      "Calm tone.wav loop level=-6.0206 fade=0.02\n"
                                      "Fight ./tone.wav loop fade=0.02 when=Mood:Fight,End\n"
                                      "Later tone.wav loop wait=60\n");
    SoundEngine sound(SoundEngine::Output::Loudspeaker);
    ASSERT_TRUE(sound.SetBasePath(folder));
    sound.LoadBank("Music");
    sound.PostEvent("Calm");
    EXPECT_NEAR(Heard(), 0.25f, 0.01f);
    sound.PostEvent("Calm");   // it continues, and isn't played twice
    EXPECT_NEAR(Heard(), 0.25f, 0.01f);
    sound.PostEvent("Fight");
    // Fight has ended Calm, as both play as Music, but isn't audible itself until Mood is Fight or
    // End.
    EXPECT_EQ(Heard(), 0);
    sound.SetState("Mood", "End");
    EXPECT_NEAR(Heard(), 0.5f, 0.01f);
    // Ends Fight and then waits for 60 seconds, about 2800 blocks, while Heard() only takes some
    // 12.
    sound.PostEvent("Later");
    EXPECT_EQ(Heard(), 0);
}

TEST_F(SoundThreads, LayersOfAnEventBeginTogether) {
    std::string opposite = ReadFile(folder + "/tone.wav").value();   // together, the two are silent
    // The samples begin at byte 44 with their low byte first, so byte 45 is the first high one.
    // Changing it from 0x40 to 0xc0 turns 0.5 into -0.5.
    for (std::size_t i = 45; i < opposite.size(); i += 2) opposite[i] = '\xc0';
    WriteFile(folder + "/opposite.wav", opposite);
    WriteFile(folder + "/Music.bank", "Start tone.wav loop\nStart opposite.wav loop\n");
    // Whether a block is rendered between two layers is a matter of timing, so one round would
    // prove little. If only the first layer were in a block, 0.5 would be heard.
    for (int i = 0; i < 20; ++i) {
        SoundEngine sound(SoundEngine::Output::Rendered);
        ASSERT_TRUE(sound.SetBasePath(folder));
        sound.LoadBank("Music");
        std::atomic_bool isOver = false;
        // Written by the other thread alone and read after join(), so it needn't be atomic.
        float loudest = 0;
        std::thread loudspeaker([&] {
            std::array<float, 64> out;
            while (!isOver) {
                sound.Render(out);
                loudest = std::max(loudest, *std::ranges::max_element(out));
            }
        });
        sound.PostEvent("Start");
        usleep(1000);
        isOver = true;
        loudspeaker.join();
        EXPECT_LT(loudest, 0.01f);
    }
}

TEST_F(SoundThreads, WildcardEventsPlayAndTheMixIsLimited) {
    WriteFile(folder + "/Lobby.bank", "Hint_* tone.wav loop most=3\nHint_Quiet tone.wav level=-200\n");
    SoundEngine sound(SoundEngine::Output::Loudspeaker);
    ASSERT_TRUE(sound.SetBasePath(folder));
    sound.LoadBank("Lobby");
    // Its own line comes before the wildcard, and -200 decibels are a factor of 10^-10.
    sound.PostEvent("Hint_Quiet");
    EXPECT_NEAR(Heard(), 0, 0.01f);
    sound.PostEvent("Hint_Shop_Open");
    EXPECT_NEAR(Heard(), 0.5f, 0.01f);
    // The three names count separately for `most`. If Hint_Chat comes before Hint_Bag was first
    // mixed, Play() drops it as the same file twice, but a sum of 1.0 is still over the limit.
    sound.PostEvent("Hint_Bag");
    sound.PostEvent("Hint_Chat");
    EXPECT_NEAR(Heard(), 0.98f, 0.01f);   // and not 1.5
}

TEST_F(SoundThreads, HighFrequenciesCanBeMuffled) {
    WriteFile(folder + "/Lobby.bank", "Wind high.wav loop\nDead muffle 700\nAlive muffle 20000\n");
    SoundEngine sound(SoundEngine::Output::Loudspeaker);
    ASSERT_TRUE(sound.SetBasePath(folder));
    sound.LoadBank("Lobby");
    sound.PostEvent("Wind");
    EXPECT_NEAR(Heard(), 0.5f, 0.01f);
    sound.PostEvent("Dead");
    // Five calls take about 60 blocks. The filter closes by an eighth of the rest per block, and
    // needs about 40 to open again.
    for (int i = 0; i < 5; ++i) Heard();   // the filter takes a moment
    EXPECT_LT(Heard(), 0.05f);
    sound.PostEvent("Alive");
    for (int i = 0; i < 5; ++i) Heard();
    EXPECT_NEAR(Heard(), 0.5f, 0.01f);
}

// An update brings a bank for existing sounds, and a sound for an existing bank.
TEST_F(SoundThreads, UpdatesReplaceBanksAndSoundsSeparately) {
    // The old bank names a sound that only the update has, and Other exists only as an old bank,
    // so each of the two engines needs both paths.
    WriteFile(folder + "/Lobby.bank", "Start none.wav\n");
    WriteFile(folder + "/update/Lobby.bank", "Start tone.wav loop\n");
    WriteFile(folder + "/Other.bank", "Other none.wav loop\n");
    std::filesystem::copy(folder + "/tone.wav", folder + "/update/none.wav");
    for (const std::string name : {"Lobby", "Other"}) {
        SoundEngine sound(SoundEngine::Output::Loudspeaker);
        ASSERT_TRUE(sound.SetBasePath(folder) && sound.AddBasePath(folder + "/update"));
        sound.LoadBank(name);
        sound.PostEvent(name == "Lobby" ? "Start" : "Other");
        EXPECT_NEAR(Heard(), 0.5f, 0.01f) << name;
    }
}

TEST(OpusSounds, AreReadFromOggFiles) {
    constexpr int frame = 960, frames = 60;   // more sizes than fit into a page, if the packets are long
    OpusEncoder* const encoder = opus_encoder_create(48000, 1, OPUS_APPLICATION_AUDIO, nullptr);
    opus_encoder_ctl(encoder, OPUS_SET_BITRATE(256000));
    std::vector<std::string> packets{std::string("OpusHead\1\1\x38\1\x80\xbb\0\0\0\0\0", 19), "OpusTags"};
    for (int i = 0; i < frames; ++i) {
        std::vector<float> tone(frame);
        for (int j = 0; j < frame; ++j) tone[j] = 0.5f * std::sin(float(i * frame + j) * 0.05f);
        // Room for the largest packet expected; the encoder returns the length that it really
        // used.
        std::string packet(4000, 0);
        packet.resize(opus_encode_float(encoder, tone.data(), frame,
                                        reinterpret_cast<unsigned char*>(packet.data()), 4000));
        packets.push_back(packet);
    }
    opus_encoder_destroy(encoder);

    // Pages of ten sizes, wherever packets end; the last page contains the number of samples.
    std::string sizes, all, file;
    for (const std::string& packet : packets) {
        // A packet is stored as sizes of 255 and a last one below 255, which marks its end: 640
        // bytes give 255, 255, 130, and 510 give 255, 255, 0.
        sizes += std::string(packet.size() / 255, char(255)) + char(packet.size() % 255);
        all += packet;
    }
    // 57600 - 500 = 57100, so the end lies within the last packet and the reader has to cut it.
    constexpr int end = frame * frames - 500;
    for (std::size_t at = 0; at < sizes.size(); at += 10) {
        const std::string part = sizes.substr(at, 10);
        std::size_t length = 0;
        for (const char size : part) length += static_cast<unsigned char>(size);
        std::string page("OggS", 4);
        page.resize(27);
        // The lowest byte comes first.
        for (int i = 0; i < 4; ++i) page[6 + i] = char(end >> 8 * i);
        page[26] = char(part.size());
        file += page + part + all.substr(0, length);
        all.erase(0, length);
    }

    const auto sound = ReadOpus(file);
    ASSERT_TRUE(sound);
    // The two packets at the front describe the sound and aren't part of it.
    EXPECT_EQ(sound->packets.size(), std::size_t(frames));
    OpusReader reader(sound);
    for (int turn = 0; turn < 2; ++turn) {   // the second time, it starts again
        std::size_t count = 0;
        float most = 0;
        for (std::vector<float> piece; reader.Next(piece); count += piece.size())
            most = std::max(most, *std::ranges::max_element(piece));
        // The first 312 samples are skipped, as the head demands, which leaves 56788 for each
        // side.
        EXPECT_EQ(count, std::size_t(2 * (end - 312)));
        EXPECT_NEAR(most, 0.5f, 0.05f);
    }
    // The cuts leave nothing, or end within the 27 bytes of the page's head, its ten sizes, or its
    // content.
    for (const std::size_t cut : {0, 20, 30, 60, 500}) ReadOpus(file.substr(0, cut));   // must not crash
    EXPECT_FALSE(ReadOpus("RIFF"));
}

// Without output there is no mixer, but banks are still read. The three lines fail because one has
// no effect, one stops nothing, and one has an unknown word.
TEST_F(SoundThreads, UpdatedBanksComeFirstAndBadLinesAreLogged) {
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
