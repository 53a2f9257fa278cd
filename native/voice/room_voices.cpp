/*
 * Connects to a voice server, sends what the microphone records in a room and plays what its other
 * members say. Callbacks of the connection queue events under a mutex; Poll() handles them, so
 * answers are reported on its caller's thread. Sounds skip the queue: Read() decodes them into one
 * voice per member, and Play() mixes these for the loudspeaker. Play() also gives the mix to the
 * echo canceller, with which Record() cleans each frame before encoding it. Poll() has to be
 * called regularly, as it also reconnects, reopens devices and ends overdue requests.
 */
#include "native/voice/room_voices.h"
#include "base/numbers.h"
#include "native/reliable_udp.h"
#include "native/voice/audio_devices.h"
#include "native/voice/echo_canceller.h"
#include "native/voice/member_voice.h"
#include "native/voice/voice_protocol.h"
#include <SDL2/SDL.h>
#include <algorithm>
#include <atomic>
#include <chrono>
#include <map>
#include <mutex>
#include <opus/opus.h>
#include <set>

using namespace Voice;
using Clock = std::chrono::steady_clock;

struct RoomVoices::Work {
    struct Device {
        bool isMicrophone;
        SDL_AudioDeviceID id = 0;
        int choices = 0;     // how many such devices there were when it was opened
        bool isOn = false;   // stays on while there is no such device
    };

    static int Switch(RoomVoices* voices, Device& device, bool on) {
        if (on == device.isOn) return Done;
        CloseAudioDevice(device.id);
        if (on) Open(voices, device);
        // If opening failed, the id is 0 and the device counts as off, so the next call tries
        // again.
        device.isOn = device.id;
        return on == device.isOn ? Done : NoDevice;
    }

    // The callbacks keep a plain pointer to the engine, so the device must be closed before the
    // engine is gone. SDL counts in bytes: 640 of them are 320 samples.
    static void Open(RoomVoices* voices, Device& device) {
        SDL_AudioSpec spec{};
        spec.freq = rate;
        spec.format = AUDIO_S16SYS;
        spec.channels = 1;
        spec.samples = frame;
        spec.userdata = voices;
        spec.callback = [](void* self, Uint8* out, int size) {
            static_cast<RoomVoices*>(self)->Play(
                {reinterpret_cast<std::int16_t*>(out), std::size_t(size) / sizeof(std::int16_t)});
        };
        if (device.isMicrophone)
            spec.callback = [](void* self, Uint8* in, int size) {
                static_cast<RoomVoices*>(self)->Record(
                    {reinterpret_cast<std::int16_t*>(in), std::size_t(size) / sizeof(std::int16_t)});
            };
        device.id = OpenAudioDevice(device.isMicrophone, spec);
        device.choices = SDL_GetNumAudioDevices(device.isMicrophone);
    }

    // Whether the sound server was restarted, or a headset was plugged in or out.
    static bool IsOutdated(const Device& device) {
        // An id of 0 also counts as stopped. So a device that is on but couldn't be reopened is
        // tried again at each check.
        return SDL_GetAudioDeviceStatus(device.id) == SDL_AUDIO_STOPPED ||
               SDL_GetNumAudioDevices(device.isMicrophone) != device.choices;
    }

    void ReopenOutdated(RoomVoices* voices) {
        constexpr std::chrono::seconds pause(3);
        if (Clock::now() < devicesCheckedAt + pause) return;
        devicesCheckedAt = Clock::now();
        for (Device* const device : {&speaker, &microphone}) {
            if (!device->isOn || !IsOutdated(*device)) continue;
            CloseAudioDevice(device->id);
            Open(voices, *device);
        }
    }

    void Connect() {
        const std::lock_guard lock(line);
        // Until Greet() sets it again, Send() drops everything, so nothing can precede the
        // greeting.
        greeted = false;
        server.Connect(address, port,
                       {.onConnect = [this] { Add({Event::Connected}); },
                        .onConnectFail = [this] { Add({Event::Lost}); },
                        .onDisconnect = [this] { Add({Event::Lost}); },
                        .onRead = [this](std::string_view bytes) { Read(bytes); }});
    }

