/*
 * Draws the minimap anew between BeginDraw and EndDraw, with one mesh for each layer: ground,
 * marks, skills, heroes and texts. WhenStarted creates the meshes, and Start then sets the map's
 * picture and packs the portraits of the actors it finds. Skills being aimed have to be added
 * while the meshes are open; EndDraw adds the rest and closes them. Between meshes their order
 * decides what covers what, within a mesh the order of the calls. Portraits are packed together,
 * so a role that turns up later causes a new packing at the next BeginDraw.
 */
#include "battle/minimap/minimap_drawer.h"
#include "battle/actors/character_director.h"
#include "battle/hud/custom_ui_data.h"
#include "battle/minimap/map_marks.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/view/battle_camera.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/terrain.h"
#include "battle/world/world_place.h"
#include "core/assets/resources_mgr.h"
#include "lobby/players/hero_pictures.h"
#include <numbers>

FIELDS(MinimapDrawer, FIELD(font))

using enum MinimapHudElemType;

static const CustomUIData& UI() {
    return CustomUIDataMgr::Instance().GetCustomUIData(CustomUIDataMgr::Minimap);
}

static Rect RectAround(const Vector2& middle, float size) {
    return {middle.x - size / 2, middle.y - size / 2, size, size};
}

// The icon becomes a square as wide as the element's bound, whose height is ignored.
static Rect RectAround(const Vector3& place, const CustomUIElem& elem) {
    return RectAround(MinimapHelper::WorldToScreen(place), elem.bound.w * UI().Scale());
}

// Rotation for an image that points north when rotated by `toNorth` degrees.
static float Facing(const DynamicCharacter& actor, float toNorth) {
    // A rotated map adds half a turn, so that images keep matching the ground. With toNorth 90 and
    // an actor at 30 degrees this gives 60 degrees, or 240 on a rotated map.
    return ToRadians(toNorth + (MinimapHelper::IsRotated() ? 180 : 0) - actor.FRotation());
}

void MinimapDrawer::WhenStarted() {
    instance_ = this;
    if (!font) font = Font::Find("Title");
    const auto mesh = [&](const char* name, const char* shader, int order, int quads) {
        // The size is passed in vertices, four for each quad: 64 quads make 256.
        return make<HudMesh>(Owner(), name, make<Material>(shader), order, quads * 4);
    };
    // The rising order puts the texts on top, and lets skills cover the marks but not the heroes.
    ground_ = mesh("Back ground", "UI/Minimap", 5, 1);
    marks_ = mesh("Marks", "UI/Default", 6, 512);
    skills_ = mesh("Map Skill", "UI/MinimapSkill", 7, 16);
    heroes_ = mesh("Heroes", "UI/Default", 8, 64);
    texts_ = mesh("Font Mesh", "UI/Default", 9, 64);
    OpenAllVisible(false);
}

void MinimapDrawer::Start(SceneType scene) {
    const TerrainDataMgr& ground = TerrainDataMgr::Instance();
    const Vector2 from = ground.GetWorldPos(), size = ground.GetWorldSize();
    ground_->mat()->Set("_World", Vector4{from.x, from.y, size.x, size.y});
    const MapData* const map = MapDataMgr::Instance().GetTerrainData(scene);
    const Ref<Texture> picture = map ? ResourcesMgr::Instance().Share<Texture>(map->MapPath) : nullptr;
    if (picture) {   // the picture shows the whole map, including the hidden edge
        const Vector2 hidden = MinimapHelper::HiddenMargin();
        const auto w = float(picture->Width()), h = float(picture->Height());
        // Cuts the hidden margin off on both sides, converted from world units to pixels. If the
        // picture is 1000 pixels wide, the world 200 units and the margin 10, the part starts at
        // 1000 * 10 / 200 = 50 and is 1000 * (1 - 20 / 200) = 900 pixels wide.
        picture_ =
            make<Sprite>(picture, Rect{w * hidden.x / size.x, h * hidden.y / size.y,
                                       w * (1 - 2 * hidden.x / size.x), h * (1 - 2 * hidden.y / size.y)});
    }
    // Collects the roles that are already there, so that their portraits are ready for the first
    // drawing. Others join through IsPacked.
    DynamicCharacterDirector::Current()->ForEach(
        EROLE_HEROS | EROLE_PETS | EROLE_SKILL,
        [&](const DynamicCharacter& actor) { portraitRoles_.insert(actor.StaticData().RoleID); });
    PackHeads();
}

