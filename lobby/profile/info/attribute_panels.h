/*
 * Declares a page that shows one player's figures through named controls, for the player's own
 * profile or for an observed one. The base class owns the controls and the Show methods that fill
 * them. The two final classes supply SetUserInfo and their own OnShow, so the choice of data lies
 * with them and the layout with the base.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/profile/photos/photo_area.h"

namespace GameUI {
// A player in numbers: heroes, skins and pets, the legion, ladder levels, praise, and photos.
class AttributePage : public UIPanelBusinessBase {
protected:
    struct Legion {
        std::string name, job, iconPath;   // no name: not in a legion
        int level = 0;
    };

    struct Ladder {
        int level = 0, score = 0, maxLevel = 0, maxScore = 0, statusFlag = 0;
    };

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnDeinit() override;
    void ShowOwned(int heroes, int skins);
    // petSumText is declared further down, which is fine here because member function bodies are
    // compiled as if the class were already complete.
    void ShowPets(int count) { petSumText->SetText(std::to_string(count)); }
    void ShowLegion(const Legion& legion);
    void ShowLadder(const Ladder& ladder);
    void ShowPraise(int count);
    virtual void SetUserInfo() = 0;

    Ctl<UIButton> showHistoryRankButton{this, "ShowHistoryRank", click<&AttributePage::OnHistory>},
        legionButton{this, "BtnLegion", click<&AttributePage::OnLegion>},
        clickGoodButton{this, "BtnClickGood", click<&AttributePage::OnPraise>};
    // Protected, like the three buttons above, so the derived pages can reach it; the texts and
    // images below are private and are filled through the Show methods.
    Ref<UIPhotoArea_1x3> photoArea_;

private:
    struct LadderView {   // the current level, or the highest so far
        // Control names are built from the prefix: "CurRank" gives "CurRankSign",
        // "CurRankIconFxImage", "CurRankScore", "CurRankNoRank" and "CurRankRank". The name text
        // doesn't follow that pattern, so its full name is passed separately.
        LadderView(AttributePage* panel, const std::string& prefix, const std::string& name)
            : sign(panel, prefix + "Sign"),
              icon(panel, prefix + "IconFxImage"),
              scoreText(panel, prefix + "Score"),
              nameText(panel, name),
              none(panel, prefix + "NoRank"),
              some(panel, prefix + "Rank") {}

        void Show(int level, int points, int statusFlag);
        Ctl<UIImage> sign;
        Ctl<UIFxImage> icon;   // an effect on the sign
        Ctl<UIText> scoreText, nameText;
        Ctl<UIComponent> none, some;
    };

    void OnStatistics(const BattleStatisticsData& statistics);
    void OnHistory();
    void OnLegion();
    void OnPraise();

    Ctl<UIText> heroSumText{this, "HeroSumText"}, skinSumText{this, "SkinSumText"},
        petSumText{this, "PetSumText"}, legionNameText{this, "LegionName"},
        legionTitleText{this, "LegionTitle"}, legionLevelText{this, "LegionLv"},
        clickGoodText{this, "ClickGoodText"};
    Ctl<UIImage> legionIcon{this, "LegionIcon"}, legionIconLevelBg{this, "LegionIconLvBg"},
        clickGoodTextBg{this, "ClickGoodTextBg"};
    // Both views bind to controls of this same page, so their prefixes must differ and must match
    // the names in the layout.
    LadderView current_{this, "CurRank", "CurRankNameText"},
        highest_{this, "CurTopRank", "CurTopRankNameText"};
};

class LobbyPersonalInfoAttributePanel final : public AttributePage {   // the player's own
    void OnShow() override;
    void SetUserInfo() override;
    void RefreshLegionInfo();
    void ShowRank();
    void OnModules();
};

class LobbyObserveUserInfoAttributePanel final : public AttributePage {
    void OnShow() override;
    void SetUserInfo() override;
    Ref<UserSundryData> curData_;
};
}   // namespace GameUI
