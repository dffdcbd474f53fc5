#pragma once

#include <string>

// The bytes of a file or a reply with some damage, which follows from the seed. It is done below checksums
// and compression, and mostly leaves JSON well-formed, so that it gets past the parsers. What was done is
// appended to `story`.
std::string Damaged(const std::string& bytes, int seed, std::string& story);
