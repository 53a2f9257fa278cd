/*
 * Builds the pages of the battle's statistics, with one class of row per page. A page's OnInit
 * hands SetRows the row class, and the two lists then create their rows through it, with a flag
 * for the team. A row leads from a player to that player's hero and record. The base class holds
 * these with their subscriptions and offers hooks where subclasses add what they show, so values
 * arrive through listeners.
 */
#pragma once
#include "battle/panels/hero/ui_battle_player_bag.h"
#include "battle/world/battle_record.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/name_bar.h"

struct HeroBuffPack;

namespace GameUI {
// A page of the battle's statistics that lists the heroes of both teams.
class BattleRecordSummonerInfoPanel : public UIPanelBusinessBase {
protected:
    Ctl<UIList> allyList{this, "AllyContext"}, rivalList{this, "RivalContext"};
    Ctl<UIComponent> allyJyText{this, "AllyJYText"}, rivalJyText{this, "RivalJYText"};

    // Only stores two factories; a row is made when a list calls one of them. Both capture the
    // page and pass the row a reference to it, so the page has to outlive its rows.
    template <class Row> void SetRows() {
        allyList->CreateBusinessHandler = [this] { return make<Row>(*this, true); };
        rivalList->CreateBusinessHandler = [this] { return make<Row>(*this, false); };
    }

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

    void OnEnd() override {
        summoners_[0].clear();
        summoners_[1].clear();
    }

private:
    // Friendship isn't inherited in C++, so the subclasses of this row can't reach summoners_
    // themselves and depend on what the base gives them, such as data_.
    friend class BattleRecordBattleInfoItemBusiness;
    // Deriving from the page gives no access to its private part, so this subclass is named as
    // well.
    friend class BattleRecordBattleInfoPanel;
    // In order of arrival: players of the enemy team, then those of the player's team.
    std::vector<Ref<BattleRecordData>> summoners_[2];
};

// A row for one player: the hero's portrait, level and time until it revives. While the hero isn't visible,
// the last known values remain.
class BattleRecordBattleInfoItemBusiness : public UIListItemBusiness,
                                           public IAliveEvent,
                                           public IDataEvent,
                                           public IVisibleEvent {
    using This = BattleRecordBattleInfoItemBusiness;

public:
    // Keeps a reference, not a copy, so records that reach the page after the row was made can
    // still be found.
    BattleRecordBattleInfoItemBusiness(const BattleRecordSummonerInfoPanel& page, bool ally)
        : isAlly(ally), page_(page) {}

protected:
    void OnInit() override;
    void OnRefresh() override;
    void OnClear() override { SetSummoner(nullptr); }
    void OnDispose() override { SetSummoner(nullptr); }

    // Hooks that are empty here, so that a row overrides just what it needs: the attribute row
    // takes OnSetHero alone, the row for kills takes all three.
    virtual void OnSetSummoner() {}
    virtual void OnSetHero() {}
    virtual void OnRemoveHero() {}
    void OnDataChange(int type, int value, int) override;

    // Subscribes to a value until another hero is shown.
    template <auto Method> void Follow(TSimpleNotifier<int>& value) {
        // Method may belong to a subclass, so this is cast down to the class that declares it. The
        // cast isn't checked: a row may only pass methods of its own class or of a base.
        value.AddListener(heroListening_.bind<Method>(static_cast<typename MethodOf<Method>::Class*>(this)));
    }

    // Needs hero_ to be set. Changes of this type come to OnDataChange, which a subclass can
    // override for types of its own.
    void Follow(int type) { hero_->DynamicData.AddDataChangeListener(type, heroListening_.listener(this)); }

    const bool isAlly;
    Ref<Summoner> summoner_;
    ActorRef hero_;
    Ref<BattleRecordData> data_;   // null if the hero has no record

private:
    void SetSummoner(const Ref<Summoner>& summoner);
    void OnHero(const Ref<Object>& hero);
    void OnAliveChange(bool isAlive, bool) override;
    // Just notes that a refresh is due. With |= a hero that is lost from sight again doesn't
    // cancel a refresh that is still waiting.
    void OnVisibleChange(bool isVisible, bool) override { mustRefresh_ |= isVisible; }
    void OnUpdate(float) override;
    void OnMicrophone();
    void RefreshMicrophone();
    void OnTalk();
    void RefreshTalk();

    Ctl<UIText> deadTimeText{this, "Time"}, levelText{this, "Level"};
    Ctl<UIImage> playerImage{this, "ImagePlayer"}, headImage{this, "Head"}, darkImage{this, "Dark"};
    Ctl<UIButton> microphoneButton{this, "Microphone",
                                   click<&BattleRecordBattleInfoItemBusiness::OnMicrophone>},
        talkButton{this, "TalkBtn", click<&BattleRecordBattleInfoItemBusiness::OnTalk>};
    Ctl<UIComponent> mutedIcon{this, "TalkBtnImg"};   // shown if the player is muted

    const BattleRecordSummonerInfoPanel& page_;
    float aliveCD_ = 1;   // milliseconds; duration of the current death
    bool mustRefresh_ = false;
    // Two sets, so that the listeners on a hero can be dropped while those on the player stay.
    Subscriptions summonerListening_, heroListening_;
};

// Shows a hero's attributes.
class BattleRecordBattleAttributeInfoItemBusiness final : public BattleRecordBattleInfoItemBusiness {
    using This = BattleRecordBattleAttributeInfoItemBusiness;
    using BattleRecordBattleInfoItemBusiness::BattleRecordBattleInfoItemBusiness;
    Ctl<UISpriteText> atkText{this, "AtkText"}, lawText{this, "LawText"}, armorText{this, "ArmorText"},
        antiText{this, "AntiText"}, atkSpeedText{this, "AtkSpeedText"};

