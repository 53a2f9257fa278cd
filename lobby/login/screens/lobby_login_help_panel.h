#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

enum class ELoginHelpType : int { Login, Recharge };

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
struct LobbyHelpDataObject {
    LobbyHelpData data;
    HAS_FIELDS;
};
class LobbyHelpDataMgr : public TDataSingleton<LobbyHelpDataMgr> {
public:
    const LobbyHelpData* GetHelpData(ELoginHelpType type);   // none: there is no such book

protected:
    void OnLoad() override;
    void OnUnload() override { books_ = {}; }

private:
    std::array<std::optional<LobbyHelpData>, 2> books_;
};

// Help with the login or with paying: topics on the left, what the chosen one says on the right. It is opened
// with the book as "HelpType".
class LobbyLoginHelpPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> titleText{this, "TitleText"};
    GameUI::Ctl<GameUI::UIText> headText{this, "HeadText"};   // TODO(core/ui): hypertexts
    GameUI::Ctl<GameUI::UIText> contentText{this, "ContentText"};
    GameUI::Ctl<GameUI::UIList> helpTabView{this, "TabList"};
    GameUI::Ctl<GameUI::UIButton> close{this, "CloseButton", GameUI::click<&LobbyLoginHelpPanel::OnClose>};

    class LoginHelpListItemBusiness;
    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override { helpTabView->UnScelect(); }
    void OnClose() { Core()->UI().Hide("LobbyLoginHelpPanel"); }
    const LobbyHelpItemData* GetLoginHelpItemData(int index) const;
    void RefreshContent(const LobbyHelpItemData* item);
    void ResetContent() {
        contentText->rectTransform().SetAnchoredPosition(vInitContentPos_);
    }   // to its top

    Vector2 vInitContentPos_;
    ELoginHelpType helpType_ = ELoginHelpType::Login;
};
