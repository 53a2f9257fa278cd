#pragma once
#include "core/app/intent.h"
#include "core/assets/table_mgr.h"

// The text that a button for rules or help opens.
enum class ERuleType : int {
    Unknown,
    GoldStore,
    Ladder,
    ActionPoint,
    SingleWay,
    LegionDonate,
    RechargeGrowHelp,
    HeroSort = 8,
    CustomHead,
    CreditRule,
    SoundApprove,
    RichBoss,
    LegionLuckyMoney,
    ClickGood,
    EasterEggActive,
    GreatPlayer,
    RuneHelp,
    FriendInvite,
    BetGameRule,
    PowerFulShooter_Rule,
    PowerFulShooter_RankRule,
    HeroBooking,
    FullScaleTask,
    BattleTeamTournament,
    RoomFireMatch5V5Rule,
    AllHeroAndSkinRule,
    BestWizardRule,
    LuckWheel_Rule
};

inline constexpr PanelValue<ERuleType> ruleType{"ruleType"};     // of LobbyRuleDesPanel
inline constexpr PanelValue<ERuleType> ruleIndex{"RuleIndex"};   // of LobbyCommonRuleDesPanel, and in rooms

// The text of a rule, in the player's language.
struct RuleData {
    ERuleType type{};
    std::string title, content;   // keys
    HAS_FIELDS;

    std::string Title() const;
    std::string Content() const;
};

struct RuleDataObject {
    RuleData rule;
    HAS_FIELDS;
};

// const RuleData* rule = RuleDataManager::Instance().GetRuleData(ERuleType::Ladder);
struct RuleDataManager : RowFilesMgr<RuleDataManager, &RuleDataObject::rule> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Rule/RuleItem_{0}.asset";
    const RuleData* GetRuleData(ERuleType type) { return Need(int(type)); }
};
