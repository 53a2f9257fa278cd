/*
 * Keeps what players choose for their nameplate and portrait, and describes it to them and to
 * others. A typical change checks that the player may use the thing, writes it to the table
 * `nameplates` or `roles` and tells the client, by a push or in the answer. The score isn't
 * stored: the queries in `scoreSteps` compute it from other tables whenever it is needed, and only
 * the rewards already taken are recorded. Photos are held as keys of files in the storage, split
 * by the column `head` into portraits and those on the wall.
 */
#include "base/format.h"
#include "base/numbers.h"
#include "base/regex.h"
#include "devserver/achievements.h"
#include "devserver/friends.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/legions.h"
#include "devserver/nameplates.h"
#include "devserver/player.h"
#include "devserver/progress.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "devserver/teams.h"
#include "protocol/limits.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/looks.h"
#include "protocol/messages/nameplate_types.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/role.h"

// What players show about themselves, and requests to see it. Players who apply to be voice actors become one
// at once; names and numbers in the application aren't stored.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

enum { FreeBox = Player::firstHeadFrame, FreeFrame = 181000 };   // everybody has these
constexpr int VoiceActor = Player::voiceActor;
// The emblems, which everybody may wear.
const Table<int> camps("configs/Item/GeneralCamp/item_{0}.json", "campItemData.campId");

// The free thing has no row in `owned`, so it is compared first. A `freeId` of 0 allows the id 0,
// with which ChangeDecoration empties a place.
bool Has(World& world, Role role, GoodsKind kind, int id, int freeId) {
    return id == freeId || Owned(world, role, {kind, id});
}

template <class List> void TellOwned(World& world, Role role, GoodsKind kind, int freeId, List& list) {
    // Listed separately because it isn't in `owned`; 0 means that nothing of this kind is free.
    if (freeId) list.emplace_back().Id = freeId;
    for (Rows row = world.database.Query("SELECT id FROM owned WHERE role = ? AND kind = ?", role, int(kind));
         row.Next();)
        list.emplace_back().Id = int(row.Number(0));
}

// ---- The score

struct ScoreReward {
    // One step of the rewards: whoever reaches `score` may take `rewardNum` pieces of the thing
    // given by `rewardType` and `rewardId`, once.
    int id = 0, score = 0, rewardType = 0, rewardId = 0, rewardNum = 0;
    HAS_FIELDS;
};
FIELDS(ScoreReward, COLUMN(id), COLUMN(score), COLUMN(rewardType), COLUMN(rewardId), COLUMN(rewardNum))

const Table<ScoreReward> scoreRewards("configs/Item/NpScoreReward/item_{0}.json", "m_NpScoreRewardData");

// What each source brings. The client's table lists them in this order, with the most that each can bring.
const Table<std::string> scoreSteps([] {
    // Each query must contain exactly one question mark, for the role: Sum binds a single value,
    // and NameplateScores replaces the first mark only. `total` gives 0 for a player without
    // battles, where `sum` would give NULL and spoil an addition.
    std::vector<std::string> steps = {
        "SELECT 20 * count(*) FROM owned WHERE role = ? AND kind IN (5, 8)",   // heroes and skins
        "SELECT 10 * total(won) FROM fought WHERE role = ?",
        "SELECT 5 * count(*) FROM items WHERE role = ? AND kind = 4 AND count > 0",   // runes
        "SELECT 20 * count(*) FROM friends WHERE role = ?"};
    const auto limits = ReadTable<int>("configs/Item/NpScoreGet/item_{0}.json", "m_NpScoreGetData.maxScore");
    // A limit of 0 means none. With a limit of 500, the first query becomes "SELECT min(500,
    // (SELECT 20 * count(*) ...))", so 30 heroes and skins bring 500 instead of 600. The new text
    // keeps its one question mark. The table needs a row for each source, or `at` throws.
    for (std::size_t i = 0; i < steps.size(); ++i)
        if (limits.at(i)) steps[i] = Format("SELECT min({0}, ({1}))", limits[i], steps[i]);
    return steps;
});