// Packs the pictures of all roles known so far, and notes in each row whether its picture got a
// sprite, which Head checks later. heads_ is emptied because its sprites come from the previous
// packing. Roles that share a picture add it once, thanks to the set.
void MinimapDrawer::PackHeads() {
    allPacked_ = true;
    heads_.clear();
    CharacterMinimapHeadDataMgr& table = CharacterMinimapHeadDataMgr::Instance();
    std::set<std::string> pictures;
    for (const int role : portraitRoles_) {
        table.PrecacheData(role);
        if (const auto* const head = table.GetData(role)) pictures.insert(head->m_headIconPath);
    }
    CustomUIDataMgr& packed = CustomUIDataMgr::Instance();
    packed.PackMinimap({pictures.begin(), pictures.end()});
    for (const int role : portraitRoles_)
        if (auto* const head = table.GetData(role))
            head->Batched = bool(packed.MinimapSprite(head->m_headIconPath));
}

// Registers the role and tells whether the portraits are up to date. A single new role makes the
// answer false for all roles until BeginDraw packs again, so portraits are missing for the rest of
// that drawing.
bool MinimapDrawer::IsPacked(int role) {
    if (portraitRoles_.insert(role).second) allPacked_ = false;
    return allPacked_;
}

// Looks a portrait up once and then answers from heads_, even if the result was null. The returned
// reference is valid only until PackHeads empties heads_, so don't keep it beyond the current
// drawing.
const Ref<Sprite>& MinimapDrawer::Head(int role) {
    static const Ref<Sprite> none;
    if (!IsPacked(role)) return none;
    const auto [head, unknown] = heads_.try_emplace(role);
    if (!unknown) return head->second;
    const CharacterMinimapHeadData* const row = CharacterMinimapHeadDataMgr::Instance().GetData(role);
    if (row && row->Batched)
        return head->second = CustomUIDataMgr::Instance().MinimapSprite(row->m_headIconPath);
    if (row)
        GameLogging::Error("The minimap head of role {0} wasn't preloaded: {1}", role, row->m_headIconPath);
    else
        GameLogging::Error("Role {0} has no minimap head", role);
    // Falls back to the portrait of role 0; for role 0 itself the null entry is returned, which
    // ends the recursion. If role 0 wasn't registered yet, the inner call only registers it and
    // gives null. The next packing empties heads_, so the lookup is then repeated and can find it.
    return role ? heads_[role] = Head(0) : head->second;
}

void MinimapDrawer::OpenAllVisible(bool open) {
    ground_->mat()->Set("_FogColor", open ? Color{1, 1, 1, 1} : Color{0.24f, 0.28f, 0.42f, 1});
}

void MinimapDrawer::BeginDraw() {
    // Packing waits for this moment, so that one drawing doesn't mix sprites of two packings.
    if (!allPacked_) PackHeads();
    for (const Ref<HudMesh>& mesh : {ground_, marks_, skills_, heroes_, texts_}) mesh->BeginDraw();
}

void MinimapDrawer::EndDraw() {
    // Without a width there is nothing to draw on, and DrawGround would divide by zero. The meshes
    // are closed in either case, because BeginDraw opened them.
    if (MinimapHelper::Area.w > 0) {
        DrawGround();
        DrawMarks();
    }
    for (const Ref<HudMesh>& mesh : {ground_, marks_, skills_, heroes_, texts_}) mesh->EndDraw();
}

// ---- Ground

