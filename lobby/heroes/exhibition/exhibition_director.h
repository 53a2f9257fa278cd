#pragma once
#include "core/ui/effects/ui_exhibition_image.h"
#include "lobby/heroes/exhibition/dynamic_scene_shadow.h"
#include "lobby/heroes/exhibition/exhibition_actor.h"

class CoreUtil;

// The camera that films the hero currently shown.
struct ExhibitionActive : TSingleton<ExhibitionActive> {
    Weak<Camera> ActiveCamera;
};

// Where the stage is rendered: into a texture, or directly to the screen. Screens show the texture.
enum class ExhibitionRenderMode : int { RenderTexture, Camera };

// Puts a hero on a stage, lights it and films it for an image on the screen. The player can turn both.
class ExhibitionDirector final : public GameUI::IExhibitionDirector {
public:
    explicit ExhibitionDirector(CoreUtil& core);
    void Show(int actorId, int initYaw, int sceneId, const Vector3& cameraOffset) override;
    void Hide() override;
    void Update(float elapse) override;
    void Dispose() override;
    Ref<::Texture> Texture() const override { return texture_; }
    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    bool OnUIClick(const Gesture& gesture) override;

    int Quality() const { return quality_; }
    void SetQuality(int quality);   // an ExhibitionRenderQuality
    const ExhibitionActor* CurActor() const { return actor_.get(); }

private:
    void CreateTexture();
    void SwitchActor(int actorId, int initYaw);
    void SwitchScene(int sceneId);
    void CheckReady();
    void PlaceCamera();
    void SetLights();
    Light& GetLight(std::size_t index);
    void SetShadow();
    void PlaceShadow();
    bool Input(ExhibitionSkillInputType input, const Gesture& gesture);

    CoreUtil& core_;
    int quality_ = ExhibitionRenderQuality::High;
    Ref<ExhibitionActor> actor_;
    Ref<ExhibitionScene> scene_;
    bool isActorReady_ = false, isSceneReady_ = false, shown_ = false;
    Vector3 cameraOffset_;   // given by the screen
    Ref<RenderTarget> texture_;
    // The stage's own objects: lights, the camera, and another one for the shadow.
    Ref<SceneObject> root_, lightRoot_;
    Ref<Camera> camera_;
    Ref<DynamicSceneShadow> shadow_;
    std::vector<Ref<Light>> lights_;   // as many as any hero has needed so far
};
