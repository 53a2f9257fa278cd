#pragma once
#include "battleserver/attribute_updates.h"
#include "battleserver/death_details.h"
#include "native/battle/frames.h"
#include "protocol/messages/battle_damage.h"
#include "protocol/messages/battle_instance.h"
#include "protocol/messages/battle_msg_proto.h"
#include "protocol/messages/battle_results.h"
#include <functional>

namespace Combat {

// Tells clients what happens in a battle: everybody, or only one who has just joined.
class ClientNews : public Audience {
public:
    // Sends a message to everybody who listens or, if a hero is given, only to that hero's player.
    using Send = std::function<void(int id, std::string_view body, Id hero)>;

    ClientNews(const Battle& battle, const std::vector<Player>& players, Send send)
        : battle_(battle), players_(players), send_(std::move(send)) {}

    void TellStep();   // what the battle's last step has changed
    // Ends a frame on the clients' maps, with the units that have started, turned or stopped in it.
    void TellFrame(int frame, std::span<const MoverPlace> moved);
    // What is there already. `ownHero` is the hero of the player who joins; 0: a spectator.
    void TellEverything(Id ownHero, bool withBags);
    void TellBag(const Unit& hero);
    Ref<GameMsg::MsgPvpBattleResult> TellResult(std::uint64_t battle);   // and returns it

    Ref<GameMsg::MsgKillPlayBack> DeathDetailsOf(const Unit& hero) const { return deaths_.Of(hero, battle_); }
    Ref<GameMsg::MsgUserReconnectBaseInfo> Standings() const;

private:
    void OnAppear(const Unit& unit) override;
    void OnDisappear(const Unit& unit) override;
    void OnLooksChange(const Unit& unit) override;
    void OnActionStage(const Unit& unit, const Action& action, SkillStage stage) override;
    void OnDamage(const Unit& target, const Damage& damage) override;
    void OnState(const Unit& unit, const State& state, Change change) override;
    void OnDeath(const Unit& unit, int frames) override;
    void OnRevive(const Unit& unit) override;
    void OnSkillLearned(const Unit& unit, const SkillSlot& slot, int before) override;
    void OnSkillRemoved(const Unit& unit, const SkillSlot& slot) override;
    void OnSkillEnhanced(const Unit& unit, const SkillSlot& slot, const SkillSlot& before) override;
    void OnCooldown(const Unit& unit, int skill, int frames) override;
    void OnCharges(const Unit& unit, const SkillSlot& slot) override;
    void OnResisted(const Unit& unit, Id attacker) override;
    void OnGold(const Unit& unit, int amount, const Unit& from) override;
    void OnKill(const Kill& kill) override;
    void OnItemChange(const Unit& unit, const BagItem& item, int before) override;
    void OnItemUsed(const Unit& unit, const BagItem& item) override;
    void OnPath(const Unit& unit) override;
    void OnDenChange(const Den& den) override;

    void Tell(const GameMsg::BattlePush& push, Id hero = 0);
    void TellDamage();   // the collected damage
    void TellLastHits(const Unit& hero);
    void TellCooldown(const Unit& hero, int skill, int frames, int readyFrame);
    void TellItemCooldown(const Unit& hero, int skill);
    void TellSkills(const Unit& hero);
    std::uint32_t Frame() const { return std::uint32_t(battle_.Frame()); }

    const Battle& battle_;
    const std::vector<Player>& players_;
    const Send send_;
    std::vector<Frames::MapObject> objects_;   // for this step
    Ref<GameMsg::MsgDamage> pendingDamage_;
    AttributeUpdates attributes_;
    std::map<Id, int> resistedAt_;   // frames
    std::map<Id, int> lastHits_;     // as told
    DeathDetails deaths_;
    std::array<std::uint32_t, 2> destroyedTowers_{};   // by the side that destroyed them
};
}   // namespace Combat
