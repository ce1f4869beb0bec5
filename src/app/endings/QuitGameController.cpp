#include "engine/Engine.h"
#include "ui/ScreenKit.h"

// The player has said that he wants to leave. The game ends as when its window is closed: those who outlive the scenes
// are still there to save what they hold, and are destroyed afterwards.
class QuitGameController : public Component {
public:
    void Start() override { Engine::Quit(); }
};

template <> struct Describe<QuitGameController> {
    static constexpr std::string_view name = "QuitGameController";
    static constexpr FieldList<> fields{};
};
template struct Registered<QuitGameController>;
