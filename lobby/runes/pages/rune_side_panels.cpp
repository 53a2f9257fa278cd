/*
 * Runs the panels beside a rune page: attributes, the rune in a hole, skills, the bag and the
 * replacement. They listen to the values of the view or the managers, such as page, hole, type and
 * skill, and redraw when these change. Actions are sent to the lobby as requests, and the panels
 * redraw from the changed page rather than altering it themselves. The bag works through a queue:
 * a click adds a rune, and OnUpdate sends one when the previous request is answered or has timed
 * out.
 */
#include "lobby/runes/pages/rune_side_panels.h"
#include "base/game_time.h"
#include "core/panels/events.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_helper.h"
#include "lobby/runes/rune_page_helper.h"
#include "net/ask_lobby.h"
#include "protocol/limits.h"
#include "protocol/messages/runes.h"

using namespace GameUI;
using namespace GameMsg;
using enum RunePageAuxiliaryType;

// Puts a rune into a hole of the current page; id 0 removes the rune there. The page changes once the lobby
// confirms it.
static void InlayRune(int runeId, int pos, RuneOperateType operation) {
    using Request = RuneInlayRuneRequest;
    AskLobbyInTurn<&Request::PageId, &Request::Pos, &Request::RuneId>(RunePageMgr::Instance().CurRunePageID(),
                                                                      pos, runeId);
    // The request carries only page, position and rune, so the kind of operation is remembered on
    // this side.
    RuneMgr::Instance().runeOperateType = operation;
}

static void Play(const UIPanelBusinessBase& panel) {
    // A layout without this component is simply shown without the action.
    if (auto* const action = panel.Proxy()->Owner().Get<UAComponent>()) action->Play();
}

// ---- The page's attributes

void RunePageInfoPanel::OnShow() {
    if (view_.own) {
        Listen<&This::ShowAttributes>(LobbyEvent::VIEW_RUNE_RuneAttr);
        Listen<&This::ShowSkills>(LobbyEvent::VIEW_RUNE_PassiveChange);
    } else {
        // Another player's page starts on the attributes; in the own view the menu is left as it
        // was.
        menu->SelectRadio("RunePageBaseInfo");
    }
    view_.page.AddListener(whileShown.bind<&This::OnPage>(this));
}

void RunePageInfoPanel::OnMenu(UIRadio& radio) {
    runePageAttrViewPort->SetActive(radio.Key == "RunePageBaseInfo");
    runePageSkillViewPort->SetActive(radio.Key == "RunePageSkillInfo");
}

void RunePageInfoPanel::OnPage(Ref<RunePage> page) {
    if (page) {
        ShowSkills();
        ShowAttributes();
    }
    Play(*this);
}

void RunePageInfoPanel::ShowAttributes() {
    if (!view_.page.Value()) return;
    const auto& attributes = view_.page.Value()->LstRunePageAttr;
    runePageAttrList->Show(attributes);
    descHintText->SetActive(attributes.empty());
}

void RunePageInfoPanel::ShowSkills() {
    if (!view_.page.Value()) return;
    // Stored before the list is shown, because SkillRow reads its skill from skills_ by index.
    skills_ = RunePageHelper::GetActiveRuneSkill(*view_.page.Value());
    // The selected index belonged to the old skills and could now point to a different one.
    runePageSkillList->UnSelect();
    runePageSkillList->Show(skills_);
}

void RunePageInfoPanel::AttrRow::OnRefresh() {
    const Ref<RunePage>& page = panel.view_.page.Value();
    const auto sum = page ? Entry(page->LstRunePageAttr) : nullptr;
    if (!sum) return;
    nameText->SetText(sum->RuneAttrName());
    valueText->SetText(sum->RuneAttrValue());
}

void RunePageInfoPanel::SkillRow::OnRefresh() {
    selectImage->SetActive(false);
    if (const auto shown = Entry(panel.skills_)) Show(shown.get());
}

// Asks the lobby to take every rune out of the page; unlike OnClear of the rows, it has nothing to
// do with subscriptions. An empty page only gets a hint.
void RunePageInfoPanel::OnClear() {
    const Ref<RunePage>& page = view_.page.Value();
    if (!page) return;
    if (!RunePageHelper::HasInlayAnyRune(*page)) return Window::Hint("Rune.NotEquip");
    AskLobbyInTurn<&RuneRemoveAllRunesRequest::PageId>(page->RunePageID);
    view_.side.SetValue(RunePageInlayBagPanel);
}

// ---- The rune in a hole

void RuneHolePanel::OnShow() { view_.hole.AddListener(whileShown.bind<&RuneHolePanel::OnHole>(this)); }

void RuneHolePanel::OnHide() {
    runeListening_.Clear();
    hole_ = nullptr;
}

