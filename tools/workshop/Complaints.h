// Nothing fails silently in a test or a tool: while one of these lives, it collects the game's crash reports and the
// texts it asked for in vain, but for those that were expected by name.
#pragma once
#include "engine/frame/Event.h"

#include <string>
#include <vector>

class Complaints : public Referable {
public:
    Complaints();

    // Those whose text holds these words are let through.
    static void Expect(std::string words);
    static void ExpectNothing();

    // All since the last call.
    std::vector<std::string> Take();

private:
    std::vector<std::string> heard;
};
