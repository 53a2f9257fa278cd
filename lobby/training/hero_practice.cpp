/*
 * Keeps the choices for hero practice and turns them into requests to the lobby and, at the end,
 * into a battle on this device. The screens only raise events; TrainingArenaSelectBusiness applies
 * them to the current player in TrainingArenaSelectInfoMgr and then raises
 * TRAINING_SELECT_REFRESH, which makes the screens read the choices again. Choices are kept by
 * hero: a new hero starts with defaults, which the lobby's stored choices replace when they
 * arrive, unless the player has been quicker.
 */
#include "lobby/training/hero_practice.h"
#include "core/app/core_util.h"
#include "core/app/universe_classes.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/login/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/offline.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/training/events.h"
#include "lobby/training/hero_practice_panels.h"
#include "lobby/training/training_state.h"
#include "net/ask_lobby.h"
#include "net/message_args.h"
#include "protocol/messages/training_rooms.h"
#include <random>

using Choice = TrainingArenaSelectInfoMgr;

// Leaves the hero and the name alone; those change in SelectHero and Reset.
void TrainingPlayerInfo::Set(const TrainingHeroSelectData& data) {
    SkinId = data.skinId;
    TalentId = data.talentId;
    RuneId = data.runeId;
    PetId = data.petId;
}

// Reads HeroId, so that has to be set first. The name is empty for a hero that the tables don't
// know.
void TrainingPlayerInfo::SetName() {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(HeroId);
    PlayerName = hero ? hero->Name() : "";
}

void TrainingPlayerInfo::Reset() {
    HeroId = 0;
    PlayerName.clear();
    // Empty data sets the skin, talent, rune and pet to 0.
    Set({});
}

void TraininUiSelectArgs::Raise(ESelectType type, int id) {
    // The global Raise needs its colons, because inside this struct the name means the method
    // itself.
    TraininUiSelectArgs args{type, id};
    ::Raise(LevelEventDefine::TRAININGSEL_UISELECT, args);
}

// The choices for a hero until the player changes them, or the lobby sends the stored ones.
static TrainingHeroSelectData DefaultsOf(int heroId) {
    // Whatever is not known stays at 0, as does the pet.
    const SummonerUserHero* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(heroId);
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    std::vector<int> talents;
    MobaRoom::RoomHelper::GetTrainingTalentSkillsLs(talents);
    return {.skinId = hero ? hero->DefaultSkinId : 0,
            .runeId = player ? player->SummonerInfo->RunePageId() : 0,
            .talentId = talents.empty() ? 0 : talents[0]};
}

// Applies the player's choices, stores them in the lobby, and starts the battle.
class TrainingArenaSelectBusiness final : public BaseSceneBusiness, public IUpdate {
    using This = TrainingArenaSelectBusiness;

    void OnStart() override {
        namespace Event = LevelEventDefine;
        Listen<&This::OnUiSelect>(Event::TRAININGSEL_UISELECT);
        Listen<&This::OnRemembered>(Event::TRAININGSEL_QUERY_HEROSELECT);
        Listen<&This::OnRandomEnemy>(Event::TRAININGSEL_SELECT_RANDOM);
        Listen<&This::OnEnterBattle>(Event::TRAININGSEL_ENTERBATTLE);
        Listen<&This::OnLobbyMsgAllDone>(LobbyEvent::Lobby_AllMsg_Done);
    }

    void OnUpdate(float elapse) override {
        // While the selection is closed, the left side is false and no time is taken off.
        if (Choice::bTrainSelect && (Choice::Instance().LeftTime -= elapse) < 0)
            Core().UI().BackPage("LobbyTrainingPanel");
    }

    void OnLobbyMsgAllDone() {
        // Tells the state again with the time that is left, in whole seconds: 412.7 is sent as
        // 412.
        if (Choice::bTrainSelect)
            TrainingStateHelper::NotifyState(TrainingStateHelper::ReconRoom,
                                             int(Choice::Instance().LeftTime));
    }

