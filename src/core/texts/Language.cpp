/*
 * Answers from one shared `Source`. Each function that it lacks has a fixed answer instead, so
 * asking before `Supply` works too.
 */
#include "core/texts/Language.h"

static Language::Source source;

std::string Language::Translate(std::string_view key) { return source.Translate ? source.Translate(key) : "#N/A"; }
std::string Language::Key() { return source.Key ? source.Key() : "en"; }
std::string Language::Region() { return source.Region ? source.Region() : ""; }

void Language::Supply(Source newSource) { source = std::move(newSource); }
