/*
 * Resolves an expert's references through the stores and derives his levels and stars from the
 * reference rows. Nothing is cached, so each call looks the rows up again.
 */
#include "lobby/experts/records/Expert.h"

#include "core/collections/ListExtensions.h"
#include "lobby/stages/records/Stage.h"
#include "services/language/records/Translation.h"

namespace Model {

std::string Expert::Name() const { return TranslationStore::GetText(NameReference); }
std::string Expert::Bio() const { return TranslationStore::GetText(BioReference); }
ItemStore::Row Expert::AssociatedItem() const { return ItemStore::Get(Reference); }
ExpertLevelInfoStore::Row Expert::LevelInfo() const { return ExpertLevelInfoStore::Get(LevelInfoReference); }
StageStore::Row Expert::UnlockStage() const { return StageStore::Get(UnlockStageReference); }

Item::Rarities Expert::Rarity() const {
    auto const card = AssociatedItem();
    return card ? card->Rarity : Item::Rarities::None;
}

// Without level info the result is 0, which makes PlayerExpert::IsMaxLevel true and so keeps its
// upgrade code away from the missing rows.
int Expert::MaxLevel() const {
    auto const levels = LevelInfo();
    return levels ? static_cast<int>(levels->StatLevel.size()) : 0;
}

int Expert::GetSubjectStat(Question::SubjectType subject, int level) const {
    int stars = 0;
    for (auto const& stat : StatInfo)
        if (stat.Level <= level && stat.SubjectString == NameOf(subject)) stars = std::max(stars, stat.Stars);
    return stars;
}

int Expert::GetMaxSubjectStat(Question::SubjectType subject) const {
    return GetSubjectStat(subject, std::numeric_limits<int>::max());
}

// A row holds a subject's whole star count, so a later row replaces an earlier one: 1 star from
// level 1 and 3 from level 4 make 3 at level 5, not 4. This needs each subject's rows in rising
// order of level.
int Expert::GetTotalStars(int level) const {
    std::map<std::string_view, int> starsBySubject;
    for (auto const& stat : StatInfo)
        if (stat.Level <= level) starsBySubject[stat.SubjectString] = stat.Stars;
    int total = 0;
    for (auto const& [subject, stars] : starsBySubject) total += stars;
    return total;
}

std::vector<ExpertStore::Row> ExpertKnowledge::Experts() const {
    return ListExtensions::Map(ExpertsReference, ExpertStore::Get);
}

}
