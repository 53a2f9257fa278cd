/*
 * Shows the pet with its icon, undo button and speech bubble, and plays the purchase effects.
 * Listeners on the hero and the pet are replaced whenever either changes, and their data events
 * decide whether undo is offered. Touching the pet shows its load during a transport and otherwise
 * makes it talk. Speech runs as a single routine named "Talk", which types a text, fades it and
 * hides the bubble.
 */
#include "battle/items/battle_pet_panel.h"
#include "base/game_time.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/actors/models/role_skin.h"
#include "battle/items/events.h"
#include "battle/items/shop_requests.h"
#include "battle/world/battle_data_manager.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/effects/ui_effect_define.h"
#include "lobby/items/pet_item_data.h"
#include <random>

using namespace GameUI;

namespace Event = BattleEvent;

void BattlePetPanel::OnInit(UIPanel&) {
    // Stored before any fade, because TypeText changes the panel's colour and derives each step
    // from this one.
    bubbleColor_ = petTalkPanel->color();
    petGo->onTouchDown.Add(bind<&This::OnTouchDown>(this));
    petGo->onTouchUp.Add(bind<&This::OnTouchUp>(this));
    HideTalk();
}

void BattlePetPanel::OnShow() {
    upItem->SetActive(false);
    downItem->SetActive(false);
    Listen<&This::OnItemEffect>(Event::BATTLE_SHOW_GOUMAIZHUANGBEI);
    Listen<&This::HideTalk>(Event::BATTLE_PLAYER_BUYING);
    BattleDataManager::Instance().ActivePlayer.AddListener(whileShown.listener(this));
    BattleDataManager::Instance().ActivePlayerPet.AddListener(whileShown.listener(this));
    ArrangedPanel::OnShow();
    Core()->Timer().AddTimer(1000, whileShown.bind<&This::CheckMoney>(this));
}

void BattlePetPanel::OnHide() {
    heroListening_.Clear();
    petListening_.Clear();
    hero_ = pet_ = nullptr;
    // Stopping the routine in mid-text skips the line that resets isTyping_, and Talk refuses to
    // start while it is set.
    touched_ = isTyping_ = false;
    Engine::Get().Routines().Stop(*Proxy(), "Talk");
    HideTalk();
}

void BattlePetPanel::Arrange() {
    ArrangedPanel::Arrange();
    SetPetIcon();
    SetUndo();
}

// ---- Hero and pet

void BattlePetPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    heroListening_.Clear();
    hero_ = hero;
    if (!hero) return;
    // SetUndo reads both values, so a change of either has to reach OnDataChange.
    for (const int value : {HERO_SHOP_BACKOUT_STATE, HERO_IN_SHOP_RANGE})
        hero->DynamicData.AddDataChangeListener(value, heroListening_.listener(this));
}

void BattlePetPanel::OnActivePetChange(ActorRef pet, ActorRef) {
    petListening_.Clear();
    pet_ = pet;
    SetPetIcon();
    if (!pet) return;
    pet->DynamicData.AddDataChangeListener(PET_CURR_STATE, petListening_.listener(this));
    if (const Ref<BattleBag> bag = BattlePlayerBagManager::Instance().GetBattleBag(pet->InstanceID())) {
        // New or changed items in the pet's bag close the speech bubble.
        bag->onAdd.Add(petListening_.bind<&This::HideTalk>(this));
        bag->onUpdate.Add(petListening_.bind<&This::HideTalk>(this));
    }
}

void BattlePetPanel::OnDataChange(int index, int value, int) {
    // Hero and pet values arrive through this same callback, so the index is checked before the
    // value is read as a pet status.
    if (index == PET_CURR_STATE && PetStatus(value) == PetStatus::Arrive)
        WwiseHelper::PostUISoundEvent("ui_pet_arrive");
    SetUndo();
}

static PetStatus StatusOf(const ActorRef& pet) {
    return pet ? PetStatus(pet->Value(PET_CURR_STATE)) : PetStatus::None;
}

// A delivery can be undone until it arrives. On the left side, this button replaces the pet.
void BattlePetPanel::SetUndo() {
    // Undo needs a living hero outside the shop's range and a backout state other than 0.
    const bool canUndo = hero_ && hero_->Alive.Value() && hero_->Value(HERO_SHOP_BACKOUT_STATE) != 0 &&
                         hero_->Value(HERO_IN_SHOP_RANGE) != 1;
    undoButton->SetActive(canUndo);
    petGo->SetActive(pet_ && (IsOnRight() || !canUndo));
}

