/*
 * Applies the lobby's answers and pushes to the shared rune and page managers, then raises events
 * so that the views can follow. Runes must come before pages, since a page's holes refer to runes
 * by id: OnStart asks for the runes, and their answer asks for the pages. Later pushes change
 * single runes, holes or skills in place. The last section fills the five places in
 * RuneComposeDataMgr, from which the bags in turn work out how many copies are left.
 */
#include "lobby/runes/rune_business.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "engine/text/told_text.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_helper.h"
#include "lobby/runes/rune_page_helper.h"
#include "lobby/runes/rune_upgrade.h"
#include "lobby/runeshop/events.h"
#include "net/ask_lobby.h"

using namespace GameMsg;
using GameUI::Window;

void RuneBusiness::OnStart() {
    using enum RedPointType;
    for (const RedPointType point :
         {RuneRed, RuneInlayRed, RuneShopRed, RuneInlayItConcernsRedPoint, RuneInlaySoulIndiaRedPoint,
          RuneInlayPrintingRedPoint, RuneInlayEssenceRedPoint, RuneUpgradeRedPoint,
          RuneUpgradeItConcernsRedPoint, RuneUpgradeSoulIndiaRedPoint, RuneUpgradePrintingRedPoint,
          RuneUpgradeEssenceRedPoint})
        RedPointMgr::Instance().SetInitSourceRedData(point, RedPointInitStateSource::BusinessServer);
    UserInfoManager::Instance().Level.AddListener(whileRunning.bind<&This::OnLevelUp>(this));
    Listen<&This::OnRuneQueryRunesResponse>(LobbyEvent::RUNE_QueryRunes_Response);
    Listen<&This::OnRemoveAllRune>(LobbyEvent::RUNE_QueryRemoveAllRune_Response);
    Listen<&This::OnPushAddRune>(LobbyEvent::RUNE_Push_AddRune);
    Listen<&This::OnPushUpdateRune>(LobbyEvent::RUNE_Push_UpdateRune);
    Listen<&This::OnPushDelRune>(LobbyEvent::RUNE_Push_DelRune);
    Listen<&This::OnPushPassiveSkillChange>(LobbyEvent::RUNEPAGE_Push_PassiveSkillChange);
    Listen<&This::OnQueryRunePageResponse>(LobbyEvent::RUNEPAGE_QueryAll);
    Listen<&This::OnRunePageAddResponse>(LobbyEvent::RUNEPAGE_QueryAddNewPage);
    Listen<&This::OnRunePageUpdate>(LobbyEvent::RUNEPAGE_Update);
    Listen<&This::OnChangeRunePageName>(LobbyEvent::RUNEPAGE_ChangeName);
    Listen<&This::OnComposeRuneData>(LobbyEvent::RUNE_ComposeRuneData);
    Listen<&This::OnComposeBagCategory>(LobbyEvent::RUNE_ComposeBagCategory);
    Listen<&This::OnRuneComposeSuccess>(LobbyEvent::RUNE_ComposeSuccess);
    // Sent last, when all the listeners above are in place, so that the answer cannot arrive
    // unheard.
    TellLobby(RuneQueryRunesRequest());   // the pages follow
}

// ---- Runes

static void Take(std::vector<RuneAttribute>& attributes, const auto& entries) {
    // Appends, and skips entries for which NewRuneAttribute gives nothing. A caller that wants to
    // replace a list must clear it first.
    for (const auto& entry : entries)
        if (const auto attribute = RuneItemPropHelper::NewRuneAttribute(entry))
            attributes.push_back(*attribute);
}

static void RaiseRuneChange(int id, RuneArgs::ActionType action) {
    RuneArgs change{id, action};
    Raise(LobbyEvent::VIEW_RUNE_Change, change);
}

