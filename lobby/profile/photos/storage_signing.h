#pragma once

// Has the lobby sign the cloud storage's addresses of players' pictures and recordings.
void RegisterStorageSigning();
// Ends uploads that are still waiting for their address, such as after a lost connection.
void EndUnsignedUploads();
