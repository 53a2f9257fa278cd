/*
 * Draws the UI above a hero, one layout element at a time. DrawElem picks the drawing by the
 * element's kind, taking the values from the actor and, while a state holds the hero, from
 * BattleAbnormalDataMgr. The helpers place their pictures with ScreenRect and add them to the mesh
 * that Mesh() chooses, so the player's own hero lands in a separate one.
 */
#include "battle/hud/hero_ui_controller.h"
#include "base/game_time.h"
#include "battle/hud/battle_abnormal.h"
#include "battle/hud/hud_drawer.h"
#include "battle/view/battle_camera_model.h"
#include "battle/world/battle_data_manager.h"
#include "core/settings/setting_mgr.h"
#include <numbers>

using enum HeroHudElemType;

// Decides both the mesh and the colour of the life bar; for a referee, the hero counts as any
// other.
bool HeroUIControllerNew::IsOwn() const {
    return Actor().IsPlayerHero() && !BattleDataManager::Instance().IsReferee;
}

HudMesh& HeroUIControllerNew::Mesh() const {
    const HUDDrawer& drawer = *HUDDrawer::Instance();
    return IsOwn() ? *drawer.PlayerHUDMesh : *drawer.HeroHUDMesh;
}

// The UI of the hero that the camera follows doesn't move on the screen while the camera catches up.
Vector3 HeroUIControllerNew::Head() const {
    const Vector3 head = CharacterUIControllerNew::Head();
    if (!BattleCameraHelper::IsMoveWithCamera(Actor())) return head;
    const Vector3 buffered = BattleCameraHelper::BufferedPosition();
    // Only x and z come from the camera's buffer; the height stays the actor's own.
    return {buffered.x, head.y, buffered.z};
}

void HeroUIControllerNew::DrawElem(HeroHudElemType type, const CustomUIElem& elem) {
    const DynamicCharacter& actor = Actor();
    const BattleAbnormalData* const state = BattleAbnormalDataMgr::Instance().Get(actor.InstanceID());
    switch (type) {
    case Name:
        if (!state) Write(elem, actor.ActorName.Value(), UI().nameFontSize);
        return;
    case Level: return Write(elem, std::to_string(actor.Value(HERO_CURR_LEVEL)), UI().levelFontSize);
    case Exp: return DrawExperience(elem);
    case HP: return DrawLife(elem);
    case MP: return DrawBar(elem, elem.sprite, Ratio(HERO_CURR_MP, HERO_CURR_MP_LIMIT));
    case Flag: return DrawFlag(elem);
    case Streak: return DrawStreak(elem);
    case StateBackground:
    case StateImage:
        if (state) DrawImage(elem);
        return;
    case StateProgress:
        if (state)
            DrawBar(elem, elem.sprite,
                    float(state->EndTime - Clocks::Battle().Now()) / float(std::max(state->TotalTime, 1)));
        return;
    case StateEye:
        if (actor.Grass.Value() && !actor.State.Is(STATE_ZSYS)) DrawImage(elem);
        return;
    default:
        // Of the elements for single states, just the one matching the current state is drawn; the
        // background is drawn in any case.
        if (type == BG || (state && type == GetAbnormalName(state->actorStateType))) DrawImage(elem);
    }
}