// A known rune keeps its attributes.
static Rune& Take(const auto& entry) {
    auto& runes = RuneMgr::Instance().DicRune;
    // One lookup both finds and inserts. The null stands only until the next lines give a new id
    // its rune.
    const auto [place, isNew] = runes.try_emplace(entry.Id, nullptr);
    // Attributes are read for a new rune only. Since Take appends, reading them again for a known
    // rune would list each one twice.
    if (isNew) {
        place->second = make<Rune>(entry.Id, entry.RuneType);
        Take(place->second->RuneSubAttribute, entry.SubAttr);
        Take(place->second->RuneWashAttribute, entry.WashAttr);
    }
    // The message carries the total and not a difference, so receiving it twice does no harm.
    place->second->StackNum = entry.StackNum;
    return *place->second;
}

// Both responses may arrive again after a lost connection; runes that they lack are gone.
void RuneBusiness::OnRuneQueryRunesResponse(const RuneQueryRunesResponse& answer) {
    // Ids are collected first because erasing from the map inside its own loop would break the
    // iteration. With runes 1, 2 and 3 known and 2, 3 and 4 in the answer, 1 is erased, 2 and 3
    // get new counts, and 4 is created.
    std::vector<int> removedIds;
    for (const auto& [id, rune] : RuneMgr::Instance().DicRune)
        if (!std::ranges::count(answer.Runes, id, [](const auto& entry) { return entry.Id; }))
            removedIds.push_back(id);
    for (const int id : removedIds) RuneMgr::Instance().DicRune.erase(id);
    for (const auto& rune : answer.Runes) Take(rune);
    // The first answer raises no event here, because RUNE_DATA_CHANGE follows once the pages are
    // built. Later answers do, with id 0 as no single rune is meant.
    if (std::exchange(hasRunes_, true)) RaiseRuneChange(0, RuneArgs::Update);
    if (!RunePageMgr::Instance().HasResponseRunePage.Value()) TellLobby(RuneQueryRunesPagesRequest());
}

void RuneBusiness::OnPushAddRune(const PushRuneAdd& push) {
    // Marks the rune as new even if its id was known already; then only its count changes besides.
    Take(push).IsNew = true;
    RaiseRuneChange(push.Id, RuneArgs::Add);
}

void RuneBusiness::OnPushUpdateRune(const PushRuneUpdate& push) {
    const Ref<Rune> rune = RuneMgr::Instance().GetRune(push.Id);
    // An update for an unknown rune is dropped, and no event is raised.
    if (!rune) return;
    // A push may come without a count. Reading StackNum regardless would overwrite the right
    // number.
    if (push.HasStackNum) {
        // Compares before the assignment below, while the old count is still there: 5 to 7 marks
        // the rune as new, 5 to 3 does not.
        if (push.StackNum > rune->StackNum) rune->IsNew = true;
        rune->StackNum = push.StackNum;
    }
    // The two lists differ. Sub attributes in the push are added to those present, so two and one
    // more make three, while wash attributes are replaced as a whole.
    Take(rune->RuneSubAttribute, push.SubAttr);   // attributes gained
    rune->RuneWashAttribute.clear();
    Take(rune->RuneWashAttribute, push.WashAttr);
    RaiseRuneChange(push.Id, RuneArgs::Update);
}

void RuneBusiness::OnPushDelRune(const PushRuneDel& push) {
    RuneMgr::Instance().DicRune.erase(push.Id);
    // Raised even if the id was unknown, in which case erase did nothing.
    RaiseRuneChange(push.Id, RuneArgs::Del);
}

// ---- Pages

static Ref<RunePage> Page(int id) { return RunePageMgr::Instance().GetRunePage(id); }

static bool HasSameRunes(const RunePage& page, const auto& holes) {
    std::size_t runes = 0;
    for (const Ref<RuneCategory>& category : page.LstRuneCategory)
        runes += RuneCategoryHelper::GetAllInlayHole(*category).size();
    // Comparing the totals catches extra runes in the page. If it holds three and the answer lists
    // two of them, every entry would match, yet the pages differ.
    return runes == holes.size() && std::ranges::all_of(holes, [&](const auto& entry) {
               const Ref<RuneHole> hole = RunePageHelper::GetRuneHole(page, entry.Pos);
               return hole && hole->Rune.Value() && hole->Rune.Value()->RuneID == entry.RuneId;
           });
}

