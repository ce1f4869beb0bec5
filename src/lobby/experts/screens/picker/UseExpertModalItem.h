// One expert in the list of the lifeline: how much he knows of the subject, how sure he looks, or how long he rests.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "core/time/DateTime.h"
#include "engine/assets/AssetTable.h"
#include "match/questions/records/Question.h"

class ExpertMenuItem;
class ExpertTimerIconDisplay;
class Image;
class JButton;
class Text;
struct ExpertWithExpertiseData;
namespace Game {
class ActiveQuestion;
}
namespace Model {
struct PlayerExpert;
}

namespace View {
class ExpertSubjectDisplay;
class SimpleClock;

class UseExpertModalItem : public EventListeningBehaviour {
public:
    // The answer is settled here, and a tap gives that one.
    void Refresh(ExpertWithExpertiseData const& data, Model::Question::SubjectType subject,
                 Game::ActiveQuestion const& question, int totalQuestions);
    void UpdateDisplay();

private:
    friend struct Describe<UseExpertModalItem>;

    bool RestIsShortened() const;
    TimeSpan CheckCooldown();

    std::shared_ptr<SpriteDictionary const> chanceFaces;
    std::shared_ptr<ColorDictionary const> chanceGlows;
    Ref<ExpertMenuItem> card;
    Ref<ExpertSubjectDisplay> subjectDisplay;
    Ref<Text> nameText;
    Ref<JButton> button;
    Ref<SceneObject> overlay;
    Ref<SceneObject> speedUpIcon;
    Ref<SceneObject> timerSection;
    Ref<SimpleClock> clock;
    Ref<ExpertTimerIconDisplay> timerIcon;
    Ref<Image> glow;
    Ref<Image> chanceFace;

    std::shared_ptr<Model::PlayerExpert> expert;
};

}
