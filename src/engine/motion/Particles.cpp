/*
 * Simulates particles and draws each as one textured quad. Update first moves and ages the living
 * and then adds the births that the rate owes; BuildMesh reads the same list and works out size,
 * colour and turn from each age. Whatever changes the list marks the graphic dirty.
 */
#include "engine/motion/Particles.h"

#include <random>

#include "engine/assets/Registered.h"
#include "engine/frame/Time.h"
#include "engine/graphics/GraphicFields.h"

template <> struct Describe<Particles> {
    using Base = Graphic;
    static constexpr std::string_view name = "Particles";
    static constexpr FieldList fields{
        Member<&Particles::sprite>, Member<&Particles::emitting>,  Member<&Particles::rate>,
        Member<&Particles::burst>,  Member<&Particles::most>,      Member<&Particles::life>,
        Member<&Particles::speed>,  Member<&Particles::direction>, Member<&Particles::size>,
        Member<&Particles::spin>,   Member<&Particles::gravity>,   Member<&Particles::endSize>,
        Member<&Particles::colors>,
    };
};
template struct Registered<Particles>;

static float Between(Vector2 range) {
    // Only for the eye: no rule of the game draws from here.
    static std::minstd_rand chance;
    // All emitters share this generator, which starts from its default seed; a range with equal
    // ends gives a constant.
    return std::uniform_real_distribution<float>(0, 1)(chance) * (range.y - range.x) + range.x;
}

void Particles::SetEmitting(bool on) {
    // Only the change from off to on bursts. While inactive just the flag is kept, and OnEnable
    // makes the burst later.
    if (std::exchange(emitting, on) != on && on && ActiveAndEnabled()) Emit(burst);
}

void Particles::OnEnable() {
    if (emitting) Emit(burst);
}

void Particles::Emit(int count) {
    Rect const& born = Transform().Rectangle();
    // Births beyond the limit are dropped, not saved for later; a limit below zero counts as none.
    for (int i = 0; i < count && living.size() < static_cast<std::size_t>(std::max(most, 0)); ++i) {
        float const angle = Between(direction) * std::numbers::pi_v<float> / 180;
        // Life is kept at 0.01 or more because BuildMesh divides by it.
        living.push_back({{Between({born.x, born.x + born.width}), Between({born.y, born.y + born.height})},
                          Vector2{std::cos(angle), std::sin(angle)} * Between(speed),
                          Between(size),
                          0,
                          Between(spin),
                          0,
                          std::max(Between(life), 0.01f)});
    }
    if (count > 0) MarkDirty();
}

void Particles::Clear() {
    living.clear();
    due = 0;
    MarkDirty();
}

void Particles::Update() {
    // Before the births, so that new ones are first drawn where they were born.
    Move(Time::Delta());
    if (!emitting) return;
    // Whole births are taken and the fraction stays: at rate 10 and 0.04 seconds a frame, the
    // third frame reaches 1.2, so one is born and 0.2 is carried on.
    due += rate * Time::Delta();
    int const births = static_cast<int>(due);
    due -= static_cast<float>(births);
    Emit(births);
}

void Particles::Move(float seconds) {
    if (living.empty() || seconds <= 0) return;
    for (Particle& particle : living) {
        particle.age += seconds;
        particle.speed.y += gravity * seconds;
        particle.place += particle.speed * seconds;
        particle.turn += particle.spin * seconds;
    }
    // Leaves only ages below life, so the part of life in BuildMesh stays under 1.
    std::erase_if(living, [](Particle const& particle) { return particle.age >= particle.life; });
    MarkDirty();
}

Color Particles::ColorAt(float partOfLife) const {
    if (colors.empty()) return color;
    // With three colours, 0.75 of a life gives 1.5: halfway between the second and the third.
    float const at = partOfLife * static_cast<float>(colors.size() - 1);
    std::size_t const first = std::min(static_cast<std::size_t>(at), colors.size() - 1);
    std::size_t const next = std::min(first + 1, colors.size() - 1);
    return Lerp(colors[first], colors[next], at - static_cast<float>(first)) * color;
}

void Particles::BuildMesh(Mesh& mesh) {
    Rect const texture = sprite ? sprite->OuterUv() : Rect{0, 0, 1, 1};
    float const aspect = sprite && sprite->size.y > 0 ? sprite->size.x / sprite->size.y : 1;
    for (Particle const& particle : living) {
        float const part = particle.age / particle.life;
        float const height = particle.size * Lerp(1.f, endSize, part), width = height * aspect;
        std::size_t const first = mesh.VertexCount();
        // Centred on the origin, so that the turn below goes about the particle's own middle
        // before it is moved into place.
        mesh.AddQuad({-width / 2, -height / 2, width, height}, texture, ColorAt(part).ToBytes());

        float const angle = particle.turn * std::numbers::pi_v<float> / 180;
        float const cosine = std::cos(angle), sine = std::sin(angle);
        Affine const place{cosine, sine, -sine, cosine, particle.place.x, particle.place.y};
        for (std::size_t i = first; i < mesh.VertexCount(); ++i) {
            Vector2 const at = place({mesh.positions[i].x, mesh.positions[i].y});
            mesh.positions[i] = {at.x, at.y, 0};
        }
    }
}
