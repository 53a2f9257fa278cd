/*
 * Runs the selection for hero practice on the screen. LobbyTrainingArenaGroupPanel opens and
 * closes it along with the panels borrowed from rooms, and LobbyTrainingSelectHeroPanel leads
 * through the steps. Its buttons set the state and raise TRAINING_SELECT_REFRESH; the handler then
 * shows the panels and buttons of that step. The state thus decides everything, including for whom
 * a choice counts, and has to be set before any event that depends on it.
 */
#include "lobby/training/hero_practice_panels.h"
#include "core/events/game_event_manager.h"
#include "core/ui/ui_tools.h"
#include "lobby/actors/lobby_skills.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/items/pets.h"
#include "lobby/select/arena_info_delegate.h"
#include "lobby/select/select_hero_delegate.h"
#include "lobby/select/select_skin_delegate.h"
#include "lobby/training/events.h"
#include "lobby/training/hero_practice.h"
#include "lobby/training/hero_practice_delegates.h"
#include "lobby/training/training_state.h"

namespace GameUI {
using Choice = TrainingArenaSelectInfoMgr;
using enum TrainingSelectState;

// ---- The whole screen

namespace {
constexpr const char* info = "LobbyArenaInfoPanel";
constexpr const char* heroList = "LobbyArenaSelectHeroPanel";
constexpr const char* allHeroes = "LobbyArenaSelectFullHeroPanel";
constexpr const char* skins = "LobbyArenaSelectSkinPanel";
constexpr const char* runes = "LobbyArenaSelectRunePanel";
constexpr const char* talents = "LobbyArenaSelectTalentPanel";
}   // namespace

void LobbyTrainingArenaGroupPanel::OnShow() {
    const int left = int(Choice::Instance().LeftTime);
    // Opens the selection: from here on the time runs down and answers from the lobby are
    // accepted.
    Choice::bTrainSelect = true;
    IUIUtil& ui = Core()->UI();
    ui.Show(info, {arenaDelegate = TrainingArenaInfo()});
    ui.Show(runes);
    PetManager::QueryPetsList();   // the player takes one along
    TrainingStateHelper::NotifyState(TrainingStateHelper::EnterRoom, left);
}

void LobbyTrainingArenaGroupPanel::OnHide() {
    // Covers the panels that the steps have opened as well, and the talents, which are not opened
    // here.
    for (const char* const panel : {info, runes, talents, heroList, allHeroes, skins})
        Core()->UI().Hide(panel);
    TrainingStateHelper::NotifyState(TrainingStateHelper::ExitRoom);
    // Comes last, when the panels that show the choices are hidden. It also clears bTrainSelect,
    // which stops the countdown.
    Choice::Instance().Dispose();
}

// ---- The steps

void LobbyTrainingSelectHeroPanel::OnInit(UIPanel&) {
    self_->Init(*itemSelf);
    enemy_->Init(*itemEnemy);
}

void LobbyTrainingSelectHeroPanel::OnShow() {
    Listen<&This::OnRefresh>(LobbyEvent::TRAINING_SELECT_REFRESH);
    // Shows the current step at once, without waiting for the first event.
    OnRefresh();
}

void LobbyTrainingSelectHeroPanel::OnRefresh() {
    Choice& choice = Choice::Instance();
    // Every other step shows the heroes, SelectFinish too, so the enemy can still be changed
    // there.
    if (choice.State == SelectMySkin)
        ShowSkins();
    else
        ShowHeroes();
    ShowButtons();
    self_->Refresh(choice.MyPlayer);
    enemy_->Refresh(choice.EnemyPlayer);
}

void LobbyTrainingSelectHeroPanel::ShowHeroes() {
    IUIUtil& ui = Core()->UI();
    ui.Hide(skins);
    // This runs after every choice. Without the check, the panels would be shown again each time
    // with a new delegate, and the full list would lose its role page.
    if (!ui.IsShow(heroList)) ui.Show(heroList, {heroDelegate = TrainingSelectHero()});
    if (!ui.IsShow(allHeroes)) ui.Show(allHeroes, {heroDelegate = TrainingSelectHeroFull()});
}

void LobbyTrainingSelectHeroPanel::ShowSkins() {
    IUIUtil& ui = Core()->UI();
    ui.Hide(heroList);
    ui.Hide(allHeroes);
    if (!ui.IsShow(skins)) ui.Show(skins, {skinDelegate = TrainingSelectSkin()});
}

void LobbyTrainingSelectHeroPanel::ShowButtons() {
    Choice& choice = Choice::Instance();
    const TrainingSelectState state = choice.State;
    const auto show = [](const Ctl<UIButton>& button, bool shown, bool ready) {
        button->SetActive(shown);
        // A button that belongs to the step but lacks a choice is shown gray.
        UITools::SetButtonGray(button.get(), !ready);
    };
    // From SelectEnemyHero on, the current player is the enemy. At SelectFinish the enter button
    // therefore stays gray until the enemy has a hero.
    const bool hasHero = choice.CurPlayer().HeroId != 0;
    show(confirmMyHeroButton, state == SelectMyHero, hasHero);
    show(confirmMySkinButton, state == SelectMySkin, choice.CurPlayer().SkinId != 0);
    show(confirmEnemyButton, state == SelectEnemyHero, hasHero);
    show(enterButton, state == SelectFinish, hasHero);
    backStepButton->SetActive(state == SelectMySkin || state == SelectEnemyHero);
    resetButton->SetActive(state == SelectFinish);
}

void LobbyTrainingSelectHeroPanel::PlayerItem::Refresh(const TrainingPlayerInfo& player) const {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(player.HeroId);
    // Without a hero, the picture and the talent are hidden and the name falls back to the
    // player's.
    headImage->SetActive(hero);
    if (hero) headImage->SetSpriteAsync(hero->squareHeadPath);
    nameText->SetText(hero ? hero->Name() : player.PlayerName);
    stateText->SetText("");
    const LobbySkillData* const talent = LobbySkillDataMgr::Instance().GetSkillData(player.TalentId);
    // A talent without a picture is left out, too.
    const bool shown = hero && talent && !talent->IcoPath.empty();
    talentPanel->SetActive(shown);
    if (shown) talentImage->SetSpriteAsync(talent->IcoPath);
}

static void GoTo(TrainingSelectState state) {
    // Set before the event, because its handlers read the state.
    Choice::Instance().State = state;
    Raise(LobbyEvent::TRAINING_SELECT_REFRESH);
}

void LobbyTrainingSelectHeroPanel::OnConfirmMyHero() { GoTo(SelectMySkin); }

void LobbyTrainingSelectHeroPanel::OnConfirmMySkin() {   // the enemy is drawn at random, and can be changed
    GoTo(SelectEnemyHero);
    // SelectFinish makes the enemy current and has the hero list filled with possible enemies.
    // Only then may the random hero be drawn; at SelectMySkin it would replace the player's own.
    GoTo(SelectFinish);
    Raise(LevelEventDefine::TRAININGSEL_SELECT_RANDOM);
}

void LobbyTrainingSelectHeroPanel::OnConfirmEnemy() { GoTo(SelectFinish); }
void LobbyTrainingSelectHeroPanel::OnEnter() { Raise(LevelEventDefine::TRAININGSEL_ENTERBATTLE); }

void LobbyTrainingSelectHeroPanel::OnBackStep() {
    Choice& choice = Choice::Instance();
    if (choice.State == SelectMySkin) return GoTo(SelectMyHero);
    // Going back from the enemy drops that choice but keeps the player's hero and skin.
    choice.EnemyPlayer.Reset();
    GoTo(SelectMySkin);
}

void LobbyTrainingSelectHeroPanel::OnReset() {
    // Both start over without a hero, but the choices kept by hero remain: picking one again
    // brings back its skin, talent and rune. The time that is left isn't reset either.
    Choice::Instance().MyPlayer.Reset();
    Choice::Instance().EnemyPlayer.Reset();
    GoTo(SelectMyHero);
}
}   // namespace GameUI
