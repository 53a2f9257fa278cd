#pragma once
#include "battle/events/interface_args.h"
#include "core/app/universe_parts.h"
#include "core/settings/setting_types.h"

// Opens a battle's panels when it starts, and closes them when it ends. Other code can open further panels
// with the event BATTLE_UIPANELBUSINESS.
class BattleUIBusiness : public BaseSceneBusiness {
protected:
    void OnStart() override;
    virtual void OnBattleEntered();
    virtual void OnEndBattle();

    using Names = std::initializer_list<const char*>;
    void Show(Names panels);
    void Hide(Names panels);

private:
    void OnEnterBattle();
    void OnBattleEnd();
    void OnPanelBusiness(const BattleUIArgs& args);
    void HideNotice();

    bool hasEnteredBattle_ = false;
    std::vector<std::string> panels_;   // panels opened on request
};

// The UI of a battle in which the player fights.
class NormalBattleUIBusiness final : public BattleUIBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float) override;
    void OnBattleEntered() override;
    void OnEndBattle() override;

    void ShowUI();
    void ReSortPanel();
    void SceneTypePanel(bool show);
    void OnTalentDeliver(bool placing);
    void OnMinimapScaleMap(bool isLarge);
    void OnShrinkMinimap();
    void OnChangeShoppingOptions();
    // Panels hidden by the large minimap return once no window covers the battle.
    bool restorePending_ = false;
};
