/*
 * Declares the function that connects the pause and resume ports.
 */
#pragma once

void RegisterUploads();