void MinimapDrawer::DrawGround() {
    if (!picture_) return;
    const Rect& area = MinimapHelper::Area;
    const Vector2 size = MinimapHelper::FilledPart() * area.w;
    // Centers the picture in the area: with a width of 200 and a filled part of {1, 0.5} it covers
    // 200 x 100 around the middle.
    const Vector2 from = area.Center() - size / 2;
    ground_->DrawRotated({from.x, from.y, size.x, size.y}, *picture_,
                         MinimapHelper::IsRotated() ? std::numbers::pi_v<float> : 0);
    // Clips skills at the edge of the map.
    const Vector2& unit = HudSpace::UIMeshMultiplier;
    const Vector3 corner = Owner().WorldPosition();
    // Holds the area's corner and the inverse of its size, both in the units of the mesh, so
    // (position - xy) * zw runs from 0 to 1 across the area. A width of 200 with a multiplier of
    // 0.01 gives 1 / 2 = 0.5.
    skills_->mat()->Set("_MaskPos", Vector4{HudMesh::ScreenPosToX(area.x) + corner.x,
                                            HudMesh::ScreenPosToY(area.y) + corner.y, 1 / (area.w * unit.x),
                                            1 / (area.h * unit.y)});
}

// The camera's view.
void MinimapDrawer::DrawView() {
    const BattleCamera* const camera = BattleCamera::Instance();
    const CustomUIElem* const line = UI().Icon(CameraBox);
    if (!showsView_ || !camera || !camera->MainCamera() || !line || !line->sprite) return;
    const Vector2 screen = camera->MainCamera()->TargetSize();
    std::array<Vector2, 4> corners;
    // Listed in order around the screen's edge, so that joining neighbors gives an outline without
    // crossing lines.
    const Vector2 onScreen[] = {{0, 0}, {0, screen.y}, screen, {screen.x, 0}};
    for (std::size_t i = 0; i < 4; ++i) {
        // Finds where the line of sight through this corner meets the ground at height 0. A corner
        // that looks over the horizon meets nothing, and then the whole frame is left out.
        const auto ground = camera->MainCamera()->ScreenToRay(onScreen[i]).IntersectPlane({}, {0, 1, 0});
        if (!ground) return;
        const Rect& area = MinimapHelper::Area;
        const Vector2 at = MinimapHelper::WorldToScreen(*ground);
        // Corners beyond the map are moved to its edge, which keeps the frame inside the minimap
        // but can change its shape.
        corners[i] = {std::clamp(at.x, area.x, area.Right()), std::clamp(at.y, area.y, area.Top())};
    }
    // The remainder closes the outline: after corner 3 comes (3 + 1) % 4 = 0.
    for (std::size_t i = 0; i < 4; ++i) heroes_->DrawLine(corners[i], corners[(i + 1) % 4], 1, *line->sprite);
}

// ---- The hero's path

void MinimapDrawer::OnPathDraw(const BattleMap::Position& place, BattleMap::Events::PathStep step) {
    using enum BattleMap::Events::PathStep;
    const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value();
    // Paths of other actors are ignored, as only the player's own is shown.
    if (!hero || int(place.id) != hero->InstanceID()) return;
    if (step == Begins) path_.clear();
    if (step == Corner) path_.push_back(WorldPlace(place.x, place.y, place.z));
    // DrawPath shows nothing without AutoRun, so a first path appears when it is complete and not
    // corner by corner.
    if (step == Complete) hero->AutoRun = true;
    // Infinity stands for "not measured yet": no distance is greater, so the first comparison in
    // DrawPath can't take the hero for moving away.
    squaredDistanceToCorner_ = std::numeric_limits<float>::infinity();
}

void MinimapDrawer::OnPathDrawEnd() {
    const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value();
    if (hero) hero->AutoRun = false;
    path_.clear();
}

