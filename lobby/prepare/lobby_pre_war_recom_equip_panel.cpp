/*
 * Shows and edits a hero's equipment pages, and lets the player choose the hero. The pages belong
 * to HeroRecomEquipDataMgr; the first panel reads them through Data(), sends changes through
 * RecomEquipHelper and refreshes when the events about them arrive. In between, requestedEquips_
 * holds the equipment that is on the screen but not yet in the stored page. The second panel sorts
 * the heroes of one category and announces the chosen one with Lobby_HeroRecom_SelectHero, which
 * the first panel listens for.
 */
#include "lobby/prepare/lobby_pre_war_recom_equip_panel.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/screens/lobby_chat_panel.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/prepare/events.h"
#include "lobby/prepare/items/recom_equip_helper.h"
#include "lobby/prepare/panel_values.h"
#include "lobby/runes/events.h"
#include "net/events.h"

using namespace GameUI;
namespace Event = LobbyEvent;

void LobbyPreWarRecomEquipPanel::OnInit(UIPanel& panel) {
    select->SetUiSelectBusiness(make<EquipPageUISelectBusiness>(*this));
    equipView_ = UISelectEquipView::Create();
    if (!equipView_) return;
    panel.AddChild(equipView_.get(), "SelectEquipView");
    // The player's own edit: the whole set is sent, whichever place changed, and no hint about a
    // copied page follows.
    equipView_->OnEquipChanged = [this](int) { RequestChangeEquip(equipView_->CurEquipIds(), false); };
}

void LobbyPreWarRecomEquipPanel::OnShow() {
    Listen<&This::OnEvent_HeroChanged>(Event::Lobby_HeroRecom_SelectHero);
    Listen<&This::OnEvent_SelectedIndex>(Event::Lobby_HeroRecom_SelectIndex);
    Listen<&This::OnEvent_RecomEquipChanged>(Event::Lobby_HeroRecom_EquipChanged);
    // A request that got no answer is treated like a refusal: the stored page replaces what was
    // shown in advance.
    Listen<&This::RefreshHeroEquipList>(Event::LOBBY_MESSAGE_RECV_TIMEOUT);
    Listen<&This::OnEvent_RenamePage>(Event::Lobby_HeroRecom_PageRename);
    Listen<&This::OnEvent_UseMoreEquipIndex>(Event::Lobby_HeroRecom_MorePageUse);
    Listen<&This::OnAnswer>(LevelEventDefine::HERORECOMEQUIP_PAGE_UPDATE);
    // After a lost connection.
    Listen<&This::RefreshHeroEquipContent>(LevelEventDefine::HERORECOMEQUIP_QUERYALL);
    // Another screen can leave a hero here before this one opens. Taking it resets it to 0, so the
    // wish counts once and the next opening keeps the last hero.
    if (const int wantedHeroId = std::exchange(HeroRecomEquipHeroMgr::Instance().WillSelectHero, 0))
        heroId_ = wantedHeroId;
    const std::vector<int>& ownHeroes =
        HeroRecomEquipHeroMgr::Instance().GetHeroesByType(ERecomEquipHeroType::Owner);
    // Still no hero chosen: takes the first one that the player owns, if there is any.
    if (heroId_ == HeroRecomEquipDataMgr::DEFAULT_EQUIP && !ownHeroes.empty()) heroId_ = ownHeroes.front();
    RefreshHeroEquipContent();
}

// Gives an empty name when there is no such page.
std::string LobbyPreWarRecomEquipPanel::NameOf(int page) const {
    const HeroRecomPageData* const shown = Data().GetCustomPage(page);
    return shown ? shown->Name : "";
}

void LobbyPreWarRecomEquipPanel::RefreshHeroEquipContent() {
    // The number of pages differs between heroes and battles, so it is set before the index. If
    // selecting the index is reported back, RequestChangeSelectedIndex() finds it unchanged and
    // sends nothing.
    select->SetCount(int(Data().Customs.size()));
    select->SelectIndex(Data().SelectedIdx);
    select->Refresh();
    RefreshHeroEquipList();
}

