/*
 * Declares the help books, the store that keeps them and the panel that shows them. Whoever opens
 * the panel passes helpType to pick a book; the panel then asks LobbyHelpDataMgr for it by that
 * type, and its rows ask the panel for their topics.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"

// The values are also indexes into books_ and the file paths, so they must stay 0 and 1.
enum class ELoginHelpType : int { Login, Recharge };
inline constexpr PanelValue<ELoginHelpType> helpType{"HelpType"};

// A topic of a help book: text keys.
struct LobbyHelpItemData {
    int id = 0;
    std::string name, title, content;
    HAS_FIELDS;
};

struct LobbyHelpData {
    std::vector<LobbyHelpItemData> itemDataList;
    HAS_FIELDS;
};

// The outermost object of a help file. GetHelpData loads it and keeps a copy of its data.
struct LobbyHelpDataObject {
    LobbyHelpData data;
    HAS_FIELDS;
};

class LobbyHelpDataMgr : public TDataSingleton<LobbyHelpDataMgr> {
public:
    // The pointer leads into books_, so it must not be used after OnUnload.
    const LobbyHelpData* GetHelpData(ELoginHelpType type);   // null if there is no such book

protected:
    void OnLoad() override;
    void OnUnload() override { books_ = {}; }

private:
    // One entry per ELoginHelpType, empty until its file has been loaded.
    std::array<std::optional<LobbyHelpData>, 2> books_;
};

namespace GameUI {
// Help with the login or with payments: topics on the left, the text of the selected one on the right.
class LobbyLoginHelpPanel final : public UIPanelBusinessBase {
    class LoginHelpListItemBusiness final : public PanelRow<LobbyLoginHelpPanel> {   // a topic
        Ctl<UIText> nameNormalText{this, "txtNameNormal"};
        Ctl<UIText> nameHighlightText{this, "txtNameHightlight"};
        // Rows may lack these two marks, so OnRefresh checks them before use.
        Ctl<UIComponent> limitedImage{this, "imgLimited", optional};
        Ctl<UIComponent> redImage{this, "imgRed", optional};
        Ctl<UIComponent> selectedEffect{this, "fxSelected"};

    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
    };

    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIHyperText> headText{this, "HeadText"};
    Ctl<UIHyperText> contentText{this, "ContentText"};
    Ctl<UIList> helpTabList{this, "TabList", rows<LoginHelpListItemBusiness>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&LobbyLoginHelpPanel::OnClose>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override { helpTabList->UnSelect(); }
    void OnClose() { Core()->UI().Hide("LobbyLoginHelpPanel"); }
    const LobbyHelpItemData* GetLoginHelpItemData(int index) const;
    void RefreshContent(const LobbyHelpItemData* item);
    // Scrolls to the top.
    void ResetContent() { contentText->rectTransform().SetAnchoredPosition(contentPosition_); }

    // Where the text stands before any scrolling, taken in OnInit for ResetContent.
    Vector2 contentPosition_;
    ELoginHelpType helpType_ = ELoginHelpType::Login;
};
}   // namespace GameUI
