#pragma once

// Lessons and practice: what trees that teach do in a battle, and the tools of who practises.
void RegisterLessons();
void RegisterLessonConditions();
void RegisterLessonTasks();
void RegisterLessonCameraTasks();
void RegisterTrainingPanels();
