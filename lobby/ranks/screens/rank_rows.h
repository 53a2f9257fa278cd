#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/profile/name_bar.h"
#include "lobby/ranks/ranked_player.h"

namespace GameUI {
// A row of any ranking: the rank, and the player.
class RankRow : public UIListItemBusiness {
protected:
    void ShowRank(int rank);
    void ShowPlayer(const RankedPlayer& player);   // including the rank
    // Marks the player's own row.
    static void ColorTexts(bool isOwn, std::initializer_list<UIMaskableGraphic*> texts);
    static void ShowNameplate(const std::string& uid);

    Ctl<UIComponent> mainPanel{this, "MainPanel"};   // the whole row
    CtlRow<UIImage> medals{this, "ImgDonRankNum{0}", 3, 1};
    Ctl<UIImage> checkmarkImage{this, "CheckmarkImage"}, userHeadImage{this, "ImageUserHead"},
        headBoxImage{this, "HeadBoxImage1"};
    Ctl<UISpriteText> rankText{this, "RankText"};
    Ctl<UIText> noRankText{this, "TxtNoRank"}, levelText{this, "LevelText"};
    Ctl<UINameBar> nameBar{this, "NameBar"};
};
}   // namespace GameUI
