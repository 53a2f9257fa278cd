#pragma once
#include <future>
#include <list>
#include <map>
#include <optional>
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
    // Nothing yet: it is being made, and whoever asks has to ask again.
    std::optional<Digest> Make(const Connection& who, const std::string& password, const std::string& salt);
    void Forget(const Connection& who);

    // After some wrong passwords an account and a network (see Connection) have to wait, longer each time.
    bool MayTry(const std::string& account, const std::string& network) const;
    void WasWrong(const std::string& account, const std::string& network);

private:
    struct Job {
        const Connection* who;
        std::string network;
        std::future<Digest> digest;
    };
    struct Guesser {
        int times = 0;
        std::int64_t last = 0, until = 0;   // by SystemTime::Steady()
    };
    static void Note(std::map<std::string, Guesser>& guessers, const std::string& who, int free, int longest);

    std::list<Job> jobs_;
    std::map<std::string, Guesser> accounts_, networks_;
};
}   // namespace DevServer
