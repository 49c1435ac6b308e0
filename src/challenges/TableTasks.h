#pragma once

namespace Ordova {

// From now on, matches that are played alone get their TableTask: a challenge its judge.
void InstallTableTasks();

} // namespace Ordova
