#pragma once
#include "base/clear.h"
#include "core/assets/table_mgr.h"

// What players can put on their nameplates. Frames and decorations in the shop have the same id as items and
// as goods.
struct CustomSource {
    enum { Free, Sold };   // other values: obtained in another way
};

struct CustomNameplateData {   // the frame of a nameplate
    int id = 0;
    std::string iconPath, smallIconPath;
    std::string scoreBgPath;   // picture behind the score
    int type = CustomSource::Free;
    std::string des, propName;
    int sortId = 0;
    HAS_FIELDS;
    std::string Des() const;   // in the player's language
    std::string PropName() const;
};

struct CustomNamePlateDataObject {
    CustomNameplateData staticData;
    HAS_FIELDS;
};

struct CustomNameplateMgr : RowFilesMgr<CustomNameplateMgr, &CustomNamePlateDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/CustomNamePlate/item_{0}.asset";
};

struct CustomNpDecorateData {
    int id = 0;
    std::string nPDecoratePath;
    int type = CustomSource::Free;
    std::string des, propName;
    int sortId = 0;
    int partsType = 0;   // its place on the nameplate
    int nPId = 0;        // the frame that it belongs to
    HAS_FIELDS;
    std::string Des() const;
    std::string PropName() const;
};

struct CustomNpDecorateDataObject {
    CustomNpDecorateData staticCustomNpDecorateData;
    HAS_FIELDS;
};

struct CustomNpDecorateMgr
    : RowFilesMgr<CustomNpDecorateMgr, &CustomNpDecorateDataObject::staticCustomNpDecorateData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/CustomNpDecorate/item_{0}.asset";
};

struct CustomNpInterestLabelData {   // an interest of a player
    int id = 0;
    std::string des;
    int sortId = 0;
    HAS_FIELDS;
    std::string Des() const;
};

struct CustomNpInterestLabelDataObject {
    CustomNpInterestLabelData staticData;
    HAS_FIELDS;
};

struct CustomNpInterestMgr : RowFilesMgr<CustomNpInterestMgr, &CustomNpInterestLabelDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/CustomNpInterest/item_{0}.asset";
};

// An emblem before the player's name; messages call it headgear.
struct GeneralCampData {
    int campId = 0;
    std::string name, iconPath;
    HAS_FIELDS;
    std::string Name() const;
};

struct GeneralCampDataObject {
    GeneralCampData campItemData;
    HAS_FIELDS;
};

struct GeneralCampDataMgr : RowFilesMgr<GeneralCampDataMgr, &GeneralCampDataObject::campItemData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/GeneralCamp/item_{0}";
    static std::vector<int> GetGeneralCampIdData();   // all, in their order
};

// The ids in the tables.
struct CustomNameplateItemId {
    std::vector<int> customNamePlateId;
    HAS_FIELDS;
};

struct CustomNpDecorateId {
    std::vector<int> customNpDecorateItemId;
    HAS_FIELDS;
};

struct CustomNpInterestLabelItemId {
    std::vector<int> customNpInterestLabelId;
    HAS_FIELDS;
};

struct CustomItemId {
    CustomNameplateItemId customNamePlateItemId;
    CustomNpDecorateId customNpDecorateId;
    CustomNpInterestLabelItemId customNpInterestLabelId;
    HAS_FIELDS;
};

class CustomStaticManager : public TDataSingleton<CustomStaticManager>, public IReLoad {
public:
    bool NeedLoad() const override { return true; }
    const CustomItemId& Ids() const { return ids_; }
    // Null if there is none. 0 stands for players who haven't chosen: it returns the first free one.
    const CustomNameplateData* GetPlayerCustomNameplateData(int id) const;
    const CustomNpDecorateData* GetPlayerCustomNpDecorateData(int id) const;
    // The texts of interests; unknown ids are skipped.
    std::vector<std::string> GetPlayerCustomNpInterestLabelData(const std::vector<int>& ids) const;

protected:
    void OnLoad() override;
    void OnUnload() override { ids_ = {}; }

private:
    CustomItemId ids_;
};
