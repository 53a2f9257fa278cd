/*
 * Moves plants in the wind and bends them where heroes walk. Plants register themselves in a
 * quadtree when they start; every frame the manager sets the wind for all materials and searches
 * the tree around each moving hero. A plant that is touched wakes up, animates up to two touches
 * at once with its own material, and goes back to sleep when both have ended.
 */
#include "battle/view/foliage_manager.h"
#include "base/fields.h"
#include "battle/control/rts_move_controller.h"
#include "core/settings/setting_mgr.h"
#include "engine/engine.h"

FIELDS(FoliageManager, FIELD(TouchRange), FIELD(WindStrength), FIELD(WindFrequency), FIELD(WaveSize),
       FIELD(LeafTurbulenceFoliageShader))

static bool HasDynamicFoliage() { return SettingMgr::Instance().CurrentSetting().DynamicFoliage.Value(); }
// Height is dropped: the result's y is the world's z.
static Vector2 OnGround(const Vector3& place) { return {place.x, place.z}; }

// ---- All plants

FoliageManager* FoliageManager::Instance() { return instance_ ? instance_.get() : nullptr; }
void FoliageManager::AddPlayer(HeroRTSMoveController& player) { players_.push_back(&player); }

void FoliageManager::RemovePlayer(HeroRTSMoveController& player) {
    std::erase_if(players_,
                  [&](const Weak<HeroRTSMoveController>& one) { return !one || one.get() == &player; });
}

void FoliageManager::WhenStarted() {
    // The wind blows along the manager object's forward axis, read once at the start.
    const Vector3 forward = Owner().ToWorld().Rotation() * Vector3{0, 0, 1};
    wind_ = {forward.x, forward.y, forward.z, WindStrength};
    windFrequency_ = WindFrequency;
    SettingMgr::Instance().CurrentSetting().DynamicFoliage.AddListener(
        bind<&FoliageManager::OnSetDynamicFoliage>(this));
}

void FoliageManager::OnSetDynamicFoliage(bool isOn) {
    for (const QuadTreeNode& node : nodes_)
        for (const Weak<DynamicFoliage>& plant : node.lstNode)
            if (plant) plant->EnableMaterial(isOn);
}

// Starts at the root, node 0. A plant whose circle sticks out of the root's area isn't stored, so
// neither touches nor a change of the setting reach it.
void FoliageManager::RegisterFoliage(DynamicFoliage& grass) { AddObject(0, grass); }

// Returns false if the plant's circle doesn't fit into the node, so that the caller can try
// elsewhere. Nodes are looked up by index each time, because adding nodes may move the whole
// vector.
bool FoliageManager::AddObject(std::size_t index, DynamicFoliage& plant) {
    const Vector2 at = OnGround(plant.Position);
    // These are copies, which stay valid while the vector grows below.
    const auto& [min, max] = std::pair(nodes_[index].Min, nodes_[index].Max);
    const float radius = plant.Radius;
    if (at.x - radius < min.x || at.y - radius < min.y || at.x + radius > max.x || at.y + radius > max.y)
        return false;
    const auto quarters = [&](DynamicFoliage& one) {
        for (int i = 0; i < 4; ++i)
            if (AddObject(nodes_[index].childNodes + i, one)) return true;
        return false;
    };
    if (nodes_[index].childNodes < 0) {
        if (nodes_[index].lstNode.size() < QuadTreeNode::MaxLeafObj) {
            nodes_[index].lstNode.push_back(&plant);
            return true;
        }
        // Must be set before quarters runs, which finds the four children from this index on.
        nodes_[index].childNodes = int(nodes_.size());
        // An area from 0 to 100 is split into -1 to 51 and 49 to 101, so a plant of radius 1 at 50
        // still fits into a quarter.
        const Vector2 middle = (min + max) / 2, more{1, 1};   // the quarters overlap
        for (const auto& [from, to] : {std::pair(min, middle),
                                       {{middle.x, min.y}, {max.x, middle.y}},
                                       {{min.x, middle.y}, {middle.x, max.y}},
                                       {middle, max}})
            nodes_.push_back({from - more, to + more, {}, -1});
        for (const Weak<DynamicFoliage>& other : std::exchange(nodes_[index].lstNode, {}))
            if (other && !quarters(*other)) nodes_[index].lstNode.push_back(other);
    }
    // A plant too large for the quarters, or across their border, stays here. Inner nodes can
    // therefore hold plants too, and DetectTouch searches their lists as well.
    if (!quarters(plant)) nodes_[index].lstNode.push_back(&plant);
    return true;
}

