/*
 * Defines one listener interface for each kind of watched value and derives the notifier type from
 * the interface's operation. StructNotifier takes the value's type from the operation's
 * parameters, so changing a signature here changes what the notifier stores and how it calls. The
 * player's view is different: SummonerViewNotifier holds no value and just tells its handlers to
 * draw the player again.
 */
#pragma once
#include "base/interface_notifier.h"

// Values of battle actors, players and settings that others can watch: implement the interface and pass
// `this` to AddListener.

class BattleEquip;
// A declaration is enough for the aliases and signatures here, which saves users of this header
// the full classes.
class DynamicCharacter;
class Summoner;
// The fixed underlying type makes the enumeration usable by value, even where its enumerators are
// unknown.
enum class Hero_AmbientState : int;

// clang-format off
using ActorRef = Ref<DynamicCharacter>;
using EquipRef = Ref<BattleEquip>;
// An operation must return void and take two parameters of the same type, current before last;
// otherwise no ValueOperation matches and its notifier doesn't compile.
struct IPauseEvent         { virtual void OnPauseChange(bool isPaused, bool wasPaused) = 0; };
struct IAliveEvent         { virtual void OnAliveChange(bool isAlive, bool wasAlive) = 0; };
struct IVisibleEvent       { virtual void OnVisibleChange(bool isVisible, bool wasVisible) = 0; };
struct IScreenVisibleEvent { virtual void OnScreenVisibleChange(bool isVisible, bool wasVisible) = 0; };
struct ISelectEvent        { virtual void OnSelectChange(bool isSelected, bool wasSelected) = 0; };
struct IMoveEvent          { virtual void OnMoveChange(bool isMoving, bool wasMoving) = 0; };
struct IMotionPauseEvent   { virtual void OnMotionPauseChange(bool isPaused, bool wasPaused) = 0; };
struct IOutlineEvent       { virtual void OnOutlineChange(bool hasOutline, bool hadOutline) = 0; };
struct IRealShadowEvent    { virtual void OnRealShadowChange(bool hasShadow, bool hadShadow) = 0; };
// The leading int selects the indexed form: the notifier passes the index from its constructor, so
// one listener can watch several states and tell them apart.
struct IStateEvent         { virtual void OnStateChange(int stateIndex, bool isOn, bool wasOn) = 0; };
// Three ints can match just the indexed form, so the first is the index and the value type is int.
struct IDataEvent          { virtual void OnDataChange(int dataIndex, int value, int lastValue) = 0; };
// The references start out empty unless the notifier is given a value, so a listener that is
// called at once may receive null for both.
struct IActivePlayerEvent  { virtual void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) = 0; };
struct IActivePetEvent     { virtual void OnActivePetChange(ActorRef pet, ActorRef lastPet) = 0; };
struct IActiveEquipEvent   { virtual void OnActiveEquipChange(EquipRef equip, EquipRef lastEquip) = 0; };
// Its notifier is declared with Waits, so AddListener makes no call and a new listener has to get
// the present state elsewhere.
struct IAmbientStateEvent  { virtual void OnAmbientStateChange(Hero_AmbientState state, Hero_AmbientState lastState) = 0; };

using PauseNotifier         = StructNotifier<&IPauseEvent::OnPauseChange>;
using AliveNotifier         = StructNotifier<&IAliveEvent::OnAliveChange>;
using VisibleNotifier       = StructNotifier<&IVisibleEvent::OnVisibleChange>;
using ScreenVisibleNotifier = StructNotifier<&IScreenVisibleEvent::OnScreenVisibleChange>;
using SelectNotifier        = StructNotifier<&ISelectEvent::OnSelectChange>;
using MoveNotifier          = StructNotifier<&IMoveEvent::OnMoveChange>;
using MotionPauseNotifier   = StructNotifier<&IMotionPauseEvent::OnMotionPauseChange>;
using OutLineNotifier       = StructNotifier<&IOutlineEvent::OnOutlineChange>;
using RealShadowNotifier    = StructNotifier<&IRealShadowEvent::OnRealShadowChange>;
using StateNotifier         = StructNotifier<&IStateEvent::OnStateChange>;   // (value, the state)
using DataNotifier          = StructNotifier<&IDataEvent::OnDataChange>;     // (value, the data type)
using ActivePlayerNotifier  = StructNotifier<&IActivePlayerEvent::OnActivePlayerChange>;
using ActivePetNotifier     = StructNotifier<&IActivePetEvent::OnActivePetChange>;
using ActiveEquipNotifier   = StructNotifier<&IActiveEquipEvent::OnActiveEquipChange>;
using AmbientStateNotifier  = StructNotifier<&IAmbientStateEvent::OnAmbientStateChange, NewListener::Waits>;
// clang-format on

struct ISummonerViewHandler {
    // Receives the player its notifier was made with, or null once that notifier is disposed.
    virtual void OnRefreshSummonerView(Summoner* summoner) = 0;
};

// Notifies the screens that show a player when they have to redraw it.
class SummonerViewNotifier {
public:
    // Just stores the pointer, so a player can pass itself while it is still being constructed.
    explicit SummonerViewNotifier(Summoner* context) : context_(context) {}   // the player that owns it

    // Registers the handler first and then calls it, so a screen draws the player at once without
    // waiting for the next Notify.
    void AddListener(const ListenerRef<ISummonerViewHandler>& handler) {
        handlers_.Add(handler);
        handler->OnRefreshSummonerView(context_);
    }

    void RemoveListener(const ListenerRef<ISummonerViewHandler>& handler) { handlers_.Remove(handler); }

    // Compares nothing: each call makes the handlers redraw, even if the player is unchanged, so
    // the caller decides when it is worth it.
    void Notify() {
        handlers_.ForEach([this](const auto& handler) { handler->OnRefreshSummonerView(context_); });
    }

    // Keeps the player, so handlers can be added again afterwards; Dispose gives up both.
    void Clear() { handlers_.Clear(); }

    void Dispose() {
        Clear();
        context_ = nullptr;
    }

private:
    // Not owned: nothing here deletes it, and Dispose merely forgets it.
    Summoner* context_;
    Listeners<ListenerRef<ISummonerViewHandler>> handlers_;
};
