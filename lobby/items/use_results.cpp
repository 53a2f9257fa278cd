#include "lobby/items/use_results.h"
#include "engine/text/localization.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/items/reward_items.h"
#include "lobby/runes/rune_pages.h"

using namespace GameUI;
using Goods = GetItemDataGoodsType;
using PropID = GetItemDataSpecialPropID;

namespace {

// Builds the result of one use.
struct Builder {
    const MultiUseCache& use;
    UseShowGetCache result{};

    void Merge(GetItemData row) {
        for (GetItemData& entry : result.lstGetItemData)
            if (entry.getItemId == row.getItemId) return void(entry.number += row.number);
        result.lstGetItemData.push_back(std::move(row));
    }

    void Pebbles(const std::string& name, int count) {   // compensation for something already owned
        result.multiUseShowGetCacheType = UseShowGetCache::ItemGet;
        result.key = LocalText("Bag.UseGetTokens", name, count);
        Merge({Goods::Prop, PropID::Pebble, count});
    }

    void Taste(const std::string& name, int had, int data, GetItemData row) {
        if (had == 1) return Pebbles(name, data);
        if (had != 2 && had != 3) return Merge({});
        result.key = LocalText(had == 2 ? "Bag.HeroTaste" : "Bag.HeroDefaultTaste", name, data);
        row.newName = LocalText("Lobby.TasteCard", name, data);
        Merge(std::move(row));
    }

    void Exchange(const std::string& name, int had, int data, GetItemData row, const char* fragmentText,
                  int fragment) {
        if (had != 0) {
            result.key = LocalText(fragmentText, name, data);
            return Merge({Goods::Prop, fragment, data});
        }
        result.key = LocalText("GetGifHint", name);
        result.showHeroType = row.itemType == Goods::Hero ? 1 : 2;
        result.showHeroId = row.getItemId;
        Merge(std::move(row));
    }

    // Cards of one kind. False if the client doesn't know what one of them is for.
    bool EyeSkinTrials(const auto& cards) {
        result.multiUseShowGetCacheType = UseShowGetCache::TipShow;
        for (const auto& card : cards) {
            const PropItemData* const skin = PropItemDataMgr::Instance().GetPropItemById(card.SkinId);
            if (!skin) return false;
            if (card.Had == 1) {
                Pebbles(skin->Name(), card.Data);
            } else if (card.Had == 2 || card.Had == 3) {
                result.key.clear();
                Merge({Goods::Prop, skin->id, 1, LocalText("Bag.HeroDefaultTaste", skin->Name(), card.Data)});
            } else {
                Merge({});
            }
        }
        return true;
    }

    bool PetTrials(const auto& cards) {
        result.multiUseShowGetCacheType = UseShowGetCache::TipShow;
        for (const auto& card : cards) {
            const PetItemData* const pet = PetItemDataMgr::Instance().Get(card.PetId);
            if (!pet) return false;
            Taste(pet->Name(), card.Had, card.Data, {Goods::Pet, pet->id, 1});
        }
        return true;
    }

    bool HeroTrials(const auto& cards) {
        for (const auto& card : cards) {
            const auto* const hero = HeroItemDataMgr::Instance().GetHeroItemData(card.HeroId);
            if (!hero) return false;
            Taste(hero->Name(), card.Had, card.Data, {Goods::Hero, card.HeroId, 1});
        }
        return true;
    }

    bool SkinTrials(const auto& cards) {
        for (const auto& card : cards) {
            const auto* const skin = SkinItemDataMgr::Instance().GetSkinItemData(card.SkinId);
            if (!skin) return false;
            Taste(skin->Name(), card.Had, card.Data, {Goods::Skin, card.SkinId, 1, {}, use.skinCardIcon});
        }
        return true;
    }

    bool Heroes(const auto& cards) {
        for (const auto& card : cards) {
            const auto* const hero = HeroItemDataMgr::Instance().GetHeroItemData(card.HeroId);
            if (!hero) return false;
            Exchange(hero->Name(), card.Had, card.Data, {Goods::Hero, card.HeroId, 1}, "Bag.UseGetHeroTokens",
                     PropID::HeroFrag);
        }
        return true;
    }

