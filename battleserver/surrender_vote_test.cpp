/*
 * Plays whole votes by passing frame numbers directly, so no battle has to run. The fixture
 * records the action of each message, and the tests check these together with what Count returns.
 */
#include "battleserver/surrender_vote.h"
#include <gtest/gtest.h>

namespace {
using Combat::SurrenderVote;
using Message = SurrenderVote::Message;

struct SurrenderVotes : testing::Test {
    std::vector<int> told;   // actions
    SurrenderVote vote{1, [this](const Message& news, int) { told.push_back(news.ActionType); }};
};

// Hero 1 agrees by starting and hero 5 stays silent, so the vote lasts until its time is up. The
// rounds end with 3 of 5 (60 percent) and 4 of 5 (80 percent).
TEST_F(SurrenderVotes, NeedSeventyPercentOfTheSide) {
    const SurrenderVote::Voters voters{{1, false}, {2, false}, {3, false}, {4, false}, {5, false}};
    for (const int agree : {3, 4}) {
        vote.Start(1, 0, voters);
        for (int hero = 2; hero < 5; ++hero) vote.AddVote(Combat::Id(hero), hero <= agree);
        EXPECT_FALSE(vote.Count(30 * Combat::second - 1, voters)) << "one hasn't voted yet";
        EXPECT_TRUE(vote.IsOpen());
        EXPECT_EQ(vote.Count(30 * Combat::second, voters), agree == 4);
        EXPECT_FALSE(vote.IsOpen());
    }
    EXPECT_EQ(told.back(), Message::ACTION_BROADCAST_PASS);
}

// If hero 3 refuses, the people are tied at 1 of 2 and both computer players refuse; if it agrees,
// all four do. Each needs its own call.
TEST_F(SurrenderVotes, ComputerPlayersFollowTheMajorityOfThePeople) {
    const SurrenderVote::Voters voters{{1, false}, {2, true}, {3, false}, {4, true}};
    for (const bool agrees : {false, true}) {
        vote.Start(1, 0, voters);
        vote.LetComputerVote(1, voters);
        EXPECT_EQ(told.back(), Message::ACTION_START) << "they wait for the people";
        vote.AddVote(3, agrees);
        vote.LetComputerVote(1, voters);
        EXPECT_FALSE(vote.Count(1, voters)) << "only one at a time";
        vote.LetComputerVote(1, voters);
        EXPECT_EQ(vote.Count(1, voters), agrees);
    }
}

// Hero 3 stays silent. From second 25 on, 2 of 3 people are a majority, so the computer players
// agree in two successive calls, which makes 4 of 5.
TEST_F(SurrenderVotes, ArentStoppedByOneWhoNeverVotes) {
    const SurrenderVote::Voters voters{{1, false}, {2, false}, {3, false}, {4, true}, {5, true}};
    vote.Start(1, 0, voters);
    vote.AddVote(2, true);
    for (int now = 0; now < 30 * Combat::second; now += Combat::second) vote.LetComputerVote(now, voters);
    EXPECT_TRUE(vote.Count(30 * Combat::second, voters));
}

TEST_F(SurrenderVotes, WaitForPeopleWhoHaveAllLostTheirConnections) {
    const SurrenderVote::Voters voters{{1, false}, {2, false}, {3, true}};
    vote.Start(1, 0, voters);
    // With a computer player as the sole voter, its vote would end the whole vote at once.
    vote.LetComputerVote(1, {{3, true}});
    EXPECT_FALSE(vote.Count(1, {{3, true}}));
    EXPECT_FALSE(vote.Count(1, {}));
    vote.AddVote(2, true);
    vote.LetComputerVote(1, voters);
    EXPECT_TRUE(vote.Count(2, voters));
}
}   // namespace
