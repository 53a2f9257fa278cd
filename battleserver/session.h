#pragma once
#include "battleserver/battle_chat.h"
#include "battleserver/chronicle.h"
#include "battleserver/client_news.h"
#include "battleserver/surrender_vote.h"
#include "native/guests.h"
#include <set>

namespace GameMsg {
struct MsgAction;
struct MsgClientState;
struct MsgItem;
struct MsgKillPlayBack;
struct MsgLoginBSRate;
struct MsgLoginGS;
struct MsgPing;
struct MsgSpeak;
struct MsgTalk;
struct MsgTalkAction;
struct MsgUserSkill;
struct MsgUserToken;
}   // namespace GameMsg

namespace Combat {

// Exchanges messages between the players' clients and one battle. It knows nothing about sockets, and no time
// but its own steps.
class Session {
public:
    struct Setup : Combat::Setup {
        std::uint64_t id = 1;
        std::vector<std::string> tokens;                  // with which the players log in
        std::shared_ptr<Chronicle> chronicle = nullptr;   // for spectators; null: there won't be any
    };

    // A connected client. Received bytes are passed to Receive, and outgoing ones collect in `out`.
    struct Client {
        void Tell(const GameMsg::BattlePush& push);
        void Tell(int id, std::string_view body);

        std::string out;
        bool closed = false;         // closed once `out` has been sent
        int player = -1;             // the player whose token the client has shown; -1: none yet
        bool hasFullState = false;   // since then it gets only changes

        std::set<int> missingPlayers;   // whose departure the client has been told of
    };

    Session(const Content& content, const WalkMap& map, const Setup& setup);
    ~Session();

    void Add(Client& client) { clients_.push_back(&client); }
    void Remove(Client& client);   // its connection has ended
    void Receive(Client& client, std::string_view packages);
    void OnLineChange(const Client& client, bool isBroken);
    static void Refuse(Client& client);   // there is no battle for this client

    void ChangeToken(const std::string& old, const std::string& now) {
        std::ranges::replace(setup_.tokens, old, now);
    }

    void Step();   // called 20 times a second
    void GiveUp(int camp) { battle_.GiveUp(camp); }
    bool IsOver() const { return stepsUntilEnd_ == 0; }   // everybody has been told
    const Battle& GetBattle() const { return battle_; }
    void TellTime();   // after a pause, as the clocks of the players have gone on
    void PlayAutomatically() { battle_.PlayAutomatically(); }
    void Order(const Command& command) { commands_.push_back(command); }   // as if from a player
    const Setup& GetSetup() const { return setup_; }
    // The final result; null before the end. Can be taken only once, as it goes to another thread.
    Ref<GameMsg::MsgPvpBattleResult> TakeResult() { return std::exchange(result_, {}); }

private:
    // ---- From the clients
    void OnToken(Client& client, const GameMsg::MsgUserToken& message);
    void OnLogin(Client& client, const GameMsg::MsgLoginGS& message);
    void OnRate(Client& client, const GameMsg::MsgLoginBSRate& message);
    void OnPing(Client& client, const GameMsg::MsgPing& message);
    void OnPause(Client& client, const GameMsg::MsgClientState& message);
    void OnAction(Client& client, const GameMsg::MsgAction& message);
    void OnSkills(Client& client, const GameMsg::MsgUserSkill& message);
    void OnItem(Client& client, const GameMsg::MsgItem& message);
    void OnDeathDetails(Client& client, const GameMsg::MsgKillPlayBack& message);
    void OnVote(Client& client, const GameMsg::MsgCapitulateAction& message);
    void OnTalk(Client& client, const GameMsg::MsgTalk& message);
    void OnCommand(Client& client, std::string_view words, Id target);
    void OnSpeak(Client& client, const GameMsg::MsgSpeak& message);
    void OnMute(Client& client, const GameMsg::MsgTalkAction& message);
    void Order(Client& client, std::uint64_t unit, Command command);
    struct Row;
    static const Row rows_[];

    // ---- To the clients
    void Tell(const GameMsg::BattlePush& push, int camp = -1);   // to everybody, or to one side
    ClientNews NewsFor(Client& client) const;                    // for this one alone
    void TellPlayers(Client& client);
    void TellEverything(Client& client);   // also for spectators
    void StepBattle();
    void RecordState();   // for the chronicle, like RecordFrame()
    void RecordFrame();
    SurrenderVote::Voters VotersOf(int camp) const;
    void CountVotes(int camp);
    void CountAbsence();
    bool IsConnected(int player) const { return std::ranges::count(clients_, player, &Client::player) > 0; }
    Id HeroIdOf(const Client& client) const { return client.player < 0 ? 0 : battle_.HeroOf(client.player); }
    const Unit& HeroOf(const Client& client) const { return *battle_.Find(battle_.HeroOf(client.player)); }

    Setup setup_;
    ClientNews news_;   // for everybody
    Battle battle_;
    std::vector<Client*> clients_;
    Client recorder_;   // receives everything for the chronicle
    std::vector<Command> commands_;
    const bool cheatsAllowed_;   // only for players who play alone
    std::vector<bool> loaded_;   // by player
    std::vector<int> loadingPercents_;
    bool isRunning_ = false;
    int waitedSteps_ = 0;      // since the first player arrived
    int stepsUntilEnd_ = -1;   // -1: not ending
    bool gaveUp_ = false;
    std::array<int, 2> absentSteps_{};   // in duels: since a player left
    Ref<GameMsg::MsgPvpBattleResult> result_;

    std::map<std::pair<int, std::uint32_t>, std::uint32_t> storedNumbers_;   // by player and the client's key
    std::map<int, std::uint32_t> guideSteps_;                                // each player's step in a lesson
    bool paused_ = false;
    std::vector<SurrenderVote> votes_;   // by camp
    BattleChat chat_;

    struct Paces {
        RateLimiter messages, errors;
    };

    std::vector<Paces> paces_;     // by player
    std::int64_t elapsedMs_ = 0;   // counts all steps, also before the battle and during pauses
};
}   // namespace Combat