    bool Skins(const auto& cards) {
        for (const auto& card : cards) {
            const auto* const skin = SkinItemDataMgr::Instance().GetSkinItemData(card.SkinId);
            if (!skin) return false;
            Exchange(skin->Name(), card.Had, card.Data, {Goods::Skin, card.SkinId, 1, {}, use.skinCardIcon},
                     "Bag.UseGetSkinTokens", PropID::SkinFrag);
        }
        return true;
    }

    void Extra(const GameMsg::ItemUseGoods& goods) {
        const auto type = ShopItemType(goods.Type);
        auto row = ItemHelper::CreateItemData(type, goods.Data, goods.Num, goods.Had, use.skinCardIcon);
        if (!row) return;
        const bool isTrial = goods.Had == 2 || goods.Had == 3;
        const auto setWindow = [&](int heroType, int window) {
            result.showHeroType = heroType;
            result.showHeroId = row->getItemId;
            result.multiUseShowGetCacheType = window;
        };
        if (type == ShopItemType::Hero && goods.Had != 1) setWindow(1, UseShowGetCache::HeroGet);
        if (type == ShopItemType::Skin && goods.Had != 1) setWindow(2, UseShowGetCache::SkinGet);
        if (isTrial && (type == ShopItemType::EyeSkin || type == ShopItemType::Pet)) {
            result.multiUseShowGetCacheType = UseShowGetCache::TipShow;
            const auto* const eyeSkin =
                type == ShopItemType::EyeSkin ? PropItemDataMgr::Instance().Get(goods.Data) : nullptr;
            result.key = eyeSkin ? LocalText(goods.Had == 2 ? "Bag.HeroTaste" : "Bag.HeroDefaultTaste",
                                             eyeSkin->Name(), goods.Num)
                                 : "";
        }
        result.lstGetItemData.push_back(std::move(*row));
    }

    void Gift(const GameMsg::ItemUseGoods& goods) {
        const auto type = ShopItemType(goods.Type);
        if (auto row = ItemHelper::CreateItemData(type, goods.Data, goods.Num))
            result.lstGetItemData.push_back(std::move(*row));
        const std::string number = " × " + std::to_string(goods.Num);
        const auto setText = [&](const std::string& text) { result.key = LocalText("GetGifHint", text); };
        const auto named = [&](const auto* found, const auto& name) {
            if (found) setText(name(*found) + number);
        };
        switch (type) {
        case ShopItemType::Diamond: return setText(LocalText("Dan.Diamond") + number);
        case ShopItemType::Gold: return setText(LocalText("Lobby.Gold", goods.Num));
        case ShopItemType::Exp: return setText(LocalText("Lobby.Exp", goods.Num));
        case ShopItemType::Prop:
            return named(PropItemDataMgr::Instance().Get(goods.Data), [](auto& prop) { return prop.Name(); });
        case ShopItemType::Hero:
            return named(HeroItemDataMgr::Instance().GetHeroItemData(goods.Data),
                         [](auto& hero) { return hero.Name(); });
        case ShopItemType::Pet:
            return named(PetItemDataMgr::Instance().Get(goods.Data), [](auto& pet) { return pet.Name(); });
        case ShopItemType::Rune:
            if (const auto* const rune = RuneItemDataMgr::Instance().GetRuneItemData(goods.Data))
                result.key = LocalText("GetGifHint.Rune", rune->level,
                                       RunePageAttr{rune->runeMainAttribute.attributeType}.RuneAttrName(),
                                       rune->Name(), goods.Num);
            return;
        default: return;
        }
    }
};
}   // namespace

