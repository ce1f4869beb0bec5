// Draws all canvases in their order. A frame in which nothing changed sends nothing to the GPU but the drawing calls.
#pragma once
#include <cstddef>

class Renderer {
public:
    // Clipping, then one new mesh for each graphic that asked for it, parents first.
    static void Prepare();
    // What is to be drawn, in as few drawing calls as its order allows.
    static void Compose();
    // Into the window or picture that is drawn on.
    static void Draw();

    struct Figures {
        std::size_t calls = 0;
        std::size_t graphics = 0;
        std::size_t vertices = 0;
    };
    // Of the last drawing.
    static Figures LastDrawing();

private:
    static void LookAt(struct DrawItem& item, struct DrawScope const& scope);
};
