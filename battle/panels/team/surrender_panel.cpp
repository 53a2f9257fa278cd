/*
 * Shows a surrender vote whose state lives in BattleSettingDataMgr. The buttons raise the player's
 * answer as an event; the panels change when the manager's notifiers report a vote or new marks.
 * The asking panel contains the small one, and both follow IsVote in opposite ways, so the
 * question gives way to the result once the player has voted.
 */
#include "battle/panels/team/surrender_panel.h"
#include "battle/minimap/events.h"
#include "battle/panels/events.h"
#include "battle/panels/team/battle_setting_data.h"
#include "core/panels/events.h"
#include "core/panels/panel_sections.h"
#include "core/panels/ui_universe.h"

using namespace GameUI;

static BattleSettingDataMgr& BattleSettingData() { return BattleSettingDataMgr::Instance(); }

void SurrenderSmallPanel::BattleSurrenderListBusiness::OnRefresh() {
    // A null mark means there is none for this row; the row is then left as it was.
    const auto* const mark = BattleSettingData().GetSurrenderItem(Index());
    if (!mark) return GameLogging::Error("The vote has no mark at index {0}", Index());
    open->SetActive(*mark == BattleSettingDataMgr::None);
    agrees->SetActive(*mark == BattleSettingDataMgr::Agree);
    refuses->SetActive(*mark == BattleSettingDataMgr::Refuse);
}

void SurrenderSmallPanel::OnShow() {
    Listen<&SurrenderSmallPanel::OnTitle>(SurrenderDefine::SurrenderEvent_textTitle);
    BattleSettingData().IsChangeItem.AddListener(whileShown.bind<&SurrenderSmallPanel::OnChangeItem>(this));
    BattleSettingData().IsVote.AddListener(whileShown.bind<&SurrenderSmallPanel::OnVote>(this));
}

void SurrenderSmallPanel::OnChangeItem() { itemList->SetCount(BattleSettingData().TotalNum()); }

void SurrenderPanel::OnShow() {
    // Asked directly, as the settings may have opened before this panel began to listen. Both
    // flags are set before the base class subscribes to IsVote, since OnVote leads to Refresh,
    // which reads isCovered_.
    areSettingsOpen_ = Core()->UI().IsShow("BattleSettingPanelTab");
    isCovered_ = false;
    SurrenderSmallPanel::OnShow();
    Listen<&SurrenderPanel::Arrange>(BattleEvent::Battle_ShoppingOptions_Change);
    Listen<&SurrenderPanel::OnSettings>(BattleEvent::Battle_BattleSettingPanelTab_OnShow);
    Listen<&SurrenderPanel::OnSettingsClosed>(BattleEvent::Battle_BattleSettingPanelTab_OnHide);
    Listen<&SurrenderPanel::OnRoom>(BattleEvent::Battle_SurrenderPanelModelB_MainPanel);
    Listen<&SurrenderPanel::OnMinimapShrinks>(BattleEvent::Minimap_ShrinkMinimap);
    Arrange();
    smallPanel_ = ShowSub("SurrenderSmallPanel", "SmallPanel");
}

void SurrenderPanel::OnHide() {
    if (smallPanel_) HideSub(smallPanel_.get());
}

void SurrenderPanel::Arrange() {
    // With the shop on the right, opening the settings switches from LayoutB to LayoutA, and
    // closing them switches back.
    const bool right = BaseMultipleModel::IsRightModel(Core()->SceneType()) && !areSettingsOpen_;
    transformers->OnTransformation(right ? TransformersEnum::LayoutB : TransformersEnum::LayoutA);
    Refresh();
}

void SurrenderPanel::Refresh() {
    // Being covered matters only in the right-hand arrangement; elsewhere the question stays
    // visible beside the large minimap.
    const bool isHidden = isCovered_ && BaseMultipleModel::IsRightModel(Core()->SceneType());
    mainPanel->SetActive(!BattleSettingData().IsVote.Value() && !isHidden);
}

void SurrenderPanel::OnYes() { Raise(SurrenderDefine::SurrenderEvent_SendMsg, true); }
void SurrenderPanel::OnNo() { Raise(SurrenderDefine::SurrenderEvent_SendMsg, false); }
