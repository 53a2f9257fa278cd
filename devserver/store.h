#pragma once
#include "devserver/accounts.h"
#include "protocol/messages/answer_codes.h"

namespace DevServer {
struct World;

AnswerCode::Code BuyRune(World& world, Role role, int rune, int count, int currency);
}   // namespace DevServer
