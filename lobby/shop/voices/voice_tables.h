#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// A pack of the announcer's lines: kills, first blood and the like.
struct VoiceItemData {
    int id = 0;
    std::string name, iconPath, description;   // name and description are keys
    bool defaultOwn = false;                   // everybody owns it
    std::string bigPath;                       // its large picture
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
    std::string Description() const;
};

struct VoiceItemDataObject {
    VoiceItemData staticData;
    HAS_FIELDS;
};

class VoiceItemDataMgr : public RowFilesMgr<VoiceItemDataMgr, &VoiceItemDataObject::staticData> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/VoiceItem/VoiceItem_{0}.asset";
    static constexpr const char* manifest =
        "Assets/EditorResources/configs/Item/VoiceItem/VoiceItemIdManifest.asset";
    const VoiceItemData* GetVoiceItemData(int id, bool log = true);   // null if the manifest doesn't list it
    std::vector<const VoiceItemData*> GetAllVoicePackageIDList();

protected:
    void OnLoad() override;

private:
    std::vector<int> ids_;
};

// The sounds for which each pack has its own lines.
struct VoicePackageData {
    std::vector<std::string> listName;
    HAS_FIELDS;
};

struct VoicePackageDataObject {
    VoicePackageData staticData;
    HAS_FIELDS;
};

class VoicePackageDataMgr : public TDataSingleton<VoicePackageDataMgr>, public IReLoad {
public:
    bool NeedLoad() const override { return true; }
    bool IsVoicePackageEvent(const std::string& eventName);

protected:
    void OnUnload() override { data_.reset(); }

private:
    std::optional<VoicePackageData> data_;
};
