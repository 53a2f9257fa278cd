#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "lobby/players/player_look.h"
#include "protocol/limits.h"
#include <map>
#include <optional>

// A portrait. Those of the table are files below assets/configs/Item/; players' photos get ids of their own
// while the client runs.
struct UserHeadData {
    int id = 0;
    std::string headPath;   // for photos, the key in the cloud storage
    int type = 0;           // 1: also offered to new players
    int sex = 0;            // 1: male, 2: female
    std::string des, hintName;
    int sortId = 0;
    bool isCustom = false;   // a photo
    HAS_FIELDS;

    std::string Des() const;   // in the player's language
    std::string HintName() const;
};

struct UserHeadDataObject {
    UserHeadData staticData;
    HAS_FIELDS;
};

// The frame around a portrait.
struct UserHeadBoxData {
    int id = 0;
    std::string headBoxPath;
    int type = 0;
    std::string des, name;
    int sortId = 0;
    std::string timeLimit, propName;
    HAS_FIELDS;

    std::string Des() const;
    std::string Name() const;
    std::string TimeLimit() const;
    std::string PropName() const;
};

struct UserHeadBoxDataObject {
    UserHeadBoxData staticData;
    HAS_FIELDS;
};

// Players' photos used as portraits. They are known for as long as the client runs.
class UserHeadGenerateMgr : public TDataSingleton<UserHeadGenerateMgr> {
public:
    static constexpr int CustomId = photoHead;   // the value with which servers mark a photo
    // Returns the id under which the client shows a portrait. For a photo, it is made from the path; 0 if
    // there is none.
    int GenerateId(int defId, const std::string& path, const std::string& signUrl);
    UserHeadData* GetGenerateHead(int id);   // null if there is no such photo
    void CreateGenerateHead(int id, const std::string& path);
    std::optional<int> FindGenerated(std::string_view path) const;

private:
    std::map<int, UserHeadData> generated_;
};

class UserHeadDataMgr : public TDataSingleton<UserHeadDataMgr> {
public:
    static constexpr const char* manifest = "Assets/EditorResources/configs/Item/UserHead/Manifest.asset";
    UserHeadData* GetUserHeadData(int id);   // null if there is none, which is logged
    UserHeadData* GetPlayerHeadData();       // the player's own

protected:
    void OnUnload() override { heads_.clear(); }

private:
    std::map<int, UserHeadData> heads_;
};

class UserHeadBoxDataMgr : public TDataSingleton<UserHeadBoxDataMgr> {
public:
    static constexpr const char* manifest = "Assets/EditorResources/configs/Item/HeadBox/Manifest.asset";
    UserHeadBoxData* GetUserHeadBoxData(int id);   // null if there is none

protected:
    void OnUnload() override { frames_.clear(); }

private:
    std::map<int, std::optional<UserHeadBoxData>> frames_;   // including ids without a frame
};
