/*
 * Queues an actor's UI for drawing each frame and draws it from the layout. DrawCustomUI first
 * computes the scale and the corner on the screen, then passes each element to DrawElem; the
 * helpers that draw bars, images and text rely on both values. The shadow is drawn separately and
 * needs neither.
 */
#include "battle/hud/character_ui_controller.h"
#include "battle/actors/character_helper.h"
#include "battle/hud/hud_drawer.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/mesh_combine_helper.h"
#include "battle/world/battle_data_manager.h"
#include "core/start/game_app.h"

using enum HeroHudElemType;

// Draws nothing itself. An actor that fails one of these checks isn't queued in this frame, which
// hides its UI.
void CharacterUIControllerNew::OnUpdate(float) {
    ClusterRenderManager* const drawer = ClusterRenderManager::Instance();
    const DynamicCharacter& actor = Actor();
    if (drawer && actor.Alive.Value() && actor.ScreenVisible.Value() && actor.Visiable.Value() &&
        !(actor.Disappear.Value() & DynamicCharacter::EDISAPPEARTYPE_BLOOD))
        drawer->AddUIController(this, *this);
}

void CharacterUIControllerNew::DrawCustomUI() {
    // Mesh() and Write() use the HUDDrawer without checking it, so drawing must stop here if there
    // is none.
    if (!HUDDrawer::Instance()) {
        GameLogging::Error("Can't draw health bars: the battle has no HUD");
        return GameApp::CheckBattleSingleton();
    }
    const CustomUIData& ui = UI();
    scale_ = ui.Scale();
    corner_ = BattleCameraHelper::WorldToScreenPoint(Head());
    // Centers the layout on the head: with the head at x 500, a width of 120 and a scale of 1.5,
    // the corner is at 410. An element at x 10 then starts at 425.
    corner_.x -= ui.size.x * scale_ / 2;
    for (const CustomUIElem& elem : ui.lstElem) DrawElem(elem.kind, elem);
}

void CharacterUIControllerNew::DrawExtra() {
    MeshCombineHelper* const shadows = MeshCombineHelper::Instance();
    const CharacterModelData* const model = Actor().ModelData();
    if (shadow_ != NoShadow && shadows && model)
        shadows->ShowShadow(shadow_ == AtFeet ? GetDummyPosition(Actor(), Dummy_foot_0) : Actor().Position(),
                            model->ShadowSize);
}

HudMesh& CharacterUIControllerNew::Mesh() const { return *HUDDrawer::Instance()->HUDMesh; }
Vector3 CharacterUIControllerNew::Head() const { return GetDummyPosition(Actor(), Dummy_head_0); }

// Ignores other kinds, so subclasses can pass on whatever they don't draw.
void CharacterUIControllerNew::DrawElem(HeroHudElemType type, const CustomUIElem& elem) {
    if (type == BG) DrawImage(elem);
    if (type == HP) DrawBar(elem, GetHPSprite(), Ratio(HERO_CURR_HP, HERO_CURR_HP_LIMIT));
}

// A soldier that the player's hero can kill with one attack looks different.
const Ref<Sprite>& CharacterUIControllerNew::GetHPSprite() const {
    enum { ally, nearlyDead, enemy };
    if (Actor().IsAlly()) return Picture(ally);
    const ActorRef& player = BattleDataManager::Instance().ActivePlayer.Value();
    // The nearlyDead picture is for enemy soldiers only, and the null check must come before the
    // player is dereferenced.
    return Picture(Actor().Is(EROLE_SOLIDERS) && player && CanSeckill(*player, Actor()) ? nearlyDead : enemy);
}

const Ref<Sprite>& CharacterUIControllerNew::Picture(int number) const {
    static const Ref<Sprite> none;
    const auto& pictures = UI().Sprites;
    // The cast turns a negative number into a huge one, so it also yields the empty picture. That
    // one is static because a reference is returned.
    return std::size_t(number) < pictures.size() ? pictures[number] : none;
}

Rect CharacterUIControllerNew::ScreenRect(const CustomUIElem& elem) const {
    const Rect& bound = elem.bound;
    return {corner_.x + bound.x * scale_, corner_.y + bound.y * scale_, bound.w * scale_, bound.h * scale_};
}

float CharacterUIControllerNew::Ratio(EACTORDATA part, float whole) const {
    const auto now = float(Actor().Value(part));
    // 750 of 1000 gives 0.75. If the whole is 0, anything above 0 counts as full, which avoids a
    // division by zero.
    return whole > 0 ? std::clamp(now / whole, 0.f, 1.f) : now > 0 ? 1.f : 0.f;
}

void CharacterUIControllerNew::DrawBar(const CustomUIElem& elem, const Ref<Sprite>& picture,
                                       float part) const {
    if (picture && part > 0) Mesh().DrawPart(ScreenRect(elem), *picture, {part, 1});
}

void CharacterUIControllerNew::DrawImage(const CustomUIElem& elem) const {
    if (elem.sprite) Mesh().Draw(ScreenRect(elem), *elem.sprite);
}

void CharacterUIControllerNew::Write(const CustomUIElem& elem, std::string_view text, int size) const {
    const HUDDrawer& drawer = *HUDDrawer::Instance();
    const Rect place = ScreenRect(elem);
    // Text goes into the drawer's FontMesh, not into Mesh(), and its size follows the layout's
    // scale.
    drawer.FontMesh->Write(*drawer.font, text, float(size) * scale_, {place.x, place.y});
}
