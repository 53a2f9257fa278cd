/*
 * Shows the portraits from the list in BattleLockedHeadDataMgrNew and turns touches on them into
 * battle events. Each update finds the hot area under the pointer, writes `pointed` back into the
 * shared list, refreshes the portraits and draws the line for a visible selected one. The touch
 * handlers pass on just the portrait's index; BattleLockedHeadBusinessNew listens to these events
 * and picks the target.
 */
#include "battle/targets/locked_head_panel.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/models/role_skin.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/targets/events.h"
#include "battle/view/battle_camera_model.h"
#include "core/ui/touch/ui_hot_area_group.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"

using namespace GameUI;

void BattleLockedHeroPanelNew::OnInit(UIPanel& panel) {
    for (int i = 0; i < BattleLockedHeadDataMgrNew::dataCount; ++i) {
        auto* const control = dynamic_cast<UIContainer*>(panel.DicComponent()[Format("Hero_{0}", i)]);
        // A missing container ends the setup, but the portraits found before it stay in heroHead_
        // and are still updated.
        if (!control) return GameLogging::Error("The screen has no head {0} for locked targets", i);
        heroHead_.push_back(make<Head>(*control, i));
    }
}

void BattleLockedHeroPanelNew::OnUpdate() {
    auto& heads = BattleLockedHeadDataMgrNew::Instance().ListData;
    Ref<UIHotArea> pointed[1];
    UIHotAreaRaycaster::RaycastHotAreaNonAlloc(UIRoot::Instance().Camera(),
                                               Engine::Get().Input().PointerPosition(), pointed);
    // Hidden first, because DrawLine switches it on again just for a portrait that is visible and
    // selected.
    line->SetActive(false);
    for (const Ref<Head>& head : heroHead_) {
        LockedHeadData& data = heads[head->index];
        data.pointed = pointed[0] && pointed[0].get() == head->gesture->HotArea();
        head->Show(data);
        if (data.Visiable && data.Selected) DrawLine(*head);
    }
}

void BattleLockedHeroPanelNew::DrawLine(const Head& head) {
    const float scale = UIRoot::Instance().Scale();
    const RectObject& screen = line->rectTransform();
    const auto* const parent = dynamic_cast<const RectObject*>(screen.Parent());
    const Vector2 middle = parent->Size() / 2;
    // Dividing by the scale turns screen pixels into the parent's units; subtracting the middle
    // puts the origin at the parent's center.
    const Vector2 to =
        BattleCameraHelper::WorldToScreenPoint(GetDummyPosition(*head.actor, Dummy_middle_0)) / scale -
        middle;
    const auto wayFrom = [&](const UIComponent& control) {
        return to - parent->ToWorld().Inverse().Point(control.rectTransform().WorldPosition()).XY();
    };
    const auto degreesOf = [](const Vector2& way) { return ToDegrees(std::atan2(way.y, way.x)); };
    // The mark points at the hero, and the line starts at its tip.
    head.selected->rectTransform().SetRotation(
        Quaternion::AngleAxis(degreesOf(wayFrom(*head.selected)) + 90, {0, 0, 1}));
    // Measured after the mark was turned, as turning it moves its tip. With `to` (300, 200) and
    // `way` (30, 40), the line starts at (270, 160), is 50 long and is turned by about 53 degrees.
    const Vector2 way = wayFrom(*head.linePoint), from = to - way;
    line->SetActive(true);
    line->rectTransform().SetAnchoredPosition(from);
    line->rectTransform().SetSize(0, way.Length());
    line->rectTransform().SetRotation(Quaternion::AngleAxis(degreesOf(way), {0, 0, 1}));
}

// ---- A portrait

BattleLockedHeroPanelNew::Head::Head(UIContainer& control, int index) : control(control), index(index) {
    BindControls(control);
    gesture->onTouchDown.Add(bind<&Head::OnTouchDown>(this));
    gesture->onTouchDragIn.Add(bind<&Head::OnDragIn>(this));
    // Starts hidden, so that the first Show() with a visible hero counts as appearing and plays
    // the effect.
    control.SetActive(false);
}

void BattleLockedHeroPanelNew::Head::Show(const LockedHeadData& head) {
    const bool isAppearing = head.Visiable && !control.Active();
    control.SetActive(head.Visiable);
    if (!head.Visiable) return;
    if (isAppearing) {
        effect->Play(2108);
        effect->SetNativeSize();
    }
    // The actor also changes when a double takes the hero's place or gives it back, so the icon is
    // requested again then.
    if (actor != head.actor()) {
        actor = head.actor();
        if (actor->CurSkin) icon->SetSpriteAsync(actor->CurSkin->IconPath());
    }
    constexpr int lowLife = 300;   // below this life the bar is red
    const int life = actor->Value(HERO_CURR_HP);
    dark->SetActive(life < lowLife);
    hpRed->SetActive(life < lowLife);
    hp->SetActive(life >= lowLife);
    // Both bars are filled, though one is hidden. A life of 250 out of 1000 fills 0.25 and shows
    // the red bar; a limit of 0 counts as 1 to avoid dividing by zero.
    for (UIImage* const bar : {hp.get(), hpRed.get()})
        bar->SetFillAmount(float(life) / float(std::max(1, actor->Value(HERO_CURR_HP_LIMIT))));
    selected->SetActive(head.Selected);
    using enum TransformersEnum;
    transformers->OnTransformation(head.moved ? LayoutB : LayoutA);
}

void BattleLockedHeroPanelNew::Head::OnTouchDown() {
    Raise(BattleEvent::BATTLE_LOCKEDHEAD_TRIGGER_ATTACK, index);
}

void BattleLockedHeroPanelNew::Head::OnDragIn(GestureDragIn& drag) {
    // Without a current skill that needs a target, the drag is ignored.
    const SkillInput* const input = SkillInputMgr::Instance().CurrentSkillInput();
    if (!drag.FirstHotArea || !drag.FirstHotArea->Visiable() || !input || !input->Context() || !actor ||
        input->Context()->Model().OperationType != ESOP_TARGET)
        return;
    LockHeadDragEventArgs args{drag.Phase, index};
    Raise(BattleEvent::BATTLE_LOCKEDHEAD_DRAG_EVENT, args);
}
