#pragma once
#include "core/panels/windows/ui_tips.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/lists/ui_attach_content.h"
#include "lobby/activities/activity_data.h"

namespace GameUI {
// A picture of something that an activity grants or costs.
class LobbyActivityRewardSlotItem final : public UIContentItem, public ControlOwner {
public:
    // Shows an item. If it is a price (isNormalCount is false), also shows how many the player has.
    void Refresh(const ActRewardItem& item, bool isNormalCount);
    using UIContentItem::Refresh;

protected:
    void OnInit() override;

private:
    Ctl<UITipItem> tip{this, "Tip"};
    Ctl<UIImage> icon{this, "icon"}, needBack{this, "needBack"}, skinTrialImage{this, "tiyan1"},
        heroTrialImage{this, "tiyan2"};
    Ctl<UIText> levelText{this, "level"}, countText{this, "count"}, needCountText{this, "needCount"};
};

// Creates a cell for each reward.
void ShowRewards(UIAttachContent& cells, const std::vector<ActRewardItem>& items);
}   // namespace GameUI