    // What has happened on the line since the last Poll().
    struct Event {
        enum Kind { Connected, Lost, Package } kind;
        std::string package = {};
    };

    void Add(Event event) {
        const std::lock_guard lock(mutex);
        events.push_back(std::move(event));
    }

    // Sounds are decoded immediately; everything else waits for the next Poll().
    void Read(std::string_view bytes) {
        Reader message(bytes);
        // Comes before the lock, because Add() takes the same mutex. The bytes are copied, as they
        // are handled later.
        if (message.kind != Kind::Sound) return Add({Event::Package, std::string(bytes)});
        const std::lock_guard lock(mutex);
        const int member = message.Number(), package = message.Number();
        // Sounds of unknown or muted members are dropped before they can create a voice.
        const auto found = members.find(member);
        if (found != members.end() && !muted.contains(found->second))
            voices[member].Receive(package, message.rest);
    }

    void Handle(RoomVoices& engine, const Event& event) {
        switch (event.kind) {
        case Event::Connected: return Greet();
        case Event::Lost: return ReconnectSoon();
        case Event::Package: return Receive(engine, event.package);
        }
    }

    void Greet() {
        // Must precede Send(), which would drop the greeting otherwise.
        greeted = true;
        Send(Writer(Kind::Hello) << appId << appKey << openId);
        // Covers a room that was requested before the line was up, and rejoins the current one
        // after a break.
        if (!room.empty()) Ask(Kind::Join, room);
    }

    void ReconnectSoon() {
        constexpr std::chrono::seconds pause(1);
        reconnectAt = Clock::now() + pause;
        greeted = isSending = false;
    }

    void Receive(RoomVoices& engine, std::string_view package) {
        Reader message(package);
        if (message.kind == Kind::Members) {
            ReadMembers(message);
            engine.OnMembers();
        } else if (message.kind == Kind::Join || message.kind == Kind::Quit) {
            const std::string answeredRoom = message.Text();
            const int code = message.Number(), member = message.Number();
            // If the player asked for one room and then another, the answer for the first doesn't
            // start sending; only that for the second does.
            if (message.kind == Kind::Join) isSending = code == Done && answeredRoom == room;
            const auto request = std::ranges::find_if(waiting, [&](const Waiting& each) {
                return each.kind == message.kind && each.room == answeredRoom;
            });
            if (request == waiting.end()) return;   // it rejoined by itself, or the request timed out
            // Removed before the report, as the engine's handler may make a new request.
            waiting.erase(request);
            Report(engine, message.kind, code, answeredRoom, member);
        }
    }

    void ReadMembers(Reader& message) {
        const bool isCurrentRoom = message.Text() == room;
        std::map<int, std::string> names;
        while (!message.rest.empty()) {
            const int number = message.Number();
            names[number] = message.Text();
        }
        // The package has been read by now, so Play(), which needs this mutex, waits only briefly.
        const std::lock_guard lock(mutex);
        // A list for a former room is ignored.
        if (isCurrentRoom) members.swap(names);
        std::erase_if(voices, [&](const auto& voice) { return !members.contains(voice.first); });
    }

    void EndExpired(RoomVoices& engine) {
        // Reports come after the search, since a handler may add requests and so change the list
        // that is being searched.
        std::vector<Waiting> expired;
        std::erase_if(waiting, [&, now = Clock::now()](const Waiting& request) {
            if (now < request.deadline) return false;
            expired.push_back(request);
            return true;
        });
        for (const Waiting& request : expired) Report(engine, request.kind, TimedOut, request.room, 0);
    }

    // Another request may have come since, or the player may have left the room.
    void Report(RoomVoices& engine, Kind kind, int code, const std::string& answeredRoom, int member) {
        // A success is reported only while sending, a failure only while not. So if a room was
        // requested twice and joined, the timeout of the second request isn't reported.
        if (kind == Kind::Quit)
            engine.OnQuit(code, answeredRoom, member);
        else if (answeredRoom == room && isSending == (code == Done))
            engine.OnJoined(code, answeredRoom, member);
    }

    void Ask(Kind kind, const std::string& room) { Send(Writer(kind) << room); }

