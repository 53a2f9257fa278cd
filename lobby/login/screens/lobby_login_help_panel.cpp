/*
 * Loads the help books and shows one as a list of topics next to the text of the selected topic. A
 * row knows just its index; the panel turns it into a topic by asking LobbyHelpDataMgr for the
 * current book each time, instead of keeping a pointer. Selecting a row scrolls back to the top
 * and then fills in the text.
 */
#include "lobby/login/screens/lobby_login_help_panel.h"
#include "core/assets/resources_mgr.h"
#include "core/settings/define_config_mgr.h"
#include "lobby/ports/battle.h"

using namespace GameUI;

FIELDS(LobbyHelpItemData, FIELD(id), FIELD(name), FIELD(title), FIELD(content))
FIELDS(LobbyHelpData, FIELD(itemDataList))
FIELDS(LobbyHelpDataObject, FIELD(data))

void LobbyHelpDataMgr::OnLoad() {
    // The results aren't needed here: the calls fill books_ before a panel asks for them.
    GetHelpData(ELoginHelpType::Login);
    GetHelpData(ELoginHelpType::Recharge);
}

// Loads a book on the first request and returns the kept copy afterwards. A failed load leaves the
// entry empty, so the next call tries again.
const LobbyHelpData* LobbyHelpDataMgr::GetHelpData(ELoginHelpType type) {
    static constexpr const char* paths[] = {"Assets/EditorResources/configs/LoginHelp/LoginHelp.asset",
                                            "Assets/EditorResources/configs/RechargeHelp/RechargeHelp.asset"};
    const auto number = std::size_t(type);
    // The type indexes both paths and books_: Login is 0 and Recharge is 1. A third type needs an
    // entry in each. A negative value becomes a huge number here and is refused as well.
    if (number >= books_.size()) return nullptr;
    auto& book = books_[number];
    if (!book)
        if (const auto file = ResourcesMgr::Instance().GetRes<LobbyHelpDataObject>(paths[number]))
            book = file->data;
    return book ? &*book : nullptr;
}

void LobbyLoginHelpPanel::LoginHelpListItemBusiness::OnRefresh() {
    const LobbyHelpItemData* const topic = panel.GetLoginHelpItemData(Index());
    if (!topic)
        return GameLogging::Error("There is no help topic at index {1} of type {0}", int(panel.helpType_),
                                  Index());
    // Both texts get the name, since OnSelected merely swaps which of them is visible.
    for (const auto* const name : {&nameNormalText, &nameHighlightText})
        (*name)->SetText(LocalTextOr(topic->name));
    if (limitedImage) limitedImage->SetActive(false);
    if (redImage) redImage->SetActive(false);
}

void LobbyLoginHelpPanel::LoginHelpListItemBusiness::OnSelected(bool selected) {
    selectedEffect->SetActive(selected);
    nameHighlightText->SetActive(selected);
    nameNormalText->SetActive(!selected);
    if (!selected) return;
    // The previous topic may have been scrolled down, and the new one should start at its first
    // line.
    panel.ResetContent();
    panel.RefreshContent(panel.GetLoginHelpItemData(Index()));
}

void LobbyLoginHelpPanel::OnInit(UIPanel&) {
    contentPosition_ = contentText->rectTransform().AnchoredPosition();
}

void LobbyLoginHelpPanel::OnShow() {
    // This has to come first, as the rows and GetLoginHelpItemData find their book through
    // helpType_.
    helpType_ = GetIntentValue(helpType);
    titleText->SetText(LocalText(helpType_ == ELoginHelpType::Recharge ? "Recharge.Help" : "GameHelp"));
    const LobbyHelpData* const book = LobbyHelpDataMgr::Instance().GetHelpData(helpType_);
    if (book && !book->itemDataList.empty()) {
        helpTabList->Show(book->itemDataList);
        helpTabList->SelectAtIndex(0);
    }
    ResetContent();
    if (DefineConfigMgr::SupportRecord) Ports::RecordFileTools::LessenCompressSize();
}

const LobbyHelpItemData* LobbyLoginHelpPanel::GetLoginHelpItemData(int index) const {
    const LobbyHelpData* const book = LobbyHelpDataMgr::Instance().GetHelpData(helpType_);
    return book && index >= 0 && index < int(book->itemDataList.size()) ? &book->itemDataList[index]
                                                                        : nullptr;
}

void LobbyLoginHelpPanel::RefreshContent(const LobbyHelpItemData* item) {
    // Without a topic, both texts are hidden rather than left with the previous content.
    headText->SetActive(item);
    contentText->SetActive(item);
    if (!item) return GameLogging::Error("There are no help topics of type {0}", int(helpType_));
    headText->SetText(LocalTextOr(item->title));
    contentText->SetText(LocalTextOr(item->content));
}
