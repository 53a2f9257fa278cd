#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include <map>
#include <string>
#include <vector>

struct UserSettingArgs;

// Texts that the lobby keeps for the player, by number, such as the progress in the guides. The device has a
// copy of each, and the lobby only sends its own if that is newer.
class UserSaveMgr final : public Object, public TDataSingleton<UserSaveMgr>, public IClear {
public:
    using ReadCall = Callback<void(int type, const std::string& data)>;
    using WriteCall = Callback<void(int type, bool success)>;

    void GetDataAsync(int type, const ReadCall& call);   // at once if this run has already received the text
    // Has the lobby store a text. If another one follows before the response, only its callback is called.
    void SetDataAsync(int type, const std::string& data, const WriteCall& call = {});
    void QueryUserSettingByType(int type, int version, bool waitResponse);
    // Sends any setting to the lobby, and again after a reconnect if there was no response.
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

    SaveDataElement& FindOrLoad(int type);
    void SendUnanswered();
    void OnRead(const UserSettingArgs& setting);
    void OnWritten(const UserSettingArgs& setting);

    struct Sent {
        std::string data;
        int param;
    };

    std::map<int, SaveDataElement> data_, tempData_;   // tempData_: written, but not confirmed yet
    std::map<int, Sent> unanswered_;
    Subscriptions listening_;
};