    void OnUiSelect(const TraininUiSelectArgs& args) {
        TrainingPlayerInfo& player = Choice::Instance().CurPlayer();
        // Without a hero there is nothing to attach a skin, talent or rune to, so such a choice is
        // dropped. The screens are refreshed in any case.
        if (args.type == TraininUiSelectArgs::SelectHero)
            SelectHero(player, args.selectId);
        else if (player.HeroId != 0)
            Change(player, args);
        Raise(LobbyEvent::TRAINING_SELECT_REFRESH);
    }

    static void SelectHero(TrainingPlayerInfo& player, int heroId) {
        player.HeroId = heroId;
        player.SetName();
        // Only the first choice of a hero asks the lobby. Going from one hero to another and back
        // finds the first one's entry with its changes, and so does choosing the same hero for the
        // enemy.
        const auto [entry, isNew] = Choice::Instance().Selected.try_emplace(heroId);
        if (isNew) {
            // The defaults fill the time until the answer comes, and remain if it never does.
            entry->second = DefaultsOf(heroId);
            TellLobby<&GameMsg::TrainingQueryHeroSelectDataRequest::HeroId>(heroId);
        }
        player.Set(entry->second);
    }

    static void Change(TrainingPlayerInfo& player, const TraininUiSelectArgs& args) {
        TrainingHeroSelectData& data = Choice::Instance().Selected[player.HeroId];
        switch (args.type) {
        case TraininUiSelectArgs::SelectSkin: data.skinId = args.selectId; break;
        case TraininUiSelectArgs::SelectTalent: data.talentId = args.selectId; break;
        case TraininUiSelectArgs::SelectRune: data.runeId = args.selectId; break;
        // Other types, such as a pet, are neither kept nor sent.
        default: return;
        }
        // From now on OnRemembered leaves this hero alone, so a late answer can't undo the choice.
        // The request carries the skin, talent and rune together, even if only one has changed.
        data.changedByPlayer = true;
        player.Set(data);
        GameMsg::TrainingConfirmHeroSelectDataRequest request;
        request.HeroId = player.HeroId;
        request.SkinId = data.skinId;
        request.GeniusSkillId = data.talentId;
        request.RunePageId = data.runeId;
        TellLobby(request);
    }

    void OnRemembered(const TraininSelectInfoArgs& args) {
        // The answer may come after the selection has been closed.
        if (!Choice::bTrainSelect) return;
        TrainingHeroSelectData& data = Choice::Instance().Selected[args.heroId];
        if (data.changedByPlayer) return;
        // A stored 0 means no choice and keeps the default: with a default of 5, 0 leaves 5 and 8
        // gives 8.
        const auto take = [](int& value, int remembered) { value = remembered ? remembered : value; };
        take(data.skinId, args.skinId);
        take(data.runeId, args.runeId);
        take(data.talentId, args.talentId);
        take(data.petId, args.petId);
        // Both opponents can have the same hero, and the answer doesn't say for which of them it
        // was asked.
        for (TrainingPlayerInfo* const player :
             {&Choice::Instance().MyPlayer, &Choice::Instance().EnemyPlayer})
            if (player->HeroId == args.heroId) player->Set(data);
        Raise(LobbyEvent::TRAINING_SELECT_REFRESH);
    }

    void OnRandomEnemy() {
        const std::vector<int>& heroes = TrainingGlobalInfoMgr::Instance().TargetUseHeroLs;
        // Also keeps the remainder below from dividing by zero.
        if (heroes.empty()) return;
        static std::minstd_rand random{std::random_device{}()};
        // Takes the same way as a choice by hand, so it goes to the current player. The state must
        // already have moved on to the enemy, or the player's own hero would be replaced.
        TraininUiSelectArgs::Raise(TraininUiSelectArgs::SelectHero, heroes[random() % heroes.size()]);
    }

    void OnEnterBattle() {
        const Choice& choice = Choice::Instance();
        Ports::LocalServerMgr::EnterHeroPractice(choice.MyPlayer, choice.EnemyPlayer);
    }
};

void RegisterHeroPractice() {
    UniverseClasses::Add<TrainingGlobalInfoMgr, TrainingArenaSelectBusiness>();
    PanelClasses::Add<GameUI::LobbyTrainingArenaGroupPanel, GameUI::LobbyTrainingSelectHeroPanel>();
}