int Sum(World& world, Role role, std::string_view query) { return Number(world.database.Query(query, role)); }

// Runs one query per source each time, so the result follows every change in the tables without
// any update elsewhere.
int ScoreOf(World& world, Role role) {
    int score = 0;
    for (const std::string& step : *scoreSteps) score += Sum(world, role, step);
    return score;
}

// The client gets one character per reward, at the place of its id minus 1: with four rewards, of
// which 1 and 3 are taken, the text is "1010". Ids beyond the table, as an older table may have
// left them, are skipped.
std::string TakenScoreRewards(World& world, Role role) {
    std::string states(scoreRewards->size(), '0');
    for (Rows reward = world.database.Query("SELECT reward FROM scoreRewards WHERE role = ?", role);
         reward.Next();)
        if (const std::int64_t id = reward.Number(0); id <= std::ssize(states)) states[id - 1] = '1';
    return states;
}

Code TakeReward(World& world, Connection& client, const NameplateRewardNpScoreItemRequest& request,
                NameplateRewardNpScoreItemResponse& answer) {
    const auto reward = std::ranges::find(*scoreRewards, request.RewardId, &ScoreReward::id);
    const Role role = *client.role;
    if (reward == scoreRewards->end()) return Refused;
    // The insertion is both the test and the record: it changes no row if the reward was taken
    // before, so nobody gets it twice. It runs only if the score suffices, and the goods are given
    // only after it.
    if (ScoreOf(world, role) < reward->score ||
        !world.database.Do("INSERT OR IGNORE INTO scoreRewards (role, reward) VALUES (?, ?)", role,
                           reward->id))
        return NothingToDo;
    const auto kind = GoodsKind(reward->rewardType);   // wearable things can be worn at once
    Give(world, role,
         {kind == GoodsKind::Item ? WornKind(reward->rewardId) : kind, reward->rewardId, reward->rewardNum});
    // Read again after the insertion, so the answer already shows this reward as taken.
    answer.NpScoreReward = TakenScoreRewards(world, role);
    return Done;
}

// ---- The nameplate

// Writes into a message what others see of the nameplate.
template <class M> void DescribePlate(World& world, Role role, M& message) {
    // Creates the row with its defaults for a player who has never changed anything, so the query
    // below always finds one and `Next` needs no check.
    world.database.Do("INSERT OR IGNORE INTO nameplates (role) VALUES (?)", role);
    Rows plate = world.database.Query(
        "SELECT frame, signature, interests, decorations FROM nameplates WHERE role = ?", role);
    plate.Next();
    std::vector<int> decorations;
    // The targets must stand in the same order as the columns in the query.
    plate.Into(message.NpFrame, message.Signature, message.Interest, decorations);
    message.NpScore = ScoreOf(world, role);
    // Positions count from 1, and a 0 in the list is an empty place, which is left out but still
    // counted: 5, 0, 8 becomes 5 at position 1 and 8 at position 3.
    for (int pos = 1; const int id : decorations) {
        if (id) {
            auto& decoration = message.Decorate.emplace_back();
            decoration.Pos = pos;
            decoration.Id = id;
        }
        ++pos;
    }
    message.Medal = ShownMedals(world, role);
}

// The statement must have two question marks, the value first and then the role. The row is
// created beforehand because an UPDATE of a missing row would change nothing.
bool Store(World& world, Role role, const char* change, const auto& value) {
    world.database.Do("INSERT OR IGNORE INTO nameplates (role) VALUES (?)", role);
    return world.database.Do(change, value, role) > 0;
}

// The pointer to a member lets one function send any single number of the message; the other
// fields keep their defaults.
void Tell(Connection& client, std::int32_t PushRoleUpdate::* field, int value) {
    PushRoleUpdate change;
    change.*field = value;
    client.Push(change);
}

Code ChangeFrame(World& world, Connection& client, const NameplateChangeNpFrameRequest& request,
                 NameplateChangeNpFrameResponse&) {
    if (!Has(world, *client.role, GoodsKind::Nameplate, request.NpFrame, FreeFrame)) return Refused;
    Store(world, *client.role, "UPDATE nameplates SET frame = ? WHERE role = ?", request.NpFrame);
    // Sent after the frame is stored, so the client shows only what the next login will bring as
    // well.
    Tell(client, &PushRoleUpdate::NpFrame, request.NpFrame);
    return Done;
}

