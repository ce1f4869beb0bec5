#pragma once

// Scenes on their way in, one step a frame; called when the frame has freed what was destroyed.
struct SceneQueue {
    static void Step();
    // Every scene goes, also the surviving objects and what was still to come.
    static void Clear();
};
