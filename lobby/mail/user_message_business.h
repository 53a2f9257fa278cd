#pragma once
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "core/app/user_state.h"
#include "lobby/players/user_message.h"

enum class BattleEndShowType;

// Requests from other players, held back until the player is free: the latest of each kind from each sender,
// oldest sender first.
class UserMessageDataMgr : public TDataSingleton<UserMessageDataMgr>, public IClear {
public:
    using Message = Ref<IUserMessageData>;
    static void ShowWhenFree(const Message& message);
    void AddMessageData(const Message& message);
    std::vector<Message> GetDataForType(IUserMessageData::MessageType type) const;   // or All
    void RemoveDataByItem(const Message& message);
    void RemoveByIndex(int index);
    void RemoveDataByType(IUserMessageData::MessageType type);
    void ClearData() { messages_.clear(); }
    void Clear() override;   // drops the requests to the last account

    bool ShowRankLevelUpgrade = false;   // the last battle has raised the player's rank
    int announcedLevel = 0;              // the level up to which rises were announced; 0: it hasn't risen yet

protected:
    void OnLoad() override { ShowRankLevelUpgrade = false; }
    void OnUnload() override { ClearData(); }

private:
    std::vector<Message> messages_;
};

struct UserLastMessageArgs {              // LOBBY_USER_MESSAGE_GETLASTMESSAGE
    mutable Ref<IUserMessageData> data;   // the answer of UserMessageBusiness
};

// Shows news one at a time: requests from other players; a higher level or rank; and after a battle its
// result, the honors, the rank, and then the scoreboard or the player's previous room.
class UserMessageBusiness final : public BaseSceneBusiness, public IUpdate {
    using This = UserMessageBusiness;

public:
    static bool IsBusy();             // in a battle or about to enter one: requests wait
    static bool IsEnteringBattle();   // the room has found a match, or its heroes are being chosen

private:
    using Message = UserMessageDataMgr::Message;
    void OnStart() override;
    void OnUpdate(float elapse) override;

    void OnMessage(const Message& message);
    void CheckShowMessage();
    void OnLastMessageRequest(const UserLastMessageArgs& args);
    void OnRemove(const Message& message);
    void OnRemoveAt(int index);
    void OnRemoveType(IUserMessageData::MessageType type);
    void Clear();
    void OnUserState(UIEnum::UserState current);

    void OnUpgrade();
    void OnCheckShowPanel();
    void OnRankLevelUpgrade(int rankLevel);
    void OnPraised(const std::string& text);

    void OnBattleEnd();
    void OnNextTask(const EventArg& argument);
    bool OnTask(const EventArg& argument);
    bool ShowRank(EventWith<BattleEndShowType> event);

    std::vector<Message> showMessageList_;   // shown by UserCheckPanel, starting from the end
    bool canShowPending_ = false;
    float levelUpSecondsLeft_ = 0;   // for the screen of a new level to open
};
