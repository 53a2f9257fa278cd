/*
 * Fills up to three attacker views from the stored details of the last death. The panel reads
 * HeroDeathDetailDataMgr when it is shown and again at the open event, and gives each attacker it
 * finds to a HeroItemAttrView. That view sets the name, picture and bag and passes its damage
 * entries to a list, whose rows are BattleDeathDetailsIndex objects. The rows read the actor and
 * the entries back from their view, so both must be set before the list is filled.
 */
#include "battle/panels/hero/battle_death_details_panel.h"
#include "battle/actors/character_director.h"
#include "battle/actors/character_helper.h"
#include "battle/panels/events.h"
#include "battle/panels/hero/death_details.h"
#include "core/ui/ui_tools.h"
#include "lobby/items/battle_item_data.h"
#include "lobby/players/summoner_mgr.h"

using namespace GameUI;

namespace Event = UILogicEventDefine;

// ---- One attacker

HeroItemAttrView::HeroItemAttrView(ControlOwner& panel, int number)
    : panel_(&panel, Format("Panel{0}", number)),
      bagList(&panel, Format("BagList{0}", number)),
      headImage(&panel, Format("HeadImage{0}", number)),
      headFrame1(&panel, Format("Frame{0}1", number)),
      headFrame2(&panel, Format("Frame{0}2", number)),
      nameText(&panel, Format("NameText{0}", number)),
      bagsImage(&panel, Format("Icon{0}{{0}}", number), 6, 1),
      scroll(&panel, Format("ScrollView{0}", number)),
      contentList(&panel, Format("Content{0}", number)) {}

void HeroItemAttrView::OnInit() {
    contentList->CreateBusinessHandler = [this] { return make<BattleDeathDetailsIndex>(*this); };
    Show(false);
}

void HeroItemAttrView::Clear() {
    actor_ = nullptr;
    damageInfo_.clear();
    contentList->SetCount(0);
}

// The actor must be stored before SetHead, which reads actor_, and it must not be null here.
void HeroItemAttrView::SetData(const ActorRef& actor, const AttackerInfo& attacker) {
    actor_ = actor;
    damageInfo_ = attacker.damageInfo;
    const bool isHero = actor->Is(EROLE_HEROS);
    // A hero with an owner appears under the player's name; a hero without one, or any other
    // actor, under the name from its static data.
    nameText->SetText(isHero && actor->Owner ? actor->Owner->SummonerInfo->Name : actor->StaticData().Name());
    headFrame1->SetActive(isHero);
    headFrame2->SetActive(!isHero);
    SetHead();
    bagList->SetActive(isHero);
    if (isHero) SetHeroBagsItem(attacker.bagsId);
    contentList->Show(damageInfo_);
    // Up to three entries stay still; a fourth turns scrolling on.
    scroll->VerticalScroll = damageInfo_.size() > 3;
}

void HeroItemAttrView::SetHead() {
    // Uses the character's default skin. If the skin or its model is missing, an error is logged
    // and the sprite stays as it was.
    const CharacterSkinData* const skin = actor_->StaticData().DefaultCharacterSkinData();
    const CharacterModelData* const model = skin ? skin->DefaultModelData() : nullptr;
    if (!model)
        return GameLogging::Error("Role {0} has no head picture for the death details",
                                  actor_->StaticData().RoleID);
    headImage->SetSprite(model->SquareIconPath);
}

void HeroItemAttrView::SetHeroBagsItem(const std::vector<int>& items) {
    // Goes through the slots rather than the items, so that slots past the end of the list, or
    // with an unknown item, are emptied and keep nothing of the previous attacker.
    for (std::size_t i = 0; i < bagsImage.size(); ++i) {
        const BattleItemData* const item =
            i < items.size() ? BattleItemDataMgr::Instance().GetBattleItemData(items[i]) : nullptr;
        if (item)
            bagsImage[i]->SetSprite(item->iconPath);
        else
            bagsImage[i]->SetSprite(nullptr);
    }
}

// ---- Its skills and items

void BattleDeathDetailsIndex::OnInit() {
    uIGesture->onTouchDown.Add(bind<&BattleDeathDetailsIndex::OnDown>(this));
    uIGesture->onTouchMotion.Add(bind<&BattleDeathDetailsIndex::OnMotion>(this));
    uIGesture->onTouchUp.Add(bind<&BattleDeathDetailsIndex::OnUp>(this));
}

void BattleDeathDetailsIndex::OnRefresh() {
    const auto shown = Entry(view_.damageInfo_);
    if (!shown) return;
    // The touch handlers use this copy later instead of looking the entry up again.
    info_ = *shown;
    if (!view_.actor_) return;
    // Hidden first because ShowSkill and ShowItem only show the marks again if they find their
    // data.
    marks.Hide();
    if (info_.skillType == DamageInfo::Skill) ShowSkill(*view_.actor_);
    if (info_.skillType == DamageInfo::Item) ShowItem();
    skillDamageText->SetText(Format("{0}({1}%)", LifeText(info_.damageValue), info_.damagePercent));
}

