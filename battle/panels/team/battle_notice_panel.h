#pragma once
#include "battle/panels/team/battle_notices.h"
#include "core/panels/panel.h"
#include "core/panels/parts/assist_info_content.h"
#include "core/panels/parts/toast_content.h"
#include "lobby/actors/hero_temp_info.h"

class Animation;
class DynamicCharacter;
class DynamicCharacterDirector;

// The banner that tells of the battle's notices, one at a time; of a kill it shows both heads.
class BattleNoticePanel final : public GameUI::UIPanelBusinessBase {
    using Panel = BattleNoticePanel;
    GameUI::Ctl<GameUI::UIText> contentText{this, "ContentText"}, assistText{this, "assistText"};
    GameUI::Ctl<GameUI::UIComponent> theme{this, "Theme"};   // the backgrounds stand in there

    void OnInit(GameUI::UIPanel& panel) override;
    void OnStart() override;
    void OnUpdate() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnDeinit() override;

    void OnNoticeInfo(const Ref<NoticeInfo>& notice, const Ref<NoticeInfo>&);
    bool PlayKill(const NoticeInfo& notice);   // false: one of the two is gone
    void PlayByInfo(const NoticeInfo& notice);
    void SetHeads(const UIHeroTempInfo& killer, const UIHeroTempInfo& victim);
    UIHeroTempInfo HeadOf(const DynamicCharacter& actor);
    void HideKill();
    void StopBackground();
    void ClearAllWidgets();
    void Finish();

    class EffectStruct {   // a background
    public:
        void Load(const std::string& path, GameUI::UIComponent& theme, CoreUtil& core);
        void Play();
        void Stop();

    private:
        Weak<SceneObject> object_;
        Weak<Animation> animation_;
    };
    EffectStruct levelTrans_[6];
    int levelIndex_ = -1;        // of the one that plays
    float playEffectTime_ = 0;   // seconds that are left of the notice
    std::optional<GameUI::ToastContent> content_;
    std::optional<GameUI::AssistInfoContent> assists_;
    std::map<int, UIHeroTempInfo> heads_;   // of heroes; 0: with the usual frames
    DynamicCharacterDirector* director_ = nullptr;
    Subscriptions whileStarted_;
};
