#pragma once
#include "battle/hud/hero_buff_data.h"
#include "core/panels/panel.h"
#include "core/panels/parts/arranged_panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/touch/ui_gesture.h"

// Shows the buffs and debuffs of the player's hero and of the selected enemy, as icons with their remaining
// time.
class HeroBuffPanel final : public GameUI::ArrangedPanel {
public:
    struct Buffs {   // the displayed buffs of one actor
        int actor = 0;
        std::vector<HeroBuffData> list;
        GameUI::UIList* view = nullptr;
    };

    // The icon of one buff. Touching one of the player's own hero shows its description.
    class Row : public GameUI::UIListItemBusiness {
    protected:
        Row(Buffs& buffs, bool explains) : buffs_(buffs), explains_(explains) {}

    private:
        GameUI::Ctl<GameUI::UIImage> buffIcon{this, "buffIcon"}, cd{this, "cd"};
        GameUI::Ctl<GameUI::UIText> levelNum{this, "levelNum"}, cdText{this, "cdText"};
        GameUI::Ctl<GameUI::UIComponent> descPanel{this, "descPanel"};
        GameUI::Ctl<GameUI::UIText> buffName{this, "buffName"}, buffDesc{this, "buffDesc"};
        GameUI::Ctl<GameUI::UIGesture> buffButton{this, "buffButton"};

        void OnInit() override;
        void OnRefresh() override;
        void OnClear() override { descPanel->SetActive(false); }
        void OnUpdate(float elapse) override;
        void OnDown() { descPanel->SetActive(true); }
        void OnMotion(const Gesture& gesture);
        void OnUp() { descPanel->SetActive(false); }
        const HeroBuffData* Buff() const;

        Buffs& buffs_;
        const bool explains_;
    };
    struct PlayerRow : Row {
        explicit PlayerRow(HeroBuffPanel& panel) : Row(panel.player_, true) {}
    };
    struct EnemyRow : Row {
        explicit EnemyRow(HeroBuffPanel& panel) : Row(panel.enemy_, false) {}
    };

private:
    GameUI::Ctl<GameUI::UIList> playerBuffView{this, "playerBuffView", GameUI::rows<PlayerRow>},
        otherBuffView{this, "otherBuffView", GameUI::rows<EnemyRow>};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnUpdate() override;
    void OnBuffs(const HeroBuffPack& pack);
    void OnEnemy(const EventArg& actor);

    Buffs player_, enemy_;
};