void LobbyPreWarRecomEquipPanel::RefreshHeroEquipList() {
    // The view is about to show the stored page, so nothing counts as requested any more. A set
    // left here would make the next edit compare with equipment that isn't on the screen.
    requestedEquips_.clear();
    const HeroRecomPageData* const page = Data().GetCustomPage(Data().SelectedIdx);
    if (page && equipView_) equipView_->SetViewInfo(heroId_, {page->Equips.begin(), page->Equips.end()});
}

void LobbyPreWarRecomEquipPanel::SceneTypeSelected(UIRadio& radio) {
    // Any key but SingleWay5V5 means the normal battle.
    recomType_ = radio.Key == "SingleWay5V5" ? BattleType::SingleWay5V5 : BattleType::Normal5V5;
    RefreshHeroEquipContent();
}

void LobbyPreWarRecomEquipPanel::OnEvent_HeroChanged(int heroId) {
    heroId_ = heroId;
    RefreshHeroEquipContent();
}

// ---- The page in use, and its name

void LobbyPreWarRecomEquipPanel::RequestChangeSelectedIndex(int index) {
    if (index == Data().SelectedIdx) return;
    const bool isSingleWay = recomType_ == BattleType::SingleWay5V5;
    // The request carries the page in use for both types of battle, the normal one first, so the
    // index of the other type is sent along unchanged. If the normal battle uses page 2 and the
    // player picks page 1 for the single way, {2, 1} is sent.
    const int other = Data(isSingleWay ? BattleType::Normal5V5 : BattleType::SingleWay5V5).SelectedIdx;
    RecomEquipHelper::ChangeSelectedIndex(heroId_, isSingleWay ? std::vector{other, index}
                                                               : std::vector{index, other});
}

void LobbyPreWarRecomEquipPanel::OnClickRenameBtn() {
    Window::Prompt({.tip = "DIYSkill.ChangePageNameTips",
                    .title = "RecommendEquip.RenameEquipPage",
                    .callback = bind<&This::RequestChangeCurPageName>(this)});
}

void LobbyPreWarRecomEquipPanel::RequestChangeCurPageName(const std::string& name) {
    // Nothing changes on the screen yet; the select reads the name again when
    // Lobby_HeroRecom_PageRename arrives.
    RecomEquipHelper::ChangeName(heroId_, recomType_, Data().SelectedIdx, name);
}

// ---- Its equipment

void LobbyPreWarRecomEquipPanel::RequestChangeEquip(const std::vector<int>& equips, bool isUsePage) {
    // A page is only saved full: any other number of items is logged and dropped.
    if (equips.size() != HeroRecomPageData::CAPACITANCE_NUM)
        return GameLogging::Error("Can't save an equipment page with {0} items", equips.size());
    const HeroRecomPageData* const page = Data().GetCustomPage(Data().SelectedIdx);
    // Skips a set that is already shown. While a request is pending, that is the requested set and
    // not the stored page: after changing A to B, going back to A must be sent although the stored
    // page may still hold A.
    if (!page ||
        (requestedEquips_.empty() ? std::ranges::equal(page->Equips, equips) : requestedEquips_ == equips))
        return;
    requestedEquips_ = equips;
    RecomEquipHelper::ChangeEquips(heroId_, recomType_, Data().SelectedIdx, equips);
    // Decides whether the confirmation brings up a hint. Each new request replaces the flag of the
    // one before.
    copiesPage_ = isUsePage;
}

// A missing page changes nothing. Both resetting and using another page end up here, so they pass
// the same checks as an edit by hand.
void LobbyPreWarRecomEquipPanel::Use(const HeroRecomPageData* page, bool isUsePage) {
    if (page) RequestChangeEquip({page->Equips.begin(), page->Equips.end()}, isUsePage);
}

