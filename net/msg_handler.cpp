/*
 * Hands a received message to its receiver, along with its id, connection and time, and logs its
 * text if there is one.
 */
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "net/remote.h"
#include "net/remote_parts.h"
#include "protocol/messages.h"

void MsgHandler::Process(ReceiverMeta& meta) try {
    if (!meta.text.empty())
        GameLogging::Info("Received {1} from {0}: {2}", remote_.Name(),
                          GameMsg::ELobbyMsgProto::GetIdString(meta.id), meta.text);
    meta.receiver->Process(*meta.message, {meta.id, &remote_, meta.time});
} catch (const std::exception& error) {
    // An exception from a receiver ends up here with the message's class name, rather than in the
    // caller.
    GameLogging::Fatal(FatalDefine::MessageProcessException, "Can't process {1} from {0}: {2}",
                       remote_.Name(), meta.receiver->fields->name, error.what());
}
