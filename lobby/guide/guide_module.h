/*
 * Declares the registration of the tasks that select activities in lists.
 */
#pragma once

void RegisterActivityListTasks();