void MinimapDrawer::DrawPath() {
    const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value();
    if (hero && !hero->Alive.Value()) OnPathDrawEnd();   // a dead hero won't get there
    const CustomUIElem *const line = UI().Icon(LineSegment), *const target = UI().Icon(LineTarget);
    if (path_.empty() || !hero || !hero->AutoRun || !line || !line->sprite) return;
    // A corner is passed when the hero reaches it, or moves away from it.
    const float left = (path_.front() - hero->Position()).LengthSquared();
    // Both distances are squared. If it was 9 at the last drawing and is 10 now, the hero is
    // moving away and the corner is dropped. The last corner is kept, since the target's icon is
    // drawn there; OnPathDrawEnd removes it.
    if (path_.size() > 1 && (left < 1 || left > squaredDistanceToCorner_)) {
        path_.erase(path_.begin());
        // The next corner may be farther away than the passed one was, so measuring starts again.
        squaredDistanceToCorner_ = std::numeric_limits<float>::infinity();
    } else {
        squaredDistanceToCorner_ = left;
    }
    // The first line begins at the hero, so the path gets shorter as it runs.
    Vector2 from = MinimapHelper::WorldToScreen(hero->Position());
    for (const Vector3& corner : path_) {
        const Vector2 to = MinimapHelper::WorldToScreen(corner);
        marks_->DrawLine(from, to, 1, *line->sprite);
        from = to;
    }
    if (target && target->sprite) marks_->Draw(RectAround(path_.back(), *target), *target->sprite);
}

// ---- Skills being aimed

static Color SkillColor(bool red) { return red ? Color{1, 0, 0, 0.45f} : Color{0.5f, 1, 1, 0.35f}; }

void MinimapDrawer::DrawSkillCircle(const Vector3& caster, float range, const Vector3& place, float radius,
                                    bool red) {
    const CustomUIElem* const disc = UI().Icon(HeroSkill);
    if (!disc || !disc->sprite) return;
    // Turns a radius in the world into a width on the screen, hence the 2: a radius of 5 at a
    // proportion of 3 gives 30.
    const float scale = MinimapHelper::GetMapProportion() * 2;
    skills_->Draw(RectAround(MinimapHelper::WorldToScreen(caster), range * scale), *disc->sprite,
                  SkillColor(red));
    skills_->Draw(RectAround(MinimapHelper::WorldToScreen(place), radius * scale), *disc->sprite,
                  SkillColor(red));
}

void MinimapDrawer::DrawSkillRect(const Vector3& caster, const Vector3& direction, float range, float width,
                                  bool red) {
    const CustomUIElem* const line = UI().Icon(LineSegment);
    if (!line || !line->sprite) return;
    // Normalized, so that the length of `direction` has no influence: {0, 0, 4} with a range of 10
    // ends 10 units away.
    const Vector3 end = caster + direction.Normalized() * range;
    // Narrow skills are widened to stay visible: a width of 0.5 at a proportion of 3 would be 1.5
    // and is drawn as 2.
    skills_->DrawLine(MinimapHelper::WorldToScreen(caster), MinimapHelper::WorldToScreen(end),
                      std::max(width * MinimapHelper::GetMapProportion(), 2.f), *line->sprite,
                      SkillColor(red));
}

// Objects created by allies' skills, if they have an icon, rotated to their direction.
void MinimapDrawer::DrawSkillActor(const DynamicCharacter& actor) {
    const int role = actor.StaticData().RoleID;
    // The order matters. Dead actors and enemies are sorted out first, so they don't cause a
    // packing. IsPacked comes before GetData, because PackHeads precaches the rows. A missing row
    // is normal here, and Head would log it as an error and fall back to role 0.
    if (!actor.Alive.Value() || !actor.IsAlly() || !IsPacked(role) ||
        !CharacterMinimapHeadDataMgr::Instance().GetData(role))
        return;
    const CustomUIElem* const size = UI().Icon(HeroSkill);
    const Ref<Sprite>& picture = Head(role);
    if (size && picture)
        skills_->DrawRotated(RectAround(actor.Position(), *size), *picture, Facing(actor, 0));
}

// ---- Actors

