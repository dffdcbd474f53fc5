/*
 * Writes whole sounds to files; both functions throw std::runtime_error on failure.
 */
#pragma once

#include <filesystem>

#include "Sound.h"

void WriteWav(const std::filesystem::path& file, const Sound& sound);
void WriteOgg(const std::filesystem::path& file, const Sound& sound);
