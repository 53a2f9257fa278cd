#pragma once
#include "core/panels/windows/ui_tips.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_button.h"
#include "lobby/items/goods_look.h"
#include "lobby/records/battle_records.h"
#include "lobby/seasons/ladder.h"

namespace GameUI {
// The scale of a reward's icon. Cards that lend or give a hero or a skin have larger pictures than other
// items, and are shown at `cardScale`.
float IconScale(const GoodsLook& reward, float cardScale);

// The reward for a level of the ladder, with the button to collect it.
class LobbyArenaRankRewardIndex final : public UIListItemBusiness {
public:
    void OnInit() override;
    void OnRefresh() override { OnRefreshRewardInfo(Index()); }
    void OnRefreshRewardInfo(int index);   // index in the season's rewards

private:
    void ShowItem(const LadderRewardItem& item);
    void RefreshState();
    void OnClickReceiveBtn();

    Ctl<UIImage> icon{this, "icon"};
    Ctl<UIText> countText{this, "count"}, levelText{this, "level"}, stateText{this, "state"},
        descText{this, "Desc"}, text{this, "Text"};   // text: on the button
    Ctl<UIButton> receiveButton{this, "ReceiveBtn", click<&LobbyArenaRankRewardIndex::OnClickReceiveBtn>};
    Ctl<UITipItem> tip{this, "Tip"};
    int rewardIndex_ = 0;
    std::optional<LadderRewardInfo> rewardInfo_;
    bool isEnableReceive_ = false, isRankActive_ = false;   // level reached; takes part in the season
};

// One of the player's latest ranked battles.
class LobbyArenaRankBattleIndex final : public UIListItemBusiness {
public:
    using Records = std::vector<Ref<BattleRecordsData>>;
    explicit LobbyArenaRankBattleIndex(const Records& records) : records_(records) {}   // the screen's
    void OnRefresh() override;

private:
    const Records& records_;
    Ctl<UIImage> icon{this, "Icon"}, mvpIcon{this, "IconMvp"};
    Ctl<UIText> stateText{this, "State"}, dateText{this, "Date"}, timeText{this, "Time"},
        descText{this, "Desc"};
};
}   // namespace GameUI
