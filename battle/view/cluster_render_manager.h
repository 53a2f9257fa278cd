#pragma once
#include "battle/actors/models/role_model_instanced.h"
#include <map>

// UI above an actor's head, drawn together with that of all other actors.
struct ICharacterUIController {
    virtual DynamicCharacter* UIActor() const = 0;   // null if the actor is gone
    virtual void DrawCustomUI() = 0;
    virtual void DrawExtra() {}

protected:
    ~ICharacterUIController() = default;
};

struct IRenderUI {
    virtual void RenderUI() = 0;

protected:
    ~IRenderUI() = default;
};

// Draws what many actors have in common, once per frame: the models of soldiers, and the UI above heads.
// Everything to be drawn must be added again every frame. A component of the battle's scene.
class ClusterRenderManager : public Component {
public:
    // Null if there is no battle.
    static ClusterRenderManager* Instance() { return instance_ ? instance_.get() : nullptr; }
    static void StaticClear();   // called when the battle ends

    void SetEnable(bool enable) { isDrawing_ = enable; }
    void PreCache(const Ref<Mesh>& mesh, const Ref<Texture>& texture);
    void AddActor(const DynamicCharacter& actor, const RoleModel_Instanced& model);

    void AddUIController(const Ref<Object>& owner, ICharacterUIController& controller) {
        if (isDrawing_) characterUIs_.push_back({owner.get(), &controller});
    }

    void AddRenderUI(const Ref<Object>& owner, IRenderUI& renderUI) {
        if (isDrawing_) renderUIs_.push_back({owner.get(), &renderUI});
    }

    void OnRender();

    void WhenCreated() override { instance_ = this; }
    void WhenDestroyed() override { Clear(); }

private:
    template <class T> struct Drawer {
        Weak<Object> owner;
        T* drawer;
    };

    struct Body {
        const RoleModel_Instanced* model;
        Ref<Texture> texture;
        bool isAlly;
    };

    void Clear();
    const Ref<Material>& MaterialFor(unsigned key);
    void DrawActors();

    static inline Weak<ClusterRenderManager> instance_;
    std::map<unsigned, Ref<Material>> materials_;   // by ShaderFlags
    std::map<unsigned, std::vector<Body>> bodies_;
    std::vector<Ref<MaterialValues>> materialValues_;   // one for each model drawn; reused every frame
    std::vector<Drawer<ICharacterUIController>> characterUIs_;
    std::vector<Drawer<IRenderUI>> renderUIs_;
    bool isDrawing_ = true;   // until the battle is over
};
