/*
 * Runs one battle for its clients. Receive() calls the handler for each message, which answers at
 * once or adds to commands_; Step() then hands the waiting commands to battle_, lets news_ tell
 * what happened and counts votes and absences. A client joins through OnToken(), OnLogin() and
 * OnRate(), and gets the running news only after TellEverything() has set hasFullState.
 * StepBattle() starts the battle once the players have loaded or waited long enough, and goes on
 * for a second after there is a winner. If there is a chronicle, recorder_ sits among the clients
 * and collects the news for it.
 */
#include "battleserver/session.h"
#include "base/format.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include "native/battle/skin_ids.h"
#include "protocol/messages/battle_actions.h"
#include "protocol/messages/battle_chat.h"
#include "protocol/messages/battle_commands.h"
#include "protocol/messages/battle_items.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/battle_msg_proto.h"
#include "protocol/messages/battle_skills.h"
#include "protocol/package.h"
#include "protocol/server_style.h"
#include <algorithm>

using namespace GameMsg;

namespace Combat {
namespace {
// Both count from the arrival of the first player. After 20 seconds those who haven't connected no
// longer hold up the start; after 90 the battle starts even if someone connected is still loading.
constexpr int loadTimeoutFrames = 90 * second, arrivalTimeoutFrames = 20 * second;
constexpr int returnTimeoutFrames = 120 * second;   // to a duel: many routers take a minute to connect again

Point PlaceOf(float x, float y) { return {Millimetres(x), Millimetres(y)}; }
}   // namespace

// Pairs a message id with the function that reads and handles it. The lambdas capture nothing and
// so turn into plain function pointers, which lets the table be built from types and methods
// alone.
struct Session::Row {
    int id;
    void (*receive)(Session& session, Client& client, std::string_view body);

    // `On` calls a method with the message; `Order` turns it into a command of the player.
    template <class M, auto method> static constexpr Row On() {
        return {sentId<M>, [](Session& session, Client& client, std::string_view body) {
                    M message;
                    message.Clear();
                    message.Deserialize(body);
                    std::invoke(method, session, client, message);
                }};
    }

