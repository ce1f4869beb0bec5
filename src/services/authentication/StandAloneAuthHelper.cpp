/*
 * Builds the message that a way to sign in is unavailable; ProviderName() serves as a translation
 * key, looked up before it goes into the sentence.
 */
#include "services/authentication/StandAloneAuthHelper.h"

#include "services/language/records/Translation.h"
#include "ui/dialogs/ConfirmationModalData.h"

ConfirmationModalData StandAloneAuthHelper::UnavailableMessage(Provider const& provider) {
    return {.Title = TranslationStore::GetText("auth.unavailable_title"),
            .Description =
                TranslationStore::Format("auth.unavailable", {TranslationStore::GetText(provider.ProviderName())}),
            .OnOk = [] {}};
}
