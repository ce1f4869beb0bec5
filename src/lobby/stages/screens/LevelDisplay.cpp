/*
 * Turns a level into text for the label bound through the description; each call replaces the
 * number shown before.
 */
#include "lobby/stages/screens/LevelDisplay.h"

#include "core/numbers/Numbers.h"
#include "ui/ScreenKit.h"

template <> struct Describe<Model::LevelDisplay> {
    static constexpr std::string_view name = "LevelDisplay";
    static constexpr FieldList fields{Member<&Model::LevelDisplay::levelText>};
};
template struct Registered<Model::LevelDisplay>;

void Model::LevelDisplay::SetLevel(int level) { levelText->SetText(NumberText(level)); }
