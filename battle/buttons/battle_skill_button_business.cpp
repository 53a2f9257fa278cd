/*
 * Keeps the skill buttons of the active hero in step with its skills, its items and the player's
 * layout. When the active hero changes, the old buttons are cleared, new ones are requested for
 * its suitable skills, and what was created is bound and placed. BattleSkillButtonDataMgr holds
 * the list that links button types to buttons, and its order gives the numbers in a saved layout
 * their meaning. Item events take a second path: HeroSkillButtonController creates or deletes the
 * button on behalf of its actor, then has the business number and place the item buttons again.
 */
#include "battle/buttons/battle_skill_button_business.h"
#include "battle/actors/events.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/buttons/events.h"
#include "battle/events/events.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "lobby/guide/events.h"
#include "lobby/prepare/buttons/button_layouts.h"

using ButtonRequest = SkillButtonCreateInfo;
namespace Event = LevelEventDefine;

// A layout refers to a button by its index here, for example 3 for SK_SKILL_4 and 16 for
// SK_TOWN_PORTAL. Inserting or moving an entry would give the saved numbers another meaning.
std::span<const SkillType> BattleSkillButtonBusiness::Order() {
    static constexpr SkillType order[] = {SK_SKILL_1, SK_SKILL_2,    SK_SKILL_3,  SK_SKILL_4, SK_ITEM_1,
                                          SK_ITEM_2,  SK_ITEM_3,     SK_ITEM_4,   SK_ITEM_5,  SK_ITEM_6,
                                          SK_EYE,     SK_SUMMOR_1,   SK_KILLBOSS, SK_LASTHIT, SK_HITTOWER,
                                          SK_ATTACK,  SK_TOWN_PORTAL};
    return order;
}

void BattleSkillButtonBusiness::OnStart() {
    // HeroSkillButtonController finds the manager in this tool set too. player_ is set before the
    // listeners are added, because a change of the hero uses it through OnRemoveContext.
    player_ = &Context()->ToolSet().Add<SkillButtonManager>();
    BattleDataManager::Instance().ActivePlayer.AddListener(whileRunning.listener(this));
    SettingMgr::Instance().CurrentSetting().DiySkillMode.AddListener(
        whileRunning.bind<&This::OnDiySkillMode>(this));
    Listen<&This::OnCancelSkill>(BattleEvent::BATTLE_KEY_CANCEL_SKILL);
    Listen<&This::RefreshItemSkill>(UILogicEventDefine::UILogicEvent_Battle_ItemSkill);
    Listen<&This::OnOpenSingleSkillDescTips>(BattleEvent::BATTLE_GESTURE_TIP_OPEN);
    Listen<&This::OnCloseSingleSkillDescTips>(BattleEvent::BATTLE_GESTURE_TIP_CLOSE);
    Listen<&This::OnSkillInput>(BattleEvent::BATTLE_SKILL_INPUT_EVENT);
    // When a gamepad takes over, its player no longer points at a button.
    SettingMgr::Instance().CurrentSetting().OperatorMode.AddListener(
        whileRunning.bind<&This::OnCloseSingleSkillDescTips>(this));
    Listen<&This::OnReconnect>(Event::ELE_RECONNECT);
}

// Besides the buttons, this drops the listeners on the hero and a description that still waits to
// open.
void BattleSkillButtonBusiness::OnEnd() { OnRemoveContext(); }

// ---- The hero

void BattleSkillButtonBusiness::OnActivePlayerChange(ActorRef hero, ActorRef) {
    if (hero == hero_) return;
    // A lambda, because the attack input is looked up again after the buttons have been replaced,
    // and may be missing at either time. The finger has to be read before OnRemoveContext clears
    // the buttons.
    const auto attack = [] { return SkillInputMgr::Instance().FindSkillType(SK_ATTACK); };
    const int attackFinger = attack() ? attack()->attackFinger : -1;
    OnRemoveContext();
    // OnRemoveContext sets hero_ to null, so the new hero is stored after it. It must be stored
    // before RefreshItemSkill, which ignores an actor other than hero_.
    hero_ = hero;
    if (!hero) return;
    OnSetContext(*hero);
    RefreshItemSkill(*hero);
    // After a rider has changed its form, a finger that is still there goes on attacking. Its new button
    // hasn't been told of it.
    if (attack()) attack()->attackFinger = attackFinger;
}

