/*
 * Plays a list of films through a VideoPlayer on its own object and draws the player's texture
 * over its rectangle. OnInit resolves the paths and sets the first film, OnShow starts it, and the
 * player's event at the end of a film switches to the next. OnUpdate watches for a new texture and
 * has the control drawn again.
 */
#include "core/unused/ui_movie.h"
#include "core/ui/graphics/ui_picture.h"
#include "native/packages/file_manager.h"

namespace GameUI {
FIELDS_ON(UIMovie, UIGraphic, FIELD_AS("moviePaths", moviePaths_))

void UIMovie::OnInit() {
    UIGraphic::OnInit();
    movieFullPaths_.clear();
    for (const std::string& path : moviePaths_) {
        movieFullPaths_.push_back(FileManager::Instance().GetIFSUpdatePath(path));
    }
    // Without films player_ stays empty, which the other methods check before they use it.
    if (movieFullPaths_.empty()) return;
    VideoPlayer* player = Owner().Get<VideoPlayer>();
    if (!player) player = &Owner().Add<VideoPlayer>();
    player_ = player;
    player->LoopPointReached.Add(bind<&UIMovie::OnLoopPointReached>(this));
    player->SetUrl(movieFullPaths_[0]);
}

void UIMovie::OnLoopPointReached(VideoPlayer& source) {
    const auto next = std::ranges::find(movieFullPaths_, source.Url()) + 1;
    if (next >= movieFullPaths_.end()) return;
    source.SetUrl(*next);
    // Looping is switched on when the last film starts. With two films, this happens at the end of
    // the first.
    source.isLooping = next + 1 == movieFullPaths_.end();
    source.Play();
}

bool UIMovie::Play(bool) {
    if (player_) player_->Play();
    return true;
}

void UIMovie::Pause() {
    if (player_) player_->Pause();
}

void UIMovie::OnShow() {
    UIGraphic::OnShow();
    Play();
}

void UIMovie::OnHide() {
    UIGraphic::OnHide();
    Pause();
}

void UIMovie::OnDispose() {
    UIGraphic::OnDispose();
    if (!player_) return;
    // The player is a component of the object, not part of this control, so it must not keep a
    // binding to it.
    player_->LoopPointReached.Remove(bind<&UIMovie::OnLoopPointReached>(this));
    player_->Stop();
}

void UIMovie::OnUpdate(float elapse) {
    UIGraphic::OnUpdate(elapse);
    const Texture* const texture = player_ ? player_->Texture().get() : nullptr;
    // shown_ is only compared, never dereferenced, so it may outlive its texture. The first
    // texture also needs new vertices, because OnPopulateMesh adds none without one.
    if (std::exchange(shown_, texture) == texture) return;   // the next film may have another size
    SetVerticesDirty();
    SetMaterialDirty();
}

Ref<Texture> UIMovie::mainTexture() const {
    return player_ && player_->Texture() ? player_->Texture() : materialTexture();
}

void UIMovie::OnPopulateMesh(VertexBuilder& toFill) {
    toFill.Clear();
    if (!player_ || !player_->Texture()) return;   // draws nothing instead of a white square
    AddArea(toFill, BoundsOf(GetPixelAdjustedRect()), {0, 0, 1, 1});
}
}   // namespace GameUI
