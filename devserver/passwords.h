#pragma once
#include <future>
#include <list>
#include <map>
#include <optional>
#include <set>
#include <string>

namespace DevServer {

class Connection;

// A password's digest takes a tenth of a second, so others don't wait for it; and whoever guesses waits
// himself.
class Passwords {
public:
    struct Digest {
        std::string salt, text;
    };
    // Nothing yet: it is being made, and whoever asks has to ask again. Without a salt it gets a new one.
    std::optional<Digest> Make(const Connection& who, const std::string& password,
                               const std::string& salt = "");
    void Forget(const Connection& who);

    // After some wrong passwords an account and a network (see Connection) have to wait, longer each time.
    // Where somebody has logged in before, only what was wrong for his account there keeps him waiting.
    bool MayTry(const std::string& account, const std::string& network) const;
    void WasWrong(const std::string& account, const std::string& network);
    void WasRight(const std::string& account, const std::string& network) {
        homes_.insert({account, network});
    }

private:
    struct Job {
        const Connection* who;
        std::string network, password, salt;
        std::future<Digest> digest;
    };
    struct Guesser {
        int times = 0;
        std::int64_t last = 0, until = 0;   // by SystemTime::Steady()
    };
    using Home = std::pair<std::string, std::string>;   // an account, and a network where it is used
    template <class Who>
    static void Note(std::map<Who, Guesser>& guessers, const Who& who, int free, int longest);

    std::list<Job> jobs_;
    std::map<std::string, Guesser> accounts_, networks_;
    std::map<Home, Guesser> both_;
    std::set<Home> homes_;   // from which a player has come in
};
}   // namespace DevServer
