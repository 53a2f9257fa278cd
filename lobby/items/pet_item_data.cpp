/*
 * Lists the fields of the pet tables, and turns a row's text keys and star count into localized
 * texts and a sprite path.
 */
#include "lobby/items/pet_item_data.h"
#include "engine/text/localization.h"

FIELDS(PetItemData::LevelData, FIELD(level), FIELD(needCount), FIELD(moveSpeed))
FIELDS(PetItemData, FIELD(name), FIELD(id), FIELD(star), FIELD(descripts), FIELD(cardPath), FIELD(headPath),
       FIELD(levelsData), FIELD(featureDes))
FIELDS(PetItemDataObject, FIELD(staticData))

std::string PetItemData::Name() const { return LocalTextOr(name); }
std::string PetItemData::Description() const { return LocalTextOr(descripts); }
std::string PetItemData::FeatureDes() const { return LocalTextOr(featureDes); }

std::string PetItemData::FramePath() const {
    // The star count picks the file: a pet with 3 stars gets xing3.png.
    return Format("Assets/RawResources/DynamicUI/LobbyUI/PetFrame/xing{0}.png", star);
}
