#pragma once
#include "battle/panels/team/assist_info_content.h"
#include "battle/panels/team/battle_notices.h"
#include "battle/panels/team/toast_content.h"
#include "core/panels/panel.h"
#include "lobby/actors/hero_temp_info.h"

class Animation;
class DynamicCharacter;
class DynamicCharacterDirector;

namespace GameUI {
// The banner that shows the battle's notices one at a time; for a kill it shows both portraits.
class BattleNoticePanel final : public UIPanelBusinessBase {
    using This = BattleNoticePanel;
    Ctl<UIText> contentText{this, "ContentText"}, assistText{this, "assistText"};
    Ctl<UIComponent> theme{this, "Theme"};   // contains the backgrounds

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnUpdate() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnDeinit() override;

    void OnNoticeInfo(const Ref<NoticeInfo>& notice);
    bool PlayKill(const NoticeInfo& notice);   // returns false if one of the two actors is gone
    void PlayNotice(const NoticeInfo& notice);
    void SetHeads(const UIHeroTempInfo& killer, const UIHeroTempInfo& victim);
    UIHeroTempInfo HeadOf(const DynamicCharacter& actor);
    void HideKill();
    void StopBackground();
    void ClearAllWidgets();
    void Finish();

    class EffectStruct {   // a background
    public:
        void Load(const std::string& path, UIComponent& theme, CoreUtil& core);
        void Play();
        void Stop();

    private:
        Weak<SceneObject> object_;
        Weak<Animation> animation_;
    };

    EffectStruct levelTrans_[6];
    int levelIndex_ = -1;        // index of the one being played
    float playEffectTime_ = 0;   // remaining seconds of the notice
    std::optional<ToastContent> content_;
    std::optional<AssistInfoContent> assists_;
    std::map<int, UIHeroTempInfo> heads_;   // by the hero's instance id; 0: with the default frames
    DynamicCharacterDirector* director_ = nullptr;
    Subscriptions whileStarted_;
};
}   // namespace GameUI