// Decorations that come with the nameplate's frame and aren't sold.
struct Decoration {
    // `nPId` is the frame with which the decoration comes.
    int id = 0, type = 0, nPId = 0;
    HAS_FIELDS;
};
FIELDS(Decoration, COLUMN(id), COLUMN(type), COLUMN(nPId))

const Table<Decoration> decorations("configs/Item/CustomNpDecorate/item_{0}.json",
                                    "staticCustomNpDecorateData");

// Decorations of the sold type don't count even if they name this frame: players need to own them,
// which Has checks.
bool BelongsToFrame(int frame, int id) {
    constexpr int soldType = 1;
    return std::ranges::any_of(*decorations, [=](const Decoration& decoration) {
        return decoration.id == id && decoration.nPId == frame && decoration.type != soldType;
    });
}

Code ChangeDecoration(World& world, Connection& client, const NameplateChangeDecorateRequest& request,
                      NameplateChangeDecorateResponse& answer) {
    if (request.Pos < 1 || request.Pos > maxDecorations) return Refused;
    // A plate is filled here only to learn the current frame and decorations; it isn't sent.
    EnterEnterResponse::_RoleInfo plate;
    DescribePlate(world, *client.role, plate);
    // The id 0 passes as the free one, which clears the position. Otherwise the player must own
    // the decoration or wear the frame to which it belongs.
    if (!Has(world, *client.role, GoodsKind::Decoration, request.Id, 0) &&
        !BelongsToFrame(plate.NpFrame, request.Id))
        return Refused;
    // Starts with zeros for all positions, since the description leaves out empty ones. With 5 at
    // position 1 and 8 at position 3, a request for 9 at position 2 gives 5, 9, 8 and then zeros.
    // The whole list is stored, so each id keeps its place.
    std::vector<int> decorations(maxDecorations);
    for (const auto& each : plate.Decorate) decorations[each.Pos - 1] = each.Id;
    decorations[request.Pos - 1] = request.Id;
    Store(world, *client.role, "UPDATE nameplates SET decorations = ? WHERE role = ?",
          JoinNumbers(decorations));
    // The answer has the same form as the description: every decoration in use with its position,
    // without the empty places.
    for (int pos = 1; const int id : decorations) {
        if (id) {
            auto& decoration = answer.Decorate.emplace_back();
            decoration.Pos = pos;
            decoration.Id = id;
        }
        ++pos;
    }
    return Done;
}

Code ChangeInterests(World& world, Connection& client, const NameplateChangeInterestRequest& request,
                     NameplateChangeInterestResponse& answer) {
    // A list that is too long is refused as a whole, not shortened.
    if (request.Interest.size() > maxInterests) return Refused;
    Store(world, *client.role, "UPDATE nameplates SET interests = ? WHERE role = ?",
          JoinNumbers(request.Interest));
    answer.Interest = request.Interest;
    return Done;
}

Code ChangeSignature(World& world, Connection& client, const NameplateChangeSignatureRequest& request,
                     NameplateChangeSignatureResponse& answer) {
    // The limit applies to the length in UTF-16, which differs from the number of bytes in the
    // string for text outside ASCII.
    if (Utf16Length(*request.Signature) > maxSignatureLength) return Refused;
    Store(world, *client.role, "UPDATE nameplates SET signature = ? WHERE role = ?", *request.Signature);
    answer.Signature = request.Signature;
    return Done;
}

Code ChangeSex(World& world, Connection& client, const NameplateChangeSexRequest& request,
               NameplateChangeSexResponse&) {
    if (request.Sex != 1 && request.Sex != 2) return Refused;
    world.database.Do("UPDATE roles SET sex = ? WHERE id = ?", request.Sex, *client.role);
    Tell(client, &PushRoleUpdate::Sex, request.Sex);
    return Done;
}