void BattlePetPanel::SetPetIcon() {
    shopIcon->SetActive(IsOnRight() && !pet_);
    if (!pet_) return;
    const PetItemData* const card = PetItemDataMgr::Instance().Get(pet_->StaticData().RoleID);
    // The card picture is used on the right side only. On the left, or for a pet without card
    // data, the icon of its current skin is used.
    if (!IsOnRight() || !card) return petIcon->SetSprite(pet_->CurSkin->IconPath());
    petIcon->SetSprite(card->cardPath);
    if (!petIcon->sprite()) GameLogging::Error("The picture of a pet card is missing: {0}", card->cardPath);
}

// ---- Touches

void BattlePetPanel::OnTouchDown() {
    // Set only while the load is shown, so further touches don't raise the event again before the
    // finger is lifted.
    if (touched_) return;
    constexpr int quietUntilMs = 30'000;
    if (StatusOf(pet_) == PetStatus::Transport) {
        touched_ = true;
        // In the first 30 seconds of the battle clock, a touch on a pet that isn't transporting
        // does nothing.
        Raise(Event::BATTLE_SHOW_TRANSPORT_ITEM);
    } else if (Clocks::Battle().Now() >= quietUntilMs) {
        static std::minstd_rand random{std::random_device{}()};
        // Texts 1 to 3 are picked at random; number 0 is kept for the money reminder in
        // CheckMoney.
        Talk(std::uniform_int_distribution(1, 3)(random));
    }
}

void BattlePetPanel::OnTouchUp() {
    touched_ = false;
    // Raised after every touch, including those that showed nothing.
    Raise(Event::BATTLE_HIDE_TRANSPORT_ITEM);
}

void BattlePetPanel::OnUndo() { ShopRequests::Undo(false); }

void BattlePetPanel::OnItemEffect(int effect) {
    using Effect = UIEffectDefine;
    // These two effects belong to the upper item; any other effect plays on the lower one.
    const bool up = effect == Effect::EFFECT_GOUMAIZHUANGBEI_1_FANKUI ||
                    effect == Effect::EFFECT_GOUMAIZHUANGBEI_1_FANKUI_MODELB;
    UIFxImage& item = up ? *upItem : *downItem;
    item.SetActive(true);
    item.Play(effect);
}

// ---- Speech

void BattlePetPanel::CheckMoney() {   // reminds the player of the shop after the battle has started
    constexpr int reminderAtMs = 20'000, maxMoney = 299;
    // Adds itself again each second until the battle clock reaches 20 seconds, then checks the
    // money once. At 20,400 ms a hero with 299 gets the reminder, and one with 300 doesn't.
    if (Clocks::Battle().Now() < reminderAtMs)
        Core()->Timer().AddTimer(1000, whileShown.bind<&This::CheckMoney>(this));
    else if (hero_ && hero_->Value(HERO_CURR_BATTLE_MONEY) <= maxMoney)
        Talk(0);
}

void BattlePetPanel::Talk(int number) {
    // A text that is still being typed is left to finish, while one that is already fading may be
    // replaced.
    if (IsOnRight() || !pet_ || isTyping_) return;
    RoutineRunner& routines = Engine::Get().Routines();
    routines.Stop(*Proxy(), "Talk");   // the previous text may still be fading
    routines.Start(*Proxy(), TypeText(LocalText(Format("Battle.PetTalk{0}", number))), "Talk");
}

// The text is taken by value because the routine outlives the call that starts it, and the view
// below points into this copy.
Routine BattlePetPanel::TypeText(std::string text) {
    const auto fade = [this](float alpha) {
        petTalkText->SetColor({1, 1, 1, alpha});
        petTalkPanel->SetColor({bubbleColor_.r, bubbleColor_.g, bubbleColor_.b, bubbleColor_.a * alpha});
    };
    isTyping_ = true;
    // An earlier routine may have been stopped halfway through its fade, so full opacity is
    // restored first.
    fade(1);
    petTalkPanel->SetActive(true);
    std::string_view left = text;
    for (bool more = true; more;) {
        // Shows the part already taken from the view. "Hi" appears as "", "H" and "Hi"; the last
        // pass finds nothing left and ends the loop.
        petTalkText->SetText(text.substr(0, text.size() - left.size()));
        more = !left.empty();
        if (more) TakeCharacter(left);
        co_await Seconds{0.09f};
    }
    // Cleared before the fade, so that Talk can interrupt from here on.
    isTyping_ = false;
    co_await Seconds{0.5f};
    // Nine steps from 0.88 down to 0.08, at 0.2 seconds each, take about 1.8 seconds.
    for (float alpha = 0.88f; alpha > 0; alpha -= 0.1f) {
        fade(alpha);
        co_await Seconds{0.2f};
    }
    HideTalk();
}
