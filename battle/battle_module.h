#pragma once

void RegisterBattle();   // the client's side of battles