void LobbyPreWarRecomEquipPanel::OnEvent_RecomEquipChanged() {
    const HeroRecomPageData* const page = Data().GetCustomPage(Data().SelectedIdx);
    // The stored page isn't the latest request, so this belongs to an earlier one. If the player
    // chose B and then C, the event for B must not put B back on the screen; the one for C gets
    // through.
    if (page && !requestedEquips_.empty() && !std::ranges::equal(page->Equips, requestedEquips_))
        return;   // changed since
    RefreshHeroEquipList();
    // Cleared as it is read, so one copied page gives one hint.
    if (std::exchange(copiesPage_, false)) Window::Hint("RecommendEquip.UsePageSuccess");
}

// After a refusal, shows the page as it was.
void LobbyPreWarRecomEquipPanel::OnAnswer(const HeroRecomHeroUpdateArgs& answer) {
    // Code 0 is success, which OnEvent_RecomEquipChanged() deals with.
    if (answer.Code == 0) return;
    // Without this, the next successful edit would claim that a page was copied.
    copiesPage_ = false;
    RefreshHeroEquipList();
}

void LobbyPreWarRecomEquipPanel::OnClickResetRecomBtn() {
    Window::Confirm("RecommendEquip.ResetEquipTip",
                    {.title = "RecommendEquip.ResetEquip", .okCallback = bind<&This::OnResetAnswer>(this)});
}

void LobbyPreWarRecomEquipPanel::OnResetAnswer(bool yes) {
    // The recommended page with the same index as the page in use replaces its equipment.
    if (yes) Use(Data().GetDefaultPage(Data().SelectedIdx), false);
}

void LobbyPreWarRecomEquipPanel::OnEvent_UseMoreEquipIndex(int index) {
    // The index counts in the recommended pages, not in the player's own. A negative one means
    // that nothing was chosen.
    if (index >= 0) Use(Data().GetDefaultPage(index), true);
}

// ---- Other screens

void LobbyPreWarRecomEquipPanel::OnClickChangeHeroBtn() {
    Core()->UI().Show("LobbyPreWarRecomEquipSelectHeroPanel",
                      {selectedHeroId = heroId_, equipmentBattleType = recomType_});
}

void LobbyPreWarRecomEquipPanel::OnClickMoreRecomBtn() {
    // The chosen page comes back as an index through Lobby_HeroRecom_MorePageUse.
    Core()->UI().Show("LobbyPreWarRecomEquipMoreRecomPanel",
                      {offeredPages = Data().Defaults, usedPageIndex = -1, equipmentBattleType = recomType_,
                       selectedHeroId = heroId_});
}

void LobbyPreWarRecomEquipPanel::OnClickBtnShare() {
    const UserInfoManager& player = UserInfoManager::Instance();
    // A player at exactly limitSpeak may share.
    if (player.Level.Value() < player.limitSpeak) return Window::Hint("Share.Level.Not.Enough.Detail");
    // Hero and items come from the view, so an edit that isn't confirmed yet is shared as the
    // player sees it.
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(equipView_->HeroId());
    std::string items;
    for (const int item : equipView_->CurEquipIds())
        items += (items.empty() ? "" : ",") + std::to_string(item);
    const int battle = int(recomType_);
    // The message is a readable sentence followed by a block of tags with the hero, the items and
    // the battle as numbers. The battle's number also completes the key of its text, so each type
    // needs a text of its own.
    Raise(Event::LOBBY_SetTypeAhead,
          LocalText("PreWar.Equip.Share", LocalText("PreWar.Equip.Share.BattleType" + std::to_string(battle)),
                    hero ? hero->Name() : "") +
              Format(
                  "<Custom><HeroId>{0}</HeroId><EquipIds>{1}</EquipIds><BattleType>{2}</BattleType></Custom>",
                  equipView_->HeroId(), items, battle));
    Core()->UI().Show("LobbyChatPanel",
                      {chatTab = EChatTabType::Public, chatOpenedFrom = eChatOpenFromType::PreWar_Equip});
}

// ---- Choosing a hero

void LobbyPreWarRecomEquipSelectHeroPanel::OnShow() {
    selectedHeroId_ = GetIntentValue(selectedHeroId);
    battleType_ = GetIntentValue(equipmentBattleType);
    // Before a category has been chosen there is nothing to list; OnRadioSelected() fills the list
    // later.
    if (heroType_ != ERecomEquipHeroType::None) OnRefreshHeroType();
}

