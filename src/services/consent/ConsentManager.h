// Players who connected Facebook are registered with the vendor that keeps their consents for the licensor. Without a
// key nobody is.
#pragma once
#include <string>

namespace ConsentManager {

// The id is the player's e-mail address. A new one has agreed to the default purposes.
void CreateDataSubject(std::string const& id, std::string const& firstName, std::string const& lastName);
void SetPrefCenterDefaults(std::string const& id);
void GetDataSubject(std::string const& id);

}
