/*
 * Declares the registration steps that RegisterLessons runs, one for each group.
 */
#pragma once

void RegisterLessonConditions();
void RegisterLessonTasks();
void RegisterLessonCameraTasks();
void RegisterTrainingPanels();
