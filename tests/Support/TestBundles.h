/*
 * Builds picture and bundle files in memory as strings.
 */
#pragma once

#include <string>

#include "Engine/Assets/Bundle.h"
#include "Engine/Draw/Bitmap.h"

// The file of a plain picture.
inline std::string Png(int width, int height = 8) {
  const auto bytes = Engine::EncodePng(Engine::Bitmap(width, height, 0xFF2080C0));
  // The length is passed because PNG data contains zero bytes.
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

inline std::string BundleOf(const Engine::Bundle::Items& items) { return Engine::Bundle::Write(items); }
