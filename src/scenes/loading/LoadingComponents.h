// What a loading screen shows: a bar with changing lines on it, and a tip.
#pragma once
#include "engine/objects/Component.h"

#include <string>

template <class T> struct Describe;
class LoadingTipDisplay;
class ProgressBar;

class LoadingComponents : public Component {
public:
    void Initialize();
    // From 0 to 1.
    void SetProgress(float progress);
    // The lines of "splash" or of "loader".
    void CycleTexts(std::string const& group);
    void StopTexts();
    LoadingTipDisplay& Tips() const { return *loadingTipDisplay; }

private:
    friend struct Describe<LoadingComponents>;

    Ref<LoadingTipDisplay> loadingTipDisplay;
    Ref<ProgressBar> progressBar;
};