    void OnSetHero() override;
    void UpdateCurrentAtk(int value) { atkText->SetText(std::to_string(value)); }
    void UpdateCurrentLaw(int value) { lawText->SetText(std::to_string(value)); }
    void UpdateCurrentArmor(int value) { armorText->SetText(std::to_string(value)); }
    void UpdateCurrentMagicArmor(int value) { antiText->SetText(std::to_string(value)); }
    void UpdateCurrentAtkSpeed(int bonus);
};

// Shows a hero's results and items.
class BattleRecordKillInfoItemBusiness final : public BattleRecordBattleInfoItemBusiness {
    using BattleRecordBattleInfoItemBusiness::BattleRecordBattleInfoItemBusiness;
    Ctl<UIBattlePlayerBag> playerBag{this, "UIBattlePlayerBag"};
    Ctl<UINameBar> userNameText{this, "UINameBar"};
    Ctl<UIText> actorNameText{this, "TextActorName"}, killText{this, "TextKill_Death_Assists"},
        creepsText{this, "TextCreeps"}, goldText{this, "TextMoney"};
    Ctl<UIImage> summonerSkillImage{this, "SummonerSkill"};

    void OnSetSummoner() override;
    void OnSetHero() override;
    void OnRemoveHero() override { playerBag->SetBattlePlayerBag(nullptr); }
    void OnDataChange(int type, int value, int) override;
    void UpdateCurrentCreeps(int value) { creepsText->SetText(std::to_string(value)); }
    // Thousands with one decimal: 12340 becomes 12.34 and is shown as 12.3K. The conversion to
    // float comes before the division, as dividing integers would drop the decimal.
    void UpdateCurrentGold(int value) { goldText->SetText(Format("{0:0.0}K", float(value) / 1000)); }
};

class BattleRecordAttributeInfoPanel final : public BattleRecordSummonerInfoPanel {
    void OnInit(UIPanel&) override { SetRows<BattleRecordBattleAttributeInfoItemBusiness>(); }
};

class BattleRecordBattleInfoPanel final : public BattleRecordSummonerInfoPanel {
    void OnInit(UIPanel&) override { SetRows<BattleRecordKillInfoItemBusiness>(); }
    void OnShow() override;
    void OnRefreshBuff(const HeroBuffPack& buffs);   // some items show the level of a state
};
}   // namespace GameUI