// Listens on two levels: whileShown follows which hole is current, and runeListening_ follows the
// rune inside it, so a rune replaced in the same hole is shown too. The old hole is dropped first,
// or its later changes would overwrite the new one. Without a hole the panel is blanked.
void RuneHolePanel::OnHole(Ref<RuneHole> hole) {
    runeListening_.Clear();
    hole_ = hole;
    if (hole_)
        hole_->Rune.AddListener(runeListening_.bind<&RuneHolePanel::OnRune>(this));
    else
        OnRune(nullptr);
    Play(*this);
}

void RuneHolePanel::OnRune(Ref<Rune> rune) {
    runeImage->SetActive(bool(rune));
    if (rune) runeImage->SetSpriteAsync(rune->Data->iconPath);
    levelText->SetText(rune ? std::to_string(rune->Data->level) : "");
    nameText->SetText(rune ? RuneHelper::GetRuneDesName(*rune->Data) : "");
    attributeText1->SetText(rune ? RuneHelper::GetRuneAttributeDes(*rune) : "");
}

void LobbyRuneReplacePanel::OnRune(Ref<Rune> rune) {
    RuneHolePanel::OnRune(rune);
    // Gray at the highest level, the same test by which OnUpgrade refuses with a hint.
    if (rune) UITools::SetGray(*image, rune->Data->level >= highestRuneLevel);
}

void LobbyRuneReplacePanel::OnClose() {
    Raise(LobbyEvent::VIEW_RUNE_RuneHoleUnSelect);
    RuneHolePanel::OnClose();
}

void LobbyRuneReplacePanel::OnRemove() {
    if (!hole_) return;
    // Id 0 takes the rune out. The side switches to the bag right away, without waiting for the
    // lobby's answer.
    InlayRune(0, hole_->Pos, RuneOperateType::UnUnlay);
    view_.side.SetValue(RunePageInlayBagPanel);
}

void LobbyRuneReplacePanel::OnUpgrade() {
    if (!ShownRune()) return;
    if (ShownRune()->Data->level >= highestRuneLevel) return Window::Hint("Lobby_Rune_UpgaredOKHint");
    Raise(LobbyEvent::LOBBY_SHOW_RUNE_UPGRADELEVEL, true);
}

// ---- Skills

void RuneSkillPanel::OnShow() {
    view_.skill.AddListener(whileShown.bind<&This::OnSkill>(this));
    view_.type.AddListener(whileShown.bind<&This::OnType>(this));
}

void RuneSkillPanel::OnType() {
    // The selected index has no meaning in another type's list.
    runeSkillList->UnSelect();
    Rebuild();
}

void RuneSkillPanel::OnSkill(Ref<RuneSkill> skill) {
    if (!skill) return;
    ShowLevelOf(*skill);
    Rebuild();
}

void RuneSkillPanel::ShowLevelOf(const RuneSkill& skill) {
    openHintText->SetText(skill.Data.TypeName() +
                          LocalText("LobbyRuneOkRuneSkill", skill.Data.openRuneSkillLevel));
}

// Null both without a page and for any type but Essence. Callers take null to mean a single, fixed
// skill and anything else to mean a list to choose from.
Ref<RuneCategory> RuneSkillPanel::GreatCategory() const {
    const Ref<RunePage>& page = view_.page.Value();
    return page && view_.type.Value() == RuneType::Essence
               ? RunePageHelper::GetRuneCategory(*page, RuneType::Essence)
               : nullptr;
}

void RuneSkillPanel::Rebuild() {
    if (!view_.page.Value()) return;
    const Ref<RuneCategory> category = GreatCategory();
    // An Essence category with 3 skills gets 3 rows, no type gets none, and any other type gets
    // one row for the skill in view_.skill.
    runeSkillList->SetCount(category                               ? int(category->LstRuneSkill.size())
                            : view_.type.Value() == RuneType::None ? 0
                                                                   : 1);
}

void RuneSkillPanel::LobbyRuneSkillIndex::OnRefresh() {
    const Ref<RuneCategory> category = panel.GreatCategory();
    // A reused row may still carry the select image of its former skill, so it is set again from
    // the list's own selection.
    OnSelected(Index() == panel.runeSkillList->SelectedIndex());
    if (!category) return Show(panel.view_.skill.Value());
    if (const auto shown = Entry(category->LstRuneSkill)) Show(shown.get());
}

void RuneSkillPanel::LobbyRuneSkillIndex::OnSelected(bool selected) {
    selectImage->SetActive(selected && panel.view_.own && panel.GreatCategory());
}

