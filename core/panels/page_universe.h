#pragma once
#include "core/panels/ui_universe_mgr.h"

// A page of a scene: the screen with the same name, and the panels opened on it.
class PageUniverse final : public BaseUniverse, public IUIUniverseMgr {
public:
    static Ref<PageUniverse> Create(const std::string& pageName);
    explicit PageUniverse(std::string name) : name_(std::move(name)) {}

    const std::string& Name() const { return name_; }
    UIUniverse* ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent) override;
    void HideUI(const std::string& uiName) override;   // for its own screen: returns to the page before
    bool DestroyUI(const std::string& uiName) override;
    bool HasUI(const std::string& uiName) const { return mgr_->HasUI(uiName); }
    bool HasWindows() const { return mgr_->Count() > 1; }   // in addition to its own screen
    void Dispose() override;

protected:
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;

private:
    const std::string name_;   // empty if it has no screen of its own
    std::unique_ptr<UIUniverseMgr> mgr_;
};

// The pages of a scene, each opened from the one before. Only the last one runs and is visible; pages that
// the player has left are kept for reuse.
class PageUniverseManager {
public:
    PageUniverseManager(BaseUniverse& scene, std::string mainPageName)
        : context_(scene), mainPageName_(std::move(mainPageName)) {}

    ~PageUniverseManager();

    PageUniverse* FocusPage() const { return focusPage_.get(); }
    bool Has(bool (*isWanted)(const std::string& name)) const;
    void OnStart() { AddNew(mainPageName_); }
    void OnEnd();                                   // leaves all pages
    void AddNew(const std::string& pageName);       // on top of the others
    void SwitchPage(const std::string& pageName);   // returns to an open page, or opens a new one
    void Back(int count);
    void Back();                                        // does nothing on the first page
    int FindAtStack(std::string_view pageName) const;   // 0: the top page; -1: not found
    void UnloadNotimportantPages();                     // pages that are only kept for reuse

private:
    void Focus(const Ref<PageUniverse>& page);

    BaseUniverse& context_;
    const std::string mainPageName_;
    Ref<PageUniverse> focusPage_;
    std::vector<Ref<PageUniverse>> pageStack_;
    OrderedMap<std::string, Ref<PageUniverse>> reusable_;
};
