#pragma once
#include "battle/hud/arranged_panel.h"
#include "battle/hud/hero_buff_data.h"
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// Shows the buffs and debuffs of the player's hero and of the selected enemy, as icons with their remaining
// time.
class HeroBuffPanel final : public ArrangedPanel {
public:
    struct Buffs {   // the displayed buffs of one actor
        int actor = 0;
        std::vector<HeroBuffData> list;
        UIList* view = nullptr;
    };

    // The icon of one buff. Touching one of the player's own hero shows its description.
    class Row : public UIListItemBusiness {
    protected:
        Row(Buffs& buffs, bool hasDescription) : buffs_(buffs), hasDescription_(hasDescription) {}

    private:
        Ctl<UIImage> buffIcon{this, "buffIcon"}, cd{this, "cd"};
        Ctl<UIText> levelNumText{this, "levelNum"}, cdText{this, "cdText"};
        Ctl<UIComponent> descPanel{this, "descPanel"};
        Ctl<UIText> buffNameText{this, "buffName"}, buffDescText{this, "buffDesc"};
        Ctl<UIGesture> buffButton{this, "buffButton"};

        void OnInit() override;
        void OnRefresh() override;
        void OnClear() override { descPanel->SetActive(false); }
        void OnUpdate(float elapse) override;
        void OnDown() { descPanel->SetActive(true); }
        void OnMotion(const Gesture& gesture);
        void OnUp() { descPanel->SetActive(false); }
        const HeroBuffData* Buff() const;

        Buffs& buffs_;
        const bool hasDescription_;
    };

    struct PlayerRow : Row {
        explicit PlayerRow(HeroBuffPanel& panel) : Row(panel.player_, true) {}
    };

    struct EnemyRow : Row {
        explicit EnemyRow(HeroBuffPanel& panel) : Row(panel.enemy_, false) {}
    };

private:
    Ctl<UIList> playerBuffList{this, "playerBuffView", rows<PlayerRow>},
        otherBuffList{this, "otherBuffView", rows<EnemyRow>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnUpdate() override;
    void OnBuffs(const HeroBuffPack& pack);
    void OnEnemy(const EventArg& actor);

    Buffs player_, enemy_;
};
}   // namespace GameUI
