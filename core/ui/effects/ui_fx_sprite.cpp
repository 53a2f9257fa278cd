/*
 * Lets callers place, order and play an effect while its model is still loading. Parent, position,
 * scale, order and the wish to play are stored and also passed to the model if there is one;
 * OnModelLoaded applies the stored values once it arrives. The factory builds an effect from its
 * table row and starts the load, and Dispose cancels the load or gives the model back.
 */
#include "core/ui/effects/ui_fx_sprite.h"
#include "core/assets/resources_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/effects/ui_fx_player.h"

namespace GameUI {
namespace {
// Cameras select by layer and each object has its own, so the whole tree must be changed.
void SetLayers(SceneObject& object, int layer) {
    object.SetLayer(layer);
    for (std::size_t i = 0; i < object.ChildCount(); ++i) SetLayers(object.Child(i), layer);
}
}   // namespace

Ref<UIFxSprite> UIFxSpriteFactory::Create(const int& key, std::span<const EventArg> expara) {
    const UIFXData* const data = UIFxDataManager::Instance().Need(key);
    if (!data) return nullptr;
    auto sprite = make<UIFxSprite>(*data);
    const bool* const async = expara.empty() ? nullptr : expara[0].As<bool>();
    // Only a first argument that is the bool false makes the load synchronous; a missing argument
    // or another type means asynchronous.
    sprite->InitModel(!async || *async);
    UIFxRoot& root = UIFxRoot::Instance();
    sprite->SetParent(sprite->Direct() ? root.NoRenderTxtRoot() : root.FxRendererRoot());
    return sprite;
}

UIFxSprite::UIFxSprite(const UIFXData& data)
    : data_(data), instanceId_([] {
          // Numbers start at 1 and tell apart effects made from the same row.
          static int last = 0;
          return ++last;
      }()) {}

void UIFxSprite::InitModel(bool async) {
    if (std::exchange(modelInited_, true)) return;
    ResourcesMgr& resources = ResourcesMgr::Instance();
    if (!async) return OnModelLoaded(resources.GetRes<SceneObject>(data_.Path));
    const int id = resources.GetResAsync<SceneObject>(data_.Path, bind<&UIFxSprite::OnModelLoaded>(this));
    // The callback may run before GetResAsync returns. The model is then set, and storing the id
    // would mark a finished load as pending.
    if (!model_) asyncLoadId_ = id;
}

void UIFxSprite::OnModelLoaded(Ref<SceneObject> object) {
    asyncLoadId_ = 0;
    if (!object) return GameLogging::Error("Can't load UI effect {0}", data_.Path);
    model_ = object->Get<UIFXModel>();
    if (!model_) {
        GameLogging::Error("UI effect {0} has no UIFXModel", data_.Path);
        ResourcesMgr::Instance().RecycleRes(object);
        return;
    }
    // The parent comes first, because the local position and scale below are relative to it.
    if (parent_) SetParent(*parent_);
    object->SetScale({1, 1, 1});
    // At most one of the two positions is set, since each setter resets the other.
    if (position_)
        SetPosition(*position_);
    else if (worldPosition_)
        SetWorldPosition(*worldPosition_);
    if (order_) SetFxGroupOrder(*order_);
    if (localScale_) SetLocalScale(*localScale_);
    // A requested restart takes precedence over plain playing. With neither, the model is stopped
    // so that it doesn't run unasked.
    if (restart_)
        RePlay();
    else if (playing_)
        PlayModel();
    else
        model_->Stop();
}

void UIFxSprite::SetParent(SceneObject& parent) {
    parent_ = &parent;
    if (!model_) return;
    model_->Owner().SetParent(&parent, false);
    // The model takes its parent's layer, which decides whether a sheet's camera or the screens'
    // camera draws it.
    SetLayers(model_->Owner(), parent.Layer());
}

void UIFxSprite::SetPosition(const Vector3& local) {
    position_ = local;
    worldPosition_.reset();
    if (model_) model_->Owner().SetPosition(local);
}

void UIFxSprite::SetWorldPosition(const Vector3& world) {
    worldPosition_ = world;
    position_.reset();
    if (model_) model_->Owner().SetWorldPosition(world);
}

void UIFxSprite::SetLocalScale(const Vector3& scale) {
    localScale_ = scale;
    if (model_) model_->Owner().SetScale(scale);
}

void UIFxSprite::SetFxGroupOrder(int order) {
    order_ = order;
    if (model_) model_->SetGroupOrder(order);
}

void UIFxSprite::SetVariety(std::string_view key, const EventArg& parameter) {
    if (model_) model_->SetVariety(key, parameter);
}

// The sound is posted together with the model's start, so an effect played early stays silent
// until its model is loaded.
void UIFxSprite::PlayModel() {
    model_->Play();
    if (!data_.PlaySoundEvent.empty()) WwiseController::Instance().PostUIEvent(data_.PlaySoundEvent);
}

void UIFxSprite::Play() {
    if (std::exchange(playing_, true)) return;
    if (model_) PlayModel();
}

void UIFxSprite::Stop() {
    playing_ = restart_ = false;
    if (model_) model_->Stop();
}

void UIFxSprite::RePlay() {
    restart_ = !model_;
    if (!model_) return;
    model_->SetSimulate(0);
    model_->Play();
}

// An effect whose model is still loading counts as playing, and a looping one does until Stop is
// called.
bool UIFxSprite::IsPlaying() const { return playing_ && (data_.IsLoop || !model_ || model_->IsPlaying()); }

void UIFxSprite::InitSprite(int posX, int posY, int countX, int countY, const Ref<::Texture>& texture,
                            const Vector2& fxCenterPos, const Vector2& fxHalfSize, const Vector2& spaceSize) {
    PosX = posX;
    PosY = posY;
    CountX = countX;
    CountY = countY;
    texture_ = texture;
    const Vector2 min = fxCenterPos - fxHalfSize, max = fxCenterPos + fxHalfSize;
    // Corners are fractions of the sheet: a centre at 1 and a half size of 0.5 on 10.24 units run
    // from about 0.049 to 0.146. They enclose the effect's real size, not its rounded block.
    const Vector2 from{min.x / spaceSize.x, min.y / spaceSize.y},
        to{max.x / spaceSize.x, max.y / spaceSize.y};
    uv_ = {from, {from.x, to.y}, to, {to.x, from.y}};
}

void UIFxSprite::Dispose() {
    texture_ = nullptr;
    PosX = PosY = CountX = CountY = 0;
    // Without this, the load could still call OnModelLoaded on a disposed effect.
    if (asyncLoadId_) ResourcesMgr::Instance().StopLoad(std::exchange(asyncLoadId_, 0));
    if (const Ref<UIFXModel> model = std::exchange(model_, nullptr))
        ResourcesMgr::Instance().RecycleRes(&model->Owner());
}
}   // namespace GameUI
