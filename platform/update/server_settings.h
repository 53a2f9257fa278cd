#pragma once

class UpdateAnswer;

// Applies the settings that an update server sends besides updates. Those that it doesn't name stay, except
// for debugUser, which is then off.
void ReadServerSettings(const UpdateAnswer& answer);
