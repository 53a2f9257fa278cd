/*
 * Cuts the byte stream of a login or lobby server into packages, on the socket's thread, and turns
 * their messages into queue entries for the main thread. OnRead finds the package borders,
 * ProcessMessage admits packages according to the connection's state, and data goes through the
 * protocol set up by the handshake to ProcessNetMsg, which a batch calls for its parts. Sending
 * runs on the main thread and shares the protocol object, so it waits until that thread has
 * processed the handshake.
 */
#include "net/transport/public_socket_event_handler.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "protocol/credentials.h"
#include "protocol/json.h"
#include "protocol/messages/connection.h"
#include "protocol/messages/entry.h"

using namespace GameMsg;
using Json = rapidjson::Value;

namespace {
constexpr int PACKAGE_PUSH_ID = 10009;   // a push that contains several messages

const Json& Required(const Json& object, const char* key) {
    const auto found = object.FindMember(key);
    if (found == object.MemberEnd()) throw MissingField(key);
    return found->value;
}

// A part of a batch: its data is an object, or an object as text.
struct Part {
    // `body` points into the batch's document or to `parsed`, so a Part must not outlive the
    // batch. Moving a Part keeps `body` valid, as the parsed document stays where it is on the
    // heap.
    Part(const Json& element) {
        if (!element.IsObject()) throw MalformedMessage("a part of a batch isn't an object");
        const Json& number = Required(element, "route");
        if (!number.IsInt()) throw MalformedMessage("a part of a batch has no route number");
        route = number.GetInt();
        body = &Required(element, "data");
        if (body->IsString()) {
            parsed = std::make_unique<JsonBody>(std::string_view(body->GetString(), body->GetStringLength()));
            body = parsed.get();
        }
    }

    int route;
    const Json* body;
    std::unique_ptr<JsonBody> parsed;
};
}   // namespace

void PublicSocketEventHandler::OnConnected() {
    SocketEventHandler::OnConnected();
    state_ = ProtocolState::handshaking;
}

void PublicSocketEventHandler::OnRead(std::string_view bytes) {
    constexpr std::size_t headerLength = PackageProtocol::HEADER_LENGTH;
    const auto length = [](std::string_view package) {
        return package.size() < headerLength ? headerLength
                                             : headerLength + PackageProtocol::BodyLength(package);
    };
    const auto process = [this](std::string_view package) {
        ProcessMessage(PackageType(package[0]), package.substr(headerLength));
    };
    while (!bytes.empty() && !Closed()) {
        // A package that lies complete in the input is handled in place, without a copy.
        if (package_.empty() && bytes.size() >= headerLength && bytes.size() >= length(bytes)) {
            const std::string_view package = bytes.substr(0, length(bytes));
            bytes.remove_prefix(package.size());
            process(package);
            continue;
        }
        // Takes just what is lacking. If a package with a 10-byte body comes as 3 and 11 bytes, 3
        // are kept, then 1 completes the header, the length becomes 14, and the other 10 complete
        // the package.
        const std::string_view next = bytes.substr(0, length(package_) - package_.size());
        package_ += next;
        bytes.remove_prefix(next.size());
        if (package_.size() >= headerLength && package_.size() == length(package_)) {
            process(package_);
            package_.clear();
            // A body can have almost 16 MiB; a buffer above 1 MiB isn't kept for the packages that
            // follow.
            if (package_.capacity() > 1 << 20) package_.shrink_to_fit();
        }
    }
}

