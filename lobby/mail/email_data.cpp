/*
 * Turns the command of a system letter, a number followed by text parameters, into fields of
 * EmailData. The number selects the case, and the count of parameters decides which fields are
 * filled.
 */
#include "lobby/mail/email_data.h"
#include "base/numbers.h"

// Reads the battle that the letter is about, and the player whom it names.
static void ReadPunishment(EmailData& mail, const std::vector<std::string>& command) {
    // Two entries name only the battle; four add the player and whether it is an AI. With any
    // other count, battleID and roleID stay as they were.
    mail.isPunishEmail = command.size() > 1;
    mail.emailDataType = EmailDataType::None;
    if (command.size() != 2 && command.size() != 4) return;
    mail.battleID = command[1];
    if (command.size() == 2) return;
    mail.roleID = command[2];
    mail.isAI = ParseNumber<int>(command[3]).value_or(0) != 0;
    mail.emailDataType = EmailDataType::PushByAttachHeroInfo;
}

bool LobbyEmailHelper::TryParseCommand(EmailData& mail, const std::vector<std::string>& command) {
    const auto id = command.empty() ? std::nullopt : ParseNumber<int>(command[0]);
    if (!id) return false;
    mail.emailCommand = EmailCommand(*id);
    switch (mail.emailCommand) {
    case EmailCommand::Legion:
        // An incomplete invitation keeps its command but gets no legionInviteData.
        if (command.size() >= 3 && !command[1].empty() && !command[2].empty())
            mail.legionInviteData = {command[1], command[2]};
        break;
    case EmailCommand::credit_punish:
    case EmailCommand::report_response:
    case EmailCommand::evil_report_punish: ReadPunishment(mail, command); break;
    case EmailCommand::credit_deduct:
        // For example, {"3", "b7"} sets isAppeal and isPunishEmail, and battleID becomes "b7".
        mail.isAppeal = command.size() > 1;
        ReadPunishment(mail, command);
        break;
    case EmailCommand::evil_report_warning: break;
    case EmailCommand::BattleTeam_invite:
        if (command.size() >= 4) mail.TeamInvitation = {command[1], command[2], command[3]};
        break;
    // Also reached by 0. The result is still true, since a number was there.
    default:
        GameLogging::Error("Unknown command {0} in a system letter", *id);
        mail.emailCommand = EmailCommand::NONE;
    }
    return true;
}
