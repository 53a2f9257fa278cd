#pragma once
#include <string>

// What the company's servers ask about this device, as the parameters of a web address. `uid`: the account,
// for servers that know accounts.
std::string DeviceQuery(const std::string* uid = nullptr);
