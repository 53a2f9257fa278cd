#pragma once

class GameApp;

// Creates the client's entry object from its template, which an update may have replaced. Returns null if no
// template contains it, which is logged.
struct GameLoader {
    static GameApp* GameAPP();
};
