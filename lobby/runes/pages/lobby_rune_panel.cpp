/*
 * Drives the runes screen, its page for filling rune pages, and the view of a page shared by
 * someone else. The current page lives in RunePageMgr: choosing one sets its notifier, and the
 * panels that listen there redraw menu, names and red points. The detail panel at the side follows
 * RuneAuxiliaryType in the same way, so other code switches it by setting that value. Adding and
 * renaming send requests, whose results show up through events.
 */
#include "lobby/runes/pages/lobby_rune_panel.h"
#include "core/app/user_info_manager.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/chat_data.h"
#include "lobby/common/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/guide/events.h"
#include "lobby/guide/function_guide.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_chips.h"
#include "lobby/runes/rune_master.h"
#include "lobby/runes/rune_page_helper.h"
#include "lobby/runes/rune_upgrade.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "protocol/limits.h"
#include "protocol/messages/runes.h"

using namespace GameUI;
using namespace GameMsg;
using Style = UINavigationStyle;

static bool HasRedPoint(RedPointType point) { return RedPointMgr::Instance().GetRedTypeState(point); }

// ---- The frame

void LobbyRunePanel::OnInit(UIPanel& panel) { navigation_ = UINavigation::AddTo(panel, "Title.Rune"); }

void LobbyRunePanel::OnShow() {
    Listen<&This::OnWantedTab>(LobbyEvent::RUNEPAGE_TAB);
    Listen<&This::ShowMasterRed>(LobbyEvent::RUNEMASTER_HASFREE_REDPOINT_REFRESH);
    Listen<&This::ShowInlayRed>(LobbyEvent::LOBBY_RED_STATE);
    Listen<&This::OnGuide>(LobbyEvent::FUNCTION_GUIDE_STATUSCHANGE);
    Listen<&This::OnShownType>(LobbyEvent::LOBBY_REFRESH_RUNE_NAVIGATIONSTYLE);
    // Comes after the subscriptions above, so that an event raised by this check would reach
    // ShowMasterRed.
    RuneMasterUIDataMgr::Instance().CheckRedImage();
    // The inlay's red point is looked up again when the page or either number of chips changes,
    // not just on the red point event.
    RunePageMgr::Instance().RunePageNotifier.AddListener(whileShown.bind<&This::ShowInlayRed>(this));
    RuneChipMgr::Instance().CommonChipNum.AddListener(whileShown.bind<&This::ShowInlayRed>(this));
    RuneChipMgr::Instance().EssenceChipNum.AddListener(whileShown.bind<&This::ShowInlayRed>(this));
    Raise(LobbyEvent::RUNE_QueryRune);
    Raise(LobbyEvent::LOBBY_REFRESH_RUNECHIP_NUM);
    // The shop's red point is drawn here and in OnGuide; the general red point event refreshes
    // only the inlay's.
    ShowShopRed();
    if (UIRadio* const tab = leftTab->SelectedRadio()) OnTab(*tab);   // its page opened before the frame
}

void LobbyRunePanel::ShowInlayRed() {
    // Without a current page the image stays as it was.
    if (RunePageMgr::Instance().CurRunePage())
        inlayRedImage->SetActive(HasRedPoint(RedPointType::RuneInlayRed));
}

void LobbyRunePanel::ShowMasterRed() {
    runeMasterRedImage->SetActive(HasRedPoint(RedPointType::RuneMasterRedPoint));
}

void LobbyRunePanel::ShowShopRed() { shopRedImage->SetActive(HasRedPoint(RedPointType::RuneShopRed)); }

void LobbyRunePanel::OnGuide() {
    ShowInlayRed();
    ShowShopRed();
}

void LobbyRunePanel::OnTab(UIRadio& tab) {
    // These two tabs show both kinds of chips and the help button. The others start with the plain
    // bar, and the inlay tab then sets its own below.
    const bool showsChips = tab.Key == "ShopRuneStore" || tab.Key == "RuneRecommend";
    if (navigation_)
        navigation_->SetStyle(Style::NormalStyle |
                              (showsChips ? Style::RuneComChip | Style::RuneEssChip : 0));
    helpButton->SetActive(showsChips);
    // The page has already opened, and raised its event.
    if (tab.Key == "RuneInlay") OnShownType(RuneMgr::Instance().InlayRuneType.Value());
}

void LobbyRunePanel::OnShownType(RuneType type) {
    // None leaves the bar as it is, as does a call made before there is a navigation bar. Of the
    // other types, Essence shows essence chips alone, All shows both kinds, and the rest show
    // common chips alone.
    if (!navigation_ || type == RuneType::None) return;
    const int commonStyle = type == RuneType::Essence ? 0 : Style::RuneComChip;
    const int essenceStyle = type == RuneType::Essence || type == RuneType::All ? Style::RuneEssChip : 0;
    navigation_->SetStyle(Style::NormalStyle | commonStyle | essenceStyle);
}

void LobbyRunePanel::OnHelp() { Core()->UI().Show("LobbyRuleDesPanel", {ruleType = ERuleType::RuneHelp}); }

