/*
 * Turns the server's answer to using an item into result windows and shows them one after another.
 * UseShowGetCache::Create fills a Builder from the first part of the answer that is present, which
 * yields rows, a hint text and window flags. Show displays one result directly or, like ShowGroup,
 * has it split into the queue windows_. Hint, skin and hero windows from the queue get ShowNext as
 * their callback, which removes the front entry and opens the next. The item window, or an empty
 * queue, ends the chain by running the callback that was stored last.
 */
#include "lobby/items/use_results.h"
#include "engine/text/localization.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/goods_look.h"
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

    // A row whose id is already listed only raises the number there: 2 and then 3 of one item give
    // a single row of 5. The name and icon of the first row stay.
    void Merge(GetItemData row) {
        for (GetItemData& entry : result.lstGetItemData)
            if (entry.getItemId == row.getItemId) return void(entry.number += row.number);
        result.lstGetItemData.push_back(std::move(row));
    }

    // Replaces the TipShow that Create sets for eye skins and pets, so that the pebbles appear as
    // a row. Two cards worth 30 and 20 merge into one row of 50.
    void Pebbles(const std::string& name, int count) {   // compensation for something already owned
        result.multiUseShowGetCacheType = UseShowGetCache::ItemGet;
        result.key = LocalText("Bag.UseGetTokens", name, count);
        Merge({Goods::Prop, PropID::Pebble, count});
    }

    // Cards that lend something. False if the client doesn't know what one of them is for.
    template <class Card> bool Trials(Goods kind, const auto& cards, int Card::* id) {
        for (const Card& card : cards) {
            const auto look = LookOf(kind, card.*id);
            // Create then drops the whole result, including the rows of the cards before this one.
            if (!look) return false;
            // The meaning of Data depends on Had: with 1 it is a number of pebbles, with 2 or 3
            // the days of the loan.
            if (card.Had == 1)
                Pebbles(look->name, card.Data);
            else if (card.Had != 2 && card.Had != 3)
                Merge({});
            else
                Lend(*look, card.Had, card.Data);
        }
        return true;
    }

    void Lend(const GoodsLook& look, int had, int days) {
        const char* const hint = had == 2 ? "Bag.HeroTaste" : "Bag.HeroDefaultTaste";
        const bool isLamp = look.kind == Goods::Prop;   // its row is the hint
        result.key = isLamp ? "" : LocalText(hint, look.name, days);
        // A Prop's row carries the complete hint as its name, which RebuildLsMultiUseShowGetCache
        // shows as one hint per row. Other kinds get a short name here, and their hint is in key.
        Merge({look.kind, look.id, 1,
               LocalText(isLamp ? "Bag.HeroDefaultTaste" : "Lobby.TasteCard", look.name, days),
               IconOf(look)});
    }

    // Cards that give something. False as above.
    template <class Card> bool Gifts(Goods kind, const auto& cards, int Card::* id) {
        for (const Card& card : cards) {
            const auto look = LookOf(kind, card.*id);
            if (!look) return false;
            const bool isHero = kind == Goods::Hero;
            // Something already owned is paid out as fragments, with Data as their number.
            // showHeroType isn't touched, so if this holds for all cards, no hero or skin window
            // follows the rows.
            if (card.Had != 0) {
                result.key = LocalText(isHero ? "Bag.UseGetHeroTokens" : "Bag.UseGetSkinTokens", look->name,
                                       card.Data);
                Merge({Goods::Prop, isHero ? PropID::HeroFrag : PropID::SkinFrag, card.Data});
                continue;
            }
            result.key = LocalText("GetGifHint", look->name);
            // Lets Show open the window of the hero or skin after the rows. With several cards the
            // last one given counts.
            result.showHeroType = isHero ? 1 : 2;
            result.showHeroId = look->id;
            Merge({kind, look->id, 1, {}, IconOf(*look)});
        }
        return true;
    }

    MaybeText IconOf(const GoodsLook& look) const {
        return look.kind == Goods::Skin ? use.skinCardIcon : MaybeText();
    }

    void Extra(const GameMsg::ItemUseGoods& goods) {
        const auto type = ShopItemType(goods.Type);
        auto row = ItemHelper::CreateItemData(type, goods.Data, goods.Num, goods.Had, use.skinCardIcon);
        // A good that the tables lack is left out and the others are still shown, whereas Trials
        // and Gifts give up the whole result.
        if (!row) return;
        const bool isTrial = goods.Had == 2 || goods.Had == 3;
        // Replaces the default ItemGet, so that in a group this result opens the hero's or skin's
        // window and its rows stay out of the item window, unless a later good sets the type
        // again.
        const auto setWindow = [&](int heroType, int window) {
            result.showHeroType = heroType;
            result.showHeroId = row->getItemId;
            result.multiUseShowGetCacheType = window;
        };
        // With Had 1 CreateItemData has made a row for a loan of Num days, so the window for a new
        // hero or skin is left out.
        if (type == ShopItemType::Hero && goods.Had != 1) setWindow(1, UseShowGetCache::HeroGet);
        if (type == ShopItemType::Skin && goods.Had != 1) setWindow(2, UseShowGetCache::SkinGet);
        // A pet's hint is taken from the row's newName, which CreateItemData fills in for the same
        // values of Had, 2 and 3. The two conditions have to stay in step.
        if (isTrial && (type == ShopItemType::EyeSkin || type == ShopItemType::Pet)) {
            result.multiUseShowGetCacheType = UseShowGetCache::TipShow;
            result.key = type == ShopItemType::Pet
                             ? ""
                             : LocalText(goods.Had == 2 ? "Bag.HeroTaste" : "Bag.HeroDefaultTaste",
                                         LookOf(type, goods.Data)->name, goods.Num);
        }
        // The row is moved away last, because setWindow reads its id.
        result.lstGetItemData.push_back(std::move(*row));
    }

    void Gift(const GameMsg::ItemUseGoods& goods) {
        const auto type = ShopItemType(goods.Type);
        const auto look = LookOf(type, goods.Data);
        if (!look) return;
        result.lstGetItemData.push_back({look->kind, look->id, goods.Num});
        const auto setText = [&](const std::string& text) { result.key = LocalText("GetGifHint", text); };
        // Gold and experience have texts that include the amount; other goods show name and
        // number, as in "name × 3". Each gift overwrites key, so several gifts leave the text of
        // the last, though all have rows.
        switch (type) {
        case ShopItemType::Gold: return setText(LocalText("Lobby.Gold", goods.Num));
        case ShopItemType::Exp: return setText(LocalText("Lobby.Exp", goods.Num));
        case ShopItemType::Rune: {
            const RuneItemData& rune = *RuneItemDataMgr::Instance().GetRuneItemData(look->id);
            result.key = LocalText("GetGifHint.Rune", rune.level,
                                   RunePageAttr{rune.runeMainAttribute.attributeType}.RuneAttrName(),
                                   look->name, goods.Num);
            return;
        }
        default: return setText(Format("{0} × {1}", look->name, goods.Num));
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
        // The code itself is the name of the text: 1203 looks up "1203".
        result.key = LocalText(std::to_string(answer.Code));
        result.multiUseShowGetCacheType = TipShow;
        return result;
    }
    bool isKnown = true;
    // Only the first part present is read, in the order of these branches. An answer with both
    // ExtItem and Gift shows just the goods in ExtItem.
    if (!answer.ExtItem.empty()) {
        for (const auto& goods : answer.ExtItem) builder.Extra(goods);
    } else if (answer.HasEyeSkinTaste) {
        // Set before Trials, because Pebbles may change the type to ItemGet. Set afterwards, it
        // would turn the row of pebbles into a mere hint.
        result.multiUseShowGetCacheType = TipShow;
        isKnown = builder.Trials(Goods::Prop, answer.EyeSkinTaste, &GameMsg::ItemUseSkin::SkinId);
    } else if (answer.HasPetTaste) {
        result.multiUseShowGetCacheType = TipShow;
        isKnown = builder.Trials(Goods::Pet, answer.PetTaste, &GameMsg::ItemUsePet::PetId);
    } else if (answer.HasHeroTaste) {
        isKnown = builder.Trials(Goods::Hero, answer.HeroTaste, &GameMsg::ItemUseHero::HeroId);
    } else if (answer.HasSkinTaste) {
        isKnown = builder.Trials(Goods::Skin, answer.SkinTaste, &GameMsg::ItemUseSkin::SkinId);
    } else if (answer.HasHeroExchange) {
        isKnown = builder.Gifts(Goods::Hero, answer.HeroExchange, &GameMsg::ItemUseHero::HeroId);
    } else if (answer.HasSkinExchange) {
        isKnown = builder.Gifts(Goods::Skin, answer.SkinExchange, &GameMsg::ItemUseSkin::SkinId);
    } else if (answer.HasHeadFrameOwe) {
        result.key = used;
        if (answer.HeadFrameEmoney > 0) {
            // ItemGet is kept, so the type becomes 1 | 2 = 3 and a group shows both the hint and
            // the pebbles.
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
    // Adds a hint to what is shown anyway: ItemGet becomes 1 | 2 = 3, while a result that is
    // TipShow already stays 2 and only changes its text.
    if (answer.IsNew == 1) {
        result.key = used;
        result.multiUseShowGetCacheType |= TipShow;
    }
    return result;
}

// The template's body is visible only in this source file, so each type of answer that callers
// elsewhere pass needs an instantiation here, or linking fails.
template std::optional<UseShowGetCache> UseShowGetCache::Create(const GameMsg::ItemUseResponse&,
                                                                const MultiUseCache&);
template std::optional<UseShowGetCache>
UseShowGetCache::Create(const GameMsg::ItemUseGroupItemResponse::_Res&, const MultiUseCache&);

// Returns one entry per window.
static std::deque<UseShowGetCache>
RebuildLsMultiUseShowGetCache(const std::vector<UseShowGetCache>& results) {
    using enum UseShowGetCache::MultiUseShowGetCacheType;
    // One result can open several windows, but the rows of all results are gathered in a single
    // ItemGet window.
    std::deque<UseShowGetCache> windows;
    const auto add = [&](const UseShowGetCache& result, int type) -> UseShowGetCache& {
        windows.push_back({.multiUseShowGetCacheType = type, .subIndex = result.subIndex});
        return windows.back();
    };
    for (const UseShowGetCache& result : results) {
        // The flags are tested one by one: 10 is HeroGet | TipShow, which gives a hero window and
        // a hint.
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
    // An item without a use type is treated like the first of its gifts that the prop table has.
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
    // Has to match exactly: 3, which is ItemGet | TipShow, goes on to the item window below.
    if (result->multiUseShowGetCacheType == UseShowGetCache::TipShow) {
        windows_ = RebuildLsMultiUseShowGetCache({*result});
        return ShowGet_Multi_From_List();
    }
    if (result->lstGetItemData.empty()) {
        if (!result->key.empty()) Window::Hint(result->key, 2, done);
        return;
    }
    // OK in the item window opens the window of the new hero or skin, which takes over done. The
    // final callback thus runs after the last window.
    ShowRows(result->lstGetItemData,
             [done = Answer<>(done), type = result->showHeroType, id = result->showHeroId] {
                 if (type == 2) return Window::GetHeroSkinHint(id, done);
                 if (type == 1) return Window::GetHeroHint(id, done);
                 done();
             });
    // Gets no callback, as done already belongs to the item window and would otherwise run twice.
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
    // Pebbles take precedence: two owned voices worth 10 and 20 and a new one show a single row of
    // 30 and no hint.
    if (isOwned) return ShowRows({{Goods::Prop, PropID::Pebble, pebbleCount}}, done);
    if (isReceived) Window::Hint(LocalText("Bag.UsePropSuccess", name), 0.8f, done);
}

void UseResults::ShowGroup(std::vector<UseShowGetCache> results) {
    windows_ = RebuildLsMultiUseShowGetCache(results);
    // Each entry now has a single flag, and negating it sorts 8, 4, 2, 1. ItemGet has to be last
    // because its window ends the chain. Several hints from one item share a subIndex, and the
    // stable sort keeps their order.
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
    // Counts this window too. With 20 heroes owned, three of them new, left is 3, 2 and 1, which
    // numbers them 18, 19 and 20.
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
    // Taken off the stack before it runs, so that it can store another callback or lead back here
    // without being called twice.
    const Answer<> action = std::move(actStack_.back());
    actStack_.pop_back();
    action();
}
