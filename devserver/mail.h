#pragma once
#include "devserver/goods.h"
#include "protocol/messages/mail_types.h"

// Letters to players, from the server or on somebody's behalf.
namespace DevServer {
struct Mail {
    using Box = EmailTag;
    using enum EmailTag;
    std::string title, content;
    std::vector<Goods> goods;           // attachments for the player to take
    std::vector<std::string> command;   // the letter's purpose, in the format read by lobby/mail/email_data.h
    Box box = System;
    std::string sender, senderName;   // a role; empty: the server
};

// Notifies the player if they are in the lobby. Clients show three attachments of a letter; more are sent in
// further ones.
void SendMail(World& world, Role to, const Mail& mail);
// Sends an applicant the answer of the legion or battle team with that name. Players accepted while in the
// lobby get no letter, as they see it there.
void TellApplicant(World& world, Role applicant, Mail::Box box, const std::string& name, bool isIn);
void TellLettersWith(World& world, Role role, int goods);   // updates letters that contain these goods

void WelcomeByMail(Database& database, Role role);   // sent only once
}   // namespace DevServer
