#pragma once
#include "lobby/runes/rune_pages.h"

// Five runes of one level become a better one. These are the five places for them; the first says which kind
// and level the others need.
struct RuneComposeBagItem {
    Ref<Rune> rune;
    bool InComposeInlayBag = false;   // the copy comes out of a page
};
class RuneComposeDataMgr : public TDataSingleton<RuneComposeDataMgr> {
public:
    std::array<RuneComposeBagItem, 5> RuneCompose;

    void ResetRuneCompose() { RuneCompose = {}; }
    void RemoveRuneCompose(int index) { RuneCompose.at(std::size_t(index)) = {}; }
    int SetEmptyComposeRune(const Ref<Rune>& rune,
                            bool isInComposeInlayBag);   // its place; -1: all are taken
    int GetInComposeRuneNum(const Rune& rune, bool isInInlayBag) const;

protected:
    void OnUnload() override { ResetRuneCompose(); }
};

// Where the runes to be joined come from: what is in pages, and what is free, by its level.
struct RuneComposeBagCategory {
    int Level = 0;   // 0: in pages
    std::vector<Ref<Rune>> lstRunes;
    int Num = 0;   // of all copies
    bool HasNew = false;
    bool IsInlayBagCategory() const { return Level == 0; }
    std::string NameText() const;

    int CountOf(const Rune& rune) const;
    void Fill();   // anew
};
class RuneBagCategoryMgr : public TDataSingleton<RuneBagCategoryMgr> {
public:
    std::array<RuneComposeBagCategory, 6> LstRuneBagCategory{{{0}, {1}, {2}, {3}, {4}, {5}}};
    RuneComposeBagCategory* GetComposeBag(int level);   // null: there is none

protected:
    void OnUnload() override {
        for (auto& bag : LstRuneBagCategory) bag = {bag.Level};
    }
};

// A rune that the player chose, with RUNE_ComposeRuneData.
struct RuneComposeArgs {
    Ref<Rune> rune;
    bool isAutoSet = false;   // the other places are filled, too
    bool isInComposeInlayBag = false;
};
