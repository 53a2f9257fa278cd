#pragma once
#include "base/multicast.h"
#include "engine/component.h"
#include "engine/render/texture.h"

// Plays short films: AVI files whose frames are JPEG pictures, without sound. Each file is read into memory
// as a whole. Made by: ffmpeg -i film.mp4 -an -c:v mjpeg -q:v 5 film.avi
class VideoPlayer : public Component {
public:
    bool isLooping = false;
    Multicast<VideoPlayer&> LoopPointReached;   // a film has reached its end

    const std::string& Url() const { return url_; }   // the file's path
    void SetUrl(std::string url);
    bool Prepare();   // reads the file; false if there is no such film
    void Play();      // continues where it was paused
    void Pause() { playing_ = false; }
    void Stop();   // returns to the beginning
    bool IsPlaying() const { return playing_; }
    double Time() const { return time_; }
    void SetTime(double seconds);
    double Length() const { return frameSeconds_ * double(frames_.size()); }
    const Ref<::Texture>& Texture() const { return texture_; }   // the current frame; null before the first

    void EveryFrame() override;

private:
    void ReadChunks(std::size_t from, std::size_t end, int depth = 0);
    void Show();

    std::string url_, file_;
    // Position and length of each frame in the file.
    std::vector<std::pair<std::size_t, std::size_t>> frames_;
    double frameSeconds_ = 0.04, time_ = 0;
    std::size_t shown_ = std::string::npos;
    bool playing_ = false;
    Ref<::Texture> texture_;
};
