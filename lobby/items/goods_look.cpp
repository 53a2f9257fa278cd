/*
 * Brings goods of different tables into one GoodsLook, so that a screen can show any of them
 * alike. LookOf picks the table by kind, and the type of the row found there picks the Fill that
 * copies its texts and pictures. The version for ShopItemType only translates into the other one.
 * An id without a row gives an empty result, which callers have to check.
 */
#include "lobby/items/goods_look.h"
#include "engine/text/localization.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/items/reward_items.h"
#include "lobby/runes/rune_tables.h"
#include "lobby/shop/voices/voice_tables.h"

using Goods = GameUI::GetItemDataGoodsType;

namespace {
// Runs from 91 to 95. Props put their typeId in the same sizeKey, so a prop type in that range
// would be taken for one of these.
enum SizeKey { runes = 91, heroes, skins, voicePackages, pets };

void Fill(GoodsLook& look, const PropItemData& item) {
    look.description = item.Description();
    look.icon = item.iconPath;
    look.scale = item.icoScale;
    look.sizeKey = int(item.typeId);
    // Points into the prop table instead of copying the row, so it mustn't be used after that
    // table is gone.
    look.item = &item;
}

void Fill(GoodsLook& look, const RuneItemData& rune) {
    look.description = rune.Description();
    look.icon = rune.iconPath;
    look.scale = rune.icoScale;
    look.sizeKey = runes;
    look.runeLevel = rune.level;
}

void Fill(GoodsLook& look, const HeroItemData& hero) {
    // Heroes have no scale of their own here, so GoodsLook's default stays.
    look.description = hero.HeroSlogan();
    look.icon = hero.squareHeadPath;
    look.sizeKey = heroes;
    look.card = hero.heroCardPath;
}

void Fill(GoodsLook& look, const SkinItemData& skin) {
    // Only the first identity text is used. The check for an empty list must come first, as
    // front() needs an element; the skin's name stands in.
    look.description = skin.skinIdentityDes.empty() ? skin.Name() : LocalTextOr(skin.skinIdentityDes.front());
    look.icon = skin.skinSquareIconPath;
    look.sizeKey = skins;
    look.card = skin.skinCardPath;
}

void Fill(GoodsLook& look, const PetItemData& pet) {
    look.description = pet.Description();
    look.icon = pet.headPath;
    look.scale = 0.5f;   // these pictures are larger than others
    look.sizeKey = pets;
}

void Fill(GoodsLook& look, const VoiceItemData& voice) {
    look.description = voice.Description();
    look.icon = voice.iconPath;
    look.sizeKey = voicePackages;
}
}   // namespace

std::optional<GoodsLook> LookOf(Goods kind, int id) {
    const auto look = [=](const auto* row) -> std::optional<GoodsLook> {
        if (!row) return {};
        // What isn't named here keeps its default until Fill sets it, so each Fill writes only
        // what its table has.
        GoodsLook found{.kind = kind, .id = id, .name = row->Name()};
        Fill(found, *row);
        return found;
    };
    switch (kind) {
    case Goods::Rune: return look(RuneItemDataMgr::Instance().Need(id));
    case Goods::Hero: return look(HeroItemDataMgr::Instance().Need(id));
    case Goods::Skin: return look(SkinItemDataMgr::Instance().Need(id));
    case Goods::Pet: return look(PetItemDataMgr::Instance().Need(id));
    case Goods::VoicePackage: return look(VoiceItemDataMgr::Instance().GetVoiceItemData(id, id != 0));
    // Any other kind is looked up as a prop, but the result keeps the kind that was asked for.
    default: return look(PropItemDataMgr::Instance().Need(id));
    }
}

std::optional<GoodsLook> LookOf(ShopItemType kind, int id) {
    using PropID = GetItemDataSpecialPropID;
    switch (kind) {
    // For the four currencies `id` is ignored: each has a fixed prop that stands for it, and the
    // result's kind is Prop.
    case ShopItemType::Diamond: return LookOf(Goods::Prop, PropID::Money);
    case ShopItemType::Gold: return LookOf(Goods::Prop, PropID::Gold);
    case ShopItemType::Exp: return LookOf(Goods::Prop, PropID::Exp);
    case ShopItemType::Pebble: return LookOf(Goods::Prop, PropID::Pebble);
    case ShopItemType::Rune: return LookOf(Goods::Rune, id);
    case ShopItemType::Hero: return LookOf(Goods::Hero, id);
    case ShopItemType::Skin: return LookOf(Goods::Skin, id);
    case ShopItemType::Pet: return LookOf(Goods::Pet, id);
    // Shop kinds without a case of their own are taken for props, with `id` as the prop's id.
    default: return LookOf(Goods::Prop, id);
    }
}
