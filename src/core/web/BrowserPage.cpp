/*
 * Sends an address to the browser; only one that begins with a slash goes through Format, so
 * braces in a whole address stay as they are.
 */
#include "core/web/BrowserPage.h"

#include "core/texts/Format.h"
#include "core/texts/Language.h"
#include "core/web/BuildSettings.h"
#include "engine/services/Browser.h"

void OpenBrowserPage(std::string const& address) {
    using Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment;
    if (address.empty()) return;
    Browser::Open(address.starts_with('/') ? GetActiveEnvironment().host + Format(address, {Language::Key()})
                                           : address);
}
