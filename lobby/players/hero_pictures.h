#pragma once
#include "core/assets/table_mgr.h"
#include <map>

// A skin's card, on the screen that is shown while a battle loads and among the heroes in a battle.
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
    static constexpr const char *path = "Assets/EditorResources/configs/Loading/herocards.asset",
                                *missing = "There is no card for a hero: {0}";
    static constexpr bool lastCounts = true;
};

// How a role is drawn on the minimap.
struct CharacterMinimapHeadData {
    int m_iRoleID = 0;   // of a hero's skins the hundreds; 0: of a hero who has no picture of his own
    std::string m_headIconPath;
    bool Batched = false;   // the picture is ready to be drawn
    HAS_FIELDS;
};
struct CharacterMinimapHeadDataObject {
    CharacterMinimapHeadData staticData;
    HAS_FIELDS;
};
// Only the roles of the coming battle are read, before it begins.
class CharacterMinimapHeadDataMgr : public TDataSingleton<CharacterMinimapHeadDataMgr> {
public:
    void PrecacheData(int actorID);
    CharacterMinimapHeadData* GetData(int actorID);   // null: it wasn't read

protected:
    void OnLoad() override;
    void OnUnload() override { heads_.clear(); }

private:
    std::vector<int> IdManifest_;   // those that have a picture
    std::map<int, CharacterMinimapHeadData> heads_;
};
