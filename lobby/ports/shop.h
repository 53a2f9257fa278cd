#pragma once
#include "core/app/port.h"
#include <functional>
#include <string>

struct BuyHeroParameter;
struct BuyPetParameter;

// TODO(shop): asked of its dialogs, gifts and voices, see core/app/port.h.
namespace Ports {
PORT(GiveMgr, GetGiveDataName, std::string(int goodsId));   // of what can be given to friends

struct VoiceItemData {
    std::string Name, IconPath, Description;
};
PORT(VoiceItemDataMgr, GetVoiceItemData, const VoiceItemData*(int id, int kind));

struct BuyBox {
    int propId, shopItemId;
    int buyTypes;   // that he may choose from
    int style;
    int maxCount = 99;
};
// Asks how many of something the player buys, and with what.
PORT(MessageBox, MessageBuyBox, void(const BuyBox&, std::function<void(int buyType, int count)>));
PORT(MessageBox, BuyHero, void(const BuyHeroParameter&));   // a hero or a skin
PORT(MessageBox, BuyPet, void(const BuyPetParameter&));
}   // namespace Ports
