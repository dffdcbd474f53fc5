#pragma once

#include <string>

// Paints an SVG at the size in its width and height. The answer is a PNG file with straight alpha.
std::string PaintPng(const std::string& svg);
