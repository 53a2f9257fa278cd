/*
 * Lists the player's rune pages and draws the contents of one: its attributes, its categories and
 * its essence skills. page_ holds the page on view, set by a selected row or by the watched page,
 * and a listener on that page's total level redraws the contents through OnTotalLevel. A row the
 * player selects is also passed on through ChoosePage, while selecting_ marks the selections that
 * the panel makes itself. Outside training, choices go to choice_.
 */
#include "lobby/select/lobby_arena_select_rune_panel.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/runes/events.h"
#include "lobby/select/events.h"
#include "lobby/training/events.h"
#include "lobby/training/hero_practice.h"

namespace GameUI {

void LobbyArenaSelectRunePanel::OnShow() {
    Listen<&This::SlideOut>(LobbyEvent::SELECTHERO_CHAT_ONSHOW, LobbyEvent::SELECTHERO_CHAT_ONHIDE,
                            LobbyEvent::CONFIRMED_SELECT_HERO);
    Listen<&This::SlideIn>(LobbyEvent::SELECT_OPEN_RUNE_VIEW);
    Listen<&This::ShowEssence>(LobbyEvent::VIEW_RUNE_PassiveChange);
    Listen<&This::OnPages>(LobbyEvent::RUNE_DATA_CHANGE);
    Listen<&This::OnTrainingPage>(LobbyEvent::TRAINING_SELECT_REFRESH);
    choice_->OnShow();
    watchedRunePage_->Follow();
    // The panel is open from now on but stays out of sight until SELECT_OPEN_RUNE_VIEW slides it
    // in.
    SlideOut();
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!player) return GameLogging::Error("Can't show the rune pages: the local player is unknown");
    // The rows have to be there before OnCurrentPage can select one, so the list is filled before
    // the listener for the current page is added.
    ShowOwnPages();
    player->SummonerInfo->RunePageNotifier.AddListener(whileShown.bind<&This::OnCurrentPage>(this));
}

void LobbyArenaSelectRunePanel::OnHide() {
    choice_->OnHide();
    watchedRunePage_->Unfollow();
    // Lets go of the page, so that OnRemovePage takes the level listener off it and a later level
    // change doesn't reach a hidden panel.
    page_.SetContext(nullptr);
}

// The view is moved 1640 along x and not deactivated; SlideIn puts it back at zero.
void LobbyArenaSelectRunePanel::SlideOut() { viewPanel->UiRect().SetPositionLocal({1640, 0, 0}); }

void LobbyArenaSelectRunePanel::SlideIn() {
    Core()->UI().Show("LobbyArenaSelectRunePanel");   // brings the panel to the front
    viewPanel->UiRect().SetPositionLocal({});
}

// ---- Choosing the page

void LobbyArenaSelectRunePanel::ShowOwnPages() {
    // With no rows, nothing can be selected that would replace the watched player's page in page_.
    if (SummonerMgr::Instance().IsReferee()) return runePageList->SetCount(0);   // chooses nothing
    runePageList->Show(RunePageMgr::Instance().DicRunePage);
}

// Fills the list anew and then selects the player's current page in it again.
void LobbyArenaSelectRunePanel::OnPages() {
    ShowOwnPages();
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player())
        OnCurrentPage(player->SummonerInfo->RunePageId());
}

// In training the chosen page is kept by TrainingArenaSelectInfoMgr, so the selection follows that
// value and not the summoner's RunePageId.
void LobbyArenaSelectRunePanel::OnTrainingPage() {
    OnCurrentPage(TrainingArenaSelectInfoMgr::Instance().CurPlayer().RuneId);
}

void LobbyArenaSelectRunePanel::OnCurrentPage(int page) {
    // Pages count from 1 and rows from 0, so page 3 is row 2. Page 0 has no row and leaves the
    // selection as it is.
    if (page == 0) return;
    // Selecting a row runs its OnSelected, which would send the page out again as if the player
    // had picked it. The flag holds that back for the length of the call.
    selecting_ = true;
    runePageList->SelectAtIndex(page - 1);
    selecting_ = false;
}

void LobbyArenaSelectRunePanel::ChoosePage(int page) {
    // Training needs no room: the choice is raised as an event, and this returns before the room
    // check.
    if (TrainingArenaSelectInfoMgr::bTrainSelect)
        return TraininUiSelectArgs::Raise(TraininUiSelectArgs::SelectRune, page);
    if (!MobaRoom::RoomMgr::Instance().CurRoom())
        return GameLogging::Error("Can't choose runes: there is no room");
    choice_->SelectedPage(page);
}

void LobbyArenaSelectRunePanel::RuneSelectPageListItemBusiness::OnRefresh() {
    const Ref<RunePage> page = Page();
    if (!page) return;
    nameText->SetText(page->RunePageName);
    levelText->SetText(std::to_string(page->RuneTotalLevel.Value()));
}

