#pragma once

// The battles that were fought, and how the last one ended.
void RegisterRecords();
