/*
 * Connects the lobby's messages about the games to the client. The table of receivers either
 * raises an event straight from a message or calls a handler. The handlers for the dice board
 * first store the message in its data manager and then raise events, because the screens read the
 * manager when an event reaches them. RegisterGames adds the receivers, the shooter's singletons,
 * the panels and the bets.
 */
#include "core/app/universe_classes.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "lobby/games/bet/bet_module.h"
#include "lobby/games/dice_board.h"
#include "lobby/games/events.h"
#include "lobby/games/lobby_powerful_shooter_panel.h"
#include "lobby/games/lobby_rich_boss_panel.h"
#include "lobby/games/shooter.h"
#include "lobby/lobby_module.h"
#include "lobby/shop/shop_business.h"
#include "net/receivers.h"
#include "protocol/messages/events.h"

namespace {
using namespace GameMsg;
namespace Event = LobbyEvent;
RichBossDataMgr& Board() { return RichBossDataMgr::Instance(); }

void OnShot(StartDrawForteShotResponse& answer) {
    // A code other than 0 is a refusal: the player is told why, and no draw starts.
    if (answer.Code)
        ShopBusiness::ExplainRefusal(answer.Code);
    else
        Raise(Event::LOBBY_POWERFULSHOOTER_STARTDRAW, &answer);
}

void OnBoard(const QueryRichManInfoResponse& answer) {
    // Without a board the whole manager is reset, including rewards of a throw that weren't shown
    // yet. Only the static isFirstPlay survives.
    if (answer.HasRichMan)
        Board().SetDynamicData(answer.RichMan);
    else
        Board().ResetDynamicData();
    Raise(Event::LOBBY_RICHBOSS_ACTIVE, answer.HasRichMan);
}

void OnBought(const BuyRichManDiceResponse& answer) {
    if (answer.Code)
        ShopBusiness::ExplainRefusal(answer.Code);
    else
        Raise(Event::LOBBY_RICHBOSS_BUYDICESUCCESS);
}

void OnRoll(RollRichManResponse& answer) {
    // The throw is stored first, since the screen takes its rewards and the number of dice from
    // the manager. If the screen is closed, they wait there until it opens again.
    Board().SetRollRoundData(answer);
    Raise(Event::LOBBY_RICHBOSS_PLAYROUND, &answer);
}

void OnTasks(const PushRichManTaskUpsert& push) {
    Board().UpdateRichBossTask(push);
    Raise(Event::LOBBY_RICHBOSS_TASK_UPSERT);
}

void OnDice(const PushRichManDiceUpdate& push) {
    Board().UpdateDice(push);
    // A push may carry only one of the two numbers, and only the screens for that number are told.
    if (push.HasDiceNum) Raise(Event::LOBBY_RICHBOSS_DICENUM_UPDATE);
    if (push.HasDiceDayBuyNum) Raise(Event::LOBBY_RICHBOSS_DICEBUYNUM_UPDATE);
}

// No event here: the screen reads the number of items when it shows the board and at the end of a
// round.
void OnCollected(const PushRichManItemUpdte& push) { Board().UpdateCollectItem(push); }

void OnNewDay(const PushRichManDailyReset& push) {
    Board().ResetDay(push);
    // The second event is needed too, because a new day also changes how many dice can still be
    // bought.
    Raise(Event::LOBBY_RICHBOSS_TASKRESET);
    Raise(Event::LOBBY_RICHBOSS_DICEBUYNUM_UPDATE);
}

// OnShot and OnBought explain a refusal themselves, so their rows have neither Tip nor Hint.
constexpr Receiver receivers[] = {
    Receive<QueryForteShotInfoResponse>().Tip().RaiseMessage(Event::LOBBY_POWERFULSHOOTER_INFO),
    Receive<PushForteShotReset>().RaiseMessage(Event::LOBBY_POWERFULSHOOTER_INFO),
    Receive<QueryForteShotRankListResponse>().Tip().RaiseMessage(Event::LOBBY_POWERFULSHOOTER_RANKLIST),
    Receive<StartDrawForteShotResponse>().Call<OnShot>(),
    Receive<QueryRichManInfoResponse>().Hint().Call<OnBoard>(),
    Receive<RewardRichManTaskResponse>().Hint().Raise<&RewardRichManTaskResponse::RewardDiceNum>(
        Event::LOBBY_TASKREWARD_SUCCESS),
    Receive<BuyRichManDiceResponse>().Call<OnBought>(),
    Receive<ExchangeRichManItemResponse>().Hint().RaiseMessage(Event::LOBBY_EXCHANGEREWARD),
    Receive<RollRichManResponse>().Hint().Call<OnRoll>(),
    Receive<PushRichManTaskUpsert>().Call<OnTasks>(),
    Receive<PushRichManDiceUpdate>().Call<OnDice>(),
    Receive<PushRichManItemUpdte>().Call<OnCollected>(),
    Receive<PushRichManDailyReset>().Call<OnNewDay>(),
};
}   // namespace

void RegisterGames() {
    Receivers::Add(receivers);
    UniverseClasses::Add<LobbyPowerfulShooterDataMgr, PowerfulShooterBusiness>();
    using namespace GameUI;
    PanelClasses::Add<LobbyPowerfulShooterPanel, LobbyRichBossPanel, LobbyRichBossBuyDicePanel,
                      LobbyRichBossTaskPanel, LobbyRichBossRulePanel>();
    RegisterBets();
}