void RuneBusiness::OnQueryRunePageResponse(const RuneQueryRunesPagesResponse& answer) {
    RunePageMgr& pages = RunePageMgr::Instance();
    // Without the runes the holes could not be filled, so an early answer is ignored.
    if (!hasRunes_) return;
    // False while pages are being rebuilt and true again after the last one, so whoever waits for
    // true finds complete pages, also when the answer comes a second time.
    pages.HasResponseRunePage.SetValue(false);
    for (const auto& entry : answer.RunePages) {
        // A known page is changed in place, so that the current page held by RunePageNotifier
        // remains the same object.
        const Ref<RunePage> knownPage = Page(entry.PageId),
                            page = knownPage ? knownPage : RunePageHelper::CreateRunePage(entry.PageId, "");
        page->RunePageName = ToldText(entry.Name.value_or(""));
        if (!HasSameRunes(*page, entry.InlayRunes)) {
            // Only a known page can hold old runes. A page just created has none to clear.
            if (knownPage) RunePageHelper::ClearAllInlayRune(*page);
            for (const auto& hole : entry.InlayRunes) RunePageHelper::InlayRune(*page, hole.Pos, hole.RuneId);
        }
        const auto isUsed = [&](int id) {
            return std::ranges::count(entry.UsePassiveSkills, id,
                                      [](const auto& skill) { return int(skill.SkillId); }) > 0;
        };
        // Switches only the skills whose state differs: active but not listed becomes inactive,
        // inactive but listed becomes active, and the others are not touched.
        for (const Ref<RuneCategory>& category : page->LstRuneCategory)
            for (const Ref<RuneSkill>& skill : category->LstRuneSkill)
                if (skill->Active.Value() != isUsed(skill->SkillID()))
                    RuneCategoryHelper::RuneSkillActive(*category, skill->SkillID(), !skill->Active.Value());
        // The first page of the answer becomes the current one, unless the player already has one.
        if (!pages.CurRunePage()) pages.RunePageNotifier.SetValue(page);
    }
    pages.HasResponseRunePage.SetValue(true);
    Raise(LobbyEvent::RUNE_DATA_CHANGE);
}

void RuneBusiness::OnRunePageUpdate(const PushRunePageUpdate& push) {
    for (const auto& change : push.RunePages)
        if (const Ref<RunePage> page = Page(change.PageId)) {
            // The old rune is taken out first, whatever follows. A RuneId of 0 then leaves the
            // hole empty, and any other id makes it an exchange.
            RunePageHelper::UnInlayRune(*page, change.Pos);
            if (change.RuneId) RunePageHelper::InlayRune(*page, change.Pos, change.RuneId);
        }
    // Leaves before runeOperateType is read, so an upgrade shows no hint and the noted operation
    // stays as it was.
    if (RuneUpgradeDataMgr::Instance().isInUpgrade) return;
    // Reading also resets the operation to Inlay, which has no hint. The message thus appears once
    // and not again with the next, unrelated update.
    const RuneOperateType operation =
        std::exchange(RuneMgr::Instance().runeOperateType, RuneOperateType::Inlay);
    if (operation == RuneOperateType::Replace) Window::Hint("Rune.ReplaceSuccess");
    if (operation == RuneOperateType::UnUnlay) Window::Hint("RuneDomolitionOfSuccess");
}

void RuneBusiness::OnRemoveAllRune(const RuneRemoveAllRunesResponse& answer) {
    const Ref<RunePage> page = Page(answer.PageId);
    if (!page) return;
    RunePageHelper::ClearAllInlayRune(*page);
    Window::Hint("RuneDomolitionOfSuccess");
}

void RuneBusiness::OnRunePageAddResponse(const PushRunePageAdd& push) {
    Window::Hint("Rune.OpenPage");
    const Ref<RunePage> page = RunePageHelper::CreateRunePage(push.PageId, push.Name.value_or(""));
    Raise(LobbyEvent::VIEW_RUNE_ADDRUNEPAGE_REFRESH, page.get());
}

void RuneBusiness::OnChangeRunePageName(const RuneChangeRunePageNameResponse& answer) {
    Window::Hint("Rune.ChangePageNameSuccess");
    const Ref<RunePage> page = Page(answer.Res.PageId);
    if (page) page->RunePageName = answer.Res.PageName.value_or("");
    // Raised for an unknown page too, then with a null pointer, so listeners must allow for null.
    Raise(LobbyEvent::VIEW_RUNE_CHANGE_RUNEPAGENAME, page.get());
}

