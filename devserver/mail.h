#pragma once
#include "devserver/goods.h"

// Letters to players, from the server or in somebody's name.
namespace DevServer {
struct Mail {
    enum Box { System, Legion, BattleTeam };
    std::string title, content;
    std::vector<Goods> goods;           // that he can take
    std::vector<std::string> command;   // what it is for, as lobby/mail/email_data.h reads it
    Box box = System;
    std::string sender, senderName;   // a role; empty: the server
};
void SendMail(World& world, Role to, const Mail& mail);   // he hears of it at once, or finds it
// The answer of the legion or battle team of that name, to who had applied. Who is let in while he is in the
// lobby sees it there.
void TellApplicant(World& world, Role applicant, Mail::Box box, const std::string& name, bool isIn);
void TellLettersWith(World& world, Role role, int goods);   // what they bring has changed

void WelcomeByMail(Database& database, Role role);   // once
}   // namespace DevServer
