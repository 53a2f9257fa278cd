#pragma once

// Registers the screens of the login scene, with the tables that they show.
void RegisterLoginScreens();
