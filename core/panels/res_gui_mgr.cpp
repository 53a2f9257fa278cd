/*
 * Shows developers, as pages of plain text, which assets, bundles or loads the client holds. Lines
 * builds the text for one category: the totals first, then the entries that pass the filter.
 * OnUpdate calls it anew each time and shows the page given by page_. The handlers for tabs and
 * paging just change guiType_ and page_, so their effect appears with the next update.
 */
#include "core/panels/res_gui_mgr.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/unload_center.h"
#include <malloc.h>

using namespace GameUI;

namespace {
constexpr std::size_t rowsPerPage = 20;
Weak<UIPanel> shown;
double Megabytes(std::size_t bytes) { return double(bytes) / (1 << 20); }
}   // namespace

void ResGUIMgr::Open(bool open) {
    // Asking for the state that is already there does nothing, so a second Open(true) doesn't
    // stack another panel.
    if (open == bool(shown)) return;
    if (open)
        shown = ShowPanel("ResGUI", make<ResGUIMgr>()).get();
    else
        UIComponent::RecycleUIComponent(shown.get());
}

std::vector<std::string> ResGUIMgr::Lines(GUIType type, std::string_view filter) {
    // Indexed by the asset's Type(), so the order must follow that enum, and a new value there
    // needs a name here.
    static constexpr const char* types[] = {"Resources", "EditorResources", "AssetBundle", "HttpResources"};
    std::vector<std::string> lines(1);
    // The filter is case-sensitive and is compared with the path part, not with the details after
    // it. An empty filter matches each entry. The totals in lines[0] don't depend on it.
    const auto add = [&](const std::string& text, const std::string& rest) {
        if (text.find(filter) != text.npos) lines.push_back(text + "   " + rest);
    };
    const AssetCacheCenter& assets = ResourcesMgr::Instance().Assets();
    const auto& bundles = AssetBundleManifest::Instance().Entities();
    switch (type) {
    case GUIType::Asset: {
        // These are figures of the C allocator: uordblks is what is in use in its heap, arena plus
        // hblkhd what it took from the system.
        const auto memory = mallinfo2();
        lines[0] = Format("AssetCount:{0}   MonoUsedSize:{1:F2}   TotalAllocatedMemory:{2:F2}",
                          assets.Entities().size(), Megabytes(memory.uordblks),
                          Megabytes(memory.arena + memory.hblkhd));
        for (const auto& [key, entity] : assets.Entities())
            add("Path:" + key.first, Format("AssetType:{0}   ReferenceCount:{1}",
                                            types[int(entity.asset->Type())], entity.references));
        break;
    }
    case GUIType::AssetBundle:
        lines[0] = Format("Unload Count:{0}   AssetBundle Count:{1}", UnloadCenter::Instance().Count(),
                          bundles.size());
        for (const auto& [key, bundle] : bundles)
            add("Path:" + bundle.FileName(),
                Format("ReferenceCount:{0}   LockCount:{1}", bundle.ReferenceCount(), bundle.LockCount()));
        break;
    case GUIType::LoadingTask:
        lines[0] = Format("LoadingTask Count:{0}", assets.Loading().size());
        for (const auto& [id, load] : assets.Loading())
            add("Path:" + load.path, Format("LoadID:{0}   LoadType:{1}", id, ToString(load.loadType)));
    }
    return lines;
}

void ResGUIMgr::OnInit(UIPanel&) {
    for (UIButton* tab : {assetButton.get(), bundleButton.get(), loadingButton.get()})
        tab->onClick.Add(bind<&ResGUIMgr::OnTab>(this));
    nextButton->onClick.Add(bind<&ResGUIMgr::OnNext>(this));
    unloadButton->onClick.Add(bind<&ResGUIMgr::OnUnload>(this));
}

void ResGUIMgr::OnTab(UIButton& tab) {
    guiType_ = &tab == assetButton.get()    ? GUIType::Asset
               : &tab == bundleButton.get() ? GUIType::AssetBundle
                                            : GUIType::LoadingTask;
    page_ = 0;
}

void ResGUIMgr::OnUnload() {
    ResourcesMgr::Instance().Assets().UnloadUnused();
    AssetBundleManifest::Instance().UnloadUnusedAssetBundle();
}

void ResGUIMgr::OnUpdate() {
    const std::string& filter = filterInput->Text();
    std::vector<std::string> lines = Lines(guiType_, filter);
    if (!filter.empty()) lines[0] += Format("   searchCount:{0}", lines.size() - 1);
    // Rounds up without counting the totals line: 41 entries give (41 + 19) / 20 = 3 pages. At
    // least one page is needed, or the modulo below would divide by zero.
    const std::size_t pages = std::max<std::size_t>((lines.size() - 1 + rowsPerPage - 1) / rowsPerPage, 1);
    // OnNext counts up without a limit, so the page wraps here. It also stays in range when the
    // list shrinks: page 4 of 3 becomes page 1.
    page_ %= pages;
    std::string text = lines[0];
    for (std::size_t i = 1 + page_ * rowsPerPage; i < std::min(lines.size(), 1 + (page_ + 1) * rowsPerPage);
         ++i)
        text += '\n' + lines[i];
    listText->SetText(text);
}
