#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "core/app/scene_type.h"
#include "core/app/universe_parts.h"
#include "lobby/heroes/hero_recom_args.h"
#include "lobby/players/player_look.h"
#include <array>
#include <map>
#include <string>

namespace GameMsg {
struct UserQueryHeroSuperiorityEquipResponse;
}

// A page of equipment for a hero: the items that the battle's shop recommends, in their order.
struct HeroRecomPageData {
    static constexpr std::size_t CAPACITANCE_NUM = 6;
    std::string Name, Desc;
    std::array<int, CAPACITANCE_NUM> Equips{};   // 0: no more items

    HeroRecomPageData() = default;
    HeroRecomPageData(std::string name, std::string desc, const std::vector<int>& equips);
    void SetEquips(const std::vector<int>& equips);   // ignores items that don't fit
    bool Equals(const HeroRecomPageData& other) const { return Equips == other.Equips; }

    // The owner, if the page belongs to a great player of this hero.
    std::string PlayerUid;
    PlayerLook Player;
    int PlayerLevel = 0;
};

// A hero's pages for one type of battle: the defaults from the table, and as many that the player can change.
struct HeroRecomEquipData {
    int HeroId = 0;
    int SelectedIdx = 0;   // the player's page that is in use
    std::vector<HeroRecomPageData> Customs, Defaults;

    bool HasCustom() const;   // some page differs from its default
    // Null if there is none, which is logged.
    HeroRecomPageData* GetCustomPage(int index);
    const HeroRecomPageData* GetDefaultPage(int index) const;
    // Updates one of the player's pages. If its equipment is that of a default page, it gets the same
    // description.
    void SetCustomEquips(HeroRecomPageData& page, const std::vector<int>& equips) const;
};

// The recommended equipment of all heroes. Heroes that the tables lack get that of hero 1000.
class HeroRecomEquipDataMgr : public TDataSingleton<HeroRecomEquipDataMgr>, public IReLoad, public IClear {
public:
    using BattleType = EHeroRecomEquipBattleType;
    static constexpr int DEFAULT_EQUIP = 1000;
    bool NeedLoad() const override { return true; }
    void Clear() override;   // drops the player's changes

    HeroRecomEquipData& GetHeroRecomEquipData(BattleType battle, int heroId);

    HeroRecomEquipData& GetHeroRecomEquipData(SceneType scene, int heroId) {
        return GetHeroRecomEquipData(GetRecomSceneType(scene), heroId);
    }

    static BattleType GetRecomSceneType(SceneType scene) {
        return scene == SceneType::SingleWayBattle ? BattleType::SingleWay5V5 : BattleType::Normal5V5;
    }

    // The equipment of a hero's great players, as last sent by the lobby, and how often the player may still
    // change their own there.
    const std::vector<HeroRecomPageData>& GetLsGodPlayerEquip(int heroId) {
        return greatPlayers_[heroId].pages;
    }

    int GodPlayerEditsLeft(int heroId) {
        return greatPlayers_[heroId].limitTime - greatPlayers_[heroId].editTime;
    }

    bool GetLsGodPlayerEquipEditState(int heroId) { return GodPlayerEditsLeft(heroId) > 0; }
    void SetLsGodPlayerEquip(const GameMsg::UserQueryHeroSuperiorityEquipResponse& answer);

protected:
    void OnLoad() override;

private:
    void LoadConfig(BattleType battle, const char* path);

    struct GreatPlayers {
        std::vector<HeroRecomPageData> pages;
        int editTime = 0, limitTime = 0;
    };

    std::map<BattleType, std::map<int, HeroRecomEquipData>> recoms_;
    std::map<int, GreatPlayers> greatPlayers_;
};

enum class ERecomEquipHeroType : int { None, Owner, Tank, Soldier, Assassin, Magic, Shooter, Assist };

// The heroes whose pages the player may change, by their role.
class HeroRecomEquipHeroMgr : public TDataSingleton<HeroRecomEquipHeroMgr> {
public:
    int WillSelectHero = 0;   // the hero that the screen of recommended equipment opens with; 0: any

    const std::vector<int>& GetHeroesByType(ERecomEquipHeroType type);
    void SetDirty() { dirty_ = true; }   // the player's heroes, or the shop's, have changed
    static bool IsEnableEdit(int heroId);

protected:
    void OnLoad() override { SetDirty(); }
    void OnUnload() override { heroes_.clear(); }

private:
    void RefreshHeroes();
    std::map<ERecomEquipHeroType, std::vector<int>> heroes_;
    bool dirty_ = true;
};
