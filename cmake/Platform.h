// The headers of the lower floors that nearly every source uses and that seldom change, compiled once.
#pragma once
#include <coroutine>
#include <deque>

#include "core/collections/ListExtensions.h"
#include "core/collections/OrderedMap.h"
#include "core/numbers/Numbers.h"
#include "core/time/DateTime.h"
#include "data/local/PlayerData.h"
#include "engine/frame/RunState.h"
#include "engine/values/Json.h"
#include "ui/ScreenKit.h"
