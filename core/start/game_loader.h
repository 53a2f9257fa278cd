#pragma once

class GameApp;

// What a program of the client begins with: it brings the entry object from its template, of which an update
// may have brought another one. None, with a line in the log: no template has one.
struct GameLoader {
    static GameApp* GameAPP();
};
