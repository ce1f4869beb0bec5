/*
 * Keeps the clock in static variables that one advance per frame moves, while the rest of the
 * program reads them or sets the scale.
 */
#include "engine/frame/Time.h"

static constexpr double longestFrame = 0.1;

static double now = 0;
static double realNow = 0;
static float delta = 0;
static float realDelta = 0;
static float scale = 1;
static long frames = 0;
static long nextEnd = 0;

double Time::Now() { return now; }
float Time::Delta() { return delta; }
float Time::Scale() { return scale; }
void Time::SetScale(float to) { scale = std::max(to, 0.f); }
double Time::RealNow() { return realNow; }
float Time::RealDelta() { return realDelta; }
long Time::FrameCount() { return frames; }
long Time::NextEnd() { return nextEnd; }

void Time::Advance(double realSeconds) {
    nextEnd = ++frames;
    realDelta = static_cast<float>(realSeconds);
    realNow += realSeconds;
    // The cap comes before the scale: a real frame of 0.5 s at scale 2 adds 0.2 s.
    delta = static_cast<float>(std::min(realSeconds, longestFrame)) * scale;
    now += delta;
}

void Time::BeginEnd() { nextEnd = frames + 1; }
