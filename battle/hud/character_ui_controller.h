#pragma once
#include "battle/actors/character_controller.h"
#include "battle/hud/custom_ui_data.h"
#include "battle/hud/hud_mesh.h"
#include "battle/view/cluster_render_manager.h"

// Draws the UI above an actor's head, using the layout for its kind: its life, and for some kinds more. It is
// redrawn every frame while the actor is visible, so it always shows current values.
//
// Subclasses override DrawElem for elements that they draw differently, and call this class for the others.
class CharacterUIControllerNew : public DynamicCharacterController,
                                 public IUpdate,
                                 public ICharacterUIController {
public:
    using Layout = CustomUIDataMgr::Layout;
    enum Shadow { NoShadow, AtFeet, AtPlace };

    explicit CharacterUIControllerNew(Layout layout = Layout::Actors, Shadow shadow = NoShadow)
        : layout_(layout), shadow_(shadow) {}

    void OnUpdate(float elapse) override;
    DynamicCharacter* UIActor() const override { return Context().get(); }
    void DrawCustomUI() override;
    void DrawExtra() override;   // the actor's shadow on the ground

protected:
    virtual HudMesh& Mesh() const;   // the mesh to draw into; heroes have their own, above the others
    virtual Vector3 Head() const;
    virtual void DrawElem(HeroHudElemType type, const CustomUIElem& elem);
    const Ref<Sprite>& GetHPSprite() const;

    const CustomUIData& UI() const { return CustomUIDataMgr::Instance().GetCustomUIData(layout_); }
    const Ref<Sprite>& Picture(int number) const;      // by its number in the layout; null if there are fewer
    Rect ScreenRect(const CustomUIElem& elem) const;   // in this frame
    float Ratio(EACTORDATA part, float whole) const;   // attribute as a share of `whole`, 0 to 1
    float Ratio(EACTORDATA part, EACTORDATA whole) const { return Ratio(part, float(Actor().Value(whole))); }
    void DrawBar(const CustomUIElem& elem, const Ref<Sprite>& picture, float part) const;
    void DrawImage(const CustomUIElem& elem) const;
    // Writes text, centered on the element's lower left corner.
    void Write(const CustomUIElem& elem, std::string_view text, int size) const;

private:
    const Layout layout_;
    const Shadow shadow_;
    Vector2 corner_;   // screen position of the layout's corner
    float scale_ = 1;
};
