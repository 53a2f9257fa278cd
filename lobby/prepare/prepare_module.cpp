/*
 * Makes the components, panels and data classes of battle preparation known to the client's
 * registries, which is all that happens here; the behaviour lies in the classes themselves.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/lobby_module.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/prepare/items/recom_equip_helper.h"
#include "lobby/prepare/lobby_pre_war_hero_sort_panel.h"
#include "lobby/prepare/lobby_pre_war_recom_equip_panel.h"
#include "lobby/prepare/lobby_pre_war_talent_skill_panel.h"
#include "lobby/prepare/lobby_pre_war_talk_panel.h"
#include "lobby/prepare/lobby_prepare_war_panel.h"
#include "lobby/prepare/lobby_rank_list_select_hero_panel.h"
#include "lobby/prepare/more_recom_equip_panels.h"
#include "lobby/prepare/pre_war_hero_sort_business.h"

using namespace GameUI;

void RegisterPrepare() {
    // UISelectEquipView::Create asks for its component by name and casts the result to the class,
    // so the class has to be registered before a view is created.
    RegisterComponents<UISelectEquipView, UIShopLineDrawer>();
    PanelClasses::Add<
        LobbyPrepareWarPanel, LobbyPreWarTalentSkillPanel, LobbyPreWarTalkPanel, LobbyPreWarHeroSortPanel,
        LobbyPreWarRecomEquipPanel, LobbyPreWarRecomEquipSelectHeroPanel, LobbyPreWarRecomEquipMoreRecomPanel,
        LobbyPreWarGreatPlayerCommitEquipPanel, LobbyRankListSelectHeroPanel, LobbySelectHeroPanel>();
    // The hero order is named with its namespace because the using directive above covers GameUI
    // alone.
    UniverseClasses::Add<GameUtil::PreWarHeroSortBusiness, BattleMapItemDataMgr, HeroRecomEquipDataMgr,
                         HeroRecomEquipHeroMgr, HeroRecomEquipBusiness, HeroRecomEquipHeroBusiness>();
}
