#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "lobby/main/lobby_main_part.h"
#include "lobby/profile/name_bar.h"

namespace GameUI {
// The player on the main screen: portrait, name, level and experience, and the nameplate's score, which
// counts up when it has risen.
class PlayerCard final : public LobbyMainPart {
    using Effect = Ctl<UIFxImage>;
    Image headImage{this, "HeadImage"}, frameImage{this, "FrameImage"};
    Ctl<UINameBar> nameBar{this, "NameBar"};
    Text levelText{this, "LevelText"}, expText{this, "ExpText"};
    Image expSlider{this, "ExpSliderImage"};
    Effect expLevelUpEffect{this, "ExpLevelUpFxImage"}, redEffect{this, "RedFxImg"};
    Button legionButton{this, "ArmyButton"};
    Button headButton{this, "HeadButton", click<&PlayerCard::OnOpenNamePlate>};
    Button namePlateButton{this, "NamePlateBtn", click<&PlayerCard::OnOpenNamePlate>};
    Image namePlateNewRedImage{this, "NamePlateNewRedImg"}, namePlateLevel{this, "NamePlateLevel"},
        scoreBgImage{this, "ImgScoreBg"};
    Ctl<UISpriteText> namePlateScoreText{this, "NamePlateScore"};

public:
    using LobbyMainPart::LobbyMainPart;
    void OnStart() override;
    void OnShow() override;
    void OnUpdate() override;
    void OnHide() override;

private:
    void OnUpdateExpView(int exp);
    void ShowName();
    void OnUpdateLevelView(int level);
    void OnRefreshLookFace(int face);
    void OnRefreshHeadBox(int box);
    void OnRefreshNamePlate();
    void RefreshRedImage();
    void OnLevelUpShowExpFx();
    void ShowUpgradePanel();
    void OnOpenNamePlate() { Open("LobbyPersonalInfoPanel"); }

    void DisplayNamePlateMsg();
    void NpScoreChange(int score);

    bool hasRisen_ = false;           // to another tier: the profile opens to show it
    bool isPlay_ = false;             // the score is counting up
    int lastScore_ = 0, score_ = 0;   // the score shown, and the score to reach
    float secondsPerStep_ = 0.1f, secondsSinceStep_ = 0;
};
}   // namespace GameUI
