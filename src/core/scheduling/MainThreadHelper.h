// How the callbacks of other threads, such as those of a store or an ad, reach the thread the game runs on. They run at
// the start of the next frame, in the order in which they came; one that fails is reported and the others still run.
#pragma once
#include "core/Callback.h"
#include "engine/services/MainThread.h"

namespace Com::Tarv::Utilities::MainThreadHelper {

inline void RunOnMainThread(Callback action) { MainThread::Post(std::move(action)); }
}
