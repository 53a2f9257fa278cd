/*
 * Declares the hints, the singleton that keeps them, the business that fills it and the panel that
 * shows it. The list is the state they share: the business changes it, and the panel's rows look
 * up their hints in it by index.
 */
#pragma once
#include "base/notifier_list.h"
#include "core/app/universe_parts.h"
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

// Hints at the start of a one-on-one battle about how to win it. The player can dismiss them.
struct VictoryRequirementData : Object {
    VictoryRequirementData(std::string title, std::string content)
        : title(std::move(title)), content(std::move(content)) {}

    const std::string title, content;   // text keys
};

struct VictoryRequirementArgs {   // BATTLE_VICTORY_REQUIREMENT_REMOVE
    Ref<VictoryRequirementData> data;
};

struct BattleVictoryRequirementHelper {
    static void Remove(const Ref<VictoryRequirementData>& data);
};

class BattleVictoryRequirementDataMgr : public TDataSingleton<BattleVictoryRequirementDataMgr> {
public:
    TSimpleNotifierList<VictoryRequirementData> TSN_List;

protected:
    // Without this, hints from one battle could still be listed in the next.
    void OnUnload() override { TSN_List.Clear(); }
};

class BattleVictoryRequirementBusiness final : public BaseSceneBusiness {
    using This = BattleVictoryRequirementBusiness;
    void OnStart() override;
    void OnInsStart();
    void OnRemove(const VictoryRequirementArgs& args);
    void OnTime() { BattleVictoryRequirementDataMgr::Instance().TSN_List.Clear(); }
};

namespace GameUI {
class BattleVictoryRequirementPanel final : public UIPanelBusinessBase {
    class VictoryRequirementItem final : public UIListItemBusiness {
        Ctl<UIText> titleText{this, "title"}, contentText{this, "content"};
        Ctl<UIButton> button{this, "btn", click<&VictoryRequirementItem::OnDismiss>};
        void OnRefresh() override;
        void OnDismiss();
        // The hint on show in this row, kept so that a click removes this very hint, whatever its
        // index is by then.
        Ref<VictoryRequirementData> data_;
    };

    Ctl<UIList> list{this, "uiList", rows<VictoryRequirementItem>};
    void OnShow() override;
    // Ends the subscription made in OnShow. Otherwise a hidden panel would go on hearing of
    // changes, and showing it again would subscribe it twice.
    void OnHide() override { listening_.Clear(); }
    void OnList(const std::vector<Ref<VictoryRequirementData>>& hints);
    Subscriptions listening_;
};
}   // namespace GameUI
