#pragma once

void RegisterActors();   // the tables of actors and skills
