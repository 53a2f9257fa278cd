#pragma once
#include "battle/actors/character_controller.h"
#include "battle/hud/custom_ui_data.h"
#include "battle/hud/hud_mesh.h"
#include "battle/view/cluster_render_manager.h"

// What is over an actor's head, by the layout of his kind: his life, and for some more. It is drawn anew in
// each frame in which he is seen, so it shows what he has just then.
//
// Kinds differ in what they draw for the layout's elements: they override DrawElem, and leave the rest to
// this.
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
    void DrawExtra() override;   // his shadow on the ground

protected:
    virtual HudMesh& Mesh() const;   // which covers those of the others
    virtual Vector3 Head() const;
    virtual void DrawElem(HeroHudElemType type, const CustomUIElem& elem);
    const Ref<Sprite>& GetHPSprite() const;

    const CustomUIData& UI() const { return CustomUIDataMgr::Instance().GetCustomUIData(layout_); }
    const Ref<Sprite>& Picture(int number) const;      // of the layout; none: it hasn't so many
    Rect Place(const CustomUIElem& elem) const;        // on the screen, in this frame
    float Ratio(EACTORDATA part, float whole) const;   // of its numbers, 0 to 1
    float Ratio(EACTORDATA part, EACTORDATA whole) const { return Ratio(part, float(Actor().Value(whole))); }
    void DrawBar(const CustomUIElem& elem, const Ref<Sprite>& picture, float part) const;
    void DrawImage(const CustomUIElem& elem) const;
    void Write(const CustomUIElem& elem, std::string_view text, int size) const;   // around its corner

private:
    const Layout layout_;
    const Shadow shadow_;
    Vector2 corner_;   // of the layout, on the screen
    float scale_ = 1;
};

void RegisterBattleHud();
