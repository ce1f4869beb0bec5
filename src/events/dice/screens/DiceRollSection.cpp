/*
 * Throws dice into a tray with a row of places: a new die lands in the first, older ones move
 * along, and the one in the last place vanishes when the row is full. The outcome comes from the
 * caller; the faces that flicker by are only show. RollOneDie calls back once its die has landed,
 * so that the caller can throw the next, and CleanUpAfterAllDiceRolled empties the tray.
 */
#include "events/dice/screens/DiceRollSection.h"

#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<DiceRollModalDie> {
    static constexpr std::string_view name = "DiceRollModalDie";
    static constexpr FieldList fields{Member<&DiceRollModalDie::facesInAscendingOrder>};
};
template struct Registered<DiceRollModalDie>;

template <> struct Describe<DiceRollSection> {
    using Self = DiceRollSection;
    static constexpr std::string_view name = "DiceRollSection";
    static constexpr FieldList fields{Member<&Self::dice>, Member<&Self::places>,
                                      Member<&Self::diceRemainingQuantityText>};
};
template struct Registered<DiceRollSection>;

void DiceRollModalDie::ShowFace(int value) {
    // Entry 0 is the face for 1, so a value of 3 shows entry 2. A value without a face shows none.
    for (std::size_t i = 0; i < facesInAscendingOrder.size(); ++i)
        facesInAscendingOrder[i]->SetActive(static_cast<int>(i) + 1 == value);
}

void DiceRollModalDie::Roll(int outcome, Callback onComplete) {
    SoundManager::PlaySound("dice-roll");
    auto& place = Transform();
    Vector2 const rest = place.AnchoredPosition();
    int const faces = static_cast<int>(facesInAscendingOrder.size());
    Tweens::Value(Owner(), 0, 1, 0.7f, [=, this, &place](float t) {
        // What is left of the way, from 1 to 0 and slowing down. At t = 0.5 it is 0.25, so the die
        // is 105 to the left of its place. The sine passes through nearly three half-waves, which
        // makes three ever lower hops.
        float const left = (1 - t) * (1 - t);
        place.SetAnchoredPosition(rest + Vector2{-420 * left, 60 * left + 70 * std::abs(std::sin(t * 9.4f)) * left});
        place.SetRotation(-9 + 540 * left);
        // With six faces, t = 0.5 gives 7 % 6 + 1 = 2. The last quarter holds the outcome still.
        ShowFace(t < 0.75f ? static_cast<int>(t * 14) % faces + 1 : outcome);
    })->SetOnComplete([onComplete] { SafeInvoke(onComplete); });
}

void DiceRollModalDie::Hide() { Tweens::Scale(Owner(), {0, 0}, 0.25f)->SetEase(Ease::InBack); }

void DiceRollSection::Initialize(int totalDice) {
    TearDown();
    SetDiceRemainingQuantity(totalDice);
}

void DiceRollSection::SetDiceRemainingQuantity(int number) {
    remainingRolls = number;
    diceRemainingQuantityText->SetText(TextFormatter::Commas(number));
}

void DiceRollSection::RollOneDie(int outcome, Callback onComplete) {
    // With no dice left it calls back at once, so that a waiting queue goes on.
    if (remainingRolls < 1) return void(SafeInvoke(onComplete));
    PushExistingDiceOver();
    auto* const die = dice->InstantiateOneOfMany<DiceRollModalDie>();
    // Must come before Roll, which takes the current position as the place to come to rest.
    die->Transform().SetAnchoredPosition(places.front()->Transform().AnchoredPosition());
    rolled.insert(rolled.begin(), Ref(*die));
    die->Roll(outcome, [this, onComplete] {
        SetDiceRemainingQuantity(remainingRolls - 1);
        SafeInvoke(onComplete);
    });
}

// The one in the last place makes room.
void DiceRollSection::PushExistingDiceOver() {
    // Leaves at least one place free, so that places[i + 1] below exists for each die: of four
    // dice on four places, three remain and move to places 1 to 3.
    if (rolled.size() == places.size()) {
        // Hide only shrinks the die. Its object stays until TearDown destroys all of them.
        rolled.back()->Hide();
        rolled.pop_back();
    }
    for (std::size_t i = 0; i < rolled.size(); ++i) {
        auto const& next = places[i + 1]->Transform();
        Tweens::MoveAnchored(rolled[i]->Owner(), next.AnchoredPosition(), 0.2f)->SetEase(Ease::OutCirc);
        Tweens::Scale(rolled[i]->Owner(), {0.54f, 0.54f}, 0.2f);
        Tweens::Rotate(rolled[i]->Owner(), i % 2 ? -7.0f : 8.0f, 0.2f);
    }
}

void DiceRollSection::CleanUpAfterAllDiceRolled(Callback onComplete) {
    PushExistingDiceOver();
    ActionQueue queue(*this);
    queue.EnqueueDelay(*this, 0.5f);
    queue.EnqueueImmediateConsuming([this] {
        for (auto const& die : rolled) die->Hide();
    });
    // As long as Hide takes to shrink a die; an earlier TearDown would cut that short.
    queue.EnqueueDelay(*this, 0.25f);
    queue.EnqueueImmediateConsuming([this, onComplete] {
        TearDown();
        SafeInvoke(onComplete);
    });
    queue.Start();
}

void DiceRollSection::TearDown() {
    dice->DestroyAllObjects();
    rolled.clear();
}