void RuneSkillPanel::LobbyRuneSkillIndex::OnClick() {
    const Ref<RuneCategory> category = panel.GreatCategory();
    if (!category || !panel.view_.own || !skill) return;
    // For a skill that opens at level 20 and a category at level 17 this is 3: the hint names 3
    // and nothing is sent. At 0 or below the request goes out.
    const int missingLevels = skill->Data.openRuneSkillLevel - category->Level.Value();
    // Comes before the level test, so that a skill still closed also shows when it opens.
    panel.ShowLevelOf(*skill);
    if (missingLevels > 0) return Window::Hint(LocalText("RuneSkill.NotActive", missingLevels));
    AskLobbyInTurn<&RuneUsePassiveSkillRequest::PageId, &RuneUsePassiveSkillRequest::SkillId>(
        RunePageMgr::Instance().CurRunePageID(), skill->SkillID());
}

void WindowRuneSkillPanel::OnShow() {
    // Read once, with no listener: a skill that changes while the window is up isn't shown.
    const Ref<RuneSkill> skill = RunePageMgr::Instance().CurRuneSkill.Value();
    if (!skill) return;
    constexpr int raysEffectId = 1115;
    effect->Play(raysEffectId);
    runeSkillNameText->SetText(skill->Data.SkillName());
    contentText->SetText(skill->Data.RuneDes());
    runeSkillIconImage->SetSprite(skill->Data.runeSkillIconPath);
}

void WindowRuneSkillPanel::OnHide() { Raise(LobbyEvent::LOBBY_USER_CHECKSHOWMESSAGEPANEL); }

// ---- Runes to put in

static std::vector<Ref<Rune>> FreeRunes() {
    // The type is read at the time of the call, so callers have to ask again when InlayRuneType
    // changes.
    return RuneHelper::GetRunes(RuneFilterMode::RuneType, int(RuneMgr::Instance().InlayRuneType.Value()),
                                RuneHelper::ComparisonRuneLevel);
}

void LobbyRuneInlayBagPanel::OnShow() {
    operateText->SetText(LocalText("Rune.OperateText"));
    Listen<&This::OnInlay>(LobbyEvent::VIEW_RUNE_InlayRefresh);
    // Runes still queued were clicked for the former type or page, so a change of either one
    // throws the queue away.
    RuneMgr::Instance().InlayRuneType.AddListener(whileShown.bind<&This::StartOver>(this));
    RunePageMgr::Instance().RunePageNotifier.AddListener(whileShown.bind<&This::StartOver>(this));
    Play(*this);
}

void LobbyRuneInlayBagPanel::StartOver() {
    runesToInsert_.clear();
    Rebuild();
}

// The page has changed, so the wait ends at once and the next queued rune may go. The queue is
// kept, unlike in StartOver, but the surplus numbers in the list need redrawing.
void LobbyRuneInlayBagPanel::OnInlay() {
    nextInsertAt_ = 0;
    Rebuild();
}

void LobbyRuneInlayBagPanel::Rebuild() {
    // The rows find their rune in runes_ by index, so it must be replaced before the list is
    // shown.
    runes_ = FreeRunes();
    runeList->Show(runes_);
}

void LobbyRuneInlayBagPanel::OnClose() {
    RunePageMgr::Instance().RuneAuxiliaryType.SetValue(RunePageAuxiliaryType::RunePageInfoPanel);
    Raise(LobbyEvent::VIEW_RUNE_RuneHoleUnSelect);
}

void LobbyRuneInlayBagPanel::OnShop() { Raise(LobbyEvent::RUNEPAGE_TAB, "ShopRuneStore"); }

void LobbyRuneInlayBagPanel::RuneInlayBagItem::OnRefresh() {
    const auto rune = Entry(panel.runes_);
    if (!rune) return;
    Show(*rune, RuneHelper::GetRuneInlaySurplusNum(*rune));
}

void LobbyRuneInlayBagPanel::RuneInlayBagItem::OnClick() {
    const auto rune = Entry(panel.runes_);
    if (!rune) return GameLogging::Error("There is no rune at index {0} in the bag", Index());
    rune->IsNew = false;
    // Only queues the rune. Clicking it twice queues it twice, and whether a copy is left is
    // decided when its turn comes.
    panel.runesToInsert_.push_back(rune.get());
}

void LobbyRuneInlayBagPanel::OnUpdate() {
    const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
    // A lobby connection that can't send right now holds the queue back, but having none at all
    // doesn't.
    if (runesToInsert_.empty() || !Clocks::Client().Passed(nextInsertAt_) || (lobby && !lobby->IsCanSend()))
        return;
    const Ref<Rune> next = runesToInsert_.front();
    // Taken out before the test, so a rune without copies left can't block those behind it. If the
    // only copy was clicked twice, the second entry is dropped here once the first is in a hole.
    runesToInsert_.pop_front();
    if (RuneHelper::GetRuneInlaySurplusNum(*next) > 0) InsertRune(*next);
}

