#pragma once

#include <string>
#include <string_view>

// What the dealer must know about the letters of a word, in any script.

// In columns: a Chinese, Japanese or Korean character takes two, a soft hyphen none.
int WidthOf(std::string_view text);

// Whether it can be read on a tile: no line of more than ten columns, however it breaks.
bool FitsOnTile(std::string_view word);

// The game garbles words of 5 to 10 letters of an alphabet, with nothing else in them.
bool CanBeCiphered(std::string_view word);

bool CanBreak(std::string_view word);
bool HasWideCharacters(std::string_view word);

// In lower case and without soft hyphens, for comparisons.
std::string Folded(std::string_view word);