Code ChangeCamp(World& world, Connection& client, const UserActiveHeadgearRequest& request,
                UserActiveHeadgearResponse&) {
    // Any action other than PutOn takes the emblem off, whatever id came with it, and stores 0.
    // Only putting one on needs an id from the table.
    const bool isTaking = request.Type == HeadgearAction::PutOn;
    if (isTaking && std::ranges::count(*camps, request.GeneralCampId) == 0) return Refused;
    const int camp = isTaking ? request.GeneralCampId : 0;
    Store(world, *client.role, "UPDATE nameplates SET headgear = ? WHERE role = ?", camp);
    // Built by hand because Tell sets a single field and this change needs two.
    PushRoleUpdate change;
    change.Headgear = camp;
    change.HasHeadgear = true;   // set even if 0
    client.Push(change);
    return Done;
}

// ---- Portraits and their frames

// Keys in the storage have the form "folder/role/name"; every client requests them.
bool IsKey(const std::string& key) {
    // Exactly two slashes are possible, and the name can't begin with a dot, so a key such as
    // "photos/42/a.jpg" fits while "photos/42/../b" doesn't. `\z` matches only at the very end;
    // `$` could also accept a line break there. Being static, the expression is built once.
    static const Regex shape(R"(^[A-Za-z0-9_]+/[0-9]+/[A-Za-z0-9_][A-Za-z0-9_.-]*\z)");
    return key.size() < 200 && shape.IsMatch(key);
}

bool IsUploadedBy(Role role, const std::string& photo) {
    // In a valid key, only the middle part stands between two slashes, so the search can't hit the
    // folder or the name. For role 42, "photos/42/a.jpg" matches and "photos/142/a.jpg" doesn't.
    return IsKey(photo) && photo.find("/" + std::to_string(role) + "/") != std::string::npos;
}

template <class List> void TellPhotos(World& world, Role role, bool heads, List& list) {
    for (Rows photo = world.database.Query("SELECT url FROM photos WHERE role = ? AND head = ? ORDER BY id",
                                           role, int(heads));
         photo.Next();) {
        // The messages name the field differently, so each one is filled only if the type of the
        // entry has it. The order by id puts the oldest photo first.
        auto& entry = list.emplace_back();
        if constexpr (requires { entry.Url; }) entry.Url = photo.Text(0);
        if constexpr (requires { entry.BigUrl; }) entry.BigUrl = photo.Text(0);
    }
}

// The latest photos can be chosen again; the storage may delete older ones.
void KeepPhoto(World& world, Connection& client, const std::string& photo) {
    constexpr int maxPhotos = 4;
    const Role role = *client.role;
    // A photo chosen again stays where it is in the list: it isn't stored twice, and it doesn't
    // become newer either.
    if (world.database.Query("SELECT 1 FROM photos WHERE role = ? AND head AND url = ?", role, photo).Next())
        return;
    world.database.Do("INSERT INTO photos (role, head, url) VALUES (?, 1, ?)", role, photo);
    // Newest first, the query skips four and deletes the next. With ids 1 to 5, that is 1; with
    // four or fewer, nothing. One deletion is enough, as each call adds at most one photo. The
    // deleted key is returned because the client needs it.
    Rows oldest = world.database.Query(
        "DELETE FROM photos WHERE id = (SELECT id FROM photos WHERE role = ? AND head ORDER BY "
        "id DESC LIMIT 1 OFFSET ?) RETURNING url",
        role, maxPhotos);
    // The client gets a new list only if a photo was dropped from the old one.
    if (!oldest.Next()) return;
    PushNpLookFaceSet change;
    change.EraseCustomLookFace = oldest.Text(0);
    TellPhotos(world, role, true, change.LastCustomLookFaces);
    client.Push(change);
}

