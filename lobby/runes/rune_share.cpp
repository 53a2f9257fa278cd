/*
 * Receives rune pages that belong to others and keeps them apart from the player's own. RuneView
 * is filled with the same set of values either from the player's managers or from RuneShareMgr.
 * OnPage builds a whole page from the answer, stores it and opens its panel; OnGreatPages only
 * refills a list and raises an event.
 */
#include "lobby/runes/rune_share.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/runes/events.h"
#include "lobby/runes/pages/lobby_rune_panel.h"
#include "lobby/runes/rune_page_helper.h"
#include "net/ask_lobby.h"
#include "protocol/messages/observe.h"

using namespace GameMsg;

void RuneShareMgr::Clear() {
    CurRuneShare.SetValue(nullptr);
    CurRuneSkill.SetValue(nullptr);
    CurRuneHole.SetValue(nullptr);
    IsRuneShareOpenPanel.SetValue(false);
}

RuneView RuneView::Own() {
    RunePageMgr& pages = RunePageMgr::Instance();
    return {pages.RunePageNotifier, pages.RuneAuxiliaryType,           pages.CurRuneHole,
            pages.CurRuneSkill,     RuneMgr::Instance().InlayRuneType, true};
}

RuneView RuneView::Shared() {
    RuneShareMgr& share = RuneShareMgr::Instance();
    return {share.CurRuneShare, share.RuneAuxiliaryType, share.CurRuneHole,
            share.CurRuneSkill, share.InlayRuneType,     false};
}

void RuneShareBusiness::OnStart() {
    Listen<&RuneShareBusiness::OnPage>(LobbyEvent::LOBBY_RUNE_SHARE_SET_DATA);
    Listen<&RuneShareBusiness::OnGreatPages>(LobbyEvent::LOBBY_GREAT_GOD_SHARE_SET_DATA);
}

void RuneShareBusiness::AskForPage(const std::string& uid, int pageId) {
    AskLobbyInTurn<&RuneObserveSingleRunePageRequest::TargetId,
                   &RuneObserveSingleRunePageRequest::RunePageId>(uid, pageId);
}

void RuneShareBusiness::OnPage(const RuneObserveSingleRunePageResponse& answer) {
    const auto page = make<RunePage>(answer.RunePageId, answer.RunePageName.value_or(""));
    // Must come before the runes: InlayRuneShare locks the holes it fills, and opening them
    // afterwards would undo that.
    RunePageHelper::UnlockRuneHoles(*page, 1, answer.TargetLevel);
    // Id 0 marks a rune for display only. The message's RuneType is used as the id of the table
    // row.
    for (const auto& rune : answer.InlayRunes)
        RunePageHelper::InlayRuneShare(*page, rune.Pos, make<Rune>(0, rune.RuneType));
    // Only the skill's id is at hand, so each category is asked for it. Active is set directly
    // because RuneCategoryHelper::RuneSkillActive would also change the player's own CurRuneSkill.
    for (const auto& skill : answer.UsePassiveSkills)
        for (const Ref<RuneCategory>& category : page->LstRuneCategory)
            if (const Ref<RuneSkill> used = RuneCategoryHelper::GetRuneSkill(*category, skill.SkillId))
                used->Active.SetValue(true);
    // The page is complete by now, and it is stored before the panel opens.
    RuneShareMgr::Instance().CurRuneShare.SetValue(page);
    GameUI::UIHelper::ShowPanel("LobbyRuneInlaySharePanel", {sharedPageName = page->RunePageName,
                                                             sharedPageLevel = page->RuneTotalLevel.Value()});
}

void RuneShareBusiness::OnGreatPages(const RuneQueryHeroSupriorityTopRunePageResponse& answer) {
    auto& pages = RuneGreatShareMgr::Instance().pages;
    pages.clear();
    for (const auto& entry : answer.Res) {
        RuneGreatShareData page{PlayerLook::Of(entry), *entry.RoleId, entry.TotalTimes,
                                entry.WinTimes,        entry.Rank,    entry.RunePageId,
                                entry.TotalLevel};
        // Attributes for which no RuneAttribute comes back are left out.
        for (const auto& attribute : entry.PageAttrs)
            if (const auto sum = RuneItemPropHelper::NewRuneAttribute(attribute))
                page.pageAttrs.push_back({sum->attributeType, sum->attributeValue});
        pages.push_back(std::move(page));
    }
    Raise(LobbyEvent::LOBBY_ONREFRESH_GREAT_VIEW_SHARE);
}
