#pragma once

class UpdateAnswer;

// Applies the settings that an update server sends besides updates; those that it doesn't name stay.
void ReadServerSettings(const UpdateAnswer& answer);
