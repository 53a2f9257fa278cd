/*
 * Steps a server battle while the client runs, notes the client's sound moment by moment, then
 * replays the notes through separate rendering engines to compare loudness. Note packs new events,
 * the listener and two states into a Moment; Hear feeds the moments in order to a fresh engine and
 * measures the result. Each mix replays the same moments, so levels of different mixes match by
 * index and differ only through the events let in. Recording must be finished before the first
 * Hear.
 */
#include "app/battle_road.h"
#include "base/files.h"
#include "core/sound/wwise_controller.h"
#include <cmath>
#include <ctime>

namespace {
// A minute of a battle in which all ten heroes meet in the middle. The client's sound events are recorded,
// and mixed afterwards: all of them, and parts. SHOW=folder saves the results as files to listen to.
struct SoundRoadThreadsTest : BattleRoad {
    using Posted = SoundEngine::Posted;

    struct Moment {
        std::vector<Posted> events;
        Vector3 listener;
        std::string ambient, stage;
    };

    struct Heard {
        std::vector<float> samples;   // left and right alternate
        double milliseconds = 0;      // processor time for each 1/60 second of sound
        std::vector<double> levels;   // loudness of each tenth of a second, in decibels
    };

    static constexpr int frame = 20, minute = 60'000 / frame;   // milliseconds; frames

    void Note() {
        const SoundEngine& sound = WwiseController::Instance().Sound();
        Moment& moment = moments.emplace_back();
        // Recent may still hold events from an earlier call; the number check keeps them from
        // being copied twice. This relies on numbers rising, with the newest event last.
        for (const Posted& event : sound.Recent())
            if (event.number > noted_) moment.events.push_back(event);
        if (!sound.Recent().empty()) noted_ = sound.Recent().back().number;
        moment.listener = sound.Listener();
        moment.ambient = sound.State("Ambient");
        moment.stage = sound.State("Stage");
    }

    template <class Which> Heard Hear(const char* name, const Which& which) const {
        SoundEngine sound(SoundEngine::Output::Rendered);
        sound.SetBasePath(AssetFolder() + "/Audio");
        for (const char* const bank : {"Audio_Control", "Music_Lobby", "Battle"}) sound.LoadBank(bank);
        // The test discards whatever was noted before its minute begins, so the music is started
        // here, and only in a mix whose filter accepts it.
        if (which("Battle_Start")) sound.PostEvent("Battle_Start");   // its music
        Heard heard;
        // 48 samples a millisecond for two channels: 20 * 48 * 2 = 1920 floats for each moment.
        std::array<float, frame * 48 * 2> out;
        for (const Moment& moment : moments) {
            const double before = Busy();
            sound.SetListener(moment.listener);
            sound.SetState("Ambient", moment.ambient);
            sound.SetState("Stage", moment.stage);
            for (const Posted& event : moment.events)
                if (which(event.event)) sound.PostEvent(event.event, event.object, event.position);
            sound.Render(out);
            // Averages over the moments and scales 20 ms down to 1/60 second: 1.2 ms of work per
            // moment gives 1.2 * 1000 / 60 / 20 = 1.
            heard.milliseconds += (Busy() - before) * 1000 / 60 / frame / double(moments.size());
            heard.samples.insert(heard.samples.end(), out.begin(), out.end());
        }
        // 4800 samples for each of two channels; a shorter remainder at the end gets no level.
        constexpr std::size_t tenth = 9600;
        for (std::size_t at = 0; at + tenth <= heard.samples.size(); at += tenth) {
            // Keeps the logarithm finite: complete silence gives -120 decibels instead of minus
            // infinity.
            double sum = 1e-12;
            for (std::size_t i = at; i < at + tenth; ++i)
                sum += std::pow(double(heard.samples[i]), 2) / tenth;
            heard.levels.push_back(10 * std::log10(sum));
        }
        if (const char* const folder = std::getenv("SHOW"))
            Write(heard.samples, Format("{0}/{1}.wav", folder, name));
        return heard;
    }

    static double Busy() {   // this thread's processor time in milliseconds, whatever else runs
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
    }

    static void Write(const std::vector<float>& samples, const std::string& path) {
        // Two bytes per sample; the RIFF size leaves out the first 8 of the 44 header bytes, hence
        // 36.
        const auto size = std::uint32_t(samples.size() * 2), all = size + 36;
        // The length is explicit because the text contains zero bytes, which would otherwise end
        // it early.
        std::string file("RIFF....WAVEfmt \x10\0\0\0\1\0\2\0\x80\xbb\0\0\0\xee\2\0\4\0\x10\0data....", 44);
        std::memcpy(&file[4], &all, 4);
        std::memcpy(&file[40], &size, 4);
        for (const float sample : samples) {
            // Without the clamp, 1.2 would become 39320, too big for 16 bits, and wrap to -26216.
            const auto value = std::int16_t(std::lround(std::clamp(sample, -1.f, 1.f) * 32767));
            file.append(reinterpret_cast<const char*>(&value), 2);
        }
        WriteFile(path, file);
    }

    std::vector<Moment> moments;

private:
    int noted_ = 0;   // number of the last event
};

TEST_F(SoundRoadThreadsTest, ThePlayersHeroIsAudibleInATeamFight) {
    EnterBattle();
    server.Do([](DevServer::World& world) {
        world.battles.Do([](Combat::Session& battle) { battle.PlayAutomatically(); });
        world.battles.RunFramesAndStop(0);
    });
    HurryBattle(4 * Combat::minute);
    Wait(200);
    // Moves noted_ past the events so far; clearing moments then drops them for good.
    Note();
    moments.clear();
    while (int(moments.size()) < minute) {
        // Two server frames for every five moments, so 1200 over the 3000 moments.
        if (moments.size() % 5 == 0)
            server.Do([](DevServer::World& world) { world.battles.RunFramesAndStop(2); });
        Wait(1);
        Note();
    }

    const auto ofOthers = [](const std::string& event) {
        return event.starts_with("others_") || event.starts_with("step_");
    };
    const Heard all = Hear("battle", [](const std::string&) { return true; }),
                others = Hear("others", ofOthers), own = Hear("own", [&](const std::string& event) {
                                                       return event != "Battle_Start" && !ofOthers(event);
                                                   });
    // The projection compares magnitudes but yields the signed sample, so abs is needed again
    // below.
    const auto loudest =
        std::ranges::max_element(all.samples, {}, [](float sample) { return std::abs(sample); });
    EXPECT_LE(std::abs(*loudest), 0.981f) << "it is cut off";
    constexpr double loudLevel = -30, maxDifference = 6;   // decibels
    int ownCount = 0, heardCount = 0, othersCount = 0;
    for (std::size_t i = 0; i < own.levels.size(); ++i) {
        othersCount += others.levels[i] > loudLevel;
        ownCount += own.levels[i] > loudLevel;
        // With own at -28, others at -23 still count as heard (-28 > -29), but others at -21 do
        // not.
        heardCount += own.levels[i] > loudLevel && own.levels[i] > others.levels[i] - maxDifference;
    }
    EXPECT_GT(ownCount, 20);
    EXPECT_GT(othersCount, 20);
    EXPECT_GT(heardCount, ownCount * 0.9) << "others are too loud";
    EXPECT_LT(all.milliseconds, 2) << "in an optimized build it is a tenth of that";
    RecordProperty("milliseconds", std::to_string(all.milliseconds));
}
}   // namespace
