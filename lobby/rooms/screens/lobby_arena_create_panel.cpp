/*
 * Lets the player put together a custom room and requests it. The type from the selector and the
 * ban/pick choice are stored apart; SelectedType joins them for the map view, the choice of the
 * 1v1 map and CreateRoom, and a change of either is followed by OnChangeRoomType. Tournament
 * matches take another path: their box sends a query, and the response event opens the panel to
 * select one.
 */
#include "lobby/rooms/screens/lobby_arena_create_panel.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "lobby/main/lobby_main_part.h"
#include "lobby/ports/battle.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/screens/lobby_arena_base_panel.h"
#include "lobby/teams/team_requests.h"
#include "lobby/tournaments/events.h"
#include "lobby/tournaments/screens/panel_values.h"
#include "lobby/tournaments/tournament_records.h"

namespace GameUI {
using MobaRoom::RoomType;

void LobbyArenaCreatePanel::RoomTypeSelectBusiness::OnRefresh() {
    if (const auto* const type = panel.TypeAt(IndexSelected())) currentText->SetText(type->m_name);
}

void LobbyArenaCreatePanel::RoomTypeSelectBusiness::OnSelected(int index) {
    const auto* const type = panel.TypeAt(index);
    if (!type) return;
    panel.toggleRoomType_ = type->m_type;
    panel.OnChangeRoomType();
}

void LobbyArenaCreatePanel::RoomTypeSelectItemBusiness::OnRefresh() {
    if (const auto* const type = panel.TypeAt(Index())) nameText->SetText(type->m_name);
}

void LobbyArenaCreatePanel::OnInit(UIPanel&) {
    select->SetUiSelectBusiness(make<RoomTypeSelectBusiness>(*this));
}

void LobbyArenaCreatePanel::OnStart() {
    const auto offer = [&](const char* key, RoomType type) { roomTypes_.push_back({type, LocalText(key)}); };
    roomTypes_.clear();
    offer("CreateArena.Custom5V5", RoomType::Custom5V5);
    if (DefineConfigMgr::SupportCustomSingleWayOption)
        offer("CreateArena.CustomSingle", RoomType::CustomSingle);
    if (DefineConfigMgr::SupportCustom1V1Option) offer("CreateArena_Custom1V1", RoomType::Custom1V1);
    // The count comes after the list is filled, as rows find their names by index. An index is
    // just a place in this list: without the CustomSingle option, index 1 is Custom1V1.
    select->SetCount(int(roomTypes_.size()));
    if (SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion) {
        witnessToggle->SetActive(false);
        refereeToggle->SetActive(false);
        selectModeGroup->SetActive(false);
    }
    roomPasswordInput->SetActive(false);
}

void LobbyArenaCreatePanel::OnShow() {
    Listen<&LobbyArenaCreatePanel::OnMatchResponseEventListener>(
        BattleTeamEvent::LOBBYBATTLETEAM_MATCHLISTRESPONSE);
    Listen<&LobbyArenaCreatePanel::OnMatchTeamMsgEventListener>(
        BattleTeamEvent::LOBBYBATTLETEAM_MATCHLISTTEAMMSG);
    roomPasswordInput->SetText("");
    // The type and the ban/pick choice remain from the last time the panel was shown, so the view
    // is rebuilt from them; the password starts empty.
    OnChangeRoomType();
    witnessToggle->SetIsOn(false);
    refereeToggle->SetIsOn(false);
}

const LobbyArenaCreatePanel::SelectRoomTypeData* LobbyArenaCreatePanel::TypeAt(int index) const {
    return index >= 0 && index < int(roomTypes_.size()) ? &roomTypes_[index] : nullptr;
}

// Ban/pick counts for Custom5V5 alone. With isBPMode_ set, Custom1V1 stays Custom1V1, and going
// back to Custom5V5 gives T5V5_RANK_BP_CUSTOM again.
RoomType LobbyArenaCreatePanel::SelectedType() const {
    return isBPMode_ && toggleRoomType_ == RoomType::Custom5V5 ? RoomType::T5V5_RANK_BP_CUSTOM
                                                               : toggleRoomType_;
}

void LobbyArenaCreatePanel::OnChangeRoomType() {
    const auto map = Ports::MapDataMgr::GetTerrainData(MapOf(SelectedType()));
    // Without map data the whole view stays as it was, including which options are visible.
    if (!map) return;
    mapImage->SetSpriteAsync(map->LobbyMapPath);
    mapExplainText->SetText(map->MapDesc);
    mapNameText->SetText(map->MapName);
    const bool is1v1 = IsDuel(SelectedType());
    // This tests toggleRoomType_ because SelectedType() is T5V5_RANK_BP_CUSTOM once ban/pick is
    // on: the group would then hide itself and the player couldn't switch back.
    selectModeGroup->SetActive(toggleRoomType_ == RoomType::Custom5V5);   // the others have no ban/pick
    witnessToggle->SetActive(!is1v1);
    refereeToggle->SetActive(!is1v1);
    custom1V1Mode->SetActive(is1v1);
}

void LobbyArenaCreatePanel::OnClick_SelectMode(UIRadio& radio) {
    isBPMode_ = radio.Key == "Draft";
    OnChangeRoomType();
}

void LobbyArenaCreatePanel::Allow(UICheckBox& box, bool on, bool& allowed) {
    // Turning a box off is accepted as it is. Turning it on without referee support leaves allowed
    // false, which differs from on, so the hint appears and the box is cleared. Should SetIsOn
    // report back here, on is false and the call ends at the comparison.
    allowed = on && DefineConfigMgr::SupportReferee;
    if (allowed == on) return;
    Window::Hint("Tip.WaitDo");
    box.SetIsOn(false);
}

// The box works like a button: it starts the query and is cleared again at once, and calls with on
// = false do nothing.
void LobbyArenaCreatePanel::OnClick_SelectCompetition(UICheckBox& box, bool on) {
    if (!on) return;
    const int tournament = TournamentSettingMsgMgr::Instance().CurrentActiveMsg().TournamentId;
    if (DefineConfigMgr::SupportCompotition && tournament > 0)
        BattleTeamMsgMgr::QueryCustomMatchListMsg(tournament);
    else
        Window::Hint("Tip.WaitDo");
    box.SetIsOn(false);
}

void LobbyArenaCreatePanel::OnMatchResponseEventListener(int tournament) {
    const auto* const matches = BattleTeamMatchSessionMgr::Instance().FindCompetition(tournament);
    if (matches && !matches->empty())
        Core()->UI().Show("LobbyCustomMatchCpSelectPanel", {tournamentId = tournament, isDraft = isBPMode_});
    else
        Window::Hint("BattleTeam_GameCompotitionNotPunish");
}

// Without a selected radio button a duel gets MapId::Duel.
int LobbyArenaCreatePanel::InstanceType() const {
    if (!IsDuel(SelectedType())) return 0;   // the mode's own
    const UIRadio* const mode = custom1V1Mode->SelectedRadio();
    return mode && mode->Key == "Athletics" ? MobaRoom::MapId::DuelArena : MobaRoom::MapId::Duel;
}

void LobbyArenaCreatePanel::OnClickRooms() {   // other players' rooms
    // The core is fetched before CloseUI, so that showing the next panel no longer needs this one.
    CoreUtil& core = *Core();
    CloseUI();
    core.UI().Show("LobbyArenaRoomListPanel");
}

void LobbyArenaCreatePanel::CreateRoom() {
    const std::string password = roomPasswordInput->Text();
    // An empty password passes both tests and is sent as such. "1234567" fails by its length and
    // "12a" by its letter; then nothing is requested.
    if (password.size() > 6 || password.find_first_not_of("0123456789") != password.npos)
        return Window::Alert("Login.PswParamError0");
    MobaRoom::RoomHelper::CreateNewRoom(SelectedType(), {.password = password,
                                                         .instanceType = InstanceType(),
                                                         .allowWatch = isWitness_,
                                                         .openJudge = isReferee_});
}
}   // namespace GameUI
