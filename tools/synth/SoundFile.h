#pragma once

#include "Sound.h"

#include <filesystem>

void WriteWav(const std::filesystem::path& file, const Sound& sound);
void WriteOgg(const std::filesystem::path& file, const Sound& sound);