    void Send(const std::string& package) {
        if (greeted) server.Send(package, PacketReliability::RELIABLE_ORDERED);
    }

    ReliableUdp server;
    std::mutex line;   // keeps the microphone from sending during a connection attempt
    bool greeted = false;
    std::string address;
    int port = 0;
    std::string appId, appKey, openId;
    std::string room;   // the current room, or the one to be joined

    struct Waiting {
        Kind kind;
        std::string room;
        Clock::time_point deadline;
    };

    std::vector<Waiting> waiting;   // for a response
    // The maximum means that no attempt is due.
    Clock::time_point reconnectAt = Clock::time_point::max();
    Device speaker{.isMicrophone = false}, microphone{.isMicrophone = true};
    Clock::time_point devicesCheckedAt;

    std::mutex mutex;   // protects the next four members
    std::vector<Event> events;
    std::map<int, std::string> members;   // names by number
    std::set<std::string> muted;
    std::map<int, MemberVoice> voices;

    EchoCanceller echoCanceller;

    // Used by the microphone's thread.
    std::unique_ptr<OpusEncoder, void (*)(OpusEncoder*)> encoder{
        opus_encoder_create(rate, 1, OPUS_APPLICATION_VOIP, nullptr), opus_encoder_destroy};
    // Between calls, less than a frame, which waits for more samples.
    std::vector<std::int16_t> recorded;
    int packageNumber = 0;
    std::atomic<bool> isSending = false;   // in a room: what is recorded is sent
};

