#pragma once
#include <future>
#include <list>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace DevServer {

class Connection;

// Computes the digests of passwords in the background, as each takes a tenth of a second, and makes players
// who guess passwords wait.
class Passwords {
public:
    explicit Passwords(bool inBackground = true) : inBackground_(inBackground) {}

    struct Digest {
        std::string salt, text;
    };

    // Returns none while the digest is being computed; call again later. Without a salt, a new one is
    // created.
    std::optional<Digest> ComputeDigest(const Connection& client, const std::string& password,
                                        const std::string& salt = "");
    void Forget(const Connection& client);

    // After several wrong passwords, the account and the network (see Connection) have to wait a second or
    // two after each further one. On networks where the account has logged in before, only wrong passwords
    // for this account from there count.
    bool MayTry(const std::string& account, const std::string& network) const;
    void NoteFailure(const std::string& account, const std::string& network);
    void NoteSuccess(const std::string& account, const std::string& network);

    // After many new accounts, their network has to wait before each further one: nobody can fill the disk.
    bool MayRegister(const std::string& network) const;
    void NoteRegistered(const std::string& network);

private:
    struct Job {
        const Connection* client;
        std::string network, password, salt;
        std::future<Digest> digest;
    };

    struct Guesser {
        int times = 0;
        std::int64_t last = 0, until = 0;   // by SystemTime::Steady()
    };

    using Home = std::pair<std::string, std::string>;   // an account, and a network where it is used
    bool IsHome(const std::string& account, const std::string& network) const;
    template <class Key>
    static bool IsFree(const std::map<Key, Guesser>& guessers, const Key& key, int waitMs = 0);
    template <class Key>
    static void CountAttempt(std::map<Key, Guesser>& guessers, const Key& key, int freeAttempts,
                             int maxPauseSeconds);

    const bool inBackground_;   // otherwise a digest is computed when it is asked for again
    std::list<Job> jobs_;
    std::map<std::string, Guesser> accounts_, networks_, registered_;
    std::map<Home, Guesser> byAccountAndNetwork_;
    // The last networks from which each account has logged in, the latest last.
    std::map<std::string, std::vector<std::string>> homes_;
};
}   // namespace DevServer
