// The headers of the engine that nearly every source uses and that seldom change, compiled once.
#pragma once
#include <coroutine>
#include <deque>

#include "engine/assets/Registered.h"
#include "engine/frame/Event.h"
#include "engine/frame/Routine.h"
#include "engine/frame/Waiting.h"
#include "engine/values/Json.h"