RoomVoices::RoomVoices() : work_(std::make_unique<Work>()) {
    opus_encoder_ctl(work_->encoder.get(), OPUS_SET_BITRATE(20'000));
    // During silence, the encoder then returns at most two bytes, which Record() doesn't send.
    opus_encoder_ctl(work_->encoder.get(), OPUS_SET_DTX(1));
}

// The devices are closed first, as their callbacks use the connection and the voices.
RoomVoices::~RoomVoices() {
    SetMic(false);
    SetSpeaker(false);
    work_->server.Disconnect();
}

int RoomVoices::Init(const std::string& appId, const std::string& appKey, const std::string& openId,
                     const std::string& url) {
    // The last colon precedes the port, as an IPv6 address contains others. "voice:7000" gives
    // colon 5, address "voice" and port 7000. Without a colon, the port's text is empty; the
    // limits keep substr() from throwing.
    const auto colon = std::min(url.rfind(':'), url.size());
    const auto port = ParseNumber<int>(url.substr(std::min(colon + 1, url.size())));
    std::string address = url.substr(0, colon);
    if (address.starts_with('[') && address.ends_with(']')) address = address.substr(1, address.size() - 2);
    if (!port || address.empty()) return BadAddress;
    work_->appId = appId;
    work_->appKey = appKey;
    work_->openId = openId;
    work_->address = address;
    work_->port = *port;
    work_->Connect();
    return work_->server.Status() == RakNetStatus::None ? BadAddress : Done;
}

void RoomVoices::Poll() {
    work_->ReopenOutdated(this);
    std::vector<Work::Event> events;
    {
        const std::lock_guard lock(work_->mutex);
        // Handled after the lock is released: the handlers take this mutex themselves, also
        // through calls that the engine's user makes in response.
        events.swap(work_->events);
    }
    for (const Work::Event& event : events) work_->Handle(*this, event);
    if (Clock::now() >= work_->reconnectAt) {
        // Cleared before the attempt. If that fails, its event sets a new time, a second after it
        // is handled.
        work_->reconnectAt = Clock::time_point::max();
        work_->Connect();
    }
    // Comes last, so an answer that is already here counts even if its deadline has just passed.
    work_->EndExpired(*this);
}

// Only stops the callbacks. The devices stay open and on, so Resume() can simply continue.
void RoomVoices::Pause() {
    for (const auto& device : {work_->speaker, work_->microphone})
        if (device.id) SDL_PauseAudioDevice(device.id, 1);
}

void RoomVoices::Resume() {
    for (const auto& device : {work_->speaker, work_->microphone})
        if (device.id) SDL_PauseAudioDevice(device.id, 0);
}

int RoomVoices::JoinTeamRoom(const std::string& room, int timeout) {
    if (work_->server.Status() == RakNetStatus::None || room.empty()) return NotThere;
    work_->room = room;
    work_->waiting.push_back({Kind::Join, room, Clock::now() + std::chrono::milliseconds(timeout)});
    work_->Ask(Kind::Join, room);   // if it isn't connected yet, this is sent later
    const std::lock_guard lock(work_->mutex);
    // Whom the player muted in the previous room doesn't matter here.
    work_->muted.clear();
    return Done;
}

int RoomVoices::QuitRoom(const std::string& room, int timeout) {
    if (work_->room != room) return NotThere;
    // Cleared at once, so that Greet() doesn't rejoin the room after a break.
    work_->room.clear();
    work_->isSending = false;
    const std::lock_guard lock(work_->mutex);
    work_->members.clear();
    work_->voices.clear();
    // Without a line, no server can answer. So a successful answer is queued here, and the next
    // Poll() reports it for the request below. Add() would lock the mutex a second time.
    if (!work_->greeted)
        work_->events.push_back({Work::Event::Package, Writer(Kind::Quit) << room << Done << 0});
    work_->waiting.push_back({Kind::Quit, room, Clock::now() + std::chrono::milliseconds(timeout)});
    work_->Ask(Kind::Quit, room);
    return Done;
}

int RoomVoices::SetSpeaker(bool open) { return Work::Switch(this, work_->speaker, open); }
int RoomVoices::SetMic(bool open) { return Work::Switch(this, work_->microphone, open); }

std::vector<VoiceEngine::Member> RoomVoices::Members(const std::string& room) {
    std::vector<Member> members;
    const std::lock_guard lock(work_->mutex);
    if (room == work_->room)
        for (const auto& [number, openId] : work_->members) members.push_back({number, openId});
    return members;
}

int RoomVoices::ForbidMemberVoice(int member, bool forbid, const std::string& room) {
    const std::lock_guard lock(work_->mutex);
    const auto found = work_->members.find(member);
    if (room != work_->room || found == work_->members.end()) return NotThere;
    if (forbid) {
        // Kept by name, so it still applies if the member gets another number.
        work_->muted.insert(found->second);
        // Also discards what was waiting to be played, so the silence is immediate.
        work_->voices.erase(member);
    } else {
        work_->muted.erase(found->second);
    }
    return Done;
}

void RoomVoices::Record(std::span<const std::int16_t> samples) {
    std::vector<std::int16_t>& recorded = work_->recorded;
    recorded.insert(recorded.end(), samples.begin(), samples.end());
    std::size_t offset = 0;
    // Of two and a half frames, two are handled, and the half stays for the next call.
    for (; recorded.size() - offset >= frame; offset += frame) {
        // Also done when nothing is sent, so the canceller goes on learning and keeps pace with
        // the loudspeaker.
        work_->echoCanceller.Clean(std::span<std::int16_t, frame>(recorded.data() + offset, frame));
        unsigned char sound[maxSoundBytes / 2];
        const int size =
            opus_encode(work_->encoder.get(), recorded.data() + offset, frame, sound, sizeof sound);
        constexpr int silenceBytes = 2;
        // Errors are negative, so they are skipped too.
        if (size <= silenceBytes || !work_->isSending) continue;
        const std::lock_guard lock(work_->line);
        // Counts only what is sent. If silence used up numbers, MemberVoice would take it for lost
        // packages and bridge them.
        work_->server.Send((Writer(Kind::Sound) << ++work_->packageNumber)
                               .Append({reinterpret_cast<const char*>(sound), std::size_t(size)}),
                           PacketReliability::UNRELIABLE_SEQUENCED);
    }
    recorded.erase(recorded.begin(), recorded.begin() + std::ptrdiff_t(offset));
}

void RoomVoices::Play(std::span<std::int16_t> samples) {
    // The voices are added to what is there, so it has to start as silence.
    std::ranges::fill(samples, std::int16_t(0));
    const std::lock_guard lock(work_->mutex);
    for (auto& [member, voice] : work_->voices) voice.MixInto(samples);
    // Silence is passed on too, so the canceller gets a frame for each one played.
    work_->echoCanceller.Play(samples);
}