void LobbyArenaSelectRunePanel::RuneSelectPageListItemBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    if (!selected) return;
    WwiseHelper::PostUISoundEvent("ui_runepage_select");
    if (const Ref<RunePage> page = Page()) panel.page_.SetContext(page);
    // The page is shown whoever selected the row, but it is sent only for the player. Row 0 sends
    // page 1, matching Page().
    if (!panel.selecting_) panel.ChoosePage(Index() + 1);
}

// ---- The page's contents

void LobbyArenaSelectRunePanel::OnSetPage(RunePage* page) {
    page->RuneTotalLevel.AddListener(bind<&This::OnTotalLevel>(this));
}

// Must bind the same method as OnSetPage, or the listener added there would stay on the old page.
void LobbyArenaSelectRunePanel::OnRemovePage(RunePage* page) {
    page->RuneTotalLevel.RemoveListener(bind<&This::OnTotalLevel>(this));
}

void LobbyArenaSelectRunePanel::OnTotalLevel() {
    runePageAttrList->Show(page_.Context()->LstRunePageAttr);
    // Essence is left out because ShowEssence draws that category itself, along with its two
    // buttons.
    for (const RuneType type : {RuneType::ItConcerns, RuneType::SoulIndia, RuneType::Printing})
        ShowCategory(type);
    ShowEssence();
}

void LobbyArenaSelectRunePanel::RunePageAttrListItemBusiness::OnRefresh() {
    // The context may be empty while rows still exist, for instance after OnHide, so the row
    // checks for it.
    const Ref<RunePage>& page = panel.page_.Context();
    const auto attribute = page ? Entry(page->LstRunePageAttr) : nullptr;
    if (!attribute) return;
    nameText->SetText(attribute->RuneAttrName());
    valueText->SetText(attribute->RuneAttrValue());
}

Ref<RuneCategory> LobbyArenaSelectRunePanel::Category(RuneType type) const {
    const Ref<RunePage>& page = page_.Context();
    // The type's value is the index into the page's categories. The size check turns a shorter
    // list into null, which callers treat as nothing to show.
    return page && std::size_t(type) < page->LstRuneCategory.size() ? page->LstRuneCategory[std::size_t(type)]
                                                                    : nullptr;
}

void LobbyArenaSelectRunePanel::ShowCategory(RuneType type) {
    constexpr Color open = wellColor, closed{0.5f, 0.5f, 0.5f, 1};
    const Ref<RuneCategory> category = Category(type);
    if (!category) return;
    const CategoryView& view = categories_[int(type)];
    const int level = category->Level.Value();
    view.headerText->SetText(LocalText(view.key, level, view.top));
    // Stops at the shorter of the two lists: with three text lines and two skills, the third line
    // is left untouched.
    for (std::size_t i = 0; i < view.desc.size() && i < category->LstRuneSkill.size(); ++i) {
        const RuneSkill& skill = *category->LstRuneSkill[i];
        // Essence skills are lit by which one is active, the others by level. At level 12, a skill
        // that opens at 10 is lit and one that opens at 20 is grey.
        const bool unlocked =
            type == RuneType::Essence ? skill.Active.Value() : level >= skill.Data.openRuneSkillLevel;
        view.desc[i]->SetText(skill.Data.RuneDes());
        view.desc[i]->SetColor(unlocked ? open : closed);
    }
}

// The player uses one of two skills of the essence runes, once their level is high enough for both.
void LobbyArenaSelectRunePanel::ShowEssence() {
    ShowCategory(RuneType::Essence);
    const Ref<RuneCategory> essence = Category(RuneType::Essence);
    if (!essence) return;
    const auto& skills = essence->LstRuneSkill;
    // Each skill must be open before there is a choice to make: if they open at levels 10 and 20,
    // level 15 still hides the buttons.
    const bool open = std::ranges::all_of(skills, [&](const Ref<RuneSkill>& skill) {
        return essence->Level.Value() >= skill->Data.openRuneSkillLevel;
    });
    essenceRuneSkillPanel->SetActive(open && !SummonerMgr::Instance().IsReferee());
    // Greys a button whose skill is inactive or doesn't exist, so at most the active skills keep
    // their color.
    const auto show = [&](UIButton& button, std::size_t skill) {
        if (UIGraphic* const face = button.targetGraphic())
            UITools::SetGray(*face, skill >= skills.size() || !skills[skill]->Active.Value());
    };
    show(*esSkill1Button, 0);
    show(*esSkill2Button, 1);
}

void LobbyArenaSelectRunePanel::UseEssence(std::size_t skill) {
    const Ref<RuneCategory> essence = Category(RuneType::Essence);
    // The button's number is fixed, so it is checked against the skills of the page. A category
    // that was found also proves that page_ has a context, which makes the dereference below
    // valid.
    if (essence && skill < essence->LstRuneSkill.size())
        choice_->SelectedRuneSkillId(page_.Context()->RunePageID, essence->LstRuneSkill[skill]->SkillID());
}
}   // namespace GameUI
