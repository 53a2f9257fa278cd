#pragma once
#include "base/event_arg.h"
#include "core/app/universe_parts.h"

namespace GameMsg {
struct HandlePhotoWallResponse;
}

// Brings the player's photos and his recording to the cloud storage, and tells the lobby: for his wall, and
// for his application to become a voice actor. It goes on whatever screen he is on.
class NpPhotoWallBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void UploadPhotoWall();
    void UploadToStorageApprove();
    void OnNewConnection();
    void OnHandlePhotoWallCallback(const GameMsg::HandlePhotoWallResponse& answer);
};
