#pragma once
#include "battle/actors/character_controller.h"
#include "battle/view/character_illusion.h"

// Updates how an actor's model is drawn: visibility, flash after a hit, shadow, water, afterimages. Paused
// while the actor is off screen.
class CharacterRendererController : public DynamicCharacterController,
                                    public IUpdate,
                                    public IVisibleEvent,
                                    public ISelectEvent,
                                    public IAmbientStateEvent,
                                    public IEngineHandler {
public:
    void ForceUpdateShader() { UpdateShader(); }

protected:
    void OnDeInit() override;
    void OnEnable() override;
    void OnUpdate(float elapse) override;
    void OnEngineObjectChange(SceneObject* object) override;
    virtual void UpdateShader();
    virtual void RendererVisible(bool visible) { Actor().EnableRender(visible); }
    std::uint32_t cacheShaderFlag_ = 0;   // the flags that the model is currently drawn with

private:
    void OnVisibleChange(bool isVisible, bool wasVisible) override;
    void OnSelectChange(bool, bool) override { Refresh(); }
    void OnAmbientStateChange(Hero_AmbientState, Hero_AmbientState) override { Refresh(); }
    void OnDisappear();

    void Refresh() {
        if (mustRefresh_) UpdateShader();
    }

    void SpawnIllusion();
    bool mustRefresh_ = false;   // false while it registers its listeners
    float timeToNextHasteIllusion_ = 0;
    std::shared_ptr<CharacterIllusion::Pool> illusions_;
};

class HeroRendererController : public CharacterRendererController, public IAliveEvent {
    void OnEnable() override;
    void OnEngineObjectChange(SceneObject* object) override;
    void UpdateShader() override;
    void OnBackLight(bool hasBackLight);
    void OnAliveChange(bool isAlive, bool wasAlive) override;
};

class SoldierRendererController : public CharacterRendererController {
    void OnEnable() override;
    void UpdateShader() override;
};

class BuildingRendererController : public CharacterRendererController {
    void OnUpdate(float elapse) override;
    void UpdateShader() override;
    bool Hides(const DynamicCharacter& hero) const;
    float roofOpacity_ = 1;   // lower while a hero is behind it
};

class CharacterHomeRendererController : public BuildingRendererController {   // its visibility never changes
    void RendererVisible(bool) override {}
};

class CharacterTowerRendererController : public BuildingRendererController {   // always visible
    void RendererVisible(bool) override { Actor().EnableRender(true); }
};
