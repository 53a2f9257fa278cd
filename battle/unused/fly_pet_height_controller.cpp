/*
 * Adjusts the height of a flying pet while it is in the Transport state and moving. A data
 * listener keeps the state current; on each update with enough movement, the controller gives the
 * present and previous positions to the radar. The radar samples the terrain ahead and returns a
 * height change, which is applied to the actor and its model.
 */
#include "battle/unused/fly_pet_height_controller.h"
#include "battle/actors/models/role_model.h"
#include "battle/world/terrain.h"

void PetRadar::ExplorePosition(const Vector3& position, const Vector3& lastPosition) {
    constexpr int exploreRange = 20;
    explorePositions.clear();
    // The heading comes from the last move, so the positions must differ. OnUpdate ensures this by
    // returning for moves under 0.01.
    const Vector3 way = (position - lastPosition).Normalized();
    for (int i = 1; i <= exploreRange; ++i) {
        const Vector3 point = position + way * float(i);
        explorePositions.push_back(
            {point.x, TerrainDataMgr::Instance().GetHeight(point.x, point.z), point.z});
    }
}

Vector3 PetRadar::GetMax() const {
    Vector3 highest;
    for (const Vector3& point : explorePositions)
        if (point.y > highest.y) highest = point;
    return highest;
}

Vector3 PetRadar::GetMini() const {
    Vector3 lowest{100, 100, 100};
    for (const Vector3& point : explorePositions)
        if (point.y <= lowest.y) lowest = point;
    return lowest;
}

float PetRadar::GetHeight(const Vector3& position, const Vector3& lastPosition) {
    ExplorePosition(position, lastPosition);
    const Vector3 highest = GetMax();
    const float above = highest.y - position.y;
    // At height 5, with the highest sample at 8 and 5 away, the pet rises by 3 / (5 + 1) = 0.5.
    // The rise grows as the obstacle gets nearer, and the 1 prevents a division by zero. Over
    // lower ground it sinks by a fixed step.
    return above == 0 ? 0 : above < 0 ? -0.08f : above / (Distance(position, highest) + 1);
}

void FlyPetHeightController::OnEnable() {
    Actor().DynamicData.AddDataChangeListener(PET_CURR_STATE, listening_.listener(this));
}

void FlyPetHeightController::OnDataChange(int, int value, int) {
    petStatus_ = PetStatus(value);
    // The first heading in the new state is then measured from here, not from an old place.
    lastPosition_ = Actor().Position();
}

void FlyPetHeightController::OnUpdate(float) {
    const Vector3 place = Actor().Position();
    if (petStatus_ != PetStatus::Transport || !Actor().Moving.Value() ||
        Distance(place, lastPosition_) < 0.01f)
        return;
    lastPosition_ = {place.x, place.y + radar_.GetHeight(place, lastPosition_), place.z};
    Actor().SetPosition(lastPosition_);
    if (RoleModelBase* const model = Actor().RoleModel()) model->SetPosition(lastPosition_);
}
