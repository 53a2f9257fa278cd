/*
 * Delays battle messages until the map has passed their frame. Messages that are due run at once
 * and the others queue in held_, which is checked on each update and whenever the map reports a
 * frame. For watched battles, a first stage keeps messages in waiting_ until the spectator's
 * timeline reaches them.
 */
#include "net/battle/combat_msg_handler.h"
#include "core/events/listen.h"
#include "net/battle/events.h"
#include "net/ports.h"
#include "protocol/messages/battle_msg_proto.h"

CombatMsgHandler::CombatMsgHandler(Remote& remote) : MsgHandler(remote) {
    if (Ports::RTSPlugins::Init())
        Follow(RTSEventArgs::Add);
    else
        ListenTo<&CombatMsgHandler::OnMapInit>(listening_, this, BattleEvent::RTS_Init);
}

void CombatMsgHandler::Dispose() {
    MsgHandler::Dispose();
    Follow(RTSEventArgs::Remove);
    listening_.Clear();
}

void CombatMsgHandler::Follow(RTSEventArgs::RegisterType type) {
    RTSEventArgs args{bind<&CombatMsgHandler::OnFrame>(this), type};
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::RTS_MODULE_REGISTER_ONFRAME, this, args);
}

bool CombatMsgHandler::IsDue(const ReceiverMeta& meta) const {
    const std::int64_t frame = meta.receiver->GetFrame(*meta.message);
    // Frame 0 means that the message isn't tied to one. Otherwise the map must be past it: frame
    // 100 is due at 101.
    return frame == 0 || frame < frame_;
}

void CombatMsgHandler::AddMessage(ReceiverMeta meta) {
    if (IsDue(meta))
        Process(meta);
    else
        held_.push_back(std::move(meta));
}

void CombatMsgHandler::OnUpdate() {
    while (!held_.empty() && IsDue(held_.front())) {
        // Taken out of the queue before it is processed, since processing may change the queue.
        ReceiverMeta meta = std::move(held_.front());
        held_.pop_front();
        Process(meta);
    }
}

void CombatMsgHandler::OnFrame(std::uint32_t frame) {
    const Ref<Remote> alive(&remote_);   // processed messages may dispose of it
    frame_ = frame;
    CombatMsgHandler::OnUpdate();
}

void FlowControlMsgHandler::OnUpdate() {
    const std::optional<int> shownFrame = Ports::Timeline::Frame();
    std::vector<ReceiverMeta> due;
    // Due messages are collected first, because processing one may change waiting_ while it is
    // being walked through. Without a shown frame, only _MSG_INS_INFO passes.
    std::erase_if(waiting_, [&](ReceiverMeta& meta) {
        const bool passes = meta.id == GameMsg::EGameMsgProto::_MSG_INS_INFO ||
                            (shownFrame && *shownFrame >= meta.receiver->GetFrame(*meta.message));
        if (passes) due.push_back(std::move(meta));
        return passes;
    });
    for (ReceiverMeta& meta : due) CombatMsgHandler::AddMessage(std::move(meta));
    CombatMsgHandler::OnUpdate();
}

void FlowControlMsgHandler::Clear() {
    waiting_.clear();
    CombatMsgHandler::Clear();
}
