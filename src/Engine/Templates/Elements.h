#pragma once

#include "Engine/Templates/Attributes.h"
#include "Engine/Widgets/Plate.h"

namespace Engine {

class SceneObject;
class Templates;

// Object, Plate, Image, Text, Count, Button, Toggle, Switch, Slider, ProgressBar, Ring, Scroll, Row, Column,
// Grid, Particles, CircleMask.
void AddBuiltInElements(Templates& templates);

// Applies the attributes that every element takes: place, size, group, touches.
void ApplyCommonAttributes(SceneObject& object, const Attributes& attributes);

// Returns `look` with the attributes applied to it.
Plate::Look LookFrom(const Attributes& attributes, Plate::Look look = {});

}  // namespace Engine
