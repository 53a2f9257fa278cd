#pragma once
#include "core/panels/windows/window.h"
#include "net/messages/item_use.h"
#include <deque>

// An item that the player uses: what the windows need to know of it when the server has answered.
struct MultiUseCache {
    int curBagId = 0, curUseType = 0, curUseNum = 0;
    std::string curUserName;   // the item's
    MaybeText skinCardIcon;    // of a card for a skin, whose picture stands for the skin
};

// What using an item gave, as the player is told of it.
struct UseShowGetCache {
    enum MultiUseShowGetCacheType { ItemGet = 1, TipShow = 2, SkinGet = 4, HeroGet = 8 };

    std::vector<GameUI::GetItemData> lstGetItemData;
    int showHeroType = 0, showHeroId = 0;   // 1: a hero, 2: a skin that has a window of its own
    std::string key;                        // the hint
    int multiUseShowGetCacheType = ItemGet;
    int subIndex = 0;   // which of several uses

    // What the player got, of both kinds of answers. None: a hero, skin or pet isn't in the tables.
    template <class Answer>
    static std::optional<UseShowGetCache> Create(const Answer& answer, const MultiUseCache& use);
};

// Tells the player what came of using items, one window after the other. Then it is the turn of whoever
// started it: the OK of the window from which he used what he had got.
class UseResults : public Object {
public:
    void Show(const GameMsg::ItemUseResponse& answer, const MultiUseCache& use);
    void ShowVoicePackage(const GameMsg::ItemUseResponse& answer, const std::string& name);
    // Heroes come first, then skins, hints, and last all items in one window.
    void ShowGroup(std::vector<UseShowGetCache> results);

    void SetGetItemFinalOkCallBack(const GameUI::Answer<>& action) { actStack_.push_back(action); }
    void OnGetItemFinalOkCallBack();
    GameUI::Answer<> NextFinalOk() const { return actStack_.empty() ? GameUI::Answer<>() : actStack_.back(); }

private:
    void ShowRows(std::vector<GameUI::GetItemData> rows, const GameUI::Answer<>& ok);
    void ShowGet_Multi_From_List();
    void ShowNext();

    std::deque<UseShowGetCache> lsMultiUseShowGetCache_;   // a window each
    std::vector<GameUI::Answer<>> actStack_;
};
