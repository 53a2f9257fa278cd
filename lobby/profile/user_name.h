#pragma once
#include "base/fields.h"
#include "base/singleton.h"

// Names for players who can't think of one: text keys, in assets/configs/UserName/nameData.json.
struct NameData {
    std::vector<std::string> tXing, tMingMan, tMingWoman;   // of families, men and women
    HAS_FIELDS;
};
struct NameDataObject {
    NameData staticData;
    HAS_FIELDS;
};
class UserNameDataMgr : public TDataSingleton<UserNameDataMgr> {
public:
    const NameData& GetNameData();   // empty: there are none

protected:
    void OnUnload() override { data_ = {}; }

private:
    NameData data_;
};

struct UserName {
    enum Sex { Male = 1, Female };
    static std::string GetRoleName(int sex);   // any of them
};
