/*
 * Runs two panels that exchange one argument struct. The first lists a hero's pages of recommended
 * equipment for the chosen kind of battle and can rename the selected page. Its OK button puts
 * that page's equipment into the arguments and opens the second panel, which shows the items
 * beside their owner's name.
 */
#include "battle/items/battle_change_recom_equip_panel.h"
#include "core/app/scene_universe_mgr.h"
#include "core/panels/windows/window.h"
#include "lobby/prepare/events.h"
#include "lobby/prepare/items/recom_equip_helper.h"

using namespace GameUI;
using Battle = EHeroRecomEquipBattleType;

void BattleChangeRecomEquipPanel::OnInit(UIPanel&) {
    select->SetUiSelectBusiness(make<EquipPageUISelectBusiness>(*this));
}

void BattleChangeRecomEquipPanel::OnShow() {
    args_ = GetIntentValue(shownEquipment);
    // A hero chosen in advance overrides the one in the arguments. The exchange resets the choice
    // to 0, so it counts for one opening, and it has to come before the first use of Data(), which
    // looks up args_.heroID.
    if (const int hero = std::exchange(HeroRecomEquipHeroMgr::Instance().WillSelectHero, 0))
        args_.heroID = hero;
    renameButton->SetActive(!SceneUniverseMgr::Instance().IsGuest());   // the names are stored in the lobby
    Listen<&BattleChangeRecomEquipPanel::RefreshHeroEquipContent>(LobbyEvent::Lobby_HeroRecom_PageRename);
    RefreshHeroEquipContent();
    select->SelectIndex(Data().SelectedIdx);
}

std::string BattleChangeRecomEquipPanel::NameOf(int page) const {
    const auto& pages = Data().Customs;
    // An index outside the list, such as -1 or 3 with three pages, gives an empty name.
    return page >= 0 && page < int(pages.size()) ? pages[page].Name : "";
}

void BattleChangeRecomEquipPanel::RefreshHeroEquipContent() {
    select->SetCount(int(Data().Customs.size()));
    select->Refresh();
}

void BattleChangeRecomEquipPanel::SceneTypeSelected(UIRadio& radio) {
    // Any key other than "SingleWay5V5" means the normal battle.
    recomType_ = radio.Key == "SingleWay5V5" ? Battle::SingleWay5V5 : Battle::Normal5V5;
    RefreshHeroEquipContent();
    select->SelectIndex(Data().SelectedIdx);
}

void BattleChangeRecomEquipPanel::OnClickRenameBtn() {
    Window::Prompt({.tip = "RecommendEquip.RenameEquipPage",
                    .title = "DIYSkill.ChangePageNameTips",
                    .callback = bind<&BattleChangeRecomEquipPanel::RequestChangeCurPageName>(this)});
}

void BattleChangeRecomEquipPanel::RequestChangeCurPageName(const std::string& name) {
    // The selected index is read when the prompt answers, not when it opens.
    RecomEquipHelper::ChangeName(args_.heroID, recomType_, select->SelectedIndex(), name);
}

void BattleChangeRecomEquipPanel::OnClickOK() {
    // Without a page at the selected index, equipList keeps its earlier content and the second
    // panel still opens.
    if (const HeroRecomPageData* const page = Data().GetCustomPage(select->SelectedIndex()))
        args_.equipList.assign(page->Equips.begin(), page->Equips.end());
    Core()->UI().Show("BattleChangeRecomEquipPanel_1", {shownEquipment = args_});
}

void BattleChangeRecomEquipPanel_1::OnInit(UIPanel&) {
    equipList->CreateBusinessHandler = [this] { return make<LobbySimpleEquipItemBusiness>(args_.equipList); };
}

void BattleChangeRecomEquipPanel_1::OnShow() {
    args_ = GetIntentValue(shownEquipment);
    // Empty slots are stored as 0 and get no row: {7, 0, 9} is shown as {7, 9}.
    std::erase(args_.equipList, 0);
    nameBar->SetPlayer({.name = args_.name, .vipLevel = args_.vipLv, .sex = args_.sex});
    equipList->Show(args_.equipList);
}
