#pragma once
#include "base/event_dispatcher.h"
#include "base/singleton.h"
#include "net/messages/local_battle_server.h"

// What the simulated lobby tells its parts: who sent it, by the key of his connection, and the message.
class SimulateLobbyEventManager : public TSingleton<SimulateLobbyEventManager>, public TEventDispatcher {};

// Who plays in a room on this device: for trainings from files, for matches from the lobby.
struct RuneInfo {
    int attack = 0, armorThroughIns = 0, attackSpeed = 0, vampire = 0, attackCri = 0, health = 0,
        restoreHealth = 0, defence = 0, magicDefence = 0, speedModulus = 0, restoreMana = 0,
        magicArmorThroughInc = 0, magicAttack = 0, decCdModulus = 0, mana = 0;
    HAS_FIELDS;
};
struct RoomerInfo {
    std::string uid, name;   // name: as of pets
    int camp = -1;           // -1: by the seat, the first five are side B
    int playerType = 0;      // 0: a human player
    int level = 0, lookFace = 0, headFrame = 0;
    int isMaster = 0;
    int vipLev = 0;
    int heroId = 0;   // of the computer: 0: any, and with it his name and talent
    int skinId = 0, runePageId = 0, geniusSkillId = 0;
    bool confirmed = false, confirmEnter = false;
    int invitePermission = 0, rollTimes = 0, ladderLevel = 0, swapPosState = 0;
    std::string spRoomerId, runePageName;
    int flag = 0, mandateAI = 0, roomerType = 0, mastary = 0, score = 0;
    std::vector<int> passiveSkillType;
    std::string token;
    RuneInfo runeInfo;
    struct PetInfo {
        int typeId = 0, level = 0;
        std::string name;   // in files a key of a text, with _ in place of points
        int speed = 0;
        HAS_FIELDS;
    } petInfo;
    int auth = 0, sex = 0, eyeSkinId = 0;
    HAS_FIELDS;
};
struct Roomer {
    bool isAi = false;
    RoomerInfo roomerInfo;
    HAS_FIELDS;
};
struct SimulateLobbyMapData {
    std::int64_t id = 0;    // the training's, or the lobby's room
    int instanceType = 0;   // the map, by its id in battles
    int status = 0, roomType = 0;
    std::vector<Roomer> roomersInfo;
    std::string password;   // empty: any
    int localBs = 0;        // 1: the lobby has handed the room over, and wants its result
    HAS_FIELDS;
    Roomer* Player();   // the first human one, or null
};
class SimulateLobbyMapDataMgr : public TDataSingleton<SimulateLobbyMapDataMgr> {
public:
    const SimulateLobbyMapData* GetMapDataById(std::int64_t id) const;   // null: there is none
    bool HasMapData(std::int64_t id) const { return GetMapDataById(id); }
    void AddMapData(SimulateLobbyMapData map);   // in place of the one with its id
    bool RemoveMapData(std::int64_t id);

protected:
    void OnLoad() override;   // a file for each training

private:
    std::vector<SimulateLobbyMapData> listData_;
};

// How busy the gates of the battle servers are, as each told last.
class SimulateLobbyGSLoadMgr : public TDataSingleton<SimulateLobbyGSLoadMgr> {
public:
    using GSNode = GameMsg::MsgReportGSLoad::ReportNodeLoad;
    void AddGSNodeGroup(const GameMsg::MsgReportGSLoad& group);
    const GSNode* GetFreeGSNode() const;   // null: there is none
    bool FullLoad() const { return !GetFreeGSNode(); }
    void Clear() { groups_.clear(); }   // they have stopped

protected:
    void OnUnload() override { Clear(); }

private:
    std::vector<std::pair<std::string, std::vector<GSNode>>> groups_;   // by their sessions
};