Code WearHead(World& world, Connection& client, int head, const std::string& photo) {
    // The value `photoHead` stands for an own photo, which must lie in the player's folder. All
    // other values must be one of the numbered heads, from 1 to Player::heads.
    const bool isValid =
        head == photoHead ? IsUploadedBy(*client.role, photo) : head >= 1 && head <= Player::heads;
    if (!isValid) return Refused;
    // A photo sent along with a numbered head is ignored, so it is neither stored nor added to the
    // list.
    const std::string usedPhoto = head == photoHead ? photo : "";
    world.database.Do("UPDATE roles SET lookFace = ?, customLookFace = ? WHERE id = ?", head, usedPhoto,
                      *client.role);
    PushRoleUpdate change;
    change.LookFace = head;
    if (!usedPhoto.empty()) change.CustomLookFace = usedPhoto;
    client.Push(change);
    if (!usedPhoto.empty()) KeepPhoto(world, client, usedPhoto);
    return Done;
}

Code ChangeHead(World& world, Connection& client, const ChangeLookFaceRequest& request,
                ChangeLookFaceResponse&) {
    return WearHead(world, client, request.LookFace, "");
}

Code ChangePlateHead(World& world, Connection& client, const NameplateChangeLookFaceRequest& request,
                     NameplateChangeLookFaceResponse& answer) {
    const Code code = WearHead(world, client, request.LookFace, *request.CustomLookFace);
    // The list is read after the change, so it includes the photo that has just been chosen. After
    // a refusal it isn't filled.
    if (code == Done) TellPhotos(world, *client.role, true, answer.LastCustomLookFaces);
    return code;
}

Code QueryHeads(World& world, Connection& client, const QueryAllLookFacesRequest&,
                QueryAllLookFacesResponse& answer) {
    // The numbered heads are open to everybody, just as WearHead accepts them without asking who
    // owns them.
    for (int id = 1; id <= Player::heads; ++id) answer.LookFaces.emplace_back().Id = id;
    TellPhotos(world, *client.role, true, answer.LastCustomLookFaces);
    return Done;
}

Code QueryHeadBoxes(World& world, Connection& client, const QueryAllLookHeadBoxRequest&,
                    QueryAllLookHeadBoxResponse& answer) {
    TellOwned(world, *client.role, GoodsKind::HeadBox, FreeBox, answer.PhotoBox);
    return Done;
}

// Two different requests lead here, so the check of ownership, the storing and the push are the
// same for both.
Code WearBox(World& world, Connection& client, int box) {
    if (!Has(world, *client.role, GoodsKind::HeadBox, box, FreeBox)) return Refused;
    world.database.Do("UPDATE roles SET headFrame = ? WHERE id = ?", box, *client.role);
    Tell(client, &PushRoleUpdate::HeadFrame, box);
    return Done;
}

Code ChangeHeadBox(World& world, Connection& client, const ChangeHeadBoxRequest& request,
                   ChangeHeadBoxResponse&) {
    return WearBox(world, client, request.HeadboxId);
}

Code ChangeHeadFrame(World& world, Connection& client, const NameplateChangeHeadFrameRequest& request,
                     NameplateChangeHeadFrameResponse&) {
    return WearBox(world, client, request.HeadFrame);
}

template <class Request, class Answer>
Code Report(World& world, Connection& client, const Request& request, Answer&) {
    // The target must exist, because the complaint is stored with the role found here and not with
    // the text of the request.
    const auto target = FindPlayer(world.database, *request.TargetId);
    if (!target) return Refused;
    std::string content = "the head";
    // A request about a photo on the wall names it; the one about a portrait has no such field,
    // and the fixed text stays. The choice is made at compile time, which lets one template serve
    // both requests.
    if constexpr (requires { request.BigUrl; }) content = *request.BigUrl;
    world.database.Do(
        "INSERT INTO complaints (role, target, reasons, content, time) VALUES (?, ?, 'photo', ?, "
        "unixepoch())",
        *client.role, target->id, content);
    return Done;
}