template <class Answer>
std::optional<UseShowGetCache> UseShowGetCache::Create(const Answer& answer, const MultiUseCache& use) {
    Builder builder{use};
    UseShowGetCache& result = builder.result;
    const std::string used = LocalText("Bag.UsePropSuccess", use.curUserName);
    if (answer.Code != 0) {
        result.key = LocalText(std::to_string(answer.Code));
        result.multiUseShowGetCacheType = TipShow;
        return result;
    }
    bool isKnown = true;
    if (!answer.ExtItem.empty()) {
        for (const auto& goods : answer.ExtItem) builder.Extra(goods);
    } else if (answer.HasEyeSkinTaste) {
        isKnown = builder.EyeSkinTrials(answer.EyeSkinTaste);
    } else if (answer.HasPetTaste) {
        isKnown = builder.PetTrials(answer.PetTaste);
    } else if (answer.HasHeroTaste) {
        isKnown = builder.HeroTrials(answer.HeroTaste);
    } else if (answer.HasSkinTaste) {
        isKnown = builder.SkinTrials(answer.SkinTaste);
    } else if (answer.HasHeroExchange) {
        isKnown = builder.Heroes(answer.HeroExchange);
    } else if (answer.HasSkinExchange) {
        isKnown = builder.Skins(answer.SkinExchange);
    } else if (answer.HasHeadFrameOwe) {
        result.key = used;
        if (answer.HeadFrameEmoney > 0) {
            if (answer.HeadFrameOwe == 0) result.multiUseShowGetCacheType |= TipShow;
            result.lstGetItemData.push_back({Goods::Prop, PropID::Pebble, answer.HeadFrameEmoney});
        }
    } else if (answer.HasGift) {
        for (const auto& goods : answer.Gift) builder.Gift(goods);
    } else {
        result.key = used;
        result.multiUseShowGetCacheType = TipShow;
    }
    if (!isKnown) return {};
    if (answer.IsNew == 1) {
        result.key = used;
        result.multiUseShowGetCacheType |= TipShow;
    }
    return result;
}

template std::optional<UseShowGetCache> UseShowGetCache::Create(const GameMsg::ItemUseResponse&,
                                                                const MultiUseCache&);
template std::optional<UseShowGetCache>
UseShowGetCache::Create(const GameMsg::ItemUseGroupItemResponse::_Res&, const MultiUseCache&);

// Returns one entry per window.
static std::deque<UseShowGetCache>
RebuildLsMultiUseShowGetCache(const std::vector<UseShowGetCache>& results) {
    using enum UseShowGetCache::MultiUseShowGetCacheType;
    std::deque<UseShowGetCache> windows;
    const auto add = [&](const UseShowGetCache& result, int type) -> UseShowGetCache& {
        windows.push_back({.multiUseShowGetCacheType = type, .subIndex = result.subIndex});
        return windows.back();
    };
    for (const UseShowGetCache& result : results) {
        const int types = result.multiUseShowGetCacheType;
        for (const int type : {HeroGet, SkinGet})
            if (types & type) add(result, type).showHeroId = result.showHeroId;
        if (types & TipShow && !result.key.empty()) add(result, TipShow).key = result.key;
        if (types & TipShow && result.key.empty())
            for (const GetItemData& row : result.lstGetItemData) add(result, TipShow).key = *row.newName;
        if (types & ItemGet && !result.lstGetItemData.empty()) {
            const auto items =
                std::ranges::find(windows, int(ItemGet), &UseShowGetCache::multiUseShowGetCacheType);
            auto& rows = (items == windows.end() ? add(result, ItemGet) : *items).lstGetItemData;
            rows.insert(rows.end(), result.lstGetItemData.begin(), result.lstGetItemData.end());
        }
    }
    return windows;
}

