#include "devserver/tables.h"
#include <gtest/gtest.h>

// As when the program starts. It also needs, for example, a query for each task in the tables.
TEST(TablesTest, AreComplete) { EXPECT_NO_THROW(DevServer::ReadTables()); }