namespace {
// Later ones cover earlier ones. Invisible actors aren't drawn, except buildings, whose positions are known.
constexpr struct {
    int roles;
    MinimapHudElemType ally, enemy;
    MinimapHudElemType allyOfTravellers;   // while the player chooses where to travel
} marks[] = {{EROLE_CAMP, Building_Blue, Building_Red, Building_Blue},
             {EROLE_HOME, Base_Blue, Base_Red, Base_Blue},
             {EROLE_SOLIDER, Monster_Blue, Monster_Red, Monster_Blue},
             {EROLE_FRUIT, Fruit, Fruit, Fruit},
             {EROLE_EYE, Eye_Blue, Eye_Red, Eye_Blue_CS},
             {EROLE_EYE_TRUE, Eye_True_Blue, Eye_True_Red, Eye_True_Blue_CS}};
}   // namespace

void MinimapDrawer::DrawMarks() {
    const DynamicCharacterDirector* const director = DynamicCharacterDirector::Current();
    if (!director) return;
    const CustomUIData& ui = UI();
    // Comes first, so that the marks of actors cover these icons in the same mesh. The countdowns
    // go to the top layer.
    MapMarkDataMgr::Instance().Draw(*marks_, *texts_, *font);
    const bool isTravelling = BattleMinimapDataMgr::Instance().usingTalentDeliver();
    const auto draw = [&](const auto& mark, const Ref<HudMesh>& mesh) {
        const CustomUIElem* const ally = ui.Icon(isTravelling ? mark.allyOfTravellers : mark.ally);
        const CustomUIElem* const enemy = ui.Icon(mark.enemy);
        director->ForEach(mark.roles, [&](const DynamicCharacter& actor) {
            const CustomUIElem* const icon = actor.IsAlly() ? ally : enemy;
            if (!actor.Alive.Value() || !icon || !icon->sprite) return;
            if (!actor.Is(EROLE_BUILDING) && !actor.Visiable.Value()) return;
            if (actor.Is(EROLE_FRUIT) && !actor.IsActivePlayerSummoned()) return;
            mesh->Draw(RectAround(actor.Position(), *icon), *icon->sprite);
        });
    };
    // Travel targets are drawn above heroes.
    const auto drawOthers = [&](bool offered) {
        const Ref<HudMesh>& mesh = offered ? heroes_ : marks_;
        for (const auto& mark : marks)
            if ((isTravelling && mark.roles & (EROLE_EYE | EROLE_EYE_TRUE)) == offered) draw(mark, mesh);
        if (isTravelling == offered)
            director->ForEach(EROLE_TOWER, [&](const DynamicCharacter& tower) { DrawTower(tower, *mesh); });
    };
    drawOthers(false);
    director->ForEach(EROLE_SKILL, [&](const DynamicCharacter& actor) { DrawSkillActor(actor); });
    DrawPath();
    director->ForEach(EROLE_PETS, [&](const DynamicCharacter& pet) {
        if (pet.IsPlayerPet()) DrawHero(pet);
    });
    const ActorRef& ownHero = BattleDataManager::Instance().ActivePlayer.Value();   // drawn above the others
    director->ForEach(EROLE_HEROS, [&](const DynamicCharacter& hero) {
        if (&hero != ownHero.get()) DrawHero(hero);
    });
    if (ownHero) DrawHero(*ownHero);
    if (isTravelling) drawOthers(true);
    // Called even without travel, because it then forgets the targets of the last journey.
    DrawTravelTargets();
    DrawView();
}

// The colored part shows the remaining life, from the bottom.
void MinimapDrawer::DrawTower(const DynamicCharacter& tower, HudMesh& mesh) {
    const CustomUIData& ui = UI();
    const CustomUIElem* const shell = ui.Icon(tower.IsAlly() ? Tower_BlueShell : Tower_RedShell);
    const CustomUIElem* const life = ui.Icon(tower.IsAlly() ? Tower_Blue : Tower_Red);
    if (!tower.Alive.Value() || !shell || !shell->sprite || !life || !life->sprite) return;
    const int maxLife = tower.Value(HERO_CURR_HP_LIMIT);
    // The conversion to float avoids an integer division, which would give 0 for any damaged
    // tower: 300 of 1200 gives 0.25. A limit of 0 counts as full life.
    const float part =
        maxLife > 0 ? std::clamp(float(tower.Value(HERO_CURR_HP)) / float(maxLife), 0.f, 1.f) : 1;
    // The whole shell lies beneath the colored part, so lost life shows as bare shell.
    mesh.Draw(RectAround(tower.Position(), *shell), *shell->sprite);
    mesh.DrawPart(RectAround(tower.Position(), *life), *life->sprite, {1, part});
}

