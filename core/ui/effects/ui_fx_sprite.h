#pragma once
#include "base/reuse_proxy.h"
#include "core/ui/effects/ui_fx_model.h"
#include "core/ui/ui_tables.h"

namespace GameUI {
// An effect that a screen shows: the model of a row of UIEffect/uieffects.json. It may be told to play and
// where to stand before its model has been loaded. Given back, it keeps the model for its next use.
class UIFxSprite final : public Object {
public:
    explicit UIFxSprite(const UIFXData& data);

    int InstanceId() const { return instanceId_; }
    int FxId() const { return data_.Id; }
    const UIFXData& StaticData() const { return data_; }
    const Vector2& UnitSize() const { return data_.Size; }
    Vector2 Size() const { return data_.Size * 50; }   // in units of the screen
    const Vector2& Pivot() const { return data_.Pivot; }
    float Scale() const { return data_.Scale; }
    bool Direct() const { return data_.renderMode != UIFXData::RM_RenderTarget; }   // not by way of a sheet
    int ReferenceCount = 0;                                                         // images that show it

    void InitModel(bool async);   // once
    void Play();
    void Stop();
    void RePlay();   // from its beginning
    bool IsPlaying() const;
    void SetVariety(std::string_view key, const EventArg& parameter);   // nothing before its model is there

    void SetParent(SceneObject& parent);
    void SetPosition(const Vector3& local);
    void SetWorldPosition(const Vector3& world);
    void SetLocalScale(const Vector3& scale);
    void SetFxGroupOrder(int order);

    // Its place on a sheet, in cells, and what of the sheet's texture shows it: lower left, upper left, upper
    // right, lower right.
    int PosX = 0, PosY = 0, CountX = 0, CountY = 0;
    void InitSprite(int posX, int posY, int countX, int countY, const Ref<::Texture>& texture,
                    const Vector2& fxCenterPos, const Vector2& fxHalfSize, const Vector2& spaceSize);
    const Ref<::Texture>& Texture() const { return texture_; }
    const std::array<Vector2, 4>& UV() const { return uv_; }

    bool Ishared() const { return data_.IsShare; }   // one serves all images
    void Reset() {}
    void Dispose();

private:
    void OnModelLoaded(Ref<SceneObject> object);
    void PlayModel();

    const UIFXData data_;
    const int instanceId_;
    Ref<UIFXModel> model_;
    bool modelInited_ = false, playing_ = false, restart_ = false;
    int asyncLoadId_ = 0;
    Weak<SceneObject> parent_;
    std::optional<Vector3> position_, worldPosition_, localScale_;   // asked for before the model was there
    std::optional<int> order_;
    Ref<::Texture> texture_;
    std::array<Vector2, 4> uv_;
};

// Effects by their ids. The one argument tells whether their models may come later.
struct UIFxSpriteFactory : IReuseFactory<UIFxSprite, int> {
    Ref<UIFxSprite> Create(const int& key, std::span<const EventArg> expara) override;
    int IdentifyKey(const UIFxSprite& role) override { return role.FxId(); }
};
}   // namespace GameUI
