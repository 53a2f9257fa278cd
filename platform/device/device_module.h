#pragma once

// Gives the frame of the client what is in this folder.
void RegisterDevice();
