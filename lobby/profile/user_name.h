#pragma once
#include "base/fields.h"
#include "base/singleton.h"

// Suggested names for players: text keys from assets/configs/UserName/nameData.json.
struct NameData {
    std::vector<std::string> tXing, tMingMan, tMingWoman;   // family names, male and female first names
    HAS_FIELDS;
};

struct NameDataObject {
    NameData staticData;
    HAS_FIELDS;
};

class UserNameDataMgr : public TDataSingleton<UserNameDataMgr> {
public:
    const NameData& GetNameData();   // empty if there are none

protected:
    void OnUnload() override { data_ = {}; }

private:
    NameData data_;
};

struct UserName {
    enum Sex { Male = 1, Female };
    static std::string GetRoleName(int sex);   // a random name
};
