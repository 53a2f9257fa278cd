#pragma once
#include "base/clear.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/profile/custom_type.h"

enum class GoodsType : int;

// What the player owns for the nameplate, according to the lobby, and what is still marked as new.
class CustomServerManager : public TDataSingleton<CustomServerManager>, public IClear {
public:
    std::vector<int> lsHeadgear;                        // emblems, see GeneralCampData
    std::vector<int> lsCustomNp, lsCustomNpDecorates;   // frames of nameplates, and decorations
    std::vector<std::string> customHead;   // recent photos used as portraits, by their storage keys

    void AddNew(CustomType kind, int id);
    bool RemoveNew(CustomType kind, int id);   // false if it wasn't marked
    bool IsNew(CustomType kind, int id) const;

    // `withPresent` adds the photo in use, if it is missing.
    void SetCustomHeads(std::vector<std::string> photos, bool withPresent);
    static bool GetIsOpenCustomState();   // photos are allowed as portraits, by level or VIP level
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::vector<std::pair<CustomType, int>> new_;
};

// One kind of thing that players show to others: the list of them, and what a tap does. There is one object
// for each kind, and its page shows the list.
class CustomBase : public Object {
public:
    explicit CustomBase(GoodsType store = {}) : store(store) {}
    const GoodsType store;   // the store that sells some of them

    virtual std::vector<int> Sort() const = 0;   // the ids, in their order on the page
    virtual bool IsWorn(int id) const = 0;
    virtual bool IsUsable(int id) const = 0;   // if not, it is locked
    virtual std::string Picture(int) const { return ""; }
    virtual int UnlockingItem(int) const { return 0; }   // an item in the player's bag; 0 if there is none
    virtual bool IsSold(int) const { return false; }
    virtual void Choose(int id) = 0;   // wears or gets it, or shows how to get it
    virtual void OnRefresh() {}        // drops choices that the lobby hasn't confirmed

    std::vector<int> sortList;   // as currently shown
    Weak<GameUI::UIList> list;   // the list on the page
};

class CustomManager : public TSingleton<CustomManager> {
public:
    void Init() override;
    CustomBase& Kind(CustomType kind) const { return *pages_.at(kind); }
    void CreateView(CustomType kind, GameUI::UIList& list);   // called when its page opens
    void OnRefresh(CustomType kind);                          // called after changes
    bool HasNew(CustomType kind) const;
    bool HasNew() const;   // whether anything is new

private:
    std::map<CustomType, Ref<CustomBase>> pages_;
};

// Uses an item, as its row in the bag would. Does nothing if the player has none.
void UseFromBag(int itemId);

namespace GameUI {
// A thing on one of the pages.
class CustomRow : public UIListItemBusiness {
public:
    CustomRow(CustomType kind, const char* newMark);
    void OnRefresh() override;
    void OnSelected(bool selected) override;
    void OnClick() override;

private:
    const CustomType kind_;
    Ctl<UIImage> headImage{this, "HeadImage"}, background{this, "Background"}, signImage{this, "SignImage"},
        lockImage{this, "LockImage", optional}, newImage;
    int id_ = 0;   // 0: none
};

template <CustomType kind> struct CustomRowOf final : CustomRow {
    CustomRowOf()
        : CustomRow(kind, kind == CustomType::Head      ? "NewImgae"
                          : kind == CustomType::HeadBox ? "NewUseImg"
                                                        : "NewHaveImg") {}
};
}   // namespace GameUI
