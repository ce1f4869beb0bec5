// Draws the graphic beside it a second time underneath, moved and in one colour. An outline does so on all sides.
#pragma once
#include "engine/graphics/MeshEffect.h"

class ShadowEffect : public MeshEffect {
public:
    Color EffectColor() const { return effectColor; }
    void SetEffectColor(Color to);
    Vector2 Distance() const { return distance; }
    void SetDistance(Vector2 to);

    void ModifyMesh(Mesh& mesh) override;

protected:
    // Puts a copy of the first `vertices` of the mesh, moved that far, under everything else.
    void AddCopy(Mesh& mesh, std::size_t vertices, std::size_t corners, Vector2 offset) const;

private:
    friend struct Describe<ShadowEffect>;

    Color effectColor{0, 0, 0, 0.5f};
    Vector2 distance{1, -1};
};

class OutlineEffect : public ShadowEffect {
public:
    void ModifyMesh(Mesh& mesh) override;
};
