/*
 * Splits an Ogg file into Opus packets and decodes them piece by piece into stereo floats at 48
 * kHz. ReadOpus also notes how many samples to skip at the start and where the sound ends, and
 * OpusReader::Next trims its pieces to that range.
 */
#include "engine/sound/opus_sound.h"
#include <algorithm>
#include <opus/opus.h>

// A page has 27 bytes and a table of sizes. A packet goes on as long as its sizes are 255, even on the next
// page.
std::shared_ptr<const OpusSound> ReadOpus(std::string_view file) {
    const auto byte = [](std::string_view text, std::size_t at) {
        return std::size_t(static_cast<unsigned char>(text[at]));
    };
    auto sound = std::make_shared<OpusSound>();
    std::string packet;
    while (file.size() > 27 && file.starts_with("OggS")) {
        // Little-endian sample position of the page; the last page's value remains as the end.
        sound->end = byte(file, 6) | byte(file, 7) << 8 | byte(file, 8) << 16 | byte(file, 9) << 24;
        const std::size_t count = std::min(byte(file, 26), file.size() - 27);
        const std::string_view sizes = file.substr(27, count);
        file.remove_prefix(27 + count);
        for (const char size : sizes) {
            const std::size_t length = static_cast<unsigned char>(size);
            packet += file.substr(0, length);
            file.remove_prefix(std::min(length, file.size()));
            // Sizes 255, 255, 40 make one packet of 550 bytes. One of exactly 510 bytes needs a
            // closing 0.
            if (length < 255) sound->packets.push_back(std::exchange(packet, {}));
        }
    }
    constexpr std::size_t heads = 2;   // header packets: identification and title
    if (sound->packets.size() <= heads) return nullptr;
    const std::string& head = sound->packets[0];
    if (!head.starts_with("OpusHead") || head.size() < 19) return nullptr;
    sound->first = byte(head, 10) | byte(head, 11) << 8;
    // Must come after the reads above, as head refers to the first packet.
    sound->packets.erase(sound->packets.begin(), sound->packets.begin() + heads);
    return sound;
}

OpusReader::OpusReader(std::shared_ptr<const OpusSound> sound)
    : sound_(std::move(sound)), decoder_(opus_decoder_create(48000, 2, nullptr), opus_decoder_destroy) {}

bool OpusReader::Next(std::vector<float>& piece) {
    constexpr int maxPacketSamples = 5760;
    piece.clear();
    while (piece.empty()) {
        if (packet_ == sound_->packets.size() || nextSample_ >= sound_->end) {
            // Rewinds, so the next call plays the sound from its beginning.
            packet_ = nextSample_ = 0;
            opus_decoder_ctl(decoder_.get(), OPUS_RESET_STATE);
            return false;
        }
        const std::string& packet = sound_->packets[packet_++];
        piece.resize(2 * maxPacketSamples);
        const int decodedCount =
            opus_decode_float(decoder_.get(), reinterpret_cast<const unsigned char*>(packet.data()),
                              int(packet.size()), piece.data(), maxPacketSamples, 0);
        // A decoding error is negative and counts as 0 samples, so the loop goes on to the next
        // packet.
        const std::size_t count = std::max(decodedCount, 0), begin = nextSample_;
        nextSample_ += count;
        piece.resize(2 * std::min(count, sound_->end - std::min(begin, sound_->end)));
        // Counts floats, two per sample. With first = 312, a first packet of 960 samples loses 624
        // of its 1920 floats. The inner minimum keeps the unsigned difference from wrapping once
        // begin has passed first.
        const std::size_t skipped =
            std::min(2 * (sound_->first - std::min(begin, sound_->first)), piece.size());
        piece.erase(piece.begin(), piece.begin() + std::ptrdiff_t(skipped));
    }
    return true;
}
