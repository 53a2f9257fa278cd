/*
 * Lets a caller register the room classes without including their headers.
 */
#pragma once

void RegisterGameRoom();
