/*
 * Turns lobby events into redraws of the customization pages. OnStart ties events to handlers,
 * which name the changed kinds to CustomManager::OnRefresh, so that a page drops unconfirmed
 * choices and reads the player's data again. Handlers for a change to the nameplate or portrait
 * then raise RefreshNameplate, and some also show a hint. After a reconnect, lost signature
 * changes are sent again.
 */
#include "lobby/profile/nameplate/custom_business.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/items/events.h"
#include "lobby/profile/events.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/role/events.h"
#include "net/ask_lobby.h"
#include "net/recovery/events.h"
#include "protocol/messages/nameplates.h"

using namespace GameUI;

namespace Event = LobbyEvent;
using enum CustomType;

namespace {
template <class... Kinds> void Refresh(Kinds... kinds) { (CustomManager::Instance().OnRefresh(kinds), ...); }
void RefreshNameplate() { Raise(SocialityEventDefine::RefreshNameplate); }
}   // namespace

void CustomBusiness::OnStart() {
    Listen<&This::OnHeadBox>(Event::CHANGE_HEAD_BOX);
    Listen<&This::OnHeadBoxes>(Event::SHOP_REFRESH_HEADBOX);
    Listen<&This::OnHeadBoxes>(Event::CREATE_HEAD_BOX_LIST);
    Listen<&This::OnHead>(Event::CHANGE_HEAD);
    Listen<&This::OnPhoto>(Event::ONREFRESH_CUSTOM_HEAD);
    Listen<&This::OnCustomHeads>(Event::SAVE_CUSTOM_NP_LASTLOOKFACE);
    Listen<&This::OnFrame>(Event::SAVE_CUSTOM_NP_NAMEPLATE);
    Listen<&This::OnDecorations>(Event::SAVE_CUSTOM_NP_DECORATE);
    Listen<&This::OnInterests>(Event::SAVE_CUSTOM_NP_INTEREST);
    Listen<&This::OnSignature>(Event::SAVE_CUSTOM_NP_SIGNATURE);
    Listen<&This::SendLostSignature>(Event::LOBBY_LOGIN_Reconnect);
    Listen<&This::OnCamp>(Event::ActiveGeneralCampSuccessCallback);
}

void CustomBusiness::OnHeadBox() {
    Refresh(HeadBox);
    RefreshNameplate();
}

void CustomBusiness::OnHeadBoxes() { Refresh(HeadBox); }

void CustomBusiness::OnHead() {
    Window::Hint("User.ChangHeadOkHint");
    // Both portrait pages, as their IsWorn compares with the same LookFace: wearing a photo takes
    // the mark from a listed portrait, and the other way round.
    Refresh(Head, HeadCustom);
    RefreshNameplate();
}

void CustomBusiness::OnPhoto() {
    // A photo gets the same hint and redraws as a listed portrait, before the player's info is
    // told to refresh.
    OnHead();
    Raise(Event::Refresh_CUSTOM_PLAYER_INFO);
}

void CustomBusiness::OnCustomHeads() { Refresh(HeadCustom, Head); }

void CustomBusiness::OnFrame() {
    Refresh(NameplateBox);
    RefreshNameplate();
}

void CustomBusiness::OnDecorations() {
    Refresh(DecorationBox);
    RefreshNameplate();
}

void CustomBusiness::OnInterests() {
    Window::Hint("CustomNpInterestHint");
    Refresh(InterestLable);
    RefreshNameplate();
}

void CustomBusiness::OnSignature() {
    Window::Hint("CustomNpSignatureHint");
    // No page to refresh: MakeCustomKinds has no kind for signatures.
    RefreshNameplate();
}

void CustomBusiness::SendLostSignature() {   // the player can't repeat it, as its window has closed
    for (const auto& request : LostRequests<GameMsg::NameplateChangeSignatureRequest>())
        AskLobbyInTurn(*request);
}

void CustomBusiness::OnCamp() {
    Refresh(GeneralCamp);
    RefreshNameplate();
}
