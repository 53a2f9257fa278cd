/*
 * Declares the single call that registers the photo screens' classes and receivers.
 */
#pragma once

void RegisterPhotos();
