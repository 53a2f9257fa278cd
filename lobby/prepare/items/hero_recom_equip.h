#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "core/app/scene_type.h"
#include "core/app/universe_parts.h"
#include "lobby/heroes/hero_recom_args.h"
#include <array>
#include <map>
#include <string>

namespace GameMsg {
struct UserQueryHeroSuperiorityEquipResponse;
}

// A page of equipment for a hero: what the battle's shop suggests, one after the other.
struct HeroRecomPageData {
    static constexpr std::size_t CAPACITANCE_NUM = 6;
    std::string Name, Desc;
    std::array<int, CAPACITANCE_NUM> Equips{};   // 0: nothing more

    HeroRecomPageData() = default;
    HeroRecomPageData(std::string name, std::string desc, const std::vector<int>& equips);
    void SetEquips(const std::vector<int>& equips);   // no more than fit
    bool Equals(const HeroRecomPageData& other) const { return Equips == other.Equips; }

    // Whose page it is, if a great player of this hero uses it.
    std::string PlayerUid, PlayerName;
    int PlayerLevel = 0, PlayerVipLevel = 0;
    int PlayerLookFace = 0;
    std::string PlayerHeadPath;   // empty: there is no such head
    int PlayerHeadBox = 0, PlayerHeadgear = 0, PlayerSex = 0, PlayerAuth = 0;
};

// A hero's pages for one kind of battle: those of the table, and as many that the player may change.
struct HeroRecomEquipData {
    int HeroId = 0;
    int SelectedIdx = 0;   // the page of the player's that he uses
    std::vector<HeroRecomPageData> Customs, Defaults;

    bool HasCustom() const;   // he has other equipment somewhere
    // Null, with a line in the log: there is none.
    HeroRecomPageData* GetCustomPage(int index);
    const HeroRecomPageData* GetDefaultPage(int index) const;
    // News of one of the player's pages. Equipment that is also a default page's has its description.
    void SetCustomEquips(HeroRecomPageData& page, const std::vector<int>& equips) const;
};

// The recommended equipment of all heroes. Who has none in the tables has that of hero 1000.
class HeroRecomEquipDataMgr : public TDataSingleton<HeroRecomEquipDataMgr>, public IReLoad, public IClear {
public:
    using BattleType = EHeroRecomEquipBattleType;
    static constexpr int DEFAULT_EQUIP = 1000;
    bool NeedLoad() const override { return true; }
    void Clear() override;   // what the player has changed

    HeroRecomEquipData& GetHeroRecomEquipData(BattleType battle, int heroId);
    HeroRecomEquipData& GetHeroRecomEquipData(SceneType scene, int heroId) {
        return GetHeroRecomEquipData(GetRecomSceneType(scene), heroId);
    }
    static BattleType GetRecomSceneType(SceneType scene) {
        return scene == SceneType::SingleWayBattle ? BattleType::SingleWay5V5 : BattleType::Normal5V5;
    }

    // What great players of a hero use, as the lobby told it last, and how often the player may still change
    // his own there.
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

// The heroes whose pages the player may change, by their role.
enum class ERecomEquipHeroType : int { None, Owner, Tank, Soldier, Assassin, Magic, Shooter, Assist };
class HeroRecomEquipHeroMgr : public TDataSingleton<HeroRecomEquipHeroMgr> {
public:
    int WillSelectHero = 0;   // the screen of recommended equipment begins with him; 0: with any

    const std::vector<int>& GetHeroesByType(ERecomEquipHeroType type);
    void SetDirty() { dirty_ = true; }   // the player has other heroes, or the shop sells others
    static bool IsEnableEdit(int heroId);

protected:
    void OnLoad() override { SetDirty(); }
    void OnUnload() override { heroes_.clear(); }

private:
    void RefreshHeroes();
    std::map<ERecomEquipHeroType, std::vector<int>> heroes_;
    bool dirty_ = true;
};
