#pragma once
#include "battle/battle_module.h"
#include "battle/panels/team/battle_setting_data.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/terrain.h"
#include "battleserver/unit.h"
#include "core/ui/ui_button.h"
#include "lobby/road_test.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_commands.h"

// Plays battles against computers, starting in the lobby, on a small server in this process.
struct BattleRoad : RoadTest {
    explicit BattleRoad(const char* address = "127.0.0.1", bool isBeginner = false,
                        void (*registerMore)() = RegisterBattle)
        : RoadTest(registerMore, address, isBeginner) {}

    using RoadTest::In;
    static bool In(UIEnum::UserState state) { return UserInfoManager::Instance().UserState.Value() == state; }
    static const ActorRef& Own() { return BattleDataManager::Instance().ActivePlayer.Value(); }

    // The direction on the screen to the center of the map, which team A sees rotated.
    static Vector2 DirectionToCenter() {
        const Vector3 position = Own()->Position();
        const Vector2 direction =
            (TerrainDataMgr::Instance().GetWorldSize() / 2 - Vector2(position.x, position.z)).Normalized();
        return BattleDataManager::Instance().PlayerTeam.Value() == TeamA ? -direction : direction;
    }

    // The hero walks toward the center of the map, until the finger is lifted.
    void WalkToCenter() {
        finger.Press(Size() * 0.2f);
        finger.Move(Size() * 0.2f + DirectionToCenter() * 100, 5);
    }

    // In practice, players can travel to any place at once.
    static void Travel(Vector2 place) {
        GameMsg::MsgSkillActive travel;
        travel.IdUser = std::uint64_t(Own()->InstanceID());
        travel.Idskill = SkillDefine::SKILL_Transfer;
        travel.Dx = place.x;
        travel.Dy = place.y;
        TellBattle(travel);
    }

    void EnterBattle() {
        AwaitLobby();
        PlayFromLobby();
    }

    void PlayFromLobby() {
        Press("LobbyMainNewPanel", "5V5Button");
        PlayFromTeam();
    }

    void PlayFromTeam() {
        LoadFromTeam();
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); }));
    }

    void LoadFromTeam() {
        Press("LobbyArenaMatchRoomPanel", "StartButton");
        Press("LobbyMatchSurePanel", "AcceptButton");
        ChooseHero();
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::BattleLoading); }));
        Picture("loading");
    }

    void Escape() {
        for (const bool down : {true, false}) engine.Input().PostKey({.key = "escape"}, down);
        Wait(40);
    }

    // Waits for the lobby, closing the news of a new rank, score or level.
    void AwaitMenu(const char* button) {
        const std::pair<const char*, const char*> closeButtons[] = {
            {"WindowGetRankUpgaredPanel", "OKButton"},
            {"WindowGetNameplateUpgaredPanel", "OKButton"},
            {"LobbyUserUpgradePanel", "CloseUIBtn"},
            {"LobbyUserUpgradePanel", "BackBtn"}};
        ASSERT_TRUE(Until([&] {
            for (const auto& [panel, ok] : closeButtons) TryPress(panel, ok);
            // These open by themselves: the player's card, when it has reached another tier, and a new day's
            // gifts.
            if (Shown("LobbyPersonalInfoPanel") || Shown("LobbyPerWeekOnPanel")) Escape();
            return Visible("LobbyMainNewPanel", button);
        }));
        Wait(60);   // until the lobby has appeared
    }

    // Goes from the end of a battle through its results to the lobby.
    void ReturnToLobby() {
        SeeResults();
        AwaitMenu("MoreButton");
    }

    void SeeResults() {
        Press("BattleEndShowEffect", "continueBtn");
        ReadResults();
    }

    // Lets minutes of battle pass at once. The client reads along, as a server gives up clients that don't.
    void HurryBattle(int frames) {
        constexpr int framesAtOnce = 100;
        for (; frames > 0; frames -= framesAtOnce) {
            server.Do([](DevServer::World& world) { world.battles.RunFrames(framesAtOnce); });
            Wait(2);
        }
    }

    // After five minutes, players may surrender in the settings.
    void AwaitSurrender() {
        HurryBattle(5 * Combat::minute);
        BattleSettingDataMgr::Instance().SetsurrenderCD(0);
        Press("SignalPanel", "SettingBtn");
        ASSERT_TRUE(Until([&] {
            SceneObject* const button = In("BattleBaseSetPanel", "SurrenderButton");
            return button && button->Get<GameUI::UIButton>()->Interactable();
        }));
    }

    void ReadResults() {
        ASSERT_TRUE(Until([&] {
            TryPress("CompetitionEndPanel", "ContinueBtn");
            return Visible("BattleEndPanelNew", "continueBtn");
        }));
        Wait(250);   // until the button becomes active
        Picture(Account() + "_result");
        Press("BattleEndPanelNew", "continueBtn");
        ASSERT_TRUE(Until([&] {
            TryPress("BattleEndHonourPanel", "ContinueBtn");
            return Visible("BattleDetailsPanel", "Determine");
        }));
        Press("BattleDetailsPanel", "Determine");
    }
};
