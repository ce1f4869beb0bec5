#pragma once

// Frees all that a run of the game holds in memory and closes its files, so that the next run in this process starts as
// a new process would. Nobody is asked to save: that is the business of `Engine::Quit`.
void ForgetRunningGame();
