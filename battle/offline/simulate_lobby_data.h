#pragma once
#include "base/event_dispatcher.h"
#include "base/singleton.h"
#include "protocol/messages/local_battle_server.h"

// Events inside the simulated lobby. The sender is the key of the connection, the argument is the message.
class SimulateLobbyEventManager : public TSingleton<SimulateLobbyEventManager>, public TEventDispatcher {};

// Players of a room on this device: from files for trainings, from the lobby for matches.
struct RuneInfo {
    int attack = 0, armorThroughIns = 0, attackSpeed = 0, vampire = 0, attackCri = 0, health = 0,
        restoreHealth = 0, defence = 0, magicDefence = 0, speedModulus = 0, restoreMana = 0,
        magicArmorThroughInc = 0, magicAttack = 0, decCdModulus = 0, mana = 0;
    HAS_FIELDS;
};

struct RoomerInfo {
    std::string uid, name;   // name: text key, as for pets
    int camp = -1;           // -1: by seat; the first five are team B
    int playerType = 0;      // 0: human
    int level = 0, lookFace = 0, headFrame = 0;
    int isMaster = 0;
    int vipLev = 0;
    int heroId = 0;   // for computer players: 0 selects a random hero, name and talent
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
        std::string name;   // text key in files, with _ instead of dots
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
    std::int64_t id = 0;    // id of the training, or of the lobby's room
    int instanceType = 0;   // the map's id in battles
    int status = 0, roomType = 0;
    std::vector<Roomer> roomersInfo;
    std::string password;   // empty: a random one is generated
    int localBs = 0;        // 1: the lobby has delegated the room, and expects its result
    HAS_FIELDS;
    Roomer* Player();   // the first human player; null if there is none
};

class SimulateLobbyMapDataMgr : public TDataSingleton<SimulateLobbyMapDataMgr> {
public:
    const SimulateLobbyMapData* GetMapDataById(std::int64_t id) const;   // null if there is none
    bool HasMapData(std::int64_t id) const { return GetMapDataById(id); }
    void AddMapData(SimulateLobbyMapData map);   // replaces an entry with the same id
    bool RemoveMapData(std::int64_t id);

protected:
    void OnLoad() override;   // loads a file for each training

private:
    std::vector<SimulateLobbyMapData> maps_;
};

// Load of the battle servers' gateways, as last reported by each.
class SimulateLobbyGSLoadMgr : public TDataSingleton<SimulateLobbyGSLoadMgr> {
public:
    using GSNode = GameMsg::MsgReportGSLoad::ReportNodeLoad;
    void AddGSNodeGroup(const GameMsg::MsgReportGSLoad& group);
    const GSNode* GetFreeGSNode() const;   // null if none is free
    bool FullLoad() const { return !GetFreeGSNode(); }
    void Clear() { groups_.clear(); }   // called when the servers have stopped

protected:
    void OnUnload() override { Clear(); }

private:
    std::vector<std::pair<std::string, std::vector<GSNode>>> groups_;   // by session
};
