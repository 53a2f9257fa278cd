/*
 * Adds the photo screens' parts to the program's shared registries: the receivers for observing,
 * the cropping control, the panels, and the two business classes.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/lobby_module.h"
#include "lobby/profile/photos/lobby_rank_list_va_fans_panel.h"
#include "lobby/profile/photos/lobby_va_approve_panel.h"
#include "lobby/profile/photos/np_check_panels.h"
#include "lobby/profile/photos/observer_np.h"
#include "lobby/profile/photos/photo_uploads.h"
#include "lobby/profile/photos/ui_photo_tailor.h"
#include "net/receivers.h"

using namespace GameUI;

ReceiverTable ObserveReceivers;

void RegisterPhotos() {
    GameMsg::Receivers::Add(ObserveReceivers());
    // UIPhotoTailor::Create builds the control from its template and casts the result, so the
    // class must be registered before the first call.
    RegisterComponents<UIPhotoTailor>();
    PanelClasses::Add<LobbyNpCheckPanel, LobbyNpPictureWallPanel_Other, LobbyNpCheckPicturePanel,
                      LobbySendPhotoPanel, LobbyChosePhotoPanel, LobbyVaApprovePanel,
                      LobbyRankListVaFansPanel>();
    UniverseClasses::Add<NpPhotoWallBusiness, ObserverNpBusiness>();
}