void PublicSocketEventHandler::ProcessMessage(PackageType type, std::string_view body) try {
    const bool isWorking = state_ == ProtocolState::working;
    if (type == PackageType::PKG_HANDSHAKE && state_ == ProtocolState::handshaking) {
        state_ = ProtocolState::working;
        HandShake(body);
    } else if (type == PackageType::PKG_HEARTBEAT && isWorking) {
        ResetTimeout();
        // Nothing of the heartbeat's body is read; an empty object stands for it, so that it goes
        // the same way as a message.
        ProcessNetMsg(ELobbyMsgProto::EntryPing, Json(rapidjson::kObjectType));
    } else if (type == PackageType::PKG_DATA && isWorking) {
        ResetTimeout();
        Data(body);
    } else if (type == PackageType::PKG_KICK) {
        // A kick is accepted in any state. From here on, heartbeats and data no longer pass the
        // tests above.
        state_ = ProtocolState::closed;
        ProcessNetMsg(ELobbyMsgProto::PushBeKicked, JsonBody(body));
    } else {
        GameLogging::Fatal(FatalDefine::MessagePackageError, "The server sent a package of unknown type {0}",
                           type);
    }
} catch (const std::exception& error) {
    GameLogging::Error("Can't read a package from the server: {0}", error.what());
    ReportStatus(ConnectStatus::Receive, SocketErrorType::ReceiveException);
}

void PublicSocketEventHandler::HandShake(std::string_view body) {
    const JsonBody answer(body);
    const auto member = [&](const Json& object, const char* key) -> const Json* {
        const auto found = object.FindMember(key);
        return found == object.MemberEnd() ? nullptr : &found->value;
    };
    // `sys` is looked up only if there is a code, so a non-null `sys` below also means that `code`
    // may be read.
    const Json* const code = answer.IsObject() ? member(answer, "code") : nullptr;
    const Json* const sys = code ? member(answer, "sys") : nullptr;
    if (!sys || !sys->IsObject() || !code->IsInt() || code->GetInt() != 200)
        return GameLogging::Error("The server rejected the handshake");

    if (const Json* const protos = member(*sys, "protos"); protos && protos->IsObject())
        protocol_ =
            std::make_unique<MessageProtocol>(Required(*protos, "server"), Required(*protos, "client"));
    else
        protocol_ = std::make_unique<MessageProtocol>();

    // Only these two members go on, and absent ones are left out. The values are deep copies; the
    // keys can be mere references because they are literals.
    rapidjson::Document handshake(rapidjson::kObjectType);
    for (const auto& [key, value] :
         {std::pair{"heartbeat", member(*sys, "heartbeat")}, std::pair{"user", member(answer, "user")}})
        if (value)
            handshake.AddMember(rapidjson::StringRef(key), Json(*value, handshake.GetAllocator()),
                                handshake.GetAllocator());
    // Comes last, because protocol_ has to be set when the main thread handles this message.
    ProcessNetMsg(ELobbyMsgProto::HandShakeSynAck, handshake);
}

void PublicSocketEventHandler::Data(std::string_view body) {
    if (!protocol_) return GameLogging::Error("Received a message before the server's handshake");
    const auto message = protocol_->decode(body);
    if (!message) return;
    const auto read = [&](const Json& json) {
        if (message->routeId == PACKAGE_PUSH_ID || message->routeId == ELobbyMsgProto::QueryBatchLoadInfo)
            Batch(*message, json);
        else
            ProcessNetMsg(message->routeId, message->id, ReceiverOf(message->routeId), json);
    };
    try {
        if (message->binary)
            read(protocol_->Codec().decode(message->routeId, message->body));
        else
            read(JsonBody(message->body));
    } catch (...) {   // it still counts as a response
        // This entry has no receiver and just ends the waiting for the request; a push has id 0
        // and needs none. The exception goes on to ProcessMessage, which reports it.
        if (message->id) Enqueue({.id = message->routeId, .answeredRequest = message->id});
        throw;
    }
}