void LobbyRuneInlayBagPanel::InsertRune(Rune& rune) {
    const RunePageMgr& pages = RunePageMgr::Instance();
    // The hole the player selected comes first; without one, a hole that can take this rune's type
    // is looked for. If there is none, the rune is dropped silently and no wait begins.
    Ref<RuneHole> hole = pages.CurRuneHole.Value();
    if (!hole && !pages.CurRunePage())
        return GameLogging::Error("Can't insert a rune: there is no rune page");
    if (!hole) hole = RunePageHelper::GetCanInlayHole(*pages.CurRunePage(), rune.Data->runeType);
    if (!hole) return;
    InlayRune(rune.RuneID, hole->Pos, RuneOperateType::Inlay);
    constexpr int maxWaitMs = 2000;   // for the page to change; the lobby may refuse the rune
    // Keeps the next rune from being sent for a hole that is about to be filled. After a request
    // at 10000 ms the queue rests until 12000, unless OnInlay resets the time sooner.
    nextInsertAt_ = Clocks::Client().Now() + maxWaitMs;
}

// ---- Replacing the rune in the hole

void RuneReplaceItem::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
}

void RuneReplaceItem::SetContext(const Ref<Rune>& rune) {
    // Setting the same rune again does nothing, so the action plays only when a different rune
    // comes in.
    if (rune == rune_) return;
    rune_ = rune;
    icon->SetActive(bool(rune));
    levelText->SetText(rune ? std::to_string(rune->Data->level) : "");
    nameText->SetText(rune ? RuneHelper::GetRuneDesName(*rune->Data) : "");
    descText->SetText(rune ? rune->Data->Description() : "");
    if (!rune) return;
    nameText->SetColor(RuneHelper::GetQualityColor(*rune->Data));
    icon->SetSpriteAsync(rune->Data->iconPath);
    if (auto* const action = Owner().Get<UAComponent>()) action->Play();
}

void RuneReplaceItem::OnClick() {
    if (!rune_) return;
    // A click on the main slot leaves the replacement, while the other slot just gives its rune
    // back. Empty slots ignore clicks.
    if (main)
        Raise(LobbyEvent::VIEW_RUNEREPLACEBAGPANELCLOSE);
    else
        SetContext(nullptr);
}

void LobbyRuneReplaceBagPanel::OnShow() {
    RuneMgr::Instance().InlayRuneType.AddListener(whileShown.bind<&This::OnType>(this));
    // The first slot takes the hole's rune once, on opening; the second stays empty until a rune
    // is clicked in the list.
    if (const Ref<RuneHole> hole = RunePageMgr::Instance().CurRuneHole.Value())
        item1->SetContext(hole->Rune.Value());
}

void LobbyRuneReplaceBagPanel::OnHide() {
    runeList->UnSelect();
    // Emptied so that the next opening starts fresh: SetContext skips a rune it already holds.
    item1->SetContext(nullptr);
    item2->SetContext(nullptr);
}

void LobbyRuneReplaceBagPanel::OnType() {
    runes_ = FreeRunes();
    runeList->Show(runes_);
    Play(*this);
}

void LobbyRuneReplaceBagPanel::OnClose() { Raise(LobbyEvent::VIEW_RUNEREPLACEBAGPANELCLOSE); }

void LobbyRuneReplaceBagPanel::OnReplace() {
    const Ref<Rune>&now = item1->Context(), &next = item2->Context();
    if (!now || !next) return Window::Hint("Rune.NullReplaceTip");
    // Swapping a rune for one with the same id would change nothing, so success is reported
    // without asking the lobby.
    if (now->RuneID == next->RuneID) {
        OnClose();
        return Window::Hint("Rune.ReplaceSuccess");
    }
    if (const Ref<RuneHole> hole = RunePageMgr::Instance().CurRuneHole.Value())
        InlayRune(next->RuneID, hole->Pos, RuneOperateType::Replace);
}

void LobbyRuneReplaceBagPanel::RuneReplaceBagItemBusiness::OnRefresh() {
    const auto rune = Entry(panel.runes_);
    if (!rune) return;
    Show(*rune, RuneHelper::GetRuneInlaySurplusNum(*rune));
}

void LobbyRuneReplaceBagPanel::RuneReplaceBagItemBusiness::OnClick() {
    const Ref<Rune> rune = Entry(panel.runes_).get();
    if (!rune) return;
    rune->IsNew = false;
    // The row reads IsNew only when it is shown, so the mark has to be hidden here as well.
    redImage->SetActive(false);
    panel.item2->SetContext(rune);
    WwiseHelper::PostUISoundEvent("ui_equip_rune");
}
