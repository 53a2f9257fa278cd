#pragma once

// Makes the screens of the login scene known by their names, with the tables that they show.
void RegisterLoginScreens();
