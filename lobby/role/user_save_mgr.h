#pragma once
#include "base/clear.h"
#include "base/event_arg.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include <map>
#include <string>
#include <vector>

struct UserSettingArgs;

// Texts that the lobby keeps for the player by a number: how far he has come in the guides, and the like. The
// device has a copy of each, and the lobby sends its own only when that is another version.
class UserSaveMgr final : public Object, public TDataSingleton<UserSaveMgr>, public IClear {
public:
    using ReadCall = Callback<void(int type, const std::string& data)>;
    using WriteCall = Callback<void(int type, bool success)>;

    void GetDataAsync(int type, const ReadCall& call);   // at once, when the lobby has told it in this run
    // Has the lobby keep it. Of two writes before its answer only the later one is told of that.
    void SetDataAsync(int type, const std::string& data, const WriteCall& call = {});
    void QueryUserSettingByType(int type, int version, bool waitResponse);
    // The way to the lobby for all settings: what the line swallows goes out again once it is back.
    void Save(int type, const std::string& data, bool waitResponse = false, int param = 0);

    void Clear() override;   // another account has other texts

protected:
    void OnLoad() override;
    void OnUnload() override { listening_.Clear(); }

private:
    struct SaveDataElement {
        std::string Data;
        int Version = 0;
        bool IsDirty = true;   // the lobby hasn't confirmed it
        std::vector<ReadCall> Readers;
        WriteCall Writer;
    };
    SaveDataElement& Known(int type);
    void SendUnanswered();
    void OnRead(const UserSettingArgs& setting);
    void OnWritten(const UserSettingArgs& setting);

    struct Sent {
        std::string data;
        int param;
    };
    std::map<int, SaveDataElement> dicData_, tempData_;   // the second: written and not answered yet
    std::map<int, Sent> unanswered_;
    Subscriptions listening_;
};