void FoliageManager::DetectTouch(std::size_t index, HeroRTSMoveController& player, const Vector2& at) {
    const QuadTreeNode& node = nodes_[index];
    // If the square around the hero misses the node, its whole branch is skipped.
    if (at.x - TouchRange > node.Max.x || at.y - TouchRange > node.Max.y || at.x + TouchRange < node.Min.x ||
        at.y + TouchRange < node.Min.y)
        return;
    for (const Weak<DynamicFoliage>& plant : node.lstNode) {
        if (!plant) continue;
        const float reach = plant->Radius + TouchRange;
        if ((OnGround(plant->Position) - at).LengthSquared() < reach * reach) plant->Touched(player);
    }
    for (int i = 0; node.childNodes >= 0 && i < 4; ++i) DetectTouch(node.childNodes + i, player, at);
}

void FoliageManager::UpdateWind() {
    Material& globals = Material::Globals();
    float& frequency = windFrequency_;
    wind_.w = WindStrength;
    globals.Set("_Wind", wind_);
    // Adding up frequency times elapsed time keeps the motion continuous when the frequency
    // changes; multiplying the total time by a new frequency would make it jump.
    windTime_ += frequency * Engine::Get().DeltaTime();
    const float turbulence = frequency * LeafTurbulenceFoliageShader + 1;
    globals.Set("_TimeFrequency", Vector4{0, windTime_, turbulence * 0.375f, turbulence * 0.193f});
    // Changes by at most 0.05 per frame: going from 1 to 2 takes about 20 frames.
    frequency += std::clamp(WindFrequency - frequency, -0.05f, 0.05f);
    globals.Set("_WindWaveSize", 0.5f / WaveSize);
}

void FoliageManager::EveryFrameLate() {
    if (!HasDynamicFoliage()) return;
    UpdateWind();
    for (const Weak<HeroRTSMoveController>& player : players_)
        if (player && player->PlayerSpeed > 1e-3f && player->Context())
            DetectTouch(0, *player, OnGround(player->Context()->Position()));
}

// ---- A plant

void DynamicFoliage::TouchInfo::Init(HeroRTSMoveController& player, const Vector3& position) {
    *this = {};
    touchPlayer = &player;
    targetTouchBending = 1;
    initTouchForce = std::max(0.8f, player.PlayerSpeed);
    const Vector3 away = position - player.Context()->Position();
    // Halfway between the hero's direction and the direction from hero to plant, so a plant beside
    // the path is pushed both forward and aside.
    PlayerDir = (player.PlayerDir + Vector3{away.x, 0, away.z}.Normalized()).Normalized();
    axis = Quaternion::AngleAxis(90, {0, 1, 0}) * PlayerDir;
}

// Advances one touch by a frame and returns false once it is over. A hero who is gone or has moved
// too far away is let go first, but the motion continues until it has settled.
bool DynamicFoliage::TouchInfo::Update(const DynamicFoliage& plant) {
    HeroRTSMoveController* const player = touchPlayer ? touchPlayer.get() : nullptr;
    const Ref<DynamicCharacter> actor = player ? player->Context() : nullptr;
    if (!actor ||
        (OnGround(actor->Position()) - OnGround(plant.Position)).LengthSquared() > plant.touchRangeSqr_)
        Reset();
    else
        PlayerSpeed = player->PlayerSpeed;
    const float part = touchTimer / duration;
    touchBending = std::lerp(touchBending, targetTouchBending, std::clamp(part, 0.f, 1.f));
    if (part >= 1) {
        // The zero was drawn in the frame before, so the plant stands upright when the touch ends.
        if (easingControl == 0 && !touchPlayer) return false;
        easingControl = targetTouchBending;
    } else {
        // A swing that gives way to the steady bend. At part 0 the result is 0, so there is no
        // jump; at 0.25 both count half, and near 1 only the bend is left.
        easingControl =
            std::lerp(std::sin(10 * part) * 8 / (touchTimer + 1.25f), touchBending, std::sqrt(part));
    }
    // During a touch the timer runs with the hero's speed: three times as fast at speed 3, and not
    // at all while the hero stands still.
    touchTimer += Engine::Get().DeltaTime() * (touchPlayer ? PlayerSpeed : 1);
    return true;
}

