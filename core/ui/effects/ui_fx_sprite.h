#pragma once
#include "base/reuse_proxy.h"
#include "core/ui/effects/ui_fx_model.h"
#include "core/ui/ui_tables.h"

namespace GameUI {
// An effect on a screen, defined by a row of UIEffect/uieffects.json. It can be played and placed before its
// model is loaded. When it is given back, it keeps the model for reuse.
class UIFxSprite final : public Object {
public:
    explicit UIFxSprite(const UIFXData& data);

    int InstanceId() const { return instanceId_; }
    int FxId() const { return data_.Id; }
    const UIFXData& StaticData() const { return data_; }
    const Vector2& UnitSize() const { return data_.Size; }
    Vector2 Size() const { return data_.Size * 50; }   // in screen units
    const Vector2& Pivot() const { return data_.Pivot; }
    float Scale() const { return data_.Scale; }
    // Drawn directly, not through a sheet.
    bool Direct() const { return data_.renderMode != UIFXData::RM_RenderTarget; }
    int ReferenceCount = 0;   // number of images that show it

    void InitModel(bool async);   // only the first call has an effect
    void Play();
    void Stop();
    void RePlay();   // from the beginning
    bool IsPlaying() const;
    // Does nothing until the model is loaded.
    void SetVariety(std::string_view key, const EventArg& parameter);

    void SetParent(SceneObject& parent);
    void SetPosition(const Vector3& local);
    void SetWorldPosition(const Vector3& world);
    void SetLocalScale(const Vector3& scale);
    void SetFxGroupOrder(int order);

    // Its position and size on a sheet, in cells, and its corners in the sheet's texture: lower left, upper
    // left, upper right, lower right.
    int PosX = 0, PosY = 0, CountX = 0, CountY = 0;
    void InitSprite(int posX, int posY, int countX, int countY, const Ref<::Texture>& texture,
                    const Vector2& fxCenterPos, const Vector2& fxHalfSize, const Vector2& spaceSize);
    const Ref<::Texture>& Texture() const { return texture_; }
    const std::array<Vector2, 4>& UV() const { return uv_; }

    bool Ishared() const { return data_.IsShare; }   // all images share one instance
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
    std::optional<Vector3> position_, worldPosition_, localScale_;   // applied when the model is loaded
    std::optional<int> order_;
    Ref<::Texture> texture_;
    std::array<Vector2, 4> uv_;
};

// Creates effects by their ids. The argument says whether their models can be loaded asynchronously.
struct UIFxSpriteFactory : IReuseFactory<UIFxSprite, int> {
    Ref<UIFxSprite> Create(const int& key, std::span<const EventArg> expara) override;
    int IdentifyKey(const UIFxSprite& role) override { return role.FxId(); }
};
}   // namespace GameUI
