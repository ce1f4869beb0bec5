/*
 * Hands the text to SDL, whose 0 for success becomes true.
 */
#include "engine/services/Clipboard.h"

#include <SDL2/SDL_clipboard.h>

bool Clipboard::SetText(std::string const& text) { return SDL_SetClipboardText(text.c_str()) == 0; }
