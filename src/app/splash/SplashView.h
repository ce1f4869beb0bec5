// The first screen: the buttons to sign in with, and in their place a progress bar and a tip while the game loads.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;
class JButton;
class LoadingComponents;
class Text;

class SplashView : public Component {
public:
    enum class State { PreAuth, Authenticating, PostAuth };

    void Initialize(bool showAppleSignin);
    void UpdateState(State state);
    // From 0 to 1.
    void SetSliderPercent(float percent);

private:
    friend struct Describe<SplashView>;

    Ref<SceneObject> preAuthContent;
    Ref<JButton> guestButton;
    Ref<JButton> facebookButton;
    Ref<JButton> nativeButton;
    Ref<JButton> appleSigninButton;
    Ref<JButton> termsOfServiceButton;
    Ref<JButton> privacyPolicyButton;
    Ref<JButton> helpButton;
    Ref<Text> appVersionId;
    Ref<LoadingComponents> loadingComponents;
    State curState = State::PreAuth;
};
