#pragma once
#include "base/subscriptions.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"

// Has a method listen to events of UIEventManager and GameEventManager until the subscriptions end. Panels
// and businesses have a shorter way, their own Listen.
//
//     ListenTo<&Recorder::OnEnd>(listening_, this, LevelEventDefine::BATTLE_INS_END);
template <auto Method, class Owner, class... T, class... Bus>
void ListenTo(Subscriptions& subscriptions, Owner* owner, EventWith<T, Bus>... events) {
    const auto listener = subscriptions.bind<Method>(static_cast<typename MethodOf<Method>::Class*>(owner));
    (Bus::Instance().AddEventListener(events, listener), ...);
}
