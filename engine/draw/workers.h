#pragma once

#include <functional>

namespace Engine::Workers {

// Calls work(0) to work(count - 1) side by side on a few threads, this one included, and returns when all are done.
// The work must not log, throw or call this again.
void Each(int count, const std::function<void(int)>& work);

// Calls work(0) to work(count - 1) at some time, on threads that have nothing better to do, and returns at once. The
// same holds for this work.
void Later(int count, const std::function<void(int)>& work);

int Count();

}  // namespace Engine::Workers
