// Sparks, confetti, flying coins: many small pictures that are born somewhere in the object's rectangle, fly off,
// change colour and die.
//
//     <Particles sprite="spark" rate="30" life="0.6 1.2" speed="80 200" gravity="-300" colors="sun coral/0"/>
#pragma once
#include <vector>

#include "engine/graphics/Graphic.h"
#include "engine/graphics/Sprite.h"

class Particles : public Graphic {
public:
    Particles() { tappable = false; }

    // Off: no new ones are born, the living ones fly on.
    void SetEmitting(bool on);
    void Emit(int count);
    // The living ones are gone at once.
    void Clear();
    std::size_t LivingCount() const { return living.size(); }

    void OnEnable() override;
    void OnDisable() override { Clear(); }
    void Update() override;

    void BuildMesh(Mesh& mesh) override;
    std::shared_ptr<Texture const> MainTexture() const override { return sprite ? sprite->texture : nullptr; }

private:
    friend struct Describe<Particles>;
    struct Particle {
        Vector2 place;
        Vector2 speed;
        float size;
        float turn; // degrees
        float spin; // degrees a second
        float age;
        float life;
    };
    void Move(float seconds);
    Color ColorAt(float partOfLife) const;

    // Pairs are the least and the most; each particle draws its own between them.
    std::shared_ptr<Sprite const> sprite;
    bool emitting = true;
    float rate = 10; // a second
    int burst = 0;   // at once whenever emission begins
    int most = 200;  // that live at a time
    Vector2 life{1, 1};
    Vector2 speed{100, 100};
    Vector2 direction{0, 360}; // degrees, counter-clockwise from the right
    Vector2 size{20, 20};
    Vector2 spin;
    float gravity = 0;         // canvas units a second, more each second; below zero it pulls down
    float endSize = 1;         // times the size at birth
    std::vector<Color> colors; // over a life, evenly spread

    std::vector<Particle> living;
    float due = 0; // births that the rate still owes
};
