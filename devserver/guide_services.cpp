/*
 * Stores how far players have come in the guide and the training camp, pays for trainings, and
 * remembers choices for hero practice. A role's training column holds the last training won in
 * order, and the bits of trainingFlag hold claimed rewards and an early win of the last training.
 * SettleTraining records victories there, RewardTraining checks them before it pays, and both push
 * the change to the client. Conditions and changes share one UPDATE, so a repeated request finds
 * no row and has no further effect.
 */
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/records.h"
#include "devserver/service.h"
#include "protocol/messages/device_rooms.h"
#include "protocol/messages/tasks.h"
#include "protocol/messages/training_rooms.h"

// Players' progress in the guide and in the training camp, and their choices for hero practice. All these
// battles run on the players' own devices.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

Code CompleteStep(World& world, Connection& client, const CompleteNewbieTeachStepRequest& request,
                  CompleteNewbieTeachStepResponse& answer) {
    // The step can't go back: with 7 stored and 4 requested, it stays 7, and the answer says 7.
    answer.TeachStep = Number(world.database.Query(
        "UPDATE roles SET teachStep = max(teachStep, ?) WHERE id = ? RETURNING teachStep", request.Step,
        *client.role));
    return Done;
}

// Rewards of trainings 1 to 5 use the bits 1 to 16 of trainingFlag; this one is 256, so they can't
// collide.
constexpr int lastTraining = 5, lastTrainingWonFlag = 1 << 8;   // a bit beside those of claimed rewards

Code SettleTraining(World& world, Connection& client, const TeachRoomLocalInsSettleRequest& request,
                    TeachRoomLocalInsSettleResponse&) {
    if (!request.Winner) return Done;
    // The guide leads beginners through the last training early, as their first victory. They may claim its
    // reward at once; the step itself counts once they have won the others.
    if (request.TrainingId == lastTraining)
        if (Rows first = world.database.Query(
                "UPDATE roles SET trainingFlag = trainingFlag | ?1 WHERE id = ?2 AND training < ?3 AND NOT "
                "trainingFlag & ?1 RETURNING trainingFlag",
                lastTrainingWonFlag, *client.role, lastTraining);
            first.Next()) {
            PushTrainingUpdate push;
            push.TrainingFlag = int(first.Number(0));
            client.Push(push);
            CountVictoryOnDevice(world, *client.role);
        }
    // Moves on by one training at a time, as the stored number must be one below the requested
    // one. If the last training was won early, winning number 4 stores 5 at once, so the player
    // needn't repeat it.
    Rows role = world.database.Query(
        "UPDATE roles SET training = iif(?1 = ?3 - 1 AND trainingFlag & ?4, ?3, ?1) WHERE id = ?2 AND "
        "training = ?1 - 1 RETURNING training",
        request.TrainingId, *client.role, lastTraining, lastTrainingWonFlag);
    if (!role.Next()) return Done;   // already won, or not its turn yet
    PushTrainingUpdate push;
    push.TrainingId = int(role.Number(0));
    client.Push(push);
    return Done;
}

// Each training except hero practice has a reward, given only once, as its bit shows.
Code RewardTraining(World& world, Connection& client, const RewardTrainingRequset& request,
                    RewardTrainingResponse& answer) {
    constexpr Goods rewards[] = {{GoodsKind::Gold, 0, 500}, {GoodsKind::Exp, 0, 100}};
    // Must come before the shift below, which needs a number of at least 1.
    if (request.TrainingId < 1 || request.TrainingId > lastTraining) return Refused;
    // Training 1 has bit 1 and training 5 has bit 16. For the others earlyFlag is 0, so that part
    // of the condition is false and they must have been reached in order.
    const int bit = 1 << (request.TrainingId - 1),
              earlyFlag = request.TrainingId == lastTraining ? lastTrainingWonFlag : 0;
    // Sets the bit before anything is given, so a second claim gets no row and no goods. The same
    // answer goes to players who haven't won the training.
    Rows role = world.database.Query("UPDATE roles SET trainingFlag = trainingFlag | ?1 WHERE id = ?2 AND "
                                     "(training >= ?3 OR trainingFlag & ?4) "
                                     "AND NOT trainingFlag & ?1 RETURNING trainingFlag",
                                     bit, *client.role, request.TrainingId, earlyFlag);
    if (!role.Next()) return NothingToDo;
    PushTrainingUpdate push;
    push.TrainingFlag = int(role.Number(0));
    for (const Goods& reward : rewards) {
        Give(world, *client.role, reward);
        Describe(reward, answer.Reward.emplace_back());
    }
    client.Push(push);
    return Done;
}

Code QueryPractice(World& world, Connection& client, const TrainingQueryHeroSelectDataRequest& request,
                   TrainingQueryHeroSelectDataResponse& answer) {
    answer.HeroInfo.HeroId = request.HeroId;
    Rows choice =
        world.database.Query("SELECT skin, runePage, talent FROM practice WHERE role = ? AND hero = ?",
                             *client.role, request.HeroId);
    // Without a stored choice, the answer has just the hero's id and leaves the rest at their
    // defaults.
    if (!choice.Next()) return Done;
    choice.Into(answer.HeroInfo.SkinId, answer.HeroInfo.RunePageId, answer.HeroInfo.GeniusSkillId);
    return Done;
}

Code ChoosePractice(World& world, Connection& client, const TrainingConfirmHeroSelectDataRequest& request,
                    TrainingConfirmHeroSelectDataResponse& answer) {
    if (!IsHero(request.HeroId)) return Refused;
    // A new choice replaces the whole earlier row for this hero, so all three values are written
    // together.
    world.database.Do(
        "INSERT OR REPLACE INTO practice (role, hero, skin, runePage, talent) VALUES (?, ?, ?, ?, ?)",
        *client.role, request.HeroId, request.SkinId, request.RunePageId, request.GeniusSkillId);
    answer.HeroInfo.HeroId = request.HeroId;
    answer.HeroInfo.SkinId = request.SkinId;
    answer.HeroInfo.RunePageId = request.RunePageId;
    answer.HeroInfo.GeniusSkillId = request.GeniusSkillId;
    return Done;
}

// A handler can be reached only if it is listed here; the last two messages have none in this
// table.
constexpr Service services[] = {
    On<CompleteStep>(),
    On<SettleTraining>(),
    On<RewardTraining>(),
    On<QueryPractice>(),
    On<ChoosePractice>(),
    Nothing<TrainingNotifyStateResponse>(),
    Nothing<LocalInsSettleResponse>(),
};
}   // namespace

std::span<const Service> GuideServices() { return services; }
}   // namespace DevServer
