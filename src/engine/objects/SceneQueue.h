#pragma once

// Scenes on their way in, one step a frame; called when the frame has freed what was destroyed.
struct SceneQueue {
    static void Step();
    // The last step has put a scene in place, which starts only with the coming frame.
    static bool HasJustLoaded();
    // Every scene goes, also the surviving objects and what was still to come.
    static void Clear();
};
