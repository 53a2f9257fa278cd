/*
 * Stores letters in "mails" and their attachments in "mailGoods", and keeps clients informed of
 * each change. SendMail makes room, stores a letter, reads it back and pushes it; players then
 * list, read, empty and delete their letters through the services. Every service that takes a
 * letter's id finds it through FindOwnMail, which also checks the owner. Attachments stay in the
 * table until they are fetched, and what is shown for them is worked out anew each time.
 */
#include "base/numbers.h"
#include "base/system_time.h"
#include "base/text.h"
#include "devserver/connection.h"
#include "devserver/mail.h"
#include "devserver/service.h"
#include "protocol/messages/mail.h"

// The players' mailboxes.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

// Every word ends with a line break, the last one too, so that a command cut after some words can
// be compared as a prefix: "12" does not match "123". The default of -1 becomes the largest size,
// which means all words.
std::string Command(const Mail& mail, std::size_t wordCount = -1) {
    std::string command;
    for (const std::string& word : std::span(mail.command).first(std::min(wordCount, mail.command.size())))
        command += word + '\n';
    return command;
}

// Clients show only so many letters in a box. To make room, the oldest letters without attachments are
// deleted.
void MakeSpace(World& world, Role role, Mail::Box box) {
    constexpr int maxLetters = 100;
    const int letterCount =
        Number(world.database.Query("SELECT count(*) FROM mails WHERE role = ? AND box = ?", role, int(box)));
    // The ids are collected first, so that no letters are deleted while the query is still reading
    // them.
    std::vector<std::string> old;
    for (Rows mail = world.database.Query(
             "SELECT id FROM mails WHERE role = ? AND box = ? AND "
             "NOT EXISTS (SELECT 1 FROM mailGoods WHERE mail = mails.id) ORDER BY id LIMIT ?",
             role, int(box), std::max(letterCount - maxLetters + 1, 0));
         mail.Next();)
        old.push_back(mail.Text(0));
    for (const std::string& id : old) {
        world.database.Do("DELETE FROM mails WHERE id = ?", ParseNumber<std::int64_t>(id).value_or(0));
        PushEmailDel push;
        push.Id = id;
        Push(world, role, push);
    }
}

// Only stores the letter, without making room or notifying anybody.
std::int64_t StoreMail(Database& database, Role to, const Mail& mail) {
    database.Do("INSERT INTO mails (role, sender, senderName, time, title, content, command, box) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
                to, mail.sender, mail.senderName, SystemTime::UtcSeconds(), mail.title, mail.content,
                Command(mail), int(mail.box));
    // Must be read before the attachments are inserted, as these are insertions too.
    const std::int64_t id = database.LastId();
    for (const Goods& goods : mail.goods)
        database.Do("INSERT INTO mailGoods (mail, kind, id, count) VALUES (?, ?, ?, ?)", id, int(goods.kind),
                    goods.id, goods.count);
    return id;
}

std::vector<Goods> GoodsIn(World& world, std::int64_t mail) {
    std::vector<Goods> goods;
    for (Rows row = world.database.Query("SELECT kind, id, count FROM mailGoods WHERE mail = ?", mail);
         row.Next();)
        goods.push_back({GoodsKind(row.Number(0)), int(row.Number(1)), int(row.Number(2))});
    return goods;
}

// Letters contain wearable things as items.
Goods AsWearable(const Goods& goods) {
    return {goods.kind == GoodsKind::Item ? WornKind(goods.id) : goods.kind, goods.id, goods.count};
}

// Shows fragments instead of things that the player already has.
void DescribeGoods(World& world, Role role, std::int64_t mail, auto& list) {
    for (const Goods& goods : GoodsIn(world, mail)) {
        // Ownership is looked up by the worn kind, since a wearable thing is stored in the letter
        // as an item. The stored attachment is not changed, only its description.
        const bool isOwned = IsUnique(AsWearable(goods).kind) && Owned(world, role, AsWearable(goods));
        DevServer::Describe(isOwned ? SubstituteFor(world, role, AsWearable(goods)) : goods,
                            list.emplace_back());
    }
}

// Describe reads these columns by position, so both must be changed together.
const std::string columns =
    "SELECT id, sender, senderName, time, title, content, command, box, read FROM mails WHERE ";

// The row must come from a query that starts with `columns`. Splitting the command at line breaks
// restores the words that Command joined.
template <class M> void Describe(World& world, Role role, const Rows& mail, M& message) {
    std::string command;
    mail.Into(message.Id, message.SendId, message.SendName, message.SendTime, message.Title, message.Content,
              command, message.Tag, message.Read);
    for (const std::string& word : SplitNonEmpty(command, "\n")) message.Command.push_back(word);
    message.HasCommand = !message.Command.empty();
    DescribeGoods(world, role, mail.Number(0), message.Attachments);
    // Set even if the list is empty.
    message.HasAttachments = true;
}

// A letter of this player; none if there is no such letter.
std::optional<std::int64_t> FindOwnMail(World& world, Connection& client, const MaybeText& id) {
    // An id that is not a number is looked up as 0. A letter of another player is treated like one
    // that does not exist.
    Rows mail = world.database.Query("SELECT id FROM mails WHERE id = ? AND role = ?",
                                     ParseNumber<std::int64_t>(*id).value_or(0), *client.role);
    return mail.Next() ? std::optional(mail.Number(0)) : std::nullopt;
}

Code QueryMails(World& world, Connection& client, const EmailQueryEmailsRequest&,
                EmailQueryEmailsResponse& answer) {
    // Oldest first; the id decides between letters of the same second.
    Rows mail = world.database.Query(columns + "role = ? ORDER BY time, id", *client.role);
    while (mail.Next()) Describe(world, *client.role, mail, answer.Emails.emplace_back());
    return Done;
}

