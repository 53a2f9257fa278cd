#pragma once
#include "base/clear.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/profile/custom_type.h"

enum class GoodsType : int;

// What the lobby says that the player has for his nameplate, and what of it he hasn't looked at yet.
class CustomServerManager : public TDataSingleton<CustomServerManager>, public IClear {
public:
    std::vector<int> lsHeadgear;                        // emblems, see GeneralCampData
    std::vector<int> lsCustomNp, lsCustomNpDecorates;   // frames of nameplates, and decorations
    std::vector<std::string> customHead;   // photos that he had as heads lately, by their keys in the storage

    void AddNew(CustomType kind, int id);
    bool RemoveNew(CustomType kind, int id);   // false: it wasn't
    bool IsNew(CustomType kind, int id) const;

    void SetCustomHeads(std::vector<std::string> photos, bool withPresent);   // with the one that he has now
    static bool GetIsOpenCustomState();   // he may have photos as heads, by his level or VIP level
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::vector<std::pair<CustomType, int>> new_;
};

// A kind of thing that players choose for others to see: what there is, and what becomes of a tap. There is
// one of each, whose list is shown on its page.
class CustomBase : public Object {
public:
    explicit CustomBase(GoodsType store = {}) : store(store) {}
    const GoodsType store;   // that sells some of it

    virtual std::vector<int> Sort() const = 0;   // the ids, in the order in which they are shown
    virtual bool IsWorn(int id) const = 0;
    virtual bool IsUsable(int id) const = 0;   // else it is locked
    virtual std::string Picture(int) const { return ""; }
    virtual int UnlockedBy(int) const { return 0; }   // an item in the player's bag; 0: there is none
    virtual bool IsSold(int) const { return false; }
    virtual void Choose(int id) = 0;   // he wears it, or gets it, or is told how
    virtual void OnRefresh() {}        // the lobby has answered: what it hasn't confirmed doesn't count

    std::vector<int> sortList;   // as it is shown now
    Weak<GameUI::UIList> list;   // there
};

class CustomManager : public TSingleton<CustomManager> {
public:
    void Init() override;
    CustomBase& Kind(CustomType kind) const { return *dicCustomType_.at(kind); }
    void CreateView(CustomType kind, GameUI::UIList& list);   // its page is shown
    void OnRefresh(CustomType kind);                          // something of it has changed
    bool HasNew(CustomType kind) const;
    bool HasNew() const;   // of any kind

private:
    std::map<CustomType, Ref<CustomBase>> dicCustomType_;
};

// Uses an item of the player's bag as its row there does; nothing when he has none.
void UseFromBag(int itemId);

// A thing on such a page.
class CustomRow : public GameUI::UIListItemBusiness {
public:
    CustomRow(CustomType kind, const char* newMark);
    void OnRefresh() override;
    void OnSelected(bool selected) override;
    void OnClick() override;

private:
    template <class T> using Ctl = GameUI::Ctl<T>;
    const CustomType kind_;
    Ctl<GameUI::UIImage> headImage_{this, "HeadImage"}, background_{this, "Background"},
        signImage_{this, "SignImage"}, lockImage_{this, "LockImage", GameUI::optional}, newImage_;
    int id_ = 0;   // 0: none
};
template <CustomType kind> struct CustomRowOf final : CustomRow {
    CustomRowOf()
        : CustomRow(kind, kind == CustomType::Head      ? "NewImgae"
                          : kind == CustomType::HeadBox ? "NewUseImg"
                                                        : "NewHaveImg") {}
};
