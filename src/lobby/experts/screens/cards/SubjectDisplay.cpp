/*
 * Paints one subject and its row of stars from a single options record, and keeps nothing of that
 * record between calls. The filled and the unfilled stars are parallel lists in which the same
 * index means the same place, so one pass settles which of the two, if either, is seen there.
 */
#include "lobby/experts/screens/cards/SubjectDisplay.h"

#include "ui/ScreenKit.h"

template <> struct Describe<SubjectDisplay> {
    using Self = SubjectDisplay;
    static constexpr std::string_view name = "SubjectDisplay";
    static constexpr FieldList fields{
        Field{"sprites", &Self::subjectSprites},
        Field{"colors", &Self::subjectColors},
        Member<&Self::filledStars>,
        Member<&Self::unfilledStars>,
        Member<&Self::starSection>,
        Member<&Self::subjectImage, Optional>,
    };
};
template struct Registered<SubjectDisplay>;

void SubjectDisplay::Initialize(SubjectDisplayOptionsData const& data) {
    std::size_t const places = std::min(filledStars.size(), unfilledStars.size());
    // cmp_less compares signed with unsigned by value, so a negative total does not turn into a
    // huge number.
    if (std::cmp_less(places, data.TotalNumberOfStars))
        Com::Tarv::Utilities::Log::Exception(
            "SubjectDisplay", "Total number of stars to display is greater than the amount of stars in the prefab. "
                              "Please add more stars to the prefab or reduce the amount of stars to display.");

    // The image is marked Optional in the field list, so a prefab may do without it.
    if (subjectImage) {
        subjectImage->Owner().SetActive(data.ShowSubject);
        subjectImage->SetSprite(subjectSprites->Get(NameOf(data.Subject)));
    }
    starSection->SetActive(data.ShowStars);
    for (std::size_t i = 0; i < places; ++i) {
        // With 2 filled of 3 in a prefab of 5 places, places 0 and 1 show the filled star, place 2
        // the empty one if ShowUnfilledStars is set, and places 3 and 4 nothing.
        bool const filled = std::cmp_less(i, data.NumberOfFilledStars);
        filledStars[i]->SetTint(subjectColors->Get(NameOf(data.Subject)));
        filledStars[i]->Owner().SetActive(filled);
        unfilledStars[i]->Owner().SetActive(!filled && data.ShowUnfilledStars &&
                                            std::cmp_less(i, data.TotalNumberOfStars));
    }
}
