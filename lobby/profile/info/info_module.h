/*
 * Declares the single call that registers the profile's panels and data classes.
 */
#pragma once

void RegisterProfileInfo();