void RuneBusiness::OnPushPassiveSkillChange(const PushPassiveSkillChange& push) {
    if (const Ref<RunePage> page = Page(push.PageId)) {
        // Sounds and window depend on the result of RuneSkillActive; a skill for which it returns
        // false passes silently.
        for (const auto& skill : push.AddSkillIds)
            if (RunePageHelper::RuneSkillActive(*page, skill.SkillId, true)) {
                WwiseHelper::PostUISoundEvent("ui_fuwen_upgrade_upgradeskip");
                GameUI::UIHelper::ShowPanel("WindowRuneSkillPanel");
                WwiseHelper::PostUISoundEvent("ui_fuwen_getskill");
            }
        // Runs after the additions, so a skill in both lists ends up inactive.
        for (const auto& skill : push.DelSkillIds)
            RunePageHelper::RuneSkillActive(*page, skill.SkillId, false);
    }
    Raise(LobbyEvent::VIEW_RUNE_PassiveChange);
}

void RuneBusiness::OnLevelUp(int now, int last) {
    // The listener receives the new level first, but UnlockRuneHoles takes the old one first. Both
    // are int, so the compiler would not notice a mix-up.
    for (const auto& [id, page] : RunePageMgr::Instance().DicRunePage)
        RunePageHelper::UnlockRuneHoles(*page, last, now);
}

// ---- Combining five runes

void RuneBusiness::OnComposeRuneData(const RuneComposeArgs& chosen) {
    RuneComposeDataMgr& places = RuneComposeDataMgr::Instance();
    // Only Essence is kept apart. Runes of all other types may be mixed with each other.
    const auto isGreat = [](const Rune& rune) { return rune.Data->runeType == RuneType::Essence; };
    // With the first place empty, any rune is accepted and sets the rule for the rest.
    if (const Ref<Rune>& main = places.RuneCompose[0].rune) {
        if (isGreat(*main) != isGreat(*chosen.rune)) return Window::Hint("Rune.ComposeDiffType");
        if (main->Data->level != chosen.rune->Data->level) return Window::Hint("Rune.ComposeDiffLevel");
    }
    places.SetEmptyComposeRune(chosen.rune, chosen.isInComposeInlayBag);
    if (chosen.isAutoSet) {
        // The other places: free copies first; copies in pages only if the first rune is from a page.
        const RuneComposeBagItem first = places.RuneCompose[0];
        const auto fill = [&](int bagLevel) {
            const RuneComposeBagCategory* const bag = RuneBagCategoryMgr::Instance().GetComposeBag(bagLevel);
            if (!bag) return;
            for (const Ref<Rune>& rune : bag->lstRunes) {
                // The level has to be checked here because bag 0 holds runes from pages at every
                // level.
                if (isGreat(*rune) != isGreat(*first.rune) || rune->Data->level != first.rune->Data->level)
                    continue;
                // CountOf subtracts the copies already placed, so each pass lowers it by one and
                // the loop ends. With 4 copies, 1 needed by a page and 1 placed, it starts at 2
                // and places two more. A negative result means that all five places are taken.
                while (bag->CountOf(*rune) > 0)
                    if (places.SetEmptyComposeRune(rune, bag->IsInlayBagCategory()) < 0) return;
            }
        };
        fill(first.rune->Data->level);
        if (first.InComposeInlayBag) fill(0);
    }
    Raise(LobbyEvent::VIEW_RUNE_ComposeRuneRefresh);
}

void RuneBusiness::OnComposeBagCategory() {
    for (RuneComposeBagCategory& bag : RuneBagCategoryMgr::Instance().LstRuneBagCategory) bag.Fill();
}

void RuneBusiness::OnRuneComposeSuccess(int tableId) {
    // Emptied before the event, so that views redraw with free places.
    RuneComposeDataMgr::Instance().ResetRuneCompose();
    Raise(LobbyEvent::VIEW_RUNE_OnComposeSuccess, tableId);
}
