#pragma once

// The lobby signs addresses of players' pictures and recordings in cloud storage.
void RegisterStorageSigning();
