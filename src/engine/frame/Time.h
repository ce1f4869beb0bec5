// The time the frame lives in. Scaled time drives routines, tweens and animations: it can be slowed and stopped, and
// one frame never counts more than a tenth of a second, so that a slow frame skips no animation.
#pragma once

namespace Time {
// Seconds of scaled time since the start, and those of this frame.
double Now();
float Delta();

float Scale();
void SetScale(float scale);

// Seconds that really passed since the start, and those of this frame.
double RealNow();
float RealDelta();
long FrameCount();
// The frame whose end comes next: this one, until its end has begun.
long NextEnd();

// Called by the frame.
void Advance(double realSeconds);
void BeginEnd();
}
