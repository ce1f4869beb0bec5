#include "app/Quizora.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

// Another device has taken over the account. The only way on is to sign in again.
class ForceRestartView : public Component {
public:
    void Start() override {
        restartButton->SetAction([] { Quizora::Instance().ForceRestart(); });
    }

private:
    friend struct Describe<ForceRestartView>;
    Ref<JButton> restartButton;
};

template <> struct Describe<ForceRestartView> {
    static constexpr std::string_view name = "ForceRestartView";
    static constexpr FieldList fields{Member<&ForceRestartView::restartButton>};
};
template struct Registered<ForceRestartView>;
