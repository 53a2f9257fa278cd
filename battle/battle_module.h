#pragma once

void RegisterBattle();   // registers the client's side of battles
