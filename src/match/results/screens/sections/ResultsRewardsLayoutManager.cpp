#include "match/results/screens/sections/ResultsRewardsLayoutManager.h"

#include "ui/ScreenKit.h"

template <> struct Describe<ResultsRewardsLayoutManager> {
    static constexpr std::string_view name = "ResultsRewardsLayoutManager";
    static constexpr FieldList fields{
        Member<&ResultsRewardsLayoutManager::rewardBoxInstantiatorContainer>,
        Member<&ResultsRewardsLayoutManager::softCurrencyContainer>,
        Member<&ResultsRewardsLayoutManager::xpContainer>,
        Member<&ResultsRewardsLayoutManager::eventPointsContainer>,
    };
};
template struct Registered<ResultsRewardsLayoutManager>;

void ResultsRewardsLayoutManager::Initialize(bool box, bool softCurrency, bool xp, bool eventPoints) {
    rewardBoxInstantiatorContainer->SetActive(box);
    softCurrencyContainer->SetActive(softCurrency);
    xpContainer->SetActive(xp);
    eventPointsContainer->SetActive(eventPoints);
}