Code QueryDetail(World& world, Connection& client, const QueryNameplateDetailRequest&,
                 QueryNameplateDetailResponse& answer) {
    const Role role = *client.role;
    answer.NpScoreReward = TakenScoreRewards(world, role);
    DescribeMedals(world, role, answer);
    client.hasRequestedMedals = client.hasChanges = true;
    // No decoration is free, hence the 0, whereas the free frame heads the list of frames below.
    TellOwned(world, role, GoodsKind::Decoration, 0, answer.Decorates);
    TellOwned(world, role, GoodsKind::Nameplate, FreeFrame, answer.NpFrames);
    TellPhotos(world, role, false, answer.Photos);
    // The number of a source is its place in `scoreSteps`, counted from 1, so the order of the
    // queries there is part of what the client sees. The scores are already cut to their limits.
    for (int type = 1; const std::string& step : *scoreSteps) {
        auto& entry = answer.NpScoresStep.emplace_back();
        entry.Type = type++;
        entry.Score = Sum(world, role, step);
    }
    return Done;
}

// ---- Photos

// Photos are on a web server, which accepts them without a signature.
Code Sign(World& world, Connection& client, const NameplateFullUrlRequest& request,
          NameplateFullUrlResponse& answer) {
    if (world.storage.empty()) return NoStorage;
    answer.Method = request.Method;
    for (const auto& file : request.Resources) {
        // Everybody may fetch any valid key, since players see each other's photos. For other
        // methods, such as uploads, the key must lie in the player's own folder. A single wrong
        // key refuses the whole request.
        if (*request.Method == "GET" ? !IsKey(*file.Url) : !IsUploadedBy(*client.role, *file.Url))
            return Refused;
        auto& resource = answer.SignResources.emplace_back();
        resource.Url = file.Url;
        resource.SignUrl = world.storage + "/" + *file.Url;
    }
    return Done;
}

int Auth(World& world, Role role) {
    return Number(world.database.Query("SELECT auth FROM nameplates WHERE role = ?", role));
}

// Counting and inserting are one statement, so the wall can't grow beyond its limit between the
// two. The numbered parameters allow the role to be used twice. The result is false for a full
// wall as well as for a key from somebody else's folder.
bool AddPhoto(World& world, Role role, const std::string& url) {
    return IsUploadedBy(role, url) &&
           world.database.Do(
               "INSERT INTO photos (role, head, url) SELECT ?1, 0, ?2 WHERE (SELECT count(*) FROM "
               "photos WHERE role = ?1 AND NOT head) < ?3",
               role, url, maxWallPhotos) > 0;
}

Code ChangeWall(World& world, Connection& client, const HandlePhotoWallRequest& request,
                HandlePhotoWallResponse& answer) {
    using enum PhotoWallAction;
    const Role role = *client.role;
    // Only voice actors have a wall. Unknown actions are turned away here, so that everything
    // after the branch for Add can be taken as Remove.
    if (Auth(world, role) != VoiceActor || (request.Type != Add && request.Type != Remove)) return Refused;
    answer.Type = request.Type;
    if (request.Type == Add) {
        // Photos that can't be added are skipped without an error; the answer lists only those
        // that are now on the wall.
        for (const auto& photo : request.AddPhotos)
            if (AddPhoto(world, role, *photo.BigUrl)) answer.AddPhotos.emplace_back().BigUrl = photo.BigUrl;
        return Done;
    }
    // The places in the request refer to the wall before any deletion, so all ids are read first.
    // With the photos 11, 12 and 13, the places 0 and 2 delete 11 and 13; if the list were read
    // again after the first deletion, place 2 would no longer exist.
    std::vector<std::int64_t> photos;
    for (Rows photo =
             world.database.Query("SELECT id FROM photos WHERE role = ? AND NOT head ORDER BY id", role);
         photo.Next();)
        photos.push_back(photo.Number(0));
    for (const int place : request.DelPos) {
        if (place < 0 || place >= int(photos.size())) continue;
        Rows row = world.database.Query("DELETE FROM photos WHERE id = ? RETURNING url", photos[place]);
        // A place that is named twice finds no row the second time and is reported once.
        if (!row.Next()) continue;
        answer.DelPos.push_back(place);
        answer.ErasePhotos.emplace_back().BigUrl = row.Text(0);
    }
    return Done;
}