Code SetRead(World& world, Connection& client, const EmailSetReadRequest& request, EmailSetReadResponse&) {
    const auto mail = FindOwnMail(world, client, request.EmailId);
    if (!mail) return Code(EmailSetReadResponse::paramError);
    world.database.Do("UPDATE mails SET read = 1 WHERE id = ?", *mail);
    PushEmailUpdate push;
    push.Id = request.EmailId;
    push.Read = 1;
    push.HasRead = true;
    client.Push(push);
    return Done;
}

Code Fetch(World& world, Connection& client, const EmailFetchAttachmentsRequest& request,
           EmailFetchAttachmentsResponse&) {
    const auto mail = FindOwnMail(world, client, request.EmailId);
    const std::vector<Goods> goods = mail ? GoodsIn(world, *mail) : std::vector<Goods>();
    // A missing letter and one without attachments get the same answer.
    if (goods.empty()) return Code(EmailFetchAttachmentsResponse::paramError);
    // The rows are deleted before anything is given, so fetching again finds nothing to hand out.
    world.database.Do("DELETE FROM mailGoods WHERE mail = ?", *mail);
    world.database.Do("UPDATE mails SET read = 1 WHERE id = ?", *mail);
    for (const Goods& attachment : goods) Give(world, *client.role, AsWearable(attachment));
    PushEmailUpdate push;
    push.Id = request.EmailId;
    push.Read = 1;
    // The list of attachments is flagged but left empty, which tells the client that they are
    // gone.
    push.HasRead = push.HasAttachments = true;
    client.Push(push);
    return Done;
}

Code Delete(World& world, Connection& client, const EmailDelEmailRequest& request, EmailDelEmailResponse&) {
    const auto mail = FindOwnMail(world, client, request.EmailId);
    if (!mail) return Code(EmailDelEmailResponse::paramError);
    // Attachments have to be fetched first, so that deleting a letter does not lose them.
    if (!GoodsIn(world, *mail).empty()) return Code(EmailDelEmailResponse::HaveAttachments);
    world.database.Do("DELETE FROM mails WHERE id = ?", *mail);
    PushEmailDel push;
    push.Id = request.EmailId;
    client.Push(push);
    return Done;
}

constexpr Service services[] = {
    On<QueryMails>(),
    On<SetRead>(),
    On<Fetch>(),
    On<Delete>(),
};
}   // namespace

std::span<const Service> MailServices() { return services; }

void SendMail(World& world, Role to, const Mail& mail) {
    constexpr std::size_t maxGoods = 3;
    // Splits off three attachments at a time and sends the remainder in the same way: seven arrive
    // as letters with 3, 3 and 1, all with the same text.
    if (mail.goods.size() > maxGoods) {
        Mail first = mail, rest = mail;
        first.goods.resize(maxGoods);
        rest.goods.erase(rest.goods.begin(), rest.goods.begin() + maxGoods);
        SendMail(world, to, first);
        return SendMail(world, to, rest);
    }
    // A command without attachments is taken as an invitation. It is dropped if an unread letter
    // starts with the same three words; once that letter is read, a new one gets through.
    const bool isInvitation = !mail.command.empty() && mail.goods.empty();
    constexpr std::size_t invitationWords = 3;   // kind, target and inviting player
    if (isInvitation && world.database
                            .Query("SELECT 1 FROM mails WHERE role = ?1 AND NOT read AND "
                                   "substr(command, 1, length(?2)) = ?2",
                                   to, Command(mail, invitationWords))
                            .Next())
        return;   // the same invitation is already waiting
    // Before storing, because MakeSpace reckons with one letter that is still to come.
    MakeSpace(world, to, mail.box);
    const std::int64_t id = StoreMail(world.database, to, mail);
    // Reading the letter back gives the push the same form as the list from QueryMails.
    Rows row = world.database.Query(columns + "id = ?", id);
    PushEmailAdd push;
    if (row.Next()) Describe(world, to, row, push);
    Push(world, to, push);
}

void TellApplicant(World& world, Role applicant, Mail::Box box, const std::string& name, bool isIn) {
    // A rejection is sent as a letter even to applicants who are in the lobby.
    if (!isIn || !world.Find(applicant))
        SendMail(world, applicant,
                 {.title = name, .content = isIn ? "Told.Mail.LetIn" : "Told.Mail.TurnedDown", .box = box});
}

// Needed when a player gains something, as DescribeGoods may then show a substitute. Letters are
// matched by the id of the goods alone, whatever their kind.
void TellLettersWith(World& world, Role role, int goods) {
    std::vector<std::int64_t> letters;
    for (Rows mail = world.database.Query("SELECT DISTINCT mail FROM mailGoods JOIN mails ON mails.id = mail "
                                          "WHERE role = ? AND mailGoods.id = ?",
                                          role, goods);
         mail.Next();)
        letters.push_back(mail.Number(0));
    for (const std::int64_t letter : letters) {
        PushEmailUpdate push;
        push.Id = std::to_string(letter);
        DescribeGoods(world, role, letter, push.Attachments);
        push.HasAttachments = true;
        Push(world, role, push);
    }
}

void WelcomeByMail(Database& database, Role role) {
    // The update both tests and sets the mark: a second call changes no row and returns here.
    if (!database.Do("UPDATE roles SET welcomed = 1 WHERE id = ? AND welcomed = 0", role)) return;
    StoreMail(database, role,
              {.title = "Told.Mail.Welcome",
               .content = "Told.Mail.Welcome.Text",
               .goods = {{GoodsKind::Gold, 0, 1000}, {GoodsKind::Item, GiftBox, 2}}});
}
}   // namespace DevServer
