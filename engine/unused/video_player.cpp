/*
 * Plays the pictures of an AVI file into a texture. Prepare reads the file and notes where its
 * frames lie, and Show decodes the frame that belongs to time_. Play, SetTime and EveryFrame lead
 * to Show, which returns early while the frame is still the same.
 */
#include "engine/unused/video_player.h"
#include "base/files.h"
#include "base/log.h"
#include "engine/engine.h"

void VideoPlayer::SetUrl(std::string url) {
    if (url == url_) return;
    url_ = std::move(url);
    file_.clear();
    frames_.clear();
    time_ = 0;
    // Matches no frame, so the new film's picture is decoded even if its index is the one shown
    // last.
    shown_ = std::string::npos;
}

// A chunk has a name of four letters, the length of its content in four bytes, lowest first, and the content,
// padded to an even length. A LIST has another four letters, and then contains chunks.
void VideoPlayer::ReadChunks(std::size_t from, std::size_t end, int depth) {
    constexpr int maxDepth = 4;   // nesting of lists
    // Goes from the last byte to the first: 40 9C 00 00 gives 0x9C40, which is 40000.
    const auto number = [&](std::size_t at) {
        std::uint32_t value = 0;
        for (std::size_t i = 4; i-- > 0;) value = value << 8 | std::uint8_t(file_[at + i]);
        return value;
    };
    // `from` never passes `end`, so the unsigned difference can't wrap around.
    while (end - from >= 8) {
        const std::string_view name = std::string_view(file_).substr(from, 4);
        const std::size_t length = number(from + 4), start = from + 8;
        if (length > end - start) return;   // the file was cut off
        if ((name == "RIFF" || name == "LIST") && length >= 4 && depth < maxDepth)
            ReadChunks(start + 4, start + length, depth + 1);
        else if (name == "avih" && length >= 4 && number(start) > 0)
            frameSeconds_ = number(start) / 1e6;
        else if (name.ends_with("dc") && length > 0)
            frames_.emplace_back(start, length);
        // A length of 5 advances by 6. The padding may be absent at the very end, hence the limit.
        from = std::min(start + length + length % 2, end);
    }
}

bool VideoPlayer::Prepare() {
    if (!frames_.empty()) return true;
    file_ = ReadFile(url_).value_or("");
    ReadChunks(0, file_.size());
    if (frames_.empty()) EngineError("Can't play video '{0}'", url_);
    return !frames_.empty();
}

void VideoPlayer::Play() {
    playing_ = Prepare();
    if (playing_) Show();
}

void VideoPlayer::Stop() {
    playing_ = false;
    time_ = 0;
}

void VideoPlayer::SetTime(double seconds) {
    time_ = std::clamp(seconds, 0.0, Length());
    if (!frames_.empty()) Show();
}

void VideoPlayer::Show() {
    // At the end of the film, time_ equals Length(), which would be one frame too far.
    const std::size_t frame = std::min(std::size_t(time_ / frameSeconds_), frames_.size() - 1);
    // Stored before decoding, so a frame that can't be decoded is tried once and not again at
    // every call.
    if (std::exchange(shown_, frame) == frame) return;
    const auto [start, length] = frames_[frame];
    const auto image = DecodeImage({reinterpret_cast<const std::uint8_t*>(file_.data()) + start, length});
    if (!image) return;   // the last frame stays
    if (!texture_ || texture_->Width() != image->width || texture_->Height() != image->height) {
        texture_ = make<::Texture>(*image);
    } else {
        texture_->Pixels() = image->rgba;
        texture_->Changed();
    }
}

void VideoPlayer::EveryFrame() {
    if (!playing_) return;
    time_ += Engine::Get().DeltaTime();
    const bool ended = time_ >= Length();
    if (ended) {
        // What exceeds the end is carried over: 4.01 seconds of a film of 4 continue at 0.01.
        time_ = isLooping ? std::fmod(time_, Length()) : Length();
        playing_ = isLooping;
    }
    Show();
    // Comes last, so that what a listener changes, such as the time, isn't overwritten here.
    if (ended) LoopPointReached(*this);
}