void BattleDeathDetailsIndex::ShowSkill(const DynamicCharacter& attacker) {
    const FoundSkill found = FindSkill(info_.skillId, attacker.StaticData().RoleID);
    // An unknown skill leaves icon and name unchanged; OnRefresh still writes the damage.
    if (!found) return;
    const SkillModel& skill = found.data->SkillModel;
    // All normal attacks share one icon; other skills have their own.
    skillIcon->SetSprite(skill.Type == SK_ATTACK ? "Assets/EditorResources/StaticImage/Skill/Common.png"
                                                 : skill.IconPath);
    skillNameText->SetText(skill.Name());
    ShowMarks(skill.Passive);
}

void BattleDeathDetailsIndex::ShowItem() {
    // For entries of type Item, skillId holds the id of the item.
    const BattleItemData* const item = BattleItemDataMgr::Instance().GetBattleItemData(info_.skillId);
    if (!item) return;
    skillIcon->SetSprite(item->damagePath);
    skillNameText->SetText(item->Name());
    ShowMarks(false);
}

void BattleDeathDetailsIndex::ShowMarks(bool passive) {
    marks.Show(SkillDamageType(info_.damageType), false, passive);
    if (info_.damageType < 0 || info_.damageType > int(SkillDamageType::Real))
        GameLogging::Error("Unknown damage type {0}", info_.damageType);
}

static constexpr const char* tip = "BattleDeathDetailsSkillDesPanel";

void BattleDeathDetailsIndex::OnDown(const Gesture& gesture) {
    if (!view_.actor_) return;
    startPosition_ = gesture.position;
    // Records that this row opened the description, so that OnUp doesn't hide one that it didn't
    // open.
    isDescriptionOpen_ = true;
    Core()->UI().Show(tip);
    SKillDesArgs args{view_.actor_->StaticData().RoleID, info_.skillId, info_.skillType,
                      Item()->UiRect().PositionWorld(), view_.actor_->InstanceID()};
    Raise(Event::UILogicEvent_BattleDeath_Details_SKillDes, args);
}

void BattleDeathDetailsIndex::OnMotion(const Gesture& gesture) {
    constexpr float FailureDistance = 30;   // pixels
    // The distance is measured from the first touch, so a slow drift counts too. A move by (20,
    // 20) is about 28 pixels and keeps the description open; (25, 20) is about 32 and closes it.
    // OnUp resets the flag, so the later release does nothing.
    if (isDescriptionOpen_ && (gesture.position - startPosition_).Length() > FailureDistance) OnUp();
}

void BattleDeathDetailsIndex::OnUp() {
    if (std::exchange(isDescriptionOpen_, false)) Core()->UI().Hide(tip);
}

// ---- The panel

BattleDeathDetailsPanel::BattleDeathDetailsPanel() {
    // The number selects the controls by name: view 2 uses "Panel2", "Frame21" for heroes and
    // "Frame22" for others.
    for (int number = 1; number <= 3; ++number) views_.push_back(make<HeroItemAttrView>(*this, number));
}

void BattleDeathDetailsPanel::OnInit(UIPanel&) {
    for (const auto& view : views_) view->OnInit();
}

void BattleDeathDetailsPanel::OnStart() {
    // Held in running_ until OnEnd, so the views are also cleared while the panel is closed.
    ListenTo<&BattleDeathDetailsPanel::OnClearDetails>(running_, this,
                                                       Event::UILogicEvent_BattleDeath_Clear_Details);
}

void BattleDeathDetailsPanel::OnShow() {
    Listen<&BattleDeathDetailsPanel::OnOpenDetails>(Event::UILogicEvent_BattleDeath_Open_Details);
    OnOpenDetails();   // shows details that arrived while the panel was closed
}

// The panel can close while a finger is still on an icon, before OnUp has hidden the description.
void BattleDeathDetailsPanel::OnHide() { Core()->UI().Hide(tip); }

void BattleDeathDetailsPanel::OnClose() {
    // BattleDeathPanel answers this event by going back to its default view.
    Raise(Event::UILogicEvent_BattleDeath_Details);
    CloseUI();
}

void BattleDeathDetailsPanel::OnClearDetails() {
    damageText->SetText("");
    for (const auto& view : views_) {
        view->Clear();
        view->Show(false);
    }
}

void BattleDeathDetailsPanel::OnOpenDetails() {
    const DeathDetailData& death = HeroDeathDetailDataMgr::Instance().GetData();
    // Without attackers the panel keeps its present contents.
    if (death.attackerList.empty()) return;
    damageText->SetText(LocalText("Battle.DeathDamageValue", UIToolsOld::GetTime(death.deathTime),
                                  LifeText(death.phyDamage), LifeText(death.magicDamage),
                                  LifeText(death.realDamage)));
    for (std::size_t i = 0; i < views_.size(); ++i) {
        // Clearing first removes the old actor, and Show(true) has no effect without one. With two
        // attackers the third view therefore stays hidden, as does the view of an attacker that
        // isn't found. Attackers after the third are not shown.
        views_[i]->Clear();
        if (i < death.attackerList.size()) {
            const AttackerInfo& attacker = death.attackerList[i];
            if (DynamicCharacter* const actor = DynamicCharacterDirector::Find(attacker.AttackerId))
                views_[i]->SetData(actor, attacker);
            else
                GameLogging::Error("Attacker {0} not found", attacker.AttackerId);
        }
        views_[i]->Show(true);
    }
}
