#pragma once
#include "core/app/universe_parts.h"

namespace GameMsg {
struct HandlePhotoWallResponse;
}

// Uploads the player's photos and recording to the cloud storage, and reports them to the lobby: for the
// photo wall, and for the application to become a voice actor. It continues on every screen.
class NpPhotoWallBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void UploadPhotoWall();
    void UploadToStorageApprove();
    void OnNewConnection();
    void OnHandlePhotoWallCallback(const GameMsg::HandlePhotoWallResponse& answer);
};