// ---- The pages, with ids 1, 2, 3 ...

static Ref<RunePage> PageAt(int place) { return RunePageMgr::Instance().GetRunePage(place + 1); }

template <class Base> void LobbyRuneInlayPanel::PageName<Base>::ShowPage(int place) {
    const Ref<RunePage> page = PageAt(place);
    // A position without a page keeps the former texts.
    if (!page) return;
    levelText->SetText(std::to_string(page->RuneTotalLevel.Value()));
    nameText->SetText(page->RunePageName);
}

void LobbyRuneInlayPanel::UISelectRunePageViewBusiness::OnSelected(int index) {
    // Makes the page current for everyone: the notifier leads to OnPage here and to the red points
    // in LobbyRunePanel. The names are then drawn from the same position.
    if (const Ref<RunePage> page = PageAt(index)) RunePageMgr::Instance().RunePageNotifier.SetValue(page);
    ShowPage(index);
}

void LobbyRuneInlayPanel::OnInit(UIPanel&) {
    // One business draws the selected page and reacts to a choice, the other draws the rows of the
    // list.
    runePageSelect->SetUiSelectBusiness(make<UISelectRunePageViewBusiness>());
    runePageSelect->CreateBusinessHandler = [] { return make<UISelectRunePageItemBusiness>(); };
}

void LobbyRuneInlayPanel::OnShow() {
    RunePageMgr& pages = RunePageMgr::Instance();
    // These listeners are tied to whileShown, unlike those to a single page, which OnPage keeps in
    // pageListening_ and replaces with each page.
    pages.HasResponseRunePage.AddListener(whileShown.bind<&This::ShowPages>(this));
    pages.RunePageNotifier.AddListener(whileShown.bind<&This::OnPage>(this));
    pages.RuneAuxiliaryType.AddListener(whileShown.bind<&This::OnSide>(this));
    RuneChipMgr::Instance().CommonChipNum.AddListener(whileShown.bind<&This::ShowRedPoints>(this));
    RuneChipMgr::Instance().EssenceChipNum.AddListener(whileShown.bind<&This::ShowRedPoints>(this));
    Listen<&This::ShowPages>(LobbyEvent::VIEW_RUNE_ADDRUNEPAGE_REFRESH);
    Listen<&This::ShowNames>(LobbyEvent::VIEW_RUNE_CHANGE_RUNEPAGENAME);
    Listen<&This::ShowRedPoints>(LobbyEvent::VIEW_RUNE_InlayRefresh);
    Listen<&This::ShowUpgrade>(LobbyEvent::LOBBY_SHOW_RUNE_UPGRADELEVEL);
    FunctionGuideHelper::Check(FunctionGuideHelper::RuneGuide);
}

void LobbyRuneInlayPanel::OnHide() {
    // Cleared by hand, since these listeners belong to the current page and not to whileShown.
    pageListening_.Clear();
    runePageSelect->Close();
    ShowUpgrade(false);
}

constexpr int maxPages = 8;

void LobbyRuneInlayPanel::ShowPages() {
    const RunePageMgr& pages = RunePageMgr::Instance();
    // Until the pages have been received, DicRunePage says nothing about how many the player has.
    if (!pages.HasResponseRunePage.Value()) return;
    runePageSelect->SetCount(int(pages.DicRunePage.size()));
    // Ids start at 1 and positions at 0, so the page with id 3 is selected at position 2. PageAt
    // does the reverse.
    if (pages.CurRunePage()) runePageSelect->SelectIndex(pages.CurRunePageID() - 1);
    // With 8 pages the button is still there, and a tap on it gets the hint in OnAdd; from 9 on it
    // is hidden.
    addPageButton->SetActive(int(pages.DicRunePage.size()) <= maxPages);
}

void LobbyRuneInlayPanel::OnPage(Ref<RunePage> page) {
    ShowUpgrade(false);
    // Drops the listener to the former page first; otherwise its level changes would go on
    // refreshing the names, and listeners would pile up with each choice. A null page ends here,
    // with nothing listened to.
    pageListening_.Clear();
    if (!page) return;
    const RuneType open = RunePageHelper::GetFirstCanInlayRuneCategoryType(*page);
    // The category is turned into text that serves as the tab's key, so the printed names of
    // RuneType must agree with the keys of menu.
    menu->SelectRadio(PrintField(shapeOf<RuneType>, &open));
    ShowRedPoints();
    page->RuneTotalLevel.AddListener(pageListening_.bind<&This::ShowNames>(this));
}

static const char* SideKey(RunePageAuxiliaryType side) {   // null if nothing is shown beside the page
    switch (side) {
    case RunePageAuxiliaryType::RunePageInlayBagPanel: return "RuneInlayBagPanel";
    case RunePageAuxiliaryType::RunePageReplacePanel: return "RuneReplacePanel";
    case RunePageAuxiliaryType::RunePageInfoPanel: return "RunePageInfoPanel";
    case RunePageAuxiliaryType::RuneSkillBagPanel: return "RuneSkillBagPanel";
    case RunePageAuxiliaryType::RuneReplaceBagPanel: return "RuneReplaceBagPanel";
    default: return nullptr;
    }
}

