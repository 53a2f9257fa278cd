/*
 * Registers the battle's panel classes, the bag component, and the data and business classes that
 * go with them, each kind with its own registry. The types are passed as template arguments, so a
 * class must be declared by one of the headers here before it can be listed.
 */
#include "battle/battle_module.h"
#include "battle/panels/hero/battle_comb.h"
#include "battle/panels/hero/battle_death_details_panel.h"
#include "battle/panels/hero/battle_death_panel.h"
#include "battle/panels/hero/battle_reborn_panel.h"
#include "battle/panels/hero/camera_panels.h"
#include "battle/panels/hero/death_details.h"
#include "battle/panels/hero/hero_sheets.h"
#include "battle/panels/hero/magic_singing.h"
#include "battle/panels/hero/ui_battle_player_bag.h"
#include "battle/panels/hero/ui_battle_skill_list_panel.h"
#include "battle/panels/score/battle_infos_panel.h"
#include "battle/panels/score/battle_record_panel.h"
#include "battle/panels/score/battle_record_rows.h"
#include "battle/panels/settings/battle_settings.h"
#include "battle/panels/settings/signal_panel.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"

using namespace GameUI;

void RegisterBattlePanels() {
    // The bag is a component used inside other views, such as the score rows, and not a panel of
    // its own, so it isn't listed in PanelClasses.
    RegisterComponents<UIBattlePlayerBag>();
    UniverseClasses::Add<BattleWatchBagSlotData, HeroDeathDetailDataMgr, HeroDeathDetailBusiness,
                         MagicSingingBusiness, BattleCombBusiness>();
    // BattleRecordPanel names its pages as strings that match classes in this list, such as
    // BattleRecordBattleInfoPanel, so keep both spellings the same when renaming one.
    PanelClasses::Add<BattlePlayerHeroInfoPanel, BattleHeroInfoPanel, BattleHeroDetailPanel, BattleInfosPanel,
                      SignalPanel, MagicSingingPanel, BattleCombPanel, BattleRebornPanel, ChangeViewPanel,
                      CameraEffectPanel, BattleSingleSkillDesPanel, BattleDeathPanel, BattleDeathDetailsPanel,
                      BattleDeathDetailsSkillDesPanel, BattleSettingPanelTab, BattleBaseSetPanel,
                      BattleSetViewPanel, BattleOperatePanel, UIBattleSkillListPanel, BattleRecordPanel,
                      BattleRecordBattleInfoPanel, BattleRecordAttributeInfoPanel>();
}