// Handles the parts one by one, as if each had arrived alone. The protocol has no batches within batches.
void PublicSocketEventHandler::Batch(const PackageMessage& message, const Json& body) {
    if (!body.IsObject()) throw MalformedMessage("a batch isn't an object");
    const bool answer = message.routeId != PACKAGE_PUSH_ID;
    const auto packages = body.FindMember("packages");
    // All parts are read before any is passed on, so one malformed part rejects the whole batch
    // instead of leaving it half handled.
    std::vector<Part> parts;
    // An answer may come without packages, with nothing but its code; a push without them is
    // malformed.
    if (packages != body.MemberEnd()) {
        if (!packages->value.IsArray()) throw MalformedMessage("the packages of a batch aren't a list");
        for (const Json& element : packages->value.GetArray()) parts.emplace_back(element);
    } else if (!answer) {
        throw MissingField("packages");
    }
    if (answer) {
        // The answer goes ahead of its parts, reduced to its code, and ends the request. If the
        // code is missing, this throws and Data ends the request.
        Required(body, "code");
        Json code(rapidjson::kObjectType);
        rapidjson::Document memory;
        code.AddMember("code", Json(body["code"], memory.GetAllocator()), memory.GetAllocator());
        ProcessNetMsg(message.routeId, message.id, ReceiverOf(message.routeId), code);
    } else if (message.id) {
        Enqueue({.id = message.routeId, .answeredRequest = message.id});
    }
    for (const Part& part : parts) {
        // In a push, a part without a receiver goes on to ProcessNetMsg, which drops it silently.
        const Receiver* const receiver = ReceiverOf(part.route);
        if (part.route == PACKAGE_PUSH_ID || part.route == ELobbyMsgProto::QueryBatchLoadInfo ||
            (!receiver && answer))
            GameLogging::Fatal(0, "Can't handle message {0} in a batch from the lobby", part.route);
        else
            ProcessNetMsg(part.route, 0, receiver, *part.body);
        if (withTexts)
            GameLogging::Debug("Received {0} in a batch from the lobby: {1}", part.route,
                               WithoutCredentials(*part.body));
    }
}

void PublicSocketEventHandler::ProcessNetMsg(int id, std::uint32_t answeredRequest, const Receiver* receiver,
                                             const Json& body) {
    // Has no receiver until a message has been read completely, so a failure can't enqueue a
    // half-filled one.
    ReceiverMeta meta{.id = id};
    if (receiver) {
        try {
            ReceiverMeta read = NewMeta(id, *receiver);
            static_cast<JsonMessage&>(*read.message).Deserialize(body);
            if (withTexts) read.text = WithoutCredentials(body);
            if (withRecord) read.record = BlankCredentials(body);
            meta = std::move(read);
        } catch (const MissingField& error) {
            // A missing field costs just this message; other errors are also reported as a status.
            GameLogging::Error("Can't read {0}: {1}", receiver->fields->name, error.what());
        } catch (const std::exception& error) {
            GameLogging::Error("Can't read a message: {0}", error.what());
            ReportStatus(ConnectStatus::Receive, SocketErrorType::ReceiveException);
        }
    }
    // Set after the move above, which replaces the whole entry. A message that is unreadable or
    // has no receiver is enqueued only if it answers a request.
    meta.answeredRequest = answeredRequest;
    if (meta.receiver || answeredRequest) Enqueue(std::move(meta));
}

void PublicSocketEventHandler::SimulateProcessNetMsg(int id, std::string_view json) {
    if (!ReceiverOf(id)) return GameLogging::Error("Can't replay message {0}: it has no receiver", id);
    ProcessNetMsg(id, JsonBody(json));
}

// ---- Sending

std::optional<std::string> PublicSocketEventHandler::Pack(const Outgoing& message) {
    const int id = message.id;
    const bool raw = id == ELobbyMsgProto::HandShakeSyn || id == ELobbyMsgProto::HandShakeAck ||
                     id == ELobbyMsgProto::HeartBeat;   // sent without a message id
    if (raw) return PackageProtocol::encode(message.type, message.body);
    // ready_ implies that protocol_ is set. Its encode gives out the next request id, so ids
    // follow the order of these calls.
    if (!ready_) return {};
    return PackageProtocol::encode(message.type, protocol_->encode(id, message.body));
}
