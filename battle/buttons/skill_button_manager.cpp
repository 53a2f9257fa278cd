/*
 * Turns requests to create, delete or clear into buttons in play. A request looks for a button of
 * its type in the manager, takes one from the factory if there is none, and lets Play give it the
 * skill and enable it. Removal goes the other way: out of the map, then OnExit, then back to the
 * factory. The factory also decides, by kind, which controllers and states a new button gets.
 */
#include "battle/buttons/skill_button_manager.h"
#include "battle/buttons/events.h"
#include "battle/buttons/skill_button_effects.h"
#include "battle/buttons/skill_button_event_controller.h"
#include "battle/buttons/skill_button_states.h"
#include "battle/buttons/skill_point_controller.h"
#include "battle/buttons/skill_replacement.h"
#include "battle/buttons/special_skills.h"
#include "core/app/universe.h"

using ButtonKind = ESkillButtonActorType;

ButtonKind SkillButtonProxyFactory::KindOf(SkillType type) {
    // The auxiliary buttons are tested as a range here, as the switch doesn't list them. Items,
    // SK_EYE and SK_TOWN_PORTAL end up in the default.
    if (SkillButtonHelper::IsAuxiliaryBtn(type)) return ButtonKind::AttAck;
    switch (type) {
    case SK_ATTACK: return ButtonKind::AttAck;
    case SK_SKILL_1:
    case SK_SKILL_2:
    case SK_SKILL_3:
    case SK_SKILL_4:
    case SK_TALENT: return ButtonKind::CharacterSkill;
    case SK_SUMMOR:
    case SK_SUMMOR_1:
    case SK_SUMMOR_2: return ButtonKind::SUMMOR;
    default: return ButtonKind::DefaultSkill;
    }
}

// Controllers for each kind of button. If several draw the same part, the last one wins.
template <class... Controllers> static void Add(SkillButtonActor& button) {
    (button.AddController(make<Controllers>()), ...);
    using enum SkillButtonState;
    // Added after the controllers of the pack, which go in from left to right, so the order of the
    // template arguments matters.
    const Ref<TBSkillButtonController> states = make<TBSkillButtonController>();
    if (!button.AddController(states)) return;
    if (SkillButtonProxyFactory::KindOf(button.StaticData().ESkillType) == ButtonKind::AttAck)
        states->AddStates({Ready, Disable, CD, Dead, UnUseable});
    else
        states->AddStates(
            {Inactive, Ready, Disable, Silence, Imprisonment, CD, Cast, NoMana, Dead, UnUseable});
}

static void AddControllers(SkillButtonActor& button) {
    switch (SkillButtonProxyFactory::KindOf(button.StaticData().ESkillType)) {
    case ButtonKind::CharacterSkill:
        return Add<SkillButtonTierDisplayController, SkillButtonAbsorbValueDisplayController,
                   SkillButtonSkillModelController, SkillButtonSkillEnhanceController,
                   SkillButtonSkillPointController, SkillButtonEffectController, SkillButtonEventController>(
            button);
    case ButtonKind::AttAck: return Add<SkillButtonEffectController, SkillButtonEventController>(button);
    case ButtonKind::SUMMOR:
        return Add<SkillButtonSkillModelController, SkillButtonEffectController, SkillButtonEventController>(
            button);
    default:
        return Add<SkillButtonEffectController, SkillButtonEventController, SkillButtonTierDisplayController>(
            button);
    }
}

Ref<SkillButtonActor> SkillButtonProxyFactory::Create(const int& type, std::span<const EventArg>) {
    const Ref<SkillButtonActor> button = make<SkillButtonActor>();
    if (!button->Init({SkillType(type)})) return nullptr;
    // Must follow a successful Init: controllers look into the model when they are set up, for
    // example to find the touch area.
    AddControllers(*button);
    return button;
}

SkillButtonActor* SkillButtonManager::FindActor(int type) const {
    const auto found = actors_.find(type);
    return found == actors_.end() ? nullptr : found->second.get();
}

void SkillButtonManager::Play(const Ref<SkillButtonActor>& button, const SkillButtonCreateInfo& info) {
    // Comes first because it sets the InstanceID that serves as the key below.
    button->SetParam(info);
    button->SetContext(info.model);
    // OnEnter runs only if the button is new in the map. A second Create for SK_SKILL_2 finds the
    // button in play, so it just swaps the skill and skips OnEnter.
    if (actors_.try_emplace(button->InstanceID(), button).second) button->OnEnter();
    button->SetEnable(true);
}

void SkillButtonManager::Stop(SkillButtonActor& button) {
    // The map may hold the last reference, and OnExit still has to run after the erase. A button
    // that isn't in play is left alone.
    const Ref<SkillButtonActor> alive = &button;
    if (actors_.erase(button.InstanceID())) button.OnExit();
}

void SkillButtonManager::Clear() {
    // The map is emptied before the loop, so code that runs in OnExit finds no buttons in play and
    // can't disturb the iteration.
    for (const auto& [type, button] : std::exchange(actors_, {})) {
        button->OnExit();
        Core().Proxy<SkillButtonProxyFactory>().Recycle(button);
    }
}

void SkillButtonManager::Update(float elapse) {
    // Buttons may be added or removed during the loop.
    for (auto at = actors_.begin(); at != actors_.end();) {
        // A copy, so the button survives its own removal during OnUpdate. The next one is then
        // searched by key: after 3 in {1, 3, 5}, the loop goes on with 5, or with 4 if that was
        // just added, even when 3 is gone. A new button with a lower key waits for the next
        // Update.
        const auto [type, button] = *at;
        button->OnUpdate(elapse);
        at = actors_.upper_bound(type);
    }
}

void SkillButtonActorBusiness::OnStart() {
    // Has to be set before listening starts, since the request handler uses it unchecked.
    player_ = &Context()->ToolSet().Add<SkillButtonManager>();
    for (const SkillType type :
         {SK_SKILL_1, SK_SKILL_2, SK_SKILL_3, SK_SKILL_4, SK_ITEM_1, SK_ITEM_2, SK_ITEM_3, SK_ITEM_4,
          SK_ITEM_5, SK_ITEM_6, SK_EYE, SK_SUMMOR_1, SK_TOWN_PORTAL, SK_ATTACK})
        Core().Proxy<SkillButtonProxyFactory>().Cache(type);
    Core().UI().Show("JoystickPanel");
    Listen<&SkillButtonActorBusiness::OnButtonRequest>(LevelEventDefine::ELE_ACTOR_SKILLBUTTON_BUSINESS);
}

void SkillButtonActorBusiness::OnEnd() { player_->Clear(); }

void SkillButtonActorBusiness::OnButtonRequest(const SkillButtonCreateInfo& info) {
    using ButtonRequest = SkillButtonCreateInfo;
    if (info.skillButtonAction == ButtonRequest::Clear) return player_->Clear();
    // Holds its own reference, because Stop takes away the map's and Recycle still needs the
    // button.
    Ref<SkillButtonActor> button = player_->FindActor(info.buttonType);
    if (info.skillButtonAction == ButtonRequest::Delete && button) {
        player_->Stop(*button);
        Core().Proxy<SkillButtonProxyFactory>().Recycle(button);
    }
    // None and Delete end here; deleting a button that isn't in play does nothing.
    if (info.skillButtonAction != ButtonRequest::Create) return;
    if (!button) button = Core().Proxy<SkillButtonProxyFactory>().Get(info.buttonType);
    if (!button) return;
    // Must precede Play: without Core the button creates no input for its skill.
    button->Core = &Core();
    player_->Play(button, info);
}
