#pragma once
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "core/app/user_state.h"
#include "lobby/players/user_message.h"

// What waits until the player is free for it: of everybody his latest message of each kind, in the order in
// which they first asked.
class UserMessageDataMgr : public TDataSingleton<UserMessageDataMgr>, public IClear {
public:
    using Message = Ref<IUserMessageData>;
    static void Ask(const Message& message);   // now, or as soon as he neither fights nor is about to
    void AddMessageData(const Message& message);
    std::vector<Message> GetDataForType(IUserMessageData::MessageType type) const;   // or All
    void RemoveDataByItem(const Message& message);
    void RemoveByIndex(int index);
    void RemoveDataByType(IUserMessageData::MessageType type);
    void ClearData() { messages_.clear(); }
    void Clear() override;   // what the last account was asked

    bool ShowRankLevelUpgrade = false;   // a higher rank, of the battle that has just ended
    int toldLevel = 0;   // up to which a window has told what levels bring; 0: he hasn't risen yet

protected:
    void OnLoad() override { ShowRankLevelUpgrade = false; }
    void OnUnload() override { ClearData(); }

private:
    std::vector<Message> messages_;
};
// What LOBBY_USER_MESSAGE_GETLASTMESSAGE asks for: the business fills it.
struct UserLastMessageArgs {
    Ref<IUserMessageData> data;
};

// Sees to it that news don't fall over one another: who asks the player for something; a higher level or
// rank; and after a battle its result, the honours, the rank, and then the scoreboard or the room from which
// he came.
class UserMessageBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    static bool IsBusy();         // he fights, or is about to: nobody is asked anything then
    static bool IsNearBattle();   // his room is: its match was found, or heroes are chosen

private:
    using Message = UserMessageDataMgr::Message;
    void OnStart() override;
    void OnUpdate(float elapse) override;

    void AddMessageData(const Message& message);
    void CheckShowMessage();
    void GetLastMessage(UserLastMessageArgs& args);
    void Remove(const Message& message);
    void RemoveByIndex(int index);
    void RemoveByType(IUserMessageData::MessageType type);
    void Clear();
    void OnUserState(UIEnum::UserState current, UIEnum::UserState);

    void OnUpgrade();
    void OnCheckShowPanel();
    void OnRankLevelUpgrade(int rankLevel);
    void OnPraised(const std::string& text);

    void OnBattleEnd();
    void OnNextTask(const EventArg& done);
    bool OnTask(const EventArg& done);
    bool ShowRank(int event);

    std::vector<Message> showMessageList_;   // what UserCheckPanel works through, from its end
    bool moved_ = false;                     // he does something else now: others may be asked of him
    float rises_ = 0;                        // seconds until the screen of his new level is there
};