void UseResults::Show(const GameMsg::ItemUseResponse& answer, const MultiUseCache& use) {
    int useType = use.curUseType;
    if (useType == 0)
        for (const auto& goods : answer.Gift)
            if (const PropItemData* const item = PropItemDataMgr::Instance().Get(goods.Data)) {
                useType = item->useType;
                break;
            }
    const auto done = bind<&UseResults::OnGetItemFinalOkCallBack>(this);
    switch (useType) {
    case PropItemData::Rename: return Window::Hint(LocalText("Bag.ChangeNameSuccess"), 2, done);
    case PropItemData::UseInBag:
    case PropItemData::ConsumableGift:
    case PropItemData::OptionalReward: break;
    default: return;
    }
    const auto result = UseShowGetCache::Create(answer, use);
    if (!result) return;
    if (result->multiUseShowGetCacheType == UseShowGetCache::TipShow) {
        windows_ = RebuildLsMultiUseShowGetCache({*result});
        return ShowGet_Multi_From_List();
    }
    if (result->lstGetItemData.empty()) {
        if (!result->key.empty()) Window::Hint(result->key, 2, done);
        return;
    }
    ShowRows(result->lstGetItemData,
             [done = Answer<>(done), type = result->showHeroType, id = result->showHeroId] {
                 if (type == 2) return Window::GetHeroSkinHint(id, done);
                 if (type == 1) return Window::GetHeroHint(id, done);
                 done();
             });
    if (answer.IsNew == 1) Window::Hint(LocalText("Bag.UsePropSuccess", use.curUserName));
}

void UseResults::ShowVoicePackage(const GameMsg::ItemUseResponse& answer, const std::string& name) {
    int pebbleCount = 0;
    bool isOwned = false, isReceived = false;
    for (const auto& voice : answer.VoicePackage) {
        isReceived |= voice.Had == 2 || voice.Had == 3;
        if (voice.Had != 1) continue;
        isOwned = true;
        pebbleCount += voice.Data;
    }
    const auto done = bind<&UseResults::OnGetItemFinalOkCallBack>(this);
    if (isOwned) return ShowRows({{Goods::Prop, PropID::Pebble, pebbleCount}}, done);
    if (isReceived) Window::Hint(LocalText("Bag.UsePropSuccess", name), 0.8f, done);
}

void UseResults::ShowGroup(std::vector<UseShowGetCache> results) {
    windows_ = RebuildLsMultiUseShowGetCache(results);
    std::ranges::stable_sort(windows_, [](const auto& a, const auto& b) {
        return std::pair(-a.multiUseShowGetCacheType, a.subIndex) <
               std::pair(-b.multiUseShowGetCacheType, b.subIndex);
    });
    ShowGet_Multi_From_List();
}

void UseResults::ShowRows(std::vector<GetItemData> rows, const Answer<>& ok) {
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                         .itemData = std::move(rows),
                         .okCallBack = ok});
}

void UseResults::ShowGet_Multi_From_List() {
    if (windows_.empty()) return OnGetItemFinalOkCallBack();
    const UseShowGetCache head = windows_.front();
    const int type = head.multiUseShowGetCacheType;
    const int left = int(std::ranges::count(windows_, type, &UseShowGetCache::multiUseShowGetCacheType));
    const auto next = bind<&UseResults::ShowNext>(this);
    switch (type) {
    case UseShowGetCache::ItemGet:
        return ShowRows(head.lstGetItemData, bind<&UseResults::OnGetItemFinalOkCallBack>(this));
    case UseShowGetCache::TipShow: return Window::Hint(head.key, 1, next);
    // The rewards are already counted as owned, so several are numbered up to the current total.
    case UseShowGetCache::SkinGet:
        return Window::GetHeroSkinHint(head.showHeroId, next,
                                       SummonerUserHeroManager::Instance().OwnSkinCount() - left + 1);
    default:
        return Window::GetHeroHint(head.showHeroId, next,
                                   SummonerUserHeroManager::Instance().OwnHeroCount() - left + 1);
    }
}

void UseResults::ShowNext() {
    if (!windows_.empty()) windows_.pop_front();
    ShowGet_Multi_From_List();
}

void UseResults::OnGetItemFinalOkCallBack() {
    if (actStack_.empty()) return;
    const Answer<> action = std::move(actStack_.back());
    actStack_.pop_back();
    action();
}
