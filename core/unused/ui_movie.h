#pragma once
#include "core/ui/graphics/ui_graphic.h"
#include "engine/unused/video_player.h"

namespace GameUI {
// Plays films one after another while it is visible, and repeats the last one. A single film plays only once.
// The films come with updates.
//
//     UIMovie Intro anchor=fill moviePaths=movies/intro.avi,movies/loop.avi
class UIMovie : public UIGraphic {
public:
    HAS_FIELDS;
    bool Play(bool nativeSize = false);   // continues where it was paused
    void Pause();

    void OnGamePause(bool paused, bool) {   // for GameApp::Pause
        if (paused)
            Pause();
        else
            Play();
    }

    Ref<Texture> mainTexture() const override;
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;
    void OnPopulateMesh(VertexBuilder& toFill) override;

private:
    void OnLoopPointReached(VideoPlayer& source);

    std::vector<std::string> moviePaths_, movieFullPaths_;
    Weak<VideoPlayer> player_;
    const Texture* shown_ = nullptr;
};
}   // namespace GameUI