Code Apply(World& world, Connection& client, const ApplyAuthRequest& request, ApplyAuthResponse& answer) {
    if (request.RealName->empty()) return Refused;
    answer.Flag = request.Flag;
    // Steps before Send write nothing; they only tell the client whether there is a storage for
    // the recording and the photos.
    if (request.Flag != VaApplyStep::Send) return world.storage.empty() ? NoStorage : Done;
    const Role role = *client.role;
    if (!request.Voice->empty()) {
        VoiceRecording voice;
        // The recording arrives as a serialized message within the request. It is unpacked only to
        // check that its file lies in the player's folder; the text itself is stored as it came.
        // An application without a recording skips this.
        voice.Deserialize(*request.Voice);
        if (!IsUploadedBy(role, *voice.Url)) return Refused;
    }
    // ChangeWall and ObservePlate compare this column or its described value with VoiceActor, so
    // the 10 in the statement has to be the same number.
    Store(world, role, "UPDATE nameplates SET auth = 10, voice = ? WHERE role = ?", *request.Voice);
    for (const auto& photo : request.Photos) AddPhoto(world, role, *photo.BigUrl);
    PushRoleUpdate change;
    change.Auth = VoiceActor;
    change.Voice = request.Voice;
    client.Push(change);
    // Sends the whole wall as it is in the database, so photos that were not accepted are missing
    // from it.
    PushNpPhotosSet photos;
    TellPhotos(world, role, false, photos.Photos);
    client.Push(photos);
    return Done;
}

// ---- Looking at other players

Code ObservePlate(World& world, Connection&, const ObserverUserSimpleNpInfoRequest& request,
                  ObserverUserSimpleNpInfoResponse& answer) {
    const auto player = FindPlayer(world.database, *request.TargetId);
    if (!player) return Refused;
    Describe(*player, answer.Res);
    DescribePlate(world, player->id, answer.Res);
    // Relies on `Auth` having been filled by the descriptions above. The photos of players who
    // aren't voice actors are not looked up.
    if (answer.Res.Auth == VoiceActor) TellPhotos(world, player->id, false, answer.Res.Photos);
    if (const auto member = Teams::MemberOf(world, player->id)) {
        Rows team = world.database.Query("SELECT name, short, medal FROM teams WHERE id = ?", member->team);
        // The team's id comes from a membership, so its row is taken for granted.
        team.Next();
        auto& info = answer.BattleTeamInfo;
        info.BattleTeamId = std::to_string(member->team);
        team.Into(info.Name, info.NameAbbr, info.Medal);
        info.Title = member->title;
        // Tells the client that the team's fields count; for a player without a team they keep
        // their defaults.
        answer.HasBattleTeamInfo = true;
    }
    return Done;
}

Code DescribeProfile(World& world, const std::optional<Player>& player,
                     ObserveUserInfoByUidResponse& answer) {
    // Takes the player as an optional, so that the searches by id and by name share this one
    // refusal.
    if (!player) return Refused;
    const Role role = player->id;
    Describe(*player, answer);
    Describe(LadderOf(world.database, role), answer);
    // Heroes have kind 5 and skins kind 8. A default skin has the number of its hero times 100, so
    // hero 123 has 12300: the remainder of 0 leaves it out of the count of skins, and the same
    // product replaces a missing skin in the query for the best hero.
    answer.HeroNum = Sum(world, role, "SELECT count(*) FROM owned WHERE role = ? AND kind = 5");
    // Without default skins.
    answer.SkinNum = Sum(world, role, "SELECT count(*) FROM owned WHERE role = ? AND kind = 8 AND id % 100");
    // Only pets without a date of expiry count, not those that are lent for some time.
    answer.PetNum = Sum(world, role, "SELECT count(*) FROM pets WHERE role = ? AND expires = 0");
    answer.Praise = Sum(world, role, "SELECT count(*) FROM praises WHERE target = ?");
    // The hero the player knows best, with the skin in use.
    answer.SkinId = Sum(world, role,
                        "SELECT ifnull(skin, hero * 100) FROM mastery LEFT JOIN heroSkins "
                        "USING (role, hero) WHERE role = ? ORDER BY points DESC LIMIT 1");
    answer.State = StateOf(world, role);
    answer.Reputation = 100;
    if (const auto member = MembershipOf(world.database, role)) {
        Rows legion =
            world.database.Query("SELECT name, level, medal FROM legions WHERE id = ?", member->legion);
        legion.Next();
        answer.LegionId = std::to_string(member->legion);
        legion.Into(answer.LegionName, answer.LegionLev, answer.LegionMedal);
        answer.LegionType = member->Type();
        answer.LegionTitle = member->title;
    }
    return Done;
}

