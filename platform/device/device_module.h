#pragma once

// Connects this folder's classes and functions to the client.
void RegisterDevice();
