/*
 * Picks the text that a guide shows for a short key, in the variant that suits the player's
 * device. TextFor passes known keys to GetText, which finds the table row and tries its value with
 * a device suffix before the bare value. UsesKeyboard decides whether the keyboard variant is
 * tried.
 */
#include "core/behavior/newbie_text.h"
#include "base/text.h"
#include "core/app/user_info_manager.h"
#include "core/gamepad/game_pad_mgr.h"
#include "core/settings/setting_mgr.h"
#include "engine/engine.h"
#include "engine/input/key_labels.h"
#include "engine/text/localization.h"

FIELDS(NewbieTextData, FIELD(m_key), FIELD(m_value))
FIELDS(NewbieTextDataObj, FIELD(m_datas))

bool NewbieTextDataMgr::UsesKeyboard() {
    SettingMgr& settings = SettingMgr::Instance();
    // While the current mode is gamepad, the mode from SettingData decides instead.
    const ESkillInputType device = settings.CurrentSetting().OperatorMode.Value(),
                          usual = settings.SettingData().operatorMode;
    // Only in battles does the device change with a desktop's touch screen.
    return (device == ESkillInputType::ESIT_Gamepad ? usual : device) == ESkillInputType::ESIT_Click &&
           Engine::Get().Input().Axis("Touch") == 0;
}

std::string NewbieTextDataMgr::GetText(const std::string& key) const {
    const NewbieTextData* const text = Get(key);
    if (!text) return "";
    const std::string buttons =
        GamePadMgr::Instance().IsPlayedWith() ? LocalText(text->m_value + ".Gamepad") : "";
    // An empty text means that there is no such variant, so the search goes on.
    if (!buttons.empty()) return buttons;
    const std::string keys = UsesKeyboard() ? LocalText(text->m_value + ".Keys") : "";
    return keys.empty() ? LocalTextOr(text->m_value) : WithKeyLabels(keys);
}

std::string NewbieTextDataMgr::TextFor(const std::string& keyOrText) const {
    const std::string text = Get(keyOrText) ? GetText(keyOrText) : keyOrText,
                      player = UserInfoManager::Instance().Name.Value();
    // Without a name, the placeholder stays in the text.
    return player.empty() ? text : Replaced(text, "[player]", player);
}