Vector3 DynamicFoliage::TouchInfo::Angles() const {
    return axis * (initTouchForce * stiffness * easingControl);
}

void DynamicFoliage::WhenStarted() {
    Position = Owner().WorldPosition();
    renderComp_ = Owner().Get<MeshRenderer>();
    FoliageManager* const manager = FoliageManager::Instance();
    if (manager) {
        const float reach = manager->TouchRange + Radius;
        // Letting go takes a little more distance than touching, so a hero at the edge doesn't
        // cause both in turn: with a reach of 2, touched within 2 and let go beyond about 2.19.
        touchRangeSqr_ = reach * reach * 1.2f;
        manager->RegisterFoliage(*this);
    }
    EnableMaterial(manager && HasDynamicFoliage());
    SetEnabled(false);   // until a hero touches it
}

void DynamicFoliage::EnableMaterial(bool moves) {
    if (renderComp_) renderComp_->materials.assign(1, moves ? movingMat : stillMat);
}

Material& DynamicFoliage::OwnMaterial() { return *renderComp_->OwnMaterial(); }

void DynamicFoliage::SetSeeThrough(bool see) {
    if (std::exchange(isSeeThrough_, see) == see) return;
    OwnMaterial().blend = see ? Blend::Alpha : Blend::None;
    OwnMaterial().queue = see ? 3000 : 2000;
}

// DetectTouch calls this every frame while a hero is near, so a hero already being handled is
// ignored; otherwise the swing would keep restarting.
void DynamicFoliage::Touched(HeroRTSMoveController& player) {
    if (!renderComp_ || player0_.touchPlayer.get() == &player || player1_.touchPlayer.get() == &player)
        return;
    if (!touched_) {
        player0_.Init(player, Position);
        OwnMaterial().SetKeyword("TOUCHBENDING", true);
        OwnMaterial().Set("_TouchBendingPosition", Vector4{Position.x, Position.y, Position.z, 0});
        touched_ = true;
        SetEnabled(true);
    } else {
        // Only two touches are kept: a third hero pushes out the older one.
        if (doubletouched_) player0_ = player1_;
        player1_.Init(player, Position);
        doubletouched_ = true;
        lerpTime_ = duration;
    }
    SetSeeThrough(true);
}

void DynamicFoliage::EveryFrame() {
    if (!touched_ || !renderComp_) return SetEnabled(false);
    bool active = player0_.Update(*this);
    if (active && doubletouched_) {
        doubletouched_ = player1_.Update(*this);
    } else if (!active && std::exchange(doubletouched_, false)) {
        // The second touch moves up and is updated at once, so no frame is lost.
        player0_ = std::exchange(player1_, {});
        active = player0_.Update(*this);
    }
    // Must come before the reset. With both touches over this sets the flag to false; if it stayed
    // true, the next touch wouldn't make the new material transparent.
    SetSeeThrough(player0_.touchPlayer || (doubletouched_ && player1_.touchPlayer));
    if (!active) {
        touched_ = false;
        return ResetTouchbending();
    }
    const auto force = [](const TouchInfo& touch) {
        return Vector4{touch.PlayerDir.x, touch.PlayerDir.y, touch.PlayerDir.z,
                       touch.PlayerSpeed * touch.easingControl * disturbance};
    };
    Quaternion bend = Quaternion::Euler(player0_.Angles());
    Vector4 push = force(player0_);
    if (doubletouched_) {
        bend = bend * Quaternion::Euler(player1_.Angles());
        const Vector4 second = force(player1_);
        // The push passes to the newer touch during the first eighth of its duration. The small
        // addend keeps the divisor above zero.
        const float part = std::clamp(player1_.touchTimer / (lerpTime_ + 0.0001f) * 8, 0.f, 1.f);
        push = {std::lerp(push.x, second.x, part), std::lerp(push.y, second.y, part),
                std::lerp(push.z, second.z, part), std::lerp(push.w, second.w, part)};
    }
    OwnMaterial().Set("_RotMatrix", Matrix4::TRS({}, bend, {1, 1, 1}));
    OwnMaterial().Set("_TouchBendingForce", push);
}

// Putting the shared material back also drops the keyword and values set for this plant's touch.
void DynamicFoliage::ResetTouchbending() { EnableMaterial(HasDynamicFoliage()); }
