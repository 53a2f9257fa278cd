#pragma once

// Makes the classes of this folder known by their names.
void RegisterUnusedCore();
