#pragma once
#include "base/interface_notifier.h"

// The values that battle actors, players and settings let others follow: to listen, implement the interface
// and pass yourself to AddListener.

class BattleEquip;
class DynamicCharactor;
class Summoner;
enum class Hero_AmbientState : int;

// clang-format off
using ActorRef = Ref<DynamicCharactor>;
using EquipRef = Ref<BattleEquip>;
struct IPauseEvent         { virtual void _OnGamePause(bool cur, bool last) = 0; };
struct IAliveEvent         { virtual void _OnAlive(bool cur, bool last) = 0; };
struct IVisibleEvent       { virtual void _OnVisible(bool cur, bool last) = 0; };
struct IScreenVisibleEvent { virtual void _OnScreenVisible(bool cur, bool last) = 0; };
struct ISelectEvent        { virtual void _OnSelect(bool cur, bool last) = 0; };
struct IMoveEvent          { virtual void _OnMove(bool cur, bool last) = 0; };
struct IMotionPauseEvent   { virtual void _OnMotionPauseEvent(bool cur, bool last) = 0; };
struct IOutlineEvent       { virtual void _OnOutline(bool cur, bool last) = 0; };
struct IRealShadowEvent    { virtual void _OnRealShadow(bool cur, bool last) = 0; };
struct IStateEvent         { virtual void OnStateChange(int stateIndex, bool cur, bool last) = 0; };
struct IDataEvent          { virtual void OnDataChange(int dataIndex, int cur, int last) = 0; };
struct IActivePlayerEvent  { virtual void _OnActivePlayer(ActorRef cur, ActorRef last) = 0; };
struct IActivePetEvent     { virtual void _OnActivePet(ActorRef cur, ActorRef last) = 0; };
struct IActiveEquipEvent   { virtual void _OnActiveEquip(EquipRef cur, EquipRef last) = 0; };
struct IAmbientStateEvent  { virtual void _OnAmbientState(Hero_AmbientState cur, Hero_AmbientState last) = 0; };

using PauseNotifier         = StructNotifier<&IPauseEvent::_OnGamePause>;
using AliveNotifier         = StructNotifier<&IAliveEvent::_OnAlive>;
using VisibleNotifier       = StructNotifier<&IVisibleEvent::_OnVisible>;
using ScreenVisibleNotifier = StructNotifier<&IScreenVisibleEvent::_OnScreenVisible>;
using SelectNotifier        = StructNotifier<&ISelectEvent::_OnSelect>;
using MoveNotifier          = StructNotifier<&IMoveEvent::_OnMove>;
using MotionPauseNotifier   = StructNotifier<&IMotionPauseEvent::_OnMotionPauseEvent>;
using OutLineNotifier       = StructNotifier<&IOutlineEvent::_OnOutline>;
using RealShadowNotifier    = StructNotifier<&IRealShadowEvent::_OnRealShadow>;
using StateNotifier         = StructNotifier<&IStateEvent::OnStateChange>;   // (value, the state)
using DataNotifier          = StructNotifier<&IDataEvent::OnDataChange>;     // (value, the data type)
using ActivePlayerNotifier  = StructNotifier<&IActivePlayerEvent::_OnActivePlayer>;
using ActivePetNotifier     = StructNotifier<&IActivePetEvent::_OnActivePet>;
using ActiveEquipNotifier   = StructNotifier<&IActiveEquipEvent::_OnActiveEquip>;
using AmbientStateNotifier  = StructNotifier<&IAmbientStateEvent::_OnAmbientState, NewListener::Waits>;
// clang-format on

struct ISummonerViewHandler {
    virtual void OnRefreshSummonerView(Summoner* summoner) = 0;
};

// Tells the screens that show a player to draw that player anew.
class SummonerViewNotifier {
public:
    explicit SummonerViewNotifier(Summoner* context) : context_(context) {}   // whose member it is

    void AddListener(const ListenerRef<ISummonerViewHandler>& handler) {
        handlers_.Add(handler);
        handler->OnRefreshSummonerView(context_);
    }
    void RemoveListener(const ListenerRef<ISummonerViewHandler>& handler) { handlers_.Remove(handler); }
    void Notify() {
        handlers_.ForEach([this](const auto& handler) { handler->OnRefreshSummonerView(context_); });
    }
    void Clear() { handlers_.Clear(); }
    void Dispose() {
        Clear();
        context_ = nullptr;
    }

private:
    Summoner* context_;
    Listeners<ListenerRef<ISummonerViewHandler>> handlers_;
};
