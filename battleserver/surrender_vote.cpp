/*
 * Runs one vote at a time: Start opens it with the starter's agreement, AddVote and
 * LetComputerVote collect the others, and Count closes it and announces the result. An endFrame_
 * above 0 marks an open vote. The caller passes the current voters each time, so the majority
 * follows who is there now, while votes_ keeps the votes of those who have left.
 */
#include "battleserver/surrender_vote.h"

namespace Combat {

// Doesn't check the pause between votes: the caller has to ask FramesToWait first.
void SurrenderVote::Start(Id starter, int now, const Voters& voters) {
    endFrame_ = now + 30 * second;
    starter_ = starter;
    votes_ = {{starter, true}};
    tell_(*Describe(Message::ACTION_START, now, voters), camp_);
}

Ref<SurrenderVote::Message> SurrenderVote::StateFor(Id hero, int now, const Voters& voters) const {
    const Ref<Message> state = Describe(Message::ACTION_RECONNECT_VOTE, now, voters);
    state->IsAlreadyVote = votes_.contains(hero);
    return state;
}

Ref<SurrenderVote::Message> SurrenderVote::Describe(Message::CapitulateActionType action, int now,
                                                    const Voters& voters) const {
    const auto state = make<Message>();
    state->ActionType = action;
    state->UserId = starter_;
    state->TotalNum = std::uint32_t(voters.size());
    for (const auto& [hero, agrees] : votes_) ++(agrees ? state->AgreeNum : state->OpposeNum);
    // At the start both are the full 30 seconds; for a player who reconnects later, both are what
    // is left.
    state->VoteTotalTime = state->VoteRemainTime = MsOf(endFrame_ - now);
    state->CapitulateCamp = std::uint32_t(camp_);
    return state;
}

void SurrenderVote::AddVote(Id hero, bool agrees) {
    if (!IsOpen() || !votes_.emplace(hero, agrees).second) return;
    Message message;
    message.ActionType = Message::ACTION_VOTE_INFO;
    message.Vote = agrees;
    tell_(message, camp_);
}

void SurrenderVote::LetComputerVote(int now, const Voters& voters) {
    constexpr int lastFrames = 5 * second;   // enough for all of them
    int people = 0, agree = 0;
    for (const Voter& voter : voters) {
        if (voter.isComputer) continue;
        const auto vote = votes_.find(voter.hero);
        const bool hasVoted = vote != votes_.end();
        // A connected person who hasn't voted holds the computer players back until the last 5
        // seconds.
        if (!hasVoted && now < endFrame_ - lastFrames) return;
        ++people;
        agree += hasVoted && vote->second;
    }
    if (people == 0) return;   // they have lost their connections, and may return before the time is up
    // A tie is a refusal: with 1 of 2 people agreeing, 2 > 2 is false; with 2 of 3, 4 > 3 is true.
    // Returning after one vote spreads the others over later calls.
    for (const Voter& voter : voters)
        if (voter.isComputer && !votes_.contains(voter.hero)) return AddVote(voter.hero, agree * 2 > people);
}

bool SurrenderVote::Count(int now, const Voters& voters) {
    if (!IsOpen()) return false;
    std::size_t voted = 0, agree = 0;
    for (const Voter& voter : voters) {   // players who have left don't decide for the others
        const auto vote = votes_.find(voter.hero);
        if (vote == votes_.end()) continue;
        ++voted;
        agree += vote->second;
    }
    const bool hasEverybodyVoted =
        !voters.empty() && voted == voters.size();   // if all have left, they may return
    if (!hasEverybodyVoted && now < endFrame_) return false;
    constexpr int pauseFrames = 3 * minute, neededPercent = 70;
    endFrame_ = 0;
    next_ = now + pauseFrames;
    Message result;
    result.ActionType = Message::ACTION_RESULT;
    result.AgreeNum = std::uint32_t(agree);
    // Whoever hasn't voted counts as refusing, since the share is of all voters. Of 5 voters, 4
    // are enough (400 >= 350) but 3 aren't (300 < 350). Without agree > 0, an empty list would
    // pass with 0 >= 0.
    result.Result = agree > 0 && agree * 100 >= voters.size() * neededPercent;
    result.Cooldown = MsOf(pauseFrames);
    tell_(result, camp_);
    if (!result.Result) return false;
    result.ActionType = Message::ACTION_BROADCAST_PASS;
    result.CapitulateCamp = std::uint32_t(camp_);
    tell_(result, -1);
    return true;
}
}   // namespace Combat
