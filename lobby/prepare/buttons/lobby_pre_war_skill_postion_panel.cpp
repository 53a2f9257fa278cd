/*
 * Lets the player rearrange, name and save the pages of skill buttons. order_ is the working copy:
 * a drop swaps two of its entries, ShowArrangement moves the icons to match, and ShowEditing
 * compares it with the saved layout to choose the visible buttons. Save writes it to both the
 * lobby and SkillButtonDiyManager; Undo reloads it from there. Changing the page or hiding the
 * screen with a change pending goes through a question first, except in a room. The lobby's later
 * confirmation brings the hint.
 */
#include "lobby/prepare/buttons/lobby_pre_war_skill_postion_panel.h"
#include "base/fields_json.h"
#include "base/regex_tools.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/must_choose.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_root.h"
#include "lobby/chat/sensitive_word.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include "lobby/prepare/buttons/events.h"
#include "lobby/role/settings.h"
#include "lobby/role/user_save_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "protocol/limits.h"

namespace GameUI {
using Kept = UserSaveSettingDefine;

LobbyPreWarSkillPostionPanel::Place::Place(This& panel, UIGesture& area, int index)
    : panel(panel), area(&area), index(index) {
    area.onTouchDown.Add(bind<&Place::OnDown>(this));
    area.onTouchDrag.Add(bind<&This::OnDrag>(&panel));
    area.onTouchUp.Add(bind<&This::OnDrop>(&panel));
}

void LobbyPreWarSkillPostionPanel::OnInit(UIPanel&) {
    // Places and icons get their numbers together, in the order of the children, so the panel must
    // start with button 0 on the first place, button 1 on the second and so on. Gesture areas
    // without a child are passed over.
    for (const Ref<UIComponent>& child : std::vector(skillPos->Children()))
        if (auto* const area = dynamic_cast<UIGesture*>(child.get()); area && !area->Children().empty()) {
            icons_.push_back(area->Children().front());
            places_.push_back(make<Place>(*this, *area, int(places_.size())));
        }
    order_ = SkillDiyInfo::Default();
    comboBoxPage->SetUiSelectBusiness(make<SkillPosSelectBusiness>(*this));
    // Keeps listening while hidden: the player may agree to save only then.
    ListenTo<&This::OnUserSetting>(whileInitialized_, this, LobbyEvent::LOBBY_USER_SETTING);
}

void LobbyPreWarSkillPostionPanel::OnDeinit() {
    whileInitialized_.Clear();
    places_.clear();
    icons_.clear();
}

void LobbyPreWarSkillPostionPanel::OnShow() {
    topBar->SetActive(true);
    if (std::exchange(isAsking_, false)) return;   // the player returns to the layout in question
    pageNames_.clear();
    for (int page = 0; page < diySkillSettingCount; ++page)
        pageNames_.push_back(SkillDiyHelper::PageName(page));
    comboBoxPage->SetCount(diySkillSettingCount);
    comboBoxPage->SelectIndex(shownPage_);
    // Called directly too, so that reloading the saved layout doesn't depend on the box reporting
    // the selection.
    SwitchTo(shownPage_);
}

void LobbyPreWarSkillPostionPanel::OnHide() {
    topBar->SetActive(false);
    if (std::exchange(draggedPlace_, -1) >= 0) ShowArrangement();   // the finger can no longer drop it
    if (!hasChanges_) return;
    if (!MobaRoom::RoomMgr::Instance().CurRoom()) return AskToSave();
    // AskToSave would have set this; without it the lobby's confirmation would bring no hint.
    diySkillSaveType_ = DiySkillSaveType::skill;
    OnSaveAnswer(true);   // a match may begin before the player could answer
}

std::string LobbyPreWarSkillPostionPanel::NameOf(int page) const {
    return page >= 0 && page < int(pageNames_.size()) ? pageNames_[page] : "";
}

// The reference points into the manager or to the shared default, so use or copy it at once. With
// shownPage_ 2, the page looked up is 1003.
const std::vector<int>& LobbyPreWarSkillPostionPanel::SavedLayout() const {
    const SkillDiyInfo* const page =
        SkillButtonDiyManager::Instance().GetSkillDiyInfo(Kept::DiySkillPage_1 + shownPage_);
    return page ? page->DiySkillLst : SkillDiyInfo::Default();
}

// With a change pending, the switch is put off: the wanted page is remembered, the box returns to
// the shown page, and the player is asked. Returning the box may call this again, which the check
// for the same page ends. wantedPage_ is set before asking because the answer may come during the
// call.
void LobbyPreWarSkillPostionPanel::SwitchTo(int page) {
    if (hasChanges_) {
        if (page == shownPage_) return;
        wantedPage_ = page;
        comboBoxPage->SelectIndex(shownPage_);
        return AskToSave();
    }
    shownPage_ = page;
    Undo();
}

void LobbyPreWarSkillPostionPanel::Undo() {
    order_ = SavedLayout();
    ShowArrangement();
}

// Entry i of order_ is the button for place i: with 3, 1, 2, 0, icon 3 goes to the first place. It
// also ends a drag on the screen, since the icon leaves the ghost, and the placeholder returns to
// it and is hidden.
void LobbyPreWarSkillPostionPanel::ShowArrangement() {
    for (std::size_t i = 0; i < places_.size() && i < order_.size(); ++i)
        if (const auto button = std::size_t(order_[i]); button < icons_.size())
            places_[i]->area->AddChild(icons_[button].get(), "");
    ghost->AddChild(placeholder.get(), "");
    ghost->SetActive(false);
    ShowEditing();
}

void LobbyPreWarSkillPostionPanel::ShowEditing() {
    // Comparing the layouts means that swapping two buttons and swapping them back leaves nothing
    // to save.
    hasChanges_ = order_ != SavedLayout();
    saveDiyButton->SetActive(hasChanges_);
    cancelDiyButton->SetActive(hasChanges_);
    resetSkillButton->SetActive(!hasChanges_);
    bindHeroButton->SetActive(!hasChanges_);
}

// ---- Dragging

void LobbyPreWarSkillPostionPanel::OnPickUp(int place, int finger) {
    if (draggedPlace_ >= 0) return;   // another finger is already dragging
    draggedPlace_ = place;
    finger_ = finger;
    UIGesture& from = *places_[place]->area;
    ghost->UiRect().SetPositionWorld(from.UiRect().PositionWorld());
    // The icon is found through order_, because after a swap the place holds a button with another
    // number.
    ghost->AddChild(icons_[order_[place]].get(), "");
    from.AddChild(placeholder.get(), "");
    ghost->SetActive(true);
    WwiseHelper::PostUISoundEvent("ui_common_btn");
}

void LobbyPreWarSkillPostionPanel::OnDrag(const Gesture& gesture) {
    // Other fingers are ignored, so a second touch can't pull the ghost away.
    if (draggedPlace_ < 0 || gesture.finger != finger_ || gesture.phase != GesturePhase::Updated) return;
    const RectObject& screen = skillPos->rectTransform();
    if (const auto point = ScreenPointToLocal(screen, gesture.position, UIRoot::Instance().Camera()))
        ghost->UiRect().SetPositionWorld(screen.ToWorld().Point(Vector3(*point)));
}

void LobbyPreWarSkillPostionPanel::OnDrop(const Gesture& gesture) {
    if (draggedPlace_ < 0 || gesture.finger != finger_) return;
    // The drag is over wherever the finger lifts, so the next touch can start a new one.
    const int from = std::exchange(draggedPlace_, -1);
    const auto to = std::ranges::find_if(places_, [&](const Ref<Place>& place) {
        return ScreenPointInRect(place->area->rectTransform(), gesture.position, UIRoot::Instance().Camera());
    });
    // Outside all places, or on the place it came from, the button isn't moved, and
    // ShowArrangement puts it back.
    const bool moved = to != places_.end() && (*to)->index != from;
    // Dragging from place 0 to place 3 turns 0, 1, 2, 3 into 3, 1, 2, 0; a swap keeps each button
    // in the layout exactly once.
    if (moved) std::swap(order_[from], order_[(*to)->index]);
    WwiseHelper::PostUISoundEvent(moved ? "ui_hint_ok" : "ui_hint_delete");
    ShowArrangement();
}

// ---- Saving

void LobbyPreWarSkillPostionPanel::AskToSave() {
    diySkillSaveType_ = DiySkillSaveType::skill;
    // Set before the window opens, since the answer clears it and may arrive during the call.
    isAsking_ = true;
    Window::Confirm("DIYSkill.SaveDIYEnable",
                    {.okCallback = MustChoose{Answer<bool>(bind<&This::OnSaveAnswer>(this))}});
}

void LobbyPreWarSkillPostionPanel::OnSaveAnswer(bool yes) {
    isAsking_ = false;
    if (yes)
        Save();
    else
        Undo();
    // This comes after saving or undoing, when order_ matches the saved layout; otherwise SwitchTo
    // would ask again. Clearing wantedPage_ keeps a later answer from changing the page.
    if (const int page = std::exchange(wantedPage_, -1); page >= 0) comboBoxPage->SelectIndex(page);
}

void LobbyPreWarSkillPostionPanel::OnCancel() {
    Window::Confirm("DIYSkill.CancelDIY", {.okCallback = bind<&This::OnCancelAnswer>(this)});
}

void LobbyPreWarSkillPostionPanel::OnCancelAnswer(bool yes) {
    if (yes) Undo();
}

void LobbyPreWarSkillPostionPanel::OnReset() {
    Window::Confirm("DIYSkill.Reset", {.okCallback = bind<&This::OnResetAnswer>(this)});
}

void LobbyPreWarSkillPostionPanel::OnResetAnswer(bool yes) {
    if (!yes) return;
    // The reset button is visible only without pending changes, so this replaces the saved layout.
    // The page keeps its name.
    order_ = SkillDiyInfo::Default();
    Save();
    ShowArrangement();
}

void LobbyPreWarSkillPostionPanel::OnRename() {
    Window::Prompt({.tip = "DIYSkill.ChangePageNameTips",
                    .title = "DIYSkill.ChangePageNameTitle",
                    .callback = bind<&This::OnName>(this)});
}

void LobbyPreWarSkillPostionPanel::OnName(const std::string& name) {
    constexpr int maxWidth = 10;   // a Chinese character counts as two
    // A refused name returns before anything is changed, so the old one stays.
    if (name.find_first_not_of(" \t\n") == name.npos) return Window::Hint("DIYSkill.ChangePageNameNull");
    if (SensitiveWord::Instance().IsContainsFilterChar(name) || !RegexTools::CheckSpecialChar(name))
        return Window::Hint("DIYSkill.ChangePageNameIllegal");
    if (!RegexTools::CheckStrLen(name, maxWidth)) return Window::Hint("DIYSkill.ChangePageNameHint");
    diySkillSaveType_ = DiySkillSaveType::name;
    // Save takes the name from this list, so it has to be replaced first.
    pageNames_[shownPage_] = name;
    comboBoxPage->Refresh();
    Save();
}

// Name and layout are one record, so each save writes both. Updating the manager here, without
// waiting for the lobby, lets ShowEditing find no difference and hide the save and cancel buttons.
void LobbyPreWarSkillPostionPanel::Save() {
    SkillDiyInfo page{Kept::DiySkillPage_1 + shownPage_, NameOf(shownPage_), order_};
    UserSaveMgr::Instance().Save(page.PageID, WriteJson(page), true);
    SkillButtonDiyManager::Instance().AddSkillDiyInfo(page.PageID, std::move(page));
    ShowEditing();
}

void LobbyPreWarSkillPostionPanel::OnUserSetting(const UserSettingArgs& setting) {
    if (setting.flag != UserSettingArgs::Saved || setting.type < Kept::DiySkillPage_1 ||
        setting.type > Kept::DiySkillPage_4)
        return;
    // The reason is used up, so a save is reported once, and a confirmation with no reason set
    // stays silent.
    const auto savedType = std::exchange(diySkillSaveType_, DiySkillSaveType::none);
    // Page ids and hero list ids are separate ranges: type 1002 gives index 1, and with it the
    // second page's heroes.
    const int heroes = SkillPositionHelper::GetSkillPosPage(setting.type - Kept::DiySkillPage_1);
    if (savedType == DiySkillSaveType::skill)
        Window::Hint(SkillPositionDataMgr::Instance().Get(heroes).empty() ? "DIYSkill.SaveUnused"
                                                                          : "DIYSkill.SaveSkill");
    if (savedType == DiySkillSaveType::name) Window::Hint("DIYSkill.SaveName");
}

void LobbyPreWarSkillPostionPanel::OnBindHero() {
    // The other panel starts listening in its OnShow, so it must be shown before the page is
    // reported.
    Core()->UI().Show("LobbySkillPositionSelectHeroPanel");
    Raise(LobbyEvent::LOBBYSKILLPOSITION_CURSELECTPAGE, comboBoxPage->SelectedIndex());
}
}   // namespace GameUI
