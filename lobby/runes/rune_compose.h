#pragma once
#include "lobby/runes/rune_pages.h"

// Five runes of one level can be combined into a better one. These are the five places for them; the first
// rune decides which kind and level the others need.
struct RuneComposeBagItem {
    Ref<Rune> rune;
    bool InComposeInlayBag = false;   // the copy is taken from a page
};

class RuneComposeDataMgr : public TDataSingleton<RuneComposeDataMgr> {
public:
    std::array<RuneComposeBagItem, 5> RuneCompose;

    void ResetRuneCompose() { RuneCompose = {}; }
    void RemoveRuneCompose(int index) { RuneCompose.at(index) = {}; }
    // Returns its place; -1 if all are taken.
    int SetEmptyComposeRune(const Ref<Rune>& rune, bool isInComposeInlayBag);
    int GetInComposeRuneNum(const Rune& rune, bool isInInlayBag) const;

protected:
    void OnUnload() override { ResetRuneCompose(); }
};

// A bag to choose runes for combining from: one for runes in pages, and one for the free runes of each level.
struct RuneComposeBagCategory {
    int Level = 0;   // 0: runes in pages
    std::vector<Ref<Rune>> lstRunes;
    int Num = 0;   // total number of copies
    bool HasNew = false;
    bool IsInlayBagCategory() const { return Level == 0; }
    std::string NameText() const;

    int CountOf(const Rune& rune) const;
    void Fill();   // fills it again from scratch
};

class RuneBagCategoryMgr : public TDataSingleton<RuneBagCategoryMgr> {
public:
    std::array<RuneComposeBagCategory, 6> LstRuneBagCategory{{{0}, {1}, {2}, {3}, {4}, {5}}};
    RuneComposeBagCategory* GetComposeBag(int level);   // null if there is none

protected:
    void OnUnload() override {
        for (auto& bag : LstRuneBagCategory) bag = {bag.Level};
    }
};

// A rune that the player has chosen. Argument of RUNE_ComposeRuneData.
struct RuneComposeArgs {
    Ref<Rune> rune;
    bool isAutoSet = false;   // fill the other places, too
    bool isInComposeInlayBag = false;
};