Code ObserveByUid(World& world, Connection&, const ObserveUserInfoByUidRequest& request,
                  ObserveUserInfoByUidResponse& answer) {
    return DescribeProfile(world, FindPlayer(world.database, *request.Uid), answer);
}

Code ObserveByName(World& world, Connection&, const ObserveUserInfoByNameRequest& request,
                   ObserveUserInfoByUidResponse& answer) {
    Rows row = world.database.Query("SELECT id FROM roles WHERE name = ?", *request.Name);
    // The name only serves to find the id; from there on, both searches take the same path. An
    // unknown name is refused like an unknown id.
    return row.Next() ? DescribeProfile(world, FindPlayer(world.database, row.Number(0)), answer) : Refused;
}

Code ObserveState(World& world, Connection&, const ObserverUserSimpleInfoAndStatusByUidRequest& request,
                  ObserverUserSimpleInfoAndStatusByUidResponse& answer) {
    const auto player = FindPlayer(world.database, *request.Uid);
    if (!player) return Refused;
    Describe(*player, answer.User);
    return Done;
}

constexpr Service services[] = {
    On<QueryDetail>(),
    On<TakeReward>(),
    On<ChangeFrame>(),
    On<ChangeDecoration>(),
    On<ChangeInterests>(),
    On<ChangeSignature>(),
    On<ChangeSex>(),
    On<ChangeCamp>(),

    On<QueryHeads>(),
    On<ChangeHead>(),
    On<ChangePlateHead>(),
    On<QueryHeadBoxes>(),
    On<ChangeHeadBox>(),
    On<ChangeHeadFrame>(),
    On<Report<NameplateReportLookFaceRequest, NameplateReportLookFaceResponse>>(),

    On<Sign>(),
    On<ChangeWall>(),
    On<Report<ReportPhotoWallPhotoRequest, ReportPhotoWallPhotoResponse>, maxNoteBytes>(),
    On<Apply>(),

    On<ObservePlate>(),
    On<ObserveByUid>(),
    On<ObserveByName>(),
    On<ObserveState>(),
};
}   // namespace

void DescribeNameplate(World& world, Role role, EnterEnterResponse::_RoleInfo& info) {
    DescribePlate(world, role, info);
    // Everybody may wear every emblem, so the whole table is sent as unlocked.
    info.UnlockGeneralCamp = *camps;
}

std::string NameplateScores() {
    // The initial 0 lets each source be added in the same way. Every query becomes a subquery in
    // which the question mark gives way to roles.id, so that one statement computes the score of
    // all players. The loop copies each text because `replace` changes it. Roles that have no name
    // yet are left out.
    std::string sum = "0";
    for (std::string step : *scoreSteps) sum += " + (" + step.replace(step.find('?'), 1, "roles.id") + ")";
    return "SELECT id AS role, " + sum + " AS score, 0 AS more FROM roles WHERE name NOT NULL";
}

std::span<const Service> NameplatesServices() { return services; }

void TellScore(World& world, Role role) {
    PushRoleUpdate push;
    // Computed afresh, so this has to be called after the change that affects the score has been
    // written.
    push.NpScore = ScoreOf(world, role);
    PushNews(world, role, push);
    // The sources are sent one by one after the total, numbered as in QueryDetail. The type is put
    // into the message before the call raises it for the next round.
    for (int type = 1; const std::string& step : *scoreSteps) {
        PushNpScoresStepUpsert stepPush;
        stepPush.Type = type;
        stepPush.Score = Sum(world, role, step);
        PushNews(world, role, stepPush, type++);
    }
}
}   // namespace DevServer
