// What makes an analytics event valid. A check that fails adds its message, so the verdict reads from the innermost
// check to the outermost.
#pragma once
#include "services/analytics/events/BaseEvent.h"

namespace Com::Tarv::Ondex::EventValidator {

bool ValidateStringNotEmpty(Json const& text, LogValidation& verdict);
bool ValidatePositiveNumber(double number, LogValidation& verdict);
// Small letters, digits and underscores, but no underscore at either end.
bool ValidateEventTypeOrName(std::string const& text, LogValidation& verdict);
// "en", "en-US" or "pt_br".
bool ValidateLanguage(Json const& text, LogValidation& verdict);

bool IsBaseValid(BaseEvent const& event, RuntimeContext const& context, LogValidation& verdict);

bool IsABJoinValid(BaseEvent const& event, LogValidation& verdict);
bool IsAdRequestValid(BaseEvent const& event, LogValidation& verdict);
bool IsAdResponseValid(BaseEvent const& event, LogValidation& verdict);
bool IsApplicationInstallValid(BaseEvent const& event, LogValidation& verdict);
bool IsApplicationOpenValid(BaseEvent const& event, LogValidation& verdict);
bool IsApplicationUpdateUserIdValid(BaseEvent const& event, LogValidation& verdict);
bool IsApplicationTagInstallSourceValid(BaseEvent const& event, LogValidation& verdict);
bool IsCurrencyTransactionValid(BaseEvent const& event, LogValidation& verdict);
bool IsIAPRequestValid(BaseEvent const& event, LogValidation& verdict);
bool IsIAPResponseValid(BaseEvent const& event, LogValidation& verdict);
bool IsItemTransactionValid(BaseEvent const& event, LogValidation& verdict);
bool IsLTOReceiveEventValid(BaseEvent const& event, LogValidation& verdict);
}
