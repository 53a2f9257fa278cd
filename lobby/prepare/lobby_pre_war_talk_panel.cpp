/*
 * Edits a fixed number of places for phrases and keeps them in step with the lobby and the device.
 * OnShow asks the lobby for the setting, and OnDownloadSettingFromServer decides whether the
 * lobby's text or the device's counts. The lists show editedSlots_; savedSlots_ is what a cancel
 * goes back to, and a difference between them makes OnHide act. After Save, savedSlots_ follows
 * only when the lobby's answer arrives.
 */
#include "lobby/prepare/lobby_pre_war_talk_panel.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/assets/prefs_data_manager.h"
#include "core/panels/windows/must_choose.h"
#include "core/panels/windows/window.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/prepare/buttons/events.h"
#include "lobby/role/user_save_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"
#include "protocol/messages/settings.h"

using namespace GameUI;
using namespace GameMsg;

namespace {
constexpr int setting = UserSaveSettingDefine::TalentSkill;

// The player's id is part of the key, so several accounts on one device keep separate copies.
std::string KeyOf(const char* suffix) { return SummonerMgr::Instance().PlayerUid + "_talk_" + suffix; }
const BattleTalkData* PhraseOf(int id) { return BattleTalkDataMgr::Instance().Get(id); }
}   // namespace

void LobbyPreWarTalkPanel::OnShow() {
    whileShown.Clear();   // may still have a listener from OnLeaveAnswer
    Listen<&This::OnDownloadSettingFromServer>(LobbyEvent::LOBBY_USER_SETTING);
    SetEditing(false);
    RefreshLists();
    UserQuerySettingInfoRequest request;
    auto& entry = request.Setting.emplace_back();
    entry.Type = setting;
    // 0 stands for a device that has no copy yet.
    entry.Version = PrefsDataManager::ReadInt(KeyOf("version"), 0);
    AskLobbyInTurn(request);
}

void LobbyPreWarTalkPanel::OnHide() {
    if (!isEditing_ || editedSlots_ == savedSlots_) return;
    // In a room, a match may begin before the player could answer.
    if (MobaRoom::RoomMgr::Instance().CurRoom()) return OnLeaveAnswer(true);
    Window::Confirm("Prepare.SavePhrases",
                    {.okCallback = MustChoose{Answer<bool>(bind<&This::OnLeaveAnswer>(this))}});
}

void LobbyPreWarTalkPanel::OnLeaveAnswer(bool yes) {
    if (!yes) return void(editedSlots_ = savedSlots_);
    // OnHide leads here, so the answer to Save needs a listener again. Without one, the device's
    // copy, which battles read, would keep the old phrases.
    Listen<&This::OnDownloadSettingFromServer>(LobbyEvent::LOBBY_USER_SETTING);
    // Must be off before the answer comes, since NotSaved puts editedSlots_ back only outside
    // editing.
    isEditing_ = false;
    Save();
}

// ---- Storage: ids separated by bars

LobbyPreWarTalkPanel::Slots LobbyPreWarTalkPanel::Read(std::string_view text) {
    Slots slots{};
    const std::vector<std::string> ids = Split(text, "|");
    // Surplus ids are ignored and places without an id stay 0. "3|x" gives 3 and 0 if phrase 3
    // exists, as x is no number.
    for (std::size_t i = 0; i < std::min(ids.size(), slots.size()); ++i) {
        const int id = ParseNumber<int>(ids[i]).value_or(0);
        slots[i] = PhraseOf(id) ? id : 0;
    }
    return slots;
}

std::string LobbyPreWarTalkPanel::Write(const Slots& slots) {
    std::string text;
    // Empty places are written too, which keeps the others in position: 5, 0, 9 becomes "5|0|9".
    for (const int id : slots) text += (text.empty() ? "" : "|") + std::to_string(id);
    return text;
}

void LobbyPreWarTalkPanel::LoadPhrases(const std::string& text) {
    // An empty text means that nothing is stored, so the defaults are taken.
    const Slots slots = Read(text.empty() ? BattleTalkDataMgr::Instance().DefaultChoice() : text);
    if (isEditing_) return void(savedSlots_ = slots);   // the player is changing them already
    editedSlots_ = slots;
    // Sends the result at once, so that the lobby gets the defaults or the text without its
    // unknown ids. savedSlots_ waits for the answer.
    Save();
}

void LobbyPreWarTalkPanel::Save() { UserSaveMgr::Instance().Save(setting, Write(editedSlots_), true); }

