// Sparks and confetti, on and off. What flies already flies on.
#pragma once
#include "engine/motion/Particles.h"

namespace ParticleEmitterExtensions {

inline void SetEmissionEnabled(Particles& particles, bool enabled) { particles.SetEmitting(enabled); }
inline void EnableEmission(Particles& particles) { SetEmissionEnabled(particles, true); }
inline void DisableEmission(Particles& particles) { SetEmissionEnabled(particles, false); }
}
namespace ParticleSystemExtensions = ParticleEmitterExtensions;
