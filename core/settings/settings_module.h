#pragma once

// Registers the data managers and businesses of this folder, and connects its services.
void RegisterSettings();