void LobbyPreWarTalkPanel::OnDownloadSettingFromServer(const UserSettingArgs& args) {
    // The same event reports other settings as well.
    if (args.type != setting) return;
    // Version and text are written together, because the version sent by OnShow has to describe
    // the text on the device.
    const auto keep = [&](const std::string& text) {
        PrefsDataManager::WriteData(KeyOf("version"), args.version);
        PrefsDataManager::WriteData(KeyOf("data"), text);
    };
    // Only ServersCopy brings its own text; for Kept and KeptAndWanted the device's copy counts.
    const std::string text = args.flag == UserSettingArgs::ServersCopy
                                 ? args.data.value_or("")
                                 : PrefsDataManager::ReadString(KeyOf("data"));
    switch (args.flag) {
    case UserSettingArgs::ServersCopy:
    case UserSettingArgs::Kept: {
        const Slots slots = Read(text);
        const std::vector<std::string> ids = Split(text, "|");
        // "0" is a valid empty place. A single id without a phrase sends the whole text to
        // LoadPhrases, which empties that place and, outside editing, saves the rest.
        const bool valid = std::ranges::all_of(ids, [](const std::string& id) {
            return id == "0" || PhraseOf(ParseNumber<int>(id).value_or(0));
        });
        if (text.empty() || !valid) return LoadPhrases(text);
        savedSlots_ = slots;
        // An answer that arrives during editing must not overwrite the player's changes.
        if (!isEditing_) editedSlots_ = slots;
        if (args.flag == UserSettingArgs::ServersCopy) keep(text);
        break;
    }
    case UserSettingArgs::KeptAndWanted: return LoadPhrases(text);
    case UserSettingArgs::Saved: {
        // The player may have changed more since.
        const auto request = AnsweredRequest<UserSaveSettingRequest>();
        // Takes the phrases from the request that was answered; without it, editedSlots_ stands
        // in.
        savedSlots_ = request ? Read(*request->Data) : editedSlots_;
        keep(Write(savedSlots_));
        break;
    }
    case UserSettingArgs::NotSaved:
        if (!isEditing_) editedSlots_ = savedSlots_;
        break;
    default: return;
    }
    // During editing, RefreshLists would drop the phrase that the player has just selected.
    if (!isEditing_) RefreshLists();
}

// ---- The lists

void LobbyPreWarTalkPanel::OnLeftToggle(UIRadio& radio) {
    if (radio.Key != "ToggleAtt" && radio.Key != "ToggleDef") return;
    page_ = radio.Key == "ToggleAtt" ? BattleTalkType::Attack : BattleTalkType::Defense;
    RefreshLists();
}

void LobbyPreWarTalkPanel::RefreshLists() {
    shown_.clear();
    // The selected phrase may no longer be in the list, so the choice is dropped along with the
    // selection.
    chosenId_ = 0;
    // A phrase that already has a place is left out, so it can't be chosen twice. shown_ points
    // into the table rather than copying from it.
    for (const BattleTalkData& phrase : BattleTalkDataMgr::Instance().All())
        if (phrase.m_type == page_ && std::ranges::find(editedSlots_, phrase.m_Id) == editedSlots_.end())
            shown_.push_back(&phrase);
    leftListView->UnSelect();
    leftListView->Show(shown_);
    rightListView->Show(editedSlots_);
}

void LobbyPreWarTalkPanel::LeftListItemBusiness::OnRefresh() {
    if (const auto phrase = Entry(panel.shown_)) contentText->SetText(phrase->ContentStr());
}

void LobbyPreWarTalkPanel::LeftListItemBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    const auto phrase = Entry(panel.shown_);
    if (selected && phrase) panel.chosenId_ = phrase->m_Id;
    // The add buttons on the right depend on chosenId_.
    panel.rightListView->RefreshAll();
}

void LobbyPreWarTalkPanel::RightListItemBusiness::OnRefresh() {
    const int id = *Entry(panel.editedSlots_);
    const BattleTalkData* const phrase = PhraseOf(id);
    backImage->SetColor(Index() % 2 ? Color{0, 0, 0, 1} : Color());
    contentText->SetText(phrase ? phrase->ContentStr() : "");
    // Requires a chosen phrase, so OnAdd can't store 0. An empty place offers only adding, a
    // filled one only removing.
    addButton->SetActive(id < 1 && panel.isEditing_ && panel.chosenId_ > 0);
    removeButton->SetActive(id > 0 && panel.isEditing_);
}

// ---- Changes

void LobbyPreWarTalkPanel::SetSlot(int slot, int phrase) {
    editedSlots_.at(slot) = phrase;
    // Moves the phrase between the two lists and clears chosenId_, so one choice fills one place.
    RefreshLists();
}

void LobbyPreWarTalkPanel::SetEditing(bool editing) {
    isEditing_ = editing;
    editButton->SetActive(!editing);
    cancelButton->SetActive(editing);
    confirmButton->SetActive(editing);
    rightListView->RefreshAll();
}

void LobbyPreWarTalkPanel::OnConfirm() {
    SetEditing(false);
    Save();
}

void LobbyPreWarTalkPanel::OnCancel() {
    // Goes first, as the calls below draw the rows from editedSlots_.
    editedSlots_ = savedSlots_;
    SetEditing(false);
    RefreshLists();
}

void LobbyPreWarTalkPanel::OnReset() {
    Window::Confirm("WindowAlert.BattleTalkReset", {.okCallback = bind<&This::OnResetAnswer>(this)});
}

void LobbyPreWarTalkPanel::OnResetAnswer(bool yes) {
    if (!yes) return;
    editedSlots_ = Read(BattleTalkDataMgr::Instance().DefaultChoice());
    SetEditing(false);
    // If the defaults are saved already, there is nothing to send and the lists are drawn here.
    // Otherwise the answer to Save draws them.
    if (editedSlots_ == savedSlots_)
        RefreshLists();
    else
        Save();
    Window::Hint("WindowAlert.TalkResetSucc");
}
