#pragma once
#include "core/assets/table_mgr.h"
#include <map>

// The card of a skin, shown while a battle loads and in a battle's overview of heroes.
struct CharacterCardData {
    int m_iSkinID = 0;
    std::string cardPath, cardDesc;
    HAS_FIELDS;
    std::string CardDesc() const;   // in the player's language
};

struct CharacterCardDataObject {
    std::vector<CharacterCardData> staticData;
    HAS_FIELDS;
};

struct CharacterCardDataMgr
    : TableMgr<CharacterCardDataMgr, &CharacterCardDataObject::staticData, &CharacterCardData::m_iSkinID> {
    static constexpr const char* path = "Assets/EditorResources/configs/Loading/herocards.asset";
    static constexpr bool lastRowWins = true;
};

// How a role is drawn on the minimap.
struct CharacterMinimapHeadData {
    int m_iRoleID = 0;   // the same for all skins of a hero; 0: for heroes without a picture of their own
    std::string m_headIconPath;
    bool Batched = false;   // the picture is ready to be drawn
    HAS_FIELDS;
};

struct CharacterMinimapHeadDataObject {
    CharacterMinimapHeadData staticData;
    HAS_FIELDS;
};

// Only loads the roles of the next battle, before it begins.
class CharacterMinimapHeadDataMgr : public TDataSingleton<CharacterMinimapHeadDataMgr> {
public:
    void PrecacheData(int actorID);
    CharacterMinimapHeadData* GetData(int actorID);   // null if it wasn't loaded

protected:
    void OnLoad() override;
    void OnUnload() override { heads_.clear(); }

private:
    std::vector<int> idManifest_;   // ids with a picture
    std::map<int, CharacterMinimapHeadData> heads_;
};
