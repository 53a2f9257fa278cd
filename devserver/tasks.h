#pragma once
#include "base/format.h"
#include "devserver/tables.h"
#include <map>

namespace DevServer {
struct World;

// What players do for a reward. The client's tables say how often, and what it earns; only the server knows
// how to count it.
struct Task {
    int id = 0, target = 0;
    const char* progress = nullptr;   // the query that counts
};

// Adds their queries to the tasks, by their ids.
template <class Row>
std::vector<Row> WithQueries(std::vector<Row> tasks, const std::map<int, const char*>& queries) {
    for (Row& task : tasks) {
        const auto query = queries.find(task.id);
        if (query == queries.end() || task.target < 1)
            throw std::runtime_error(
                Format("{0} {1} needs a target, and a query in devserver/ that counts it", Row::fields.name,
                       task.id));
        task.progress = query->second;
    }
    return tasks;
}

void CountShared(World& world, Role role);   // the player has shared something, which is a daily task
bool HasLevelTask(int level);                // whether there is a task for reaching that level
}   // namespace DevServer