void HeroUIControllerNew::DrawLife(const CustomUIElem& elem) const {
    static constexpr std::pair<EACTORDATA, HeroHudSpriteType> shields[] = {
        {HERO_CURR_SHIELD, Sprite_WhiteBar},
        {HERO_CURR_MAGIC_SHIELD, Sprite_PurpleBar},
        {HERO_CURR_NORMAL_SHIELD, Sprite_OrangeBar}};
    static constexpr int step = 200, maxLines = 50;   // a line for every 200 life, every fifth one longer
    const DynamicCharacter& actor = Actor();
    // The bar's full width stands for the life limit plus all shields. With a limit of 3000, 2400
    // life and one shield of 1000, the total is 4000: life takes 60%, the shield the next 25%, and
    // 15% stays empty.
    int totalLife = actor.Value(HERO_CURR_HP_LIMIT);
    for (const auto& [shield, picture] : shields) totalLife += actor.Value(shield);

    Rect rest = ScreenRect(elem);
    const Rect bar = rest;
    const auto fill = [&](EACTORDATA value, HeroHudSpriteType picture) {
        // Each piece starts where the last one ended; the limit keeps it inside the bar even if
        // life exceeds its maximum.
        rest.w = std::min(bar.w * Ratio(value, float(totalLife)), bar.Right() - rest.x);
        if (rest.w > 0 && Picture(picture)) Mesh().Draw(rest, *Picture(picture));
        rest.x += rest.w;
    };
    fill(HERO_CURR_HP, IsOwn() ? Sprite_Yellow : actor.IsAlly() ? Sprite_GreenBar : Sprite_RedBar);
    for (const auto& [shield, picture] : shields) fill(shield, picture);
    if (!Picture(Sprite_Line)) return;
    // A total of 4000 gives 20 lines, 5% of the width apart. Beyond 10000 no more are added: at
    // 12000 the last one stands at 83%. With a total of 0 the loop, and so the division, is
    // skipped.
    for (int i = 1; i <= std::min(totalLife / step, maxLines); ++i) {
        const float x = bar.x + bar.w * float(i) * step / float(totalLife);
        const bool isLong = i % 5 == 0;
        Mesh().Draw(
            {x, isLong ? bar.y : bar.y + bar.h / 4, isLong ? 2.f : 1.f, isLong ? bar.h : bar.h * 3 / 4},
            *Picture(Sprite_Line));
    }
}

void HeroUIControllerNew::DrawExperience(const CustomUIElem& elem) const {
    static constexpr int maxLevel = 18;
    if (!Actor().IsAlly() || !elem.sprite) return;
    const Rect place = ScreenRect(elem);
    Mesh().DrawRing(place, *elem.sprite, place.w * 0.09f,
                    Actor().Value(HERO_CURR_LEVEL) < maxLevel ? Ratio(HERO_CURR_EXP, HERO_CURR_EXP_LIMIT)
                                                              : 1);
}

// The gesture that targets this enemy, if the player aims with gestures.
void HeroUIControllerNew::DrawFlag(const CustomUIElem& elem) const {
    static constexpr float quarterTurn = std::numbers::pi_v<float> / 2;
    // Indexed by EGestureType, so the rows must keep that enum's order; the first is for EGT_None,
    // which returns before the table is read.
    static constexpr struct {
        HeroHudSpriteType picture;
        float angle;
    } swipes[] = {{},
                  {Sprite_UpBar, 0},
                  {Sprite_DownBar, 2 * quarterTurn},
                  {Sprite_LeftBar, quarterTurn},
                  {Sprite_RightBar, -quarterTurn},
                  {Sprite_CircleBar, 0}};
    const DynamicCharacter& actor = Actor();
    const EGestureType gesture = actor.GestureType.Value();
    if (gesture == EGT_None || actor.IsAlly() ||
        SettingMgr::Instance().CurrentSetting().TargetLockMode.Value() != ETargetLockType::TargetPrecise)
        return;
    const auto& [picture, angle] = swipes[gesture];
    if (const auto& background = Picture(Sprite_BackGround)) Mesh().Draw(ScreenRect(elem), *background);
    // A greyed gesture takes the next picture, so each grey version must directly follow its
    // normal one in HeroHudSpriteType.
    if (const auto& arrow = Picture(picture + actor.IsGestureGreyed))
        Mesh().DrawRotated(ScreenRect(elem), *arrow, angle);
}

// Shown from the fifth kill without dying.
void HeroUIControllerNew::DrawStreak(const CustomUIElem& elem) const {
    // 5 kills give 1, 6 give 2, and 7 or more give 3; fewer than 5 give 0 or less and draw
    // nothing.
    const int level = std::min(Actor().Value(HERO_STATICS_CUR_KILL_SERIAL_NUM) - 4, 3);
    if (level > 0 && Picture(Sprite_Streak + level - 1))
        Mesh().Draw(ScreenRect(elem), *Picture(Sprite_Streak + level - 1));
}
