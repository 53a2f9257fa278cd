#pragma once

class UpdateAnswer;

// Takes over what an update server decides for this client besides updates: what it names; the rest stays.
void ReadServerSettings(const UpdateAnswer& answer);