// The hero's portrait, in a ring that points in its direction.
void MinimapDrawer::DrawHero(const DynamicCharacter& hero) {
    if (!hero.Alive.Value() || !hero.Visiable.Value()) return;
    // Disappear holds several flags, and only the one for the minimap counts here.
    if (hero.Disappear.Value() & DynamicCharacter::EDISAPPEARTYPE_MINIMAP) return;
    const CustomUIData& ui = UI();
    // A referee has no hero of their own, so the active one gets its team's color instead of
    // yellow.
    const bool isOwn = hero.IsActivePlayerHero() && !BattleDataManager::Instance().IsReferee;
    const CustomUIElem* const face = ui.Icon(hero.Is(EROLE_PETS) ? Pet : Hero);
    const CustomUIElem* const ring = ui.Icon(isOwn           ? Circle_Yellow
                                             : hero.IsAlly() ? Circle_Blue
                                                             : Circle_Red);
    if (!face || !ring || !ring->sprite) return;
    // While the portrait isn't packed yet, a hero appears as its ring alone.
    if (const Ref<Sprite>& head = Head(hero.StaticData().RoleID))
        heroes_->DrawRound(RectAround(hero.Position(), *face), *head);
    if (hero.Is(EROLE_PETS)) return;
    heroes_->DrawRotated(RectAround(hero.Position(), *ring), *ring->sprite, Facing(hero, 90));
}

// The team's own towers, and its wards that aren't close to another target.
void MinimapDrawer::DrawTravelTargets() {
    const BattleMinimapDataMgr& map = BattleMinimapDataMgr::Instance();
    const CustomUIElem* const marker = UI().Icon(TalentDeliver);
    // Forgetting the targets here lets the next choice begin with an empty set, and so without
    // effects.
    if (!map.usingTalentDeliver() || map.QuickMove || !marker || !marker->sprite)
        return travelTargets_.clear();
    constexpr float minDistance = 5;
    std::vector<const DynamicCharacter*> offered;
    const auto offer = [&](const DynamicCharacter& actor) {
        const auto isNear = [&](const DynamicCharacter* other) {
            return Distance(other->Position(), actor.Position()) < minDistance;
        };
        // A living tower of the team is offered in any case, a ward only if no target accepted so
        // far is within 5 units. Of two wards 3 units apart, the one visited first gets the
        // marker.
        const bool isOffered = actor.IsAlly() && actor.Alive.Value() &&
                               (actor.Is(EROLE_TOWER) || std::ranges::none_of(offered, isNear));
        if (!isOffered) return;
        offered.push_back(&actor);
        heroes_->Draw(RectAround(actor.Position(), *marker), *marker->sprite);
        // An empty set means that nothing was offered at the last drawing, as when the choice has
        // just begun. Without this check all markers would play the effect at once.
        if (!travelTargets_.empty() && !travelTargets_.contains(actor.InstanceID()))   // replaces another one
            MinimapHelper::PlayMinimapEffect(actor.InstanceID(), UIEffectDefine::EFFECT_TOWER_DESTROY,
                                             actor.Position(), 1);
    };
    const DynamicCharacterDirector& director = *DynamicCharacterDirector::Current();
    // Towers go first, so that wards are compared with them. The other way round, a ward next to a
    // tower would get a marker too.
    director.ForEach(EROLE_TOWER, offer);
    director.ForEach(EROLE_EYE | EROLE_EYE_TRUE, offer);
    // Replaced only now, since `offer` compares with the targets of the last drawing. Ids are kept
    // instead of pointers, because an actor may be gone by the next one.
    travelTargets_.clear();
    for (const DynamicCharacter* const actor : offered) travelTargets_.insert(actor->InstanceID());
}