void BattleSkillButtonBusiness::OnSetContext(DynamicCharacter& hero) {
    hero.Alive.AddListener(heroListening_.listener(this));
    // The loop runs over a copy, so it stays valid if creating a button changes the hero's list.
    // Skills of a section other than 0 get no button of their own here.
    for (const Ref<HeroSkillModel>& skill : std::vector(hero.LstSkill))
        if (skill->Model().Section == 0 && std::ranges::find(Order(), skill->Type) != Order().end())
            ButtonRequest::FastRaise(ButtonRequest::Create, skill->Type, skill);
    Refresh();
    Raise(UILogicEventDefine::UILogicEvent_CreateSkillButtonFinish);
}

void BattleSkillButtonBusiness::OnRemoveContext() {
    player_->Clear();
    heroListening_.Clear();
    opening_.Clear();
    hero_ = nullptr;
}

// The server sends everything again.
void BattleSkillButtonBusiness::OnReconnect(const ReConnectArgs& args) {
    // Other connections leave the buttons alone. The start sets hero_ to null, which lets the end
    // pass the check for the same hero in OnActivePlayerChange, so the buttons are built anew even
    // if the hero is still the same.
    if (args.remoteType != RemoteType::COMBAT && args.remoteType != RemoteType::PLAY_COMBAT) return;
    if (args.type == ReConnectArgs::ReConnectStart) OnRemoveContext();
    if (args.type == ReConnectArgs::ReConnectEnd)
        OnActivePlayerChange(BattleDataManager::Instance().ActivePlayer.Value(), {});
}

// ---- Positions of the buttons

void BattleSkillButtonBusiness::Refresh() {
    // The order matters: positions are set on the buttons that were just bound, and OnRefresh
    // comes when both are up to date.
    BindSkillButtonActor();
    RefreshDiySkillPosition();
    BattleSkillButtonDataMgr::Instance().OnRefresh();
}

void BattleSkillButtonBusiness::BindSkillButtonActor() {
    auto& places = BattleSkillButtonDataMgr::Instance().TSN_List;
    // The list is filled once, in the sequence of Order(), so that an index means the same button
    // in both. Later calls just replace the pointers.
    if (places.empty())
        for (const SkillType type : Order()) places.push_back(make<SkillButtonPosModel>(type));
    const bool is1v1 = SceneHelper::IsBattle1v1(Core().SceneType());
    for (const Ref<SkillButtonPosModel>& place : places) {
        // A null pointer tells the code below that there is nothing to place, either because the
        // hero has no such button or because a 1v1 battle does without it.
        const bool isHidden = is1v1 && (place->type == SK_TOWN_PORTAL || place->type == SK_EYE);
        place->buttonActor = isHidden ? nullptr : player_->FindActor(place->type);
    }
}

// Entry i of a page names the button that stands at position i + 1. If entry 0 is 3 and entry 3 is
// 0, SK_SKILL_4 goes to position 1 and SK_SKILL_1 to position 4. Returns false, without moving
// anything, if there is no page for the current mode.
bool BattleSkillButtonBusiness::RefreshDiySkillPosition() {
    const SkillDiyInfo* const page =
        SkillButtonDiyManager::Instance().GetSkillDiyInfo(SkillDiyHelper::EncodePage(int(curDiySkillMode_)));
    if (!page) return false;
    const auto& places = BattleSkillButtonDataMgr::Instance().TSN_List;
    // Entries that are out of range or whose button doesn't exist are skipped. A negative number
    // would become a huge one in the conversion, so a single comparison covers both ends.
    for (std::size_t index = 0; index < page->DiySkillLst.size(); ++index)
        if (const auto button = std::size_t(page->DiySkillLst[index]);
            button < places.size() && places[button]->buttonActor)
            places[button]->buttonActor->SetuiPosition(int(index) + 1);
    return true;
}

void BattleSkillButtonBusiness::ResetDiySkill() {
    for (const Ref<SkillButtonPosModel>& place : BattleSkillButtonDataMgr::Instance().TSN_List)
        if (place->buttonActor) place->buttonActor->ResetPosition();
}

void BattleSkillButtonBusiness::OnDiySkillMode(DiySkillMode mode) {
    curDiySkillMode_ = mode;
    // In guided scenes the condition is met before the player's page is looked up, so the buttons
    // return to their own positions. The same happens if the mode has no page.
    if (SceneUniverseMgr::Instance().IsGuided(Core().SceneType()) || !RefreshDiySkillPosition())
        ResetDiySkill();
    BattleSkillButtonDataMgr::Instance().OnRefresh();
}

// ---- Item skills