    template <class M, auto make> static constexpr Row Order() {
        return On<M, [](Session& session, Client& client, const M& message) {
            // Messages name the unit either IdUser or User. The compiler picks the field that
            // exists, and Session::Order() compares it with the client's own hero.
            if constexpr (requires { message.IdUser; })
                session.Order(client, message.IdUser, make(message));
            else
                session.Order(client, message.User, make(message));
        }>();
    }
};

const Session::Row Session::rows_[] = {
    Row::On<MsgUserToken, &Session::OnToken>(),
    Row::On<MsgLoginGS, &Session::OnLogin>(),
    Row::On<MsgLoginBSRate, &Session::OnRate>(),
    Row::On<MsgPing, &Session::OnPing>(),
    Row::On<MsgClientState, &Session::OnPause>(),
    Row::On<MsgAction, &Session::OnAction>(),
    Row::On<MsgUserSkill, &Session::OnSkills>(),
    Row::On<MsgItem, &Session::OnItem>(),
    Row::On<MsgKillPlayBack, &Session::OnDeathDetails>(),
    Row::On<MsgCapitulateAction, &Session::OnVote>(),
    Row::On<MsgTalk, &Session::OnTalk>(),
    Row::On<MsgSpeak, &Session::OnSpeak>(),
    Row::On<MsgTalkAction, &Session::OnMute>(),
    Row::Order<MsgPlayerMoveByDirection,
               [](const auto& message) {
                   return Command{.kind = Command::Steer, .face = FaceOfRadians(message.Dir)};
               }>(),
    Row::Order<MsgPlayerHoldRequest,
               [](const auto& message) {
                   return Command{.kind = Command::Hold,
                                  .letsGo = message.Action == MsgPlayerHoldRequest::ACTION_MOVE_TO_HOLD};
               }>(),
    Row::Order<MsgPlayerMoveRequest,
               [](const auto& message) {
                   return Command{.kind = Command::GoTo, .place = PlaceOf(message.Dx, message.Dy)};
               }>(),
    Row::Order<MsgPlayerAttackTarget,
               [](const auto& message) {
                   return Command{.kind = Command::Attack, .target = Id(message.IdTarget)};
               }>(),
    Row::Order<MsgSkillActive,
               [](const auto& message) {
                   // For a skill that is aimed by direction, the place is only a direction yet;
                   // Session::Order() makes a point of it.
                   return Command{.kind = Command::Cast,
                                  .place = PlaceOf(message.Dx, message.Dy),
                                  .target = Id(message.IdTarget),
                                  .skill = int(message.Idskill)};
               }>(),
};

// news_ and battle_ refer to each other, so the one built first is given a reference to an object
// that doesn't exist yet and must not use it in its constructor. Cheats need the permission in the
// setup and exactly one person among the players.
Session::Session(const Content& content, const WalkMap& map, const Setup& setup)
    : setup_(setup),
      news_(battle_, setup_.players,
            [this](int id, std::string_view body, Id hero) {
                // Hero 0 stands for everyone; otherwise only the client of that hero is told.
                for (Client* const client : clients_)
                    if (client->hasFullState && (!hero || HeroIdOf(*client) == hero)) client->Tell(id, body);
            }),
      battle_(content, map, setup, news_),
      cheatsAllowed_(setup.cheatsAllowed &&
                     std::ranges::count(setup.players, false, &Player::isComputer) == 1),
      loaded_(setup.players.size()),
      loadingPercents_(setup.players.size()),
      chat_([this](Id hero, const BattlePush& message) {
          for (Client* const client : clients_)
              if (HeroIdOf(*client) == hero) client->Tell(message);
      }),
      paces_(setup.players.size()) {
    battle_.Begin();
    news_.TellFrame(0, {});   // forgets what Begin() has told: whoever joins is told what is there
    for (const int side : {0, 1})
        votes_.emplace_back(side,
                            [this](const MsgCapitulateAction& message, int camp) { Tell(message, camp); });
    for (std::size_t i = 0; i < setup.players.size(); ++i) {
        const Player& player = setup.players[i];
        chat_.AddPlayer(battle_.HeroOf(int(i)), player.name, player.camp);
        // Nobody is expected to load for these players, and the start would otherwise wait for
        // them until a timeout.
        if (player.isComputer || player.isDisconnected) {
            loaded_[i] = true;
            loadingPercents_[i] = 100;
        }
    }
    if (!setup_.chronicle) return;
    TellPlayers(recorder_);
    // The player list opens the chronicle. Taking it out of recorder_ keeps it from being written
    // again with the first frame.
    setup_.chronicle->Begin(std::exchange(recorder_.out, {}));
    clients_.push_back(&recorder_);
}

Session::~Session() {
    // RecordFrame() also calls End() when the battle is over, so the chronicle has to bear a
    // second call.
    if (setup_.chronicle) setup_.chronicle->End();   // even if nobody came to the battle
}

void Session::Receive(Client& client, std::string_view packages) {
    while (const auto package = CombatPackage::Take(packages)) {
        const auto row = std::ranges::find(rows_, package->id, &Row::id);
        constexpr int msPerMessage = 2,
                      maxAheadMs = 2000;   // allows 25 a step, and 1000 after a bad connection
        // paces_ is indexed by player, so clients without one aren't measured. Too many messages
        // end the connection, and the rest of the packages is dropped.
        if (client.player >= 0 &&
            !paces_[client.player].messages.Allows(elapsedMs_, msPerMessage, maxAheadMs)) {
            client.closed = true;
            return;
        }
        // Until OnToken() has given the client a player, no other handler may run, since they use
        // client.player as an index. A message without a row is passed over, but has already
        // counted for the pace.
        if (row == std::end(rows_) || (client.player < 0 && package->id != sentId<MsgUserToken>)) continue;
        // One unreadable message is lost, but the packages after it are still handled.
        try {
            row->receive(*this, client, package->Body());
        } catch (const std::exception& error) {
            constexpr int logPauseMs = 60'000;   // between lines in the log; strangers cause none
            if (client.player >= 0 && paces_[client.player].errors.Allows(elapsedMs_, logPauseMs, 0))
                GameLogging::Info("The battle server can't read message {0} of player {1}: {2}", package->id,
                                  setup_.players[client.player].uid, error.what());
        }
    }
}

void Session::Remove(Client& client) {
    std::erase(clients_, &client);
    // A connection replaced in OnToken() has lost its player too. Going on would give the hero to
    // the computer while the player uses the new connection.
    if (client.player < 0) return;
    MsgAction message;
    message.Action = MsgAction::actionOffline;
    message.IdUser = battle_.HeroOf(client.player);
    Tell(message);
    // These clients have been told of the absence, and TellEverything() tells just them when the
    // player is back.
    for (Client* const other : clients_)
        if (other->hasFullState) other->missingPlayers.insert(client.player);
    // Before the start there is nothing to do: StepBattle() gives the heroes of absent players to
    // the computer when it begins.
    if (isRunning_)
        commands_.push_back(
            {.kind = Command::SetComputerControl, .unit = message.IdUser, .playedByComputer = true});
}

void Session::OnLineChange(const Client& client, bool isBroken) {
    if (client.player >= 0 && isRunning_)
        commands_.push_back(
            {.kind = Command::SetLineBroken, .unit = HeroIdOf(client), .isLineBroken = isBroken});
}

// ---- Sending

void Session::Client::Tell(const BattlePush& push) { Tell(push.id, SerializeAsServer(push.message)); }

void Session::Client::Tell(int id, std::string_view body) {
    // Header and body together must not exceed 0xFFFF bytes. The package is only added to out
    // here, behind what is already waiting.
    constexpr std::size_t maxBodySize = 0xFFFF - CombatPackage::HeaderLength;
    out += CombatPackage::encode(id, body, maxBodySize);
}

void Session::Tell(const BattlePush& push, int camp) {
    // A negative camp means both sides. HeroOf() needs a player, so that is checked first, and
    // clients without one get no messages meant for a single camp.
    for (Client* const client : clients_)
        if (client->hasFullState && (camp < 0 || (client->player >= 0 && HeroOf(*client).camp == camp)))
            client->Tell(push);
}

ClientNews Session::NewsFor(Client& client) const {
    // Writes to this client alone and ignores hasFullState, which is what TellEverything() needs.
    // It holds a reference, so it must not outlive the client.
    return {battle_, setup_.players, [&client](int id, std::string_view body, Id) { client.Tell(id, body); }};
}

// ---- Joining the battle

void Session::Refuse(Client& client) {
    MsgUserToken answer;
    answer.Action = MsgUserToken::ACTION_FAILED;
    client.Tell(answer);
    client.closed = true;
}

void Session::OnToken(Client& client, const MsgUserToken& message) {
    for (int i = 0; i < int(setup_.players.size()) && client.player < 0; ++i) {
        const Player& player = setup_.players[i];
        const bool isTheirs = i < int(setup_.tokens.size()) && !setup_.tokens[i].empty() &&
                              message.PsUser == player.uid && message.Token == setup_.tokens[i];
        if (!isTheirs) continue;
        // This client has no player yet, so the loop can't hit the client itself. The old
        // connection gets no more news, and Remove() will leave the hero alone.
        for (Client* const other : clients_)   // replaces the player's previous connection
            if (other->player == i) {
                other->player = -1;
                other->hasFullState = false;
                other->closed = true;
            }
        client.player = i;
        // Takes the hero back from the computer, which may have got it when the old connection was
        // lost or when the battle began without the player.
        if (isRunning_) commands_.push_back({.kind = Command::SetComputerControl, .unit = battle_.HeroOf(i)});
    }
    if (client.player < 0) return Refuse(client);
    MsgUserToken welcome;
    welcome.Action = MsgUserToken::ACTION_OK;
    client.Tell(welcome);
    MsgLoginGS login;
    login.Iduser = battle_.HeroOf(client.player);
    login.Action = MsgLoginGS::ACTION_BEGIN;
    client.Tell(login);
}

void Session::OnLogin(Client& client, const MsgLoginGS& message) {
    // The order of a login: OnToken() asks the client to begin, the client reports step 1 and gets
    // that back, and when it is done it receives the list of players.
    if (message.Action == MsgLoginGS::ACTION_STEP_1) {
        MsgLoginGS answer;
        answer.Iduser = battle_.HeroOf(client.player);
        answer.Action = MsgLoginGS::ACTION_STEP_1;
        client.Tell(answer);
    } else if (message.Action == MsgLoginGS::ACTION_DONE)
        TellPlayers(client);
}

void Session::OnRate(Client& client, const MsgLoginBSRate& message) {
    const std::size_t player = client.player;
    switch (message.Action) {
    case MsgLoginBSRate::ACTION_RATE: {
        const int rate = int(std::min(message.Rate, 100u));
        if (rate <= loadingPercents_[player]) break;   // the others already know
        loadingPercents_[player] = rate;
        MsgLoginBSRate update;
        update.Action = MsgLoginBSRate::ACTION_RATE;
        update.Iduser = battle_.HeroOf(client.player);
        update.Rate = std::uint32_t(loadingPercents_[player]);
        // Not sent through Session::Tell(), which would leave out the clients that are still
        // loading.
        for (Client* const other : clients_)
            if (other != &client && other->player >= 0) other->Tell(update);
        break;
    }
    case MsgLoginBSRate::ACTION_RATE_MAP_OK:
        // A client that asks again would otherwise be told everything twice.
        if (!client.hasFullState) TellEverything(client);
        break;
    case MsgLoginBSRate::ACTION_RATE_DONE: {
        loaded_[player] = true;
        loadingPercents_[player] = 100;
        // StepBattle() sends the start to those with the full state when the battle begins.
        // Whoever finishes loading later gets it here, with the time already played.
        if (!isRunning_) break;   // otherwise the battle has begun without this player
        MsgLoginBSRate start;
        start.Action = MsgLoginBSRate::ACTION_INS_START;
        start.BattleTime = MsOf(battle_.Frame());
        client.Tell(start);
        break;
    }
    default: break;
    }
}

void Session::OnPing(Client& client, const MsgPing& message) { client.Tell(message); }

void Session::TellPlayers(Client& client) {
    MsgLoginBSRate players;
    players.Action = MsgLoginBSRate::ACTION_ALL_USER;
    players.Iduser = HeroIdOf(client);
    for (int i = 0; i < int(setup_.players.size()); ++i) {
        const Player& player = setup_.players[i];
        auto& user = (player.camp == 0 ? players.CampA : players.CampB).emplace_back();
        user.Iduser = battle_.HeroOf(i);
        user.Rate = std::uint32_t(loadingPercents_[i]);
        user.PsId = player.uid;
        user.Hero = std::uint32_t(player.hero);
        user.Skin = std::uint32_t(DefaultSkin(player.hero) + player.skin);
        user.TalentSkill = std::uint32_t(player.talent);
        if (const Unit* const pet = battle_.Find(battle_.Find(user.Iduser)->own->courier.pet))
            user.PetType = std::uint32_t(pet->role);
        user.HeroMastery = std::uint32_t(player.mastery);
        user.EyeSkin = std::uint32_t(player.lampItem);
        user.UserName = player.name;
    }
    client.Tell(players);
}

void Session::TellEverything(Client& client) {
    const Id hero = HeroIdOf(client);
    MsgAction back;
    back.Action = MsgAction::actionOnline;
    back.IdUser = hero;
    // erase() returns 1 just for clients that were told of the absence, so the return is told once
    // and only to them.
    for (Client* const other : clients_)
        if (other->missingPlayers.erase(client.player)) other->Tell(back);
    MsgNotifyInsBaseInfo info;
    info.AllowCapitulateTime = MsOf(SurrenderVote::firstVoteFrame);
    info.GrantsFavours = cheatsAllowed_;
    client.Tell(info);
    if (isRunning_) {
        MsgAction clock;
        clock.Action = MsgAction::actionReconnectNotifyFrameNum;
        clock.DwData = std::uint32_t(battle_.Frame());
        client.Tell(clock);
    }
    NewsFor(client).TellEverything(hero, isRunning_);
    // Set only after everything has been told, so that news of later frames can't come before the
    // state they change.
    client.hasFullState = true;
    if (isRunning_) {
        const auto standings = news_.Standings();
        standings->IdUser = hero;
        for (const std::size_t camp : {0, 1})
            standings->CampInfo[camp].CapitulateRemainCd = MsOf(votes_[camp].FramesToWait(battle_.Frame()));
        client.Tell(*standings);
    }
    // The client that RecordState() uses has no hero and needs none of the personal parts below.
    if (!hero) return;
    chat_.TellMutes(hero);
    const int camp = HeroOf(client).camp;
    if (const SurrenderVote& vote = votes_[camp]; vote.IsOpen())
        client.Tell(*vote.StateFor(hero, battle_.Frame(), VotersOf(camp)));
    MsgClientReconnect done;
    done.Action = MsgClientReconnect::ACTION_MAP_OBJ_DONE;
    client.Tell(done);
}

// ---- Orders

void Session::Order(Client& client, std::uint64_t unit, Command command) {
    const Unit& hero = HeroOf(client);
    // Dropped, not kept: orders sent before the start don't wait for it.
    if (unit != hero.id || !isRunning_) return;   // players only control their own hero
    command.unit = hero.id;
    // This skill exists only in practice.
    if (command.kind == Command::Cast && command.skill == SkillDefine::SKILL_Transfer && cheatsAllowed_)
        command = {.kind = Command::Cheat, .unit = hero.id, .place = command.place, .cheat = Cheat::Teleport};
    if (command.kind == Command::Cast) {
        const SkillSlot* const slot = hero.own->FindSkill(command.skill);
        // Turned into a point at the skill's range, but at least 1000 mm away, so that a range of
        // 0 doesn't lose the direction. With a range of 600, a hero at (5000, 2000) aiming along x
        // gets (6000, 2000).
        if (slot && slot->skill->aim == ESOP_DIR)   // then the place is a direction
            command.place = hero.mover.at + WithLength(command.place, std::max(slot->skill->rangeMm, 1000));
    }
    commands_.push_back(command);
}

// The player has switched to something else and can't release the stick. Heroes sent somewhere go on.
void Session::OnPause(Client& client, const MsgClientState&) {
    const Unit& hero = HeroOf(client);
    if (hero.own->orders.IsSteered()) Order(client, hero.id, {.kind = Command::Hold});
}

// Only the first skill of the message counts. Switching takes its id from Data, learning and
// upgrading from IdSkill.
void Session::OnSkills(Client& client, const MsgUserSkill& message) {
    if (message.Skill.empty()) return;
    const auto& skill = message.Skill[0];
    if (message.Action == MsgUserSkill::Switch_Skill)
        Order(client, message.IdUser, {.kind = Command::Enhance, .skill = int(skill.Data)});
    else if (message.Action == MsgUserSkill::Learn_Skill || message.Action == MsgUserSkill::Upgrade_Skill)
        Order(client, message.IdUser, {.kind = Command::Learn, .skill = int(skill.IdSkill)});
}

void Session::OnItem(Client& client, const MsgItem& message) {
    Command command{.itemType = int(message.IdItemType), .item = message.IdItem};
    switch (message.Action) {
    case MsgItem::ITEMACT_BUY: command.kind = Command::Buy; break;
    case MsgItem::ITEMACT_SELL: command.kind = Command::Sell; break;
    case MsgItem::ITEMACT_BACKOUT_BUY:
    case MsgItem::ITEMACT_BACKOUT_REMOTE_BUY: command.kind = Command::Undo; break;
    case MsgItem::ITEMACT_USE:
        command.kind = Command::Use;
        command.place = PlaceOf(message.FPosX, message.FPosY);
        break;
    default: return;
    }
    Order(client, message.IdUser, command);
}

void Session::OnDeathDetails(Client& client, const MsgKillPlayBack&) {
    client.Tell(*news_.DeathDetailsOf(HeroOf(client)));
}

void Session::OnAction(Client& client, const MsgAction& message) {
    const auto key = std::pair(client.player, message.DwData);
    MsgAction answer;
    answer.Action = message.Action;
    answer.IdUser = battle_.HeroOf(client.player);
    answer.DwData = message.DwData;
    switch (message.Action) {
    case MsgAction::actionSmallMapWarning:
        answer.PosX = message.PosX;
        answer.PosY = message.PosY;
        answer.PosZ = message.PosZ;
        answer.DwData2 = message.DwData2;
        chat_.OnSignal(HeroIdOf(client), answer, elapsedMs_);
        break;
    case MsgAction::actionSyncItem: NewsFor(client).TellBag(HeroOf(client)); break;
    case MsgAction::actionNewbieInsStep: guideSteps_[client.player] = message.DwData; break;
    case MsgAction::actionGetNewbieInsStep:
        answer.DwData = guideSteps_[client.player];
        client.Tell(answer);
        break;
    // Only a battle that allows cheats can be paused, and that has just one person in it, so
    // nobody else is held up.
    case MsgAction::actionPauseGame: paused_ = cheatsAllowed_; break;
    case MsgAction::actionContinueGame:
        if (std::exchange(paused_, false)) TellTime();
        break;
    case MsgAction::actionRecordData: {
        constexpr std::size_t maxStoredNumbers = 1000;
        if (storedNumbers_.size() < maxStoredNumbers) storedNumbers_[key] = message.DwData2;
        break;
    }
    case MsgAction::actionGetRecordData: {
        const auto kept = storedNumbers_.find(key);
        answer.DwData2 = kept == storedNumbers_.end() ? 0 : kept->second;
        client.Tell(answer);
        break;
    }
    case MsgAction::actionExitIns: {
        MsgPvpInsEnd end;
        // With camps 0 and 1, 1 - camp is the other side. Only the client that leaves is told this
        // end; the battle itself goes on.
        end.WinCamp = std::uint32_t(1 - HeroOf(client).camp);
        end.InsEndCode = MsgPvpInsEnd::CODE_USER_EXIT_INS;
        client.Tell(end);
        break;
    }
    default: break;
    }
}

// ---- Chat

// Commands like "/uplevel 17", for the given hero or else the player's own; "/wtf_all 1" for all heroes.
void Session::OnCommand(Client& client, std::string_view words, Id target) {
    static constexpr struct {
        std::string_view name;
        Cheat cheat;
        int defaultAmount;
    } cheats[] = {
        {"money", Cheat::Money, 99999},
        {"uplevel", Cheat::UpLevel, 1},
        {"fulllevel", Cheat::UpLevel, 99},
        {"life", Cheat::Life, 100},
        {"mana", Cheat::Mana, 100},
        {"god", Cheat::God, 1},
        {"whosyourdaddy", Cheat::God, 1},
        {"wtf", Cheat::NoCooldown, 1},
        {"clearcd", Cheat::ClearCooldown, 0},
        {"win", Cheat::Win, 0},
        {"lose", Cheat::Lose, 0},
        {"resetlevel", Cheat::ResetLevel, 0},
        {"creaturebuff", Cheat::AddBuff, 1},
        {"clearbuff", Cheat::RemoveBuff, 1},
        {"stopsolider", Cheat::HoldWaves, 1},
        {"clearsolider", Cheat::ClearWaves, 0},
        {"refresh", Cheat::RespawnWild, 2},
    };
    if (!cheatsAllowed_ || !isRunning_ || !words.starts_with('/')) return;
    constexpr int maxAmount = 99'999'999;
    // In "/uplevel 17" the space is at 8, so 8 - 1 = 7 letters from index 1 make "uplevel".
    // Without a space find() returns npos, and substr() stops at the end of the words.
    std::string_view name = words.substr(1, words.find(' ') - 1);
    const auto amount = ParseNumber<int>(words.substr(std::min(name.size() + 1, words.size())));
    const bool all = name.ends_with("_all");
    // Cut off only now, because the amount was found with the full length of the name.
    if (all) name.remove_suffix(4);
    for (const auto& row : cheats)
        if (row.name == name)
            for (std::size_t i = 0; i < setup_.players.size(); ++i) {
                const Id hero = battle_.HeroOf(int(i));
                // These commands don't go through Order(), so they can reach the heroes of other
                // players too. Without a target the player's own is meant; a negative amount
                // becomes 0.
                if (all || hero == (target ? target : battle_.HeroOf(client.player)))
                    commands_.push_back(
                        {.kind = Command::Cheat,
                         .unit = hero,
                         .cheat = row.cheat,
                         .amount = std::clamp(amount.value_or(row.defaultAmount), 0, maxAmount)});
            }
}

void Session::OnTalk(Client& client, const MsgTalk& message) {
    if (message.Channel == MsgTalk::channelNone)
        OnCommand(client, *message.Words, Id(message.TalkerFromUserid));
    else
        chat_.OnTalk(HeroIdOf(client), message, elapsedMs_);
}

void Session::OnSpeak(Client& client, const MsgSpeak& message) {
    chat_.OnSpeak(HeroIdOf(client), message, elapsedMs_);
}

void Session::OnMute(Client& client, const MsgTalkAction& message) {
    chat_.OnMute(HeroIdOf(client), message);
}

void Session::TellTime() {
    // Frames stand still during a pause, so afterwards the clients are given the battle time
    // again.
    if (!isRunning_) return;
    MsgSyncBattleInfo time;
    time.Action = MsgSyncBattleInfo::ACTION_SYNC_BATTLE_TIME;
    time.Data1 = MsOf(battle_.Frame());
    Tell(time);
}

// ---- Giving up

void Session::OnVote(Client& client, const MsgCapitulateAction& message) {
    const Unit& hero = HeroOf(client);
    SurrenderVote& vote = votes_[hero.camp];
    if (!isRunning_) return;
    if (message.ActionType == MsgCapitulateAction::ACTION_APPLY) {
        if (vote.IsOpen()) return;
        if (const int frames = vote.FramesToWait(battle_.Frame())) {
            MsgCapitulateAction answer;
            answer.ActionType = MsgCapitulateAction::ACTION_FAILED_COOLDOWN;
            answer.CapitulateRemainCd = MsOf(frames);
            return client.Tell(answer);
        }
        vote.Start(hero.id, battle_.Frame(), VotersOf(hero.camp));
    } else if (message.ActionType == MsgCapitulateAction::ACTION_VOTE) {
        vote.AddVote(hero.id, message.Vote == 1);
    }
    // Counted at once, as this vote may already decide it.
    CountVotes(hero.camp);
}

SurrenderVote::Voters Session::VotersOf(int camp) const {
    SurrenderVote::Voters voters;
    for (int i = 0; i < int(setup_.players.size()); ++i) {
        const Player& player = setup_.players[i];
        // Players who are away have no say, so they can't hold up a vote. The list is made anew
        // for each count and so follows who comes and goes.
        if (player.camp == camp && (player.isComputer || IsConnected(i)))
            voters.push_back({battle_.HeroOf(i), player.isComputer});
    }
    return voters;
}

void Session::CountVotes(int camp) {
    if (!votes_[camp].Count(battle_.Frame(), VotersOf(camp))) return;
    gaveUp_ = true;
    battle_.GiveUp(camp);
}

// In duels between people, a player who leaves loses.
void Session::CountAbsence() {
    if (setup_.players.size() != 2 || std::ranges::count(setup_.players, true, &Player::isComputer)) return;
    for (const int player : {0, 1}) {
        // Grows by 1 in each step while only the other player is there, stands still while both
        // are away and falls to 0 when the player returns. More than 120 seconds of it lose the
        // duel.
        int& absentSteps = absentSteps_[player];
        absentSteps = IsConnected(player)
                          ? 0
                          : absentSteps + IsConnected(1 - player);   // nobody wins while both are gone
        if (absentSteps <= returnTimeoutFrames || battle_.Winner() >= 0) continue;
        gaveUp_ = true;
        battle_.GiveUp(setup_.players[player].camp);
    }
}

// ---- Frame by frame

void Session::Step() {
    // Time goes on during a pause, since the limit on messages is measured by it.
    elapsedMs_ += 1000 / second;
    if (IsOver() || paused_) return;
    const bool wasRunning = isRunning_;   // the first step only announces the start
    if (wasRunning) RecordState();
    StepBattle();
    if (wasRunning) RecordFrame();
}

void Session::RecordState() {
    if (!setup_.chronicle || !setup_.chronicle->WantsState()) return;
    // Joins like a client but stands outside clients_, so it only collects the state for the
    // chronicle.
    Client newcomer;
    TellEverything(newcomer);
    setup_.chronicle->AddState(std::move(newcomer.out));
    // From here on recorder_ gets the news, which would make no sense without a state before it.
    recorder_.hasFullState = true;
}

void Session::RecordFrame() {
    if (!setup_.chronicle) return;
    setup_.chronicle->AddFrame(std::exchange(recorder_.out, {}));
    if (IsOver()) setup_.chronicle->End();
}

void Session::StepBattle() {
    // Clients lag a little behind, and still show the last blows.
    if (stepsUntilEnd_ > 0) news_.TellFrame(battle_.Frame() + second + 1 - stepsUntilEnd_, {});
    // stepsUntilEnd_ is negative until there is a winner and then counts down to 0. The line above
    // tells Frame() + 1 in the first of these steps and Frame() + second in the last, while
    // battle_ itself stands still.
    if (stepsUntilEnd_ > 0 && --stepsUntilEnd_ == 0) {
        MsgPvpInsEnd end;
        end.WinCamp = std::uint32_t(battle_.Winner());
        end.InsEndCode = gaveUp_ ? MsgPvpInsEnd::CODE_CAPITULATE : MsgPvpInsEnd::CODE_NORMAL;
        Tell(end);
    }
    if (stepsUntilEnd_ >= 0) return;
    if (!isRunning_) {
        bool allLoaded = true;
        // Someone who is connected but still loading is waited for; someone who hasn't come, only
        // until the arrival timeout.
        for (int i = 0; i < int(loaded_.size()); ++i)
            allLoaded &= loaded_[i] || (waitedSteps_ > arrivalTimeoutFrames && !IsConnected(i));
        const bool hasPlayer =
            std::ranges::any_of(clients_, [](const Client* client) { return client->player >= 0; });
        // Adds 1 in each step from the first player's arrival on, even if all leave again. Before
        // that it stays 0, so an empty session doesn't time out.
        waitedSteps_ += hasPlayer || waitedSteps_;
        if (!allLoaded && waitedSteps_ < loadTimeoutFrames) return;
        isRunning_ = true;
        for (int i = 0; i < int(setup_.players.size()); ++i)
            if (!setup_.players[i].isComputer && !IsConnected(i))
                commands_.push_back({.kind = Command::SetComputerControl,
                                     .unit = battle_.HeroOf(i),
                                     .playedByComputer = true});
        MsgLoginBSRate start;
        start.Action = MsgLoginBSRate::ACTION_INS_START;
        return Tell(start);
    }
    // Emptying commands_ at the same moment makes sure that each command is handed over once.
    battle_.Step(std::exchange(commands_, {}));
    news_.TellStep();
    for (int camp = 0; camp < 2; ++camp) {
        if (battle_.Frame() % second == 0) votes_[camp].LetComputerVote(battle_.Frame(), VotersOf(camp));
        // Counted in each step, not only when someone votes, because the result also depends on
        // the time and on who is connected.
        CountVotes(camp);
    }
    CountAbsence();
    // What follows is reached once: from the next step on, stepsUntilEnd_ ends the method before
    // the battle is stepped.
    if (battle_.Winner() < 0) return;
    result_ = news_.TellResult(setup_.id);
    stepsUntilEnd_ = second;   // so that the last blows can be seen
}
}   // namespace Combat
