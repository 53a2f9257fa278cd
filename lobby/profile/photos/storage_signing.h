#pragma once

// The lobby signs addresses of players' pictures and recordings in cloud storage.
void RegisterStorageSigning();
// Uploads that still wait for their address end without it, as when its answer was lost with the connection.
void EndUnsignedUploads();