void BattleSkillButtonBusiness::RefreshItemSkill(DynamicCharacter& actor) {
    if (&actor != hero_.get()) return;
    // Counts the item buttons found so far, so that they stand without gaps: with the ids 0, a and
    // b, the 0 is skipped, a gets SK_ITEM_1 and b gets SK_ITEM_2. This relies on consecutive
    // values of the item types.
    int count = 0;
    const Ref<BattleBag> bag = BattlePlayerBagManager::Instance().GetBattleBag(actor.InstanceID());
    for (const int id : actor.ItemSkills) {
        const Ref<HeroSkillModel> skill = id ? ActorSkillHelper::GetSkill(actor, id) : nullptr;
        if (!skill || !skill->IsVisibleItemSkill()) continue;
        SkillButtonActor* const button = player_->FindActor(skill->Type);
        if (!button) continue;
        // Without a bag or a slot, the button keeps its state and number but still takes its place
        // in the row.
        if (const Ref<BattleItemSlot> slot = bag ? bag->GetPropById(skill->ItemID) : nullptr) {
            button->SetEnable(slot->ItemCount != 0);
            button->ButtonModel().View().OnDigit(float(slot->ItemCount), ESkillButtonDigitType::Item);
        }
        button->PositionType = SkillType(SK_ITEM_1 + count++);
    }
    Refresh();
}

void HeroSkillButtonController::OnEnable() {
    Listen<&HeroSkillButtonController::OnItemSkill>(Event::ELE_ACTOR_ITEMSKILL);
}

void HeroSkillButtonController::OnItemSkill(const ActorSkillArgs& args) {
    // The skill is looked up first, even for SET_Delete, so that event has to come while the actor
    // still has the skill.
    const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(Actor(), args.skillID);
    if (!skill || args.type == ActorSkillArgs::SET_None) return;
    if (args.type == ActorSkillArgs::SET_Delete) {
        ButtonRequest::FastRaise(ButtonRequest::Delete, args.buttonType);
    } else {
        const auto* const buttons = Actor().Core->Context()->ToolSet().Find<SkillButtonManager>();
        const auto find = [&] { return buttons ? buttons->FindActor(args.buttonType) : nullptr; };
        // An update for a button that doesn't exist creates it as well. The button is then
        // searched for again, since the request may just have added it.
        if (args.type == ActorSkillArgs::SET_Add || !find())
            ButtonRequest::FastRaise(ButtonRequest::Create, args.buttonType, skill);
        SkillButtonActor* const button = find();
        if (!button) return;
        button->SetEnable(args.usableTimes != 0);
        button->ButtonModel().View().OnDigit(float(args.usableTimes), ESkillButtonDigitType::Item);
    }
    // Leads to RefreshItemSkill, which numbers the item buttons again after one has come or gone.
    Raise(UILogicEventDefine::UILogicEvent_Battle_ItemSkill, &Actor());
}

// ---- The skill being aimed

void BattleSkillButtonBusiness::OnCancelSkill() {
    // The cancelled skill is reported while the input still knows it. DropAim comes last, and also
    // runs when there was nothing to report.
    const SkillInput* const input = SkillInputMgr::Instance().CurrentSkillInput();
    if (input && input->Context() && hero_) {
        ActorSkillButtonArgs args{.action = SkillButtonAction::CancelSkill,
                                  .type = input->Context()->Type,
                                  .actorID = hero_->InstanceID()};
        GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_SKILLBUTTON_EVENT, hero_, args);
    }
    SkillInputMgr::Instance().DropAim();
}

// The player must see the ground to aim.
void BattleSkillButtonBusiness::OnSkillInput(const ActorSkillInputArgs& args) {
    if (args.type == ActorSkillInputArgs::SET_Input_Begin) OnCloseSingleSkillDescTips();
}

void BattleSkillButtonBusiness::OnOpenSingleSkillDescTips(const SkillGestureExTipsArgs& skill) {
    // A copy, because the timer reads it after this call has returned. Clearing opening_ stops an
    // earlier timer, so the latest request is the one that opens.
    described_ = skill;
    opening_.Clear();
    if (skill.delayMs == 0) return ShowDescription();
    Core().Timer().AddTimer(skill.delayMs, opening_.bind<&This::ShowDescription>(this));
}

void BattleSkillButtonBusiness::ShowDescription() {
    // Showing the panel doesn't tell it which skill to describe; that comes with the event after
    // it.
    Core().UI().Show("BattleSingleSkillDesPanel");
    Raise(BattleEvent::BATTLE_SINGLESKILLDES_TIP_REFRESH, described_);
}

void BattleSkillButtonBusiness::OnCloseSingleSkillDescTips() {
    // Both steps are needed: the first stops a description that still waits for its timer, the
    // second hides one that is already open.
    opening_.Clear();
    Core().UI().Hide("BattleSingleSkillDesPanel");
    Raise(BattleEvent::BATTLE_SINGLESKILLDES_TIP_CLOSE);
}
