#include "lobby/stages/screens/LevelDisplay.h"

#include "core/numbers/Numbers.h"
#include "ui/ScreenKit.h"

template <> struct Describe<Model::LevelDisplay> {
    static constexpr std::string_view name = "LevelDisplay";
    static constexpr FieldList fields{Field{"levelText", &Model::LevelDisplay::levelText}};
};
template struct Registered<Model::LevelDisplay>;

void Model::LevelDisplay::SetLevel(int level) { levelText->SetText(NumberText(level)); }
