// One node of a smooth path. It draws the stretch to the next node as a ribbon, the part that is covered in a colour of
// its own, and keeps a handle at the end of that part.
#pragma once
#include "core/Callback.h"
#include "engine/graphics/GraphicFields.h"

class CatMullRom : public Graphic {
public:
    void SetNext(CatMullRom& node);
    CatMullRom* Next() const { return next.Get(); }

    float Fill() const { return fill; }
    void SetFill(float to);
    void AnimateFill(float end, float duration, Callback onComplete = {});
    Color FillColor() const { return fillColor; }
    // None lets go of it.
    void SetHandle(SceneObject* object);

    Vector2 LocalPointOnCurve(float t) const;
    Vector2 WorldPointOnCurve(float t) const { return Transform().ToWorld(LocalPointOnCurve(t)); }

    void BuildMesh(Mesh& mesh) override;
    void LateUpdate() override;

private:
    friend struct Describe<CatMullRom>;
    using ControlPoints = std::array<Vector2, 4>;

    ControlPoints Controls() const;
    void AddRibbon(Mesh& mesh, ControlPoints const& points, Color const& shade, float end) const;

    int fidelity = 10; // pieces of a stretch
    float width = 10;
    float blendWidth = 0.75f; // of the soft edge
    Color fillColor;

    Ref<CatMullRom> next;
    Ref<CatMullRom> previous;
    Ref<SceneObject> handle;
    float fill = 0;
    ControlPoints drawnThrough{};
};

template <> struct Describe<CatMullRom> {
    using Base = Graphic;
    static constexpr std::string_view name = "CatMullRom";
    static constexpr FieldList fields{
        Member<&CatMullRom::fidelity>,
        Member<&CatMullRom::width>,
        Member<&CatMullRom::blendWidth>,
        Member<&CatMullRom::fillColor>,
    };
};
