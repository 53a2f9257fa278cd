#pragma once
#include "base/context.h"
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/runes/rune_pages.h"
#include "lobby/select/referee.h"
#include "lobby/select/select_rune_delegate.h"

namespace GameUI {
// The rune pages to choose from before a battle, and the attributes of the chosen one. A referee sees the
// page of the watched player. The panel is always open, and slides into view when it is needed.
class LobbyArenaSelectRunePanel final : public UIPanelBusinessBase {
    using This = LobbyArenaSelectRunePanel;

    struct RuneSelectPageListItemBusiness final : PanelRow<LobbyArenaSelectRunePanel> {
        using PanelRow::PanelRow;
        Ref<RunePage> Page() const { return RunePageMgr::Instance().GetRunePage(Index() + 1); }
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIImage> selectedImage{this, "imgSelected"};
        Ctl<UIText> nameText{this, "txtName"}, levelText{this, "txtLevel"};
    };

    struct RunePageAttrListItemBusiness final : PanelRow<LobbyArenaSelectRunePanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        Ctl<UIText> nameText{this, "Name"}, valueText{this, "Value"};
    };

    struct CategoryView {   // its header, and a line for each of its skills
        static constexpr int lines = 3;

        CategoryView(ControlOwner* owner, const std::string& name, const char* key, int top)
            : desc(owner, name + "Des{0}", lines, 1), headerText(owner, name + "Text"), key(key), top(top) {}

        CtlRow<UIText> desc;
        Ctl<UIText> headerText;
        const char* const key;
        const int top;   // the highest level shown
    };

    Ctl<UIComponent> viewPanel{this, "View"}, essenceRuneSkillPanel{this, "EssenceRuneSkillPanel"};
    Ctl<UIList> runePageList{this, "RunePageList", rows<RuneSelectPageListItemBusiness>},
        runePageAttrList{this, "RunePageAttrList", rows<RunePageAttrListItemBusiness>};
    Ctl<UIButton> closeButton{this, "UIButtonClose", click<&LobbyArenaSelectRunePanel::SlideOut>},
        esSkill1Button{this, "EsRuneSkill1", click<&LobbyArenaSelectRunePanel::OnEssence<0>>},
        esSkill2Button{this, "EsRuneSkill2", click<&LobbyArenaSelectRunePanel::OnEssence<1>>};
    CategoryView categories_[4] = {{this, "ItConcernsType", "LobbyItConcerns", 40},   // in RuneType order
                                   {this, "SoulIndiaType", "LobbySoulIndia", 40},
                                   {this, "PrintingType", "LoobyPrinting", 40},
                                   {this, "EssenceType", "LoobyEssence", 30}};

    void OnShow() override;
    void OnHide() override;
    void SlideOut();
    void SlideIn();
    void ShowOwnPages();
    void OnPages();
    void OnCurrentPage(int page);
    void OnTrainingPage();
    void ChoosePage(int page);
    template <int Skill> void OnEssence() { UseEssence(Skill); }
    void UseEssence(std::size_t skill);

    void OnSetPage(RunePage* page);
    void OnRemovePage(RunePage* page);
    void OnTotalLevel();
    void OnWatchedPage(const Ref<RunePage>& page) { page_.SetContext(page); }
    Ref<RuneCategory> Category(RuneType type) const;   // null if the page has no such category
    void ShowCategory(RuneType type);
    void ShowEssence();

    TContext<RunePage> page_{bind<&LobbyArenaSelectRunePanel::OnSetPage>(this),
                             bind<&LobbyArenaSelectRunePanel::OnRemovePage>(this)};
    Ref<WatchedRunePage> watchedRunePage_ =
        make<WatchedRunePage>(bind<&LobbyArenaSelectRunePanel::OnWatchedPage>(this));
    Ref<ISelectRuneDelegate> choice_ = make<BattleRoomSelectRuneDelegate>();
    bool selecting_ = false;   // the panel itself selects a row, not the player
};
}   // namespace GameUI
