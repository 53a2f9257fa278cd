/*
 * Defines what appears above soldiers, monsters, buildings, pets, summons, wards and bombs, mostly
 * by giving the shared base class a layout and a place for the shadow. Actors with a limited
 * lifetime turn each reported time left into an end time, which the time bar and the wards'
 * minimap countdown both read through Left(). The classes have internal linkage, so other code
 * gets them only through the registration at the end.
 */
#include "base/game_time.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/creators.h"
#include "battle/hud/hero_ui_controller.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/core_util.h"
#include "core/ui/effects/ui_effect_define.h"

// UI above actors other than heroes.
namespace {
using Base = CharacterUIControllerNew;
using enum HeroHudElemType;

struct SoldierUIController : Base {
    SoldierUIController() : Base(Layout::Actors, AtPlace) {}
};

struct MonsterUIControllerNew : Base {
    MonsterUIControllerNew() : Base(Layout::Actors, AtFeet) {}
};

struct BuildingUIControllerNew : Base {
    BuildingUIControllerNew() : Base(Layout::Buildings) {}
};

// The player's own pet only has a shadow.
struct PetUIControllerNew : Base {
    PetUIControllerNew() : Base(Layout::Actors, AtFeet) { SetOptimize(OptimizeType::Child); }
    // Drops everything above the head; the inherited DrawExtra still puts the shadow at the feet.
    void DrawCustomUI() override {}
};

// Bosses show their life as a number.
struct BigBossUIControllerNew : Base {
    BigBossUIControllerNew() : Base(Layout::Bosses, AtFeet) {}

    void DrawElem(HeroHudElemType type, const CustomUIElem& elem) override {
        // The layout's Name element only supplies the place for the number. The life bar still
        // comes from the base class.
        if (type != Name) return Base::DrawElem(type, elem);
        Write(elem, LifeText(Actor().Value(HERO_CURR_HP)), UI().nameFontSize);
    }
};

// An actor with limited lifetime, which shows the time left.
class ShortLived : public Base, public IDataEvent {
public:
    using Base::Base;

    void OnEnter() override {
        Actor().DynamicData.AddDataChangeListener(HERO_ALIVE_TIME, whileEntered_.listener(this));
    }

    void OnExit() override { whileEntered_.Clear(); }

    void DrawElem(HeroHudElemType type, const CustomUIElem& elem) override {
        if (type == TIME_BACKGROUND) return DrawImage(elem);
        if (type != TIME_PROGRESS) return Base::DrawElem(type, elem);
        const int maxLifetime = Actor().Value(HERO_MAX_ALIVE_TIME);
        // Without a maximum there is nothing to divide by, so no bar is drawn. 7000 ms left of
        // 10000 fill 0.7 of it; the clamp covers a lifetime that has run out or exceeds the
        // maximum.
        if (maxLifetime > 0)
            DrawBar(elem, elem.sprite, std::clamp(float(Left()) / float(maxLifetime), 0.f, 1.f));
    }

protected:
    std::int64_t Left() {   // milliseconds
        const std::int64_t now = Clocks::Battle().Now();
        // Moves an end time received before the battle's clock ran onto that clock, once, since
        // the exchange resets receivedAt_. If 10000 ms were reported and 3000 ms of client time
        // have passed when the battle's clock shows 200, the end becomes 7200 and 7000 ms are
        // left.
        if (receivedAt_ && now) end_ += now - (Clocks::Client().Now() - std::exchange(receivedAt_, 0));
        return end_ - now;
    }

private:
    // The lifetime may be extended, but never shortened. Until the battle's clock runs, the client's clock is
    // used.
    void OnDataChange(int, int left, int) override {
        const std::int64_t now = Clocks::Battle().Now();
        receivedAt_ = left && !now ? Clocks::Client().Now() : 0;
        // With the end at 9000, a report of 3000 ms at time 5000 changes nothing, while one of
        // 6000 ms moves the end to 11000.
        end_ = std::max(end_, now + left);
    }

    Subscriptions whileEntered_;
    std::int64_t end_ = 0, receivedAt_ = 0;
};

struct SummonMonsterUIControllerNew : ShortLived {
    SummonMonsterUIControllerNew() : ShortLived(Layout::Actors, AtFeet) {}
};

// Wards, and bombs of the player's hero, withstand a number of hits. The minimap announces their last
// seconds.
class EyeUIControllerNew : public ShortLived {
public:
    EyeUIControllerNew() : ShortLived(Layout::Wards) { SetOptimize(OptimizeType::None); }

    void OnUpdate(float elapse) override {
        Base::OnUpdate(elapse);
        const DynamicCharacter& actor = Actor();
        // Rounds down: 5999 ms give 5 and 999 ms give 0, so the countdown covers the values 5 to
        // 1.
        const int second = int(Left() / 1000);
        if (actor.Team != BattleDataManager::Instance().PlayerTeam.Value() || second < 1 || second > 5)
            return;
        // Runs every frame, so the last value is remembered to play the effect once per second.
        if (std::exchange(lastShow_, second) != second)
            MinimapHelper::PlayMinimapEffect(actor.InstanceID() + second,
                                             UIEffectDefine::EFFECT_MINIMAP_EYEFADE, actor.Position(), 1);
    }

    void DrawElem(HeroHudElemType type, const CustomUIElem& elem) override {
        if (type != HP) return ShortLived::DrawElem(type, elem);
        // Positions in the layout's list of pictures. GetHPSprite assumes a different order.
        enum { background, enemy, ally, divider };
        const Rect bar = ScreenRect(elem);
        if (Picture(background)) Mesh().Draw(bar, *Picture(background));
        DrawBar(elem, Picture(Actor().IsAlly() ? ally : enemy), Ratio(HERO_CURR_HP, HERO_CURR_HP_LIMIT));
        const int maxBlows = Actor().Value(HERO_CURR_HP_LIMIT);
        // Draws a line between hits: for 4 hits, i runs from 1 to 3 and marks the quarters. For 0
        // or 1 the loop ends at once, so it never divides by 0.
        for (int i = 1; i < std::min(maxBlows, 11) && Picture(divider); ++i)
            Mesh().Draw({std::round(bar.x + bar.w * float(i) / float(maxBlows)), bar.y, 1, bar.h},
                        *Picture(divider));
    }

private:
    int lastShow_ = 0;
};

struct BoomUIControllerNew : EyeUIControllerNew {
    void OnUpdate(float elapse) override {
        // Skipping the call also skips handing the bomb to the drawer, so other bombs show neither
        // a bar nor a countdown.
        if (Actor().IsActivePlayerSummoned()) EyeUIControllerNew::OnUpdate(elapse);
    }
};
}   // namespace

void RegisterBarsOfActors() {
    ActorCreators::Add<HeroUIControllerNew>();
    ActorCreators::Add<HeroUIControllerNew>("SimulateHeroUIControllerNew");
    ActorCreators::Add<SoldierUIController, MonsterUIControllerNew, SummonMonsterUIControllerNew,
                       BigBossUIControllerNew, BuildingUIControllerNew, PetUIControllerNew,
                       BoomUIControllerNew, EyeUIControllerNew>();
}
