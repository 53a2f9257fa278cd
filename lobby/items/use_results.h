#pragma once
#include "core/panels/windows/window.h"
#include "protocol/messages/item_use.h"
#include <deque>

// An item being used: what the result windows need to know about it.
struct MultiUseCache {
    int curBagId = 0, curUseType = 0, curUseNum = 0;
    std::string curUserName;   // the item's name
    MaybeText skinCardIcon;    // icon of a skin card, shown in place of the skin's
};

// The result of using an item, as shown to the player.
struct UseShowGetCache {
    enum MultiUseShowGetCacheType { ItemGet = 1, TipShow = 2, SkinGet = 4, HeroGet = 8 };

    std::vector<GameUI::GetItemData> lstGetItemData;
    int showHeroType = 0, showHeroId = 0;   // 1: a hero, 2: a skin, each with its own window
    std::string key;                        // the hint's text
    int multiUseShowGetCacheType = ItemGet;
    int subIndex = 0;   // index within the group of items used

    // Reads either kind of response. Returns nothing if the tables lack the hero, skin or pet.
    template <class Answer>
    static std::optional<UseShowGetCache> Create(const Answer& answer, const MultiUseCache& use);
};

// Shows the results of using items, one window after another. Finally it calls the OK callback of the window
// from which the player used a reward, if any.
class UseResults : public Object {
public:
    void Show(const GameMsg::ItemUseResponse& answer, const MultiUseCache& use);
    void ShowVoicePackage(const GameMsg::ItemUseResponse& answer, const std::string& name);
    // Shows heroes first, then skins, then hints, and finally all items in one window.
    void ShowGroup(std::vector<UseShowGetCache> results);

    void SetGetItemFinalOkCallBack(const GameUI::Answer<>& action) { actStack_.push_back(action); }
    void OnGetItemFinalOkCallBack();

    GameUI::Answer<> FinalOkCallback() const {
        return actStack_.empty() ? GameUI::Answer<>() : actStack_.back();
    }

private:
    void ShowRows(std::vector<GameUI::GetItemData> rows, const GameUI::Answer<>& ok);
    void ShowGet_Multi_From_List();
    void ShowNext();

    std::deque<UseShowGetCache> windows_;   // one entry per window
    std::vector<GameUI::Answer<>> actStack_;
};