void LobbyPreWarRecomEquipSelectHeroPanel::OnRadioSelected(UIRadio& radio) {
    using enum ERecomEquipHeroType;
    constexpr std::pair<const char*, ERecomEquipHeroType> types[] = {
        {"Owner", Owner}, {"Tank", Tank},       {"Soldier", Soldier}, {"Assassin", Assassin},
        {"Magic", Magic}, {"Shooter", Shooter}, {"Assist", Assist}};
    // An unknown key leaves the category as it was.
    for (const auto& [key, type] : types)
        if (radio.Key == key) heroType_ = type;
    if (heroType_ != None) OnRefreshHeroType();
}

void LobbyPreWarRecomEquipSelectHeroPanel::OnRefreshHeroType() {
    heroes_.clear();
    for (const int hero : HeroRecomEquipHeroMgr::Instance().GetHeroesByType(heroType_))
        heroes_.push_back(GetViewDataItem(hero));
    // Sorts downward by SortId, and among equals the higher hero id comes first, so the order
    // doesn't depend on the source list.
    std::ranges::sort(heroes_, std::greater(),
                      [](const HeroViewData& hero) { return std::pair(hero.SortId, hero.HeroId); });
    heroList->Show(heroes_);
    // The current hero may be missing from this category; then no row may stay selected from the
    // previous one.
    const auto shown = std::ranges::find(heroes_, selectedHeroId_, &HeroViewData::HeroId);
    if (shown == heroes_.end())
        heroList->UnSelect();
    else
        heroList->SelectAtIndex(int(shown - heroes_.begin()));
}

LobbyPreWarRecomEquipSelectHeroPanel::HeroViewData
LobbyPreWarRecomEquipSelectHeroPanel::GetViewDataItem(int heroId) const {
    constexpr int custom = 10;
    const SummonerUserHero* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(heroId);
    // A hero without an entry among the player's heroes is ranked as None.
    HeroSlotState state = hero ? hero->State() : HeroSlotState::None;
    if (state == HeroSlotState::DayFreeLock) state = HeroSlotState::DayFree;   // using it doesn't move it
    // Unlike in other lists, heroes that the player only has for a time come first.
    const int rank =
        state == HeroSlotState::Own_Taste ? RankOf(HeroSlotState::Own_Really) + 1 : RankOf(state);
    const bool hasCustom =
        HeroRecomEquipDataMgr::Instance().GetHeroRecomEquipData(battleType_, heroId).HasCustom();
    // Customized equipment adds 10 to the rank: a hero of rank 3 gets 13 and comes before one of
    // rank 9 without it.
    return {heroId, rank + (hasCustom ? custom : 0), hasCustom};
}

void LobbyPreWarRecomEquipSelectHeroPanel::OnSelectedHero(int heroId) {
    // Also catches the selection that OnRefreshHeroType() makes itself, which would otherwise
    // close the panel as soon as its list appeared.
    if (heroId == selectedHeroId_) return;
    CloseUI();
    Raise(Event::Lobby_HeroRecom_SelectHero, heroId);
}

void LobbyPreWarRecomEquipSelectHeroPanel::PreWarHeroListItemBusiness::OnRefresh() {
    const auto data = Entry(panel.heroes_);
    if (!data) return;
    // Needs only the panel's own data, so it is set even if the hero tables don't know the hero.
    customFlag->SetActive(data->HasCustom);
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(data->HeroId);
    if (!hero) return;
    head->SetSpriteAsync(hero->squareHeadPath);
    heroNameText->SetText(hero->Name());
}

void LobbyPreWarRecomEquipSelectHeroPanel::PreWarHeroListItemBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    const auto hero = Entry(panel.heroes_);
    // Losing the selection only hides the mark; gaining it counts as the player's choice.
    if (selected && hero) panel.OnSelectedHero(hero->HeroId);
}