void LobbyRuneInlayPanel::OnSide(RunePageAuxiliaryType side) {
    // A side without a key leaves the tab as it is.
    if (const char* const key = SideKey(side)) sideTab->SelectRadio(key);
}

void LobbyRuneInlayPanel::ShowRedPoints() {
    if (!RunePageMgr::Instance().CurRunePage()) return;
    // Relies on four consecutive values of RedPointType in the order of redPoints: type 2 is the
    // first value plus 2 and belongs to the printing image.
    for (int type = 0; type < 4; ++type)
        redPoints[type]->SetActive(
            HasRedPoint(RedPointType(int(RedPointType::RuneInlayItConcernsRedPoint) + type)));
}

void LobbyRuneInlayPanel::ShowUpgrade(bool show) {
    // Hides an upgrade panel that is still there before opening another, so two are not shown at
    // once. Calling this with false when none is open just resets the flag.
    if (upgradePanel_) HideSub(upgradePanel_.get());
    upgradePanel_ = show ? ShowSub("LobbyRuneUpgradeLevelPanel", "upgradeLevelPanel") : nullptr;
    RuneUpgradeDataMgr::Instance().isInUpgrade = show;
}

void LobbyRuneInlayPanel::OnAdd() {
    const int count = int(RunePageMgr::Instance().DicRunePage.size());
    if (count >= maxPages) return Window::Hint("Rune.IsMaxPageCount");
    // The price table starts after the free pages: as many pages as are free give entry 0, one
    // more gives entry 1. Without an entry no page is offered.
    const RunePageItemData* const next =
        RunePageItemDataMgr::Instance().GetRunePageItemData(count - freeRunePages);
    if (!next) return;
    Window::Confirm(LocalText("Rune.AddPageCount", next->price), {.okCallback = [](bool ok) {
                        // Sent only after consent; the button and the list change when the refresh
                        // event brings ShowPages.
                        if (ok) AskLobbyInTurn(RuneAddRunePageRequest());
                    }});
}

void LobbyRuneInlayPanel::OnRename() {
    Window::Prompt(
        {.placeHold = "",
         .tip = "Message.ChangeRuneName",
         .title = "Rune.ChangePageName",
         .callback = [](const std::string& name) {
             // The length is tested first, then emptiness and spaces. A refused name gets a hint
             // and sends nothing.
             if (Utf16Length(name) > maxRunePageNameLength) return Window::Hint("ChangRuneHint");
             if (name.empty() || name.find(' ') != name.npos) return Window::Hint("Rune.PageNameNotLegal");
             // The page's id is read when the name is entered, not when the window opens.
             AskLobbyInTurn<&RuneChangeRunePageNameRequest::PageId, &RuneChangeRunePageNameRequest::PageName>(
                 RunePageMgr::Instance().CurRunePageID(), name);
         }});
}

void LobbyRuneInlayPanel::OnShare() {
    const Ref<RunePage>& page = RunePageMgr::Instance().CurRunePage();
    if (!page) return;
    const std::string caption =
        LocalText("Lobby_RuneShareNameHint", page->RunePageName, page->RuneTotalLevel.Value());
    // The caption is followed by tags that carry the sharer's UID and the page id, joined by an
    // asterisk: UID 70 and page 3 give 70*3. The text is handed over before the chat opens on the
    // friends' tab.
    Raise(LobbyEvent::LOBBY_SetTypeAhead,
          Format("{0}<Custom><RuneShareUid>{1}*{2}</RuneShareUid><RuneShareName>{3}</RuneShareName></Custom>",
                 caption, UserInfoManager::Instance().UID.Value(), page->RunePageID,
                 LocalText("Share.Text.CheckShare")));
    ChatTools::Open(*Core(), EChatTabType::Friend, eChatOpenFromType::MatchRoom, true);
}

// ---- Another player's page

void LobbyRuneInlaySharePanel::OnInit(UIPanel& panel) { UINavigation::AddTo(panel, "Title.Rune"); }

void LobbyRuneInlaySharePanel::OnShow() {
    auto& side = RuneShareMgr::Instance().RuneAuxiliaryType;
    // Starts on the details of the page at each showing, whatever was selected the last time.
    side.SetValue(RunePageAuxiliaryType::RunePageInfoPanel);
    side.AddListener(whileShown.bind<&LobbyRuneInlaySharePanel::OnSide>(this));
    if (Proxy()->Context()->GetIntent().Empty()) return;   // only returning from the page above
    // These two values come from whoever opens the panel, under the keys declared in the header;
    // the page is not looked up among the player's own.
    nameText->SetText(GetIntentValue(sharedPageName));
    levelText->SetText(std::to_string(GetIntentValue(sharedPageLevel)));
}

void LobbyRuneInlaySharePanel::OnSide(RunePageAuxiliaryType side) {
    if (const char* const key = SideKey(side)) sideTab->SelectRadio(key);
}
