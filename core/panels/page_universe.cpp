/*
 * Keeps the open pages of a scene on a stack and moves the focus among them. Opening a page takes
 * it from `reusable_` or creates it, and going back puts it there again under its name. Both first
 * take the focus away, then change the stack, and then focus the new top page.
 */
#include "core/panels/page_universe.h"
#include "core/app/scene_universe.h"

Ref<PageUniverse> PageUniverse::Create(const std::string& pageName) {
    auto page = make<PageUniverse>(pageName);
    page->Initialize();
    return page;
}

void PageUniverse::OnInit() { mgr_ = std::make_unique<UIUniverseMgr>(*this); }
void PageUniverse::OnStart() { ShowUI(name_, nullptr, {}); }
void PageUniverse::OnEnd() { mgr_->HideAll(); }

void PageUniverse::Dispose() {
    // Keeps the page alive to the end, even if the last other reference is dropped during the
    // steps below.
    const Ref<PageUniverse> alive = this;
    mgr_ = nullptr;
    BaseUniverse::Dispose();
}

UIUniverse* PageUniverse::ShowUI(const std::string& uiName, RectObject* mount, const Intent& intent) {
    return mgr_->ShowUI(uiName, mount, intent);
}

void PageUniverse::HideUI(const std::string& uiName) {
    if (uiName != name_) return mgr_->HideUI(uiName);
    if (SceneUniverse* const scene = FindParent<SceneUniverse>()) scene->Back();
}

bool PageUniverse::DestroyUI(const std::string& uiName) { return mgr_->DestroyUI(uiName); }

PageUniverseManager::~PageUniverseManager() {
    // The stack is emptied before the pages are disposed, so calls that come back from them find
    // no pages in it.
    for (const Ref<PageUniverse>& page : std::exchange(pageStack_, {})) page->Dispose();
    UnloadNotimportantPages();
}

// Only the focused page is a child of the scene, and so only that one runs.
void PageUniverseManager::Focus(const Ref<PageUniverse>& page) {
    // Repeats because another page may have got the focus in the meantime, which then has to go
    // too.
    while (const Ref<PageUniverse> old = focusPage_) {
        context_.RemoveChild(old);   // panels that are hidden by this may open another page
        if (focusPage_ == old) focusPage_ = nullptr;
    }
    focusPage_ = page;
    if (page) context_.AddChild(page);
}

void PageUniverseManager::AddNew(const std::string& pageName) {
    // Comes before the lookup, since hiding the old page can change the stack and `reusable_`.
    Focus(nullptr);
    const auto waiting = reusable_.find(pageName);
    const Ref<PageUniverse> page =
        waiting == reusable_.end() ? PageUniverse::Create(pageName) : waiting->second;
    reusable_.erase(pageName);
    pageStack_.push_back(page);
    Focus(page);
}

// Pages in between are skipped without getting the focus: from A, B, C, a count of 2 stores C and
// B and focuses A. A count beyond the stack empties it and leaves no page focused.
void PageUniverseManager::Back(int count) {
    if (count < 1 || pageStack_.empty()) return GameLogging::Error("There is no page to go back to");
    Focus(nullptr);
    for (; count > 0 && !pageStack_.empty(); --count) {
        reusable_[pageStack_.back()->Name()] = pageStack_.back();
        pageStack_.pop_back();
    }
    if (!pageStack_.empty()) Focus(pageStack_.back());
}

void PageUniverseManager::Back() {
    if (pageStack_.size() >= 2) Back(1);
}

void PageUniverseManager::OnEnd() { Back(int(pageStack_.size())); }

int PageUniverseManager::FindAtStack(std::string_view pageName) const {
    for (std::size_t i = 0; i < pageStack_.size(); ++i)
        if (pageStack_[pageStack_.size() - 1 - i]->Name() == pageName) return int(i);
    return -1;
}

bool PageUniverseManager::Has(bool (*isWanted)(const std::string& name)) const {
    return std::ranges::any_of(pageStack_, isWanted, &PageUniverse::Name);
}

void PageUniverseManager::SwitchPage(const std::string& pageName) {
    // The index counts from the top, so it is also the number of pages to leave. At 0 the page is
    // already on top and nothing happens.
    const int stackIndex = FindAtStack(pageName);
    if (stackIndex < 0)
        AddNew(pageName);
    else if (stackIndex > 0)
        Back(stackIndex);
}

void PageUniverseManager::UnloadNotimportantPages() {
    const auto waiting = std::exchange(reusable_, {});
    for (const auto& [name, page] : waiting) page->Dispose();
}
