#pragma once

// Lessons and practice: the tasks of trees of the guide in a battle, and the practice tools.
void RegisterLessons();
void RegisterLessonConditions();
void RegisterLessonTasks();
void RegisterLessonCameraTasks();
void RegisterTrainingPanels();
